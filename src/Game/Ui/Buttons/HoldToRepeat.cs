namespace Game;

/// <summary>Repeats an action while its button is held down. A short click calls the action once.</summary>
sealed class HoldToRepeat(Button button, Action action) : Component, IPointerDown, IPointerUp, IExit
{
    const float FirstDelay = 0.4f, RepeatInterval = 0.1f;

    bool isRepeated;        // then releasing the button doesn't count as a click

    void IPointerDown.PointerDown(PointerEvent e)
    {
        isRepeated = false;
        if (e.Button == 0) Repeat(FirstDelay, RepeatInterval, RepeatAction);
    }

    void RepeatAction()
    {
        isRepeated = true;
        if (button.CanClick) action();
    }

    void IPointerUp.PointerUp(PointerEvent e) => StopTimers();
    void IExit.PointerExit() => StopTimers();

    internal void Click()
    {
        if (!isRepeated) action();
    }
}

partial class Kit
{
    /// <summary>Calls the action once for a click, and again and again while the button is held down.</summary>
    public static Button WhileHeld(this Button button, Action action)
    {
        var repeater = new HoldToRepeat(button, action);
        button.Object.With(repeater);
        button.Clicked += repeater.Click;       // calls the action, unless it was called while the button was held
        return button;
    }
}
