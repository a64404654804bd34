using SkiaSharp;

namespace Engine;

/// <summary>A component that draws into the rectangle of its object.</summary>
public abstract class Graphic : Component
{
    SKColor color = SKColors.White;
    bool visible = true;

    public virtual SKColor Color { get => color; set => Set(ref color, value); }
    public bool Visible { get => visible; set => Set(ref visible, value); }

    /// <summary>True: the pointer stops here and does not reach what lies behind.</summary>
    public bool TakesPointer { get; set; }

    /// <summary>Whether the pointer meets it at this point: anywhere in its rectangle, unless it has a shape of its own.</summary>
    public virtual bool Meets(SKPoint point, SKRect rect) => rect.Contains(point);

    public abstract void Draw(SKCanvas canvas, SKRect rect, float alpha);

    /// <summary>Where it draws: in the rectangle or a little beyond. Whoever draws further must say so, or leaves traces behind when it changes.</summary>
    public virtual SKRect Ink(SKRect rect) => SKRect.Inflate(rect, 8, 8);

    /// <summary>The part through which nothing shows: what lies behind isn't drawn.</summary>
    public virtual SKRect Solid(SKRect rect) => default;

    /// <summary>It draws with what lies behind it, as a distortion does.</summary>
    public virtual bool ReadsPixels => false;

    protected void Set<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        Repaint();
    }

    // One paint for all drawing: the game has one thread.
    protected static readonly SKPaint Brush = new() { IsAntialias = true };
}

/// <summary>An area without looks that takes the pointer: a cover, or a hot spot.</summary>
public class Area : Graphic
{
    public Area() => TakesPointer = true;
    public override void Draw(SKCanvas canvas, SKRect rect, float alpha) { }
    public override SKRect Ink(SKRect rect) => default;
}
