using System.Numerics;
using Data;
using Engine;
using SkiaSharp;

namespace Game;

/// <summary>One wire of the puzzle, with its spark, its gates and bars, and the lamp at its end.</summary>
sealed class ZhadanGroup : Component
{
    /// <summary>Speed of a spark in units per second.</summary>
    const float moveSpeed = 330;

    static readonly SKColor dark = new(0xFF0A1116);
    static readonly SKColor[] colours = [new(0xFFFFC65A), new(0xFF6FD3FF), new(0xFF8CF0A8), new(0xFFFF9DB5), new(0xFFC9A8FF), new(0xFFFFA45C), new(0xFFB9D7DE)];

    /// <summary>
    /// Dark dashes on some wires, so that they can be told apart without seeing
    /// their colours: width, length and gap. A wire with a width of 0 has none.
    /// </summary>
    static readonly (float Width, float Long, float Gap)[] dashPatterns = [default, default, (6, 12, 16), (2, 12, 0), (2, 12, 0), (6, 4, 8), (6, 12, 16)];

    readonly Image lamp = Picture("Tools/Servers/lamp");
    readonly Polyline remainingWire = new() { Width = 6 };
    readonly Panel routeSpark = Block(SKColors.White, 6);
    ZhadanDialog dialog = null!;
    Vector2[] corners = [];
    Coroutine? sparkRoutine, hintRoutine;

    /// <summary>Index of the corner to which the spark runs.</summary>
    int nextCorner = 1;

    /// <summary>True once the spark is in its lamp.</summary>
    bool hasArrived;

    /// <summary>The spark.</summary>
    public ZhadanLeader leader { get; private set; } = null!;

    /// <summary>True while the spark waits for a click.</summary>
    public bool isCanClick { get; private set; } = true;

    public bool IsSparkMoving => !isCanClick && !hasArrived;

    /// <summary>Name of the icon on both sparks of a pair, which start together; "" for a single spark.</summary>
    public string PairIcon { get; private init; } = "";

    /// <summary>The other wire of the pair; null for a single one.</summary>
    public ZhadanGroup? sameTeam { get; set; }
    public SKColor Colour { get; private init; }
    ZhadanDoor[] gates = [];

    /// <summary>The objects that are drawn above all wires: gates, bars, the lamp and the light that shows the route.</summary>
    public IEnumerable<SceneObject> Parts { get; private set; } = [];

    public static ZhadanGroup Make(ZhadanDialog dialog, LampWire wire, int number)
    {
        var group = new ZhadanGroup
        {
            dialog = dialog,
            PairIcon = wire.Pair,
            Colour = colours[number % colours.Length],
            corners = CellCenters(wire.Way),
        }.Name($"wire{number}");
        var way = group.corners;
        (group.remainingWire.Color, group.remainingWire.Points) = (group.Colour, way);
        // A dark edge separates the wire from those that it crosses.
        group.WithChildren(
            Line(dark, 18),
            Line(group.Colour.Mix(dark, 0.72f), 6),
            group.remainingWire,
            MakeDashes(way, dashPatterns[number % dashPatterns.Length]));

        group.gates = [.. MakeGates(wire.Open, isOpen: true), .. MakeGates(wire.Shut, isOpen: false)];
        var bars = CellCenters(wire.Bars).Select(at => ZhadanBar.Make(at, group.IsVerticalAt(at)).Object);
        var socket = new Panel { Color = dark, Border = group.Colour, BorderWidth = 2.5f, Radius = 12, TakesPointer = false }.Name("destination").WithChildren(group.lamp.Fill(left: 5, top: 4, right: 5, bottom: 5));
        group.routeSpark.Object.Alpha = 0;
        // The parts and the leader aren't children: the dialog adds them above all wires.
        group.Parts = [socket.At(way[^1].X, way[^1].Y, 52, 52), .. group.gates.Select(gate => gate.Object), .. bars, group.routeSpark.At(0, 0, 12, 12).Object];
        group.leader = ZhadanLeader.Make(group, way[0]);
        return group.At(0, 0, 0, 0);

        Polyline Line(SKColor color, float width) => new() { Color = color, Width = width, Points = way };
        IEnumerable<ZhadanDoor> MakeGates(int[] squares, bool isOpen) =>
            CellCenters(squares).Select(at => ZhadanDoor.Make(at, group.IsVerticalAt(at), isOpen));
    }

    static Polyline MakeDashes(Vector2[] way, (float Width, float Long, float Gap) pattern)
    {
        var pieces = new List<Vector2>();
        var hasDashes = pattern.Width > 0;
        var parts = hasDashes ? way.Zip(way.Skip(1)) : [];
        foreach (var (from, to) in parts)
        {
            var (length, direction) = (Vector2.Distance(from, to), Vector2.Normalize(to - from));
            for (var start = 0f; start < length; start += pattern.Long + pattern.Gap)
            {
                var end = MathF.Min(length, start + pattern.Long);
                pieces.AddRange([from + direction * start, from + direction * end]);
            }
        }
        // Bevel: without round ends.
        return new() { Color = dark, Width = pattern.Width, Points = pieces, LineList = true, LineJoin = JoinType.Bevel };
    }

    /// <param name="squares">Coordinates of the squares: x, y, x, y and so on.</param>
    static Vector2[] CellCenters(int[] squares) => [.. squares.Chunk(2).Select(at => ZhadanDialog.CellCenter(at[0], at[1]))];

    /// <summary>True if the wire is vertical at this point.</summary>
    bool IsVerticalAt(Vector2 at)
    {
        return corners.Zip(corners.Skip(1)).Any(part => IsVerticalPart(part.First, part.Second));

        bool IsVerticalPart(Vector2 from, Vector2 to)
        {
            var isBetween = (from.Y - at.Y) * (to.Y - at.Y) <= 0;
            return from.X == at.X && to.X == at.X && isBetween;
        }
    }

    public void Click() => dialog.Start(this);

    /// <summary>Starts the spark, or lets it continue from where it has stopped.</summary>
    public void StartSpark()
    {
        isCanClick = false;
        ShowRoute(on: false);
        leader.ShowRunning();
        sparkRoutine = Run(MoveSpark());
    }

    Routine MoveSpark()
    {
        while (nextCorner < corners.Length)
        {
            var (from, to) = (leader.Object.Position, corners[nextCorner]);
            yield return leader.Object.MoveTo(to.X, to.Y, Vector2.Distance(from, to) / moveSpeed).With(Eases.Linear);
            nextCorner++;
        }
        hasArrived = true;
        remainingWire.Points = [];
        lamp.Source = "Tools/Servers/lamp-lit";
        leader.ShowArrived();
        dialog.MoveEnd();
    }

    /// <summary>Shows the spark's route by a light that runs ahead, while the pointer is over the spark.</summary>
    public void ShowRoute(bool on)
    {
        hintRoutine?.Stop();
        routeSpark.Object.KillTweens();
        routeSpark.Object.Alpha = 0;
        if (on) hintRoutine = Run(LoopRouteSpark());
    }

    Routine LoopRouteSpark()
    {
        Vector2[] way = [leader.Object.Position, .. corners[nextCorner..]];
        var time = way.Zip(way.Skip(1), Vector2.Distance).Sum() / (3 * moveSpeed);
        while (true)
        {
            (routeSpark.Object.Position, routeSpark.Object.Alpha) = (way[0], 1);
            yield return routeSpark.Object.PathTo(way[1..], time, straight: true).With(Eases.Linear);
            yield return routeSpark.Object.FadeTo(0, 0.2f);
            yield return 0.3f;
        }
    }

    /// <summary>Removes the part of the coloured line that the spark has passed.</summary>
    protected override void Frame()
    {
        if (IsSparkMoving) remainingWire.Points = [leader.Object.Position, .. corners[nextCorner..]];
    }

    /// <summary>Stops the spark for good, where it is.</summary>
    void StopSpark()
    {
        sparkRoutine?.Stop();
        leader.Object.KillTweens();
    }

    /// <summary>Stops the spark until the next click.</summary>
    void WaitForClick()
    {
        StopSpark();
        isCanClick = true;
        leader.ShowReady();
    }

    /// <summary>Opens the wire's shut gates and shuts the open ones.</summary>
    public void SwitchGates()
    {
        foreach (var gate in gates) gate.Switch();
    }

    /// <summary>
    /// Called when the spark touches another object: a bar stops it, another spark or a shut gate fails the puzzle.
    /// </summary>
    public void Touch(SceneObject other)
    {
        if (!IsSparkMoving || dialog.isGameOver) return;
        if (other.Get<ZhadanBar>() is { } bar)
        {
            bar.Lift();
            WaitForClick();     // then the spark runs on
        }
        else if (other.Get<ZhadanLeader>() is { } another)
        {
            StopSpark();
            dialog.Fail(leader, another);
        }
        else if (other.Get<ZhadanDoor>() is { } gate && gates.Contains(gate) && !gate.TryPass())
        {
            StopSpark();
            dialog.Fail(leader);
        }
    }
}
