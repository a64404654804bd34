using SkiaSharp;

namespace Engine;

/// <summary>Calls its actions when clicked, and changes colour when hovered or pressed.</summary>
public class Button : Component, IClick, IEnter, IExit, IPointerDown, IPointerUp
{
    bool interactable = true, isHovered, isPressed;

    public event Action? Clicked;

    /// <summary>Called before the actions of every button, for the sound that all share.</summary>
    public static Action<Button>? Clicking { get; set; }

    public bool Interactable { get => interactable; set { if (Fields.TrySet(ref interactable, value)) Show(); } }

    /// <summary>The graphic that takes its colour from <see cref="Colors"/>: idle, hovered, pressed, disabled.</summary>
    public Graphic? Face { get; set; }
    public SKColor[]? Colors { get; set; }

    /// <summary>Changes the colours of a button that is already shown.</summary>
    public void SetColors(SKColor idle, SKColor hovered, SKColor pressed)
    {
        Colors = [idle, hovered, pressed];
        Show();
    }

    /// <summary>Called when the state changes, for looks that are more than one colour.</summary>
    public Action<ButtonState>? ShowState { get; set; }

    /// <summary>Looks hovered, because a key would press it.</summary>
    public bool IsHighlighted { get; set { field = value; Show(); } }

    public bool CanClick => interactable && Object.ActiveInTree && Object.InteractableInTree;

    public ButtonState State
    {
        get
        {
            if (!interactable) return ButtonState.Disabled;
            if (isPressed && isHovered) return ButtonState.Pressed;
            return isHovered || IsHighlighted ? ButtonState.Hovered : ButtonState.Idle;
        }
    }

    public void ClearActions() => Clicked = null;

    /// <summary>Raised when the player presses the button while it is disabled.</summary>
    public event Action? Refused;

    /// <summary>Clicks the button as the player would. A disabled one only pulses.</summary>
    public void Press()
    {
        if (!interactable || !Object.InteractableInTree)
        {
            Object.Pulse();
            if (!interactable) Refused?.Invoke();       // otherwise only a parent is disabled, not the button itself
            return;
        }
        if (!Object.ActiveInTree) return;
        Clicking?.Invoke(this);
        Clicked?.Invoke();
    }

    protected override void Enabled() { isHovered = isPressed = false; Show(); }
    protected override void Disabled() => isHovered = isPressed = false;

    void Show()
    {
        if (Face is not null && Colors is not null) Face.Color = Colors[Math.Min((int)State, Colors.Length - 1)];
        ShowState?.Invoke(State);
    }

    public virtual void Click(PointerEvent e) => Press();
    public void PointerEnter() { isHovered = true; Show(); }
    public void PointerExit() { isHovered = false; Show(); }
    public void PointerDown(PointerEvent e) { isPressed = true; Show(); }
    public void PointerUp(PointerEvent e) { isPressed = false; Show(); }
}

public enum ButtonState { Idle, Hovered, Pressed, Disabled }
