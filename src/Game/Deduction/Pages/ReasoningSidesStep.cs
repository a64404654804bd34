using static Game.Theme;

namespace Game;

/// <summary>
/// The page "place" where each place takes several cards: the player sorts them under headings. If the
/// cards have labels to move, such as "A", their texts stay readable below and only the labels are sorted.
/// </summary>
sealed class ReasoningSidesStep : PlacingStep
{
    const float TopMargin = 8, Padding = 10, CardGap = 8, MinCardHeight = 62, LabelSize = 56, SectionGap = 26;

    /// <summary>One for each heading, with the heading and the places under it.</summary>
    readonly List<SceneObject> areas = [];

    public static bool IsFor(BoardPage step) => CountPieces(step, 0) > 1;

    static int CountPieces(BoardPage step, int heading) => step.Pieces.Count(piece => piece.Place == heading);

    protected override string Hint => "^board_sides";

    /// <summary>Lays out the headings side by side, each with places for its cards, and the cards below them.</summary>
    internal ReasoningSidesStep(BoardPage content, ReasoningMiddle sheet) : base(content, sheet)
    {
        var hasLabels = content.Pieces[0].CardLabel != "";
        var headings = content.Places;
        var areaWidth = (Breadth - (headings.Length - 1) * Gap) / headings.Length;
        var headingHeight = headings.Max(heading => MathF.Max(56, HeightOf(heading, 20, areaWidth - 8, 1.1f) + 8));
        var mostUnderOneHeading = headings.Select((_, i) => CountPieces(content, i)).Max();
        var cardSize = hasLabels ? new Vector2(LabelSize) : SizeOfWholeCards(areaWidth - 2 * Padding);
        // Under their heading, labels lie side by side, and whole cards one below the other.
        var columnsUnderHeading = hasLabels ? mostUnderOneHeading : 1;
        // Below the headings, each label has a row for itself and its text; whole cards lie in columns.
        var columnsBelow = hasLabels ? 1 : headings.Length;
        var rowGap = hasLabels ? CardGap + 4 : CardGap;
        var rowsUnderHeading = mostUnderOneHeading / columnsUnderHeading;
        var areaHeight = headingHeight + rowsUnderHeading * (cardSize.Y + CardGap) + Padding - CardGap;
        var rows = Grid.RowsFor(content.Pieces.Length, columnsBelow);
        var rowHeight = cardSize.Y + rowGap;
        var height = TopMargin + areaHeight + SectionGap + rows * rowHeight;
        var field = MakeField(height);

        for (var i = 0; i < headings.Length; i++) AddArea(i);
        for (var i = 0; i < content.Pieces.Length; i++) AddCard(i);
        field.WithChildren(cards.Select(card => card.Object));        // in front of all texts
        LayOut(field);

        void AddArea(int heading)
        {
            var stepsFromMiddle = heading - (headings.Length - 1) / 2f;
            var centerX = stepsFromMiddle * (areaWidth + Gap);
            var title = Label(headings[heading], 20, Paper.Ink, TextAlign.Center).Serif();
            var area = Block(Paper.Edge.WithAlpha(90), radius: 3).Name("side" + heading).Object;
            areas.Add(area);
            field.Add(area.At(centerX, (height - areaHeight) / 2 - TopMargin, areaWidth, areaHeight).WithChildren(
                title.AlongTop(top: 4, height: headingHeight - 8, sides: 4),
                Block(Paper.Red.WithAlpha(90)).AlongTop(top: headingHeight - 8, height: 2, sides: Padding)));
            var count = CountPieces(content, heading);
            var firstRowCenter = new Vector2(centerX, height / 2 - TopMargin - headingHeight - cardSize.Y / 2);
            var distance = cardSize + new Vector2(3 * CardGap, CardGap);
            var positions = new Grid(firstRowCenter, count, columnsUnderHeading, distance);
            for (var i = 0; i < count; i++)
            {
                var place = new ReasoningDragBlank(heading, positions[i], cardSize);
                cardPlaces.Add(place);
                field.Add(place);
            }
        }

        void AddCard(int i)
        {
            var card = new ReasoningDragRole(content.Pieces[i], this, i, cardSize);
            var (column, row) = (i % columnsBelow, i / columnsBelow);
            var stepsFromMiddle = column - (columnsBelow - 1) / 2f;
            var x = stepsFromMiddle * (areaWidth + Gap);
            var cardsTop = height / 2 - TopMargin - areaHeight - SectionGap;        // below the headings and their places
            var y = cardsTop - row * rowHeight - cardSize.Y / 2;
            if (hasLabels)
            {
                x = (cardSize.X - Breadth) / 2;     // at the left edge, in front of its text
                field.Add(MakeLabelledText(card).At(0, y, Breadth, cardSize.Y));
            }
            card.PutAt(new(x, y));
            cards.Add(card);
        }
    }

    Vector2 SizeOfWholeCards(float breadth) =>
        new(breadth, Content.Pieces.Max(piece => MathF.Max(MinCardHeight, ReasoningDragRole.HeightOf(piece, breadth))));

    /// <summary>Makes the text behind a card that shows only its label. A click on the text moves the card, too.</summary>
    SceneObject MakeLabelledText(ReasoningDragRole card)
    {
        var label = OneLine(card.Piece.CardLabel, 30, Paper.Soft.WithAlpha(110), TextAlign.Center, font: "serif");
        var text = Label(card.Piece.Text, Body, Paper.Ink);
        var strip = new Panel { Color = Paper.Strip.WithAlpha(150), Border = Paper.Edge, Radius = 2 }.Name("sentence").Object;
        return strip.OnClick(MoveCard).WithChildren(
            label.AlongLeft(width: LabelSize),
            text.Fill(left: LabelSize + 18, right: 12));

        void MoveCard()
        {
            if (AcceptsInput) MoveOn(card);
        }
    }

    ReasoningDragBlank? FreePlaceUnder(int heading) =>
        cardPlaces.Find(place => place.HeadingIndex == heading && place.Card is null);

    /// <summary>Puts a card into the first free place under the heading, or swaps it with the nearest card there.</summary>
    public override void Drop(ReasoningDragRole card)
    {
        var heading = AcceptsInput ? areas.FindIndex(IsUnderCard) : -1;
        if (heading < 0) MoveTo(card, place: null);        // goes home
        else if (card.Blank?.HeadingIndex == heading) MoveTo(card, card.Blank);        // back to its place there
        else MoveTo(card, FreePlaceUnder(heading) ?? NearestPlaceUnder(heading));       // swaps if the place isn't free

        bool IsUnderCard(SceneObject area) =>
            MathF.Abs(area.X - card.Object.X) < area.Width / 2 && MathF.Abs(area.Y - card.Object.Y) < area.Height / 2;

        ReasoningDragBlank? NearestPlaceUnder(int heading) =>
            cardPlaces.Where(place => place.HeadingIndex == heading).MinBy(DistanceToCard);

        float DistanceToCard(ReasoningDragBlank place) => Vector2.Distance(place.Object.Position, card.Object.Position);
    }

    /// <summary>Moves a clicked card under the next heading that has a free place, or home if there is none.</summary>
    public override void MoveOn(ReasoningDragRole card)
    {
        card.Object.ToFront();
        var currentHeading = card.Blank?.HeadingIndex ?? -1;
        var next = cardPlaces.Find(place => place.HeadingIndex > currentHeading && place.Card is null);
        MoveTo(card, next);
    }
}
