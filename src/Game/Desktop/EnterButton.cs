using Engine;
using static Game.Theme;

namespace Game;

/// <summary>A sign on the desktop that leads to a contest or another place. It appears and disappears by itself.</summary>
abstract class EnterButton : Component
{
    const float FadeDelay = 2, FadeTime = 3, ClickableAlpha = 0.25f;

    /// <summary>
    /// Distance from the lower edge of the screen, so that the black bar of a conversation doesn't cover the caption.
    /// </summary>
    internal const float BottomMargin = HomeScene.Bar + 4;

    /// <summary>Seconds until the sign is completely visible.</summary>
    protected const float AppearTime = FadeDelay + FadeTime;

    protected Button btnOpen { get; } = new();
    protected Text caption { get; private set; } = null!;

    protected abstract bool ShouldShow { get; }

    /// <summary>Height of the part of the open evidence box that the sign covers.</summary>
    internal virtual float CoveredHeight => btnOpen.Object.Active ? 200 : 0;

    /// <summary>True if the visible sign can be clicked now.</summary>
    protected virtual bool CanOpen => true;

    protected abstract void Open();

    protected override void Frame()
    {
        var sign = btnOpen.Object;
        btnOpen.Interactable = sign.Alpha > ClickableAlpha && CanOpen;
        // While the evidence box is open, the sign is in front of it and above its
        // buttons: the player may want to carry a note to what the sign opens.
        var box = gameManager.homeScene?.Evidence;
        var isBoxInTheWay = box?.VisibleWidth > 0;
        Object.Layer = isBoxInTheWay ? ZOrder.Goals : null;
        Object.Y = isBoxInTheWay ? Math.Max(BottomMargin, box!.ButtonsHeight) : BottomMargin;

        var isWanted = ShouldShow;
        if (sign.Active == isWanted) return;
        sign.KillTweens();
        sign.Active = isWanted;
        sign.Alpha = 0;
        if (isWanted) sign.FadeTo(1, FadeTime).After(FadeDelay);
    }

    /// <summary>Builds the sign: a picture with a caption below, and ripples of light around it.</summary>
    /// <param name="words">The caption.</param>
    /// <param name="name">Name of the object.</param>
    /// <param name="size">Diameter of the sign.</param>
    protected void Build(string words, string name, SceneObject picture, float size)
    {
        caption = Label(words, Title, Ink, TextAlign.Center, wrap: false).Serif();
        caption.Fit = Fit.Both;
        // keeps the text legible on snow
        var plate = new Panel { Color = Ground.WithAlpha(170), Radius = 19 }.WithChildren(caption).Object.With(new LayoutGroup { FitsAcross = true, Left = 14, Right = 14 });
        var rippledPicture = Group("sign",
            Ripples(size * 0.84f, Lamp),
            picture.At(0, 0, size, size)).At(0, 24, size, size);
        rippledPicture.TakesPointer = false;
        btnOpen.Clicked += Open;
        this.WithChildren(btnOpen.Object.With(new Area()).With(new ButtonScale()).Name(name).Fill().WithChildren(rippledPicture, plate.FromBottom(0)).Hide());
    }
}
