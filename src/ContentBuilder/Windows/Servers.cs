using Data;

namespace ContentBuilder;

/// <summary>Reads the puzzles of the hunt, one on the server of each lamp: wirings in content/circuits, pipes in content/waterpipes, each named in targets.yaml or in the game's code.</summary>
public static class Servers
{
    /// <summary>Checks that each server of the hunt has a puzzle, and that one of the puzzles leads to the last minute, with which the hunt ends.</summary>
    public static void CheckHunt(Story story, Node node, HuntPlan hunt)
    {
        var servers = hunt.Stages.SelectMany(stage => stage.Servers).Select(server => story.Find("targets", server)?.Node).OfType<Node>().ToArray();
        foreach (var server in servers)
        {
            var file = server["file"]?.Scalar;
            var hasOwnWindow = file is PanelName.Decoy or PanelName.Hot;        // with a puzzle that isn't a circuit
            if (!hasOwnWindow && !story.HasFile("circuits", file))
                story.ReportError(server["file"] ?? server, $"there is no circuits/{file}.yaml");
        }
        var hasEnd = story.AllNamed<Circuit>().Any(circuit => circuit.Content.LeadsToLastMinute && servers.Any(server => server["file"]?.Scalar == circuit.Name));
        if (!hasEnd) story.ReportError(node, "the hunt never ends: give the circuit behind one of its lamps `last: 1`");
    }

    public static Circuit ReadCircuit(Story story, Node node, string name)
    {
        var circuit = new Circuit(story.Text(node, "say", name), [.. node.List("wires").Select(wire => Wire(story, wire))],
            story.Text(node, "loop", name), story.Id(node, "call", "calls"), node.Flag("last"), story.Text(node, "won", name), story.Text(node, "leave", name), story.Text(node, "title", name));
        foreach (var pair in circuit.Wires.Where(wire => wire.Pair != "").GroupBy(wire => wire.Pair))
            if (pair.Count() != 2) story.ReportError(node, $"a pair is two wires, and {pair.Key} stands at {pair.Count()}");
        return circuit;
    }

    static LampWire Wire(Story story, Node node)
    {
        // Coordinates x, y, x, y and so on: of gates that are open or shut at first, and of bars, where the spark stops once.
        int[] Places(string name) => node[name] is { } places ? story.Points(places) : [];
        var wire = new LampWire(Way: story.Points(node, "way"), Open: Places("open"), Shut: Places("shut"), Bars: Places("bar"), Pair: node["pair"]?.Scalar ?? "", ShowsHand: node.Flag("hand"));
        var squares = Squares(wire.Way).ToHashSet();
        if (squares.Any(at => at is not ( >= 0 and < Circuit.Across, >= 0 and < Circuit.Down)))
            story.ReportError(node, $"this wire leaves the board, which is {Circuit.Across} squares across and {Circuit.Down} down");
        foreach (var place in new[] { wire.Open, wire.Shut, wire.Bars }.SelectMany(places => places.Chunk(2)))
        {
            var (x, y) = (place[0], place[1]);
            if (!squares.Contains((x, y))) story.ReportError(node, $"[{x}, {y}] does not lie on this wire");
        }
        return wire;
    }

    /// <summary>All squares of the board that a wire crosses.</summary>
    /// <param name="way">The corners of the wire: x, y, x, y and so on.</param>
    static IEnumerable<(int, int)> Squares(int[] way)
    {
        for (var i = 0; i + 3 < way.Length; i += 2)
        {
            var (x, y, endX, endY) = (way[i], way[i + 1], way[i + 2], way[i + 3]);
            yield return (x, y);
            while ((x, y) != (endX, endY))
            {
                x += Math.Sign(endX - x);
                y += Math.Sign(endY - y);
                yield return (x, y);
            }
        }
    }

    public static Waterpipe ReadWaterpipe(Story story, Node node, string name)
    {
        string[] Rows(string rows) => [.. node.List(rows).Select(row => row.Scalar ?? "")];
        var pipes = new Waterpipe(story.Text(node, "say", name), Rows("pipes"), Rows("turned"), node.Number("tap", 0));
        if (!pipes.Pipes.Select(row => row.Length).SequenceEqual(pipes.Turned.Select(row => row.Length)))
            story.ReportError(node, "each of the `pipes` needs its number in `turned`");
        else if (!IsConnected(pipes))
            story.ReportError(node["pipes"] ?? node, "drawn like this, the water doesn't reach every one of the `pipes`");
        return pipes;
    }

    /// <summary>True if water from the tap reaches all pipes in the solved puzzle.</summary>
    static bool IsConnected(Waterpipe pipes)
    {
        var reached = new HashSet<(int, int)> { (0, pipes.Tap) };    // the tap is at the left edge
        var next = new Queue<(int X, int Y)>([(0, pipes.Tap)]);
        const int top = 1, right = 2, bottom = 4, left = 8;
        while (next.TryDequeue(out var pipe))
            foreach (var (side, opposite, x, y) in new[] { (top, bottom, 0, -1), (right, left, 1, 0), (bottom, top, 0, 1), (left, right, -1, 0) })
            {
                var neighbour = (X: pipe.X + x, Y: pipe.Y + y);
                var isJoined = (OpenSides(pipe.X, pipe.Y) & side) != 0 && (OpenSides(neighbour.X, neighbour.Y) & opposite) != 0;
                if (isJoined && !reached.Contains(neighbour))
                {
                    reached.Add(neighbour);
                    next.Enqueue(neighbour);
                }
            }
        return reached.Count == pipes.Pipes.Sum(row => row.Length);

        // The sides to which a pipe is open, as a sum, which is the index of its symbol; 0 where there is no pipe.
        int OpenSides(int x, int y)
        {
            var isPipe = y >= 0 && y < pipes.Pipes.Length && x >= 0 && x < pipes.Pipes[y].Length;
            return isPipe ? Math.Max(0, Waterpipe.Symbols.IndexOf(pipes.Pipes[y][x])) : 0;
        }
    }
}
