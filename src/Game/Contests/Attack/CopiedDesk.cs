namespace Game;

/// <summary>A frozen picture of the desktop that turns cold tile by tile, from the tiny lamp on, as it is copied.</summary>
/// <param name="memory">Receives the screenshot.</param>
sealed class CopiedDesk(SKBitmap memory) : Component
{
    const float TileSize = 40, Irregularity = 260;
    static readonly Vector2 lampPosition = new(-88, -227);

    readonly DeskPicture picture = new(memory);
    SceneObject[] tiles = [];
    int copied;

    /// <summary>Part of the desktop that looks copied, from 0 to 1. It can only grow.</summary>
    public float Share
    {
        set
        {
            var wanted = (int)(tiles.Length * value);
            while (copied < wanted)
            {
                tiles[copied].Active = true;
                copied++;
            }
        }
    }

    /// <summary>Allocates the screenshot on another thread, because that takes longer than a frame.</summary>
    public static Task<SKBitmap> AllocateScreenshot()
    {
        var host = Stage.Current.Host;
        var info = new SKImageInfo(host.Width, host.Height, SKImageInfo.PlatformColorType, SKAlphaType.Premul);
        return Task.Run(() =>
        {
            var memory = new SKBitmap(info);
            memory.Erase(SKColors.Black);
            return memory;
        });
    }

    /// <summary>Completes when the cold picture can be drawn.</summary>
    public Task Ready => picture.Ready;

    /// <summary>Draws all tiles into one picture, which costs less. No tiles can be added afterwards.</summary>
    public void MergeTiles()
    {
        picture.Merge(tiles.Take(copied));
        foreach (var tile in tiles) tile.Destroy();
        tiles = [];
        copied = 0;
    }

    /// <summary>Covers the screen with hidden tiles, sorted in the order in which they will turn cold.</summary>
    protected override void Created()
    {
        tiles = [.. FindPlaces().OrderBy(tile => tile.Lateness).Select(tile => MakeTile(tile.Place))];
        Object.Add([picture.Fill(), .. tiles]);
    }

    SceneObject MakeTile(Vector2 place) =>
        new ColdTile { Picture = picture }.At(place.X, place.Y, TileSize, TileSize).Hide();

    /// <summary>Divides the screen into tiles. The tile with the smallest lateness turns cold first.</summary>
    static List<(Vector2 Place, float Lateness)> FindPlaces()
    {
        var screen = Stage.Current.Root.Size;
        // The wallpaper covers the whole screen.
        var wallpaperScale = Math.Max(screen.X / Stage.DesignWidth, screen.Y / Stage.DesignHeight);
        var lamp = lampPosition * wallpaperScale;
        var random = new Random(3);     // fixed, so that the cold always grows in the same way
        var places = new List<(Vector2 Place, float Lateness)>();
        for (var x = -screen.X / 2; x < screen.X / 2; x += TileSize)
            for (var y = -screen.Y / 2; y < screen.Y / 2; y += TileSize)
            {
                var place = new Vector2(x, y) + new Vector2(TileSize / 2);
                places.Add((place, FindLateness(fromLamp: place - lamp, random)));
            }
        return places;
    }

    /// <summary>Returns how late a tile turns cold. Tiles near the lamp come first, in branches like frost.</summary>
    static float FindLateness(Vector2 fromLamp, Random random)
    {
        var angle = MathF.Atan2(fromLamp.Y, fromLamp.X);
        var branch = MathF.Sin(7 * angle) + 0.6f * MathF.Sin(13 * angle + 2);
        // The product of two is mostly small: few tiles are very late.
        var delay = Irregularity * random.NextSingle() * random.NextSingle();
        return fromLamp.Length() * (1 - 0.18f * branch) + delay;
    }

    /// <summary>The screenshot, taken when this object is drawn for the first time.</summary>
    sealed class DeskPicture(SKBitmap memory) : Graphic
    {
        static readonly SKColor coldLight = new(0xFF6FA6B6);
        SKImage? original;
        Task<SKImage>? coldTask;

        /// <summary>The screenshot in cold light; null until it is ready.</summary>
        public SKImage? ColdImage => coldTask is { IsCompletedSuccessfully: true } ? coldTask.Result : null;
        public Task Ready => coldTask ?? Task.CompletedTask;

        /// <summary>Draws the cold picture into the screenshot at the places of these tiles.</summary>
        public void Merge(IEnumerable<SceneObject> tiles)
        {
            if (original is null || ColdImage is null) return;
            using var both = new SKCanvas(memory);
            foreach (var place in tiles.Select(tile => SKRectI.Round(tile.ScreenRect)))
                both.DrawImage(ColdImage, place, place, SKSamplingOptions.Default);
            original.Dispose();
            original = ToImage();
        }

        SKImage ToImage()
        {
            using var pixels = memory.PeekPixels();
            return SKImage.FromPixels(pixels);
        }

        protected override void Destroyed()
        {
            coldTask?.Result.Dispose();
            original?.Dispose();
            memory.Dispose();
        }

        public override SKRect DrawBounds(SKRect rect) => rect;
        public override SKRect OpaqueBounds(SKRect rect) => original is null ? default : rect;
        public override bool ReadsPixels => original is null;

        public override void Draw(SKCanvas canvas, SKRect rect, float alpha)
        {
            if (original is not null) canvas.DrawImage(original, rect, new SKSamplingOptions(SKFilterMode.Nearest));
            else if (canvas.Surface is { } surface) TakeScreenshot(surface);     // null while a picture is only recorded
        }

        void TakeScreenshot(SKSurface surface)
        {
            surface.ReadPixels(memory.Info, memory.GetPixels(), memory.RowBytes, 0, 0);
            var screenshot = ToImage();
            original = screenshot;
            coldTask = Task.Run(() => MakeCold(screenshot));
        }

        /// <summary>Colours the screenshot cold. This takes longer than a frame, so it runs on another thread.</summary>
        static SKImage MakeCold(SKImage warm)
        {
            using var copy = SKSurface.Create(warm.Info);
            using var cold = new SKPaint { Color = coldLight, BlendMode = SKBlendMode.Color };
            copy.Canvas.DrawImage(warm, 0, 0, SKSamplingOptions.Default);
            copy.Canvas.DrawPaint(cold);
            return copy.Snapshot();
        }
    }

    /// <summary>One square of the cold picture.</summary>
    sealed class ColdTile : Graphic
    {
        public required DeskPicture Picture { get; init; }

        public override SKRect DrawBounds(SKRect rect) => rect;

        public override void Draw(SKCanvas canvas, SKRect rect, float alpha)
        {
            if (Picture.ColdImage is not { } cold) return;
            var place = SKRectI.Round(canvas.TotalMatrix.MapRect(rect));
            canvas.ResetMatrix();
            canvas.DrawImage(cold, place, place, new SKSamplingOptions(SKFilterMode.Nearest));
        }
    }
}
