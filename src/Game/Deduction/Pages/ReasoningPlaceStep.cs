using static Game.Theme;

namespace Game;

/// <summary>
/// The page "place": the player puts cards into places. Places without names take the right cards in any order; a single
/// row of them is checked as soon as it is full. Named places are joined by a thread, and each takes its own card.
/// </summary>
sealed class ReasoningPlaceStep : PlacingStep
{
    const float MinCaptionHeight = 54, LineSpacing = 0.95f;

    readonly int columns;

    /// <summary>True if the places need several rows. Then the page has a button: chance never fills so many.</summary>
    bool HasRows => cardPlaces.Count > columns;

    public override bool HasButton => IsNamed || HasRows;

    protected override string Hint
    {
        get
        {
            if (HasButton) return "^board_fill";
            return cardPlaces.Count == 1 ? "^board_one" : "^board_full";
        }
    }

    /// <summary>Lays out the places, with their names if they have any, and the cards below them.</summary>
    internal ReasoningPlaceStep(BoardPage content, ReasoningMiddle sheet) : base(content, sheet)
    {
        var placeCount = IsNamed ? content.Places.Length : content.Pieces.Count(piece => piece.Right);
        var hasPictures = content.Pieces.Any(piece => piece.Picture + piece.Face != "");
        columns = hasPictures ? 4 : 3;
        var cardSize = CardSize(hasPictures, placeCount);
        var captionHeight = IsNamed ? content.Places.Max(name => CaptionHeight(name, cardSize.X)) : 0;
        var cardsTop = Grid.RowsFor(placeCount, columns) * (captionHeight + cardSize.Y + Gap) + 30;
        var height = cardsTop + Grid.RowsFor(content.Pieces.Length, columns) * (cardSize.Y + Gap);
        var field = MakeField(height);
        AddPlaces();
        if (IsNamed) AddCaptions();
        AddCards();
        LayOut(field);

        void AddPlaces()
        {
            var positions = Grid.InField(height, top: 0, placeCount, columns, cardSize, Gap, roomAbove: captionHeight);
            for (var i = 0; i < placeCount; i++)
            {
                var place = new ReasoningDragBlank(i, positions[i], cardSize);
                cardPlaces.Add(place);
                field.Add(place);
            }
        }

        // A caption is a tack, and below it the name of the place. A thread joins the tacks.
        void AddCaptions()
        {
            var nameHeight = captionHeight - 14;
            Tack? lastTack = null;
            for (var i = 0; i < placeCount; i++)
            {
                var place = cardPlaces[i].Object;
                var tack = new Tack { Stuck = true }.Name("pin" + i);
                var name = Paper.Label(content.Places[i], Small, Paper.Blue, spacing: LineSpacing);
                var tackY = place.Y + cardSize.Y / 2 + captionHeight - 8;       // at the upper end of the caption
                var nameY = place.Y + (cardSize.Y + nameHeight) / 2;        // directly above the place
                field.WithChildren(
                    tack.At(place.X, tackY, 14, 14),
                    name.At(place.X, nameY, cardSize.X, nameHeight));
                if (lastTack is not null) sheet.Tie(lastTack, tack, bend: 8);
                lastTack = tack;
            }
        }

        void AddCards()
        {
            var homes = Grid.InField(height, top: cardsTop, content.Pieces.Length, columns, cardSize, Gap);
            for (var i = 0; i < content.Pieces.Length; i++)
            {
                var card = new ReasoningDragRole(content.Pieces[i], this, i, cardSize);
                card.PutAt(homes[i]);
                cards.Add(card);
                field.Add(card);
            }
        }
    }

    static float CaptionHeight(string name, float breadth) =>
        MathF.Max(MinCaptionHeight, HeightOf(name, Small, breadth, LineSpacing) + 14);

    /// <summary>Size of the cards and their places. Cards without pictures are as high as the longest text needs.</summary>
    Vector2 CardSize(bool hasPictures, int placeCount)
    {
        var breadth = (Breadth - (columns - 1) * Gap) / columns;
        if (hasPictures) return new(breadth, 168);
        var minHeight = placeCount > columns ? 78 : 92;     // less if the places need several rows
        return new(breadth, Content.Pieces.Max(piece => MathF.Max(minHeight, ReasoningDragRole.HeightOf(piece, breadth))));
    }
}
