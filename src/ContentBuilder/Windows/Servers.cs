using Data;

namespace ContentBuilder;

/// <summary>
/// Reads the puzzles of the hunt, one on the server of each lamp: wirings in content/circuits, pipes in content/waterpipes, each
/// named in targets.yaml or in the game's code.
/// </summary>
public static class Servers
{
    /// <summary>Checks that each server has a puzzle, and that one leads to the last minute, with which the hunt ends.</summary>
    public static void CheckHunt(Story story, Node node, HuntPlan hunt)
    {
        var servers = hunt.Stages.SelectMany(stage => stage.Servers).Select(server => story.Find("targets", server)?.Node);
        var puzzles = new HashSet<string>();
        foreach (var server in servers.OfType<Node>())
        {
            var puzzle = server.Word("file");
            puzzles.Add(puzzle);
            var hasOwnWindow = puzzle is PanelName.Decoy or PanelName.Hot;        // with a puzzle that isn't a circuit
            if (!hasOwnWindow && !story.HasFile("circuits", puzzle))
                story.ReportError(server["file"] ?? server, $"there is no circuits/{puzzle}.yaml");
        }
        var lastCircuits = story.AllNamed<Circuit>().Where(circuit => circuit.Content.LeadsToLastMinute);
        if (!lastCircuits.Any(circuit => puzzles.Contains(circuit.Name)))
            story.ReportError(node, "the hunt never ends: give the circuit behind one of its lamps `last: 1`");
    }

    // Circuits

    public static Circuit ReadCircuit(Story story, Node node, string name)
    {
        var explanation = story.Text(node, "say", name);
        var wires = node.List("wires").Select(wire => ReadWire(story, wire)).ToArray();
        foreach (var pair in wires.Where(wire => wire.Pair != "").GroupBy(wire => wire.Pair))
            if (pair.Count() != 2)
                story.ReportError(node, $"a pair is two wires, and {pair.Key} stands at {pair.Count()}");
        var codeText = story.Text(node, "loop", name);
        var call = story.Id(node, "call", "calls");
        var wonText = story.Text(node, "won", name);
        var closeLabel = story.Text(node, "leave", name);
        var title = story.Text(node, "title", name);
        return new(explanation, wires, codeText, call, LeadsToLastMinute: node.Flag("last"), wonText, closeLabel, title);
    }

    static LampWire ReadWire(Story story, Node node)
    {
        var way = story.Points(node, "way");
        var openGates = ReadPlaces("open");
        var shutGates = ReadPlaces("shut");
        var bars = ReadPlaces("bar");       // where the spark stops once
        CheckPlaces(story, node, way, [.. openGates, .. shutGates, .. bars]);
        return new(way, openGates, shutGates, bars, node.Word("pair"), ShowsHand: node.Flag("hand"));

        int[] ReadPlaces(string name) => node[name] is { } places ? story.Points(places) : [];
    }

    /// <summary>Checks that a wire is on the board, and that its gates and bars are on the wire.</summary>
    static void CheckPlaces(Story story, Node node, int[] way, int[] places)
    {
        var squares = FindSquares(way).ToHashSet();
        if (!squares.All(IsOnBoard))
            story.ReportError(node,
                $"this wire leaves the board, which is {Circuit.Across} squares across and {Circuit.Down} down");
        foreach (var place in places.Chunk(2))
            if (!squares.Contains((place[0], place[1])))
                story.ReportError(node, $"[{place[0]}, {place[1]}] does not lie on this wire");

        static bool IsOnBoard((int X, int Y) square) => square is (>= 0 and < Circuit.Across, >= 0 and < Circuit.Down);
    }

    /// <summary>Returns all squares of the board that a wire crosses.</summary>
    /// <param name="way">The corners of the wire: x, y, x, y and so on.</param>
    static IEnumerable<(int X, int Y)> FindSquares(int[] way)
    {
        for (var i = 0; i + 3 < way.Length; i += 2)
        {
            var (x, y) = (way[i], way[i + 1]);
            var (endX, endY) = (way[i + 2], way[i + 3]);
            yield return (x, y);
            while ((x, y) != (endX, endY))
            {
                x += Math.Sign(endX - x);
                y += Math.Sign(endY - y);
                yield return (x, y);
            }
        }
    }

    // Pipes

    public static Waterpipe ReadWaterpipe(Story story, Node node, string name)
    {
        var explanation = story.Text(node, "say", name);
        var pipes = new Waterpipe(explanation, ReadRows("pipes"), ReadRows("turned"), node.Number("tap", 0));
        var hasAllNumbers = pipes.Pipes.Select(row => row.Length).SequenceEqual(pipes.Turned.Select(row => row.Length));
        if (!hasAllNumbers)
            story.ReportError(node, "each of the `pipes` needs its number in `turned`");
        else if (!IsConnected(pipes))
            story.ReportError(node["pipes"] ?? node, "drawn like this, the water doesn't reach every one of the `pipes`");
        return pipes;

        string[] ReadRows(string rows) => [.. node.List(rows).Select(row => row.Scalar ?? "")];
    }

    /// <summary>Returns true if water from the tap reaches all pipes in the solved puzzle.</summary>
    static bool IsConnected(Waterpipe puzzle)
    {
        const int top = 1, right = 2, bottom = 4, left = 8;
        (int Side, int OppositeSide, int X, int Y)[] ways =
            [(top, bottom, 0, -1), (right, left, 1, 0), (bottom, top, 0, 1), (left, right, -1, 0)];
        var start = (X: 0, Y: puzzle.Tap);    // the tap is at the left edge
        var reached = new HashSet<(int, int)> { start };
        var next = new Queue<(int X, int Y)>([start]);
        while (next.TryDequeue(out var pipe))
            foreach (var way in ways)
            {
                var neighbour = (X: pipe.X + way.X, Y: pipe.Y + way.Y);
                var isJoined = IsOpen(puzzle, pipe, way.Side) && IsOpen(puzzle, neighbour, way.OppositeSide);
                if (isJoined && reached.Add(neighbour)) next.Enqueue(neighbour);
            }
        return reached.Count == puzzle.Pipes.Sum(row => row.Length);
    }

    /// <summary>Returns true if there is a pipe at a place, and it is open to a side.</summary>
    static bool IsOpen(Waterpipe puzzle, (int X, int Y) place, int side)
    {
        var row = puzzle.Pipes.ElementAtOrDefault(place.Y) ?? "";
        if (place.X < 0 || place.X >= row.Length) return false;
        // The index of its symbol is the sum of the sides to which a pipe is open.
        var openSides = Math.Max(0, Waterpipe.Symbols.IndexOf(row[place.X]));
        return (openSides & side) != 0;
    }
}
