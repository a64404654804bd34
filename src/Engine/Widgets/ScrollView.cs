using System.Numerics;
using SkiaSharp;

namespace Engine;

/// <summary>Shows a part of a larger content; moved by wheel, by dragging, or by its bar.</summary>
public sealed class ScrollView : Component, IWheel, IPointerDown, IBeginDrag, IDrag, IEndDrag, IEnter, IExit, IArranges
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

    /// <summary>Brings an object of the content into view, and so much of what stands above and below it.</summary>
    public void Reveal(SceneObject item, float around = 0)
    {
        if (Horizontal) return;
        var view = Object.ScreenRect;
        var zoom = view.Height / Math.Max(1, Object.Height);
        var rect = SKRect.Inflate(item.ScreenRect, 0, around * zoom);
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
        speed = default;
        scrolling?.Kill();
        TakeKnob(e.Pixel);
    }

    public void Drag(PointerEvent e)
    {
        if (!dragging) return;
        if (held is not null) { MoveKnob(e.Pixel); return; }
        Offset += Horizontal ? -e.Delta.X : e.Delta.Y;
        speed = e.Delta / Math.Max(Clock.Delta, 0.001f);
    }

    public void EndDrag(PointerEvent e) => dragging = false;

    protected override void Frame()
    {
        Grow();
        if (dragging || speed == default) return;
        Offset += (Horizontal ? -speed.X : speed.Y) * Clock.Delta;
        speed *= MathF.Exp(-6 * Clock.Delta);
        if (speed.Length() < 8) speed = default;
    }

    // --- the bar -----------------------------------------------------------------------------------------------

    /// <summary>It is thin: a hand so near to it means it, and not what scrolls.</summary>
    const float Near = 16;

    /// <summary>Where on the knob the hand has it, as a share of the track; null while it has the content.</summary>
    float? held;
    bool isOver, isBroad;

    /// <summary>The knob on its track, in shares of that.</summary>
    float Length => Math.Max(Horizontal ? Object.Width / Content.Width : Object.Height / Content.Height, 0.08f);
    float Start => (1 - Length) * Offset / Room;

    void ShowKnob()
    {
        if (Knob is null || Track is null) return;
        Track.Active = Room > 0.5f;
        if (Room <= 0.5f) return;
        var (start, length) = (Start, Length);
        (Knob.AnchorMin, Knob.AnchorMax) = Horizontal
            ? (new Vector2(start, 0), new Vector2(start + length, 1))
            : (new Vector2(0, 1 - start - length), new Vector2(1, 1 - start));
        Knob.SizeDelta = Knob.Position = default;
    }

    /// <summary>Whoever presses the track has the knob come there.</summary>
    public void PointerDown(PointerEvent e)
    {
        e.Passes = e.Button != 0 || Track is null || e.Pressed?.IsIn(Track) != true || !Scrolls;
        if (e.Passes) return;
        scrolling?.Kill();
        speed = default;
        TakeKnob(e.Pixel);
        if (held is not null) return;
        held = Length / 2;
        MoveKnob(e.Pixel);
    }

    void TakeKnob(Vector2 pixel)
    {
        const float slack = 0.01f;
        held = IsAtBar(pixel) && Along(pixel) - Start is var at && at > -slack && at < Length + slack ? at : null;
    }

    bool IsAtBar(Vector2 pixel)
    {
        var near = Near * Stage.Current.Zoom;
        return Scrolls && Track is { Active: true } && SKRect.Inflate(Track.ScreenRect, near, near).Contains(pixel.X, pixel.Y);
    }

    void MoveKnob(Vector2 pixel)
    {
        if (Length < 1) Offset = (Along(pixel) - held!.Value) / (1 - Length) * Room;
    }

    float Along(Vector2 pixel)
    {
        var track = Track!.ScreenRect;
        return Math.Clamp(Horizontal ? (pixel.X - track.Left) / track.Width : (pixel.Y - track.Top) / track.Height, 0, 1);
    }

    public void PointerEnter() => isOver = true;
    public void PointerExit() => isOver = false;

    /// <summary>It grows when the hand comes near, to be taken.</summary>
    void Grow()
    {
        var broad = held is not null && dragging || isOver && IsAtBar(Stage.Current.Input.Pixel);
        if (broad == isBroad || Track is null) return;
        isBroad = broad;
        var breadth = broad ? 2 : 1;
        Track.KillTweens();
        Track.ScaleTo(Horizontal ? 1 : breadth, Horizontal ? breadth : 1, 0.1f);
    }
}
