using static Game.Theme;

namespace Game;

/// <summary>A card that the player puts into one of the page's places.</summary>
sealed class ReasoningDragRole : DragPiece, IClick
{
    const float Margin = 10, LineSpacing = 0.94f;

    readonly PlacingStep page;

    public BoardPiece Piece { get; }

    /// <summary>Where the card lies while it isn't in a place.</summary>
    public Vector2 startpos { get; private set; }

    /// <summary>The place in which the card lies; null at home.</summary>
    public ReasoningDragBlank? Blank { get; set; }

    protected override bool AcceptsPointer => page.AcceptsInput;

    /// <summary>Height that the card needs for its text.</summary>
    internal static float HeightOf(BoardPiece piece, float breadth) =>
        Kit.HeightOf(piece.Text, 20, breadth - 2 * Margin, LineSpacing) + 6;

    /// <param name="number">Index of the card on the page.</param>
    internal ReasoningDragRole(BoardPiece piece, PlacingStep page, int number, Vector2 size)
    {
        Piece = piece;
        this.page = page;
        Tilt = number % 3 - 1;      // -1, 0 or 1 degree, so that the cards look less even
        Surface = Paper.Sheet(Paper.Strip, shadow: 8, radius: 2);
        Object.With(Surface);
        this.Name("piece").At(0, 0, size.X, size.Y);
        // Such as "A"; the piece's text then stays readable on the page, beside the card.
        var showsLabel = piece.CardLabel != "";
        var hasPicture = piece.Face != "" || piece.Picture != "";
        if (hasPicture)
        {
            var picture = piece.Face != "" ? Avatar(piece.Face, 2) : Picture("Image/" + piece.Picture, Framing.Cover, radius: 2);
            var name = showsLabel ? MakeLabel() : Paper.Label(piece.Text, Small, spacing: 1);
            Object.With(new PhotoWithName { Photo = picture.Object, Name = name }).WithChildren(picture, name);
        }
        else
        {
            var words = showsLabel ? MakeLabel() : Paper.Label(piece.Text, 20, spacing: LineSpacing);
            var margin = showsLabel ? 0 : Margin;
            this.WithChildren(words.Fill(left: margin, top: 2, right: margin, bottom: 2));
        }

        Text MakeLabel() => Paper.Label(piece.CardLabel, 32, head: true, spacing: 1);
    }

    /// <summary>Puts the card where it lies while it isn't in a place.</summary>
    internal void PutAt(Vector2 home)
    {
        startpos = home;
        Home = home;
        Object.Position = home;
        Object.Rotation = Tilt;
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
    public ReasoningDragRole? Card { get; set; }

    /// <summary>Index of the place's name or heading.</summary>
    public int HeadingIndex { get; }

    internal ReasoningDragBlank(int headingIndex, Vector2 position, Vector2 size)
    {
        HeadingIndex = headingIndex;
        Object.With(Paper.EmptyPlace());
        this.Name("blank").At(position.X, position.Y, size.X, size.Y);
    }
}
