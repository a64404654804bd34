using Engine;

namespace Game;

/// <summary>A button that is held does again and again what a click does once.</summary>
sealed class Held(Button button, Action act) : Component, IPointerDown, IPointerUp, IExit
{
    const float First = 0.4f, Every = 0.1f;

    bool isRepeated;        // letting go then counts for nothing more

    void IPointerDown.PointerDown(PointerEvent e)
    {
        isRepeated = false;
        if (e.Button == 0) Repeat(First, Every, Again);
    }

    void Again()
    {
        isRepeated = true;
        if (button.CanClick) act();
    }

    void IPointerUp.PointerUp(PointerEvent e) => StopTimers();
    void IExit.PointerExit() => StopTimers();

    internal void Click()
    {
        if (!isRepeated) act();
    }
}

partial class Kit
{
    public static Button WhileHeld(this Button button, Action act)
    {
        var held = new Held(button, act);
        button.Clicked += held.Click;
        button.Object.With(held);
        return button;
    }
}
