namespace Game;

/// <summary>
/// A map of the visible text and pictures on the screen, in small cells. <see cref="FreeCorner"/> uses it to cover as
/// little as possible. The weight of a cell says how much it matters that the cell stays visible: 0 for an empty one.
/// </summary>
sealed class ContentMap
{
    public const float TextWeight = 1;
    const float CellSize = 12, PictureWeight = 0.15f, MinAlpha = 0.3f;

    /// <summary>Wider pictures are backgrounds, such as a wallpaper or a map, and don't count.</summary>
    const float BackgroundWidth = 1300;

    /// <summary>Pictures up to this size are icons and count as text.</summary>
    static readonly SKSize iconSize = new(64, 64);

    /// <summary>Clickable objects up to this size are buttons: their whole area counts as text.</summary>
    static readonly SKSize buttonSize = new(640, 96);

    readonly Vector2 halfScreen = Stage.Current.Root.Size / 2;
    readonly SceneObject?[] except;

    /// <summary>Objects with a layer of their own, which are drawn after all others.</summary>
    readonly List<(SceneObject Object, SKMatrix Matrix)> layered = [];

    /// <summary>At first the weight of each cell; a summed-area table as soon as the map is made.</summary>
    readonly float[,] cells;

    /// <summary>
    /// Gives each cell of the screen a weight by what can be seen there, and
    /// then sums the weights up, so that <see cref="AmountUnder"/> is fast.
    /// </summary>
    /// <param name="except">Objects that don't count, with everything in them.</param>
    public ContentMap(params SceneObject?[] except)
    {
        this.except = except;
        var lowerRightCorner = halfScreen;      // positions count from the middle of the screen
        var lastColumn = Column(lowerRightCorner.X);
        var lastRow = Row(lowerRightCorner.Y);
        cells = new float[lastColumn + 1, lastRow + 1];
        WeighCells();
        SumUp();
    }

    /// <summary>
    /// Turns the weights of the cells into a summed-area table: each cell
    /// gets the sum of all cells from the upper left corner of the screen to itself.
    /// </summary>
    void SumUp()
    {
        // Column 0 and row 0 are empty, so that each cell of the screen has one to its left and one above it.
        for (var x = 1; x < cells.GetLength(0); x++)
        {
            for (var y = 1; y < cells.GetLength(1); y++)
            {
                var left = cells[x - 1, y];
                var above = cells[x, y - 1];
                var inBoth = cells[x - 1, y - 1];
                cells[x, y] += left + above - inBoth;
            }
        }
    }

    /// <summary>
    /// Writes the weight of what is visible into each cell. All objects are visited
    /// in drawing order, so that each one overwrites the cells of what it covers.
    /// </summary>
    void WeighCells()
    {
        var screen = SKRect.Create(-halfScreen.X, -halfScreen.Y, 2 * halfScreen.X, 2 * halfScreen.Y);
        WeighTree(Stage.Current.Root, SKMatrix.Identity, alpha: 1, screen);
        // WeighTree has only listed the objects with a layer of their own. They are drawn last, the lowest layer first.
        while (layered.Count > 0)
        {
            var lowest = layered.MinBy(entry => entry.Object.Layer);
            layered.Remove(lowest);
            WeighTree(lowest.Object, lowest.Matrix, lowest.Object.Alpha, screen);
        }
    }

    /// <summary>
    /// Maps how much it matters to see an object, and then the visible objects in it, which are drawn
    /// in front of it. Those with a layer of their own are drawn later, so they are only listed.
    /// </summary>
    /// <param name="matrix">Converts positions in the object to positions on the screen.</param>
    /// <param name="alpha">Opacity of the object, which everything in it inherits.</param>
    /// <param name="clip">The part of the screen in which the object can be seen.</param>
    void WeighTree(SceneObject o, SKMatrix matrix, float alpha, SKRect clip)
    {
        Weigh(o, matrix, clip);
        if (o.ClipRadius is not null) clip = SKRect.Intersect(clip, matrix.MapRect(o.Rect));
        foreach (var child in o.Children)
        {
            var childAlpha = alpha * child.Alpha;
            var isVisible = child.Active && child.Alive && childAlpha >= MinAlpha;
            if (!isVisible || except.Contains(child)) continue;
            var childMatrix = matrix.PreConcat(child.LocalMatrix);
            if (child.Layer is null) WeighTree(child, childMatrix, childAlpha, clip);
            else layered.Add((child, childMatrix));
        }
    }

    /// <summary>Writes the weight of an object, without its children, into the cells that it covers.</summary>
    void Weigh(SceneObject o, SKMatrix matrix, SKRect clip)
    {
        foreach (var (part, weight) in WeightsOf(o))
        {
            var visible = SKRect.Intersect(matrix.MapRect(part), clip);
            if (visible.IsEmpty) continue;
            for (var x = Column(visible.Left); x <= Column(visible.Right); x++)
                for (var y = Row(visible.Top); y <= Row(visible.Bottom); y++) cells[x, y] = weight;
        }
    }

    /// <summary>Lists the parts of an object, and how much it matters to see them. Each one covers those before it.</summary>
    static IEnumerable<(SKRect Part, float Weight)> WeightsOf(SceneObject o)
    {
        foreach (var component in o.Components)
        {
            if (component is not Graphic { Visible: true } graphic) continue;
            yield return (graphic.OpaqueBounds(o.Rect), 0);     // hides what is behind it
            if (graphic is Image) yield return (o.Rect, PictureWeightOf(o));
            if (graphic is not Text { Content: not "" } text) continue;
            foreach (var line in text.Layout.RectsOf(0, text.Layout.Plain.Length, o.Rect)) yield return (line, TextWeight);
        }
        var canBePressed = o.Components.Any(component => component is IClick or IBeginDrag);
        if (canBePressed && IsWithin(o, buttonSize)) yield return (o.Rect, TextWeight);
    }

    static float PictureWeightOf(SceneObject o)
    {
        if (IsWithin(o, iconSize)) return TextWeight;
        return o.Width > BackgroundWidth ? 0 : PictureWeight;
    }

    static bool IsWithin(SceneObject o, SKSize size) => o.Width <= size.Width && o.Height <= size.Height;

    /// <summary>Index of the column of cells at this distance to the right of the screen's middle.</summary>
    int Column(float x) => CellAt(x + halfScreen.X, screenLength: 2 * halfScreen.X);

    /// <summary>Index of the row of cells at this distance below the screen's middle.</summary>
    int Row(float y) => CellAt(y + halfScreen.Y, screenLength: 2 * halfScreen.Y);

    /// <summary>
    /// Index of the column or row at a distance from the left or upper edge of the screen. The first one
    /// has the index 1: a summed-area table needs an empty column and an empty row before it.
    /// </summary>
    static int CellAt(float distance, float screenLength) =>
        (int)(Math.Clamp(distance, 0, screenLength) / CellSize) + 1;

    /// <summary>Amount of text and pictures in a rectangle.</summary>
    /// <param name="middle">From the middle of the screen; y counts upwards.</param>
    public float AmountUnder(Vector2 middle, Vector2 size)
    {
        var middleDown = -middle.Y;         // rows count downwards
        var lastColumn = Column(middle.X + size.X / 2);
        var lastRow = Row(middleDown + size.Y / 2);
        var columnBefore = Column(middle.X - size.X / 2) - 1;
        var rowBefore = Row(middleDown - size.Y / 2) - 1;
        // Each cell has the sum of all cells from the upper left corner of the screen to itself.
        // What lies to the left and above is subtracted; the part that is in both is then added again.
        return cells[lastColumn, lastRow] - cells[columnBefore, lastRow]
            - cells[lastColumn, rowBefore] + cells[columnBefore, rowBefore];
    }
}
