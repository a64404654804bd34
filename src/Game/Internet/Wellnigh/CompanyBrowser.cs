/*
 * Builds the company's page from top to bottom: a head with the logo, a front picture, three
 * promises side by side, the founder and a motto. Look puts the sections in order and hands them
 * to WebPage, while the Make methods each return one finished section. Nothing is kept between
 * calls; colours come from Wellnigh.Brand, and texts are given by key.
 */
using static Game.Theme;

namespace Game;

/// <summary>Wellnigh's page about Lampkin Campus, a listening box for student houses.</summary>
static class CompanyBrowser
{
    /// <summary>
    /// The promises fill this width exactly: three of 344 and two gaps of 24 make 1080.
    /// </summary>
    const float Breadth = 1080;

    static Palette brand => Wellnigh.Brand;

    [Template("Browser/" + SiteName.Company)]
    static SceneObject Look()
    {
        var head = Block(brand.Sheet).WithChildren(
            Logo("wellnigh").FromLeft(64, 256, 70),
            Block(brand.Line).FromLeft(308, 2, 40),
            OneLine("^c2_company_title", Title, brand.Soft).FromLeft(332, 500, 40));
        // Each word is part of two text keys and a picture's name, so renaming one means renaming
        // all three.
        var promises = Beside(24,
            MakePromise("counts"),
            MakePromise("knocks"),
            MakePromise("listens"));
        SceneObject[] sections =
        [
            MakeFront().At(0, 0, PageBreadth, 580),
            promises,
            MakeFounder().At(0, 0, Breadth, 300),
            OneLine("^c2_company_motto", Title, brand.Accent, TextAlign.Center, bold: true).At(0, 0, Breadth, 44),
        ];
        return WebPage(brand, head.AlongTop(height: 88), spacing: 44, sections, top: 0);
    }

    static SceneObject MakeFront()
    {
        var name = OneLine("^c2_company_box", 64, brand.Ink, TextAlign.Center, bold: true);
        // The lower line reaches from 36 to 76 above the bottom and the name starts at 78, so
        // raising the one means raising the other.
        return PictureBehind(CluePicture("Image/c2_box", Framing.Cover),
            name.AlongBottom(bottom: 78, height: 84),
            OneLine("^c2_company_from", 26, brand.Ink, TextAlign.Center).AlongBottom(bottom: 36, height: 40));
    }

    /// <param name="what">What the box does: part of the names of the picture and the texts.</param>
    static SceneObject MakePromise(string what)
    {
        var title = Paragraph("^c2_company_" + what, 30, brand.Ink, TextAlign.Top, bold: true, spacing: 1.1f);
        var text = Paragraph($"^c2_company_{what}_text", Body, brand.Soft, TextAlign.Top);
        // The card keeps its height of 390 instead of fitting its content, so that the three stay
        // equal when their texts differ in length.
        var layout = new LayoutGroup { FitsAlong = false, CrossAlign = 0.5f, Top = 36, Spacing = 14 };
        return Block(brand.Sheet, radius: 36).Name(what).Object.With(layout).At(0, 0, 344, 390).WithChildren(
            Picture("Browser/wellnigh_" + what).At(0, 0, 150, 150),
            title.At(0, 0, 296, 0),
            text.At(0, 0, 284, 0));
    }

    static SceneObject MakeFounder()
    {
        // The picture is 380 wide, so the texts begin 50 to the right of it.
        const float textX = 430;
        var words = Label("^c2_company_founder_text", 32, SKColors.White, TextAlign.Left, bold: true);
        var position = OneLine("^c2_company_founder", Body, new(0xFFD5ECEF));
        // The name is a clue, unlike the lines around it. The changed ink is in a copy of the
        // palette, so the rest of the page keeps its dark ink, which would be hard to read on the
        // accent colour.
        var name = ClueParagraph(new Passage("^message_event0216"), brand with { Ink = new(0xFFFFE0A0) }, 44, 1.1f, bold: true);
        return Block(brand.Accent, radius: 48).Name("founder").WithChildren(
            Picture("Browser/wellnigh_night").FromLeft(0, 380, 300),
            words.FromTopLeft(textX, 44, 590, 110),
            position.FromBottomLeft(textX, 96, 300, 32),
            name.Name("txt_name").FromBottomLeft(textX, 38, 560, 0));
    }
}
