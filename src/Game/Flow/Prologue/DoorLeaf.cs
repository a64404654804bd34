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
        // The viewer's eye is in front of the middle of the closed leaf, at the height of its upper edge. A point
        // of the leaf at x is turned to x * cos, where it is 1 + depthPerPixel * x times as far away as the
        // hinges. Its distance from the eye's place in the picture is divided by that: eyeX + (x * cos - eyeX) /
        // (1 + depthPerPixel * x), which is x * (cos + depthPerPixel * eyeX) / (1 + depthPerPixel * x). The matrix
        // divides x and y by 1 + Persp0 * x. That is all that y needs, because it is 0 at the height of the eye.
        var depthPerPixel = sin / (ViewDistance * rect.Width);
        var eyeX = rect.Width / 2;
        var perspective = SKMatrix.Identity with { ScaleX = cos + depthPerPixel * eyeX, Persp0 = depthPerPixel };
        canvas.Save();
        canvas.Translate(rect.Left, rect.Top);
        canvas.Concat(perspective);
        sprite.DrawVector(canvas, SKRect.Create(rect.Width, rect.Height));
        canvas.Restore();
    }
}
