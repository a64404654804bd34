namespace Game;

/// <summary>The page "order": cards are sorted by swapping, and turned over by a click. Named sides count, too.</summary>
sealed class ReasoningOrderStep : ReasoningStep
{
    const float Gap = 10, Margin = 10, Height = 216, HeightWithSides = 360;

    static readonly SKColor warm = new(0xFFF3D28C), cold = new(0xFFB5CBD6);

    readonly List<FlipCard> cards = [];

    public override bool IsReady => true;
    public override bool IsRight => cards.TrueForAll(card => card.IsRight);
    public override string Progress => DescribeCount(cards.Count(card => card.IsRight), cards.Count);

    bool HasNamedSides => Content.Sides.Length > 0;
    protected override string Hint => "^board_turn";

    /// <summary>Lays the cards in one row, or in two if a word would be too long for that.</summary>
    internal ReasoningOrderStep(BoardPage content, ReasoningMiddle sheet) : base(content, sheet)
    {
        var count = content.Pieces.Length;
        var needsTwoRows = !HasNamedSides && content.Pieces.Any(HasWordTooLongForOneRow);
        var columns = needsTwoRows ? (count + 1) / 2 : count;
        var rows = Grid.RowsFor(count, columns);
        var cardSize = new Vector2(CardWidth(columns), HasNamedSides ? HeightWithSides : Height);
        var field = MakeField(rows * (cardSize.Y + Gap) + 30);
        var firstRowCenter = new Vector2(0, (rows - 1) * (cardSize.Y + Gap) / 2);
        var places = new Grid(firstRowCenter, count, columns, Distance: cardSize + new Vector2(Gap));
        for (var i = 0; i < count; i++)
        {
            var card = HasNamedSides ? MakeCardWithNamedSides(i, cardSize) : MakeCardWithPicture(i, cardSize);
            card.PutAt(places[i]);
            cards.Add(card);
            field.Add(card);
        }
        LayOut(field);

        static float CardWidth(int columns) => (Breadth - (columns - 1) * Gap) / columns;
        bool HasWordTooLongForOneRow(BoardPiece piece) =>
            TextLayout.MinWidth(I18N.Say(piece.Text), MakeEventText(piece).Style) > CardWidth(count) - 2 * Margin;
    }

    /// <summary>Makes a card whose sides are two verdicts on its event. The right one has to be up.</summary>
    FlipCard MakeCardWithNamedSides(int number, Vector2 size)
    {
        var piece = Content.Pieces[number];
        var front = MakeNamedSide(piece, Content.Sides[0], warm);
        var back = MakeNamedSide(piece, Content.Sides[1], cold);
        return new FlipCard(this, number, size, front, back, Drop) { CorrectSlot = piece.Place, ShouldFaceUp = !piece.Turned };
    }

    /// <summary>Makes a card with a text, and a picture on its back. Either side may be up: only the order counts.</summary>
    FlipCard MakeCardWithPicture(int number, Vector2 size)
    {
        var piece = Content.Pieces[number];
        var front = Group("card1", MakeEventText(piece).Fill(margin: Margin)).Fill();
        return new FlipCard(this, number, size, front, back: MakePictureSide(piece, size), Drop) { CorrectSlot = piece.Place };
    }

    /// <summary>Makes the back of a card: a picture, with the text below it because sorting needs it.</summary>
    static SceneObject MakePictureSide(BoardPiece piece, Vector2 size)
    {
        var textHeight = HeightOf(piece.Text, 20, size.X - 2 * Margin, 1.05f) + Margin;
        var picture = piece.Face != "" ? Avatar(piece.Face, 2) : Picture("Image/" + piece.Picture);
        return Group("card0",
            picture.Fill(left: Margin, top: Margin, right: Margin, bottom: textHeight + 6),
            MakeEventText(piece).AlongBottom(height: textHeight, sides: Margin)).Fill();
    }

    static Text MakeEventText(BoardPiece piece) => Paper.Label(piece.Text, 20, spacing: 1.05f);

    /// <summary>Makes a side of a card: the face of the verdict, the event, and the verdict on it, such as "like her".</summary>
    static SceneObject MakeNamedSide(BoardPiece cardEvent, BoardPiece verdict, SKColor color)
    {
        var verdictText = OneLine(verdict.Text, 22, Paper.Ink, TextAlign.Center, font: "serif");
        return Group("side",
            Avatar(verdict.Face, 2).AlongTop(top: 12, height: 176, sides: 12),
            MakeEventText(cardEvent).Fill(left: 12, top: 192, right: 12, bottom: 62),
            Block(color, 2).AlongBottom(bottom: 12, height: 46, sides: 12).WithChildren(verdictText.Fill())).Fill();
    }

    /// <summary>Swaps a dropped card with the nearest one, or sends it back if its own place is nearer.</summary>
    public void Drop(FlipCard card)
    {
        var near = cards.Where(other => other != card).MinBy(DistanceToHomeOf)!;
        if (DistanceToHomeOf(near) < DistanceToHomeOf(card))
        {
            (card.Home, near.Home) = (near.Home, card.Home);
            (card.Slot, near.Slot) = (near.Slot, card.Slot);
            near.GlideHome(0.25f);
        }
        card.GlideHome(0.2f);
        Paper.Play("paper");

        float DistanceToHomeOf(FlipCard other) => Vector2.Distance(other.Home, card.Object.Position);
    }

    /// <summary>Flashes the wrong cards, or all on pages with named sides, so that the wrong ones aren't given away.</summary>
    public override void ShowRed()
    {
        foreach (var card in cards.Where(card => HasNamedSides || !card.IsRight)) card.SetRed();
    }

    public override Routine ShowRight()
    {
        foreach (var card in cards) card.Object.MoveYTo(card.Home.Y + 8, 0.12f).After(card.Slot * 0.08f);
        yield return 0.8f;
    }
}
