using Data;

namespace ContentBuilder;

/// <summary>What lies behind the lamps of the hunt: wirings in content/circuits, pipes in content/waterpipes, each by the name that targets.yaml or the game knows.</summary>
public static class Servers
{
    public static Circuit Circuit(Story story, Node node, string name)
    {
        var circuit = new Circuit(story.Text(node, "say", name), [.. node.List("wires").Select(wire => Wire(story, wire))],
            story.Text(node, "loop", name), story.Id(node, "call", "calls"), node["last"] is not null, story.Text(node, "won", name), story.Text(node, "leave", name));
        foreach (var pair in circuit.Wires.Where(wire => wire.Pair != "").GroupBy(wire => wire.Pair))
            if (pair.Count() != 2) story.Fail(node, $"a pair is two wires, and {pair.Key} stands at {pair.Count()}");
        return circuit;
    }

    static LampWire Wire(Story story, Node node)
    {
        int[] Places(string name) => node[name] is { } places ? story.Places(places) : [];
        var wire = new LampWire(story.Places(node["way"] ?? node), Places("open"), Places("shut"), Places("bar"), node["pair"]?.Word ?? "", node["hand"] is not null);
        var squares = Squares(wire.Way).ToHashSet();
        foreach (var place in new[] { wire.Open, wire.Shut, wire.Bars }.SelectMany(places => places.Chunk(2)))
            if (!squares.Contains((place[0], place[1]))) story.Fail(node, $"[{place[0]}, {place[1]}] does not lie on this wire");
        return wire;
    }

    static IEnumerable<(int, int)> Squares(int[] way)
    {
        for (var i = 0; i + 3 < way.Length; i += 2)
            for (var (x, y) = (way[i], way[i + 1]); ; x += Math.Sign(way[i + 2] - x), y += Math.Sign(way[i + 3] - y))
            {
                yield return (x, y);
                if ((x, y) == (way[i + 2], way[i + 3])) break;
            }
    }

    public static Waterpipe Waterpipe(Story story, Node node, string name)
    {
        string[] Rows(string rows) => [.. node.List(rows).Select(row => row.Word ?? "")];
        var pipes = new Waterpipe(story.Text(node, "say", name), Rows("pipes"), Rows("turned"), node.Number("tap", 0));
        if (!pipes.Pipes.Select(row => row.Length).SequenceEqual(pipes.Turned.Select(row => row.Length))) story.Fail(node, "each of the `pipes` needs its number in `turned`");
        return pipes;
    }
}
