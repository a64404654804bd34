using SkiaSharp;

namespace Engine;

/// <summary>Calls its actions when clicked, and answers the pointer with colour.</summary>
public class Button : Component, IClick, IEnter, IExit, IPointerDown, IPointerUp
{
    bool interactable = true, isHovered, isPressed;

    public event Action? Clicked;

    /// <summary>Runs before the actions, for the sound that all buttons share.</summary>
    public static Action<Button>? Clicking { get; set; }

    public bool Interactable { get => interactable; set { if (interactable == value) return; interactable = value; Show(); } }

    /// <summary>What changes with the state, and how: idle, under the pointer, pressed, disabled.</summary>
    public Graphic? Face { get; set; }
    public SKColor[]? Colors { get; set; }

    /// <summary>Called when the state changes, for looks beyond one colour.</summary>
    public Action<ButtonState>? Look { get; set; }

    /// <summary>Looks as if the pointer were on it: the keys would press it.</summary>
    public bool Marked { get; set { field = value; Show(); } }

    public bool CanClick => interactable && Object.ActiveInTree && Object.InteractableInTree;
    public ButtonState State => !interactable ? ButtonState.Disabled : isPressed && isHovered ? ButtonState.Pressed : isHovered || Marked ? ButtonState.Over : ButtonState.Idle;

    public void ClearActions() => Clicked = null;

    /// <summary>Somebody has pressed it, and it can't be pressed yet.</summary>
    public event Action? Refused;

    /// <summary>As if the player had clicked.</summary>
    public void Press()
    {
        if (!interactable || !Object.InteractableInTree) Object.Nod();
        if (!interactable) Refused?.Invoke();
        if (!CanClick) return;
        Clicking?.Invoke(this);
        Clicked?.Invoke();
    }

    protected override void Enabled() { isHovered = isPressed = false; Show(); }
    protected override void Disabled() => isHovered = isPressed = false;

    void Show()
    {
        if (Face is not null && Colors is not null) Face.Color = Colors[Math.Min((int)State, Colors.Length - 1)];
        Look?.Invoke(State);
    }

    public virtual void Click(PointerEvent e) => Press();
    public void PointerEnter() { isHovered = true; Show(); }
    public void PointerExit() { isHovered = false; Show(); }
    public void PointerDown(PointerEvent e) { isPressed = true; Show(); }
    public void PointerUp(PointerEvent e) { isPressed = false; Show(); }
}

public enum ButtonState { Idle, Over, Pressed, Disabled }
