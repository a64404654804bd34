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
        size = SizeOf(drawing);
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

    static Vector2 SizeOf(Image drawing)
    {
        if (drawing.Sprite is not { } sprite) return new(2000, 1300);       // the drawing is missing
        return new Vector2(sprite.Width, sprite.Height) / PixelsPerUnit;
    }

    /// <summary>Converts coordinates of the drawing into points relative to the middle of the city, with y upwards.</summary>
    /// <param name="way">The x and y of one point after the other, from the upper left corner.</param>
    Vector2[] PointsOf(int[] way)
    {
        var coordinates = way.Chunk(2);
        return [.. coordinates.Select(at => new Vector2(at[0] - size.X / 2, size.Y / 2 - at[1]))];
    }

    Vector2[] PointsOf(RouteLeg leg) => PointsOf(leg.Way);

    /// <summary>Places the telephone at the beginning of the route, and shows the whole city.</summary>
    void InitMap()
    {
        trail.Add(PointsOf(route.Legs[0])[0]);
        telephone.Object.Position = trail[0];
        telephone.Object.Active = !isTraced;        // if the route was followed before, the telephone isn't shown
        zoom = MinZoom;
        targetZoom = MinZoom;
        PlaceCity();
    }

    // --- camera ------------------------------------------------------------------------------------------------

    /// <summary>The zoom at which the city just fills the window.</summary>
    float MinZoom => MathF.Max(Object.Width / size.X, Object.Height / size.Y);

    /// <summary>Renders the drawing in the background, at the sizes that will be needed.</summary>
    Routine PreparePictures()
    {
        float[] neededZooms = [FollowZoom, SearchZoom];
        foreach (var neededZoom in neededZooms)
        {
            var scale = neededZoom * Stage.Current.Zoom / PixelsPerUnit;
            yield return drawing.Sprite?.PrepareInBackground(scale);
        }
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
        var share = 1 - MathF.Exp(-2.6f * Clock.Delta);     // of the remaining way, at any frame rate
        cameraCenter = Vector2.Lerp(cameraCenter, targetCenter, share);
        zoom += (targetZoom - zoom) * share;
        PlaceCity();
    }

    void PlaceCity()
    {
        city.Scale = new(zoom);
        city.Position = CityPosition(cameraCenter, zoom);
        // The marks and the telephone keep their size on the screen.
        var inverseScale = new Vector2(1 / zoom);
        foreach (var stop in stops.Children) stop.Scale = inverseScale;
        telephone.Object.Scale = inverseScale;
        var telephonePosition = city.Position + telephone.Object.Position * zoom;       // in the window
        warningPanel.Position = telephonePosition + new Vector2(0, 118);
    }

    /// <summary>
    /// Returns where in the window the city has to be, so that a point of the city is in the middle of the visible
    /// part. Near the edge of the city the point isn't quite in the middle, because the window shows nothing beyond the edge.
    /// </summary>
    Vector2 CityPosition(Vector2 point, float zoom)
    {
        var visibleMiddle = new Vector2(FilePanelWidth / 2, 0);     // to the right of the person's file
        var position = visibleMiddle - point * zoom;
        // The city is larger than the window by this margin on each side, and can be moved as far.
        var margin = Vector2.Max(Vector2.Zero, (size * zoom - Object.Size) / 2);
        return Vector2.Clamp(position, -margin, margin);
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
        sign.Object.FadeIn(0.4f);
    }

    /// <summary>Adds a mark or a picture, which keeps its size when the camera comes nearer.</summary>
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
        warningPanel.FadeIn(0.3f);
        PlaceCity();        // also places the warning above the telephone
    }

    void HideWarning()
    {
        targetZoom = FollowZoom;
        warningPanel.Active = false;
    }

    // --- the end -----------------------------------------------------------------------------------------------

    const float FindWidth = 320, FindHeight = 254;

    /// <summary>Shows the whole route, without any telephones, and the clues that are found at its end.</summary>
    void ShowWholeRoute(float fadeTime)
    {
        DrawRoute([.. trail]);
        telephone.Object.FadeTo(0, fadeTime);
        crowd.Object.FadeTo(0, fadeTime).Then(() => crowd.Object.Active = false);
        ZoomOutToRoute();
        foreach (var (clue, place) in route.Finds) ShowFind(clue, PointsOf(place)[0]);
    }

    /// <summary>Moves the camera so that the whole route is in view, with space around it for pictures of clues.</summary>
    void ZoomOutToRoute()
    {
        var lowerLeft = trail.Aggregate(Vector2.Min);
        var upperRight = trail.Aggregate(Vector2.Max);
        var routeSize = upperRight - lowerLeft;
        const float pictureSpaceX = 370, pictureSpaceY = 260;
        var freeSize = Object.Size - new Vector2(FilePanelWidth + pictureSpaceX, pictureSpaceY);
        var fittingZoom = MathF.Min(freeSize.X / routeSize.X, freeSize.Y / routeSize.Y);
        targetCenter = (lowerLeft + upperRight) / 2;
        targetZoom = Math.Clamp(fittingZoom, MinZoom, MaxOverviewZoom);
    }

    /// <summary>Hangs the picture of a clue on the map, where the player can take it.</summary>
    void ShowFind(string clue, Vector2 at)
    {
        var corner = CornerOfFind(at);
        var print = MakeFindPrint(clue);
        // A thread leads from the place to a picture above it. To a picture below, it would cross the place's name.
        var thread = new Polyline { Color = SKColors.White.WithAlpha(200), Width = 2 };
        var behindPicture = new Vector2(30, 60);
        var isAbovePlace = corner.Y > 0;
        if (isAbovePlace) thread.Points = [Vector2.Zero, behindPicture];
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
        var picture = CluePicture(StoryPicturePath(Clue.Row(clue)!.image), Framing.Cover, radius: 3);
        picture.SetClue(clue);
        var paper = new Panel { Color = new(0xFFF1EEE6), Radius = 4, Shadow = 30 }.Name("find" + clue);
        paper.Object.OnClick(picture.TakeAtOnce);
        var note = OneLine("^tracking_keep", Small, new(0xFF9A2A2A), TextAlign.Center, bold: true);
        note.Object.With(new UntakenCluesNotice { Container = paper });     // removes the note when the clue is taken
        return paper.WithChildren(
            picture.Fill(left: edge, top: edge, right: edge, bottom: edge + foot),
            note.AlongBottom(bottom: 7, height: 30, sides: edge));
    }

    /// <summary>
    /// Returns the lower left corner of a clue's picture, relative to its place on the map. The picture
    /// hangs above the place, or below the place's name if it would not fit into the window above.
    /// </summary>
    Vector2 CornerOfFind(Vector2 place)
    {
        const float gapAbove = 44, gapBelow = 62, usualX = 14, margin = 24;
        // Where the place will be when the camera has reached its target, from the middle of the window.
        var placeInWindow = CityPosition(targetCenter, targetZoom) + place * targetZoom;
        var windowCorner = Object.Size / 2;     // the upper right one
        var room = windowCorner - placeInWindow;
        var fitsAbove = room.Y > gapAbove + FindHeight;
        var y = fitsAbove ? gapAbove : -gapBelow - FindHeight;
        var maxX = room.X - FindWidth - margin;
        return new(MathF.Min(usualX, maxX), y);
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
            var walked = Clock.Now * Pace + i * 97;     // so that they don't all start at the same time
            var at = PositionAfter(walked, routes[i], lengths[i]);
            // A canvas counts y downwards, the points of the route upwards.
            Brush.Color = new SKColor(0xFF8FD8FF).Fade(alpha * 0.22f);
            canvas.DrawCircle(at.X, -at.Y, 6, Brush);
            Brush.Color = new SKColor(0xFFD5F0FF).Fade(alpha * 0.9f);
            canvas.DrawCircle(at.X, -at.Y, 2.1f, Brush);
        }
    }

    /// <summary>Returns where a telephone is that has walked to and fro on its way for some distance.</summary>
    static Vector2 PositionAfter(double walked, Vector2[] way, float length)
    {
        var distance = (float)(walked % (2 * length));      // since it was last at the beginning of the way
        var isReturning = distance > length;
        return PointAt(way, isReturning ? 2 * length - distance : distance);
    }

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

    /// <summary>Draws two rings that grow and fade, one half a period after the other.</summary>
    static void DrawWaves(SKCanvas canvas, SKRect rect, float alpha)
    {
        Brush.Style = SKPaintStyle.Stroke;
        Brush.StrokeWidth = 3;
        for (var i = 0; i < 2; i++)
        {
            const double period = 1.8;
            var progress = (float)((Clock.Now / period + i * 0.5) % 1);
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
        const int pieceSize = 7, radiusInPieces = 3;
        var random = new Random((int)(Clock.Now * 9));      // the same pieces for a ninth of a second
        for (var column = -radiusInPieces; column <= radiusInPieces; column++)
            for (var row = -radiusInPieces; row <= radiusInPieces; row++)
            {
                var distance = MathF.Sqrt(column * column + row * row);
                if (random.NextSingle() * 4.2f < distance) continue;        // fewer pieces further out
                var color = random.Next(3) == 0 ? SKColors.White : Trail;
                Brush.Color = color.Fade(alpha * (0.35f + 0.65f * random.NextSingle()));
                var left = rect.MidX + (column - 0.5f) * pieceSize;
                var top = rect.MidY + (row - 0.5f) * pieceSize;
                canvas.DrawRect(left, top, pieceSize - 1, pieceSize - 1, Brush);
            }
    }
}
