using SkiaSharp;

namespace Engine;

/// <summary>Calls its actions when clicked, and answers the pointer with colour.</summary>
public class Button : Component, IClick, IEnter, IExit, IPointerDown, IPointerUp
{
    bool interactable = true, over, down;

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
    public ButtonState State => !interactable ? ButtonState.Disabled : down && over ? ButtonState.Pressed : over || Marked ? ButtonState.Over : ButtonState.Idle;

    public void ClearActions() => Clicked = null;

    /// <summary>As if the player had clicked.</summary>
    public void Press()
    {
        if (!CanClick) return;
        Clicking?.Invoke(this);
        Clicked?.Invoke();
    }

    protected override void Enabled() { over = down = false; Show(); }
    protected override void Disabled() => over = down = false;

    void Show()
    {
        if (Face is not null && Colors is not null) Face.Color = Colors[Math.Min((int)State, Colors.Length - 1)];
        Look?.Invoke(State);
    }

    public virtual void Click(PointerEvent e) => Press();
    public void PointerEnter() { over = true; Show(); }
    public void PointerExit() { over = false; Show(); }
    public void PointerDown(PointerEvent e) { down = true; Show(); }
    public void PointerUp(PointerEvent e) { down = false; Show(); }
}

public enum ButtonState { Idle, Over, Pressed, Disabled }

/// <summary>A switch that stays as it was clicked; in a group only one is on.</summary>
public sealed class Toggle : Component, IClick
{
    bool on;

    public event Action<bool>? Changed;
    public ToggleGroup? Group { get; init; }

    /// <summary>Shows the state.</summary>
    public Action<bool>? Look { get; set; }
    public bool Interactable { get; set; } = true;

    public bool On { get => on; set { if (Set(value)) Changed?.Invoke(on); } }

    /// <summary>Sets the state without telling anybody.</summary>
    public bool Set(bool value)
    {
        if (on == value) return false;
        on = value;
        if (on) Group?.Chosen(this);
        Look?.Invoke(on);
        Repaint();
        return true;
    }

    protected override void Created() { Group?.Members.Add(this); Look?.Invoke(on); }
    protected override void Destroyed() => Group?.Members.Remove(this);

    public void Click(PointerEvent e)
    {
        if (!Interactable || !Object.InteractableInTree || on && Group is not null) return;
        On = !on;
    }
}

public sealed class ToggleGroup
{
    internal List<Toggle> Members { get; } = [];
    internal void Chosen(Toggle one) { foreach (var t in Members.ToArray()) if (t != one) t.On = false; }
}

/// <summary>A value from 0 to 1, set by pressing or dragging along the bar.</summary>
public sealed class Slider : Component, IPointerDown, IBeginDrag, IDrag
{
    float value;
    public event Action<float>? Changed;

    /// <summary>The filled part and the knob; both follow the value.</summary>
    public SceneObject? Bar { get; set; }
    public SceneObject? Knob { get; set; }

    public float Value
    {
        get => value;
        set { value = Math.Clamp(value, 0, 1); if (this.value == value) return; this.value = value; Show(); Changed?.Invoke(value); }
    }

    /// <summary>Shows a value without telling anybody.</summary>
    public void Set(float value)
    {
        this.value = Math.Clamp(value, 0, 1);
        Show();
    }

    protected override void Created() => Show();

    void Show()
    {
        if (Bar is not null) { Bar.AnchorMin = new(0, 0); Bar.AnchorMax = new(value, 1); Bar.SizeDelta = default; Bar.Position = default; }
        if (Knob is not null) { Knob.AnchorMin = Knob.AnchorMax = new(value, 0.5f); Knob.Position = default; }
    }

    public void PointerDown(PointerEvent e) => Drag(e);
    public void BeginDrag(PointerEvent e) { }
    public void Drag(PointerEvent e)
    {
        if (!Object.InteractableInTree) return;
        var rect = Object.ScreenRect;
        if (rect.Width > 0) Value = (e.Pixel.X - rect.Left) / rect.Width;
    }
}
