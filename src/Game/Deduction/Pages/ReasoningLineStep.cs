namespace Game;

/// <summary>The page "connect": the player ties each card on the left to one on the right. Checked when all are tied.</summary>
sealed class ReasoningLineStep : ReasoningStep
{
    readonly List<DragLine> leftCards, rightCards;

    /// <summary>The card clicked first; clicking one on the other side ties them.</summary>
    DragLine? chosen;

    public override bool HasButton => false;
    public override bool IsReady => leftCards.TrueForAll(card => card.TiedTo is not null);
    public override bool IsRight => leftCards.TrueForAll(IsTiedCorrectly);

    bool IsTiedCorrectly(DragLine card) => card.TiedTo?.Piece?.Place == leftCards.IndexOf(card);
    bool AreOnSameSide(DragLine one, DragLine other) => leftCards.Contains(one) == leftCards.Contains(other);

    protected override string ActionWord => "tied";
    public override string Progress => DescribeProgress(leftCards.Count(IsTiedCorrectly), leftCards.Count);
    protected override string Hint => "^board_threads";

    internal ReasoningLineStep(BoardPage content, ReasoningMiddle sheet) : base(content, sheet)
    {
        const float narrow = 230, wide = 360;
        leftCards = [.. content.Places.Select(text => new DragLine(text, piece: null, this))];
        rightCards = [.. content.Pieces.Select(piece => new DragLine(piece.Text, piece, this))];
        var left = Column(56, leftCards.Select(card => card.Object)).FromLeft(0, narrow, 0);
        var right = Column(10, rightCards.Select(card => card.Object)).FromRight(0, wide, 0);
        LayOut(Group("field", left, right).With(new HeightOfHigher { One = left, Other = right }));
    }

    /// <summary>Gives the object the height of the higher of two columns.</summary>
    sealed class HeightOfHigher : Component, IArranges
    {
        public required SceneObject One, Other;
        public void Arrange() => Object.Height = Math.Max(One.Height, Other.Height);
    }

    // --- threads -----------------------------------------------------------------------------------------------

    /// <summary>Chooses a card, ties it to the chosen one, or drops the choice if it is clicked again.</summary>
    public void Choose(DragLine card)
    {
        var from = chosen;
        if (from == card)
        {
            SetChosen(null);
            Paper.Play("paper");
            return;
        }
        var canTie = from is not null && !AreOnSameSide(from, card);
        SetChosen(card);
        if (!canTie)
        {
            Paper.Play("unpin");
            return;
        }
        var thread = StartThread(from!);        // deselects the card again: no card stays chosen once two are tied
        FinishThread(from!, thread, card);
    }

    void SetChosen(DragLine? card)
    {
        chosen?.ShowChosen(false);
        chosen = card;
        chosen?.ShowChosen(true);
    }

    /// <summary>Starts a new thread at a card. Its other end follows the pointer until it is tied.</summary>
    public Yarn StartThread(DragLine from)
    {
        SetChosen(null);
        Untie(from);
        Paper.Play("unpin");
        from.ThreadTack.Stuck = true;
        return sheet.Tie(from.ThreadTack, to: null, bend: 0);
    }

    /// <summary>Ties the thread to a card on the other side, or removes it if that card is taken or there is none.</summary>
    public void FinishThread(DragLine from, Yarn yarn, DragLine? to)
    {
        if (to is null || to.TiedTo is not null || AreOnSameSide(from, to))
        {
            from.ThreadTack.Stuck = false;
            yarn.Object.Destroy();
            return;
        }
        yarn.To = to.ThreadTack;
        to.ThreadTack.Stuck = true;
        from.TiedTo = to;
        to.TiedTo = from;
        from.Yarn = to.Yarn = yarn;
        Paper.Play("thread");
        if (IsReady) sheet.Check();
    }

    static void Untie(DragLine card)
    {
        if (card.TiedTo is not { } other) return;
        card.Yarn?.Object.Destroy();
        card.TiedTo = other.TiedTo = null;
        card.Yarn = other.Yarn = null;
        card.ThreadTack.Stuck = other.ThreadTack.Stuck = false;
    }

    /// <summary>Flashes the tied cards red, then removes all threads, also the right ones.</summary>
    public override void ShowRed() => ShowMistake(DropThreads);

    Routine DropThreads()
    {
        yield return Paper.Flash(ShowTiedRed, 0.25f, turns: 6);
        leftCards.ForEach(Untie);
        Paper.Play("unpin");

        void ShowTiedRed(bool red)
        {
            foreach (var card in leftCards)
            {
                card.ShowRed(red);
                card.TiedTo!.ShowRed(red);      // all are tied, or the page wouldn't have been checked
            }
        }
    }

    public override Routine ShowRight()
    {
        foreach (var card in rightCards.Where(card => card.TiedTo is null)) card.Object.FadeTo(0, 0.25f);
        yield return 1.2f;
    }
}

/// <summary>A card that can be tied to another one, by dragging a thread or by two clicks.</summary>
sealed class DragLine : Component, IClick, IBeginDrag, IDrag, IEndDrag, IEnter, IExit
{
    readonly ReasoningLineStep page;
    readonly Panel paper = Paper.Sheet(Paper.Strip, shadow: 6, radius: 2);
    Yarn? draggedYarn;
    DragLine? tiedBefore;       // the card to which this one was tied before the drag
    bool isChosen;

    /// <summary>The piece of a card on the right; null for the cards on the left, which are the page's places.</summary>
    public BoardPiece? Piece { get; }

    public Tack ThreadTack { get; } = new();

    /// <summary>The card at the other end of the thread.</summary>
    public DragLine? TiedTo { get; set; }
    public Yarn? Yarn { get; set; }

    internal DragLine(string text, BoardPiece? piece, ReasoningLineStep page)
    {
        Piece = piece;
        this.page = page;
        // The tack is on the edge towards the other cards.
        var isOnRight = piece is not null;
        if (isOnRight) ThreadTack.FromLeft(14); else ThreadTack.FromRight(14);
        ThreadTack.Object.With(new LayoutIgnored());
        var (left, right) = isOnRight ? (40, 16) : (18, 40);        // wider on the side of the tack
        var layout = new LayoutGroup { Stretches = true, Left = left, Right = right, Top = 12, Bottom = 12 };
        this.Name("dot").Object.With(paper).With(layout).WithChildren(Paper.Paragraph(text, 20), ThreadTack);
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
        var end = e.IsCancelled ? tiedBefore : CardBelow();     // a cancelled drag restores the old thread
        page.FinishThread(this, draggedYarn, end);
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
