using System.Numerics;
using Engine;

namespace Game;

/// <summary>The page "turn": the player turns down the cards that can't be right; their pictures go dark.</summary>
sealed class ReasoningTurnStep : ReasoningStep
{
    const float Gap = 12, PictureHeight = 204, MinCaptionHeight = 96;

    float captionHeight;

    readonly List<FlipCard> cards = [];

    public override bool IsReady => true;
    public override bool IsRight => cards.TrueForAll(card => card.IsRight);
    protected override string Hint => "^board_turndown";

    protected override SceneObject[] Look()
    {
        var breadth = (Breadth - (Content.Pieces.Length - 1) * Gap) / Content.Pieces.Length;
        captionHeight = Content.Pieces.Max(piece => MathF.Max(MinCaptionHeight, HeightOf(piece.Text, 20, breadth - 16, 1.05f)));
        var size = new Vector2(breadth, PictureHeight + captionHeight);
        var field = Group("field").At(0, 0, 0, size.Y + 36);
        for (var i = 0; i < Content.Pieces.Length; i++)
        {
            var canBeTrue = Content.Pieces[i].Right;       // the player has to turn down the others
            var card = new FlipCard { RightSlot = i, ShouldFaceUp = canBeTrue };
            card.Build(this, i, size, Side(i, dark: false), Side(i, dark: true));
            card.Home = card.Object.Position = GridOffset(i, Content.Pieces.Length, columns: Content.Pieces.Length, new(size.X + Gap, 0));
            cards.Add(card);
            field.Add(card);
        }
        return [field];
    }

    /// <summary>One side of a card. The text is on both sides, so that the player can reconsider.</summary>
    SceneObject Side(int card, bool dark) => Group("side",
        Picture("Image/" + Content.Pieces[card].Picture, Framing.Cover, 2).Fill(left: 10, top: 10, right: 10, bottom: captionHeight),
        Block(Theme.Ground.WithAlpha(dark ? (byte)214 : (byte)0), 2).Fill(left: 10, top: 10, right: 10, bottom: captionHeight),
        Paper.Label(Content.Pieces[card].Text, 20, dark ? Paper.Soft : Paper.Ink, spacing: 1.05f).AlongBottom(height: captionHeight, sides: 8)).Fill();

    /// <summary>Flashes all cards: otherwise the page would tell which ones are right.</summary>
    public override void ShowRed()
    {
        foreach (var card in cards) card.SetRed();
    }

    public override Routine ShowRight()
    {
        foreach (var card in cards) if (card.IsFaceUp) card.Object.MoveYTo(10, 0.2f);
        yield return 0.7f;
    }
}
