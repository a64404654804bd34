namespace Game;

/// <summary>Positions of so many parts in rows. An incomplete last row is centred.</summary>
/// <param name="Distance">Distance from one column and row to the next.</param>
readonly record struct Grid(Vector2 FirstRowCenter, int Count, int Columns, Vector2 Distance)
{
    /// <summary>Makes a grid that begins at a distance from the upper edge of a field, whose middle is at 0.</summary>
    /// <param name="roomAbove">Room above each row, such as for captions.</param>
    public static Grid InField(
        float fieldHeight, float top, int count, int columns, Vector2 partSize, float gap, float roomAbove = 0)
    {
        var firstRowY = fieldHeight / 2 - top - roomAbove - partSize.Y / 2;
        return new(new(0, firstRowY), count, columns, new(partSize.X + gap, roomAbove + partSize.Y + gap));
    }

    /// <summary>Number of rows that so many parts need.</summary>
    public static int RowsFor(int count, int columns) => (count + columns - 1) / columns;

    /// <summary>The position of a part.</summary>
    public Vector2 this[int i]
    {
        get
        {
            var row = i / Columns;
            var inThisRow = Math.Min(Columns, Count - row * Columns);
            var column = i % Columns - (inThisRow - 1) / 2f;        // 0 in the middle
            return FirstRowCenter + new Vector2(column * Distance.X, -row * Distance.Y);
        }
    }
}
