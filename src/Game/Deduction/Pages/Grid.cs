using System.Numerics;

namespace Game;

/// <summary>Positions of so many parts in rows. An incomplete last row is centred.</summary>
/// <param name="Distance">Distance from one column and row to the next.</param>
readonly record struct Grid(Vector2 FirstRowCenter, int Count, int Columns, Vector2 Distance)
{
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
