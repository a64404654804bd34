namespace Game;

/// <summary>One wire of the puzzle, with its spark, its gates and bars, and the lamp at its end.</summary>
sealed class ZhadanGroup : Component
{
    const float SparkSpeed = 330;

    static readonly SKColor dark = new(0xFF0A1116);

    static readonly SKColor[] colours =
    [
        new(0xFFFFC65A), new(0xFF6FD3FF), new(0xFF8CF0A8), new(0xFFFF9DB5), new(0xFFC9A8FF), new(0xFFFFA45C), new(0xFFB9D7DE),
    ];

    /// <summary>Dark dashes that tell some wires apart without colours: width, length and gap. 0 stands for none.</summary>
    static readonly (float Width, float Long, float Gap)[] dashPatterns =
        [default, default, (6, 12, 16), (2, 12, 0), (2, 12, 0), (6, 4, 8), (6, 12, 16)];

    readonly ZhadanDialog dialog;

    /// <summary>Where the wire begins, bends and ends.</summary>
    readonly Vector2[] corners;

    readonly ZhadanDoor[] gates;
    readonly Image lamp = Picture("Tools/Servers/lamp");
    readonly Polyline remainingWire;

    /// <summary>The light that shows the route while the pointer is over the spark.</summary>
    readonly SceneObject routeSpark = Block(SKColors.White, radius: 6);

    Coroutine? sparkRoutine;
    Coroutine? hintRoutine;

    int nextCorner = 1;     // index of the corner to which the spark runs
    bool hasArrived;        // at the lamp

    public ZhadanLeader Spark { get; }

    /// <summary>True while the spark waits for a click.</summary>
    public bool CanStart { get; private set; } = true;

    public bool IsSparkMoving => !CanStart && !hasArrived;

    /// <summary>Name of the icon on both sparks of a pair, which start together; "" for a single spark.</summary>
    public string PairIcon { get; }

    /// <summary>The other wire of the pair; null for a single one.</summary>
    public ZhadanGroup? Partner { get; set; }

    public SKColor Colour { get; }

    /// <summary>The gates, the bars, the lamp and the route's light. The dialog adds them later, above all wires.</summary>
    public SceneObject[] Parts { get; }

    /// <summary>Builds the wire, and the parts on it, which aren't its children because no other wire may cover them.</summary>
    /// <param name="number">Number of the wire in its puzzle. It decides how the wire looks.</param>
    public ZhadanGroup(ZhadanDialog dialog, LampWire wire, int number)
    {
        this.dialog = dialog;
        PairIcon = wire.Pair;
        Colour = colours[number % colours.Length];
        corners = CellCenters(wire.Way);
        remainingWire = MakeLine(Colour, 6);
        this.Name($"wire{number}").At(0, 0, 0, 0).WithChildren(
            MakeLine(dark, 18),       // separates the wire from those that it crosses
            MakeLine(Colour.Mix(dark, 0.72f), 6),
            remainingWire,
            MakeDashes(dashPatterns[number % dashPatterns.Length]));

        var openGates = CellCenters(wire.Open).Select(at => MakeGate(at, isOpen: true));
        var shutGates = CellCenters(wire.Shut).Select(at => MakeGate(at, isOpen: false));
        gates = [.. openGates, .. shutGates];
        routeSpark.Alpha = 0;
        Parts =
        [
            MakeSocket().At(corners[^1].X, corners[^1].Y, 52, 52),
            .. gates.Select(gate => gate.Object),
            .. CellCenters(wire.Bars).Select(MakeBar),
            routeSpark.At(0, 0, 12, 12),
        ];
        Spark = new ZhadanLeader(this).At(corners[0].X, corners[0].Y, ZhadanLeader.Size, ZhadanLeader.Size);
    }

    // --- parts -------------------------------------------------------------------------------------------------

    /// <param name="squares">Coordinates of the squares: x, y, x, y and so on.</param>
    static Vector2[] CellCenters(int[] squares) => [.. squares.Chunk(2).Select(at => ZhadanDialog.CellCenter(at[0], at[1]))];

    Polyline MakeLine(SKColor color, float width) => new() { Color = color, Width = width, Points = corners };

    // Bevel: without round ends.
    Polyline MakeDashes((float Width, float Long, float Gap) pattern) =>
        new() { Color = dark, Width = pattern.Width, Points = FindDashes(pattern), LineList = true, LineJoin = JoinType.Bevel };

    /// <summary>Returns where each dash along the wire begins and ends.</summary>
    List<Vector2> FindDashes((float Width, float Long, float Gap) pattern)
    {
        var ends = new List<Vector2>();
        if (pattern.Width == 0) return ends;
        foreach (var (from, to) in corners.Zip(corners.Skip(1)))
        {
            var length = Vector2.Distance(from, to);
            var direction = Vector2.Normalize(to - from);
            for (var start = 0f; start < length; start += pattern.Long + pattern.Gap)
            {
                var end = MathF.Min(length, start + pattern.Long);
                ends.Add(from + direction * start);
                ends.Add(from + direction * end);
            }
        }
        return ends;
    }

    ZhadanDoor MakeGate(Vector2 at, bool isOpen) =>
        new ZhadanDoor(IsVerticalAt(at), isOpen).At(at.X, at.Y, ZhadanDoor.Breadth, ZhadanDoor.Thickness);

    SceneObject MakeBar(Vector2 at) =>
        new ZhadanBar(IsVerticalAt(at)).At(at.X, at.Y, ZhadanBar.Breadth, ZhadanBar.Thickness);

    /// <summary>Makes the ring around the lamp at the end of the wire.</summary>
    SceneObject MakeSocket()
    {
        var ring = new Panel { Color = dark, Border = Colour, BorderWidth = 2.5f, Radius = 12, TakesPointer = false };
        return ring.Name("destination").WithChildren(lamp.Fill(left: 5, top: 4, right: 5, bottom: 5));
    }

    bool IsVerticalAt(Vector2 at)
    {
        return corners.Zip(corners.Skip(1)).Any(part => IsVerticalPart(part.First, part.Second));

        bool IsVerticalPart(Vector2 from, Vector2 to)
        {
            var isBetween = (from.Y - at.Y) * (to.Y - at.Y) <= 0;
            return from.X == at.X && to.X == at.X && isBetween;
        }
    }

    // --- the spark ---------------------------------------------------------------------------------------------

    public void Click() => dialog.Start(this);

    /// <summary>Starts the spark, or lets it continue from where it has stopped.</summary>
    public void StartSpark()
    {
        CanStart = false;
        ShowRoute(on: false);
        Spark.ShowRunning();
        sparkRoutine = Run(MoveSpark());
    }

    Routine MoveSpark()
    {
        while (nextCorner < corners.Length)
        {
            var to = corners[nextCorner];
            var time = Vector2.Distance(Spark.Object.Position, to) / SparkSpeed;
            yield return Spark.Object.MoveTo(to.X, to.Y, time).With(Eases.Linear);
            nextCorner++;
        }
        hasArrived = true;
        remainingWire.Points = [];
        lamp.Source = "Tools/Servers/lamp-lit";
        Spark.ShowArrived();
        dialog.FinishSpark();
    }

    /// <summary>Removes the part of the coloured line that the spark has passed.</summary>
    protected override void Frame()
    {
        if (IsSparkMoving) remainingWire.Points = RouteLeft;
    }

    /// <summary>The way from the spark to its lamp.</summary>
    Vector2[] RouteLeft => [Spark.Object.Position, .. corners[nextCorner..]];

    /// <summary>Shows the spark's route by a light that runs ahead, while the pointer is over the spark.</summary>
    public void ShowRoute(bool on)
    {
        hintRoutine?.Stop();
        routeSpark.KillTweens();
        routeSpark.Alpha = 0;
        if (on) hintRoutine = Run(LoopRouteSpark());
    }

    Routine LoopRouteSpark()
    {
        var way = RouteLeft;
        var length = way.Zip(way.Skip(1), Vector2.Distance).Sum();
        var time = length / (3 * SparkSpeed);
        while (true)
        {
            routeSpark.Position = way[0];
            routeSpark.Alpha = 1;
            yield return routeSpark.PathTo(way[1..], time, straight: true).With(Eases.Linear);
            yield return routeSpark.FadeTo(0, 0.2f);
            yield return 0.3f;
        }
    }

    /// <summary>Called when the spark touches something: a bar stops it, another spark or a shut gate fails the puzzle.</summary>
    public void OnSparkTouched(SceneObject other)
    {
        if (!IsSparkMoving || dialog.IsOver) return;
        if (other.Get<ZhadanBar>() is { } bar)
        {
            bar.Lift();
            WaitForClick();     // then the spark runs on
        }
        else if (other.Get<ZhadanLeader>() is { } otherSpark)
        {
            StopSpark();
            dialog.Fail(Spark, otherSpark);
        }
        else if (other.Get<ZhadanDoor>() is { } gate && gates.Contains(gate))       // gates of other wires don't matter
        {
            if (gate.TryPass()) return;
            StopSpark();
            dialog.Fail(Spark);
        }
    }

    /// <summary>Stops the spark until the next click.</summary>
    void WaitForClick()
    {
        StopSpark();
        CanStart = true;
        Spark.ShowReady();
    }

    /// <summary>Stops the spark for good, where it is.</summary>
    void StopSpark()
    {
        sparkRoutine?.Stop();
        Spark.Object.KillTweens();
    }

    /// <summary>Opens the wire's shut gates and shuts the open ones.</summary>
    public void SwitchGates()
    {
        foreach (var gate in gates) gate.Switch();
    }

    // Old names.
    public ZhadanLeader leader => Spark;
    public ZhadanGroup? sameTeam => Partner;
    public bool isCanClick => CanStart;
}
