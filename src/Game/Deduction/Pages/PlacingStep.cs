namespace Game;

/// <summary>A page on which the player puts cards into places.</summary>
abstract class PlacingStep(BoardPage content, ReasoningMiddle sheet) : ReasoningStep(content, sheet)
{
    protected const float Gap = 14;

    protected readonly List<ReasoningDragRole> cards = [];
    protected readonly List<ReasoningDragBlank> blanks = [];

    /// <summary>True if each place takes only cards of its own; otherwise any right card may lie there.</summary>
    protected bool IsNamed => Content.Places.Length > 0;

    public override bool IsReady => blanks.TrueForAll(blank => blank.Card is not null);
    public override bool IsRight => blanks.TrueForAll(IsFilledCorrectly);
    public override string Progress => DescribeProgress(blanks.Count(IsFilledCorrectly), blanks.Count);

    bool IsFilledCorrectly(ReasoningDragBlank blank)
    {
        var piece = blank.Card?.Piece;
        if (piece is null) return false;
        return IsNamed ? piece.Place == blank.HeadingIndex : piece.Right;
    }

    /// <summary>Puts a dropped card into the nearest place, or sends it home if none is near.</summary>
    public virtual void Drop(ReasoningDragRole card)
    {
        var nearest = blanks.MinBy(DistanceToCard)!;
        var isNear = DistanceToCard(nearest) < nearest.Object.Width * 0.7f;
        MoveTo(card, AcceptsInput && isNear ? nearest : null);

        float DistanceToCard(ReasoningDragBlank blank) => Vector2.Distance(blank.Object.Position, card.Object.Position);
    }

    /// <summary>Moves a clicked card into the next free place, or home.</summary>
    public virtual void MoveOn(ReasoningDragRole card)
    {
        card.Object.ToFront();
        if (card.Blank is not null)
        {
            MoveTo(card, blank: null);
            return;
        }
        var onlyPlace = blanks.Count == 1 ? blanks[0] : null;       // its card is replaced
        var target = blanks.Find(blank => blank.Card is null) ?? onlyPlace;
        if (target is not null) MoveTo(card, target);
    }

    /// <summary>Moves a card into a place, or home if it is null. A card that lies there swaps places with it.</summary>
    protected void MoveTo(ReasoningDragRole card, ReasoningDragBlank? blank)
    {
        var oldPlace = card.Blank;
        var cardThere = blank?.Card;
        AssignPlace(card, blank);
        if (cardThere is not null && cardThere != card) AssignPlace(cardThere, oldPlace);
        Paper.Play(blank is null ? "paper" : "pin");
        sheet.Refresh();
        if (!HasButton && IsReady) sheet.Check();
    }

    static void AssignPlace(ReasoningDragRole card, ReasoningDragBlank? blank)
    {
        // Frees the old place, unless the card that swaps places with this one already lies there.
        if (card.Blank?.Card == card) card.Blank.Card = null;
        card.Blank = blank;
        if (blank is not null) blank.Card = card;
        card.Home = blank?.Object.Position ?? card.startpos;
        card.GlideHome();
    }

    /// <summary>Flashes all laid cards, also the right ones, and sends them home.</summary>
    public override void ShowRed() => ShowMistake(SendCardsHome);

    Routine SendCardsHome()
    {
        var laid = cards.FindAll(card => card.Blank is not null);
        var hasOnePlacePerName = blanks.Count == Content.Places.Length;
        var turns = hasOnePlacePerName ? 6 : 4;     // longer, because each card has to be compared with a name
        yield return Paper.Flash(red => laid.ForEach(card => card.ShowRed(red)), 0.25f, turns);
        laid.ForEach(card => AssignPlace(card, blank: null));
        Paper.Play("paper");
    }

    public override Routine ShowRight()
    {
        foreach (var card in cards.Where(card => card.Blank is null)) card.Object.FadeTo(0, 0.25f);
        yield return 1;
    }
}
