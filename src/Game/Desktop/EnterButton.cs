using static Game.Theme;

namespace Game;

/// <summary>A sign on the desktop that leads to a contest or another place. It appears and disappears by itself.</summary>
abstract class EnterButton : Component
{
    const float FadeDelay = 2, FadeTime = 3, ClickableAlpha = 0.25f;

    /// <summary>Distance from the screen's lower edge, so that the bar of a conversation doesn't cover the caption.</summary>
    internal const float BottomMargin = HomeScene.BarHeight + 4;

    /// <summary>Seconds until the sign is completely visible.</summary>
    protected const float AppearTime = FadeDelay + FadeTime;

    protected Button btnOpen { get; } = new();
    protected Text caption { get; } = OneLine("", Title, Ink, TextAlign.Center, font: "serif");

    protected abstract bool ShouldShow { get; }

    /// <summary>Height of the part of the open evidence box that the sign covers.</summary>
    internal virtual float CoveredHeight => btnOpen.Object.Active ? 200 : 0;

    /// <summary>True if the visible sign can be clicked now.</summary>
    protected virtual bool CanOpen => true;

    protected abstract void Open();

    /// <summary>Builds the sign: a picture with a caption below, and ripples of light around it.</summary>
    /// <param name="words">The caption.</param>
    /// <param name="name">Name of the object.</param>
    /// <param name="size">Diameter of the sign.</param>
    protected void Build(string words, string name, SceneObject picture, float size)
    {
        caption.SetText(words);
        caption.Fit = Fit.Both;
        // keeps the text legible on snow
        var captionGround = new Panel { Color = Ground.WithAlpha(170), Radius = 19 };
        captionGround.Object.With(new LayoutGroup { FitsAcross = true, Left = 14, Right = 14 }).WithChildren(caption);
        var sign = Group("sign",
            Ripples(size * 0.84f, Lamp),
            picture.At(0, 0, size, size));
        sign.TakesPointer = false;
        btnOpen.Clicked += Open;
        btnOpen.Name(name).Object.With(new Area()).With(new ButtonScale()).WithChildren(
            sign.At(0, 24, size, size),
            captionGround.FromBottom(0));
        this.WithChildren(btnOpen.Fill().Hide());
    }

    /// <summary>Lets the sign appear and disappear by itself. It can be clicked as soon as it can be seen.</summary>
    protected override void Frame()
    {
        btnOpen.Interactable = btnOpen.Object.Alpha > ClickableAlpha && CanOpen;
        MakeWayForEvidence();
        var isWanted = ShouldShow;
        if (btnOpen.Object.Active != isWanted) SetVisible(isWanted);
    }

    /// <summary>
    /// While the evidence box is open, the sign is in front of it and above its buttons:
    /// the player may want to carry a note to what the sign opens.
    /// </summary>
    void MakeWayForEvidence()
    {
        var box = gameManager.homeScene?.Evidence;
        var isBoxInTheWay = box?.VisibleWidth > 0;
        Object.Layer = isBoxInTheWay ? ZOrder.Goals : null;
        Object.Y = isBoxInTheWay ? Math.Max(BottomMargin, box!.ButtonsHeight) : BottomMargin;
    }

    /// <summary>Fades the sign in after a pause, or hides it at once.</summary>
    void SetVisible(bool isVisible)
    {
        var sign = btnOpen.Object;
        sign.KillTweens();
        sign.Active = isVisible;
        sign.Alpha = 0;
        if (isVisible) sign.FadeTo(1, FadeTime).After(FadeDelay);
    }
}
