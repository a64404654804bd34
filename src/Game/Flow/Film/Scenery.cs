namespace Game;

/// <summary>
/// A drawn place of 2560 x 1080 that covers the screen in any aspect ratio, between two dark bars.
/// Subtitles are on the lower one. Pieces are placed as in a drawing: by their center, from the top left.
/// </summary>
public sealed class Scenery : Graphic
{
    public const float Width = 2560, Height = 1080, BarHeight = 104;

    /// <summary>Zoom factor between two sizes in which pictures are rendered. Larger steps would look blurred.</summary>
    const float PreparedZoomStep = 1.6f;

    readonly SceneObject view = new("view"), foreground = new("air");
    bool isPrepared;
    Task<AddPixels>[] preparing = [];

    public Scenery(params IEnumerable<SceneObject> pieces) =>
        Object.Fill().WithChildren(
            view.At(0, 0, Width, Height).WithChildren(pieces),
            foreground.At(0, 0, Width, Height),
            Block(SKColors.Black).AlongTop(height: BarHeight),
            Block(SKColors.Black).AlongBottom(height: BarHeight));

    /// <summary>Where the camera looks: from -1, the left end of the place, to 1, the right end.</summary>
    public float Pan { get; set { field = value; Frame(); } }

    /// <summary>Turns the camera to this X in the drawing, as far as the place reaches.</summary>
    public void PanToX(float x)
    {
        var scale = CoverScale(Object.Size) * Zoom;
        var distanceFromMiddle = (x - Width / 2) * scale;
        var hiddenWidthPerSide = Math.Max(1, Width * scale - Object.Size.X) / 2;
        Pan = Math.Clamp(distanceFromMiddle / hiddenWidthPerSide, -1, 1);
    }

    /// <summary>Zoom of the camera: at 2 the place is twice as large. The foreground keeps its size.</summary>
    public float Zoom { get; set { field = value; Frame(); } } = 1;

    /// <summary>Light and sparks in front of the place. They don't grow with the zoom, which would cost much time.</summary>
    public IEnumerable<SceneObject> Foreground { init => foreground.WithChildren(value); }

    /// <summary>Y in the drawing that the camera zooms in on.</summary>
    public float ZoomCenter { get; init; } = Height / 2;

    public Tween ZoomTo(float to, float time) => Tween.Value(Object, Zoom, to, time, zoom => Zoom = zoom);

    /// <summary>Renders the pictures in all sizes needed up to this zoom. To be called while nothing moves.</summary>
    /// <param name="startsStill">True if the camera rests before it zooms. The pictures are then
    /// rendered exactly in their first size, too, because a small blur would be seen.</param>
    public void Prepare(float zoom, bool startsStill = true)
    {
        isPrepared = true;
        foreach (var rendering in preparing)
        {
            var addPixels = rendering.Result;       // waits for the background thread
            addPixels();
        }
        preparing = [];
        foreach (var (sprite, spriteZoom) in NeededSprites(zoom, startsStill)) sprite.Prepare(spriteZoom);
    }

    /// <summary>Begins to render the pictures in the background. <see cref="Prepare"/> finishes it.</summary>
    public void StartPreparing(float zoom, bool startsStill = true)
    {
        var needed = NeededSprites(zoom, startsStill).Distinct();
        var renderings = needed.Select(need => need.Sprite.StartRendering(need.Zoom));
        preparing = [.. renderings.OfType<Task<AddPixels>>()];     // null where nothing has to be rendered
    }

    /// <summary>Renders the pictures in the background and waits until they are ready.</summary>
    public Routine PrepareAndWait(float zoom)
    {
        StartPreparing(zoom);
        yield return Task.WhenAll(preparing);
        Prepare(zoom);
    }

    /// <summary>Renders the pictures of an object other than a scenery, so that nothing stalls when they are shown.</summary>
    /// <param name="scale">Size at which the object will be shown.</param>
    public static Routine PreparePictures(SceneObject place, float scale)
    {
        foreach (var image in place.GetBelow<Image>().ToArray())
            yield return image.Sprite?.PrepareInBackground(scale * Stage.Current.Zoom);
    }

    /// <summary>All pictures with the zooms at which they have to be rendered.</summary>
    /// <param name="startsStill">See <see cref="Prepare"/>.</param>
    IEnumerable<(Sprite Sprite, float Zoom)> NeededSprites(float zoom, bool startsStill)
    {
        Frame();        // sets the scales for this screen
        foreach (var image in foreground.GetBelow<Image>().Where(image => image.Sprite is not null))
            yield return WithZoom(image, 1);
        foreach (var image in view.GetBelow<Image>().Where(image => image.Sprite is not null))
            foreach (var step in ZoomSteps(zoom, startsStill)) yield return WithZoom(image, step);
    }

    /// <summary>
    /// The zooms at which a picture is rendered, from the largest down: such as 2.4 and 1.5, and
    /// also 1 if the camera rests at first. While it moves, the next larger one is scaled down.
    /// </summary>
    static IEnumerable<float> ZoomSteps(float largest, bool startsStill)
    {
        var step = largest;
        while (step > PreparedZoomStep)
        {
            yield return step;
            step /= PreparedZoomStep;
        }
        yield return Math.Max(1, step);
        var lacksUnzoomedSize = step > 1;
        if (startsStill && lacksUnzoomedSize) yield return 1;
    }

    (Sprite, float) WithZoom(Image image, float zoom)
    {
        var sprite = image.Sprite!;
        var scaleInDrawing = image.Object.Width / sprite.Width;
        var unzoomedScale = foreground.Scale.X;     // of the drawing on the screen
        return (sprite, scaleInDrawing * unzoomedScale * zoom * Stage.Current.Zoom);
    }

    public void CutTo(Scenery next)
    {
        Object.Active = false;
        next.Object.Active = true;
    }

    /// <summary>Fades to black and shows another place.</summary>
    /// <param name="black">Covers both places.</param>
    /// <param name="zoom">How far the camera will zoom in there.</param>
    public Routine FadeToPlace(Scenery next, SceneObject black, float time, float zoom = 1)
    {
        yield return black.FadeTo(1, time);
        CutTo(next);
        next.Prepare(zoom);
        yield return null;      // Prepare has taken a while, which would count as a part of the fade
        black.FadeTo(0, time);
    }

    public Tween PanTo(float to, float time) => Tween.Value(Object, Pan, to, time, pan => Pan = pan).With(Eases.InOutQuad);

    protected override void Started() => Frame();

    /// <summary>Draws black where no picture reaches. The first time it renders all pictures, as the screen is dark.</summary>
    public override void Draw(SKCanvas canvas, SKRect rect, float alpha)
    {
        if (!isPrepared) Prepare(1);
        Brush.Color = SKColors.Black.Fade(alpha);
        canvas.DrawRect(rect, Brush);
    }

    public override SKRect OpaqueBounds(SKRect rect) => rect;

    protected override void Frame()
    {
        var screen = Object.Size;
        var unzoomed = CoverScale(screen);
        var scale = unzoomed * Zoom;
        view.Scale = new(scale);
        foreground.Scale = new(unzoomed);
        var hiddenWidthPerSide = (Width * scale - screen.X) / 2;
        var zoomShift = (ZoomCenter - Height / 2) * (scale - unzoomed);     // keeps ZoomCenter in its place
        view.Position = new(-Pan * hiddenWidthPerSide, zoomShift);      // moves left when the camera turns right
    }

    static float CoverScale(Vector2 screen) => Math.Max(screen.X / Width, screen.Y / Height);

    /// <summary>Scale of a place on this screen, without zoom.</summary>
    public static float Scale => CoverScale(Stage.Current.Root.Size);

    /// <summary>A picture that fills the place, or one that was cut out of it and knows its position.</summary>
    public static SceneObject Piece(string picture)
    {
        var image = Picture(picture);
        if (image.Sprite is not { } sprite) return new SceneObject(picture);
        var centerX = sprite.Offset.X + sprite.Width / 2;
        var centerY = sprite.Offset.Y + sprite.Height / 2;
        return PlaceAt(image, centerX, centerY, sprite.Width);
    }

    /// <summary>A picture with this center and width.</summary>
    public static SceneObject Piece(string picture, float x, float y, float width) => PlaceAt(Picture(picture), x, y, width);

    static SceneObject PlaceAt(Image image, float x, float y, float width)
    {
        var height = image.Sprite is { } sprite ? width * sprite.Height / sprite.Width : width;
        return image.Name(image.Source).InDrawing(x, y, width, height);
    }

    /// <summary>Covers the whole screen with a colour, such as black between two places.</summary>
    public static SceneObject FillScreen(SKColor color) => Block(color).Fill();

    /// <summary>A flash of light for the foreground, dim enough to look at in a dark room.</summary>
    public static SceneObject Flash() => Piece("Canvas/flash");

    /// <summary>A subtitle without a voice, on the lower bar. Hidden at first.</summary>
    public static SceneObject Subtitle(string key)
    {
        SceneObject words = OneLine(key, 40, Theme.Ink, TextAlign.Center, font: "serif");
        words.Alpha = 0;
        return PutOnLowerBar(words);
    }

    /// <summary>Places a line of text in the middle of the lower bar.</summary>
    public static SceneObject PutOnLowerBar(SceneObject words, float width = 1300)
    {
        const float height = 56;
        return words.FromBottom((BarHeight - height) / 2, width, height);
    }
}
