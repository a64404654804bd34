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
        if (from is null || left.Contains(from) == left.Contains(dot))
        {
            Paper.Play(chosen is null ? "paper" : "unpin");
            return;
        }
        var thread = StartThread(from);
        FinishThread(from, thread, dot);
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
        yarn.To = to.Pin;
        to.Pin.Stuck = true;
        (from.TiedTo, to.TiedTo) = (to, from);
        from.Yarn = to.Yarn = yarn;
        Paper.Play("thread");
        if (IsReady) middle.Check();
    }

    static void Untie(DragLine dot)
    {
        if (dot.TiedTo is not { } other) return;
        dot.Yarn?.Object.Destroy();
        dot.TiedTo = other.TiedTo = null;
        dot.Yarn = other.Yarn = null;
        dot.Pin.Stuck = other.Pin.Stuck = false;
    }

    /// <summary>Flashes the tied cards red, then removes all threads.</summary>
    public override void ShowRed() => ShowMistake(DropThreads);

    Routine DropThreads()
    {
        yield return Paper.Flash(ShowTiedRed, 0.25f, turns: 6);
        left.ForEach(Untie);
        Paper.Play("unpin");

        void ShowTiedRed(bool red)
        {
            foreach (var dot in left)
            {
                dot.ShowRed(red);
                dot.TiedTo!.ShowRed(red);
            }
        }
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
        var isPinLeft = piece is not null;
        var room = new LayoutGroup { Stretches = true, Left = isPinLeft ? 40 : 18, Right = isPinLeft ? 16 : 40, Top = 12, Bottom = 12 };
        var pin = isPinLeft ? dot.Pin.Pin(0, 0.5f).At(14, 0) : dot.Pin.Pin(1, 0.5f).At(-14, 0);
        dot.Name("dot").Object.With(dot.paper).With(room).WithChildren(Paper.Paragraph(text, 20), pin.Object.With(new LayoutIgnored()));
        return dot;
    }

    public void BeginDrag(PointerEvent e)
    {
        if (!page.AcceptsInput) return;
        tiedBefore = TiedTo;
        draggedYarn = page.StartThread(this);
        draggedYarn.MoveLooseEnd(e.Pixel);
    }

    public void Drag(PointerEvent e) => draggedYarn?.MoveLooseEnd(e.Pixel);

    public void EndDrag(PointerEvent e)
    {
        if (draggedYarn is null) return;
        page.FinishThread(this, draggedYarn, e.IsCancelled ? tiedBefore : CardBelow());
        draggedYarn = null;

        DragLine? CardBelow()
        {
            var card = Stage.Current.Input.Hit(e.Pixel)?.GetAbove<DragLine>();
            return card == this ? null : card;
        }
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

    public void ShowRed(bool red) => paper.Border = red ? Paper.Red : Paper.Edge;

    public void PointerEnter() { if (page.AcceptsInput && !isChosen) paper.Border = Paper.Soft; }
    public void PointerExit() { if (page.AcceptsInput && !isChosen) paper.Border = Paper.Edge; }
}
