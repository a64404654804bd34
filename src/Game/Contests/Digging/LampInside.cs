using Engine;

namespace Game;

/// <summary>
/// The positions of the listening parts in the tiny lamp, on a round
/// field of squares. The field can always be solved without guessing.
/// </summary>
sealed class LampInside
{
    public const int PartCount = 22;

    /// <summary>Number of squares from the middle to the edge.</summary>
    public const int Radius = 6;

    /// <summary>Coordinates of all squares, from the middle of the lamp.</summary>
    public static readonly (int X, int Y)[] Squares =
    [
        .. from y in Enumerable.Range(-Radius, 2 * Radius + 1) from x in Enumerable.Range(-Radius, 2 * Radius + 1) where x * x + y * y <= Radius * Radius + 1 select (x, y),
    ];

    /// <summary>For each square, the indices of the squares that touch it.</summary>
    public static readonly int[][] Neighbours = [.. Squares.Select(square => Enumerable.Range(0, Squares.Length).Where(i => Touch(Squares[i], square)).ToArray())];

    static bool Touch((int X, int Y) one, (int X, int Y) other) =>
        one != other && Math.Abs(one.X - other.X) <= 1 && Math.Abs(one.Y - other.Y) <= 1;

    readonly bool[] hasPart = new bool[Squares.Length];

    /// <summary>Index of the square where the player begins: neither it nor its neighbours have a part.</summary>
    public int FirstSquare { get; }

    public LampInside()
    {
        do
        {
            Array.Clear(hasPart);
            FirstSquare = RandomSource.Shared.Next(Squares.Length);
            var free = Enumerable.Range(0, Squares.Length).Except(Neighbours[FirstSquare]).Where(i => i != FirstSquare).ToArray();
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
        bool[] isOpen = new bool[Squares.Length], isMarked = new bool[Squares.Length];
        isOpen[FirstSquare] = true;
        var hasChanged = true;
        while (hasChanged)
        {
            hasChanged = false;
            for (var place = 0; place < Squares.Length; place++)
            {
                if (!isOpen[place]) continue;
                if (TrySolveAround(place)) hasChanged = true;
            }
        }
        return isMarked.Count(mark => mark) == PartCount;

        // Opens or marks the closed squares around a number, if it says clearly which of them have parts.
        bool TrySolveAround(int place)
        {
            // The player can work out the number of unmarked parts, too: it is the one on the square minus the marks around it.
            var (unmarkedParts, closedSquares) = (0, 0);
            foreach (var i in Neighbours[place])
            {
                if (hasPart[i] && !isMarked[i]) unmarkedParts++;
                if (!isOpen[i] && !isMarked[i]) closedSquares++;
            }
            var isUncertain = unmarkedParts > 0 && unmarkedParts < closedSquares;
            if (closedSquares == 0 || isUncertain) return false;
            foreach (var i in Neighbours[place])
            {
                if (isOpen[i] || isMarked[i]) continue;
                if (unmarkedParts == 0) isOpen[i] = true; else isMarked[i] = true;
            }
            return true;
        }
    }
}
