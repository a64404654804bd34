using System.Numerics;
using Engine;
using SkiaSharp;

namespace Game;

/// <summary>A point of the network. Van sends calls from it to the next city until the player takes it over.</summary>
sealed class DuikangPoint : Component
{
    const float TravelSeconds = 5;
    const int CurveSteps = 12;

    readonly RedPoint redpoint = new();
    readonly SceneObject btnPoint = new("btnPoint"), calls = new("stream");
    DuikangDialog duikangDialog = null!;
    Vector2[] points = [];
    int pointid;

    /// <summary>True once the player has taken over the point.</summary>
    public bool isblue { get; private set; }

    /// <summary>Shows the point on the map.</summary>
    /// <param name="isNew">True if the point is revealed during the duel.</param>
    public void Reveal(bool isNew)
    {
        Object.Active = true;
        redpoint.IsNew = isNew;
    }

    /// <param name="place">Place on the map, from its upper left corner.</param>
    public static DuikangPoint Make(DuikangDialog board, int id, Vector2 place, string city)
    {
        var cityPlace = Country.Land.Cities[city];
        var point = new DuikangPoint { duikangDialog = board, pointid = id };
        point.points = point.CurveTo(new(cityPlace.X - place.X, place.Y - cityPlace.Y));        // places on the map count downwards, positions upwards
        point.redpoint.Taken += point.Setblue;
        var enter = Label("^duel_enter", Theme.Title, DuikangDialog.Bright, TextAlign.Center, bold: true, wrap: false);
        (enter.Style, enter.TakesPointer) = (enter.Style with { Shadow = SKColors.Black }, true);
        point.btnPoint.WithChildren(Picture("Duikang/found").Fill(), enter.Name("enter").At(0, -84, 132, 40).Hide()).Hide();
        point.Name($"point{id}").Pin(0, 1).At(place.X, -place.Y, 0, 0).Hide();
        return point.WithChildren(
            new Polyline { Points = [default, .. point.points], Width = 1.5f, Color = DuikangDialog.Brand.Soft.WithAlpha(70) },
            point.calls,
            point.redpoint.At(0, 0, RedPoint.Size, RedPoint.Size),
            point.btnPoint.At(DuikangDialog.OldLighthouse.X - place.X, place.Y - DuikangDialog.OldLighthouse.Y, 132, 132));
    }

    /// <summary>Returns a curved path from this point, as calls never take the direct way: a quadratic Bézier curve.</summary>
    Vector2[] CurveTo(Vector2 end)
    {
        var bend = end * 0.5f + new Vector2(-end.Y, end.X) * (pointid % 2 == 0 ? 0.3f : -0.3f);
        return [.. Enumerable.Range(1, CurveSteps).Select(i => i / (float)CurveSteps).Select(t => 2 * t * (1 - t) * bend + t * t * end)];
    }

    protected override void Started()
    {
        redpoint.Object.Scale = new(0.2f);
        redpoint.Object.ScaleTo(1, 0.3f);
        Run(SendCalls());
    }

    /// <summary>Sends one call after the other. The last one stays visible where it has arrived.</summary>
    Routine SendCalls()
    {
        SceneObject? arrived = null;
        while (true)
        {
            yield return Random.Shared.Next(3);
            yield return Until(() => duikangDialog.IsUnderWay);
            SceneObject ball = Kit.Block(isblue ? DuikangDialog.Bright : DuikangDialog.Red, 5).At(0, 0, 10, 10);
            calls.Add(ball);
            ball.ToBack();
            yield return ball.PathTo(points, TravelSeconds);
            arrived?.Destroy();
            arrived = ball;
        }
    }

    /// <summary>Takes over the point for the player.</summary>
    public void Setblue()
    {
        if (isblue) return;
        isblue = true;
        redpoint.isblue = true;
        gameManager.soundManager.PlaySound(Sounds.LockClicks);
        duikangDialog.Check(pointid);
    }

    /// <summary>Disables and dims the point, because the duel is over.</summary>
    public void Lock()
    {
        redpoint.Lock();
        Object.FadeTo(0.35f, 0.6f);
    }

    /// <summary>Connects the point with the old computer, which stays dim until <see cref="CanClick"/>.</summary>
    public void ShowVanSql(Action clicked)
    {
        Object.ToFront();
        Object.KillTweens();
        Object.Alpha = 1;
        Object.Add(new Polyline { Points = [default, .. CurveTo(btnPoint.Position)], Width = 3, Color = DuikangDialog.Bright.WithAlpha(150) });
        btnPoint.ToFront();
        redpoint.Object.TakesPointer = false;       // it may overlap the old computer
        btnPoint.Active = true;
        btnPoint.Alpha = 0.6f;
        btnPoint.Scale = new(0.4f);
        btnPoint.ScaleTo(1, 0.3f);
        btnPoint.OnClick(clicked);
    }

    /// <summary>Despite its name: lights up the old computer, which the player can enter now.</summary>
    public void CanClick()
    {
        btnPoint.Alpha = 1;
        btnPoint.ScaleTo(1.2f, 0.6f).Loop(backAndForth: true);
        btnPoint.Find("enter")!.Active = true;
    }
}
