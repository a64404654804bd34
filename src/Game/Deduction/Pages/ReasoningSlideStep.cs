using Data;
using Engine;
using SkiaSharp;
using static Game.Theme;

namespace Game;

/// <summary>The page "slide": a row of days and a row of hours; the player slides a frame to the right cell of each.</summary>
sealed class ReasoningSlideStep : ReasoningStep
{
    readonly List<DragFrame> frames = [];

    public override bool IsReady => true;
    public override bool IsRight => frames.TrueForAll(frame => frame.current.Piece.Right);

    protected override string Hint => "^board_slide";

    protected override SceneObject[] Look()
    {
        string[] icons = ["calendar", "clock"];     // the first row has the days, the second the hours
        frames.AddRange(Content.Pieces.GroupBy(piece => piece.Place).Select((row, i) => DragFrame.Make([.. row], icons[i % 2], Breadth, this)));
        return [.. frames.Select(RowWithMargin)];

        static SceneObject RowWithMargin(DragFrame frame) =>
            Group("room", frame.Row.Fill(top: 6, bottom: 6)).At(0, 0, 0, DragFrame.Height + 12);
    }

    /// <summary>Flashes both frames, also the right one.</summary>
    public override void ShowRed() => ShowMistake(() => Paper.Flash(red => frames.ForEach(frame => frame.ShowWrong(red)), 0.22f));

    public override Routine ShowRight()
    {
        foreach (var frame in frames) frame.ShowRight();
        yield return 0.8f;
    }
}

/// <summary>A brass frame that slides along its row and always stops on a cell.</summary>
sealed class DragFrame : Component, IBeginDrag, IDrag, IEndDrag, IEnter, IExit
{
    public const float Height = 110, Rim = 6;
    const float IconWidth = 54;
    static readonly SKColor rowColor = new(0xFFF6EDD8), brass = new(0xFFB4853A), bright = new(0xFFD9A94E);

    ReasoningSlideStep page = null!;
    Panel img_frame = null!;
    Image icon = null!;
    DateItem[] cells = null!;
    DateItem? draggedFrom;       // the cell where the drag began; null while it isn't dragged

    /// <summary>The strip with the icon and the cells, on which the frame lies.</summary>
    public SceneObject Row { get; private set; } = null!;

    /// <summary>The cell inside the frame.</summary>
    public DateItem current { get; private set; } = null!;

    /// <summary>
    /// Builds a row with an icon and its cells, and the frame that slides over them. The caller lays out the <see cref="Row"/>.
    /// </summary>
    internal static DragFrame Make(BoardPiece[] pieces, string icon, float breadth, ReasoningSlideStep page)
    {
        var cellWidth = (breadth - IconWidth - 2 * Rim) / pieces.Length;
        var frame = new DragFrame { page = page, img_frame = new Panel { Color = Clear, Border = brass, BorderWidth = Rim, Radius = 8 }, icon = Icon(icon, 32, Paper.Soft) };
        float CellX(int i) => IconWidth / 2 + (i - (pieces.Length - 1) / 2f) * cellWidth;
        frame.cells = [.. pieces.Select((piece, i) => DateItem.Make(piece, frame, cellWidth).At(CellX(i), 0, cellWidth, Height - 2 * Rim))];
        frame.Name("frame").Object.With(frame.img_frame)
            .WithChildren(Block(brass, 3).FromTop(-5, 34, 10), Block(brass, 3).FromBottom(-5, 34, 10));
        frame.current = frame.cells[0];
        frame.current.ShowChosen(true);
        frame.Row = Paper.Sheet(rowColor, shadow: 8, radius: 6).Name("row").At(0, 0, 0, Height)
            .WithChildren(frame.icon.FromLeft((IconWidth - 32) / 2 + 4))
            .WithChildren(frame.cells.Select(cell => cell.Object))
            .WithChildren(frame.At(frame.current.Object.X, 0, cellWidth, Height + 8)).Object;
        return frame;
    }

    /// <summary>Moves the frame to a cell, after a drag or a click on the cell.</summary>
    public void GlideTo(DateItem cell)
    {
        if (!page.AcceptsInput) return;
        if (cell != current) Paper.Play("wheel");
        SetCurrent(cell);
        Object.MoveXTo(cell.Object.X, 0.14f);
    }

    void SetCurrent(DateItem cell)
    {
        current = cell;
        foreach (var other in cells) other.ShowChosen(other == cell);
    }

    public void BeginDrag(PointerEvent e) => draggedFrom = page.AcceptsInput ? current : null;

    public void Drag(PointerEvent e)
    {
        if (draggedFrom is null) return;
        Object.X = Math.Clamp(Object.X + e.Delta.X, cells[0].Object.X, cells[^1].Object.X);
        var below = cells.MinBy(cell => MathF.Abs(cell.Object.X - Object.X))!;
        if (below == current) return;
        Paper.Play("wheel");
        SetCurrent(below);
    }

    public void EndDrag(PointerEvent e)
    {
        if (draggedFrom is not null) GlideTo(e.IsCancelled ? draggedFrom : current);
        draggedFrom = null;
    }

    public void PointerEnter() { if (page.AcceptsInput) img_frame.Border = bright; }
    public void PointerExit() { if (page.AcceptsInput) img_frame.Border = brass; }

    public void ShowWrong(bool red) => (img_frame.Border, icon.Color) = red ? (Paper.Red, Paper.Red) : (brass, Paper.Soft);

    public void ShowRight()
    {
        img_frame.Border = Paper.Blue;
        foreach (var cell in cells) if (cell != current) cell.Object.FadeTo(0.35f, 0.25f);
    }
}

/// <summary>A cell of a row: a day or an hour.</summary>
sealed class DateItem : Component, IClick
{
    DragFrame frame = null!;
    Text txt = null!;

    public BoardPiece Piece { get; private init; } = null!;

    internal static DateItem Make(BoardPiece piece, DragFrame frame, float breadth)
    {
        var cell = new DateItem { Piece = piece, frame = frame, txt = Paper.Label(piece.Text, 20, head: true, spacing: 0.8f) };
        // The frame must not cover the text, and words must not be broken:
        // where the cell is narrow, the text gets a narrower font.
        const float edge = DragFrame.Rim + 4;
        if (TextLayout.MinWidth(I18N.Say(piece.Text), cell.txt.Style) > breadth - 2 * edge)
            cell.txt.Style = cell.txt.Style with { Font = "sans" };
        cell.Name("cell").Object.With(new Area()).WithChildren(cell.txt.Fill(left: edge, right: edge));
        cell.ShowChosen(false);
        return cell;
    }

    public void ShowChosen(bool chosen)
    {
        txt.Color = chosen ? Paper.Ink : Paper.Soft;
        txt.Object.ScaleTo(chosen ? 1.06f : 0.96f, 0.1f);
    }

    public void Click(PointerEvent e) => frame.GlideTo(this);
}
