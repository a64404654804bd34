using System.Numerics;
using SkiaSharp;

namespace Engine;

/// <summary>Shows a part of a larger content; scrolled by wheel, by dragging, or by its scroll bar.</summary>
public sealed class ScrollView : Component, IWheel, IPointerDown, IBeginDrag, IDrag, IEndDrag, IEnter, IExit, IArranges
{
    const float WheelStep = 90;
    Vector2 velocity;           // of the pointer at the end of a drag, in units a second: the content glides on
    bool dragging;
    Tween? scrolling;
    float targetOffset;         // to which that tween scrolls

    /// <summary>The object that is scrolled. It hangs from the upper left corner of this one.</summary>
    public required SceneObject Content { get; init; }
    public bool Horizontal { get; init; }

    /// <summary>Knob of the scroll bar, and the track that it moves in; hidden when everything is visible.</summary>
    public SceneObject? Knob { get; set; }
    public SceneObject? Track { get; set; }

    /// <summary>False if the player can't scroll; the game still can.</summary>
    public bool PlayerCanScroll { get; set { field = value; if (!value) (velocity, dragging) = (default, false); } } = true;

    bool CanScroll => MaxOffset > 0 && PlayerCanScroll;

    public event Action? Scrolled;

    float MaxOffset => Math.Max(0, Horizontal ? Content.Width - Object.Width : Content.Height - Object.Height);

    /// <summary>How far the content is scrolled, in units.</summary>
    public float Offset
    {
        get => Horizontal ? -Content.X : Content.Y;
        set
        {
            value = Math.Clamp(value, 0, MaxOffset);
            if (value == Offset) return;
            if (Horizontal) Content.X = -value; else Content.Y = value;
            ShowKnob();
            Scrolled?.Invoke();
        }
    }

    public void ScrollToTop() => Offset = 0;
    public void ScrollToEnd() { Stage.Current.Arrange(); Offset = MaxOffset; }

    public Tween ScrollTo(float offset, float time)
    {
        scrolling?.Kill();
        targetOffset = Math.Clamp(offset, 0, MaxOffset);
        scrolling = Tween.Value(Object, Offset, targetOffset, time, offset => Offset = offset);
        return scrolling;
    }

    /// <summary>Scrolls an object of the content into view, and <paramref name="around"/> units above and below it.</summary>
    public void BringIntoView(SceneObject item, float around = 0)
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
        Object.ClipRadius ??= 0;
        Content.AnchorMin = Content.AnchorMax = Content.Pivot = new Vector2(0, 1);
    }

    public void Arrange()
    {
        if (!Horizontal && Content.Get<LayoutGroup>() is { Stretches: true }) Content.Width = Object.Width;
        if (Offset > MaxOffset) Offset = MaxOffset;
        ShowKnob();
    }

    public void Wheel(PointerEvent e)
    {
        if (!CanScroll)
        {
            e.Bubbles = true;       // a list around this one may scroll
            return;
        }
        velocity = default;
        var from = scrolling is { IsRunning: true } ? targetOffset : Offset;       // several turns add up
        ScrollTo(from - e.Wheel * WheelStep, 0.15f);
    }

    public void BeginDrag(PointerEvent e)
    {
        if (!CanScroll)
        {
            e.Bubbles = true;       // an object around this one may be dragged
            return;
        }
        dragging = true;
        velocity = default;
        scrolling?.Kill();
        TryGrabKnob(e.Pixel);       // if the pointer isn't at the bar, Drag moves the content
    }

    public void Drag(PointerEvent e)
    {
        if (!dragging) return;
        if (grip is not null)
        {
            MoveKnob(e.Pixel);
            return;
        }
        ScrollWith(e.Delta);
        velocity = e.Delta / Math.Max(Clock.Delta, 0.001f);
    }

    /// <summary>Moves the content along with the pointer: to the left, or upwards, scrolls on.</summary>
    void ScrollWith(Vector2 movement) => Offset += Horizontal ? -movement.X : movement.Y;

    public void EndDrag(PointerEvent e) => dragging = false;

    protected override void Frame()
    {
        WidenBar();
        if (dragging || velocity == default) return;
        // After a drag, the content glides on and slows down.
        const float friction = 6, minSpeed = 8;
        ScrollWith(velocity * Clock.Delta);
        velocity *= MathF.Exp(-friction * Clock.Delta);
        if (velocity.Length() < minSpeed) velocity = default;
    }

    // --- the bar -----------------------------------------------------------------------------------------------

    /// <summary>The bar is thin: a pointer within this distance drags the bar, not the content.</summary>
    const float GrabMargin = 16;

    /// <summary>Where the pointer has grabbed the knob, as a share of the track; null while it drags the content.</summary>
    float? grip;
    bool isHovered, isWide;

    /// <summary>Length and start of the knob, as shares of the track.</summary>
    float KnobLength => Math.Max(Horizontal ? Object.Width / Content.Width : Object.Height / Content.Height, 0.08f);
    float KnobStart => MaxKnobStart * Offset / MaxOffset;
    float MaxKnobStart => 1 - KnobLength;       // when everything is scrolled to the end

    void ShowKnob()
    {
        if (Knob is null || Track is null) return;
        Track.Active = MaxOffset > 0.5f;
        if (!Track.Active) return;
        float start = KnobStart, length = KnobLength;
        if (Horizontal)
        {
            Knob.AnchorMin = new Vector2(start, 0);
            Knob.AnchorMax = new Vector2(start + length, 1);
        }
        else
        {
            // The start counts from the top, anchors count from the bottom.
            Knob.AnchorMin = new Vector2(0, 1 - start - length);
            Knob.AnchorMax = new Vector2(1, 1 - start);
        }
        Knob.SizeDelta = Knob.Position = default;
    }

    /// <summary>Moves the knob to where the player presses the track.</summary>
    public void PointerDown(PointerEvent e)
    {
        var isOnTrack = Track is not null && e.PressTarget?.IsIn(Track) == true;
        var scrolls = isOnTrack && e.Button == 0 && PlayerCanScroll;
        e.Bubbles = !scrolls;
        if (!scrolls) return;
        scrolling?.Kill();
        velocity = default;
        if (TryGrabKnob(e.Pixel)) return;
        grip = KnobLength / 2;      // the middle of the knob jumps to the pointer
        MoveKnob(e.Pixel);
    }

    /// <summary>Sets <see cref="grip"/> if the pointer is on the knob. Returns false if it isn't.</summary>
    bool TryGrabKnob(Vector2 pixel)
    {
        const float slack = 0.01f;      // a pointer just beside the knob still grabs it
        grip = null;
        if (!IsNearBar(pixel)) return false;
        var fromKnobStart = TrackShareAt(pixel) - KnobStart;
        var isOnKnob = fromKnobStart > -slack && fromKnobStart < KnobLength + slack;
        if (isOnKnob) grip = fromKnobStart;
        return isOnKnob;
    }

    bool IsNearBar(Vector2 pixel)
    {
        if (!PlayerCanScroll || Track is not { Active: true }) return false;
        var margin = GrabMargin * Stage.Current.Zoom;
        return SKRect.Inflate(Track.ScreenRect, margin, margin).Contains(pixel.X, pixel.Y);
    }

    /// <summary>Scrolls so that the knob lies under the pointer, which holds it at the <see cref="grip"/>.</summary>
    void MoveKnob(Vector2 pixel)
    {
        if (MaxKnobStart <= 0) return;
        var knobStart = TrackShareAt(pixel) - grip!.Value;
        Offset = knobStart / MaxKnobStart * MaxOffset;
    }

    /// <summary>Where the pointer is along the track of the scroll bar, from 0 to 1.</summary>
    float TrackShareAt(Vector2 pixel)
    {
        var track = Track!.ScreenRect;
        var share = Horizontal ? (pixel.X - track.Left) / track.Width : (pixel.Y - track.Top) / track.Height;
        return Math.Clamp(share, 0, 1);
    }

    public void PointerEnter() => isHovered = true;
    public void PointerExit() => isHovered = false;

    /// <summary>Widens the bar while the pointer is near, so that it is easier to grab.</summary>
    void WidenBar()
    {
        if (Track is null) return;
        var isKnobDragged = grip is not null && dragging;
        var isPointerNear = isHovered && IsNearBar(Stage.Current.Input.Pixel);
        var shouldBeWide = isKnobDragged || isPointerNear;
        if (shouldBeWide == isWide) return;
        isWide = shouldBeWide;
        var breadth = isWide ? 2 : 1;
        Track.KillTweens();
        Track.ScaleTo(Horizontal ? 1 : breadth, Horizontal ? breadth : 1, 0.1f);
    }
}
