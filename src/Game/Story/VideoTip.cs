using static Game.Theme;

namespace Game;

/// <summary>The notice of an incoming call. It rings until the player answers.</summary>
public sealed class VideoTip : Component
{
    public const string Caller = "Vididu Rovuvuv";

    /// <summary>Position from the upper edge while it rings.</summary>
    public const float RingingY = -160;

    /// <summary>Seconds in the tutorial after which a player who doesn't answer gets an achievement.</summary>
    const float AchievementDelay = 1800;

    /// <summary>The notice pulses between these scales while it rings. At the large one, its card has its own size.</summary>
    const float LargeScale = 1.8f, SmallScale = 1.7f;

    const float PulseSeconds = 1.5f;

    readonly IncomingCallCard card = new();
    Tween? pulse;

    [Sample]
    static void Sample() => Home.RingFirst();

    internal VideoTip()
    {
        // The notice is enlarged while it rings. Its card is reduced by as much, and so appears at its own size.
        const float reduction = 1 / LargeScale, aboveScreen = 200;
        card.Object.Scale = new(reduction);
        Object.Alpha = 0;
        this.Name("videoTip").Hide().WithChildren(card);
        this.Anchor(0.5f, 1).At(0, aboveScreen, IncomingCallCard.Width * reduction, IncomingCallCard.Height * reduction);
    }

    public Button btn_call => card.AnswerButton;

    /// <summary>Makes the card of an incoming call outside of the desktop.</summary>
    internal static SceneObject MakeCard(string name, string face, Action answer)
    {
        var card = new IncomingCallCard();
        card.Show(name, face);
        card.AnswerButton.Clicked += answer;
        return card;
    }

    /// <summary>The same as <see cref="Ring"/>. There is only one type of call.</summary>
    public void SetTip(string name, string img_avatar, int type) => Ring(name, face: img_avatar);

    /// <summary>Announces the opening call of the chapter: shows who calls, and rings until the player answers.</summary>
    internal void Ring(string caller, string face)
    {
        Object.ToFront();
        Object.Scale = new(LargeScale);
        Object.FadeTo(1, 0.2f).Then(StartPulse);
        Home.RingingCover.Active = true;     // the player can only answer
        gameManager.soundManager.PlaySoundLoop(Sounds.CallRings);
        card.Show(caller, face);
        btn_call.ClearActions();
        Delay(0.2f, () => btn_call.Clicked += Answer);    // a click meant for something behind the notice doesn't answer
        if (GameManager.IsInTutorial) Delay(AchievementDelay, UnlockAchievementForWaiting);      // unless the player answers
    }

    void StartPulse() =>
        pulse = Object.ScaleTo(SmallScale, PulseSeconds).With(Eases.InOutQuad).Loop(backAndForth: true);

    /// <summary>Unlocks the achievement for a player who lets the first call ring for half an hour.</summary>
    static void UnlockAchievementForWaiting() => gameManager.UnlockAchievements(AchievementName.KeepsHerWaiting);

    void Answer()
    {
        StopTimers(UnlockAchievementForWaiting);
        var file = Talks.FileOf(Chapter.Current.Code);
        btn_call.ClearActions();        // prevents a second answer
        gameManager.soundManager.Stop();
        Home.Ring(Talks.FindByFile(file), name: file);      // opens the window of the call
        pulse?.Kill();
        const float farAboveScreen = 600;
        Object.MoveYTo(farAboveScreen, 0.2f);
        Object.FadeTo(0, 0.2f).Then(() => Object.Active = false);
        Home.RingingCover.Active = false;
    }
}

/// <summary>Shows who calls, and the button that answers.</summary>
sealed class IncomingCallCard : Panel
{
    internal const float Width = 700, Height = 160;
    const float AvatarSize = 104;

    readonly Text name = OneLine("", Title, Ink, bold: true);
    readonly Image avatar = new() { Radius = AvatarSize / 2, Framing = Framing.Cover };

    internal IncomingCallCard()
    {
        const float margin = 28, textLeft = margin + AvatarSize + margin, textWidth = 330;
        var rings = new Ringing { Color = Accent };
        var incomingCall = OneLine("^call_incoming", Body, Soft);
        Color = Theme.Panel;
        Radius = 20;
        Border = Line;
        Shadow = 28;
        this.At(0, 0, Width, Height).WithChildren(
            rings.FromLeft(margin, AvatarSize, AvatarSize),
            avatar.FromLeft(margin, AvatarSize, AvatarSize),
            name.FromTopLeft(textLeft, 42, textWidth, 40),
            incomingCall.FromTopLeft(textLeft, 84, textWidth, 32),
            AnswerButton.FromRight(margin, 172, 60));
    }

    internal Button AnswerButton { get; } = MainButton("^call_answer", icon: "phone").PressedByKeys();

    internal void Show(string caller, string face)
    {
        name.SetText(caller);
        avatar.Sprite = VorlaResources.instance.LoadAvatar(face);
    }
}

/// <summary>Draws rings that spread from a portrait while a call comes in.</summary>
sealed class Ringing : Graphic
{
    const float Period = 1.5f, Reach = 22;

    protected override void Frame() => Repaint();

    public override SKRect DrawBounds(SKRect rect) => SKRect.Inflate(rect, Reach + 2, Reach + 2);

    public override void Draw(SKCanvas canvas, SKRect rect, float alpha)
    {
        Brush.Style = SKPaintStyle.Stroke;
        Brush.StrokeWidth = 3;
        // Two rings: the second begins to spread when the first is halfway.
        for (var i = 0; i < 2; i++)
        {
            var progress = (float)((Clock.Now / Period + i * 0.5) % 1);
            Brush.Color = Color.Fade(alpha * (1 - progress) * 0.8f);
            canvas.DrawCircle(rect.MidX, rect.MidY, rect.Width / 2 + progress * Reach, Brush);
        }
        Brush.Style = SKPaintStyle.Fill;
    }
}
