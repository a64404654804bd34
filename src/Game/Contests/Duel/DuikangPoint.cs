using System.Numerics;
using Engine;
using SkiaSharp;

namespace Game;

/// <summary>A point of the network. Van sends calls from it to the next city until the player takes it over.</summary>
sealed class DuikangPoint : Component
{
    const float TravelSeconds = 5;
    const int CurveSteps = 12;

    readonly RedPoint button = new();

    /// <summary>The old computer in its lighthouse. It is visible only if this point leads there, once the player has taken it.</summary>
    readonly SceneObject oldComputer = new("btnPoint");
    readonly SceneObject calls = new("stream");
    DuikangDialog board = null!;
    Vector2[] callPath = [];
    int index;

    /// <summary>True once the player has taken over the point.</summary>
    public bool isblue => IsTaken;
    bool IsTaken => button.IsTaken;

    /// <summary>Shows the point on the map.</summary>
    /// <param name="isNew">True if the point is revealed during the duel.</param>
    public void Reveal(bool isNew)
    {
        Object.Active = true;
        button.IsNew = isNew;
    }

    /// <param name="place">Place on the map, from its upper left corner.</param>
    public static DuikangPoint Make(DuikangDialog board, int id, Vector2 place, string city)
    {
        var cityPlace = Country.Land.Cities[city];
        var point = new DuikangPoint { board = board, index = id };
        point.callPath = point.CurveTo(RelativeToPoint(cityPlace.X, cityPlace.Y));
        point.button.Taken += point.Setblue;
        var enter = Label("^duel_enter", Theme.Title, DuikangDialog.Bright, TextAlign.Center, bold: true, wrap: false);
        (enter.Style, enter.TakesPointer) = (enter.Style with { Shadow = SKColors.Black }, true);
        // Each point has a picture of the old computer in the lighthouse, but only the point that leads there shows it.
        point.oldComputer.WithChildren(
            Picture("Duikang/found").Fill(),
            enter.Name("enter").At(0, -84, 132, 40).Hide()).Hide();
        var lighthouse = RelativeToPoint(DuikangDialog.OldLighthouse.X, DuikangDialog.OldLighthouse.Y);
        point.Name($"point{id}").FromTopLeft(place.X, place.Y, 0, 0).Hide();
        return point.WithChildren(
            new Polyline { Points = [default, .. point.callPath], Width = 1.5f, Color = DuikangDialog.Brand.Soft.WithAlpha(70) },
            point.calls,
            point.button.At(0, 0, RedPoint.Size, RedPoint.Size),
            point.oldComputer.At(lighthouse.X, lighthouse.Y, 132, 132));

        // Position of a place on the map, seen from this point. Places on the map count downwards, positions upwards.
        Vector2 RelativeToPoint(float mapX, float mapY) => new(mapX - place.X, place.Y - mapY);
    }

    /// <summary>Returns a curved path from this point, as calls never take the direct way: a quadratic Bézier curve.</summary>
    Vector2[] CurveTo(Vector2 end)
    {
        var bend = end * 0.5f + new Vector2(-end.Y, end.X) * (index % 2 == 0 ? 0.3f : -0.3f);
        return [.. Enumerable.Range(1, CurveSteps).Select(i => i / (float)CurveSteps).Select(t => 2 * t * (1 - t) * bend + t * t * end)];
    }

    protected override void Started()
    {
        button.Object.Scale = new(0.2f);
        button.Object.ScaleTo(1, 0.3f);
        Run(SendCalls());
    }

    /// <summary>Sends one call after the other. The last one stays visible where it has arrived.</summary>
    Routine SendCalls()
    {
        SceneObject? arrived = null;
        while (true)
        {
            yield return Random.Shared.Next(3);
            yield return Until(() => board.IsUnderWay);
            SceneObject ball = Kit.Block(IsTaken ? DuikangDialog.Bright : DuikangDialog.Red, 5).At(0, 0, 10, 10);
            calls.Add(ball);
            ball.ToBack();
            yield return ball.PathTo(callPath, TravelSeconds);
            arrived?.Destroy();
            arrived = ball;
        }
    }

    /// <summary>Takes over the point for the player.</summary>
    public void Setblue()
    {
        if (IsTaken) return;
        button.IsTaken = true;
        gameManager.soundManager.PlaySound(Sounds.LockClicks);
        board.Check(index);
    }

    /// <summary>Disables and dims the point, because the duel is over.</summary>
    public void Lock()
    {
        button.Lock();
        Object.FadeTo(0.35f, 0.6f);
    }

    /// <summary>Despite its name: shows the old computer and the line that leads to it from this point. It stays dim until <see cref="CanClick"/>, but takes clicks at once, because they also hurry Vididu's typing.</summary>
    public void ShowVanSql(Action clicked)
    {
        Object.ToFront();
        Object.KillTweens();
        Object.Alpha = 1;
        Object.Add(new Polyline { Points = [default, .. CurveTo(oldComputer.Position)], Width = 3, Color = DuikangDialog.Bright.WithAlpha(150) });
        oldComputer.ToFront();
        button.Object.TakesPointer = false;       // it may overlap the old computer
        oldComputer.Active = true;
        oldComputer.Alpha = 0.6f;
        oldComputer.Scale = new(0.4f);
        oldComputer.ScaleTo(1, 0.3f);
        oldComputer.OnClick(clicked);
    }

    /// <summary>Despite its name: lights up the old computer, which the player can enter now.</summary>
    public void CanClick()
    {
        oldComputer.Alpha = 1;
        oldComputer.ScaleTo(1.2f, 0.6f).Loop(backAndForth: true);
        oldComputer.Find("enter")!.Active = true;
    }
}
