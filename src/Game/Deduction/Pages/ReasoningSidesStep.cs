using System.Numerics;
using Data;
using Engine;
using static Game.Theme;

namespace Game;

/// <summary>
/// The page "place" where each place takes several cards: the player sorts them under headings. If the
/// cards have labels to move, such as "A", their texts stay readable below and only the labels are sorted.
/// </summary>
sealed class ReasoningSidesStep : PlacingStep
{
    const float TopMargin = 8, Padding = 10, CardGap = 8, MinCardHeight = 62, LabelSize = 56, SectionGap = 26;

    readonly List<SceneObject> areas = [];

    public static bool IsFor(BoardPage step) => CountPieces(step, 0) > 1;

    static int CountPieces(BoardPage step, int side) => step.Pieces.Count(piece => piece.Place == side);

    protected override string Hint => "^board_sides";

    /// <summary>Lays out the headings side by side, each with places for its cards, and the cards below them.</summary>
    internal ReasoningSidesStep(BoardPage content, ReasoningMiddle sheet) : base(content, sheet)
    {
        var hasLabels = content.Pieces[0].CardLabel != "";
        var headings = content.Places;
        var areaWidth = (Breadth - (headings.Length - 1) * Gap) / headings.Length;
        var headingHeight = headings.Max(heading => MathF.Max(56, HeightOf(heading, 20, areaWidth - 8, 1.1f) + 8));
        var mostUnderOneHeading = headings.Select((_, side) => CountPieces(content, side)).Max();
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
        var field = Group("field").At(0, 0, 0, height);

        for (var side = 0; side < headings.Length; side++) AddArea(side);
        for (var i = 0; i < content.Pieces.Length; i++) AddCard(i);
        field.WithChildren(cards.Select(card => card.Object));        // in front of all texts
        LayOut(field);

        // Adds a heading and the places under it.
        void AddArea(int side)
        {
            var stepsFromMiddle = side - (headings.Length - 1) / 2f;
            var centerX = stepsFromMiddle * (areaWidth + Gap);
            var heading = Label(headings[side], 20, Paper.Ink, TextAlign.Center).Serif();
            var area = Block(Paper.Edge.WithAlpha(90), radius: 3).Name("side" + side).Object;
            areas.Add(area);
            field.Add(area.At(centerX, (height - areaHeight) / 2 - TopMargin, areaWidth, areaHeight).WithChildren(
                heading.AlongTop(top: 4, height: headingHeight - 8, sides: 4),
                Block(Paper.Red.WithAlpha(90)).AlongTop(top: headingHeight - 8, height: 2, sides: Padding)));
            var count = CountPieces(content, side);
            var firstRowCenter = new Vector2(centerX, height / 2 - TopMargin - headingHeight - cardSize.Y / 2);
            var distance = cardSize + new Vector2(3 * CardGap, CardGap);
            var places = new Grid(firstRowCenter, count, columnsUnderHeading, distance);
            for (var i = 0; i < count; i++)
            {
                var blank = new ReasoningDragBlank(side, places[i], cardSize);
                blanks.Add(blank);
                field.Add(blank);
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

    ReasoningDragBlank? FreePlaceUnder(int side) => blanks.Find(blank => blank.HeadingIndex == side && blank.Card is null);

    /// <summary>Puts a card into the first free place under the heading, or swaps it with the nearest card there.</summary>
    public override void Drop(ReasoningDragRole card)
    {
        var side = AcceptsInput ? areas.FindIndex(IsUnderCard) : -1;
        if (side < 0) MoveTo(card, blank: null);        // not under a heading: goes home
        else if (card.Blank?.HeadingIndex == side) MoveTo(card, card.Blank);        // back to its place there
        else MoveTo(card, FreePlaceUnder(side) ?? NearestPlaceUnder(side));

        bool IsUnderCard(SceneObject area) =>
            MathF.Abs(area.X - card.Object.X) < area.Width / 2 && MathF.Abs(area.Y - card.Object.Y) < area.Height / 2;

        ReasoningDragBlank? NearestPlaceUnder(int side) =>
            blanks.Where(blank => blank.HeadingIndex == side).MinBy(DistanceToCard);

        float DistanceToCard(ReasoningDragBlank blank) => Vector2.Distance(blank.Object.Position, card.Object.Position);
    }

    /// <summary>Moves a clicked card under the next heading that has a free place, or home if there is none.</summary>
    public override void MoveOn(ReasoningDragRole card)
    {
        card.Object.ToFront();
        var currentHeading = card.Blank?.HeadingIndex ?? -1;
        var next = blanks.Find(blank => blank.HeadingIndex > currentHeading && blank.Card is null);
        MoveTo(card, next);
    }
}
