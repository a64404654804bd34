namespace Game;

/// <summary>A page on which the player puts cards into places.</summary>
abstract class PlacingStep(BoardPage content, ReasoningMiddle sheet) : ReasoningStep(content, sheet)
{
    protected const float Gap = 14;

    protected readonly List<ReasoningDragRole> cards = [];
    protected readonly List<ReasoningDragBlank> cardPlaces = [];

    /// <summary>True if each place takes only cards of its own; otherwise any right card may lie there.</summary>
    protected bool IsNamed => Content.Places.Length > 0;

    public override bool IsReady => cardPlaces.TrueForAll(place => place.Card is not null);
    public override bool IsRight => cardPlaces.TrueForAll(IsFilledCorrectly);
    public override string Progress => DescribeProgress(cardPlaces.Count(IsFilledCorrectly), cardPlaces.Count);

    bool IsFilledCorrectly(ReasoningDragBlank place)
    {
        var piece = place.Card?.Piece;
        if (piece is null) return false;
        return IsNamed ? piece.Place == place.HeadingIndex : piece.Right;
    }

    /// <summary>Puts a dropped card into the nearest place, or sends it home if none is near.</summary>
    public virtual void Drop(ReasoningDragRole card)
    {
        var nearest = cardPlaces.MinBy(DistanceToCard)!;
        var isNear = DistanceToCard(nearest) < nearest.Object.Width * 0.7f;
        MoveTo(card, AcceptsInput && isNear ? nearest : null);

        float DistanceToCard(ReasoningDragBlank place) => Vector2.Distance(place.Object.Position, card.Object.Position);
    }

    /// <summary>Moves a clicked card into the next free place, or home.</summary>
    public virtual void MoveOn(ReasoningDragRole card)
    {
        card.Object.ToFront();
        if (card.Blank is not null)
        {
            MoveTo(card, place: null);
            return;
        }
        var onlyPlace = cardPlaces.Count == 1 ? cardPlaces[0] : null;       // its card is replaced
        var target = cardPlaces.Find(place => place.Card is null) ?? onlyPlace;
        if (target is not null) MoveTo(card, target);
    }

    /// <summary>Moves a card into a place, or home if it is null. A card that lies there swaps places with it.</summary>
    protected void MoveTo(ReasoningDragRole card, ReasoningDragBlank? place)
    {
        var oldPlace = card.Blank;
        var cardThere = place?.Card;
        AssignPlace(card, place);
        if (cardThere is not null && cardThere != card) AssignPlace(cardThere, oldPlace);
        Paper.Play(place is null ? "paper" : "pin");
        sheet.Refresh();
        if (!HasButton && IsReady) sheet.Check();
    }

    static void AssignPlace(ReasoningDragRole card, ReasoningDragBlank? place)
    {
        // Frees the old place, unless the card that swaps places with this one already lies there.
        if (card.Blank?.Card == card) card.Blank.Card = null;
        card.Blank = place;
        if (place is not null) place.Card = card;
        card.Home = place?.Object.Position ?? card.startpos;
        card.GlideHome();
    }

    /// <summary>Flashes all laid cards, also the right ones, and sends them home.</summary>
    public override void ShowRed() => ShowMistake(SendCardsHome);

    Routine SendCardsHome()
    {
        var laid = cards.FindAll(card => card.Blank is not null);
        var hasOnePlacePerName = cardPlaces.Count == Content.Places.Length;
        var turns = hasOnePlacePerName ? 6 : 4;     // longer, because each card has to be compared with a name
        yield return Paper.Flash(red => laid.ForEach(card => card.ShowRed(red)), 0.25f, turns);
        laid.ForEach(card => AssignPlace(card, place: null));
        Paper.Play("paper");
    }

    public override Routine ShowRight()
    {
        foreach (var card in cards.Where(card => card.Blank is null)) card.Object.FadeTo(0, 0.25f);
        yield return 1;
    }
}
