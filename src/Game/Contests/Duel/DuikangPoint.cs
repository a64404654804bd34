namespace Game;

/// <summary>A point of the network. Van sends calls from it to the next city until the player takes it over.</summary>
sealed class DuikangPoint : Component
{
    const float TravelSeconds = 5;
    const int CurveSteps = 12;

    readonly DuikangDialog board;
    readonly int index;
    readonly Vector2 place;
    readonly RedPoint button = new();

    /// <summary>The old computer in its lighthouse. Each point has one, but only the point that leads there shows it.</summary>
    readonly SceneObject oldComputer = new("btnPoint");

    readonly SceneObject calls = new("stream");

    /// <summary>The way of the calls to the next city.</summary>
    readonly Vector2[] callPath;

    /// <param name="place">Place on the map, from its upper left corner.</param>
    public DuikangPoint(DuikangDialog board, int index, Vector2 place, string city)
    {
        this.board = board;
        this.index = index;
        this.place = place;
        var cityPlace = Country.Land.Cities[city];
        callPath = CurveTo(FromHere(cityPlace.X, cityPlace.Y));
        button.Taken += Setblue;
        BuildOldComputer();

        var wire = MakeWire(callPath, 1.5f, DuikangDialog.Brand.Soft.WithAlpha(70));
        var lighthouse = FromHere(DuikangDialog.OldLighthouse.X, DuikangDialog.OldLighthouse.Y);
        this.Name($"point{index}").WithChildren(
            wire,
            calls,
            button.At(0, 0, RedPoint.Size, RedPoint.Size),
            oldComputer.At(lighthouse.X, lighthouse.Y, 132, 132).Hide());
    }

    void BuildOldComputer()
    {
        var enterLabel = OneLine("^duel_enter", Theme.Title, DuikangDialog.Bright, TextAlign.Center, bold: true);
        enterLabel.Style = enterLabel.Style with { Shadow = SKColors.Black };
        enterLabel.TakesPointer = true;
        oldComputer.WithChildren(
            Picture("Duikang/found").Fill(),
            enterLabel.Name("enter").At(0, -84, 132, 40).Hide());
    }

    /// <summary>Converts a place on the map, where y counts downwards, to a position seen from this point.</summary>
    Vector2 FromHere(float mapX, float mapY) => new(mapX - place.X, place.Y - mapY);

    /// <summary>Returns a curved path from this point, as calls never take the direct way: a quadratic Bézier curve.</summary>
    Vector2[] CurveTo(Vector2 end)
    {
        var bendsLeft = index % 2 == 0;
        var sideways = new Vector2(-end.Y, end.X) * (bendsLeft ? 0.3f : -0.3f);
        var bend = end * 0.5f + sideways;
        var path = new Vector2[CurveSteps];
        for (var i = 0; i < CurveSteps; i++)
        {
            var t = (i + 1) / (float)CurveSteps;
            path[i] = 2 * t * (1 - t) * bend + t * t * end;
        }
        return path;
    }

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

    static Polyline MakeWire(Vector2[] path, float width, SKColor color) =>
        new() { Points = [default, .. path], Width = width, Color = color };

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
            yield return RandomSource.Shared.Next(3);
            yield return Until(() => board.IsUnderWay);
            var color = IsTaken ? DuikangDialog.Bright : DuikangDialog.Red;
            SceneObject ball = Block(color, radius: 5);
            calls.Add(ball.At(0, 0, 10, 10));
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

    /// <summary>
    /// Despite its name: shows the old computer and the line that leads to it from this point. It stays dim until
    /// <see cref="CanClick"/>, but takes clicks at once, because they also hurry Vididu's typing.
    /// </summary>
    public void ShowVanSql(Action clicked)
    {
        var wire = MakeWire(CurveTo(oldComputer.Position), 3, DuikangDialog.Bright.WithAlpha(150));
        Object.ToFront();
        Object.KillTweens();
        Object.Alpha = 1;
        Object.Add(wire);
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
