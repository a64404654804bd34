using SkiaSharp;

namespace Engine;

/// <summary>A filled rectangle with rounded corners, and optionally a thin border and a soft shadow.</summary>
public class Panel : Graphic
{
    SKColor? border;
    float radius, borderWidth = 1, shadow;

    public Panel() => TakesPointer = true;

    public SKColor? Border { get => border; set => Set(ref border, value); }
    public float BorderWidth { get => borderWidth; set => Set(ref borderWidth, value); }
    public float Radius { get => radius; set => Set(ref radius, value); }
    public float Shadow { get => shadow; set => Set(ref shadow, value); }

    static readonly Dictionary<(int Radius, int Softness), (SKImage Image, SKRectI Middle)> shadows = [];

    /// <summary>Draws the shadow from an image, whose middle is stretched. Leaves out what the panel covers.</summary>
    void DrawShadow(SKCanvas canvas, SKRect rect, float cornerRadius, float alpha)
    {
        var matrix = canvas.TotalMatrix;
        var isUpright = matrix is { SkewX: 0, SkewY: 0, ScaleX: > 0, ScaleY: > 0 };
        var zoom = isUpright ? matrix.ScaleX : 1;       // a rotated shadow is scaled when it is drawn
        var (image, middle) = FindShadow((int)MathF.Ceiling(cornerRadius * zoom), (int)MathF.Ceiling(shadow * zoom));
        var shadowRect = rect;
        shadowRect.Inflate(ShadowReach(shadow), ShadowReach(shadow));
        shadowRect.Offset(0, ShadowDrop);
        var covered = OpaqueBounds(rect);
        canvas.Save();
        if (isUpright)
        {
            // The image was rendered for this zoom, so it is drawn pixel by pixel, without scaling.
            canvas.ResetMatrix();
            shadowRect = SKRectI.Round(matrix.MapRect(shadowRect));
            covered = SKRectI.Floor(matrix.MapRect(covered), inwards: true);
        }
        if (covered is { Width: > 0, Height: > 0 }) canvas.ClipRect(covered, SKClipOperation.Difference);
        Brush.Color = SKColors.Black.Fade(alpha);
        var filter = isUpright ? SKFilterMode.Nearest : SKFilterMode.Linear;
        canvas.DrawImageNinePatch(image, middle, shadowRect, filter, Brush);
        canvas.Restore();
    }

    public override SKRect DrawBounds(SKRect rect)
    {
        if (shadow <= 0) return rect;
        rect.Inflate(ShadowReach(shadow), ShadowReach(shadow));
        rect.Bottom += ShadowDrop;
        return rect;
    }

    public override SKRect OpaqueBounds(SKRect rect) =>
        Color.Alpha < 255 ? default : ClipArea.FindInnerRect(rounded: rect, radius);

    /// <summary>How much lower than the panel its shadow lies.</summary>
    float ShadowDrop => shadow / 3;

    /// <summary>How far a shadow reaches beyond the panel on each side.</summary>
    static float ShadowReach(float shadow) => MathF.Ceiling(shadow * 1.2f);

    /// <summary>Returns the image of a shadow, which is rendered once for each radius and softness in pixels.</summary>
    static (SKImage Image, SKRectI Middle) FindShadow(int radius, int softness)
    {
        if (shadows.TryGetValue((radius, softness), out var known)) return known;
        var made = MakeShadow(radius, softness);
        shadows[(radius, softness)] = made;
        return made;
    }

    /// <summary>Renders the blurred shadow of a small panel. Its middle is stretched for larger ones.</summary>
    static (SKImage Image, SKRectI Middle) MakeShadow(int radius, int softness)
    {
        var reach = (int)ShadowReach(softness);
        // The image consists of four corners, which keep their size, and a single pixel between them, which is stretched.
        var corner = reach + radius + reach;        // the blur reaches as far inwards as outwards
        const int middleSize = 1;
        var size = corner + middleSize + corner;
        using var surface = SKSurface.Create(new SKImageInfo(size, size));
        surface.Canvas.Clear(SKColors.Transparent);
        using var blur = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, softness * 0.4f);
        using var paint = new SKPaint { Color = SKColors.Black.WithAlpha(130), MaskFilter = blur, IsAntialias = true };
        var panel = SKRect.Inflate(SKRect.Create(size, size), -reach, -reach);
        surface.Canvas.DrawRoundRect(panel, radius, radius, paint);
        var middle = SKRectI.Create(corner, corner, middleSize, middleSize);
        return (surface.Snapshot(), middle);
    }

    public override void Draw(SKCanvas canvas, SKRect rect, float alpha)
    {
        if (rect.Width <= 0 || rect.Height <= 0) return;
        var cornerRadius = Math.Min(radius, Math.Min(rect.Width, rect.Height) / 2);
        if (shadow > 0) DrawShadow(canvas, rect, cornerRadius, alpha);
        if (Color.Alpha > 0)
        {
            Brush.Color = Color.Fade(alpha);
            canvas.DrawRoundRect(rect, cornerRadius, cornerRadius, Brush);
        }
        if (border is { Alpha: > 0 } color && borderWidth > 0) DrawBorder(canvas, rect, cornerRadius, color.Fade(alpha));
    }

    /// <summary>Draws the border inside the rectangle.</summary>
    void DrawBorder(SKCanvas canvas, SKRect rect, float cornerRadius, SKColor color)
    {
        var halfWidth = borderWidth / 2;        // the line is drawn on both sides of its path
        rect.Inflate(-halfWidth, -halfWidth);
        var pathRadius = Math.Max(0, cornerRadius - halfWidth);
        Brush.Style = SKPaintStyle.Stroke;
        Brush.StrokeWidth = borderWidth;
        Brush.Color = color;
        canvas.DrawRoundRect(rect, pathRadius, pathRadius, Brush);
        Brush.Style = SKPaintStyle.Fill;
    }
}
