using System.Numerics;
using Engine;
using SkiaSharp;
using static Game.YulunDialog;

namespace Game;

/// <summary>A card of the turn that the player can drag: large in the stack, and small in a box.</summary>
sealed class YulunNewsBox : DragPiece, IClick
{
    public static readonly Vector2 OpenSize = new(440, 440), FoldedSize = new(292, 74);

    const float FoldSeconds = 0.16f, MaxPictureHeight = 148;

    YulunNewsControlBox table = null!;
    SceneObject largeFace = null!;      // shown in the stack
    SceneObject smallFace = null!;      // shown in a box
    readonly Text posterCount = OneLine("", 18, Brand.Accent, TextAlign.Right, bold: true);

    public YulunNewsInfo Info { get; private set; } = null!;

    protected override bool AcceptsPointer => table.CanDrag(this);
    protected override void OnDropped() => table.Drop(this);

    protected override void OnDragCancelled()
    {
        table.Hover(null);
        base.OnDragCancelled();
    }

    /// <summary>
    /// Takes the card out of its box. The second click of a double
    /// click is ignored, because it would take out the next card, too.
    /// </summary>
    public void Click(PointerEvent e)
    {
        if (e.Clicks == 1) table.TakeBack(this);
    }

    internal static YulunNewsBox Make(YulunNewsInfo info, YulunNewsControlBox table)
    {
        var card = new YulunNewsBox { Info = info, table = table, Surface = new Panel { Color = Brand.Sheet, Radius = 18, Shadow = 8 } };
        card.largeFace = card.MakeLargeFace();
        card.smallFace = card.MakeSmallFace().Hide();
        card.Name("yulun_newsbox").At(0, 0, OpenSize.X, OpenSize.Y).Object.With(card.Surface).WithChildren(card.largeFace, card.smallFace);
        return card;
    }

    /// <summary>
    /// Makes the large card: a picture of its city, headline and text, and a note if the card has a side effect.
    /// </summary>
    SceneObject MakeLargeFace()
    {
        var news = Info.News;
        var wakesTrolls = Info.Group >= 0;
        Text[] texts =
        [
            Paragraph(news.name, 25, Brand.Ink, bold: true, spacing: 1.1f).At(0, 0, OpenSize.X - 42, 0),
            Paragraph(news.info, 20, Brand.Soft, spacing: 1.2f).At(0, 0, OpenSize.X - 42, 0),
        ];
        // On small screens the text is larger, and the picture is made smaller for it.
        var textHeight = texts.Sum(text => text.Layout.Height + 8);
        var hasNote = wakesTrolls || Info.UpsetsInBothBoxes;     // no card has both notes
        var noteHeight = hasNote ? 44 : 6;
        var pictureHeight = MathF.Min(MaxPictureHeight, OpenSize.Y - 24 - textHeight - noteHeight);
        var cityName = OneLine(Country.NameOf(news.city), 20, SKColors.White, bold: true, font: "serif").AlongBottom(bottom: 6, height: 30, sides: 14);
        var whole = Group("front",
            Block(Night, 12).AlongTop(top: 10, height: pictureHeight, sides: 10).WithChildren(Picture("Country/" + news.city).Fill(), cityName),
            Column(8, texts.Select(text => text.Object)).AlongTop(top: pictureHeight + 24, height: 0, left: 22, right: 20)).Fill();
        if (wakesTrolls) whole.Add(TrollNote(Info, table.StrengthOf(Info.Group)));
        if (Info.UpsetsInBothBoxes) whole.Add(UpsetsInBothBoxesNote());
        return whole;
    }

    /// <summary>Makes the small card: the headline, and the number of paid posters.</summary>
    SceneObject MakeSmallFace()
    {
        var title = Label(Info.News.name, 18, Brand.Ink, bold: true);
        title.Style = title.Style with { LineSpacing = 0.95f };
        return Group("slip",
            title.Fill(left: 14, top: 4, right: 44),
            posterCount.Fill(left: 240, right: 12)).Fill();
    }

    /// <summary>Names the troll group that can grow stronger through this card, and the box that does it.</summary>
    static SceneObject TrollNote(YulunNewsInfo info, int strength)
    {
        var wokenBy = info.WakingBox == YulunBox.Hush ? "^yulun_label228" : "^yulun_label227";
        var gain = strength < YulunGame.MaxStrength ? "+1" : "^yulun_full";
        return Block(Brand.Ground, 17).Name("boxPenzi").AlongBottom(bottom: 14, height: 34, sides: 16).WithChildren(
            Icon(GroupIcons[info.Group], 20, Brand.Accent).FromLeft(12),
            OneLine(wokenBy, 18, Brand.Soft).Fill(left: 40, right: 190),
            OneLine(GroupName(info.Group), 18, Brand.Ink, TextAlign.Right, bold: true).Fill(left: 200, right: 50),
            OneLine(gain, 18, Brand.Accent, TextAlign.Right, bold: true).Fill(left: 340, right: 14)).Object;
    }

    /// <summary>Says that neither box is right for this card.</summary>
    static SceneObject UpsetsInBothBoxesNote() =>
        Block(Upset.Mix(SKColors.White, 0.72f), 17).AlongBottom(bottom: 14, height: 34, sides: 16).WithChildren(
        Icon("reload", 20, Brand.Ink).FromLeft(12),
        OneLine("^yulun_nobox", 18, Brand.Ink, bold: true).Fill(left: 40, right: 12)).Object;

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
}
