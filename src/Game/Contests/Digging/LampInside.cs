namespace Game;

/// <summary>Where the listening parts are in the tiny lamp. Its round field can always be solved without guessing.</summary>
sealed class LampInside
{
    public const int PartCount = 22;

    /// <summary>Number of squares from the middle to the edge.</summary>
    public const int Radius = 6;

    /// <summary>Coordinates of all squares, from the middle of the lamp.</summary>
    public static readonly (int X, int Y)[] Squares = FindSquares();

    /// <summary>For each square, the indices of the squares that touch it.</summary>
    public static readonly int[][] Neighbours = [.. Squares.Select(FindNeighbours)];

    static (int X, int Y)[] FindSquares()
    {
        var squares = new List<(int X, int Y)>();
        for (var y = -Radius; y <= Radius; y++)
            for (var x = -Radius; x <= Radius; x++)
            {
                var isInLamp = x * x + y * y <= Radius * Radius + 1;
                if (isInLamp) squares.Add((x, y));
            }
        return [.. squares];
    }

    static int[] FindNeighbours((int X, int Y) square)
    {
        return [.. Enumerable.Range(0, Squares.Length).Where(Touches)];

        bool Touches(int other)
        {
            var (x, y) = Squares[other];
            return (x, y) != square && Math.Abs(x - square.X) <= 1 && Math.Abs(y - square.Y) <= 1;
        }
    }

    readonly bool[] hasPart = new bool[Squares.Length];

    /// <summary>Index of the square where the player begins: neither it nor its neighbours have a part.</summary>
    public int FirstSquare { get; }

    public LampInside()
    {
        do
        {
            Array.Clear(hasPart);
            FirstSquare = RandomSource.Shared.Next(Squares.Length);
            var keptClear = Neighbours[FirstSquare].Append(FirstSquare);
            var free = Enumerable.Range(0, Squares.Length).Except(keptClear).ToArray();
            RandomSource.Shared.Shuffle(free);
            foreach (var place in free.AsSpan(0, PartCount)) hasPart[place] = true;
        }
        while (!IsSolvable());
    }

    /// <summary>Number of parts next to a square; -1 if it has a part itself.</summary>
    public int CountAround(int place) => hasPart[place] ? -1 : Neighbours[place].Count(i => hasPart[i]);

    /// <summary>Tries to solve the field by looking at one number at a time. Returns false if that isn't enough.</summary>
    bool IsSolvable()
    {
        var isOpen = new bool[Squares.Length];
        var isMarked = new bool[Squares.Length];
        isOpen[FirstSquare] = true;
        var hasChanged = true;
        while (hasChanged)
        {
            hasChanged = false;
            for (var place = 0; place < Squares.Length; place++)
                if (isOpen[place] && TrySolveAround(place)) hasChanged = true;
        }
        return isMarked.Count(mark => mark) == PartCount;

        // Opens or marks the closed squares around a number, if it says clearly which of them have parts.
        bool TrySolveAround(int place)
        {
            var closedSquares = Array.FindAll(Neighbours[place], i => !isOpen[i] && !isMarked[i]);
            // The player knows this number, too: it is the one on the square minus the marks around it.
            var unmarkedParts = closedSquares.Count(i => hasPart[i]);
            var isUncertain = unmarkedParts > 0 && unmarkedParts < closedSquares.Length;
            if (closedSquares.Length == 0 || isUncertain) return false;
            var changed = unmarkedParts == 0 ? isOpen : isMarked;
            foreach (var i in closedSquares) changed[i] = true;
            return true;
        }
    }
}
