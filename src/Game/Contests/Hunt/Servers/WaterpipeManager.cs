using Data;
using Engine;
using static Game.Intrusion;

namespace Game;

/// <summary>A puzzle of pipes on a board. It is solved when water runs through all of them.</summary>
sealed class WaterpipeManager : Component
{
    const float TileSize = 132;

    static readonly (Sides Side, int X, int Y)[] neighbours = [(Sides.Up, 0, -1), (Sides.Bottom, 0, 1), (Sides.Left, -1, 0), (Sides.Right, 1, 0)];

    Dictionary<(int X, int Y), WaterpipeItem> pipes = [];
    (int X, int Y) tap;
    Action solved = null!;

    /// <summary>False once the puzzle is solved: then the pipes can't be turned any more.</summary>
    public bool iscanclick { get; private set; } = true;

    /// <param name="name">Name of its file in content/waterpipes.</param>
    /// <param name="solved">Called as soon as the puzzle is solved.</param>
    public static WaterpipeManager Make(string name, Action solved)
    {
        var content = WindowFile.Read<Waterpipe>(Resources.Root, name);
        var (across, down) = (content.Pipes[0].Length, content.Pipes.Length);
        var puzzle = new WaterpipeManager { solved = solved, tap = (0, content.Tap) }.Name(name);
        for (var y = 0; y < down; y++)
            for (var x = 0; x < across; x++)
            {
                var item = WaterpipeItem.Make(puzzle, content.Pipes[y][x], content.Turned[y][x] - '0', (x, y) == puzzle.tap);
                puzzle.pipes[(x, y)] = item.Name($"pipe{x}{y}").At((x + 0.5f - across / 2f) * TileSize, (down / 2f - y - 0.5f) * TileSize, TileSize, TileSize);
            }
        var board = ServerLook.Board(across * TileSize + 24, down * TileSize + 24).WithChildren(puzzle.pipes.Values.Select(item => item.Object));
        return puzzle.Fill().WithChildren(ServerLook.Puzzle(Label(content.Explanation, Theme.Title, Brand.Ink, TextAlign.Center), board).Fill());
    }

    protected override void Started() => UpdateWater();

    /// <summary>Finds out which pipes the water reaches, and shows it there. Returns true if it reaches all of them.</summary>
    bool UpdateWater()
    {
        // From the tap, of each pipe that the water reaches.
        var distances = new Dictionary<(int X, int Y), int> { [tap] = 0 };
        var toVisit = new Queue<(int X, int Y)>([tap]);
        while (toVisit.TryDequeue(out var at))
            foreach (var (side, x, y) in neighbours)
            {
                var to = (at.X + x, at.Y + y);
                var oppositeSide = side.Turn(2);
                var isConnected = pipes[at].Openings.HasFlag(side) && pipes.GetValueOrDefault(to)?.Openings.HasFlag(oppositeSide) == true;
                if (!isConnected || distances.ContainsKey(to)) continue;
                distances[to] = distances[at] + 1;
                toVisit.Enqueue(to);
            }
        foreach (var (at, item) in pipes)
        {
            var hasWater = distances.TryGetValue(at, out var distance);
            item.SetGreen(hasWater, distance);      // the water arrives a little later at each pipe on its way
        }
        return distances.Count == pipes.Count;
    }

    /// <summary>Called when a pipe has been turned: updates the water, and ends the puzzle if it is solved.</summary>
    public void Check()
    {
        if (!UpdateWater()) return;
        iscanclick = false;
        gameManager.soundManager.PlaySound(Sounds.ResultAppears);
        Object.Add(ServerLook.Glow());
        gameManager.saveManager.SavePlayerData();
        solved();
    }
}
