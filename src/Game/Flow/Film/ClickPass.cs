using System.Numerics;
using Engine;

namespace Game;

/// <summary>
/// The one way to skip a film: a button in the upper bar, for words stand in the lower one, shown for a while at the beginning and to whoever moves, clicks or presses a key later.
/// While it shows, return and Escape press it, but not space, which goes on in every talk; whoever holds a key or the mouse button for a second needs no second press.
/// </summary>
public sealed class ClickPass : Component, IKey
{
    const float Shown = 4, First = 1, Hold = 1, Width = 180;

    readonly Action skip;
    readonly SceneObject jumpPass, img_loadline = Block(Theme.Accent, 2).Pin(0, 0).At(10, 5, 0, 4);

    Vector2? pointer;
    float held;
    bool seen, typed;

    ClickPass(Action skip)
    {
        this.skip = skip;
        jumpPass = Button("^btn_pass", Pass, "forward").Name("jumpPass").Pin(1, 1).At(-32, (52 - Scenery.Bar) / 2, Width, 52).Holds(img_loadline).Hide();
        jumpPass.With(new ButtonKeys(Key.Enter, Key.Escape)).Alpha = 0;
        Object.Fill().Holds(jumpPass);
    }

    /// <param name="skip">Leads on to what follows the film. Called once.</param>
    /// <param name="seen">The player knows the film: any press skips it.</param>
    public static ClickPass Over(Action skip, bool seen = false) => new(skip) { seen = seen };

    protected override void Started() => Delay(First, Show);

    /// <summary>Nothing behind the film hears of it.</summary>
    bool IKey.Takes(Key key) => true;
    void IKey.KeyDown(Key key) => typed = true;

    protected override void Frame()
    {
        var input = Stage.Current.Input;
        var press = typed || input.AnyPress;
        typed = false;
        var moved = pointer is { } before && Vector2.Distance(before, input.Pixel) > 4;
        pointer = input.Pixel;
        // What was already held when the film began doesn't count.
        held = input.AnyHeld && (held > 0 || press) ? held + Clock.Delta : 0;
        img_loadline.Width = Math.Min(1, held / Hold) * (Width - 20);
        if (press && seen || held >= Hold) Pass();
        else if (press || moved) Show();
    }

    void Show()
    {
        jumpPass.Active = true;
        jumpPass.KillTweens();
        jumpPass.FadeTo(1, 0.2f);
        StopTimers();
        Delay(Shown, () => jumpPass.FadeTo(0, 0.4f).Then(() => jumpPass.Active = false));
    }

    void Pass()
    {
        if (!Object.Active) return;
        Object.Active = false;
        skip();
    }
}
