using Engine;
using static Game.Theme;

namespace Game;

/// <summary>A sign on the desktop that leads to a contest or another place. It appears and disappears by itself.</summary>
abstract class EnterButton : Component
{
    const float FadeDelay = 2, FadeTime = 3, ClickableAlpha = 0.25f;

    /// <summary>Distance from the lower edge, so that the black bar of a conversation doesn't cover its text.</summary>
    internal const float BottomMargin = HomeScene.Bar + 4;

    /// <summary>Seconds until it is completely visible.</summary>
    protected const float AppearTime = FadeDelay + FadeTime;

    protected Button btnOpen { get; } = new();
    protected Text caption { get; private set; } = null!;

    protected abstract bool ShouldShow { get; }

    /// <summary>Height that it covers of the open evidence box.</summary>
    internal virtual float CoveredHeight => btnOpen.Object.Active ? 200 : 0;

    /// <summary>True if it can be clicked now.</summary>
    protected virtual bool CanOpen => true;

    protected abstract void Open();

    protected override void Frame()
    {
        var (o, wanted) = (btnOpen.Object, ShouldShow);
        btnOpen.Interactable = o.Alpha > ClickableAlpha && CanOpen;
        // The open evidence box doesn't cover the sign: the player may want to carry a note to what it opens.
        var box = gameManager.homeScene is { Evidence: { CatchesClicks: true } open } ? open : null;
        Object.Layer = box is null ? null : ZOrder.Goals;
        Object.Y = Math.Max(BottomMargin, box?.FootHeight ?? 0);
        if (o.Active == wanted) return;
        o.KillTweens();
        o.Active = wanted;
        o.Alpha = 0;
        o.FadeTo(1, FadeTime).After(FadeDelay);
    }

    /// <param name="size">Diameter of the sign.</param>
    protected void Build(string words, string name, SceneObject picture, float size)
    {
        caption = Label(words, Title, Ink, TextAlign.Center, wrap: false).Serif();
        caption.Fit = Fit.Both;
        // keeps the text legible on snow
        var plate = new Panel { Color = Ground.WithAlpha(170), Radius = 19 }.WithChildren(caption).Object.With(new LayoutGroup { FitsAcross = true, Left = 14, Right = 14 });
        var sign = Group("sign", Ripples(size * 0.84f, Lamp), picture.At(0, 0, size, size)).At(0, 24, size, size);
        sign.TakesPointer = false;
        btnOpen.Clicked += Open;
        this.WithChildren(btnOpen.Object.With(new Area()).With(new ButtonScale()).Name(name).Fill().WithChildren(sign, plate.Pin(0.5f, 0).At(0, 0)).Hide());
    }
}
