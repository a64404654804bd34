using System.Numerics;
using Data;
using Engine;
using SkiaSharp;
using static Game.Theme;
using static Game.ZhuizongDialog;

namespace Game;

partial class Zhuizongmap
{
    // FollowZoom applies while the telephone moves, SearchZoom while it is lost
    // in a crowd. The whole route is never shown larger than MaxOverviewZoom.
    const float FollowZoom = 1.3f, SearchZoom = 1.55f, MaxOverviewZoom = 1;

    /// <summary>Width that the person's file covers on the left.</summary>
    const float FilePanelWidth = 350;

    const float PixelsPerUnit = 1.4f;

    readonly Image drawing;
    readonly Vector2 size;      // of the drawing, in units
    readonly Crowd crowd;
    readonly Polyline line = new() { Color = Trail, Width = 5 };
    readonly Polyline glow = new() { Color = Trail.WithAlpha(70), Width = 16 };
    readonly SceneObject stops = Group("stops");        // marks with names, and pictures of clues
    readonly Signal telephone = new();
    readonly SceneObject city;
    readonly SceneObject warningPanel;
    Vector2 cameraCenter, targetCenter;
    float zoom, targetZoom;

    internal Zhuizongmap(ZhuizongDialog dialog, TrackedRow target, Route route, bool isTraced)
    {
        zhuizongDialog = dialog;
        this.target = target;
        this.route = route;
        this.isTraced = isTraced;
        places = target.searchcontent.Split(';');
        drawing = Picture("Tools/" + route.Map, Framing.Stretch);
        size = drawing.Sprite is { } sprite ? new Vector2(sprite.Width, sprite.Height) / PixelsPerUnit : new(2000, 1300);
        crowd = new Crowd(Array.ConvertAll(route.Crowd, PointsOf));
        city = Group("city",
            drawing.Fill(),
            crowd.Fill(),
            glow,
            line,
            stops,
            telephone.At(0, 0, 120, 120));
        warningPanel = MakeWarning();
        Object.ClipChildren();
        this.WithChildren(
            city.At(0, 0, size.X, size.Y),
            warningPanel.At(0, 0, 470, 126).Hide());
    }

    /// <summary>Converts coordinates of the drawing into points relative to the middle of the city.</summary>
    Vector2[] PointsOf(int[] way) => [.. way.Chunk(2).Select(at => new Vector2(at[0] - size.X / 2, size.Y / 2 - at[1]))];
    Vector2[] PointsOf(RouteLeg leg) => PointsOf(leg.Way);

    /// <summary>Places the telephone at the beginning of the route, and shows the whole city.</summary>
    void InitMap()
    {
        trail.Add(PointsOf(route.Legs[0])[0]);
        telephone.Object.Position = trail[0];
        telephone.Object.Active = !isTraced;        // a route that was followed before is shown without it
        zoom = targetZoom = MinZoom;
        PlaceCity();
    }

    // --- camera ------------------------------------------------------------------------------------------------

    /// <summary>The zoom at which the city just fills the window.</summary>
    float MinZoom => MathF.Max(Object.Width / size.X, Object.Height / size.Y);

    /// <summary>Renders the drawing in the background, at the sizes that will be needed.</summary>
    Routine PreparePictures()
    {
        foreach (var near in new[] { FollowZoom, SearchZoom })
            yield return drawing.Sprite?.PrepareInBackground(near * Stage.Current.Zoom / PixelsPerUnit);
    }

    Routine ZoomIn()
    {
        targetCenter = telephone.Object.Position;
        targetZoom = FollowZoom;
        yield return 1;
    }

    /// <summary>Moves the camera smoothly towards its target.</summary>
    protected override void Frame()
    {
        var isThere = Vector2.DistanceSquared(cameraCenter, targetCenter) < 0.05f && MathF.Abs(zoom - targetZoom) < 0.0005f;
        if (isThere) return;
        var share = 1 - MathF.Exp(-2.6f * Clock.Delta);
        cameraCenter = Vector2.Lerp(cameraCenter, targetCenter, share);
        zoom += (targetZoom - zoom) * share;
        PlaceCity();
    }

    void PlaceCity()
    {
        city.Scale = new(zoom);
        city.Position = CityPosition(cameraCenter, zoom);
        foreach (var stop in stops.Children) stop.Scale = new(1 / zoom);        // signs and telephone keep their size
        telephone.Object.Scale = new(1 / zoom);
        // Above the telephone.
        warningPanel.Position = city.Position + telephone.Object.Position * zoom + new Vector2(0, 118);
    }

    /// <summary>
    /// Position of the city that puts this point in the middle of the visible part, without showing the city's edge.
    /// </summary>
    Vector2 CityPosition(Vector2 looksAt, float zoom)
    {
        var edge = Vector2.Max(default, (size * zoom - Object.Size) / 2);
        return Vector2.Clamp(new Vector2(FilePanelWidth / 2, 0) - looksAt * zoom, -edge, edge);
    }

    // --- telephone ---------------------------------------------------------------------------------------------

    /// <summary>Moves the telephone, and the camera with it.</summary>
    void MoveTo(Vector2 at)
    {
        telephone.Object.Position = at;
        targetCenter = at;
        DrawRoute([.. trail, at]);
    }

    void DrawRoute(Vector2[] points)
    {
        line.Points = points;
        glow.Points = points;
    }

    /// <summary>Draws the signal in pieces while it is weak, as on the water.</summary>
    void SetWeakSignal(bool weak) => telephone.IsWeak = weak;

    /// <summary>Marks a place that the telephone has reached, with its name.</summary>
    void AddStop(string place, Vector2 at)
    {
        var name = OneLine(place, Small, Brand.Ink, bold: true);
        var nameWidth = TextLayout.MeasureWidth(name.Content, name.Style);
        var dot = new Panel { Color = Trail, Border = SKColors.White, BorderWidth = 3, Radius = 9, TakesPointer = false };
        var sign = new Panel { Color = Brand.Ground.WithAlpha(232), Border = Trail, Radius = 16, TakesPointer = false };
        sign.WithChildren(name.Fill(left: 15, right: 8));
        AddToMap(at, Group("stop",
            dot.At(0, 0, 18, 18),
            sign.FromTop(18, nameWidth + 30, 34)));
        sign.Object.Alpha = 0;
        sign.Object.FadeTo(1, 0.4f);
    }

    /// <summary>Adds something that keeps its size when the camera comes nearer.</summary>
    void AddToMap(Vector2 at, SceneObject thing)
    {
        thing.Scale = new(1 / zoom);
        stops.Add(thing.At(at.X, at.Y, 0, 0));
    }

    // --- lost signal -------------------------------------------------------------------------------------------

    /// <summary>Makes the warning that the signal is lost, with a button that opens the radar.</summary>
    SceneObject MakeWarning()
    {
        var ground = new Panel { Color = Brand.Ground.WithAlpha(236), Border = Trail, BorderWidth = 2, Radius = 14, Shadow = 26 };
        var words = OneLine("^tracking_lost", Body, Brand.Ink, TextAlign.Center, bold: true);
        var button = MainButton("^tracking_look", OpenRadar, "search", Brand with { Accent = Trail, OnAccent = SKColors.White });
        return ground.Name("warningPanel").WithChildren(
            words.AlongTop(top: 14, height: 34, sides: 14),
            button.Name("btn_question").FromBottom(14, 272, 50));
    }

    void ShowWarning()
    {
        targetZoom = SearchZoom;
        warningPanel.Active = true;
        warningPanel.Alpha = 0;
        warningPanel.FadeTo(1, 0.3f);
        PlaceCity();        // also places the warning above the telephone
    }

    void HideWarning()
    {
        targetZoom = FollowZoom;
        warningPanel.Active = false;
    }

    // --- the end -----------------------------------------------------------------------------------------------

    /// <summary>Zooms out to the whole route, and shows the clues that are found at its end.</summary>
    void ShowWholeRoute(float time)
    {
        DrawRoute([.. trail]);
        telephone.Object.FadeTo(0, time);
        crowd.Object.FadeTo(0, time).Then(() => crowd.Object.Active = false);
        var low = trail.Aggregate(Vector2.Min);
        var high = trail.Aggregate(Vector2.Max);
        var freeSize = Object.Size - new Vector2(FilePanelWidth + 370, 260);       // leaves space for the pictures of the clues
        var fitting = MathF.Min(freeSize.X / (high.X - low.X), freeSize.Y / (high.Y - low.Y));
        targetCenter = (low + high) / 2;
        targetZoom = Math.Clamp(fitting, MinZoom, MaxOverviewZoom);
        foreach (var (clue, place) in route.Finds) ShowFind(clue, PointsOf(place)[0]);
    }

    const float FindWidth = 320, FindHeight = 254;

    /// <summary>Hangs the picture of a clue on the map, where the player can take it.</summary>
    void ShowFind(string clue, Vector2 at)
    {
        var corner = CornerOfFind(at);
        var hangsAbove = corner.Y > 0;
        var thread = new Polyline { Color = SKColors.White.WithAlpha(200), Width = 2 };
        // From the place to the picture. Below, it would cross the place's name.
        if (hangsAbove) thread.Points = [default, new(30, 60)];
        var print = MakeFindPrint(clue);
        AddToMap(at, Group("find",
            thread,
            print.FromBottomLeft(corner.X, corner.Y, FindWidth, FindHeight)));
        print.Scale = default;
        print.ScaleTo(1, 0.5f).After(0.8f).With(Eases.OutBack);
        Delay(0.8f, () => gameManager.soundManager.PlaySound(Sounds.CardDropped));
    }

    /// <summary>Makes the photograph of a clue, with a note below it that the player can take it.</summary>
    static SceneObject MakeFindPrint(string clue)
    {
        const float edge = 10, foot = 34;
        var picture = CluePicture(StoryPicturePath(Clue.Row(clue)!.image), Framing.Cover, 3);
        picture.SetContent(clue);
        var note = OneLine("^tracking_keep", Small, new(0xFF9A2A2A), TextAlign.Center, bold: true);
        var paper = new Panel { Color = new(0xFFF1EEE6), Radius = 4, Shadow = 30 };
        note.Object.With(new UntakenCluesNotice { Container = paper });
        return paper.Name("find" + clue).Object.OnClick(picture.TakeAtOnce).WithChildren(
            picture.Fill(left: edge, top: edge, right: edge, bottom: edge + foot),
            note.AlongBottom(bottom: 7, height: 30, sides: edge));
    }

    /// <summary>
    /// Returns where the lower left corner of a picture belongs, seen from its place
    /// on the map: above the place, or below the place's name if there is no room.
    /// </summary>
    Vector2 CornerOfFind(Vector2 at)
    {
        const float side = 14, above = 44, below = 62, margin = 24;
        // Both from the middle of the window, once the camera has reached its target.
        var placeOnScreen = CityPosition(targetCenter, targetZoom) + at * targetZoom;
        var roomToTopRight = Object.Size / 2 - placeOnScreen;
        var hasRoomAbove = roomToTopRight.Y > above + FindHeight;
        var rightmost = roomToTopRight.X - FindWidth - margin;
        return new(MathF.Min(side, rightmost), hasRoomAbove ? above : -below - FindHeight);
    }
}

/// <summary>Other people's telephones, moving through the night.</summary>
/// <param name="routes">The way of each telephone, which runs to and fro on it.</param>
sealed class Crowd(Vector2[][] routes) : Graphic
{
    const float Pace = 26, RepaintSeconds = 0.06f;

    readonly float[] lengths = Array.ConvertAll(routes, Zhuizongmap.LengthOf);
    float sinceRepaint;

    /// <summary>Repaints only sometimes: smaller steps look the same.</summary>
    protected override void Frame()
    {
        sinceRepaint += Clock.Delta;
        if (sinceRepaint < RepaintSeconds) return;
        sinceRepaint = 0;
        Repaint();
    }

    public override void Draw(SKCanvas canvas, SKRect rect, float alpha)
    {
        for (var i = 0; i < routes.Length; i++)
        {
            var distance = (float)((Clock.Now * Pace + i * 97) % (2 * lengths[i]));
            var isReturning = distance > lengths[i];
            var fromStart = isReturning ? 2 * lengths[i] - distance : distance;
            var at = PointAt(routes[i], fromStart);
            // A canvas counts y downwards, the points of the route upwards.
            Brush.Color = new SKColor(0xFF8FD8FF).Fade(alpha * 0.22f);
            canvas.DrawCircle(at.X, -at.Y, 6, Brush);
            Brush.Color = new SKColor(0xFFD5F0FF).Fade(alpha * 0.9f);
            canvas.DrawCircle(at.X, -at.Y, 2.1f, Brush);
        }
    }

    /// <summary>Returns the point at a distance from the beginning of the way.</summary>
    static Vector2 PointAt(Vector2[] way, float distance)
    {
        for (var i = 1; i < way.Length; i++)
        {
            var step = Vector2.Distance(way[i - 1], way[i]);
            if (distance <= step && step > 0) return Vector2.Lerp(way[i - 1], way[i], distance / step);
            distance -= step;
        }
        return way[^1];
    }
}

/// <summary>The hunted telephone: a dot with rings, shown in pieces where the signal is weak.</summary>
sealed class Signal : Graphic
{
    bool weak;

    public bool IsWeak { get => weak; set => Set(ref weak, value); }

    protected override void Frame() => Repaint();

    public override void Draw(SKCanvas canvas, SKRect rect, float alpha)
    {
        DrawWaves(canvas, rect, alpha);
        if (weak) DrawPieces(canvas, rect, alpha); else DrawDot(canvas, rect, alpha);
    }

    /// <summary>Draws two rings that grow and fade, one after the other.</summary>
    static void DrawWaves(SKCanvas canvas, SKRect rect, float alpha)
    {
        Brush.Style = SKPaintStyle.Stroke;
        Brush.StrokeWidth = 3;
        for (var i = 0; i < 2; i++)
        {
            var progress = (float)((Clock.Now / 1.8 + i * 0.5) % 1);
            Brush.Color = Trail.Fade(alpha * (1 - progress));
            canvas.DrawCircle(rect.MidX, rect.MidY, 12 + 44 * progress, Brush);
        }
        Brush.Style = SKPaintStyle.Fill;
    }

    static void DrawDot(SKCanvas canvas, SKRect rect, float alpha)
    {
        Brush.Color = SKColors.White.Fade(alpha);
        canvas.DrawCircle(rect.MidX, rect.MidY, 11, Brush);
        Brush.Color = Trail.Fade(alpha);
        canvas.DrawCircle(rect.MidX, rect.MidY, 7.5f, Brush);
    }

    static void DrawPieces(SKCanvas canvas, SKRect rect, float alpha)
    {
        const int size = 7;
        var random = new Random((int)(Clock.Now * 9));      // the same pieces for a ninth of a second
        for (var i = -3; i <= 3; i++)
            for (var k = -3; k <= 3; k++)
            {
                var distance = MathF.Sqrt(i * i + k * k);
                if (random.NextSingle() * 4.2f < distance) continue;        // fewer pieces further out
                var color = random.Next(3) == 0 ? SKColors.White : Trail;
                Brush.Color = color.Fade(alpha * (0.35f + 0.65f * random.NextSingle()));
                canvas.DrawRect(rect.MidX + (i - 0.5f) * size, rect.MidY + (k - 0.5f) * size, size - 1, size - 1, Brush);
            }
    }
}
