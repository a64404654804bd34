namespace Game;

/// <summary>
/// Where the listening parts sit in the little lamp: a round field of squares. One number at a time always tells the next step,
/// so nobody has to guess.
/// </summary>
sealed class LampInside
{
    public const int Parts = 22;

    /// <summary>Squares from the middle to the rim.</summary>
    public const int Reach = 6;

    /// <summary>All squares, from the middle of the lamp.</summary>
    public static readonly (int X, int Y)[] Places =
    [
        .. from y in Enumerable.Range(-Reach, 2 * Reach + 1) from x in Enumerable.Range(-Reach, 2 * Reach + 1) where x * x + y * y <= Reach * Reach + 1 select (x, y),
    ];

    /// <summary>The squares that touch each of them.</summary>
    public static readonly int[][] Around =
        [.. Places.Select(at => Enumerable.Range(0, Places.Length).Where(i => Places[i] != at && Math.Abs(Places[i].X - at.X) <= 1 && Math.Abs(Places[i].Y - at.Y) <= 1).ToArray())];

    readonly bool[] hasPart = new bool[Places.Length];

    /// <summary>Nothing sits here, nor around it.</summary>
    public int First { get; }

    public LampInside()
    {
        do
        {
            Array.Clear(hasPart);
            First = Random.Shared.Next(Places.Length);
            var free = Enumerable.Range(0, Places.Length).Except(Around[First]).Where(i => i != First).ToArray();
            Random.Shared.Shuffle(free);
            foreach (var place in free.AsSpan(0, Parts)) hasPart[place] = true;
        }
        while (!IsToldByNumbers());
    }

    /// <summary>How many parts touch this square; -1 for a part.</summary>
    public int Level(int place) => hasPart[place] ? -1 : Around[place].Count(i => hasPart[i]);

    /// <summary>Opens and marks whatever a single number makes certain, until nothing is left to do.</summary>
    bool IsToldByNumbers()
    {
        var (isOpen, isMarked, marked) = (new bool[Places.Length], new bool[Places.Length], 0);
        isOpen[First] = true;
        for (var goesOn = true; goesOn;)
        {
            goesOn = false;
            for (var place = 0; place < Places.Length; place++)
            {
                if (!isOpen[place]) continue;
                var (left, shut) = (0, 0);
                foreach (var i in Around[place])
                {
                    if (hasPart[i] && !isMarked[i]) left++;
                    if (!isOpen[i] && !isMarked[i]) shut++;
                }
                if (shut == 0 || left > 0 && left < shut) continue;
                goesOn = true;
                foreach (var i in Around[place])
                {
                    if (isOpen[i] || isMarked[i]) continue;
                    if (left == 0) isOpen[i] = true;
                    else { isMarked[i] = true; marked++; }
                }
            }
        }
        return marked == Parts;
    }
}
