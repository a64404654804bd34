using Engine;
using SkiaSharp;

namespace Game;

/// <summary>The leaf of a door. It has its hinges on the left and opens into the room behind.</summary>
public sealed class DoorLeaf(string picture) : Graphic
{
    /// <summary>Distance of the viewer, in widths of the leaf.</summary>
    const float ViewDistance = 4;

    readonly Sprite sprite = Sprite.Load(picture)!;

    /// <summary>In degrees; 0 is closed.</summary>
    public float Angle { get; set => Set(ref field, value); }

    public override void Draw(SKCanvas canvas, SKRect rect, float alpha)
    {
        var (sin, cos) = MathF.SinCos(Angle * MathF.PI / 180);
        var farther = sin / (ViewDistance * rect.Width);
        canvas.Save();
        canvas.Translate(rect.Left, rect.Top);
        canvas.Concat(new SKMatrix(cos + farther * rect.Width / 2, 0, 0, 0, 1, 0, farther, 0, 1));      // the viewer is in front of its middle, at the height of its upper edge
        sprite.DrawVector(canvas, SKRect.Create(rect.Width, rect.Height));
        canvas.Restore();
    }
}
