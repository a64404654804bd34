using System.Numerics;
using Data;
using Engine;
using static Game.Theme;

namespace Game;

/// <summary>A card that the player puts into one of the page's places.</summary>
sealed class ReasoningDragRole : DragPiece, IClick
{
    ReasoningPlaceStep page = null!;

    public BoardPiece Piece { get; private init; } = null!;

    /// <summary>Where the card lies while it isn't in a place.</summary>
    public Vector2 startpos { get; set; }

    /// <summary>The place in which the card lies; null at home.</summary>
    public ReasoningDragBlank? Blank { get; set; }

    protected override bool AcceptsPointer => page.AcceptsInput;

    const float Margin = 10, LineSpacing = 0.94f;

    /// <summary>Height that the card needs for its text.</summary>
    internal static float HeightOf(BoardPiece piece, float breadth) =>
        Kit.HeightOf(piece.Text, 20, breadth - 2 * Margin, LineSpacing) + 6;

    internal static ReasoningDragRole Make(BoardPiece piece, ReasoningPlaceStep page, int number, Vector2 size)
    {
        var role = new ReasoningDragRole { Piece = piece, page = page, Tilt = number % 3 - 1, Surface = Paper.Sheet(Paper.Strip, shadow: 8, radius: 2) };
        role.Name("piece").Object.With(role.Surface);
        var hasPicture = piece.Face != "" || piece.Picture != "";
        // Such as "A"; the piece's text then stays readable on the page, beside the card.
        var showsLabel = piece.CardLabel != "";
        if (hasPicture)
        {
            var picture = piece.Face != "" ? Avatar(piece.Face, 2) : Picture("Image/" + piece.Picture, Framing.Cover, radius: 2);
            var name = showsLabel ? LabelText() : Paper.Label(piece.Text, Small, spacing: 1);
            role.Object.With(new PhotoWithName { Photo = picture.Object, Name = name }).WithChildren(picture, name);
        }
        else if (showsLabel) role.WithChildren(LabelText().Fill(top: 2, bottom: 2));
        else
            role.WithChildren(Paper.Label(piece.Text, 20, spacing: LineSpacing).Fill(left: Margin, top: 2, right: Margin, bottom: 2));
        role.At(0, 0, size.X, size.Y);
        return role;

        Text LabelText() => Paper.Label(piece.CardLabel, 32, head: true, spacing: 1);
    }

    protected override void OnDropped() => page.Drop(this);

    /// <summary>Moves the card as a drag would: to the next free place, or home.</summary>
    public void Click(PointerEvent e)
    {
        if (AcceptsPointer) page.MoveOn(this);
    }

    public void ShowRed(bool red) => Surface.Border = red ? Paper.Red : Paper.Edge;
}

/// <summary>A place for a card.</summary>
sealed class ReasoningDragBlank : Component
{
    public ReasoningDragRole? Role { get; set; }

    /// <summary>Index of the place's name or heading.</summary>
    public int HeadingIndex { get; private init; }

    internal static ReasoningDragBlank Make(int number, Vector2 size)
    {
        var blank = new ReasoningDragBlank { HeadingIndex = number };
        blank.Name("blank").Object.With(new Panel { Color = Paper.Edge.WithAlpha(110), Border = Paper.Soft.WithAlpha(90), Radius = 2, TakesPointer = false });
        blank.At(0, 0, size.X, size.Y);
        return blank;
    }
}
