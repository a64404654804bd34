using System.Numerics;
using Engine;
using SkiaSharp;

namespace Game;

/// <summary>
/// A drawn place of 2560 x 1080 that covers the screen whatever its shape, between two dark bars; words stand on the lower one.
/// Its pieces are placed as in a drawing: counted from the top left, by their middle.
/// </summary>
public sealed class Scenery : Graphic
{
    public const float Width = 2560, Height = 1080, Bar = 104;

    /// <summary>How far the camera may go until a picture's pixels no longer serve.</summary>
    const float PreparedZoomStep = 1.6f;

    readonly SceneObject view = new("view"), foreground = new("air");
    bool isPrepared;
    Task<Action>[] preparing = [];

    public Scenery(params IEnumerable<SceneObject> pieces) =>
        Object.Fill().Holds(view.At(0, 0, Width, Height).Holds(pieces), foreground.At(0, 0, Width, Height),
            new Panel { Color = SKColors.Black, TakesPointer = false }.Top(Bar), new Panel { Color = SKColors.Black, TakesPointer = false }.Bottom(Bar));

    /// <summary>Where the camera looks: -1 is the left end of the place, 1 the right one. A wide screen sees all at once.</summary>
    public float Pan { get; set { field = value; Frame(); } }

    /// <summary>Turns to what stands there in the drawing, as far as the place reaches.</summary>
    public void PanToX(float x)
    {
        var (screen, scale) = (Object.Size, Math.Max(Object.Size.X / Width, Object.Size.Y / Height) * Zoom);
        Pan = Math.Clamp((2 * x - Width) * scale / Math.Max(1, Width * scale - screen.X), -1, 1);
    }

    /// <summary>How near the camera is: at 2 everything is twice as large.</summary>
    public float Zoom { get; set { field = value; Frame(); } } = 1;

    /// <summary>Light and sparks between the camera and the place: they don't grow when it goes nearer, which would cost much.</summary>
    public IEnumerable<SceneObject> Foreground { init => foreground.Holds(value); }

    /// <summary>What the camera goes nearer to: its height in the drawing.</summary>
    public float ZoomCenter { get; init; } = Height / 2;

    /// <summary>Goes nearer, or away.</summary>
    public Tween ZoomTo(float to, float time) => Tween.Value(Object, Zoom, to, time, zoom => Zoom = zoom);

    /// <summary>Makes the pixels for all that the camera will see up to that zoom, at a moment when nothing moves.</summary>
    /// <param name="startsStill">The camera stands still at first, and the place has to be sharp; else fewer pixels will do.</param>
    public void Prepare(float zoom, bool startsStill = true)
    {
        isPrepared = true;
        foreach (var work in preparing) work.Result();
        preparing = [];
        foreach (var (sprite, near) in NeededSprites(zoom, startsStill)) sprite.Prepare(near);
    }

    /// <summary>Begins with it on another thread, while the film still shows another place.</summary>
    public void PrepareAhead(float zoom, bool startsStill = true) =>
        preparing = [.. NeededSprites(zoom, startsStill).Distinct().Select(need => need.Sprite.PrepareAhead(need.Zoom)).OfType<Task<Action>>()];

    /// <summary>The same, with an end to wait for.</summary>
    public Routine PrepareAndWait(float zoom)
    {
        PrepareAhead(zoom);
        yield return Task.WhenAll(preparing);
        Prepare(zoom);
    }

    /// <summary>The same for a place that moves in another way. What comes into view later mustn't halt it.</summary>
    public static Routine MakeAhead(SceneObject place, float scale)
    {
        foreach (var image in place.GetBelow<Image>().ToArray()) yield return image.Sprite?.MakeReady(scale * Stage.Current.Zoom);
    }

    /// <summary>Its pictures, with the pixels for each of their units.</summary>
    IEnumerable<(Sprite Sprite, float Zoom)> NeededSprites(float zoom, bool startsStill)
    {
        Frame();
        foreach (var image in foreground.GetBelow<Image>().Where(image => image.Sprite is not null)) yield return ToNeed(image, 1);
        foreach (var image in view.GetBelow<Image>().Where(image => image.Sprite is not null))
            for (var near = zoom; ; near /= PreparedZoomStep)
            {
                yield return ToNeed(image, Math.Max(1, near));
                if (near <= 1 || !startsStill && near <= PreparedZoomStep) break;
            }
    }

    (Sprite, float) ToNeed(Image image, float nearness) => (image.Sprite!, image.Object.Width / image.Sprite!.Width * foreground.Scale.X * nearness * Stage.Current.Zoom);

    /// <summary>The film goes on in another place.</summary>
    public void CutTo(Scenery next) => (Object.Active, next.Object.Active) = (false, true);

    /// <summary>The same behind the dark.</summary>
    /// <param name="black">What covers both places.</param>
    /// <param name="zoom">How near the camera will go there.</param>
    public Routine FadeTo(Scenery next, SceneObject black, float time, float zoom = 1)
    {
        yield return black.FadeTo(1, time);
        CutTo(next);
        next.Prepare(zoom);
        yield return null;
        black.FadeTo(0, time);
    }

    public Tween PanTo(float to, float time) => Tween.Value(Object, Pan, to, time, look => Pan = look).With(Eases.InOutQuad);

    protected override void Started() => Frame();

    /// <summary>Black, where no picture reaches. A place is shown first while the screen is dark: what appears in it later is made then.</summary>
    public override void Draw(SKCanvas canvas, SKRect rect, float alpha)
    {
        if (!isPrepared) Prepare(1);
        Brush.Color = SKColors.Black.Fade(alpha);
        canvas.DrawRect(rect, Brush);
    }

    public override SKRect Solid(SKRect rect) => rect;

    protected override void Frame()
    {
        var screen = Object.Size;
        var far = FillScreen(screen);
        var scale = far * Zoom;
        (view.Scale, foreground.Scale) = (new(scale), new(far));
        view.Position = new(-Pan * (Width * scale - screen.X) / 2, (ZoomCenter - Height / 2) * (scale - far));
    }

    static float FillScreen(Vector2 screen) => Math.Max(screen.X / Width, screen.Y / Height);

    /// <summary>How large a place is on this screen, before the camera goes nearer.</summary>
    public static float Scale => FillScreen(Stage.Current.Root.Size);

    /// <summary>A picture that fills the place, or one that was cut out of it and knows where it lies.</summary>
    public static SceneObject Piece(string picture) => Picture(picture) is { Sprite: { } sprite } image
        ? PlaceAt(image, sprite.Place.X + sprite.Width / 2, sprite.Place.Y + sprite.Height / 2, sprite.Width)
        : new SceneObject(picture);

    /// <summary>A picture of that width with its middle there.</summary>
    public static SceneObject Piece(string picture, float x, float y, float width) => PlaceAt(Picture(picture), x, y, width);

    static SceneObject PlaceAt(Image image, float x, float y, float width) =>
        image.Name(image.Source).Anchor(0, 1).At(x, -y, width, image.Sprite is { } sprite ? width * sprite.Height / sprite.Width : width);

    /// <summary>Covers the whole screen, such as with black between two places.</summary>
    public static SceneObject FillScreen(SKColor color) => new Panel { Color = color, TakesPointer = false }.Fill();

    /// <summary>Covers a place, in its air, with light no brighter than what can be looked at in a dark room.</summary>
    public static SceneObject Flash() => Piece("Canvas/flash");

    /// <summary>Words that are said without a voice, on the lower bar; hidden at first.</summary>
    public static SceneObject Subtitle(string key)
    {
        var words = Label(key, 40, Theme.Ink, TextAlign.Center, wrap: false).Serif();
        words.Pin(0.5f, 0).At(0, (Bar - 56) / 2, 1300, 56).Object.Alpha = 0;
        return words;
    }
}
