using static Game.Theme;

namespace Game;

/// <summary>The page "slide": a row of days and a row of hours; the player slides a frame to the right cell of each.</summary>
sealed class ReasoningSlideStep : ReasoningStep
{
    readonly List<DragFrame> frames = [];

    public override bool IsReady => true;
    public override bool IsRight => frames.TrueForAll(frame => frame.current.Piece.Right);
    protected override string Hint => "^board_slide";

    internal ReasoningSlideStep(BoardPage content, ReasoningMiddle sheet) : base(content, sheet)
    {
        AddRow(0, "calendar");
        AddRow(1, "clock");
        LayOut(frames.Select(RowWithMargin));

        void AddRow(int row, string icon)
        {
            var pieces = content.Pieces.Where(piece => piece.Place == row).ToArray();
            frames.Add(new DragFrame(pieces, icon, Breadth, this));
        }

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
    const float IconWidth = 54;     // of the part of the row that holds the icon
    static readonly SKColor rowColor = new(0xFFF6EDD8), brass = new(0xFFB4853A), bright = new(0xFFD9A94E);

    readonly ReasoningSlideStep page;
    readonly Panel outline = new() { Color = Clear, Border = brass, BorderWidth = Rim, Radius = 8 };
    readonly Image icon;
    readonly DateItem[] cells;
    DateItem? draggedFrom;       // the cell where the drag began; null while it isn't dragged

    /// <summary>The strip with the icon and the cells, on which the frame lies.</summary>
    public SceneObject Row { get; }

    /// <summary>The cell inside the frame.</summary>
    public DateItem current { get; private set; }

    /// <summary>Builds a row with an icon, its cells and the frame on them. The caller lays out the <see cref="Row"/>.</summary>
    internal DragFrame(BoardPiece[] pieces, string iconName, float breadth, ReasoningSlideStep page)
    {
        this.page = page;
        icon = Icon(iconName, 32, Paper.Soft);
        var cellWidth = (breadth - IconWidth - 2 * Rim) / pieces.Length;
        cells = [.. pieces.Select(MakeCell)];
        current = cells[0];
        current.ShowChosen(true);
        this.Name("frame").Object.With(outline).WithChildren(
            Block(brass, 3).FromTop(-5, 34, 10),
            Block(brass, 3).FromBottom(-5, 34, 10));
        Row = Paper.Sheet(rowColor, shadow: 8, radius: 6).Name("row").At(0, 0, 0, Height).Object;
        Row.WithChildren(icon.FromLeft(15));
        Row.WithChildren(cells.Select(cell => cell.Object));
        Row.WithChildren(this.At(current.Object.X, 0, cellWidth, Height + 8));

        DateItem MakeCell(BoardPiece piece, int i)
        {
            const float middleOfCells = IconWidth / 2;      // right of the row's middle, because of the icon
            var stepsFromMiddle = i - (pieces.Length - 1) / 2f;
            var x = middleOfCells + stepsFromMiddle * cellWidth;
            return new DateItem(piece, this, cellWidth).At(x, 0, cellWidth, Height - 2 * Rim);
        }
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

    /// <summary>Moves the frame with the pointer, but not beyond its row, and chooses the nearest cell.</summary>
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

    public void PointerEnter() { if (page.AcceptsInput) outline.Border = bright; }
    public void PointerExit() { if (page.AcceptsInput) outline.Border = brass; }

    public void ShowWrong(bool red)
    {
        outline.Border = red ? Paper.Red : brass;
        icon.Color = red ? Paper.Red : Paper.Soft;
    }

    public void ShowRight()
    {
        outline.Border = Paper.Blue;
        foreach (var cell in cells.Where(cell => cell != current)) cell.Object.FadeTo(0.35f, 0.25f);
    }
}

/// <summary>A cell of a row: a day or an hour.</summary>
sealed class DateItem : Component, IClick
{
    readonly DragFrame frame;
    readonly Text words;

    public BoardPiece Piece { get; }

    internal DateItem(BoardPiece piece, DragFrame frame, float breadth)
    {
        Piece = piece;
        this.frame = frame;
        words = Paper.Label(piece.Text, 20, head: true, spacing: 0.8f);
        const float edge = DragFrame.Rim + 4;       // the frame must not cover the text
        var isTooNarrow = TextLayout.MinWidth(I18N.Say(piece.Text), words.Style) > breadth - 2 * edge;
        if (isTooNarrow) words.Style = words.Style with { Font = "sans" };       // a narrower font, so that no word is broken
        this.Name("cell").Object.With(new Area()).WithChildren(words.Fill(left: edge, right: edge));
        ShowChosen(false);
    }

    public void ShowChosen(bool chosen)
    {
        words.Color = chosen ? Paper.Ink : Paper.Soft;
        words.Object.ScaleTo(chosen ? 1.06f : 0.96f, 0.1f);
    }

    public void Click(PointerEvent e) => frame.GlideTo(this);
}
