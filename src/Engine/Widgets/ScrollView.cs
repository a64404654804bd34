using System.Numerics;

namespace Engine;

/// <summary>Shows a part of a larger content; moved by wheel, by dragging, or by its bar.</summary>
public sealed class ScrollView : Component, IWheel, IBeginDrag, IDrag, IEndDrag, IArranges
{
    const float WheelStep = 90;
    Vector2 speed;
    bool dragging;
    Tween? scrolling;
    float goal;

    /// <summary>The moved object; it hangs from the upper left corner of this one.</summary>
    public required SceneObject Content { get; init; }
    public bool Horizontal { get; init; }

    /// <summary>Knob of the scroll bar, and the track it runs in; hidden when all is in view.</summary>
    public SceneObject? Knob { get; set; }
    public SceneObject? Track { get; set; }

    /// <summary>False: the player can't move it; the game still can.</summary>
    public bool Scrolls { get; set { field = value; if (!value) (speed, dragging) = (default, false); } } = true;

    public event Action? Scrolled;

    float Room => Math.Max(0, Horizontal ? Content.Width - Object.Width : Content.Height - Object.Height);

    /// <summary>How far the content has moved, in units.</summary>
    public float Offset
    {
        get => Horizontal ? -Content.X : Content.Y;
        set
        {
            value = Math.Clamp(value, 0, Room);
            if (value == Offset) return;
            if (Horizontal) Content.X = -value; else Content.Y = value;
            ShowKnob();
            Scrolled?.Invoke();
        }
    }

    public void ToTop() => Offset = 0;
    public void ToEnd() { Stage.Current.Arrange(); Offset = Room; }

    public Tween ScrollTo(float offset, float time)
    {
        scrolling?.Kill();
        goal = Math.Clamp(offset, 0, Room);
        return scrolling = Tween.Value(Object, Offset, goal, time, v => Offset = v);
    }

    /// <summary>Brings an object of the content into view.</summary>
    public void Reveal(SceneObject item)
    {
        if (Horizontal) return;
        var view = Object.ScreenRect;
        var rect = item.ScreenRect;
        var zoom = view.Height / Math.Max(1, Object.Height);
        if (rect.Top < view.Top) Offset -= (view.Top - rect.Top) / zoom;
        else if (rect.Bottom > view.Bottom) Offset += (rect.Bottom - view.Bottom) / zoom;
    }

    protected override void Created()
    {
        Object.Clip ??= 0;
        Content.AnchorMin = Content.AnchorMax = Content.Pivot = new Vector2(0, 1);
    }

    public void Arrange()
    {
        if (!Horizontal && Content.Get<LayoutGroup>() is { Stretches: true }) Content.Width = Object.Width;
        if (Offset > Room) Offset = Room;
        ShowKnob();
    }

    void ShowKnob()
    {
        if (Knob is null || Track is null) return;
        Track.Active = Room > 0.5f;
        if (Room <= 0.5f) return;
        var share = Horizontal ? Object.Width / Content.Width : Object.Height / Content.Height;
        var length = Math.Max(share, 0.08f);
        var start = (1 - length) * Offset / Room;
        (Knob.AnchorMin, Knob.AnchorMax) = Horizontal
            ? (new Vector2(start, 0), new Vector2(start + length, 1))
            : (new Vector2(0, 1 - start - length), new Vector2(1, 1 - start));
        Knob.SizeDelta = Knob.Position = default;
    }

    public void Wheel(PointerEvent e)
    {
        if (Room <= 0 || !Scrolls) { e.Passes = true; return; }
        speed = default;
        ScrollTo((scrolling is { Running: true } ? goal : Offset) - e.Wheel * WheelStep, 0.15f);
    }

    public void BeginDrag(PointerEvent e)
    {
        if (Room <= 0 || !Scrolls) { e.Passes = true; return; }
        dragging = true;
        scrolling?.Kill();
    }

    public void Drag(PointerEvent e)
    {
        if (!dragging) return;
        Offset += Horizontal ? -e.Delta.X : e.Delta.Y;
        speed = e.Delta / Math.Max(Clock.Delta, 0.001f);
    }

    public void EndDrag(PointerEvent e) => dragging = false;

    protected override void Frame()
    {
        if (dragging || speed == default) return;
        Offset += (Horizontal ? -speed.X : speed.Y) * Clock.Delta;
        speed *= MathF.Exp(-6 * Clock.Delta);
        if (speed.Length() < 8) speed = default;
    }
}

/// <summary>Lets the player drag the knob of a scroll bar.</summary>
public sealed class ScrollKnob : Component, IBeginDrag, IDrag
{
    public required ScrollView View { get; init; }
    public void BeginDrag(PointerEvent e) { }
    public void Drag(PointerEvent e)
    {
        if (!View.Scrolls) return;
        var view = View.Object;
        View.Offset += View.Horizontal ? e.Delta.X * View.Content.Width / view.Width : -e.Delta.Y * View.Content.Height / view.Height;
    }
}
