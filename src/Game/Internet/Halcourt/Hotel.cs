using Data;
using Engine;
using SkiaSharp;
using static Game.Theme;

namespace Game;

/// <summary>The site of Hotel Halcourt after the fire.</summary>
public sealed class Hotel : Component
{
    const float Breadth = 920, FadeTime = 0.3f;

    static readonly Palette brand = new(Ground: new(0xFFF7F1E3), Sheet: new(0xFFFFFBF2), Line: new(0xFFCDB98A), Ink: new(0xFF173029), Soft: new(0xFF5E6B5B), Accent: new(0xFF6F1F30));
    static readonly SKColor green = new(0xFF12302A), gold = new(0xFFD9B868);

    ScrollView scroll = null!;
    SceneObject hotelAlert = null!;

    void ShowAlert()
    {
        scroll.PlayerCanScroll = false;
        (hotelAlert.Active, hotelAlert.Alpha) = (true, 0);
        hotelAlert.FadeTo(1, FadeTime);
    }

    void HideAlert()
    {
        scroll.PlayerCanScroll = true;
        hotelAlert.FadeTo(0, FadeTime).Then(() => hotelAlert.Active = false);
    }

    [Template("Browser/" + SiteName.Hotel)]
    static SceneObject Look()
    {
        var hotel = new Hotel();
        var front = new SceneObject("front") { ClipRadius = 0 }.At(0, 0, PageBreadth, 600).WithChildren(Picture("Browser/halcourt", Framing.Cover).Fill(),
            new Panel { Color = green, Border = gold, BorderWidth = 2, TakesPointer = false }.FromBottom(-2, 620, 142).WithChildren(
                Label("^c3_grumbly_hotel", 46, gold, TextAlign.Center, wrap: false).Serif().At(0, 22, 600, 60),
                Label("^jiudian_label01", Body, SKColors.White, TextAlign.Center, wrap: false).At(0, -34, 600, 32)));

        var statement = new Panel { Color = brand.Sheet, Border = brand.Line, TakesPointer = false }.Name("statement").Object.With(new LayoutGroup { CrossAlign = 0.5f, Top = 34, Bottom = 40, Spacing = 12 }).At(0, 0, Breadth, 0)
            .WithChildren(
                Centred("^jiudian_label02", Small, brand.Accent),
                Centred("^jiudian_label03", 26, brand.Ink, 760));

        var order = MainButton("^jiudian_label12", hotel.ShowAlert, brand: brand).Name("btnOrder").At(0, 0, 320, 64);

        var notice = WebNotice(brand, "^jiudian_label13", "^jiudian_label14", onClose: hotel.HideAlert);
        notice.Active = true;       // it is shown and hidden together with the shade behind it
        hotel.hotelAlert = new Panel { Color = SKColors.Black.WithAlpha(120) }.Name("hotelAlert").Fill().WithChildren(notice).Hide().Object;
        var site = WebPage(brand, head: null, spacing: 40, [front, statement, ManagersCard(), Guests(), order.Object], top: 0);
        hotel.scroll = site.GetBelow<ScrollView>().First();
        return site.With(hotel).WithChildren(hotel.hotelAlert);
    }

    static SceneObject Centred(string text, float size, SKColor color, float width = Breadth) =>
        Paragraph(text, size, color, TextAlign.Top, font: "serif", spacing: 1.35f).At(0, 0, width, 0).Object;

    /// <summary>Creates a folded card with the manager's name and telephone number.</summary>
    static SceneObject ManagersCard()
    {
        const float sideWidth = 380;
        var onGreen = brand with { Ink = new(0xFFFFF3D6) };
        var foldLine = Block(gold.WithAlpha(110)).Fill(left: Breadth / 2 - 1, top: 32, right: Breadth / 2 - 1, bottom: 32);
        var contact = Stack(sideWidth, 16,
            ClueParagraph(new("^jiudian_label04"), onGreen, 28, font: "serif").Name("txt_managername").At(0, 0, sideWidth, 0).Object,
            ClueParagraph(new("^jiudian_label06"), onGreen with { Ink = gold }, 36, font: "serif").Name("txt_managerphone").At(0, 0, sideWidth, 0).Object,
            Paragraph("^jiudian_label05", Body, new(0xFFB9C9BC)).At(0, 0, sideWidth, 0).Object);
        var message = Stack(sideWidth, 16,
            Paragraph("^jiudian_label07", 28, gold, font: "serif").At(0, 0, sideWidth, 0).Object,
            Paragraph("^jiudian_label08", Body, onGreen.Ink).At(0, 0, sideWidth, 0).Object,
            ClueParagraph(new("^jiudian_label15"), onGreen).At(0, 0, sideWidth, 0).Object);
        return Block(green).Name("card").Object.With(new LayoutGroup { Flow = Flow.Right, FitsAcross = true, Left = 40, Right = 40, Top = 36, Bottom = 36, Spacing = Breadth - 2 * sideWidth - 80 }).At(0, 0, Breadth, 0).WithChildren(
            foldLine.Object.With(new LayoutIgnored()), contact, message);
    }

    /// <summary>Creates the guests' words, with a picture of a room.</summary>
    static SceneObject Guests()
    {
        var guests = new SceneObject("guests").With(new LayoutGroup { CrossAlign = 0.5f, Spacing = 14 }).At(0, 0, Breadth, 0).WithChildren([Centred("^jiudian_label09", 34, brand.Ink),
            .. Passages([new("c3_room", Kind: PassageKind.Picture)], brand, 680, "Image/"),
            Centred("^jiudian_label10", Small, brand.Soft), Centred("^jiudian_label11", 24, brand.Ink, 680)]);
        // The evidence box comes to the front when the clue is taken.
        foreach (var picture in guests.GetBelow<HighLightPic>()) picture.isneedhighlight = true;
        return guests;
    }
}
