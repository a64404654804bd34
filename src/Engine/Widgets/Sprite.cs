using SkiaSharp;

namespace Engine;

/// <summary>
/// A vector picture that is drawn sharp at every size. Its pixels are made once per size and kept, within a budget for all
/// that are not on screen.
/// </summary>
public sealed class Sprite(SKPicture picture)
{
    const long Budget = 48 << 20;
    const float Most = 4 << 20;      // pixels of one picture; a backdrop on a very large screen is softer
    static readonly Dictionary<string, Sprite?> loaded = [];
    static readonly LinkedList<Sprite> kept = [];
    static long used;
    static readonly SKPaint paint = new();
    static readonly SKSamplingOptions smooth = new(SKFilterMode.Linear, SKMipmapMode.None);

    SKImage? pixels;
    internal SKImage? Pixels => pixels;
    long cost, shown;
    LinkedListNode<Sprite>? place;
    SKColor tint;
    SKColorFilter? tinting;

    public float Width => picture.CullRect.Width;
    public float Height => picture.CullRect.Height;
    /// <summary>Where the picture lies in the scene that it is a part of, from the scene's top left; 0, 0 for most.</summary>
    public SKPoint Place => picture.CullRect.Location;

    /// <summary>The picture at a resource path; null, and a line in the log, when there is none.</summary>
    public static Sprite? Load(string path)
    {
        if (path.Length == 0) return null;
        if (!loaded.TryGetValue(path, out var sprite))
            loaded[path] = sprite = Resources.Picture(path) is { } p ? new Sprite(p) : null;
        return sprite;
    }

    public void Draw(SKCanvas canvas, SKRect rect, SKColor color, float alpha)
    {
        var m = canvas.TotalMatrix;
        var zoomX = MathF.Sqrt(m.ScaleX * m.ScaleX + m.SkewY * m.SkewY);
        var zoomY = MathF.Sqrt(m.ScaleY * m.ScaleY + m.SkewX * m.SkewX);
        var (w, h) = Fitting(rect.Width * zoomX, rect.Height * zoomY);
        if (w <= 0 || h <= 0) return;
        // While something grows or shrinks, the pixels at hand serve if they are near enough.
        if (pixels is null || w > pixels.Width * 1.02f + 1 || w < pixels.Width * 0.6f) MakePixels(w, h);
        else Touch();
        paint.Color = SKColors.White.WithAlpha((byte)(color.Alpha * Math.Clamp(alpha, 0, 1)));
        paint.ColorFilter = color.WithAlpha(255) == SKColors.White ? null : Tint(color.WithAlpha(255));
        canvas.DrawImage(pixels, rect, smooth, paint);
        paint.ColorFilter = null;
    }

    /// <summary>Makes its pixels before it is shown, at a moment when nobody minds a halt.</summary>
    /// <param name="zoom">Pixels per unit, as it will be drawn.</param>
    public void Prepare(float zoom)
    {
        if (pixels is not null) return;
        var (w, h) = Fitting(Width * zoom, Height * zoom);
        MakePixels(w, h);
    }

    SKBitmap? shape;

    /// <summary>Whether the picture covers at least half at a point, given in shares of its width and height.</summary>
    public bool IsOpaque(float x, float y)
    {
        const int longest = 256;
        if (x is not (>= 0 and < 1) || y is not (>= 0 and < 1)) return false;
        if (shape is null)
        {
            var scale = longest / Math.Max(Width, Height);
            shape = new SKBitmap(new SKImageInfo((int)MathF.Ceiling(Width * scale), (int)MathF.Ceiling(Height * scale), SKColorType.Alpha8));
            using var canvas = new SKCanvas(shape);
            Draw(canvas, shape.Width, shape.Height);
        }
        return shape.GetPixel((int)(x * shape.Width), (int)(y * shape.Height)).Alpha >= 128;
    }

    static (int, int) Fitting(float width, float height)
    {
        var scale = MathF.Min(1, MathF.Sqrt(Most / (width * height)));
        return ((int)MathF.Ceiling(width * scale), (int)MathF.Ceiling(height * scale));
    }

    SKColorFilter Tint(SKColor color)
    {
        if (tinting is not null && tint == color) return tinting;
        tinting?.Dispose();
        tint = color;
        return tinting = SKColorFilter.CreateBlendMode(color, SKBlendMode.Modulate);
    }

    void MakePixels(int w, int h)
    {
        Release();
        using var surface = SKSurface.Create(new SKImageInfo(w, h, SKColorType.Rgba8888, SKAlphaType.Premul));
        Draw(surface.Canvas, w, h);
        // What is known to be opaque is copied instead of blended: a wallpaper costs a tenth.
        using var drawn = surface.PeekPixels();
        pixels = IsOpaque(drawn) ? SKImage.FromPixelCopy(drawn.WithAlphaType(SKAlphaType.Opaque)) : surface.Snapshot();
        cost = (long)w * h * 4;
        used += cost;
        place = kept.AddFirst(this);
        shown = Clock.Frame;
        while (used > Budget && kept.Last is { Value: var oldest } && oldest.shown < Clock.Frame - 1) oldest.Release();
    }

    void Draw(SKCanvas canvas, int w, int h)
    {
        canvas.Clear(SKColors.Transparent);
        canvas.Scale(w / Width, h / Height);
        canvas.Translate(-picture.CullRect.Left, -picture.CullRect.Top);
        canvas.DrawPicture(picture);
    }

    static bool IsOpaque(SKPixmap pixels)
    {
        foreach (var pixel in pixels.GetPixelSpan<uint>()) if (pixel >> 24 != 255) return false;
        return true;
    }

    void Touch()
    {
        shown = Clock.Frame;
        if (place is null || place == kept.First) return;
        kept.Remove(place);
        kept.AddFirst(place);
    }

    void Release()
    {
        if (pixels is null) return;
        pixels.Dispose();
        pixels = null;
        used -= cost;
        kept.Remove(place!);
        place = null;
    }
}
