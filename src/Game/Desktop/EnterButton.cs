using Engine;
using static Game.Theme;

namespace Game;

/// <summary>A way from the desk into a contest, or to another place: a sign from which rings spread. It comes and goes by itself.</summary>
abstract class EnterButton : Component
{
    const float Waits = 2, Fades = 3, Seen = 0.25f;

    /// <summary>It stands so high that its words are read above the black bar of a conversation.</summary>
    internal const float Foot = HomeScene.Bar + 4;

    /// <summary>So long it takes until it stands there whole.</summary>
    protected const float Comes = Waits + Fades;

    protected Button btnOpen { get; } = new();
    protected Text caption { get; private set; } = null!;

    protected abstract bool IsWanted { get; }

    /// <summary>So much of open evidence it covers, from its place up.</summary>
    internal virtual float Room => btnOpen.Object.Active ? 200 : 0;

    /// <summary>What it opens can be opened now.</summary>
    protected virtual bool IsFree => true;

    protected abstract void Open();

    protected override void Frame()
    {
        var (o, wanted) = (btnOpen.Object, IsWanted);
        btnOpen.Interactable = o.Alpha > Seen && IsFree;
        // Open evidence doesn't cover it: the box is often open when it comes, and notes are carried from there to what it opens.
        var box = gameManager.homeScene is { Evidence: { TakesClicks: true } open } ? open : null;
        Object.Layer = box is null ? null : Above.Goals;
        Object.Y = Math.Max(Foot, box?.Foot ?? 0);
        if (o.Active == wanted) return;
        o.KillTweens();
        (o.Active, o.Alpha) = (wanted, 0);
        o.FadeTo(1, Fades).After(Waits);
    }

    /// <param name="size">Of the round sign.</param>
    protected void Draw(string words, string name, SceneObject picture, float size)
    {
        caption = Label(words, Title, Ink, TextAlign.Center, wrap: false).Serif();
        caption.Fit = Fit.Both;
        // It is read on snow, too.
        var plate = new Panel { Color = Ground.WithAlpha(170), Radius = 19 }.Holds(caption).Object.With(new LayoutGroup { Hugs = true, Left = 14, Right = 14 });
        var sign = Group("sign", Ripples(size * 0.84f, Lamp), picture.At(0, 0, size, size)).At(0, 24, size, size);
        sign.TakesPointer = false;
        btnOpen.Clicked += Open;
        this.Holds(btnOpen.Object.With(new Area()).With(new ButtonScale()).Name(name).Fill().Holds(sign, plate.Pin(0.5f, 0).At(0, 0)).Hide());
    }
}
