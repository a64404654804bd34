using System.Numerics;
using Data;
using Engine;
using static Game.Theme;

namespace Game;

/// <summary>The page "place" where each place takes several cards: the player sorts them under headings. If the cards have labels to move, such as "A", their texts stay readable below and only the labels are sorted.</summary>
sealed class ReasoningSidesStep : ReasoningPlaceStep
{
    const float TopMargin = 8, Padding = 10, CardGap = 8, MinCardHeight = 62, LabelSize = 56, SectionGap = 26;

    readonly List<SceneObject> areas = [];

    public static bool IsFor(BoardPage step) => CountPieces(step, 0) > 1;

    static int CountPieces(BoardPage step, int side) => step.Pieces.Count(piece => piece.Place == side);

    protected override string Hint => "^board_sides";

    protected override SceneObject[] Look()
    {
        var hasLabels = Step.Pieces[0].MovedLabel != "";
        var areaWidth = (Breadth - (Step.Places.Length - 1) * Gap) / Step.Places.Length;
        var headingHeight = Step.Places.Max(place => MathF.Max(56, HeightOf(place, 20, areaWidth - 8, 1.1f) + 8));
        var cardSize = new Vector2(LabelSize, LabelSize);
        if (!hasLabels)
        {
            cardSize.X = areaWidth - 2 * Padding;
            cardSize.Y = Step.Pieces.Max(piece => MathF.Max(MinCardHeight, ReasoningDragRole.HeightOf(piece, cardSize.X)));
        }
        var rowsUnderHeading = hasLabels ? 1 : Step.Places.Select((_, side) => CountPieces(Step, side)).Max();
        var areaHeight = headingHeight + rowsUnderHeading * (cardSize.Y + CardGap) + Padding - CardGap;
        var columns = hasLabels ? 1 : Step.Places.Length;
        var rows = (Step.Pieces.Length + columns - 1) / columns;
        var rowHeight = cardSize.Y + CardGap + (hasLabels ? 4 : 0);
        var height = TopMargin + areaHeight + SectionGap + rows * rowHeight;
        var field = Group("field").At(0, 0, 0, height);

        for (var side = 0; side < Step.Places.Length; side++)
        {
            var centerX = (side - (Step.Places.Length - 1) / 2f) * (areaWidth + Gap);
            var name = Label(Step.Places[side], 20, Paper.Ink, TextAlign.Center).Serif();
            var area = new Panel { Color = Paper.Edge.WithAlpha(90), Radius = 3, TakesPointer = false }.Name("side" + side).At(centerX, (height - areaHeight) / 2 - TopMargin, areaWidth, areaHeight);
            areas.Add(area.WithChildren(name.Top(headingHeight - 8, 4, 4, 4), Block(Paper.Red.WithAlpha(90)).Top(2, Padding, headingHeight - 8, Padding)));
            field.Add(areas[^1]);
            var count = CountPieces(Step, side);
            var firstRowY = height / 2 - TopMargin - headingHeight - cardSize.Y / 2;
            for (var i = 0; i < count; i++)
            {
                var blank = ReasoningDragBlank.Make(side, cardSize);
                // Labels lie side by side, whole cards one below the other.
                var column = hasLabels ? i - (count - 1) / 2f : 0;
                var row = hasLabels ? 0 : i;
                blank.Object.Position = new(centerX + column * (cardSize.X + 3 * CardGap), firstRowY - row * (cardSize.Y + CardGap));
                blanks.Add(blank);
                field.Add(blank);
            }
        }
        for (var i = 0; i < Step.Pieces.Length; i++)
        {
            var role = ReasoningDragRole.Make(Step.Pieces[i], this, i, cardSize);
            var (column, row) = (i % columns, i / columns);
            var x = hasLabels ? (cardSize.X - Breadth) / 2 : (column - (columns - 1) / 2f) * (areaWidth + Gap);
            var y = height / 2 - TopMargin - areaHeight - SectionGap - row * rowHeight - cardSize.Y / 2;
            role.Home = role.startpos = new(x, y);
            if (hasLabels) field.Add(LabelledText(role).At(0, y, Breadth, cardSize.Y));
            (role.Object.Position, role.Object.Rotation) = (role.Home, role.Tilt);
            roles.Add(role);
        }
        foreach (var role in roles) field.Add(role);
        return [field];
    }

    /// <summary>The text behind a card that shows only its label. A click on the text moves the card, too.</summary>
    SceneObject LabelledText(ReasoningDragRole role) =>
        new Panel { Color = Paper.Strip.WithAlpha(150), Border = Paper.Edge, Radius = 2 }.Name("sentence").Object.OnClick(() => { if (AcceptsInput) MoveOn(role); })
            .WithChildren(OneLine(role.Piece.MovedLabel, 30, Paper.Soft.WithAlpha(110), TextAlign.Center, font: "serif").Left(LabelSize), Label(role.Piece.Text, Body, Paper.Ink).Fill(LabelSize + 18, 0, 12));

    // --- moving cards ------------------------------------------------------------------------------------------

    ReasoningDragBlank? FreePlaceUnder(int side) => blanks.Find(blank => blank.Number == side && blank.Role is null);

    /// <summary>Puts a dropped card into the first free place under the heading; if all are taken, swaps it with the nearest card there.</summary>
    public override void Drop(ReasoningDragRole role)
    {
        var side = AcceptsInput ? areas.FindIndex(IsUnderCard) : -1;        // -1 for no heading: then the card goes home
        if (role.Blank?.Number == side) MoveTo(role, role.Blank);
        else MoveTo(role, FreePlaceUnder(side) ?? NearestPlaceUnder(side));

        bool IsUnderCard(SceneObject area) => MathF.Abs(area.X - role.Object.X) < area.Width / 2 && MathF.Abs(area.Y - role.Object.Y) < area.Height / 2;
        ReasoningDragBlank? NearestPlaceUnder(int side) =>
            blanks.Where(blank => blank.Number == side).MinBy(blank => Vector2.Distance(blank.Object.Position, role.Object.Position));
    }

    /// <summary>Moves a clicked card under the first heading with a free place, then under the next one, then home.</summary>
    public override void MoveOn(ReasoningDragRole role)
    {
        role.Object.ToFront();
        var current = role.Blank?.Number ?? -1;
        MoveTo(role, blanks.Find(blank => blank.Number > current && blank.Role is null));
    }
}
