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

    public ClipArea? Outer { get; private set; }

    /// <summary>Bounds of the visible area.</summary>
    public SKRectI Pixels { get; private set; }

    /// <summary>
    /// A rectangle that lies wholly inside this area: nothing in it is
    /// clipped, except by outer areas. Empty if the area is rotated.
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
        var isUpright = matrix is { SkewX: 0, SkewY: 0 };
        var hasSharpEdges = isUpright && radius == 0;       // it then ends at whole pixels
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

    /// <summary>
    /// Returns the innermost area that clips these pixels. Most graphics lie well inside, and need no clipping.
    /// </summary>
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
        var isRotated = InnerRect.IsEmpty;
        if (isRotated || !bounds.Contains(pixels)) return true;
        // The graphic lies inside the edges. It is cut off if it reaches into a corner.
        var withoutCorners = SKRect.Inflate(bounds, -pixelRadius, -pixelRadius);
        var isBetweenLeftAndRightCorners = pixels.Left >= withoutCorners.Left && pixels.Right <= withoutCorners.Right;
        var isBetweenUpperAndLowerCorners = pixels.Top >= withoutCorners.Top && pixels.Bottom <= withoutCorners.Bottom;
        return !isBetweenLeftAndRightCorners && !isBetweenUpperAndLowerCorners;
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
            var strip = Pixels with { Bottom = Pixels.Top + (int)MathF.Ceiling(upperHeight) };
            yield return new(strip, TransparentY: Pixels.Top, OpaqueY: Pixels.Top + upperHeight);
        }
        if (lowerHeight >= 1)
        {
            var strip = Pixels with { Top = Pixels.Bottom - (int)MathF.Ceiling(lowerHeight) };
            yield return new(strip, TransparentY: Pixels.Bottom, OpaqueY: Pixels.Bottom - lowerHeight);
        }
    }

    /// <summary>Clips the canvas to this area and to those around it.</summary>
    public void Apply(SKCanvas canvas)
    {
        Outer?.Apply(canvas);
        canvas.SetMatrix(matrix);
        if (radius > 0) canvas.ClipRoundRect(new SKRoundRect(rect, radius), antialias: true);
        // Antialiased only if rotated; otherwise it ends at whole pixels.
        else canvas.ClipRect(rect, antialias: matrix.SkewX != 0);
    }
}

/// <summary>A strip in which text fades, in pixels: from the y at which it is invisible to that at which it is opaque.</summary>
readonly record struct Fade(SKRectI Strip, float TransparentY, float OpaqueY);
