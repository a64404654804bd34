using Engine;
using SkiaSharp;

namespace Game;

/// <summary>The leaf of a door: it turns on its hinges at the left, into the room behind.</summary>
public sealed class DoorLeaf(string picture) : Graphic
{
    /// <summary>How far away it is from whoever looks at it, in its own widths.</summary>
    const float ViewDistance = 4;

    readonly Sprite sprite = Sprite.Load(picture)!;

    /// <summary>In degrees; 0 is shut.</summary>
    public float Angle { get; set => Set(ref field, value); }

    public override void Draw(SKCanvas canvas, SKRect rect, float alpha)
    {
        var (sin, cos) = MathF.SinCos(Angle * MathF.PI / 180);
        var farther = sin / (ViewDistance * rect.Width);
        canvas.Save();
        canvas.Translate(rect.Left, rect.Top);
        canvas.Concat(new SKMatrix(cos + farther * rect.Width / 2, 0, 0, 0, 1, 0, farther, 0, 1));      // the eye is before its middle, as high as its upper edge
        sprite.DrawLines(canvas, SKRect.Create(rect.Width, rect.Height));
        canvas.Restore();
    }
}
