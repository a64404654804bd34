using System.Numerics;
using Engine;
using SkiaSharp;

namespace Game;

/// <summary>
/// Lies where something has just changed under the hand: what it clicked has gone, or a question has come up. Until the hand leaves or rests,
/// its clicks were meant for what was there, and nothing below hears of them. But nobody clicks for two seconds at what has gone: then it ends,
/// whatever the hand does, unless it asks for an answer. A ring around the pointer shows that a click was felt; when it is closed, clicks count again.
/// </summary>
sealed class Echo : Area, IPointerDown, IClick, IWheel, IKey
{
    /// <summary>A hand that clicks isn't quite still, and none is held for longer.</summary>
    internal const float Near = 24, Longest = 2;

    const float Ring = 22;

    SKRect place;       // in pixels, where clicks are caught
    SceneObject? gone;  // stands there; as long as it does it can be pressed
    double began = Clock.Always, last = Clock.Always;
    Vector2? felt;      // where the last click was
    float rest, longest = Longest;
    bool keys, isHere;

    /// <summary>What was clicked has gone. Lies over all but the next talk, which may be led on at once.</summary>
    public static void Catch() => Over(gameManager.homeScene!.otherdialogpanel).Layer = Above.Boards;

    /// <summary>What has come up wants to be read first.</summary>
    /// <param name="rest">Seconds in which a hand has rested that doesn't only click on slowly.</param>
    /// <param name="keys">Space and return have led here, too.</param>
    public static SceneObject Over(SceneObject news, float rest = 1.2f, bool keys = false) => Lay(news, Here(rest, keys));

    /// <summary>The same for a question. Something depends on its answer, and that wants a hand that has rested, however long it clicks on.</summary>
    public static void Ask(SceneObject question, float rest = 1.2f, bool keys = false)
    {
        var echo = Here(rest, keys);
        echo.longest = float.PositiveInfinity;
        Lay(question, echo);
    }

    static Echo Here(float rest, bool keys) => new() { place = Pointer, rest = rest, keys = keys, isHere = true };

    /// <summary>Around it.</summary>
    static SKRect Pointer => Stage.Current is { Input.Pixel: var at, Zoom: var zoom } ? SKRect.Inflate(new(at.X, at.Y, at.X, at.Y), Near * zoom, Near * zoom) : default;

    /// <summary>A search begins as soon as a note is dropped, and many a hand goes on to click into the field or to press its button all the same, which have gone by then.</summary>
    public static void Expect(SceneObject button)
    {
        if (button.GetAbove<NewBrowserDialog>() is { content: var page } && button.ActiveInTree) Lay(page, new() { place = SKRect.Union(Pointer, button.ScreenRect), gone = button, rest = Longest });
    }

    static SceneObject Lay(SceneObject over, Echo echo)
    {
        over.Add(echo.Name("echo").Fill().Object.With(new LayoutIgnored()));
        return echo.Object;
    }

    double Ends => Math.Min(last + rest, began + longest);

    protected override void Frame()
    {
        var (input, now) = (Stage.Current.Input, Clock.Always);
        if (!input.On) began = now;     // nobody hears a click yet
        if (!input.On || input.Pressed || input.Released) last = now;
        var wasHere = isHere;
        isHere = place.Contains(input.Pixel.X, input.Pixel.Y);
        if (felt is not null) Repaint();
        if (now < Ends && (isHere || !wasHere)) return;
        Object.Destroy();
        if (now >= Ends && input.Held && felt is not null) input.PressAgain();      // a click that has just begun counts
    }

    public override bool Meets(SKPoint point, SKRect rect) => base.Meets(point, rect) && gone is not { ActiveInTree: true } && place.Contains(Object.ScreenMatrix.MapPoint(point));

    void IPointerDown.PointerDown(PointerEvent e) => felt = e.Pixel;
    void IClick.Click(PointerEvent e) { }

    /// <summary>Whoever scrolls has seen what lies there now.</summary>
    void IWheel.Wheel(PointerEvent e)
    {
        Object.Destroy();
        Stage.Current.Input.Hit(e.Pixel)?.GetAbove<IWheel>()?.Wheel(e);
    }

    bool IKey.KeyDown(Key key)
    {
        if (!keys || key is not (Key.Space or Key.Enter)) return false;
        (last, felt) = (Clock.Always, Stage.Current.Input.Pixel);
        return true;
    }

    public override void Draw(SKCanvas canvas, SKRect rect, float alpha)
    {
        if (felt is null) return;
        void Line(float width, SKColor color) => (Brush.Style, Brush.StrokeWidth, Brush.Color) = (SKPaintStyle.Stroke, width, color.Fade(alpha));
        Line(9, SKColors.Black.WithAlpha(130));     // on light paper, too
        canvas.DrawOval(Around, Brush);
        Line(4, Theme.Lamp.WithAlpha(90));
        canvas.DrawOval(Around, Brush);
        Line(5, Theme.Lamp);
        canvas.DrawArc(Around, -90, (float)(360 * Math.Min(1, (Clock.Always - last) / (Ends - last))), false, Brush);
        Brush.Style = SKPaintStyle.Fill;
    }

    public override SKRect Ink(SKRect rect) => felt is null ? default : SKRect.Inflate(Around, 5, 5);

    SKRect Around
    {
        get
        {
            var middle = Object.FromScreen(felt!.Value);
            return new(middle.X - Ring, -middle.Y - Ring, middle.X + Ring, -middle.Y + Ring);
        }
    }
}
