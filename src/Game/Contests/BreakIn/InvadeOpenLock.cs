using static Game.Intrusion;
using static Game.Theme;

namespace Game;

/// <summary>The lock screen of a telephone, with time, owner and a handle that the player slides to the right.</summary>
sealed class InvadeOpenLock : Component
{
    const float SlideLength = 250, HandleSize = 64, GrooveMargin = 6, GrooveHeight = HandleSize + 2 * GrooveMargin;

    readonly InvadePhoneDialog phone;

    internal InvadeOpenLock(InvadePhoneDialog phone)
    {
        this.phone = phone;
        var time = OneLine("", 76, SKColors.White, TextAlign.Center, bold: true);
        Repeat(first: 0, every: 1, () => time.Content = Home.TopBar.Time);
        var weekday = OneLine(Home.TopBar.Weekday, Body, SKColors.White, TextAlign.Center);
        var face = new Image { Sprite = phone.Face, Framing = Framing.Cover, Radius = 70 };
        var owner = Label(phone.Owner(), Body, SKColors.White, TextAlign.Center);

        Object.With(new Panel { Color = new SKColor(0xFF0D1B28).WithAlpha(170) });
        this.WithChildren(
            time.AlongTop(top: 90, height: 96, sides: 20),
            weekday.AlongTop(top: 182, height: 34, sides: 20),
            face.At(0, 0, 140, 140),
            owner.At(0, -108, 380, 60),
            MakeSlider().FromBottom(70, SlideLength + GrooveHeight, GrooveHeight));
    }

    SceneObject MakeSlider()
    {
        var hint = OneLine("^phone_slide", Body, SKColors.White, TextAlign.Center);
        return Block(SKColors.White.WithAlpha(38), radius: GrooveHeight / 2).Object.WithChildren(
            hint.Fill(left: HandleSize, right: 12),
            new InvadeOpenLockBtn(hint, () => Run(Open())).FromLeft(GrooveMargin, HandleSize, HandleSize));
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
        readonly Text hint;
        readonly Action opened;
        float startX;
        bool isOpened;

        /// <param name="hint">The text in the groove, which fades while the handle slides over it.</param>
        internal InvadeOpenLockBtn(Text hint, Action opened)
        {
            this.hint = hint;
            this.opened = opened;
            Object.With(new Panel { Color = SKColors.White, Radius = HandleSize / 2, Shadow = 10 });
            this.Name("btnOpen").WithChildren(Icon("chevron-right", 32, new(0xFF16222E)));
        }

        protected override void Started() => startX = Object.X;

        public void BeginDrag(PointerEvent e) => Object.KillTweens();

        public void Drag(PointerEvent e)
        {
            if (isOpened) return;
            Object.X = Math.Clamp(Object.X + e.Delta.X, startX, startX + SlideLength);
            var share = (Object.X - startX) / SlideLength;
            hint.Object.Alpha = 1 - share * 1.6f;       // is invisible before the handle is at the end
            var isAtEnd = Object.X >= startX + SlideLength * 0.94f;
            if (!isAtEnd) return;
            isOpened = true;
            opened();
        }

        public void EndDrag(PointerEvent e)
        {
            if (isOpened) return;
            Object.MoveXTo(startX, 0.3f);
            hint.Object.FadeTo(1, 0.5f);
        }
    }
}
