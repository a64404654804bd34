using SkiaSharp;

namespace Engine;

/// <summary>The area to which an object clips its children, in pixels.</summary>
sealed class ClipArea
{
    /// <summary>Height of the fading edge, in units: about a line of text.</summary>
    const float FadeHeight = 26;

    SKMatrix matrix;
    SKRect rect;
    SKRect bounds;          // of the rectangle, in pixels
    float radius, pixelRadius;
    bool isUpright;

    public ClipArea? Outer { get; private set; }

    /// <summary>Bounds of the visible area.</summary>
    public SKRectI Pixels { get; private set; }

    /// <summary>
    /// A rectangle in which this area clips nothing, so that graphics in it can be
    /// drawn without a clip. Empty if the area is rotated: then it is always applied.
    /// </summary>
    public SKRectI InnerRect { get; private set; }

    /// <summary>Takes over where the object is now. Each object keeps its clip area, and updates it for every picture.</summary>
    public void Update(ClipArea? outer, in SKMatrix matrix, SKRect rect, float radius, SKRectI screen)
    {
        Outer = outer;
        this.matrix = matrix;
        this.rect = rect;
        this.radius = radius;
        bounds = matrix.MapRect(rect);
        pixelRadius = radius * Math.Abs(matrix.ScaleX);
        isUpright = matrix is { SkewX: 0, SkewY: 0 };
        var hasSharpEdges = isUpright && radius == 0;       // the area then ends at whole pixels
        var ownPixels = hasSharpEdges ? Round(bounds) : SKRectI.Ceiling(bounds, outwards: true);
        Pixels = Painter.Intersect(ownPixels, outer?.Pixels ?? screen);
        InnerRect = SKRectI.Empty;
        if (hasSharpEdges) InnerRect = ownPixels;
        else if (isUpright) InnerRect = SKRectI.Floor(FindInnerRect(bounds, pixelRadius), inwards: true);
    }

    /// <summary>Returns the largest rectangle that lies inside one with round corners.</summary>
    public static SKRect FindInnerRect(SKRect rounded, float radius)
    {
        var margin = radius * 0.3f;     // the middle of a corner's arc is 1 - √½ of its radius inside the bounds
        return SKRect.Inflate(rounded, -margin, -margin);
    }

    static SKRectI Round(SKRect r) => new(Round(r.Left), Round(r.Top), Round(r.Right), Round(r.Bottom));
    static int Round(float x) => (int)MathF.Floor(x + 0.5f);

    /// <summary>Returns the innermost area that clips these pixels. Most graphics lie well inside and need no clipping.</summary>
    public ClipArea? FindClipping(SKRectI pixels)
    {
        var area = this;
        while (area is not null && !area.Clips(pixels)) area = area.Outer;
        return area;
    }

    /// <summary>True if an edge or a round corner of this area may cut something off a graphic with these pixels.</summary>
    bool Clips(SKRectI pixels)
    {
        if (InnerRect.Contains(pixels)) return false;
        if (!isUpright || !bounds.Contains(pixels)) return true;
        // The graphic lies inside the edges. It is cut off if it reaches into a corner: far to one side, and far up or down.
        var middle = SKRect.Inflate(bounds, -pixelRadius, -pixelRadius);
        var reachesSides = pixels.Left < middle.Left || pixels.Right > middle.Right;
        var reachesTopOrBottom = pixels.Top < middle.Top || pixels.Bottom > middle.Bottom;
        return reachesSides && reachesTopOrBottom;
    }

    /// <summary>
    /// Returns where text fades out, at an upper or lower edge that cuts
    /// it off: this shows that the text goes on, and avoids half lines.
    /// </summary>
    /// <param name="lines">Bounds of the text lines, in pixels.</param>
    public IEnumerable<Fade> FindFades(SKRect lines)
    {
        var maxHeight = FadeHeight * Math.Abs(matrix.ScaleY);
        if (Pixels.Height < 3 * maxHeight) yield break;     // hardly any text would stay fully visible
        // A fade is only as high as the part of the text that is hidden, so that it begins gradually while scrolling.
        var hiddenAbove = Pixels.Top - lines.Top;
        var hiddenBelow = lines.Bottom - Pixels.Bottom;
        var upperHeight = Math.Min(hiddenAbove, maxHeight);
        var lowerHeight = Math.Min(hiddenBelow, maxHeight);
        if (upperHeight >= 1)
        {
            var strip = Pixels with { Bottom = Pixels.Top + RoundUp(upperHeight) };
            yield return new(strip, TransparentY: Pixels.Top, OpaqueY: Pixels.Top + upperHeight);
        }
        if (lowerHeight >= 1)
        {
            var strip = Pixels with { Top = Pixels.Bottom - RoundUp(lowerHeight) };
            yield return new(strip, TransparentY: Pixels.Bottom, OpaqueY: Pixels.Bottom - lowerHeight);
        }

        static int RoundUp(float height) => (int)MathF.Ceiling(height);     // only whole pixels can be clipped
    }

    /// <summary>Clips the canvas to this area and to those around it.</summary>
    public void Apply(SKCanvas canvas)
    {
        Outer?.Apply(canvas);
        canvas.SetMatrix(matrix);
        if (radius > 0) canvas.ClipRoundRect(new SKRoundRect(rect, radius), antialias: true);
        // Only a rotated area needs smooth edges: all others end at whole pixels.
        else canvas.ClipRect(rect, antialias: matrix.SkewX != 0);
    }
}

/// <summary>A strip of pixels in which text fades, from the edge that cuts it off to where it is opaque.</summary>
readonly record struct Fade(SKRectI Strip, float TransparentY, float OpaqueY);
