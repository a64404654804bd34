using Data;
using Engine;

namespace Game;

/// <summary>The page "connect": the player ties each card on the left to a card on the right with a thread. It is checked when all are tied.</summary>
sealed class ReasoningLineStep : ReasoningStep
{
    readonly List<DragLine> left = [], right = [];

    /// <summary>The card clicked first; clicking one on the other side ties them.</summary>
    DragLine? chosen;

    public override bool HasButton => false;
    public override bool IsReady => left.TrueForAll(dot => dot.TiedTo is not null);
    public override bool IsRight => left.TrueForAll(IsTiedCorrectly);

    bool IsTiedCorrectly(DragLine dot) => dot.TiedTo?.Piece?.Place == left.IndexOf(dot);

    protected override string ActionWord => "tied";
    public override string Progress => DescribeProgress(left.Count(IsTiedCorrectly), left.Count);

    protected override string Hint => "^board_threads";

    protected override SceneObject[] Look()
    {
        const float narrow = 230, wide = 360;
        left.AddRange(Step.Places.Select(text => DragLine.Make(text, null, this)));
        right.AddRange(Step.Pieces.Select(piece => DragLine.Make(piece.Text, piece, this)));
        var first = Column(56, left.Select(dot => dot.Object)).Pin(0, 0.5f).At(0, 0, narrow, 0);
        var second = Column(10, right.Select(dot => dot.Object)).Pin(1, 0.5f).At(0, 0, wide, 0);
        return [Group("field", first, second).With(new HeightOfHigher { One = first, Other = second })];
    }

    /// <summary>Gives the object the height of the higher of two columns.</summary>
    sealed class HeightOfHigher : Component, IArranges
    {
        public required SceneObject One, Other;
        public void Arrange() => Object.Height = Math.Max(One.Height, Other.Height);
    }

    // --- threads -----------------------------------------------------------------------------------------------

    /// <summary>Chooses a card, ties it to the chosen one, or drops the choice if it is clicked again.</summary>
    public void Choose(DragLine dot)
    {
        var from = chosen;
        SetChosen(from == dot ? null : dot);
        if (from is null || left.Contains(from) == left.Contains(dot)) Paper.Play(chosen is null ? "paper" : "unpin");
        else FinishThread(from, StartThread(from), dot);
    }

    void SetChosen(DragLine? dot)
    {
        chosen?.ShowChosen(false);
        chosen = dot;
        chosen?.ShowChosen(true);
    }

    /// <summary>Starts a new thread at a card. Its other end follows the pointer until it is tied.</summary>
    public Yarn StartThread(DragLine from)
    {
        SetChosen(null);
        Untie(from);
        Paper.Play("unpin");
        from.Pin.Stuck = true;
        return middle.Tie(from.Pin, null, 0);
    }

    /// <summary>Ties the thread to a card on the other side, or removes it if that card is taken or there is none.</summary>
    public void FinishThread(DragLine from, Yarn yarn, DragLine? to)
    {
        if (to is null || to.TiedTo is not null || left.Contains(from) == left.Contains(to))
        {
            from.Pin.Stuck = false;
            yarn.Object.Destroy();
            return;
        }
        (yarn.To, to.Pin.Stuck) = (to.Pin, true);
        (from.TiedTo, to.TiedTo, from.Yarn, to.Yarn) = (to, from, yarn, yarn);
        Paper.Play("thread");
        if (IsReady) middle.Check();
    }

    static void Untie(DragLine dot)
    {
        if (dot.TiedTo is not { } other) return;
        dot.Yarn?.Object.Destroy();
        (dot.TiedTo, other.TiedTo, dot.Yarn, other.Yarn) = (null, null, null, null);
        dot.Pin.Stuck = other.Pin.Stuck = false;
    }

    /// <summary>Flashes the tied cards red, then removes all threads.</summary>
    public override void ShowRed() => ShowMistake(DropThreads);

    Routine DropThreads()
    {
        yield return Paper.Flash(red =>
        {
            foreach (var dot in left) dot.Object.Get<Panel>()!.Border = dot.TiedTo!.Object.Get<Panel>()!.Border = red ? Paper.Red : Paper.Edge;
        }, 0.25f, turns: 6);
        left.ForEach(Untie);
        Paper.Play("unpin");
    }

    public override Routine ShowRight()
    {
        foreach (var dot in right) if (dot.TiedTo is null) dot.Object.FadeTo(0, 0.25f);
        yield return 1.2f;
    }
}

/// <summary>A card that can be tied to another one, by dragging a thread or by two clicks.</summary>
sealed class DragLine : Component, IClick, IBeginDrag, IDrag, IEndDrag, IEnter, IExit
{
    ReasoningLineStep page = null!;
    Yarn? draggedYarn;
    DragLine? tiedBefore;       // the card it was tied to before the drag; tied again if the drag is cancelled
    Panel paper = null!;
    bool isChosen;

    public BoardPiece? Piece { get; private init; }
    public Pin Pin { get; } = new();

    /// <summary>The card at the other end of the thread.</summary>
    public DragLine? TiedTo { get; set; }
    public Yarn? Yarn { get; set; }

    internal static DragLine Make(string text, BoardPiece? piece, ReasoningLineStep page)
    {
        var dot = new DragLine { Piece = piece, page = page, paper = Paper.Sheet(Paper.Strip, shadow: 6, radius: 2) };
        var side = piece is null ? 1 : 0;
        dot.Name("dot").Object.With(dot.paper).With(new LayoutGroup { Stretches = true, Left = side == 0 ? 40 : 18, Right = side == 0 ? 16 : 40, Top = 12, Bottom = 12 })
            .Holds(Paper.Paragraph(text, 20), dot.Pin.Pin(side, 0.5f).At(side == 0 ? 14 : -14, 0).Object.With(new LayoutIgnored()));
        return dot;
    }

    public void BeginDrag(PointerEvent e)
    {
        if (!page.AcceptsInput) return;
        tiedBefore = TiedTo;
        (draggedYarn = page.StartThread(this)).MoveLooseEnd(e.Pixel);
    }

    public void Drag(PointerEvent e) => draggedYarn?.MoveLooseEnd(e.Pixel);

    public void EndDrag(PointerEvent e)
    {
        if (draggedYarn is null) return;
        page.FinishThread(this, draggedYarn, e.IsTaken ? tiedBefore : Stage.Current.Input.Hit(e.Pixel)?.GetAbove<DragLine>() is { } to && to != this ? to : null);
        draggedYarn = null;
    }

    public void Click(PointerEvent e)
    {
        if (page.AcceptsInput) page.Choose(this);
    }

    public void ShowChosen(bool on)
    {
        isChosen = on;
        paper.Border = on ? Paper.Blue : Paper.Edge;
    }

    public void PointerEnter() { if (page.AcceptsInput && !isChosen) paper.Border = Paper.Soft; }
    public void PointerExit() { if (page.AcceptsInput && !isChosen) paper.Border = Paper.Edge; }
}
