namespace Game;

/// <summary>A list of any length in the scroll view beside it, with reused cells. Begins with <see cref="Init"/>.</summary>
sealed class BaseLoopList : Component
{
    /// <summary>Number of cells in a line.</summary>
    public int m_Row { get; init; } = 1;

    /// <summary>Gap after each cell, in both directions.</summary>
    public float m_Spacing { get; init; }

    /// <summary>True if a new list takes back all cells first, instead of keeping those of its first rows.</summary>
    public bool m_IsClearList { get; init; }

    /// <summary>Creates an empty cell. All have the size of the first.</summary>
    public required Func<SceneObject> MakeCell { get; init; }

    readonly Stack<SceneObject> unusedCells = [];

    /// <summary>The place of each row, and the cell that shows the row; null while it is out of view.</summary>
    (Vector2 Position, SceneObject? Cell)[] places = [];

    Action<SceneObject, int>? fillCell;
    ScrollView scrollView = null!;
    Vector2 cellSize;

    SceneObject Content => scrollView.Content;
    bool IsVertical => !scrollView.Horizontal;
    int CellsPerLine => m_Row;
    bool KeepsCells => !m_IsClearList;

    /// <param name="fill">Fills a cell; gets the number of its row, from 1.</param>
    public void Init(Action<SceneObject, int> fill)
    {
        fillCell = fill;
        if (scrollView is not null) return;       // a second call only changes how cells are filled
        scrollView = Object.Get<ScrollView>()!;
        scrollView.Scrolled += () => UpdateVisible(refill: false);
        var firstCell = MakeCell();
        cellSize = firstCell.SizeDelta;
        Content.Add(firstCell.Pin(0, 1));
        ReturnToPool(firstCell);        // hides the cell until a row needs one
    }

    /// <summary>Makes places for so many cells, and fills those in view.</summary>
    public void ShowList(int count)
    {
        ResizeContent(count);
        if (count != places.Length) scrollView.ScrollToTop();
        var keptCount = KeepsCells ? count : 0;
        for (var i = keptCount; i < places.Length; i++) ClearPlace(i);
        Array.Resize(ref places, count);
        for (var i = 0; i < count; i++) places[i].Position = PositionOf(i);
        UpdateVisible(refill: true);
    }

    /// <summary>Makes the content as long as all its lines, but not shorter than the view.</summary>
    void ResizeContent(int cellCount)
    {
        var lineCount = (cellCount + CellsPerLine - 1) / CellsPerLine;      // the last line may be incomplete
        if (IsVertical) Content.Height = MathF.Max(lineCount * (cellSize.Y + m_Spacing), Object.Height);
        else Content.Width = MathF.Max(lineCount * (cellSize.X + m_Spacing), Object.Width);
    }

    /// <summary>Refills all visible cells.</summary>
    public void UpdateList()
    {
        for (var row = 1; row <= places.Length; row++) UpdateCell(row);
    }

    /// <summary>Refills the cell of a row, if it is visible.</summary>
    /// <param name="row">From 1.</param>
    public void UpdateCell(int row)
    {
        if (places[row - 1].Cell is { } cell) fillCell?.Invoke(cell, row);
    }

    /// <summary>The place of a cell. In a list that scrolls sideways, the lines run downwards.</summary>
    Vector2 PositionOf(int i)
    {
        var (line, column) = (i / CellsPerLine, i % CellsPerLine);
        var cellAndGap = cellSize + new Vector2(m_Spacing);
        return cellAndGap * (IsVertical ? new Vector2(column, -line) : new(line, -column));
    }

    /// <summary>Moves cells from rows that are out of view to those that have come into view.</summary>
    void UpdateVisible(bool refill)
    {
        for (var i = 0; i < places.Length; i++)
            if (IsOutOfView(places[i].Position)) ClearPlace(i);
        for (var i = 0; i < places.Length; i++)
        {
            ref var place = ref places[i];
            var isFilled = place.Cell is not null && !refill;
            if (isFilled || IsOutOfView(place.Position)) continue;
            place.Cell ??= TakeFromPool();
            place.Cell.Name = i.ToString();
            place.Cell.Position = place.Position;
            UpdateCell(row: i + 1);     // rows count from 1
        }
    }

    bool IsOutOfView(Vector2 position)
    {
        var at = Content.Position + position;
        if (IsVertical) return at.Y > cellSize.Y || at.Y < -Object.Height;
        return at.X < -cellSize.X || at.X > Object.Width;
    }

    /// <summary>Takes an unused cell from the pool, or makes a new one.</summary>
    SceneObject TakeFromPool()
    {
        if (!unusedCells.TryPop(out var cell))
        {
            cell = MakeCell().Pin(0, 1);
            Content.Add(cell);
        }
        cell.Active = true;
        return cell;
    }

    void ClearPlace(int i)
    {
        if (places[i].Cell is { } cell) ReturnToPool(cell);
        places[i].Cell = null;
    }

    void ReturnToPool(SceneObject cell)
    {
        cell.Active = false;
        unusedCells.Push(cell);
    }
}
