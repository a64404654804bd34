using System.Numerics;
using Data;
using Engine;
using SkiaSharp;
using static Game.Theme;

namespace Game;

/// <summary>"order": cards that change places until they lie in order. A click turns one over; where the sides say something, it counts which one is up.</summary>
sealed class ReasoningOrderStep : ReasoningStep
{
    const float Gap = 10, Height = 216, HeightWithSides = 360;

    readonly List<FlipCard> cards = [];

    public override bool IsReady => true;
    public override bool IsRight => cards.TrueForAll(card => card.IsRight);

    bool HasSides => Step.Sides.Length > 0;
    protected override string Hint => "^board_turn";

    protected override SceneObject[] Look()
    {
        var size = new Vector2((Breadth - (Step.Pieces.Length - 1) * Gap) / Step.Pieces.Length, HasSides ? HeightWithSides : Height);
        var field = Group("field").At(0, 0, 0, size.Y + 40);
        for (var i = 0; i < Step.Pieces.Length; i++)
        {
            var card = FlipCard.Make(Step.Pieces[i], Step.Sides, this, i, size);
            card.Home = card.Object.Position = InRows(i, Step.Pieces.Length, Step.Pieces.Length, new(size.X + Gap, 0));
            cards.Add(card);
            field.Add(card);
        }
        return [field];
    }

    /// <summary>A card was let go: it changes places with the one below it, or goes back.</summary>
    public void Drop(FlipCard card)
    {
        var near = cards.Where(other => other != card).MinBy(other => Vector2.Distance(other.Home, card.Object.Position))!;
        if (Vector2.Distance(near.Home, card.Object.Position) < Vector2.Distance(card.Home, card.Object.Position))
        {
            (card.Home, near.Home) = (near.Home, card.Home);
            (card.pos, near.pos) = (near.pos, card.pos);
            near.Settle(0.25f);
        }
        card.Settle(0.2f);
        Paper.Play("paper");
    }

    /// <summary>Those in the wrong place. With sides all of them: else a card would say which of its two answers is wrong.</summary>
    public override void ShowRed()
    {
        foreach (var card in cards) if (HasSides || !card.IsRight) card.SetRed();
    }

    public override Routine ShowRight()
    {
        for (var i = 0; i < cards.Count; i++) cards.Find(card => card.pos == i)!.Object.MoveYTo(8, 0.12f).After(i * 0.08f);
        yield return 0.8f;
    }
}

/// <summary>A card with two faces: words, and a thing.</summary>
sealed class FlipCard : DragPiece, IClick
{
    ReasoningOrderStep page = null!;
    static readonly SKColor warm = new(0xFFF3D28C), cold = new(0xFFB5CBD6);

    SceneObject card0 = null!, card1 = null!;
    bool isred, turning;

    /// <summary>Where it lies, and where it belongs.</summary>
    public int pos { get; set; }
    public int correntpos { get; private init; }

    /// <summary>Which side is up, and which should be; null where it doesn't matter.</summary>
    public bool isup { get; private set; } = true;
    bool? correctisup;

    public bool IsRight => pos == correntpos && (correctisup ?? isup) == isup;

    protected override bool IsFree => page.IsFree && !isred && !turning;

    internal static FlipCard Make(BoardPiece piece, BoardPiece[] sides, ReasoningOrderStep page, int number, Vector2 size)
    {
        var card = new FlipCard { page = page, pos = number, correntpos = piece.Place, Ground = Paper.Sheet(Paper.Strip, shadow: 8, radius: 4) };
        if (sides is [var up, var down])
        {
            card.correctisup = !piece.Turned;
            (card.card1, card.card0) = (Side(piece, up, warm), Side(piece, down, cold));
        }
        else
        {
            card.card1 = Group("card1", Event(piece).Fill(10, 10, 10, 10)).Fill();
            card.card0 = Group("card0", (piece.Face != "" ? Avatar(piece.Face, 2) : Picture("Image/" + piece.Picture)).Fill(18, 18, 18, 18)).Fill();
        }
        card.card0.Active = false;
        card.Name("card").Object.With(card.Ground);
        return card.At(0, 0, size.X, size.Y).Holds(card.card0, card.card1);
    }

    static Text Event(BoardPiece piece)
    {
        var words = Label(piece.Text, 20, Paper.Ink, TextAlign.Center);
        words.Style = words.Style with { LineSpacing = 1.05f };
        return words;
    }

    /// <summary>What happened stands on both sides, between a face and what is said of it.</summary>
    static SceneObject Side(BoardPiece piece, BoardPiece side, SKColor color) => Group("side",
        Avatar(side.Face, 2).Top(176, 12, 12, 12), Event(piece).Fill(12, 192, 12, 62),
        Block(color, 2).Bottom(46, 12, 12, 12).Holds(Label(side.Text, 22, Paper.Ink, TextAlign.Center, wrap: false).Serif().Fill())).Fill();

    protected override void Dropped() => page.Drop(this);

    public void Click(PointerEvent e)
    {
        if (IsFree) Run(Turn());
    }

    Routine Turn()
    {
        turning = true;
        Paper.Play("paper");
        yield return Object.ScaleTo(0, 1, 0.1f);
        isup = !isup;
        (card0.Active, card1.Active) = (!isup, isup);
        yield return Object.ScaleTo(1, 1, 0.1f);
        turning = false;
    }

    /// <summary>It lies in the wrong place.</summary>
    public void SetRed()
    {
        isred = true;
        Run(Flash());

        Routine Flash()
        {
            yield return Paper.Flash(Ground);
            isred = false;
        }
    }
}
