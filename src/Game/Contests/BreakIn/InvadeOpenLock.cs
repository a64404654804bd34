using Engine;
using SkiaSharp;
using static Game.Intrusion;
using static Game.Theme;

namespace Game;

/// <summary>The lock screen of a telephone, with time, owner and a handle that the player slides to the right.</summary>
sealed class InvadeOpenLock : Component
{
    const float SlideLength = 250, HandleSize = 64;

    InvadePhoneDialog phone = null!;
    Text slideHint = null!;

    internal static InvadeOpenLock Make(InvadePhoneDialog phone)
    {
        var locked = new InvadeOpenLock { phone = phone, slideHint = OneLine("^phone_slide", Body, SKColors.White, TextAlign.Center) };
        var clock = OneLine("", 76, SKColors.White, TextAlign.Center, bold: true);
        locked.Repeat(0, 1, () => clock.Content = Home.hB3Top.crtTime.Content);
        var groove = Block(SKColors.White.WithAlpha(38), 38);
        var handle = new Panel { Color = SKColors.White, Radius = HandleSize / 2, Shadow = 10 }.Name("btnOpen");
        handle.Object.With(new InvadeOpenLockBtn { parobj = locked });      // lets it slide
        handle.WithChildren(Icon("chevron-right", 32, new(0xFF16222E)));
        locked.Object.With(new Panel { Color = new SKColor(0xFF0D1B28).WithAlpha(170) });
        return locked.WithChildren(
            clock.AlongTop(top: 90, height: 96, sides: 20),
            OneLine(Home.hB3Top.crtWeek.Content, Body, SKColors.White, TextAlign.Center).AlongTop(top: 182, height: 34, sides: 20),
            new Image { Sprite = phone.Face, Framing = Framing.Cover, Radius = 70 }.At(0, 0, 140, 140),
            Label(phone.Owner(), Body, SKColors.White, TextAlign.Center).At(0, -108, 380, 60),
            groove.FromBottom(70, SlideLength + HandleSize + 12, HandleSize + 12).WithChildren(
                locked.slideHint.Fill(left: HandleSize, right: 12),
                handle.FromLeft(6, HandleSize, HandleSize)));
    }

    Routine Open()
    {
        PlaySound("right");
        yield return 0.3f;
        phone.ShowHome();
        Object.FadeTo(0, 0.3f);
        yield return Object.MoveYTo(Object.Y + 560, 0.3f);
        Object.Destroy();
    }

    /// <summary>The handle. It slides back unless it reaches the end.</summary>
    sealed class InvadeOpenLockBtn : Component, IBeginDrag, IDrag, IEndDrag
    {
        public required InvadeOpenLock parobj;

        float startX;
        bool isOpened;

        protected override void Started() => startX = Object.X;

        public void BeginDrag(PointerEvent e) => Object.KillTweens();

        public void Drag(PointerEvent e)
        {
            if (isOpened) return;
            Object.X = Math.Clamp(Object.X + e.Delta.X, startX, startX + SlideLength);
            // Fades faster than the handle moves.
            parobj.slideHint.Object.Alpha = 1 - (Object.X - startX) / SlideLength * 1.6f;
            var isAtEnd = Object.X >= startX + SlideLength * 0.94f;
            if (!isAtEnd) return;
            isOpened = true;
            parobj.Run(parobj.Open());
        }

        public void EndDrag(PointerEvent e)
        {
            if (isOpened) return;
            Object.MoveXTo(startX, 0.3f);
            parobj.slideHint.Object.FadeTo(1, 0.5f);
        }
    }
}
