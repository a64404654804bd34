using System.Numerics;
using Engine;
using static Game.Theme;

namespace Game;

/// <summary>
/// The page "place": the player puts cards into places. Places without names take the right cards in any order; a single row of them is checked as
/// soon as it is full. Named places are joined by a thread, and each takes its own card.
/// </summary>
class ReasoningPlaceStep : ReasoningStep
{
    protected const float Gap = 14;
    const float MinCaptionHeight = 54, LineSpacing = 0.95f;

    protected readonly List<ReasoningDragRole> roles = [];
    protected readonly List<ReasoningDragBlank> blanks = [];
    int columns;

    bool IsNamed => Step.Places.Length > 0;

    /// <summary>True if the places need several rows. Then the page has a button, because so many places are never filled by chance.</summary>
    bool HasRows => blanks.Count > columns;

    public override bool HasButton => IsNamed || HasRows;
    public override bool IsReady => blanks.TrueForAll(blank => blank.Role is not null);
    public override bool IsRight => blanks.TrueForAll(IsFilledCorrectly);
    public override string Progress => DescribeProgress(blanks.Count(IsFilledCorrectly), blanks.Count);

    bool IsFilledCorrectly(ReasoningDragBlank blank)
    {
        if (blank.Role is not { Piece: var piece }) return false;
        return IsNamed ? piece.Place == blank.Number : piece.Right;
    }

    protected override string Hint
    {
        get
        {
            if (HasButton) return "^board_fill";
            return blanks.Count == 1 ? "^board_one" : "^board_full";
        }
    }

    protected override SceneObject[] Look()
    {
        var hasPictures = Step.Pieces.Any(piece => piece.Picture + piece.Face != "");
        var placeCount = IsNamed ? Step.Places.Length : Step.Pieces.Count(piece => piece.Right);
        columns = hasPictures ? 4 : 3;
        var textCardHeight = placeCount > columns ? 78 : 92;
        var cardSize = new Vector2((Breadth - (columns - 1) * Gap) / columns, hasPictures ? 168 : textCardHeight);
        if (!hasPictures) cardSize.Y = Step.Pieces.Max(piece => MathF.Max(cardSize.Y, ReasoningDragRole.HeightOf(piece, cardSize.X)));
        var captionHeight = IsNamed ? Step.Places.Max(place => MathF.Max(MinCaptionHeight, Kit.HeightOf(place, Small, cardSize.X, LineSpacing) + 14)) : 0;
        var homesTop = RowsFor(placeCount) * (captionHeight + cardSize.Y + Gap) + 30;
        var height = homesTop + RowsFor(Step.Pieces.Length) * (cardSize.Y + Gap);
        var field = Group("field").At(0, 0, 0, height);
        Pin? lastPin = null;
        for (var i = 0; i < placeCount; i++)
        {
            var blank = ReasoningDragBlank.Make(i, cardSize);
            blank.Object.Position = Place(i, placeCount, top: 0, above: captionHeight);
            blanks.Add(blank);
            if (IsNamed)
            {
                var labelHeight = captionHeight - 14;
                var label = Paper.Label(Step.Places[i], Small, Paper.Blue, spacing: LineSpacing);
                var pin = new Pin { Stuck = true };
                if (lastPin is not null) middle.Tie(lastPin, pin, bend: 8);
                lastPin = pin;
                field.Add(pin.Name("pin" + i).At(blank.Object.X, blank.Object.Y + cardSize.Y / 2 + captionHeight - 8, 14, 14));
                field.Add(label.At(blank.Object.X, blank.Object.Y + (cardSize.Y + labelHeight) / 2, cardSize.X, labelHeight));
            }
            field.Add(blank);
        }
        for (var i = 0; i < Step.Pieces.Length; i++)
        {
            var role = ReasoningDragRole.Make(Step.Pieces[i], this, i, cardSize);
            role.Home = role.startpos = Place(i, Step.Pieces.Length, homesTop);
            (role.Object.Position, role.Object.Rotation) = (role.Home, role.Tilt);
            roles.Add(role);
            field.Add(role);
        }
        return [field];

        int RowsFor(int all) => (all + columns - 1) / columns;

        // Position of a part in a grid that begins at `top`. Each has so much room `above` for its caption.
        Vector2 Place(int i, int all, float top, float above = 0) =>
            new Vector2(0, height / 2 - top - above - cardSize.Y / 2) + GridOffset(i, all, columns, new(cardSize.X + Gap, above + cardSize.Y + Gap));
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
        middle.Refresh();
        if (!HasButton && IsReady) middle.Check();
    }

    static void AssignPlace(ReasoningDragRole role, ReasoningDragBlank? blank)
    {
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
        var takesOneCardEach = blanks.Count == Step.Places.Length;
        yield return Paper.Flash(red => laid.ForEach(role => role.ShowRed(red)), 0.25f, turns: takesOneCardEach ? 6 : 4);
        laid.ForEach(role => AssignPlace(role, blank: null));
        Paper.Play("paper");
    }

    public override Routine ShowRight()
    {
        foreach (var role in roles) if (role.Blank is null) role.Object.FadeTo(0, 0.25f);
        yield return 1;
    }
}
