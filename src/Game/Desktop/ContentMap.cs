using System.Numerics;
using Engine;
using SkiaSharp;

namespace Game;

/// <summary>
/// A map of the visible text and pictures on the screen, in small cells.
/// <see cref="FreeCorner"/> uses it to cover as little as possible.
/// </summary>
sealed class ContentMap
{
    const float CellSize = 12, TextWeight = 1, PictureWeight = 0.15f, MinAlpha = 0.3f;

    /// <summary>Wider pictures are backgrounds, such as a wallpaper or a map, and don't count.</summary>
    const float BackgroundWidth = 1300;

    /// <summary>Pictures up to this size are icons and count as text.</summary>
    static readonly SKSize iconSize = new(64, 64);

    /// <summary>Clickable objects up to this size are buttons: their whole area counts as text.</summary>
    static readonly SKSize buttonSize = new(640, 96);

    readonly Vector2 halfScreen = Stage.Current.Root.Size / 2;
    readonly SceneObject?[] except;

    /// <summary>Objects with a layer of their own, which are visited last, with the matrix of their parent.</summary>
    readonly List<(SceneObject Object, SKMatrix Outer)> layered = [];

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
        // One cell more for a partly covered one at the edge, and an empty first one, which a summed-area table needs.
        var columns = (int)(2 * halfScreen.X / CellSize) + 2;
        var rows = (int)(2 * halfScreen.Y / CellSize) + 2;
        cells = new float[columns, rows];
        WeighCells();
        SumUp();
    }

    /// <summary>Turns the weights of the cells into a summed-area table.</summary>
    void SumUp()
    {
        for (var x = 1; x < cells.GetLength(0); x++)
            for (var y = 1; y < cells.GetLength(1); y++) cells[x, y] += cells[x - 1, y] + cells[x, y - 1] - cells[x - 1, y - 1];
    }

    /// <summary>
    /// Visits all objects in drawing order, and gives the cells of each its weight in place of what lies behind it.
    /// </summary>
    void WeighCells()
    {
        var screen = SKRect.Create(-halfScreen.X, -halfScreen.Y, 2 * halfScreen.X, 2 * halfScreen.Y);
        foreach (var o in Stage.Current.Root.Children) Visit(o, SKMatrix.Identity, alpha: 1, screen, isLayered: false);
        // Objects with a layer of their own are drawn after all others, the
        // lowest layer first. How transparent their parents are is ignored.
        while (layered.Count > 0)
        {
            var next = layered.MinBy(one => one.Object.Layer);
            layered.Remove(next);
            Visit(next.Object, next.Outer, alpha: 1, screen, isLayered: true);
        }
    }

    /// <summary>Weighs the object and everything in it.</summary>
    /// <param name="outer">Transforms the space of the parent to the screen.</param>
    /// <param name="alpha">Opacity of the parent.</param>
    /// <param name="clip">Part of the screen that isn't clipped away.</param>
    /// <param name="isLayered">True if the object has a layer of its own, and its turn has come.</param>
    void Visit(SceneObject o, SKMatrix outer, float alpha, SKRect clip, bool isLayered)
    {
        alpha *= o.Alpha;
        if (!o.Active || !o.Alive || Array.IndexOf(except, o) >= 0 || alpha < MinAlpha) return;
        if (o.Layer is not null && !isLayered)
        {
            layered.Add((o, outer));
            return;
        }
        var matrix = outer.PreConcat(o.LocalMatrix);
        Weigh(o, matrix, clip);
        if (o.ClipRadius is not null) clip = SKRect.Intersect(clip, matrix.MapRect(o.Rect));
        foreach (var child in o.Children) Visit(child, matrix, alpha, clip, isLayered: false);
    }

    /// <summary>Gives the cells of an object their weight, without what lies in it.</summary>
    void Weigh(SceneObject o, SKMatrix matrix, SKRect clip)
    {
        foreach (var component in o.Components)
        {
            if (component is not Graphic { Visible: true } graphic) continue;
            Fill(graphic.OpaqueBounds(o.Rect), weight: 0);      // hides what lies behind it
            if (graphic is Text { Content: not "" } text) FillLines(text);
            else if (graphic is Image) Fill(o.Rect, PictureWeightOf(o));
        }
        var isButton = IsWithin(o, buttonSize) && o.Components.Any(part => part is IClick or IBeginDrag);
        if (isButton) Fill(o.Rect, TextWeight);

        void FillLines(Text text)
        {
            foreach (var line in text.Layout.RectsOf(0, text.Layout.Plain.Length, o.Rect)) Fill(line, TextWeight);
        }

        void Fill(SKRect rect, float weight)
        {
            var visible = SKRect.Intersect(matrix.MapRect(rect), clip);
            if (visible.IsEmpty) return;
            for (var x = Column(visible.Left); x <= Column(visible.Right); x++)
                for (var y = Row(visible.Top); y <= Row(visible.Bottom); y++) cells[x, y] = weight;
        }
    }

    static float PictureWeightOf(SceneObject o)
    {
        if (IsWithin(o, iconSize)) return TextWeight;
        return o.Width > BackgroundWidth ? 0 : PictureWeight;
    }

    static bool IsWithin(SceneObject o, SKSize size) => o.Width <= size.Width && o.Height <= size.Height;

    int Column(float x) => (int)(Math.Clamp(x + halfScreen.X, 0, 2 * halfScreen.X) / CellSize) + 1;
    int Row(float y) => (int)(Math.Clamp(y + halfScreen.Y, 0, 2 * halfScreen.Y) / CellSize) + 1;

    /// <summary>Amount of text and pictures in a rectangle.</summary>
    public float AmountUnder(Vector2 middle, Vector2 size)
    {
        // The sums before the first column and row are subtracted from those up to the last.
        var (left, right) = (Column(middle.X - size.X / 2) - 1, Column(middle.X + size.X / 2));
        var (top, bottom) = (Row(-middle.Y - size.Y / 2) - 1, Row(-middle.Y + size.Y / 2));
        return cells[right, bottom] - cells[left, bottom] - cells[right, top] + cells[left, top];
    }
}
