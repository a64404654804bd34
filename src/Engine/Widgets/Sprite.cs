using SkiaSharp;

namespace Engine;

/// <summary>
/// A vector picture that is drawn sharp at every size. Its pixels are made once per size and copied to the screen as they
/// are; they are kept, within a budget for all that are not on screen. The drawing is not: to read it again takes a
/// hundredth of what it takes to make its pixels.
/// </summary>
public sealed class Sprite
{
    const long CacheBytes = 48 << 20;
    const float MaxPixels = 4 << 20;      // pixels of one picture; a backdrop on a very large screen is softer
    const long InstantPixels = 1 << 14;      // pixels that are made at once when they are needed
    const int MaxSizes = 8, MaxLargeSizes = 4;        // of one picture that are kept
    const long LargeBytes = 1 << 20;
    const float ReserveSeconds = 20;       // seconds for which pixels that were made beforehand wait to be drawn

    static readonly Dictionary<string, Sprite?> loaded = [];
    static readonly List<Raster> cache = [];
    static long cachedBytes;

    /// <summary>What is made beside the game leaves it half of the cores to draw with.</summary>
    static readonly TaskScheduler background = new ConcurrentExclusiveSchedulerPair(TaskScheduler.Default, Math.Max(1, Environment.ProcessorCount / 2)).ConcurrentScheduler;

    static readonly SKPaint paint = new();
    static readonly SKSamplingOptions smooth = new(SKFilterMode.Linear, SKMipmapMode.None), exact = new(SKFilterMode.Nearest);

    /// <summary>The picture in one size, with the step in which it was last drawn.</summary>
    sealed record Raster(Sprite Owner, SKImage Pixels)
    {
        public long LastDrawn;      // later than now while it waits for it
        public long LastSeen => Math.Max(Owner.lastOnScreen, LastDrawn);
        public bool IsOnScreen => Owner.lastOnScreen >= Look || LastDrawn >= Clock.Frame - 1;
    }

    readonly Func<SKPicture?> read;
    readonly SKRect bounds;
    readonly List<Raster> rasters = [];
    readonly List<(float Width, float Height, long Step)> approximated = [];      // sizes for which others have served
    Task<Action>? rendering;
    long lastOnScreen = -1;       // the last step in which it was seen on screen
    SKBitmap? alphaMask;        // small, for IsOpaque
    SKColor tintColor;
    SKColorFilter? tintFilter;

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
    internal bool IsSolid { get => field && HasPixels; private set; }

    /// <summary>It has pixels to be drawn with.</summary>
    internal bool HasPixels => rasters.Count > 0;

    internal bool IsOnScreen => HasPixels && lastOnScreen >= previousScan;

    /// <summary>Light without an edge: its pixels serve at every size, so that it can grow over the screen without a halt.</summary>
    public bool IsSoft { get; set; }

    /// <summary>The step in which somebody last looked what is on screen. However long ago: it still is.</summary>
    internal static long Look
    {
        get;
        set
        {
            // Also of those that are no longer drawn. A fault in one is for whoever draws it: here it would end the game.
            renderingSprites.RemoveAll(sprite => sprite.rendering is { IsFaulted: true } || sprite.TryTakeRendered());
            (previousScan, field) = (field, value);
        }
    }
    static long previousScan;
    static readonly List<Sprite> renderingSprites = [];

    /// <summary>Tells that it is on screen, even if nobody draws it anew.</summary>
    internal void MarkOnScreen() => lastOnScreen = Clock.Frame;

    /// <summary>False when pixels of another size had to serve: drawn once more, it is sharp.</summary>
    /// <param name="mayWait">Nothing is drawn, either, until the first pixels of a large one are made: the game doesn't halt for them.</param>
    public bool Draw(SKCanvas canvas, SKRect rect, SKColor color, float alpha, bool mayWait = false)
    {
        var m = canvas.TotalMatrix;
        var (width, height) = SizeInPixels(m, rect);
        if (width <= 0 || height <= 0) return true;
        var (w, h) = RasterSize(width, height);
        MarkOnScreen();
        if (ChooseRaster(width, height, w, h, mayWait && Prerenders) is not { } raster) return false;
        raster.LastDrawn = Clock.Frame;
        paint.Color = SKColors.White.WithAlpha((byte)(color.Alpha * Math.Clamp(alpha, 0, 1)));
        paint.ColorFilter = color.WithAlpha(255) == SKColors.White ? null : TintFilter(color.WithAlpha(255));
        var fits = raster.Pixels.Width == w && raster.Pixels.Height == h;
        if (fits && m is { SkewX: 0, SkewY: 0, ScaleX: > 0, ScaleY: > 0 } && IsFullSize(width, w))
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

    static (float Width, float Height) SizeInPixels(in SKMatrix m, SKRect rect) =>
        (rect.Width * MathF.Sqrt(m.ScaleX * m.ScaleX + m.SkewY * m.SkewY), rect.Height * MathF.Sqrt(m.ScaleY * m.ScaleY + m.SkewX * m.SkewX));

    /// <summary>Not a picture that was too large to be made in full.</summary>
    static bool IsFullSize(float wanted, int made) => Math.Abs(wanted - made) < 1;

    /// <summary>Pixels of that size. While something grows or shrinks others serve, the nearest there are; once it rests its own are made beside the game.</summary>
    Raster? ChooseRaster(float width, float height, int w, int h, bool mayWait)
    {
        TryTakeRendered();
        if (IsSoft && HasPixels) return rasters[0];
        Raster? near = null;
        var ahead = 1f;
        foreach (var raster in rasters)
        {
            var (has, high) = (raster.Pixels.Width, raster.Pixels.Height);
            if (has == w && high == h) return raster;
            var moves = raster.LastDrawn >= Clock.Frame - 2 && raster.LastDrawn <= Clock.Frame;
            if (w <= has * 1.02f + 1 && (w >= has * 0.5f || moves) && (near is null || has < near.Pixels.Width)) near = raster;
            // The quicker it grows, the larger it will be.
            if (moves && w > has && w < has * 1.5f) ahead = Math.Clamp(MathF.Pow(w / (float)has, 3), 1.2f, 1.6f);
        }
        if (near is null)
        {
            if (IsSoft) (width, height) = (Width, Height);
            var size = RasterSize(width * ahead, height * ahead);
            if (!mayWait || (long)size.Width * size.Height < InstantPixels) return RenderNow(size);
            rendering ??= PrepareAhead(width * ahead, height * ahead);
        }
        else
        {
            approximated.RemoveAll(size => size.Step < previousScan);       // what goes back and forth only comes by again, and doesn't rest in that size
            if (approximated.RemoveAll(size => size.Width == width && size.Height == height && size.Step < Clock.Frame) > 0) rendering ??= PrepareAhead(width, height);
            if (ahead > 1) rendering ??= PrepareAhead(width * ahead, height * ahead);     // soon it will be too large for these
            approximated.Add((width, height, Clock.Frame));
        }
        if (rendering is not null && !Stage.Current.Host.IsLive)
        {
            Running.WaitFor(rendering);
            if (near is null) TryTakeRendered();
        }
        if (rendering is not null && !renderingSprites.Contains(this)) renderingSprites.Add(this);
        return near ?? rasters.MinBy(raster => MathF.Abs(MathF.Log(raster.Pixels.Width / (float)w)));
    }

    /// <summary>False while it is still being made.</summary>
    bool TryTakeRendered()
    {
        if (rendering is { IsCompleted: false }) return false;
        rendering?.Result();
        rendering = null;
        return true;
    }

    /// <summary>Makes its pixels before it is shown, at a moment when nobody minds a halt.</summary>
    /// <param name="zoom">Pixels per unit, as it will be drawn.</param>
    public void Prepare(float zoom)
    {
        var (w, h) = RasterSize(Width * zoom, Height * zoom);
        if (Prerenders && !TryReserve(w, h)) RenderNow((w, h)).LastDrawn = ReservedUntil;
    }

    /// <summary>The same beside the game, on another thread.</summary>
    /// <returns>What makes them ready to be drawn, to be called by the game; null when it had them.</returns>
    public Task<Action>? PrepareAhead(float zoom) => Prerenders ? PrepareAhead(Width * zoom, Height * zoom) : null;

    /// <summary>The same for a routine, which goes on when they are ready.</summary>
    public Routine MakeReady(float zoom)
    {
        if (PrepareAhead(zoom) is not { } pixels) yield break;
        yield return pixels;
        pixels.Result();
    }

    /// <summary>The same for the place where it will be drawn.</summary>
    public Task<Action>? PrepareAhead(in SKMatrix matrix, SKRect rect) => Prerenders && SizeInPixels(matrix, rect) is var (width, height) && !IsSoft && width > 0 && height > 0 ? PrepareAhead(width, height) : null;

    static bool Prerenders => Stage.Current.Host.Prerenders;

    Task<Action>? PrepareAhead(float width, float height)
    {
        var (w, h) = RasterSize(width, height);
        if (TryReserve(w, h)) return null;     // and Has lets them wait to be drawn
        return Task.Factory.StartNew<Action>(() =>
        {
            var made = Render(w, h);
            return () =>
            {
                if (TryReserve(w, h)) made.Pixels.Dispose();       // they were needed earlier, and made at once
                else Add(made).LastDrawn = ReservedUntil;
            };
        }, CancellationToken.None, TaskCreationOptions.None, background);
    }

    bool TryReserve(int w, int h)
    {
        var made = rasters.Find(raster => raster.Pixels.Width == w && raster.Pixels.Height == h);
        if (made is not null) made.LastDrawn = ReservedUntil;
        return made is not null;
    }

    static long ReservedUntil => Clock.Frame + (long)(ReserveSeconds / Clock.Step);

    /// <summary>Whether the picture covers at least half at a point, given in shares of its width and height.</summary>
    public bool IsOpaque(float x, float y)
    {
        const int longest = 256;
        if (x is not (>= 0 and < 1) || y is not (>= 0 and < 1)) return false;
        if (alphaMask is null)
        {
            var scale = longest / Math.Max(Width, Height);
            alphaMask = new SKBitmap(new SKImageInfo((int)MathF.Ceiling(Width * scale), (int)MathF.Ceiling(Height * scale), SKColorType.Alpha8));
            using var canvas = new SKCanvas(alphaMask);
            using var drawing = read();
            canvas.Clear(SKColors.Transparent);
            Draw(drawing, canvas, SKRect.Create(alphaMask.Width, alphaMask.Height));
        }
        return alphaMask.GetPixel((int)(x * alphaMask.Width), (int)(y * alphaMask.Height)).Alpha >= 128;
    }

    /// <summary>The pixels for that size. Above the most they are always the same, so that it can grow on.</summary>
    (int Width, int Height) RasterSize(float width, float height)
    {
        if (width * height > MaxPixels)
        {
            var scale = MathF.Sqrt(MaxPixels / (Width * Height));
            (width, height) = (Width * scale, Height * scale);
        }
        return (Math.Max(1, (int)MathF.Round(width)), Math.Max(1, (int)MathF.Round(height)));
    }

    SKColorFilter TintFilter(SKColor color)
    {
        if (tintFilter is not null && tintColor == color) return tintFilter;
        tintFilter?.Dispose();
        tintColor = color;
        return tintFilter = SKColorFilter.CreateBlendMode(color, SKBlendMode.Modulate);
    }

    Raster RenderNow((int Width, int Height) size) => Add(Render(size.Width, size.Height));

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
        if (rasters.Count(old => Bytes(old) > LargeBytes) == MaxLargeSizes) Release(rasters.Where(old => Bytes(old) > LargeBytes).MinBy(old => old.LastDrawn)!);
        if (rasters.Count == MaxSizes) Release(rasters.MinBy(old => old.LastDrawn)!);
        IsSolid = made.IsSolid;
        var raster = new Raster(this, made.Pixels) { LastDrawn = Clock.Frame };
        rasters.Add(raster);
        cache.Add(raster);
        cachedBytes += Bytes(raster);
        TrimCache();
        return raster;
    }

    /// <summary>What was seen last stays the longest.</summary>
    internal static void TrimCache()
    {
        while (cachedBytes > CacheBytes && cache.Where(old => !old.IsOnScreen).MinBy(old => old.LastSeen) is { } oldest) Release(oldest);
    }

    static long Bytes(Raster raster) => 4L * raster.Pixels.Width * raster.Pixels.Height;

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
        raster.Owner.rasters.Remove(raster);
        cache.Remove(raster);
        cachedBytes -= Bytes(raster);
        raster.Pixels.Dispose();
    }
}
