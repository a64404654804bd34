namespace Game;

/// <summary>
/// Skips a film: a button in the upper bar, because subtitles are on the lower one. It shows at the beginning,
/// and again when the player moves the mouse, clicks or presses a key. Return and Escape press it while it shows,
/// but not space, which advances talks. Holding a key or a mouse button for a second skips the film at once.
/// </summary>
public sealed class ClickPass : Component, IKey
{
    const float ShowTime = 4, FirstDelay = 1, HoldTime = 1;
    const float ButtonWidth = 180, ButtonHeight = 52, HoldBarMargin = 10;

    readonly Action skip;
    readonly bool anyPressSkips;
    readonly SceneObject button;
    readonly SceneObject holdBar = Block(Theme.Accent, radius: 2);

    Vector2? lastPointer;
    float heldTime;
    bool keyWasPressed;

    /// <param name="skip">Opens what follows the film. Called once.</param>
    /// <param name="anyPressSkips">True if any key or click skips the film, because the player knows it.</param>
    public ClickPass(Action skip, bool anyPressSkips = false)
    {
        this.skip = skip;
        this.anyPressSkips = anyPressSkips;
        button = Button("^btn_pass", Pass, "forward");
        button.With(new ButtonKeys(Key.Enter, Key.Escape)).WithChildren(
            holdBar.FromBottomLeft(HoldBarMargin, 5, 0, 4));
        button.Alpha = 0;       // Show fades it in
        const float top = (Scenery.BarHeight - ButtonHeight) / 2;
        this.Fill().WithChildren(button.Name("jumpPass").FromTopRight(32, top, ButtonWidth, ButtonHeight).Hide());
    }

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
        MeasureHolding(isPressed);
        var mustSkip = isPressed && anyPressSkips || heldTime >= HoldTime;
        if (mustSkip) Pass();
        else if (isPressed || hasMoved) Show();
    }

    /// <summary>Measures for how long a key or button has been held, and shows that on the button.</summary>
    /// <param name="isPressed">True in the frame in which it goes down. Without that, the press began before the film.</param>
    void MeasureHolding(bool isPressed)
    {
        if (!Stage.Current.Input.AnyHeld) heldTime = 0;
        else if (isPressed || heldTime > 0) heldTime += Clock.Delta;
        const float fullWidth = ButtonWidth - 2 * HoldBarMargin;
        holdBar.Width = Math.Min(1, heldTime / HoldTime) * fullWidth;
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
