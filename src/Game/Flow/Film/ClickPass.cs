using System.Numerics;
using Engine;

namespace Game;

/// <summary>
/// Skips a film: a button in the upper bar, because subtitles are on the lower one. It shows at the beginning,
/// and again when the player moves the mouse, clicks or presses a key. Return and Escape press it while it shows,
/// but not space, which advances talks. Holding a key or a mouse button for a second skips the film at once.
/// </summary>
public sealed class ClickPass : Component, IKey
{
    const float ShowTime = 4, FirstDelay = 1, HoldTime = 1, ButtonWidth = 180;

    readonly Action skip;
    readonly SceneObject button, holdBar = Block(Theme.Accent, 2).FromBottomLeft(10, 5, 0, 4);

    Vector2? lastPointer;
    float heldTime;
    bool anyPressSkips, keyWasPressed;

    ClickPass(Action skip)
    {
        this.skip = skip;
        button = Button("^btn_pass", Pass, "forward").Name("jumpPass").FromTopRight(32, -((52 - Scenery.BarHeight) / 2), ButtonWidth, 52).WithChildren(holdBar).Hide();
        button.With(new ButtonKeys(Key.Enter, Key.Escape));
        button.Alpha = 0;       // Show fades it in
        Object.Fill().WithChildren(button);
    }

    /// <param name="skip">Opens what follows the film. Called once.</param>
    /// <param name="anyPressSkips">True if any key or click skips the film, because the player knows it.</param>
    public static ClickPass Make(Action skip, bool anyPressSkips = false) => new(skip) { anyPressSkips = anyPressSkips };

    protected override void Started() => Delay(FirstDelay, Show);

    /// <summary>Blocks keys from everything behind the film.</summary>
    bool IKey.Takes(Key key) => true;
    void IKey.KeyDown(Key key) => keyWasPressed = true;

    protected override void Frame()
    {
        var input = Stage.Current.Input;
        var isPressed = keyWasPressed || input.AnyPress;
        keyWasPressed = false;
        var hasMoved = lastPointer is { } before && Vector2.Distance(before, input.Pixel) > 4;
        lastPointer = input.Pixel;
        var wasHolding = heldTime > 0;
        var isHolding = input.AnyHeld && (wasHolding || isPressed);     // a press that began before the film doesn't count
        heldTime = isHolding ? heldTime + Clock.Delta : 0;
        holdBar.Width = Math.Min(1, heldTime / HoldTime) * (ButtonWidth - 20);
        if (isPressed && anyPressSkips || heldTime >= HoldTime) Pass();
        else if (isPressed || hasMoved) Show();
    }

    void Show()
    {
        button.Active = true;
        button.KillTweens();
        button.FadeTo(1, 0.2f);
        StopTimers();
        Delay(ShowTime, () => button.FadeTo(0, 0.4f).Then(() => button.Active = false));
    }

    void Pass()
    {
        if (!Object.Active) return;
        Object.Active = false;
        skip();
    }
}
