/*
 * Builds one long page in the constructor, from the picture of the front down to the button for an
 * order. That button leads only to hotelAlert, a shade with a notice on it. ShowAlert and
 * HideAlert switch the shade and the scrolling of the page together, which is why these two
 * objects are kept in fields. The sections come from static methods that keep no state, so their
 * order on the page is simply that of the array.
 */
using static Game.Theme;

namespace Game;

/// <summary>The site of Hotel Halcourt after the fire.</summary>
public sealed class Hotel : Component
{
    const float Breadth = 920, FadeTime = 0.3f;

    static readonly Palette brand = new(Ground: new(0xFFF7F1E3), Sheet: new(0xFFFFFBF2), Line: new(0xFFCDB98A),
        Ink: new(0xFF173029), Soft: new(0xFF5E6B5B), Accent: new(0xFF6F1F30));
    static readonly SKColor green = new(0xFF12302A), gold = new(0xFFD9B868);

    readonly ScrollView scroll;

    /// <summary>The notice that there are no rooms, on a shade that covers the page.</summary>
    readonly SceneObject hotelAlert = new Panel { Color = SKColors.Black.WithAlpha(120) }.Name("hotelAlert");

    [Template("Browser/" + SiteName.Hotel)]
    Hotel()
    {
        // Closing the notice runs HideAlert, so that the shade goes too and the page can be
        // scrolled again.
        var notice = WebNotice(brand, "^jiudian_label13", "^jiudian_label14", onClose: HideAlert);
        notice.Active = true;       // it is shown and hidden together with the shade
        hotelAlert.Add(notice);
        // ShowAlert is handed to the button before scroll is assigned. This works because it reads
        // the field only when the button is clicked.
        SceneObject[] sections =
        [
            MakeFront().At(0, 0, PageBreadth, 600),
            MakeStatement(),
            MakeManagersCard(),
            MakeGuests(),
            MainButton("^jiudian_label12", ShowAlert, brand: brand).Name("btnOrder").At(0, 0, 320, 64),
        ];
        scroll = this.BuildWebPage(brand, head: null, spacing: 40, sections, top: 0);
        this.WithChildren(hotelAlert.Fill().Hide());
    }

    /// <summary>
    /// Stops the page from scrolling behind the shade. The shade is activated before the fade,
    /// since it starts hidden and HideAlert leaves it inactive.
    /// </summary>
    void ShowAlert()
    {
        scroll.PlayerCanScroll = false;
        hotelAlert.Active = true;
        hotelAlert.FadeIn(FadeTime);
    }

    /// <summary>
    /// Scrolling returns at once, but the shade stays active until it has faded for 0.3 seconds.
    /// Deactivating it straight away would cut the fade off.
    /// </summary>
    void HideAlert()
    {
        scroll.PlayerCanScroll = true;
        hotelAlert.FadeTo(0, FadeTime).Then(() => hotelAlert.Active = false);
    }

    /// <summary>Makes the picture of the hotel, with its name on a sign.</summary>
    static SceneObject MakeFront()
    {
        var name = OneLine("^c3_grumbly_hotel", 46, gold, TextAlign.Center, font: "serif");
        var sign = new Panel { Color = green, Border = gold, BorderWidth = 2, TakesPointer = false }.WithChildren(
            name.At(0, 22, 600, 60),
            OneLine("^jiudian_label01", Body, SKColors.White, TextAlign.Center).At(0, -34, 600, 32));
        return PictureBehind(Picture("Browser/halcourt", Framing.Cover), sign.FromBottom(-2, 620, 142));
    }

    static Text MakeCentred(string text, float size, SKColor color) =>
        Paragraph(text, size, color, TextAlign.Top, font: "serif", spacing: 1.35f);

    static SceneObject MakeStatement()
    {
        // Centres the children across the card, so the text of 760 has 80 free on either side of
        // the 920.
        var layout = new LayoutGroup { CrossAlign = 0.5f, Top = 34, Bottom = 40, Spacing = 12 };
        return PageCard(BorderedSheet(brand), Breadth, layout,
            MakeCentred("^jiudian_label02", Small, brand.Accent).At(0, 0, Breadth, 0),
            MakeCentred("^jiudian_label03", 26, brand.Ink).At(0, 0, 760, 0)).Name("statement");
    }

    /// <summary>Makes a folded card with the manager's name and telephone number.</summary>
    static SceneObject MakeManagersCard()
    {
        // The gap is 920 - 760 - 80 = 80. The left column thus runs from 40 to 420 and the right
        // one from 500 to 880, with the fold in the middle between them.
        const float margin = 40, sideWidth = 380, gap = Breadth - 2 * sideWidth - 2 * margin;
        // A copy with light ink for the dark green card; brand itself stays as it is for the other
        // sections.
        var onGreen = brand with { Ink = new(0xFFFFF3D6) };
        var name = ClueParagraph(new Passage("^jiudian_label04"), onGreen, 28, font: "serif");
        var telephone = ClueParagraph(new Passage("^jiudian_label06"), onGreen with { Ink = gold }, 36, font: "serif");
        var contact = Column(16,
            name.Name("txt_managername"),
            telephone.Name("txt_managerphone"),
            Paragraph("^jiudian_label05", Body, new(0xFFB9C9BC)));
        var message = Column(16,
            Paragraph("^jiudian_label07", 28, gold, font: "serif"),
            Paragraph("^jiudian_label08", Body, onGreen.Ink),
            ClueParagraph(new Passage("^jiudian_label15"), onGreen));
        // Left out of the layout, or it would take a place in the column above the text. It is
        // placed by hand from 459 to 461, around the middle at 460.
        var foldLine = Block(gold.WithAlpha(110)).Object.With(new LayoutIgnored());
        var layout = new LayoutGroup { Left = margin, Top = 36, Bottom = 36 };
        return PageCard(Block(green), Breadth, layout,
            foldLine.AlongLeft(left: Breadth / 2 - 1, width: 2, sides: 32),
            Beside(gap, contact.At(0, 0, sideWidth, 0), message.At(0, 0, sideWidth, 0))).Name("card");
    }

    /// <summary>
    /// Puts the picture between a title and two captions. Passages returns a sequence, which is
    /// spread among the other children, so the pictures are looked up in the finished tree to set
    /// RaisesBox. That has to happen after the children are added.
    /// </summary>
    static SceneObject MakeGuests()
    {
        const float width = 680;
        var layout = new LayoutGroup { CrossAlign = 0.5f, Spacing = 14 };
        var guests = new SceneObject("guests").With(layout).At(0, 0, Breadth, 0).WithChildren(
        [
            MakeCentred("^jiudian_label09", 34, brand.Ink).At(0, 0, Breadth, 0),
            .. Passages([new Passage("c3_room", Kind: PassageKind.Picture)], brand, width, "Image/"),
            MakeCentred("^jiudian_label10", Small, brand.Soft).At(0, 0, Breadth, 0),
            MakeCentred("^jiudian_label11", 24, brand.Ink).At(0, 0, width, 0),
        ]);
        // The evidence box comes to the front when the clue is taken.
        foreach (var picture in guests.GetBelow<PagePicture>()) picture.RaisesBox = true;
        return guests;
    }
}
