namespace Game;

/// <summary>
/// Where the listening parts sit in the little lamp: a round field of squares. One number at a time always tells the next step,
/// so nobody has to guess.
/// </summary>
sealed class LampInside
{
    public const int PartCount = 22;

    /// <summary>Squares from the middle to the rim.</summary>
    public const int Radius = 6;

    /// <summary>All squares, from the middle of the lamp.</summary>
    public static readonly (int X, int Y)[] Squares =
    [
        .. from y in Enumerable.Range(-Radius, 2 * Radius + 1) from x in Enumerable.Range(-Radius, 2 * Radius + 1) where x * x + y * y <= Radius * Radius + 1 select (x, y),
    ];

    /// <summary>The squares that touch each of them.</summary>
    public static readonly int[][] Neighbours =
        [.. Squares.Select(at => Enumerable.Range(0, Squares.Length).Where(i => Squares[i] != at && Math.Abs(Squares[i].X - at.X) <= 1 && Math.Abs(Squares[i].Y - at.Y) <= 1).ToArray())];

    readonly bool[] hasPart = new bool[Squares.Length];

    /// <summary>Nothing sits here, nor around it.</summary>
    public int FirstSquare { get; }

    public LampInside()
    {
        do
        {
            Array.Clear(hasPart);
            FirstSquare = Random.Shared.Next(Squares.Length);
            var free = Enumerable.Range(0, Squares.Length).Except(Neighbours[FirstSquare]).Where(i => i != FirstSquare).ToArray();
            Random.Shared.Shuffle(free);
            foreach (var place in free.AsSpan(0, PartCount)) hasPart[place] = true;
        }
        while (!IsSolvable());
    }

    /// <summary>How many parts touch this square; -1 for a part.</summary>
    public int CountAround(int place) => hasPart[place] ? -1 : Neighbours[place].Count(i => hasPart[i]);

    /// <summary>Opens and marks whatever a single number makes certain, until nothing is left to do.</summary>
    bool IsSolvable()
    {
        var (isOpen, isMarked, marked) = (new bool[Squares.Length], new bool[Squares.Length], 0);
        isOpen[FirstSquare] = true;
        for (var hasChanged = true; hasChanged;)
        {
            hasChanged = false;
            for (var place = 0; place < Squares.Length; place++)
            {
                if (!isOpen[place]) continue;
                var (hiddenParts, closedSquares) = (0, 0);
                foreach (var i in Neighbours[place])
                {
                    if (hasPart[i] && !isMarked[i]) hiddenParts++;
                    if (!isOpen[i] && !isMarked[i]) closedSquares++;
                }
                if (closedSquares == 0 || hiddenParts > 0 && hiddenParts < closedSquares) continue;
                hasChanged = true;
                foreach (var i in Neighbours[place])
                {
                    if (isOpen[i] || isMarked[i]) continue;
                    if (hiddenParts == 0) isOpen[i] = true;
                    else { isMarked[i] = true; marked++; }
                }
            }
        }
        return marked == PartCount;
    }
}
