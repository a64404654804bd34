using SkiaSharp;

namespace Engine;

/// <summary>
/// A vector picture that is drawn sharp at every size. Its pixels are made once per size and copied to the screen as they
/// are; they are kept, within a budget for all that are not on screen. The drawing is not: to read it again takes a
/// hundredth of what it takes to make its pixels.
/// </summary>
public sealed class Sprite
{
    const long Budget = 48 << 20;
    const float Most = 4 << 20;      // pixels of one picture; a backdrop on a very large screen is softer
    const long Quick = 1 << 14;      // pixels that are made at once when they are needed
    const int Sizes = 8, LargeSizes = 4;        // of one picture that are kept
    const long Large = 1 << 20;
    const float Patience = 20;       // seconds for which pixels that were made beforehand wait to be drawn

    static readonly Dictionary<string, Sprite?> loaded = [];
    static readonly List<Raster> kept = [];
    static long used;

    /// <summary>What is made beside the game leaves it half of the cores to draw with.</summary>
    static readonly TaskScheduler beside = new ConcurrentExclusiveSchedulerPair(TaskScheduler.Default, Math.Max(1, Environment.ProcessorCount / 2)).ConcurrentScheduler;

    static readonly SKPaint paint = new();
    static readonly SKSamplingOptions smooth = new(SKFilterMode.Linear, SKMipmapMode.None), exact = new(SKFilterMode.Nearest);

    /// <summary>The picture in one size, with the step in which it was last drawn.</summary>
    sealed record Raster(Sprite Of, SKImage Pixels)
    {
        public long Drawn;      // later than now while it waits for it
        public long Seen => Math.Max(Of.inView, Drawn);
        public bool IsOnScreen => Of.inView >= Look || Drawn >= Clock.Frame - 1;
    }

    readonly Func<SKPicture?> read;
    readonly SKRect bounds;
    readonly List<Raster> rasters = [];
    readonly List<(float Width, float Height, long Step)> wanted = [];      // sizes for which others have served
    Task<Action>? sharper;
    long inView = -1;       // the last step in which it was seen on screen
    SKBitmap? shape;        // small, for IsOpaque
    SKColor tint;
    SKColorFilter? tinting;

    Sprite(Func<SKPicture?> read, SKRect bounds) => (this.read, this.bounds) = (read, bounds);

    /// <param name="read">Reads the drawing, on any thread and whenever pixels are made.</param>
    /// <returns>Null when there is none.</returns>
    public static Sprite? From(Func<SKPicture?> read)
    {
        using var drawing = read();
        return drawing is null ? null : new(read, drawing.CullRect);
    }

    internal SKImage? Pixels => rasters.FirstOrDefault()?.Pixels;

    public float Width => bounds.Width;
    public float Height => bounds.Height;
    /// <summary>Where the picture lies in the scene that it is a part of, from the scene's top left; 0, 0 for most.</summary>
    public SKPoint Place => bounds.Location;

    /// <summary>The picture at a resource path; null, and a line in the log, when there is none.</summary>
    public static Sprite? Load(string path)
    {
        if (path.Length == 0) return null;
        if (!loaded.TryGetValue(path, out var sprite))
            loaded[path] = sprite = Resources.PictureBounds(path) is { } bounds ? new(() => Resources.Picture(path), bounds) : null;
        return sprite;
    }

    /// <summary>Known to be opaque everywhere, once it was drawn.</summary>
    internal bool IsSolid { get => field && IsMade; private set; }

    /// <summary>It has pixels to be drawn with.</summary>
    internal bool IsMade => rasters.Count > 0;

    internal bool IsOnScreen => IsMade && inView >= lookBefore;

    /// <summary>Light without an edge: its pixels serve at every size, so that it can grow over the screen without a halt.</summary>
    public bool IsSoft { get; set; }

    /// <summary>The step in which somebody last looked what is on screen. However long ago: it still is.</summary>
    internal static long Look
    {
        get;
        set
        {
            // Also of those that are no longer drawn. A fault in one is for whoever draws it: here it would end the game.
            sharpening.RemoveAll(sprite => sprite.sharper is { IsFaulted: true } || sprite.TakeSharper());
            (lookBefore, field) = (field, value);
        }
    }
    static long lookBefore;
    static readonly List<Sprite> sharpening = [];

    /// <summary>Tells that it is on screen, even if nobody draws it anew.</summary>
    internal void Keep() => inView = Clock.Frame;

    /// <summary>False when pixels of another size had to serve: drawn once more, it is sharp.</summary>
    /// <param name="mayWait">Nothing is drawn, either, until the first pixels of a large one are made: the game doesn't halt for them.</param>
    public bool Draw(SKCanvas canvas, SKRect rect, SKColor color, float alpha, bool mayWait = false)
    {
        var m = canvas.TotalMatrix;
        var (width, height) = Covered(m, rect);
        if (width <= 0 || height <= 0) return true;
        var (w, h) = Fitting(width, height);
        Keep();
        if (Choose(width, height, w, h, mayWait && LooksAhead) is not { } raster) return false;
        raster.Drawn = Clock.Frame;
        paint.Color = SKColors.White.WithAlpha((byte)(color.Alpha * Math.Clamp(alpha, 0, 1)));
        paint.ColorFilter = color.WithAlpha(255) == SKColors.White ? null : Tint(color.WithAlpha(255));
        var fits = raster.Pixels.Width == w && raster.Pixels.Height == h;
        if (fits && m is { SkewX: 0, SkewY: 0, ScaleX: > 0, ScaleY: > 0 } && IsWhole(width, w))
        {
            // Pixel for pixel: many times quicker than between them, and sharper.
            var corner = m.MapPoint(rect.Left, rect.Top);
            canvas.Save();
            canvas.ResetMatrix();
            canvas.DrawImage(raster.Pixels, MathF.Floor(corner.X + 0.5f), MathF.Floor(corner.Y + 0.5f), exact, paint);
            canvas.Restore();
        }
        else
        {
            paint.IsAntialias = m.SkewX != 0;       // smooth edges only when turned: neighbours must meet
            canvas.DrawImage(raster.Pixels, rect, smooth, paint);
        }
        paint.ColorFilter = null;
        return fits || IsSoft;
    }

    /// <summary>Draws its lines instead of its pixels. That takes long, and can be done on any thread: for whoever makes a picture of several.</summary>
    public void DrawLines(SKCanvas canvas, SKRect rect)
    {
        using var drawing = read();
        Draw(drawing, canvas, rect);
    }

    static (float Width, float Height) Covered(in SKMatrix m, SKRect rect) =>
        (rect.Width * MathF.Sqrt(m.ScaleX * m.ScaleX + m.SkewY * m.SkewY), rect.Height * MathF.Sqrt(m.ScaleY * m.ScaleY + m.SkewX * m.SkewX));

    /// <summary>Not a picture that was too large to be made in full.</summary>
    static bool IsWhole(float wanted, int made) => Math.Abs(wanted - made) < 1;

    /// <summary>Pixels of that size. While something grows or shrinks others serve, the nearest there are; once it rests its own are made beside the game.</summary>
    Raster? Choose(float width, float height, int w, int h, bool mayWait)
    {
        TakeSharper();
        if (IsSoft && IsMade) return rasters[0];
        Raster? near = null;
        var ahead = 1f;
        foreach (var raster in rasters)
        {
            var (has, high) = (raster.Pixels.Width, raster.Pixels.Height);
            if (has == w && high == h) return raster;
            var moves = raster.Drawn >= Clock.Frame - 2 && raster.Drawn <= Clock.Frame;
            if (w <= has * 1.02f + 1 && (w >= has * 0.5f || moves) && (near is null || has < near.Pixels.Width)) near = raster;
            // The quicker it grows, the larger it will be.
            if (moves && w > has && w < has * 1.5f) ahead = Math.Clamp(MathF.Pow(w / (float)has, 3), 1.2f, 1.6f);
        }
        if (near is null)
        {
            if (IsSoft) (width, height) = (Width, Height);
            var size = Fitting(width * ahead, height * ahead);
            if (!mayWait || (long)size.Width * size.Height < Quick) return Make(size);
            sharper ??= PrepareAhead(width * ahead, height * ahead);
        }
        else
        {
            wanted.RemoveAll(size => size.Step < lookBefore);       // what goes back and forth only comes by again, and doesn't rest in that size
            if (wanted.RemoveAll(size => size.Width == width && size.Height == height && size.Step < Clock.Frame) > 0) sharper ??= PrepareAhead(width, height);
            if (ahead > 1) sharper ??= PrepareAhead(width * ahead, height * ahead);     // soon it will be too large for these
            wanted.Add((width, height, Clock.Frame));
        }
        if (sharper is not null && !Stage.Current.Host.IsLive)
        {
            Running.WaitFor(sharper);
            if (near is null) TakeSharper();
        }
        if (sharper is not null && !sharpening.Contains(this)) sharpening.Add(this);
        return near ?? rasters.MinBy(raster => MathF.Abs(MathF.Log(raster.Pixels.Width / (float)w)));
    }

    /// <summary>False while it is still being made.</summary>
    bool TakeSharper()
    {
        if (sharper is { IsCompleted: false }) return false;
        sharper?.Result();
        sharper = null;
        return true;
    }

    /// <summary>Makes its pixels before it is shown, at a moment when nobody minds a halt.</summary>
    /// <param name="zoom">Pixels per unit, as it will be drawn.</param>
    public void Prepare(float zoom)
    {
        var (w, h) = Fitting(Width * zoom, Height * zoom);
        if (LooksAhead && !Has(w, h)) Make((w, h)).Drawn = Waits;
    }

    /// <summary>The same beside the game, on another thread.</summary>
    /// <returns>What makes them ready to be drawn, to be called by the game; null when it had them.</returns>
    public Task<Action>? PrepareAhead(float zoom) => LooksAhead ? PrepareAhead(Width * zoom, Height * zoom) : null;

    /// <summary>The same for a routine, which goes on when they are ready.</summary>
    public Routine MakeReady(float zoom)
    {
        if (PrepareAhead(zoom) is not { } pixels) yield break;
        yield return pixels;
        pixels.Result();
    }

    /// <summary>The same for the place where it will be drawn.</summary>
    public Task<Action>? PrepareAhead(in SKMatrix matrix, SKRect rect) => LooksAhead && Covered(matrix, rect) is var (width, height) && !IsSoft && width > 0 && height > 0 ? PrepareAhead(width, height) : null;

    static bool LooksAhead => Stage.Current.Host.LooksAhead;

    Task<Action>? PrepareAhead(float width, float height)
    {
        var (w, h) = Fitting(width, height);
        if (Has(w, h)) return null;     // and Has lets them wait to be drawn
        return Task.Factory.StartNew<Action>(() =>
        {
            var made = Render(w, h);
            return () =>
            {
                if (Has(w, h)) made.Pixels.Dispose();       // they were needed earlier, and made at once
                else Add(made).Drawn = Waits;
            };
        }, CancellationToken.None, TaskCreationOptions.None, beside);
    }

    bool Has(int w, int h)
    {
        var made = rasters.Find(raster => raster.Pixels.Width == w && raster.Pixels.Height == h);
        if (made is not null) made.Drawn = Waits;
        return made is not null;
    }

    static long Waits => Clock.Frame + (long)(Patience / Clock.Step);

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
            using var drawing = read();
            canvas.Clear(SKColors.Transparent);
            Draw(drawing, canvas, SKRect.Create(shape.Width, shape.Height));
        }
        return shape.GetPixel((int)(x * shape.Width), (int)(y * shape.Height)).Alpha >= 128;
    }

    /// <summary>The pixels for that size. Above the most they are always the same, so that it can grow on.</summary>
    (int Width, int Height) Fitting(float width, float height)
    {
        if (width * height > Most)
        {
            var scale = MathF.Sqrt(Most / (Width * Height));
            (width, height) = (Width * scale, Height * scale);
        }
        return (Math.Max(1, (int)MathF.Round(width)), Math.Max(1, (int)MathF.Round(height)));
    }

    SKColorFilter Tint(SKColor color)
    {
        if (tinting is not null && tint == color) return tinting;
        tinting?.Dispose();
        tint = color;
        return tinting = SKColorFilter.CreateBlendMode(color, SKBlendMode.Modulate);
    }

    Raster Make((int Width, int Height) size) => Add(Render(size.Width, size.Height));

    /// <summary>Each core takes a strip. Touches nothing that changes: it may run on any thread.</summary>
    (SKImage Pixels, bool IsSolid) Render(int w, int h)
    {
        const int strip = 128;
        // The system's own order of colours: any other costs ten times as much to draw.
        var info = new SKImageInfo(w, h, SKImageInfo.PlatformColorType, SKAlphaType.Premul);
        using var pixels = SKData.Create(info.BytesSize64);
        using var drawing = read();
        var isSolid = true;
        if (h <= strip) Fill(0); else Parallel.For(0, (h + strip - 1) / strip, new ParallelOptions { TaskScheduler = null }, Fill);      // a small one mustn't wait for other cores
        // What is known to be opaque is copied instead of blended: a wallpaper costs a tenth.
        return (SKImage.FromPixels(isSolid ? info.WithAlphaType(SKAlphaType.Opaque) : info, pixels, info.RowBytes), isSolid);

        void Fill(int i)
        {
            var top = i * strip;
            using var surface = SKSurface.Create(info.WithSize(w, Math.Min(strip, h - top)), pixels.Data + top * info.RowBytes, info.RowBytes);
            surface.Canvas.Clear(SKColors.Transparent);
            Draw(drawing, surface.Canvas, SKRect.Create(0, -top, w, h));
            using var drawn = surface.PeekPixels();
            if (!IsOpaque(drawn)) isSolid = false;
        }
    }

    Raster Add((SKImage Pixels, bool IsSolid) made)
    {
        if (rasters.Count(old => Cost(old) > Large) == LargeSizes) Release(rasters.Where(old => Cost(old) > Large).MinBy(old => old.Drawn)!);
        if (rasters.Count == Sizes) Release(rasters.MinBy(old => old.Drawn)!);
        IsSolid = made.IsSolid;
        var raster = new Raster(this, made.Pixels) { Drawn = Clock.Frame };
        rasters.Add(raster);
        kept.Add(raster);
        used += Cost(raster);
        KeepBudget();
        return raster;
    }

    /// <summary>What was seen last stays the longest.</summary>
    internal static void KeepBudget()
    {
        while (used > Budget && kept.Where(old => !old.IsOnScreen).MinBy(old => old.Seen) is { } oldest) Release(oldest);
    }

    static long Cost(Raster raster) => 4L * raster.Pixels.Width * raster.Pixels.Height;

    void Draw(SKPicture? drawing, SKCanvas canvas, SKRect rect)
    {
        if (drawing is null) return;
        canvas.Save();
        canvas.Translate(rect.Left, rect.Top);
        canvas.Scale(rect.Width / Width, rect.Height / Height);
        canvas.Translate(-bounds.Left, -bounds.Top);
        canvas.DrawPicture(drawing);
        canvas.Restore();
    }

    static bool IsOpaque(SKPixmap pixels)
    {
        foreach (var pixel in pixels.GetPixelSpan<uint>()) if (pixel >> 24 != 255) return false;
        return true;
    }

    static void Release(Raster raster)
    {
        raster.Of.rasters.Remove(raster);
        kept.Remove(raster);
        used -= Cost(raster);
        raster.Pixels.Dispose();
    }
}
