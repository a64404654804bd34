namespace Engine;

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
        set
        {
            value = Math.Clamp(value, 0, 1);
            if (this.value == value) return;
            this.value = value;
            Show();
            Changed?.Invoke(value);
        }
    }

    /// <summary>Sets the value without raising <see cref="Changed"/>.</summary>
    public void SetSilently(float value)
    {
        this.value = Math.Clamp(value, 0, 1);
        Show();
    }

    protected override void Created() => Show();

    void Show()
    {
        if (Bar is not null)
        {
            Bar.AnchorMin = new(0, 0);
            Bar.AnchorMax = new(value, 1);
            Bar.SizeDelta = Bar.Position = default;
        }
        if (Knob is not null)
        {
            Knob.AnchorMin = Knob.AnchorMax = new(value, 0.5f);
            Knob.Position = default;
        }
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
