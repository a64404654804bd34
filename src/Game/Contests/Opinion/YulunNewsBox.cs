using static Game.PublicCalm;

namespace Game;

/// <summary>A card of the turn that the player can drag: large in the stack, and small in a box.</summary>
sealed class YulunNewsBox : DragPiece, IClick
{
    public static readonly Vector2 OpenSize = new(440, 440), FoldedSize = new(292, 74);

    const float FoldSeconds = 0.16f, MaxPictureHeight = 148, TextSpacing = 8;

    readonly YulunNewsControlBox table;
    readonly SceneObject largeFace;      // shown in the stack
    readonly SceneObject smallFace;      // shown in a box
    readonly Text posterCount = OneLine("", 18, Brand.Accent, TextAlign.Right, bold: true);

    internal YulunNewsBox(YulunNewsInfo info, YulunNewsControlBox table)
    {
        Info = info;
        this.table = table;
        Surface = new Panel { Color = Brand.Sheet, Radius = 18, Shadow = 8 };
        largeFace = MakeLargeFace();
        smallFace = MakeSmallFace();
        Object.With(Surface);
        this.Name("yulun_newsbox").At(0, 0, OpenSize.X, OpenSize.Y).WithChildren(
            largeFace.Fill(),
            smallFace.Fill().Hide());
    }

    public YulunNewsInfo Info { get; }

    protected override bool AcceptsPointer => table.CanDrag(this);
    protected override void OnDropped() => table.Drop(this);

    protected override void OnDragCancelled()
    {
        table.Hover(null);
        base.OnDragCancelled();
    }

    /// <summary>Takes the card out of its box; not with the second click of a double click, which would take the next.</summary>
    public void Click(PointerEvent e)
    {
        if (e.Clicks == 1) table.TakeBack(this);
    }

    /// <summary>Makes the card small or large.</summary>
    public void Fold(bool folded)
    {
        var size = folded ? FoldedSize : OpenSize;
        largeFace.Active = !folded;
        smallFace.Active = folded;
        Surface.Radius = folded ? 12 : 18;
        posterCount.Content = Info.Posters > 0 ? "+" + Info.Posters : "";       // they were hired while the card was large
        Object.SizeTo(size.X, size.Y, FoldSeconds);
    }

    protected override void Frame()
    {
        if (!IsHeld) return;
        Object.Rotation *= 0.92f;       // swings back to upright while the pointer rests
        table.Hover(this);
    }

    // --- looks -------------------------------------------------------------------------------------------------

    /// <summary>Makes the large card: its city's picture, headline and text, and a note if it has a side effect.</summary>
    SceneObject MakeLargeFace()
    {
        const float abovePicture = 10, belowPicture = 14, textLeft = 22, textRight = 20;
        var headline = Paragraph(Info.News.name, 25, Brand.Ink, bold: true, spacing: 1.1f);
        var story = Paragraph(Info.News.info, 20, Brand.Soft, spacing: 1.2f);
        var note = MakeNote();

        // The picture gets the height that the texts leave free. On small screens they are larger, so it is smaller there.
        var textHeight = MeasureHeight(width: OpenSize.X - (textLeft + textRight), headline, story);
        var bottomHeight = note is null ? 6 : 44;
        var freeHeight = OpenSize.Y - (abovePicture + belowPicture) - textHeight - bottomHeight;
        var pictureHeight = MathF.Min(MaxPictureHeight, freeHeight);
        var textTop = pictureHeight + (abovePicture + belowPicture);

        var face = Group("front",
            MakePicture().AlongTop(top: abovePicture, height: pictureHeight, sides: 10),
            Column(TextSpacing, headline, story).AlongTop(top: textTop, height: 0, left: textLeft, right: textRight));
        if (note is not null) face.Add(note.AlongBottom(bottom: 14, height: 34, sides: 16));
        return face;
    }

    /// <summary>Returns the height of texts that lie below each other and are broken into lines of this width.</summary>
    static float MeasureHeight(float width, params Text[] texts)
    {
        foreach (var text in texts) text.Object.Width = width;
        return texts.Sum(text => text.Layout.Height + TextSpacing);
    }

    /// <summary>Makes the picture of the card's city, with its name.</summary>
    Panel MakePicture()
    {
        var city = Info.News.city;
        var name = OneLine(Country.NameOf(city), 20, SKColors.White, bold: true, font: "serif");
        return Block(Night, radius: 12).WithChildren(
            Picture("Country/" + city).Fill(),
            name.AlongBottom(bottom: 6, height: 30, sides: 14));
    }

    /// <summary>Makes the note about the card's side effect; null if it has none. No card has both.</summary>
    Panel? MakeNote()
    {
        if (Info.Group >= 0) return MakeTrollNote();
        return Info.UpsetsInBothBoxes ? MakeUpsettingNote() : null;
    }

    /// <summary>Names the troll group that can grow stronger through this card, and the box that does it.</summary>
    Panel MakeTrollNote()
    {
        var isWokenByHush = Info.WakingBox == YulunBox.Hush;
        var wokenBy = OneLine(isWokenByHush ? "^yulun_label228" : "^yulun_label227", 18, Brand.Soft);
        var group = OneLine(GroupName(Info.Group), 18, Brand.Ink, TextAlign.Right, bold: true);
        var isFull = table.StrengthOf(Info.Group) >= YulunGame.MaxStrength;
        var gain = OneLine(isFull ? "^yulun_full" : "+1", 18, Brand.Accent, TextAlign.Right, bold: true);
        return GroupNote(Info.Group,
            wokenBy.Fill(left: 40, right: 190),
            group.Fill(left: 200, right: 50),
            gain.Fill(left: 340, right: 14)).Name("boxPenzi");
    }

    /// <summary>Says that neither box is right for this card.</summary>
    static Panel MakeUpsettingNote() => Block(Upset.Mix(SKColors.White, 0.72f), radius: 17).WithChildren(
        Icon("reload", 20, Brand.Ink).FromLeft(12),
        OneLine("^yulun_nobox", 18, Brand.Ink, bold: true).Fill(left: 40, right: 12));

    /// <summary>Makes the small card: the headline, and the number of paid posters.</summary>
    SceneObject MakeSmallFace()
    {
        var headline = Label(Info.News.name, 18, Brand.Ink, bold: true);
        headline.Style = headline.Style with { LineSpacing = 0.95f };
        return Group("slip",
            headline.Fill(left: 14, top: 4, right: 44),
            posterCount.Fill(left: 240, right: 12));
    }
}
