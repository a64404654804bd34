using SkiaSharp;

namespace Engine;

/// <summary>
/// A vector picture, sharp at every size. It is rendered once per size, and the pixels are cached: those that aren't on screen
/// within a memory budget. While a picture grows or shrinks, pixels of a similar size are scaled. The vector drawing
/// isn't kept, because reading it again takes a hundredth of the time of rendering.
/// </summary>
public sealed class Sprite
{
    const long CacheBytes = 48 << 20;
    const float MaxPixels = 4 << 20;      // of one picture; a backdrop on a very large screen is less sharp
    const long InstantPixels = 1 << 14;      // smaller pictures are rendered at once when they are needed
    const int MaxSizes = 8, MaxLargeSizes = 4;        // cached for one picture
    const long LargeBytes = 1 << 20;
    const float KeepSeconds = 20;       // how long pixels rendered in advance are kept for their first drawing

    static readonly Dictionary<string, Sprite?> loaded = [];
    static readonly List<Raster> cache = [];
    static long cachedBytes;

    /// <summary>Renders in the background on half of the cores; the others draw.</summary>
    static readonly TaskScheduler background = new ConcurrentExclusiveSchedulerPair(
        TaskScheduler.Default, maxConcurrencyLevel: Math.Max(1, Environment.ProcessorCount / 2)).ConcurrentScheduler;

    static readonly SKPaint paint = new();
    static readonly SKSamplingOptions smooth = new(SKFilterMode.Linear, SKMipmapMode.None), exact = new(SKFilterMode.Nearest);

    /// <summary>The pixels of a picture in one size.</summary>
    sealed record Raster(Sprite Owner, SKImage Pixels)
    {
        public readonly int Width = Pixels.Width, Height = Pixels.Height;

        /// <summary>
        /// The step in which the pixels were last drawn. Those that were rendered in advance, and wait
        /// for their first drawing, have a future step: until then they are kept as if they were on screen.
        /// </summary>
        public long LastDrawn;
        public void KeepUntilDrawn() => LastDrawn = Clock.Frame + (long)(KeepSeconds / Clock.Step);
        public long LastNeeded => Math.Max(Owner.lastOnScreen, LastDrawn);
        public bool IsNeeded => Owner.lastOnScreen >= lastScan || LastDrawn >= Clock.Frame - 1;
    }

    readonly Func<SKPicture?> readDrawing;
    readonly SKRect bounds;
    readonly List<Raster> rasters = [];
    readonly List<(float Width, float Height, long Step)> scalings = [];       // sizes to which other pixels were scaled lately
    Task<AddPixels>? rendering;
    long lastOnScreen = -1;       // the last step in which the picture was visible
    SKBitmap? alphaMask;        // small, for IsOpaque
    SKColor tintColor;
    SKColorFilter? tintFilter;

    Sprite(Func<SKPicture?> readDrawing, SKRect bounds) => (this.readDrawing, this.bounds) = (readDrawing, bounds);

    /// <param name="readDrawing">Reads the drawing, on any thread, each time that it is rendered.</param>
    /// <returns>Null if there is no drawing.</returns>
    public static Sprite? From(Func<SKPicture?> readDrawing)
    {
        using var drawing = readDrawing();
        return drawing is null ? null : new(readDrawing, drawing.CullRect);
    }

    internal SKImage? Pixels => rasters.FirstOrDefault()?.Pixels;

    public float Width => bounds.Width;
    public float Height => bounds.Height;
    /// <summary>Position of the picture in the scene that it is a part of, from the top left; 0, 0 for most.</summary>
    public SKPoint Offset => bounds.Location;

    /// <summary>Returns the picture at a resource path, or null if there is none.</summary>
    public static Sprite? Load(string path)
    {
        if (path.Length == 0) return null;
        if (loaded.TryGetValue(path, out var known)) return known;
        Sprite? sprite = null;
        if (Resources.PictureBounds(path) is { } bounds) sprite = new(() => Resources.Picture(path), bounds);
        loaded[path] = sprite;
        return sprite;
    }

    /// <summary>True if every pixel is opaque, which is known once the picture is rendered.</summary>
    internal bool IsSolid { get => field && HasPixels; private set; }

    internal bool HasPixels => rasters.Count > 0;

    internal bool IsOnScreen => HasPixels && lastOnScreen >= previousScan;

    /// <summary>
    /// True for light without edges: it is rendered in one size, and these pixels are
    /// scaled to all others, so that it can grow over the screen without being rendered again.
    /// </summary>
    public bool IsSoft { get; set; }

    // The last two steps in which the painter went through all objects, and marked the sprites on screen.
    static long lastScan, previousScan;
    static readonly List<Sprite> renderingSprites = [];

    /// <summary>
    /// Called before the painter goes through all objects. Adds the pixels whose
    /// rendering is finished, also those of sprites that are no longer drawn.
    /// </summary>
    internal static void BeginScan()
    {
        for (var i = renderingSprites.Count - 1; i >= 0; i--)
        {
            var sprite = renderingSprites[i];
            if (sprite.rendering is { IsCompleted: false }) continue;
            // The error is thrown when the sprite is drawn next: here it would end the game.
            var hasFailed = sprite.rendering is { IsFaulted: true };
            if (!hasFailed) sprite.AddRendered();
            renderingSprites.RemoveAt(i);
        }
        // Until this scan is over, sprites that were marked in the one before still count as on screen.
        previousScan = lastScan;
        lastScan = Clock.Frame;
    }

    /// <summary>Marks the picture as on screen, even if it isn't redrawn.</summary>
    internal void MarkOnScreen() => lastOnScreen = Clock.Frame;

    /// <summary>
    /// Draws the picture. Returns false if it has to be drawn again, because its pixels
    /// weren't rendered yet: nothing was drawn, or those of another size were scaled.
    /// </summary>
    /// <param name="mayRenderLater">Renders a large picture in the background,
    /// and draws nothing until then, instead of blocking the game.</param>
    public bool Draw(SKCanvas canvas, SKRect rect, SKColor color, float alpha, bool mayRenderLater = false)
    {
        var matrix = canvas.TotalMatrix;
        var (width, height) = SizeInPixels(matrix, rect);
        if (width <= 0 || height <= 0) return true;
        MarkOnScreen();
        var raster = ChooseRaster(width, height, mayRenderLater && Prerenders);
        if (raster is null) return false;
        raster.LastDrawn = Clock.Frame;
        SetPaint(color, alpha);
        var isRenderedForThisSize = (raster.Width, raster.Height) == RasterSize(width, height);
        var isFullSize = Math.Abs(width - raster.Width) < 1;        // a very large picture is rendered smaller
        var isUpright = matrix is { SkewX: 0, SkewY: 0, ScaleX: > 0, ScaleY: > 0 };
        var fitsPixelForPixel = isRenderedForThisSize && isFullSize && isUpright;
        if (fitsPixelForPixel) DrawUnscaled(canvas, raster.Pixels, matrix.MapPoint(rect.Left, rect.Top));
        else
        {
            paint.IsAntialias = matrix.SkewX != 0;       // smooth edges only when rotated: neighbours must join
            canvas.DrawImage(raster.Pixels, rect, smooth, paint);
        }
        return isRenderedForThisSize || IsSoft;
    }

    /// <summary>Draws pixel for pixel, which is many times faster than scaling, and sharper.</summary>
    static void DrawUnscaled(SKCanvas canvas, SKImage pixels, SKPoint corner)
    {
        canvas.Save();
        canvas.ResetMatrix();
        canvas.DrawImage(pixels, MathF.Floor(corner.X + 0.5f), MathF.Floor(corner.Y + 0.5f), exact, paint);
        canvas.Restore();
    }

    /// <summary>
    /// Draws the vector drawing instead of cached pixels. Slow, but
    /// possible on any thread: for combining several pictures into one.
    /// </summary>
    public void DrawVector(SKCanvas canvas, SKRect rect)
    {
        using var drawing = readDrawing();
        Draw(drawing, canvas, rect);
    }

    /// <summary>The size at which a rectangle appears on the screen, also if it is rotated.</summary>
    static (float Width, float Height) SizeInPixels(in SKMatrix m, SKRect rect)
    {
        // How many pixels long a horizontal and a vertical line of one unit become.
        var scaleX = MathF.Sqrt(m.ScaleX * m.ScaleX + m.SkewY * m.SkewY);
        var scaleY = MathF.Sqrt(m.ScaleY * m.ScaleY + m.SkewX * m.SkewX);
        return (rect.Width * scaleX, rect.Height * scaleY);
    }

    /// <summary>
    /// Returns the pixels for a drawn size, or those of another size: the caller scales them until
    /// better ones are rendered. Null while the first ones are being rendered in the background.
    /// </summary>
    Raster? ChooseRaster(float width, float height, bool mayRenderLater)
    {
        AddRendered();
        if (IsSoft) (width, height) = (Width, Height);      // light without edges: the same pixels serve all sizes
        var size = RasterSize(width, height);
        if (FindRaster(size) is { } exact) return exact;
        if (FindSharp(size.Width) is { } sharp)
        {
            RenderBetterPixels(width, height);
            return sharp;
        }

        // The picture has no pixels yet, or only some that would look blurred.
        var growth = ExpectedGrowth(size.Width);
        var newSize = RasterSize(width * growth, height * growth);
        var isSmall = (long)newSize.Width * newSize.Height < InstantPixels;
        if (!mayRenderLater || isSmall) return Add(Render(newSize));
        RenderInBackground(newSize);
        AddRendered();      // in simulated time they are finished
        return FindClosest(size.Width);     // blurred for a moment
    }

    /// <summary>
    /// Called while pixels of another size are scaled to this one. Renders exact pixels
    /// when the picture has come to rest, and larger ones in time while it is growing.
    /// </summary>
    void RenderBetterPixels(float width, float height)
    {
        var isAtRest = WasScaledTo(width, height);
        NoteScaling(width, height);
        var size = RasterSize(width, height);
        var growth = ExpectedGrowth(size.Width);        // 1 unless the picture is growing
        if (isAtRest) RenderInBackground(size);
        else if (growth > 1) RenderInBackground(RasterSize(width * growth, height * growth));
    }

    /// <summary>True if the picture had the same size when it was drawn last, with pixels that were scaled.</summary>
    bool WasScaledTo(float width, float height)
    {
        foreach (var (scaledWidth, scaledHeight, step) in scalings)
        {
            var isLastDrawing = step >= previousScan && step < Clock.Frame;
            if (isLastDrawing && scaledWidth == width && scaledHeight == height) return true;
        }
        return false;
    }

    void NoteScaling(float width, float height)
    {
        scalings.RemoveAll(scaling => scaling.Step < previousScan);
        scalings.Add((width, height, Clock.Frame));
    }

    /// <summary>Renders the picture in the background, one size at a time. <see cref="BeginScan"/> adds the pixels.</summary>
    void RenderInBackground((int Width, int Height) size)
    {
        rendering ??= StartRendering(size);
        if (rendering is null) return;      // the pixels exist
        Coroutine.TryAwait(rendering);      // in simulated time, so that pictures don't depend on the speed of the computer
        if (!renderingSprites.Contains(this)) renderingSprites.Add(this);
    }

    /// <summary>Returns the pixels that have to be scaled least for this width, whether up or down.</summary>
    Raster? FindClosest(int width) => rasters.MinBy(raster => MathF.Abs(MathF.Log(raster.Width / (float)width)));

    Raster? FindRaster((int Width, int Height) size)
    {
        foreach (var raster in rasters) if ((raster.Width, raster.Height) == size) return raster;
        return null;
    }

    /// <summary>Returns the smallest pixels that look sharp when they are scaled to this width; null if there are none.</summary>
    Raster? FindSharp(int width)
    {
        Raster? smallest = null;
        foreach (var raster in rasters)
        {
            var isLargeEnough = width <= raster.Width * 1.02f + 1;      // a slight enlargement can't be seen
            var isFarTooLarge = width < raster.Width * 0.5f;
            var isInUse = WasJustDrawn(raster);     // a picture that is shrinking keeps its pixels
            var looksSharp = isLargeEnough && (!isFarTooLarge || isInUse);
            if (looksSharp && (smallest is null || raster.Width < smallest.Width)) smallest = raster;
        }
        return smallest;
    }

    /// <summary>
    /// Returns how much larger than this width the next pixels should be, so that a growing picture doesn't
    /// outgrow them at once. A picture is growing if it was just drawn with slightly smaller pixels; otherwise returns 1.
    /// </summary>
    float ExpectedGrowth(int width)
    {
        for (var i = rasters.Count - 1; i >= 0; i--)        // newest first
        {
            var growth = width / (float)rasters[i].Width;
            var isGrowing = WasJustDrawn(rasters[i]) && growth is > 1 and < 1.5f;
            if (!isGrowing) continue;
            var growthInThreeDrawings = MathF.Pow(growth, 3);       // if it goes on like this
            return Math.Clamp(growthInThreeDrawings, min: 1.2f, max: 1.6f);
        }
        return 1;
    }

    /// <summary>False for pixels that wait for their first drawing: their step lies in the future.</summary>
    static bool WasJustDrawn(Raster raster) => raster.LastDrawn >= Clock.Frame - 2 && raster.LastDrawn <= Clock.Frame;

    /// <summary>Adds the pixels rendered in the background, if they are finished.</summary>
    void AddRendered()
    {
        if (rendering is not { IsCompleted: true }) return;
        var addPixels = rendering.Result;
        addPixels();
        rendering = null;
    }

    /// <summary>Renders the picture before it is shown, at a moment when a short block isn't noticed.</summary>
    /// <param name="zoom">Pixels per unit when it is drawn.</param>
    public void Prepare(float zoom)
    {
        if (!Prerenders) return;
        var size = RasterSize(Width * zoom, Height * zoom);
        var raster = FindRaster(size) ?? Add(Render(size));
        raster.KeepUntilDrawn();
    }

    /// <summary>Renders the picture in the background before it is shown. Returns null if there is nothing to render.</summary>
    public Task<AddPixels>? StartRendering(float zoom) =>
        Prerenders ? StartRendering(RasterSize(Width * zoom, Height * zoom)) : null;

    /// <summary>Renders the picture in the background; the routine ends when it can be drawn.</summary>
    public Routine PrepareInBackground(float zoom)
    {
        if (StartRendering(zoom) is { } started) yield return AddWhenRendered(started);
    }

    /// <summary>Waits until pixels are rendered, and adds them to their picture.</summary>
    internal static Routine AddWhenRendered(Task<AddPixels> rendering)
    {
        yield return rendering;
        var addPixels = rendering.Result;
        addPixels();
    }

    /// <summary>Renders the picture in the background for the place where it will be drawn. Null if that isn't needed.</summary>
    public Task<AddPixels>? StartRendering(in SKMatrix matrix, SKRect rect)
    {
        var (width, height) = SizeInPixels(matrix, rect);
        var isVisible = width > 0 && height > 0;
        var isNeeded = isVisible && !IsSoft;        // a soft picture is rendered when it is first drawn, in one size for all
        return isNeeded && Prerenders ? StartRendering(RasterSize(width, height)) : null;
    }

    static bool Prerenders => Stage.Current.Host.Prerenders;

    /// <summary>Renders the picture in the background. Returns null if it has pixels of this size already.</summary>
    Task<AddPixels>? StartRendering((int Width, int Height) size)
    {
        if (FindRaster(size) is { } existing)
        {
            existing.KeepUntilDrawn();
            return null;
        }
        return Task.Factory.StartNew(RenderOnce, CancellationToken.None, TaskCreationOptions.None, background);

        AddPixels RenderOnce()
        {
            var rendered = Render(size);
            return () => AddInAdvance(rendered, size);
        }
    }

    /// <summary>Adds pixels that were rendered before the picture is shown, and keeps them until then.</summary>
    void AddInAdvance((SKImage Pixels, bool IsSolid) rendered, (int Width, int Height) size)
    {
        var existing = FindRaster(size);        // if the picture was drawn earlier than expected
        if (existing is not null) rendered.Pixels.Dispose();
        var raster = existing ?? Add(rendered);
        raster.KeepUntilDrawn();
    }

    /// <summary>True if the picture is at least half opaque at a point, given in shares of its width and height.</summary>
    public bool IsOpaque(float x, float y)
    {
        if (x is not (>= 0 and < 1) || y is not (>= 0 and < 1)) return false;
        alphaMask ??= DrawAlphaMask();
        var pixel = alphaMask.GetPixel((int)(x * alphaMask.Width), (int)(y * alphaMask.Height));
        return pixel.Alpha >= 128;
    }

    SKBitmap DrawAlphaMask()
    {
        const int longerSide = 256;
        var scale = longerSide / Math.Max(Width, Height);
        var width = (int)MathF.Ceiling(Width * scale);
        var height = (int)MathF.Ceiling(Height * scale);
        var mask = new SKBitmap(new SKImageInfo(width, height, SKColorType.Alpha8));
        using var canvas = new SKCanvas(mask);
        using var drawing = readDrawing();
        canvas.Clear(SKColors.Transparent);
        Draw(drawing, canvas, SKRect.Create(width, height));
        return mask;
    }

    /// <summary>
    /// The size to render for a drawn size. Above the maximum it is
    /// always the same, so that a growing picture isn't rendered again.
    /// </summary>
    (int Width, int Height) RasterSize(float drawnWidth, float drawnHeight)
    {
        if (drawnWidth * drawnHeight > MaxPixels)
        {
            var scale = MathF.Sqrt(MaxPixels / (Width * Height));       // of the picture itself, whatever its drawn size
            (drawnWidth, drawnHeight) = (Width * scale, Height * scale);
        }
        return (Math.Max(1, (int)MathF.Round(drawnWidth)), Math.Max(1, (int)MathF.Round(drawnHeight)));
    }

    /// <summary>Sets the paint to this opacity, and to tint white in this colour.</summary>
    void SetPaint(SKColor color, float alpha)
    {
        var tint = color.WithAlpha(255);
        paint.Color = SKColors.White.WithAlpha((byte)(color.Alpha * Math.Clamp(alpha, 0, 1)));
        paint.ColorFilter = tint == SKColors.White ? null : TintFilter(tint);
    }

    /// <summary>Returns a filter that tints white in this colour. The last one is kept.</summary>
    SKColorFilter TintFilter(SKColor color)
    {
        if (tintFilter is not null && tintColor == color) return tintFilter;
        tintFilter?.Dispose();
        tintColor = color;
        return tintFilter = SKColorFilter.CreateBlendMode(color, SKBlendMode.Modulate);
    }

    /// <summary>Renders the picture. Changes no state, so it may run on any thread.</summary>
    (SKImage Pixels, bool IsSolid) Render((int Width, int Height) size)
    {
        // The system's own colour order: any other costs ten times as much to draw.
        var info = new SKImageInfo(size.Width, size.Height, SKImageInfo.PlatformColorType, SKAlphaType.Premul);
        using var memory = SKData.Create(info.BytesSize64);
        using var pixels = new SKPixmap(info, memory.Data, info.RowBytes);
        using var drawing = readDrawing();
        Strips.Draw(pixels, top: 0, bottom: info.Height, stripHeight: 128, DrawStrip);
        var isSolid = pixels.ComputeIsOpaque();
        // An opaque picture is copied instead of blended: a wallpaper costs a tenth.
        if (isSolid) info = info.WithAlphaType(SKAlphaType.Opaque);
        return (SKImage.FromPixels(info, memory, info.RowBytes), isSolid);      // the image keeps the memory

        void DrawStrip(SKCanvas strip)
        {
            strip.Clear(SKColors.Transparent);
            Draw(drawing, strip, SKRect.Create(info.Width, info.Height));
        }
    }

    /// <summary>Releases the sizes of this picture that weren't drawn for longest, if it has as many as it may have.</summary>
    void MakeRoom()
    {
        var large = rasters.Where(raster => Bytes(raster) > LargeBytes);
        if (large.Count() == MaxLargeSizes) Release(large.MinBy(raster => raster.LastDrawn)!);
        if (rasters.Count == MaxSizes) Release(rasters.MinBy(raster => raster.LastDrawn)!);
    }

    /// <summary>Adds rendered pixels to the cache.</summary>
    Raster Add((SKImage Pixels, bool IsSolid) rendered)
    {
        MakeRoom();
        IsSolid = rendered.IsSolid;
        var raster = new Raster(this, rendered.Pixels) { LastDrawn = Clock.Frame };
        rasters.Add(raster);
        cache.Add(raster);
        cachedBytes += Bytes(raster);
        TrimCache();
        return raster;
    }

    /// <summary>Releases pixels that aren't on screen until the rest fits the budget, the least recently needed first.</summary>
    internal static void TrimCache()
    {
        while (cachedBytes > CacheBytes)
        {
            var oldest = cache.Where(raster => !raster.IsNeeded).MinBy(raster => raster.LastNeeded);
            if (oldest is null) return;
            Release(oldest);
        }
    }

    static long Bytes(Raster raster) => 4L * raster.Width * raster.Height;

    /// <summary>Draws the vector drawing so that it fills the rectangle.</summary>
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

    static void Release(Raster raster)
    {
        raster.Owner.rasters.Remove(raster);
        cache.Remove(raster);
        cachedBytes -= Bytes(raster);
        raster.Pixels.Dispose();
    }
}

/// <summary>Adds pixels that were rendered in the background to their sprite. Only the game's own thread may call it.</summary>
public delegate void AddPixels();
