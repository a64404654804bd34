using static Game.HackerDialog;

namespace Game;

/// <summary>One triangle of the mast. It trembles until its three corners have the right shapes.</summary>
sealed class HackerTriangle : Graphic
{
    const float Wobble = 5;

    readonly Text status = Kit.OneLine("", Theme.Small, Dim, TextAlign.Center);
    readonly Vector2[] corners;
    readonly float tremblePhase;

    /// <param name="corners">Positions of the corners, from the middle of the mast.</param>
    public HackerTriangle(HackerItem[] items, Vector2[] corners)
    {
        Pieces = items;
        this.corners = corners;
        tremblePhase = corners[0].X + corners[0].Y;     // any number that differs from triangle to triangle
        var middle = (corners[0] + corners[1] + corners[2]) / 3;
        // The triangle itself is only a point, because its corners are counted from the middle of the mast.
        this.At(0, 0, 0, 0).WithChildren(status.At(middle.X, middle.Y - 4, 110, 26));
    }

    /// <summary>The pieces that lie on the triangle's corners now, in the order of the corners.</summary>
    public HackerItem[] Pieces { get; }

    /// <summary>The types of the triangle's pieces as a code, one digit each.</summary>
    public string Result { get; private set; } = "";

    /// <summary>All values of <see cref="Result"/> with which the triangle is solved.</summary>
    public string[] SolvedResults { get; init; } = ["123", "132", "213", "231", "312", "321"];

    public bool IsSolved { get; private set; }

    /// <summary>Finds out whether the triangle is solved, by three pieces with different shapes, and shows it.</summary>
    public bool Check()
    {
        var shapeNumbers = Pieces.Select(piece => piece.Shape);     // from 1 to 3
        Result = string.Concat(shapeNumbers);
        IsSolved = SolvedResults.Contains(Result);
        status.SetText(IsSolved ? "^hacker09" : "^hacker08");
        status.Color = IsSolved ? Bright : Alarm;
        Repaint();
        return IsSolved;
    }

    protected override void Created() => Check();

    protected override void Frame()
    {
        if (!IsSolved && Clock.Frame % 3 == 0) Repaint();
    }

    public override SKRect DrawBounds(SKRect rect)
    {
        var left = corners.Min(corner => corner.X);
        var right = corners.Max(corner => corner.X);
        // The corners count y upwards, the rectangle downwards.
        var top = -corners.Max(corner => corner.Y);
        var bottom = -corners.Min(corner => corner.Y);
        var bounds = new SKRect(left, top, right, bottom);
        bounds.Inflate(2 * Wobble, 2 * Wobble);
        return bounds;
    }

    public override void Draw(SKCanvas canvas, SKRect rect, float alpha)
    {
        using var outline = new SKPathBuilder();
        outline.MoveTo(CornerNow(0));
        outline.LineTo(CornerNow(1));
        outline.LineTo(CornerNow(2));
        outline.Close();
        using var shape = outline.Detach();

        var fill = IsSolved ? Bright.WithAlpha(46) : Alarm.WithAlpha(16);
        Brush.Color = fill.Fade(alpha);
        canvas.DrawPath(shape, Brush);
        var edge = IsSolved ? Bright : Alarm.WithAlpha(170);
        Brush.Style = SKPaintStyle.Stroke;
        Brush.StrokeWidth = IsSolved ? 4 : 2;
        Brush.Color = edge.Fade(alpha);
        canvas.DrawPath(shape, Brush);
        Brush.Style = SKPaintStyle.Fill;
    }

    /// <summary>Returns where a corner is drawn: at its place, or a little beside it while it trembles.</summary>
    SKPoint CornerNow(int index)
    {
        var x = corners[index].X;
        var y = -corners[index].Y;      // the canvas counts y downwards
        if (IsSolved) return new(x, y);
        // Each corner of each triangle has angles of its own, so that they don't all move in the same way.
        var angleX = GrowingAngle(speed: 2.1) + tremblePhase + 2 * index;
        var angleY = GrowingAngle(speed: 1.7) + tremblePhase + 3 * index;
        return new(
            x + Wobble * MathF.Sin(angleX),
            y + Wobble * MathF.Cos(angleY));

        // Grows with time, and starts again at 0 after 1000, because a float is imprecise for large numbers.
        static float GrowingAngle(double speed) => (float)(Clock.Now * speed % 1000);
    }

    // Old names.
    public HackerItem[] hackerItems => Pieces;
    public bool iswending => IsSolved;
    public string result => Result;
    public string[] correntanswer => SolvedResults;
    public bool check() => Check();
}
