namespace Game;

/// <summary>The page "turn": the player turns down the cards that can't be right; their pictures go dark.</summary>
sealed class ReasoningTurnStep : ReasoningStep
{
    const float Gap = 12, MarginAround = 18, PictureHeight = 204, MinCaptionHeight = 96, CaptionMargin = 8;

    readonly float captionHeight;
    readonly List<FlipCard> cards = [];

    public override bool IsReady => true;
    public override bool IsRight => cards.TrueForAll(card => card.IsRight);
    protected override string Hint => "^board_turndown";

    /// <summary>Lays the cards side by side. On its back, each has the same picture in the dark.</summary>
    internal ReasoningTurnStep(BoardPage content, ReasoningMiddle sheet) : base(content, sheet)
    {
        var count = content.Pieces.Length;
        var breadth = (Breadth - (count - 1) * Gap) / count;
        captionHeight = MathF.Max(MinCaptionHeight, content.Pieces.Max(TextHeight));
        var size = new Vector2(breadth, PictureHeight + captionHeight);
        var places = new Grid(FirstRowCenter: default, count, Columns: count, Distance: new(size.X + Gap, 0));
        var field = MakeField(size.Y + 2 * MarginAround);
        for (var i = 0; i < count; i++)
        {
            var piece = content.Pieces[i];
            var front = MakeSide(piece, isDark: false);
            var back = MakeSide(piece, isDark: true);
            var card = new FlipCard(this, i, size, front, back) { ShouldFaceUp = piece.Right };
            card.PutAt(places[i]);
            cards.Add(card);
            field.Add(card);
        }
        LayOut(field);

        float TextHeight(BoardPiece piece) => HeightOf(piece.Text, 20, breadth - 2 * CaptionMargin, 1.05f);
    }

    /// <summary>Makes one side of a card. The text is on both sides, so that the player can reconsider.</summary>
    SceneObject MakeSide(BoardPiece piece, bool isDark)
    {
        var shadeAlpha = isDark ? 214 : 0;
        var shade = Block(Theme.Ground.WithAlpha((byte)shadeAlpha), radius: 2);
        var caption = Paper.Label(piece.Text, 20, isDark ? Paper.Soft : Paper.Ink, spacing: 1.05f);
        return Group("side",
            Picture("Image/" + piece.Picture, Framing.Cover, radius: 2).Fill(left: 10, top: 10, right: 10, bottom: captionHeight),
            shade.Fill(left: 10, top: 10, right: 10, bottom: captionHeight),
            caption.AlongBottom(height: captionHeight, sides: CaptionMargin)).Fill();
    }

    /// <summary>Flashes all cards: otherwise the page would tell which ones are right.</summary>
    public override void ShowRed()
    {
        foreach (var card in cards) card.SetRed();
    }

    public override Routine ShowRight()
    {
        foreach (var card in cards.Where(card => card.IsFaceUp)) card.Object.MoveYTo(10, 0.2f);
        yield return 0.7f;
    }
}
