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

    SceneObject city = null!, stops = null!, warningPanel = null!;
    Image drawing = null!;
    Polyline line = null!, glow = null!;
    Crowd crowd = null!;
    Signal telephone = null!;
    Vector2 size, cameraCenter, targetCenter;
    float zoom, targetZoom;

    public static Zhuizongmap Make(ZhuizongDialog dialog, TrackedRow target, Route route, bool isTraced)
    {
        var map = new Zhuizongmap { zhuizongDialog = dialog, target = target, route = route, isTraced = isTraced, places = target.searchcontent.Split(';') };
        var drawing = map.drawing = Picture("Tools/" + route.Map, Framing.Stretch);
        map.size = drawing.Sprite is { } sprite ? new Vector2(sprite.Width, sprite.Height) / PixelsPerUnit : new(2000, 1300);
        map.crowd = new Crowd { Routes = [.. route.Crowd.Select(map.PointsOf)] };
        map.line = new Polyline { Color = Trail, Width = 5 };
        map.glow = new Polyline { Color = Trail.WithAlpha(70), Width = 16 };
        map.stops = Group("stops");
        map.telephone = new Signal();
        map.city = Group("city",
            drawing.Fill(),
            map.crowd.Fill(),
            map.glow,
            map.line,
            map.stops,
            map.telephone.At(0, 0, 120, 120)).At(0, 0, map.size.X, map.size.Y);
        map.warningPanel = map.Warning();
        map.Object.ClipRadius = 0;
        return map.WithChildren(map.city, map.warningPanel);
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
        cameraCenter = targetCenter = default;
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
        (targetCenter, targetZoom) = (telephone.Object.Position, FollowZoom);
        yield return 1;
    }

    /// <summary>Moves the camera smoothly towards its target.</summary>
    protected override void Frame()
    {
        if (Vector2.DistanceSquared(cameraCenter, targetCenter) < 0.05f && MathF.Abs(zoom - targetZoom) < 0.0005f) return;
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
        telephone.Object.Position = targetCenter = at;
        line.Points = glow.Points = [.. trail, at];
    }

    /// <summary>Draws the signal in pieces while it is weak, as on the water.</summary>
    void SetWeakSignal(bool weak) => telephone.IsWeak = weak;

    /// <summary>Marks a place that the telephone has reached, with its name.</summary>
    void ShowStop(string place, Vector2 at)
    {
        var words = OneLine(place, Small, Brand.Ink, bold: true);
        var width = TextLayout.MeasureWidth(words.Content, words.Style) + 30;
        var dot = new Panel { Color = Trail, Border = SKColors.White, BorderWidth = 3, Radius = 9, TakesPointer = false };
        var sign = new Panel { Color = Brand.Ground.WithAlpha(232), Border = Trail, Radius = 16, TakesPointer = false }.WithChildren(words.Fill(left: 15, right: 8));
        var stop = Group("stop",
            dot.At(0, 0, 18, 18),
            sign.FromTop(18, width, 34)).At(at.X, at.Y, 0, 0);
        stop.Scale = new(1 / zoom);
        stops.Add(stop);
        sign.Object.Alpha = 0;
        sign.Object.FadeTo(1, 0.4f);
    }

    // --- lost signal -------------------------------------------------------------------------------------------

    SceneObject Warning()
    {
        var button = MainButton("^tracking_look", OpenRadar, "search", Brand with { Accent = Trail, OnAccent = SKColors.White }).Name("btn_question");
        return new Panel { Color = Brand.Ground.WithAlpha(236), Border = Trail, BorderWidth = 2, Radius = 14, Shadow = 26 }.Name("warningPanel").WithChildren(
            OneLine("^tracking_lost", Body, Brand.Ink, TextAlign.Center, bold: true).AlongTop(top: 14, height: 34, sides: 14),
            button.FromBottom(14, 272, 50)).At(0, 0, 470, 126).Hide();
    }

    void ShowWarning()
    {
        telephone.IsLost = true;
        targetZoom = SearchZoom;
        warningPanel.Active = true;
        warningPanel.Alpha = 0;
        warningPanel.FadeTo(1, 0.3f);
        PlaceCity();        // also places the warning above the telephone
    }

    void HideWarning()
    {
        telephone.IsLost = false;
        targetZoom = FollowZoom;
        warningPanel.Active = false;
    }

    // --- the end -----------------------------------------------------------------------------------------------

    /// <summary>Zooms out to the whole route, and shows the clues that are found at its end.</summary>
    void ShowWholeRoute(float time)
    {
        line.Points = glow.Points = [.. trail];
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

    /// <summary>Hangs the picture of a clue on the map, where the player can take it.</summary>
    void ShowFind(string clue, Vector2 at)
    {
        const float width = 320, height = 254, foot = 34;
        var picture = CluePicture(StoryPicturePath(Clue.Row(clue)!.image), Framing.Cover, 3);
        picture.SetContent(clue);
        var print = new Panel { Color = new(0xFFF1EEE6), Radius = 4, Shadow = 30 }.WithChildren(picture.Fill(left: 10, top: 10, right: 10, bottom: 10 + foot)).Name("find" + clue);
        var keep = OneLine("^tracking_keep", Small, new(0xFF9A2A2A), TextAlign.Center, bold: true).AlongBottom(bottom: 7, height: 30, sides: 10);
        print.Object.OnClick(picture.TakeAtOnce).Add(keep.Object.With(new UntakenCluesNotice { Container = print }));
        var corner = CornerOfFind(at, width, height);
        var hangsAbove = corner.Y > 0;
        var thread = new Polyline { Color = SKColors.White.WithAlpha(200), Width = 2 };
        // From the place to the picture. Below, it would cross the place's name.
        if (hangsAbove) thread.Points = [default, new(30, 60)];
        var find = Group("find", thread, print.FromBottomLeft(corner.X, corner.Y, width, height)).At(at.X, at.Y, 0, 0);
        find.Scale = new(1 / zoom);
        stops.Add(find);
        print.Object.Scale = default;
        print.Object.ScaleTo(1, 0.5f).After(0.8f).With(Eases.OutBack);
        Delay(0.8f, () => gameManager.soundManager.PlaySound(Sounds.CardDropped));
    }

    /// <summary>
    /// Returns where the lower left corner of a picture belongs, seen from its place
    /// on the map: above the place, or below the place's name if there is no room.
    /// </summary>
    Vector2 CornerOfFind(Vector2 at, float width, float height)
    {
        const float side = 14, above = 44, below = 62, margin = 24;
        // Both from the middle of the window, once the camera has reached its target.
        var placeOnScreen = CityPosition(targetCenter, targetZoom) + at * targetZoom;
        var roomToTopRight = Object.Size / 2 - placeOnScreen;
        var hasRoomAbove = roomToTopRight.Y > above + height;
        var rightmost = roomToTopRight.X - width - margin;
        return new(MathF.Min(side, rightmost), hasRoomAbove ? above : -below - height);
    }
}

/// <summary>Other people's telephones, moving through the night.</summary>
sealed class Crowd : Graphic
{
    const float Pace = 26;

    public required Vector2[][] Routes { get; init; }

    float[] lengths = [];
    float sinceRepaint;

    protected override void Created() => lengths = [.. Routes.Select(way => way.Zip(way.Skip(1), Vector2.Distance).Sum())];

    // Repaints only every 0.06 seconds: smaller steps look the same.
    protected override void Frame()
    {
        sinceRepaint += Clock.Delta;
        if (sinceRepaint < 0.06f) return;
        sinceRepaint = 0;
        Repaint();
    }

    public override void Draw(SKCanvas canvas, SKRect rect, float alpha)
    {
        for (var i = 0; i < Routes.Length; i++)
        {
            // each dot runs to and fro
            var distance = (float)((Clock.Now * Pace + i * 97) % (2 * lengths[i]));
            var isReturning = distance > lengths[i];
            var fromStart = isReturning ? 2 * lengths[i] - distance : distance;
            var at = PointAt(Routes[i], fromStart);
            // a canvas counts y downwards, the points of the route upwards
            Brush.Color = new SKColor(0xFF8FD8FF).Fade(alpha * 0.22f);
            canvas.DrawCircle(at.X, -at.Y, 6, Brush);
            Brush.Color = new SKColor(0xFFD5F0FF).Fade(alpha * 0.9f);
            canvas.DrawCircle(at.X, -at.Y, 2.1f, Brush);
        }
    }

    static Vector2 PointAt(Vector2[] way, float far)
    {
        for (var i = 1; i < way.Length; i++)
        {
            var step = Vector2.Distance(way[i - 1], way[i]);
            if (far <= step && step > 0) return Vector2.Lerp(way[i - 1], way[i], far / step);
            far -= step;
        }
        return way[^1];
    }
}

/// <summary>The hunted telephone: a dot with rings, shown in pieces where the signal is weak.</summary>
sealed class Signal : Graphic
{
    bool weak, lost;

    public bool IsWeak { get => weak; set => Set(ref weak, value); }
    public bool IsLost { get => lost; set => Set(ref lost, value); }

    protected override void Frame() => Repaint();

    public override void Draw(SKCanvas canvas, SKRect rect, float alpha)
    {
        var (x, y) = (rect.MidX, rect.MidY);
        Brush.Style = SKPaintStyle.Stroke;
        for (var i = 0; i < 2; i++)
        {
            var wave = (float)((Clock.Now / 1.8 + i * 0.5) % 1);
            Brush.StrokeWidth = 3;
            Brush.Color = ZhuizongDialog.Trail.Fade(alpha * (1 - wave));
            canvas.DrawCircle(x, y, 12 + 44 * wave, Brush);
        }
        Brush.Style = SKPaintStyle.Fill;
        if (weak) { DrawPieces(canvas, x, y, alpha); return; }
        Brush.Color = SKColors.White.Fade(alpha);
        canvas.DrawCircle(x, y, 11, Brush);
        Brush.Color = ZhuizongDialog.Trail.Fade(alpha);
        canvas.DrawCircle(x, y, 7.5f, Brush);
    }

    static void DrawPieces(SKCanvas canvas, float x, float y, float alpha)
    {
        const int size = 7;
        var random = new Random((int)(Clock.Now * 9));      // the same pieces for a ninth of a second
        for (var i = -3; i <= 3; i++)
            for (var k = -3; k <= 3; k++)
            {
                var distance = MathF.Sqrt(i * i + k * k);
                if (random.NextSingle() * 4.2f < distance) continue;        // fewer pieces further out
                Brush.Color = (random.Next(3) == 0 ? SKColors.White : ZhuizongDialog.Trail).Fade(alpha * (0.35f + 0.65f * random.NextSingle()));
                canvas.DrawRect(x + (i - 0.5f) * size, y + (k - 0.5f) * size, size - 1, size - 1, Brush);
            }
    }
}
