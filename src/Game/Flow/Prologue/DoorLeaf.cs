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
        canvas.Save();
        canvas.Translate(rect.Left, rect.Top);
        canvas.Concat(MakePerspective(rect.Width));
        sprite.DrawVector(canvas, SKRect.Create(rect.Width, rect.Height));
        canvas.Restore();
    }

    /// <summary>
    /// Makes the matrix that shows the leaf turned by <see cref="Angle"/>: narrower, and smaller towards its free edge. The
    /// viewer's eye is in front of the middle of the closed leaf, at the height of its upper edge.
    /// </summary>
    SKMatrix MakePerspective(float width)
    {
        var (sin, cos) = MathF.SinCos(Angle * MathF.PI / 180);
        // A point at x is 1 + depthPerPixel * x times as far from the eye as the hinges.
        var depthPerPixel = sin / (ViewDistance * width);
        var eyeX = width / 2;
        // So the eye sees it at eyeX + (cos * x - eyeX) / (1 + depthPerPixel * x). That is the same as
        // (cos + depthPerPixel * eyeX) * x / (1 + depthPerPixel * x), which the matrix computes.
        return SKMatrix.Identity with { ScaleX = cos + depthPerPixel * eyeX, Persp0 = depthPerPixel };
    }
}
