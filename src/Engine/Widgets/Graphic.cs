using SkiaSharp;

namespace Engine;

/// <summary>A component that draws into the rectangle of its object.</summary>
public abstract class Graphic : Component
{
    SKColor color = SKColors.White;
    bool visible = true;

    public virtual SKColor Color { get => color; set => Set(ref color, value); }
    public bool Visible { get => visible; set => Set(ref visible, value); }

    /// <summary>True if the pointer stops here and doesn't reach what lies behind.</summary>
    public bool TakesPointer { get; set; }

    /// <summary>True if the pointer hits the graphic at this point: in its rectangle, unless it has its own shape.</summary>
    public virtual bool IsHit(SKPoint point, SKRect rect) => rect.Contains(point);

    public abstract void Draw(SKCanvas canvas, SKRect rect, float alpha);

    /// <summary>
    /// Bounds of what is drawn: the rectangle and a little more. A graphic
    /// that draws further must say so here, or leaves traces when it changes.
    /// </summary>
    public virtual SKRect DrawBounds(SKRect rect) => SKRect.Inflate(rect, 8, 8);

    /// <summary>The opaque part: what lies behind it isn't drawn.</summary>
    public virtual SKRect OpaqueBounds(SKRect rect) => default;

    /// <summary>True if drawing reads the pixels that lie behind, as a distortion does.</summary>
    public virtual bool ReadsPixels => false;

    /// <summary>Setter for properties that change the picture.</summary>
    protected void Set<T>(ref T field, T value) { if (Fields.TrySet(ref field, value)) Repaint(); }

    // One paint for all drawing: the game has one thread.
    protected static readonly SKPaint Brush = new() { IsAntialias = true };
}

/// <summary>An invisible area that takes the pointer: it covers something, or is a hot spot.</summary>
public class Area : Graphic
{
    public Area() => TakesPointer = true;
    public override void Draw(SKCanvas canvas, SKRect rect, float alpha) { }
    public override SKRect DrawBounds(SKRect rect) => default;
}
