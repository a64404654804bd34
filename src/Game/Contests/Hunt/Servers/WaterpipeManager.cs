using static Game.Intrusion;

namespace Game;

/// <summary>A puzzle of pipes on a board. It is solved when water runs through all of them.</summary>
sealed class WaterpipeManager : Component
{
    const float TileSize = 132, BoardMargin = 12;

    static readonly (Sides Side, int X, int Y)[] neighbours =
        [(Sides.Up, 0, -1), (Sides.Bottom, 0, 1), (Sides.Left, -1, 0), (Sides.Right, 1, 0)];

    /// <summary>All pipes by their place, counted from the upper left corner.</summary>
    readonly Dictionary<(int X, int Y), WaterpipeItem> pipes = [];

    /// <summary>Place of the pipe where the water enters.</summary>
    readonly (int X, int Y) tap;

    readonly Action solved;

    /// <summary>False once the puzzle is solved: then the pipes can't be turned any more.</summary>
    public bool CanTurn { get; private set; } = true;

    /// <param name="name">Name of its file in content/waterpipes.</param>
    public WaterpipeManager(string name, Action solved)
    {
        this.solved = solved;
        var content = WindowFile.Read<Waterpipe>(Resources.Root, name);
        tap = (X: 0, Y: content.Tap);       // always in the left column
        var explanation = Label(content.Explanation, Theme.Title, Brand.Ink, TextAlign.Center);
        this.Name(name).Fill().WithChildren(
            ServerLook.Puzzle(explanation, MakeBoard(content)).Fill());
    }

    Panel MakeBoard(Waterpipe content)
    {
        var columns = content.Pipes[0].Length;
        var rows = content.Pipes.Length;
        var board = ServerLook.Board(columns * TileSize + 2 * BoardMargin, rows * TileSize + 2 * BoardMargin);
        for (var y = 0; y < rows; y++)
            for (var x = 0; x < columns; x++)
            {
                var turns = content.Turned[y][x] - '0';
                var pipe = new WaterpipeItem(this, content.Pipes[y][x], turns, isTap: (x, y) == tap);
                pipes[(x, y)] = pipe;
                var centerX = (x + 0.5f - columns / 2f) * TileSize;
                var centerY = (rows / 2f - y - 0.5f) * TileSize;
                board.WithChildren(pipe.Name($"pipe{x}{y}").At(centerX, centerY, TileSize, TileSize));
            }
        return board;
    }

    protected override void Started() => UpdateWater();

    /// <summary>Shows where the water runs. Returns true if it reaches all pipes.</summary>
    bool UpdateWater()
    {
        var distances = FindWater();
        foreach (var (place, pipe) in pipes)
        {
            var hasWater = distances.TryGetValue(place, out var distance);
            pipe.SetWater(hasWater, distance);      // the water arrives a little later at each pipe on its way
        }
        return distances.Count == pipes.Count;
    }

    /// <summary>Finds the pipes that the water reaches, and how far each of them is from the tap.</summary>
    Dictionary<(int X, int Y), int> FindWater()
    {
        var distances = new Dictionary<(int X, int Y), int> { [tap] = 0 };
        var toVisit = new Queue<(int X, int Y)>([tap]);
        while (toVisit.TryDequeue(out var place))
            foreach (var (side, x, y) in neighbours)
            {
                var next = (place.X + x, place.Y + y);
                var nextPipe = pipes.GetValueOrDefault(next);       // null beyond the edge of the board
                if (distances.ContainsKey(next) || !AreConnected(pipes[place], side, nextPipe)) continue;
                distances[next] = distances[place] + 1;
                toVisit.Enqueue(next);
            }
        return distances;
    }

    /// <summary>True if the pipe is open at this side, and so is the next one towards it.</summary>
    static bool AreConnected(WaterpipeItem pipe, Sides side, WaterpipeItem? next) =>
        pipe.Openings.HasFlag(side) && next?.Openings.HasFlag(side.Turn(2)) == true;

    /// <summary>Called when a pipe has been turned: updates the water, and ends the puzzle if it is solved.</summary>
    public void Check()
    {
        if (!UpdateWater()) return;
        CanTurn = false;
        gameManager.soundManager.PlaySound(Sounds.ResultAppears);
        Object.Add(ServerLook.Glow());
        gameManager.saveManager.SavePlayerData();
        solved();
    }

    public bool iscanclick => CanTurn;      // old name
}
