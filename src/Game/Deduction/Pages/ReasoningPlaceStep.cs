using System.Numerics;
using Engine;
using static Game.Theme;

namespace Game;

/// <summary>
/// The page "place": the player puts cards into places. Places without names take the right cards in any order; a single
/// row of them is checked as soon as it is full. Named places are joined by a thread, and each takes its own card.
/// </summary>
class ReasoningPlaceStep : ReasoningStep
{
    protected const float Gap = 14;
    const float MinCaptionHeight = 54, LineSpacing = 0.95f;

    protected readonly List<ReasoningDragRole> roles = [];
    protected readonly List<ReasoningDragBlank> blanks = [];
    int columns;

    bool IsNamed => Content.Places.Length > 0;

    /// <summary>
    /// True if the places need several rows. Then the page has a button, because so many places are never filled by chance.
    /// </summary>
    bool HasRows => blanks.Count > columns;

    public override bool HasButton => IsNamed || HasRows;
    public override bool IsReady => blanks.TrueForAll(blank => blank.Role is not null);
    public override bool IsRight => blanks.TrueForAll(IsFilledCorrectly);
    public override string Progress => DescribeProgress(blanks.Count(IsFilledCorrectly), blanks.Count);

    bool IsFilledCorrectly(ReasoningDragBlank blank)
    {
        if (blank.Role is not { Piece: var piece }) return false;
        return IsNamed ? piece.Place == blank.HeadingIndex : piece.Right;
    }

    protected override string Hint
    {
        get
        {
            if (HasButton) return "^board_fill";
            return blanks.Count == 1 ? "^board_one" : "^board_full";
        }
    }

    /// <summary>Lays out the places, with their names if they have any, and the cards below them.</summary>
    protected override SceneObject[] Look()
    {
        var placeCount = IsNamed ? Content.Places.Length : Content.Pieces.Count(piece => piece.Right);
        var hasPictures = Content.Pieces.Any(piece => piece.Picture + piece.Face != "");
        columns = hasPictures ? 4 : 3;
        var cardSize = CardSize(hasPictures, placeCount);
        var captionHeight = IsNamed ? Content.Places.Max(place => MathF.Max(MinCaptionHeight, Kit.HeightOf(place, Small, cardSize.X, LineSpacing) + 14)) : 0;
        var cardsTop = RowsFor(placeCount) * (captionHeight + cardSize.Y + Gap) + 30;
        var height = cardsTop + RowsFor(Content.Pieces.Length) * (cardSize.Y + Gap);
        var field = Group("field").At(0, 0, 0, height);
        AddPlaces();
        AddCards();
        return [field];

        void AddPlaces()
        {
            Tack? lastTack = null;
            for (var i = 0; i < placeCount; i++)
            {
                var blank = ReasoningDragBlank.Make(i, cardSize);
                blank.Object.Position = GridPosition(i, placeCount, gridTop: 0, roomAbove: captionHeight);
                blanks.Add(blank);
                if (IsNamed)
                {
                    var tack = new Tack { Stuck = true };
                    if (lastTack is not null) sheet.Tie(lastTack, tack, bend: 8);
                    lastTack = tack;
                    AddCaption(Content.Places[i], tack.Name("pin" + i), blank.Object);
                }
                field.Add(blank);
            }
        }

        // The caption is a tack, and below it the name of the place.
        void AddCaption(string name, Tack tack, SceneObject place)
        {
            var nameHeight = captionHeight - 14;
            var label = Paper.Label(name, Small, Paper.Blue, spacing: LineSpacing);
            field.Add(tack.At(place.X, place.Y + cardSize.Y / 2 + captionHeight - 8, 14, 14));
            field.Add(label.At(place.X, place.Y + (cardSize.Y + nameHeight) / 2, cardSize.X, nameHeight));
        }

        void AddCards()
        {
            for (var i = 0; i < Content.Pieces.Length; i++)
            {
                var role = ReasoningDragRole.Make(Content.Pieces[i], this, i, cardSize);
                role.Home = role.startpos = GridPosition(i, Content.Pieces.Length, gridTop: cardsTop, roomAbove: 0);
                (role.Object.Position, role.Object.Rotation) = (role.Home, role.Tilt);
                roles.Add(role);
                field.Add(role);
            }
        }

        int RowsFor(int all) => (all + columns - 1) / columns;

        // Position of a place or card in a grid whose upper edge is `gridTop`
        // below that of the field. Each row has some room above it, for captions.
        Vector2 GridPosition(int i, int all, float gridTop, float roomAbove)
        {
            var firstRowCenter = new Vector2(0, height / 2 - gridTop - roomAbove - cardSize.Y / 2);
            var distance = new Vector2(cardSize.X + Gap, roomAbove + cardSize.Y + Gap);
            return firstRowCenter + GridOffset(i, all, columns, distance);
        }
    }

    /// <summary>Size of the cards and their places. Cards without pictures are as high as the longest text needs.</summary>
    Vector2 CardSize(bool hasPictures, int placeCount)
    {
        var breadth = (Breadth - (columns - 1) * Gap) / columns;
        if (hasPictures) return new(breadth, 168);
        var minHeight = placeCount > columns ? 78 : 92;
        return new(breadth, Content.Pieces.Max(piece => MathF.Max(minHeight, ReasoningDragRole.HeightOf(piece, breadth))));
    }

    // --- moving cards ------------------------------------------------------------------------------------------

    /// <summary>Puts a dropped card into the nearest place, or sends it home if none is near.</summary>
    public virtual void Drop(ReasoningDragRole role)
    {
        var near = blanks.MinBy(blank => Vector2.Distance(blank.Object.Position, role.Object.Position))!;
        var isNearEnough = Vector2.Distance(near.Object.Position, role.Object.Position) < near.Object.Width * 0.7f;
        MoveTo(role, AcceptsInput && isNearEnough ? near : null);
    }

    /// <summary>Moves a clicked card into the next free place, or home.</summary>
    public virtual void MoveOn(ReasoningDragRole role)
    {
        role.Object.ToFront();
        if (role.Blank is not null)
        {
            MoveTo(role, blank: null);
            return;
        }
        var onlyPlace = blanks.Count == 1 ? blanks[0] : null;       // its card is replaced
        var target = blanks.Find(blank => blank.Role is null) ?? onlyPlace;
        if (target is not null) MoveTo(role, target);
    }

    /// <summary>Moves a card into a place, or home if it is null. A card that lies there swaps places with it.</summary>
    protected void MoveTo(ReasoningDragRole role, ReasoningDragBlank? blank)
    {
        var (from, other) = (role.Blank, blank?.Role);
        AssignPlace(role, blank);
        if (other is not null && other != role) AssignPlace(other, from);
        Paper.Play(blank is null ? "paper" : "pin");
        sheet.Refresh();
        if (!HasButton && IsReady) sheet.Check();
    }

    static void AssignPlace(ReasoningDragRole role, ReasoningDragBlank? blank)
    {
        // Frees the old place, unless the card that swaps places with this one already lies there.
        if (role.Blank?.Role == role) role.Blank.Role = null;
        role.Blank = blank;
        if (blank is not null) blank.Role = role;
        role.Home = blank?.Object.Position ?? role.startpos;
        role.GlideHome();
    }

    // --- answers -----------------------------------------------------------------------------------------------

    /// <summary>Flashes all laid cards, also the right ones, and sends them home.</summary>
    public override void ShowRed() => ShowMistake(SendCardsHome);

    Routine SendCardsHome()
    {
        var laid = roles.FindAll(role => role.Blank is not null);
        var hasOnePlacePerName = blanks.Count == Content.Places.Length;
        var turns = hasOnePlacePerName ? 6 : 4;     // longer, because each card has to be compared with a name
        yield return Paper.Flash(red => laid.ForEach(role => role.ShowRed(red)), 0.25f, turns);
        laid.ForEach(role => AssignPlace(role, blank: null));
        Paper.Play("paper");
    }

    public override Routine ShowRight()
    {
        foreach (var role in roles) if (role.Blank is null) role.Object.FadeTo(0, 0.25f);
        yield return 1;
    }
}
