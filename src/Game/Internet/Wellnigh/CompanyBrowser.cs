using Data;
using Engine;
using SkiaSharp;
using static Game.Theme;

namespace Game;

/// <summary>Wellnigh's page about Lampkin Campus, a listening box for student houses.</summary>
static class CompanyBrowser
{
    const float Breadth = 1080;

    static Palette brand => Wellnigh.Brand;

    [Template("Browser/" + SiteName.Company)]
    static SceneObject Look()
    {
        var head = Block(brand.Sheet).At(0, 0, 0, 88).WithChildren(
            Logo("wellnigh").FromLeft(64, 256, 70),
            Block(brand.Line).FromLeft(308, 2, 40),
            OneLine("^c2_company_title", Theme.Title, brand.Soft).FromLeft(332, 500, 40)).Object;

        var hero = new SceneObject("hero") { ClipRadius = 0 }.At(0, 0, PageBreadth, 580).WithChildren(CluePicture("Image/c2_box", Framing.Cover).Fill(),
            Label("^c2_company_box", 64, brand.Ink, TextAlign.Center, bold: true, wrap: false).AlongBottom(bottom: 78, height: 84),
            Label("^c2_company_from", 26, brand.Ink, TextAlign.Center, wrap: false).AlongBottom(bottom: 36, height: 40));

        static SceneObject Promise(string what) =>
            Block(brand.Sheet, 36).Name(what).Object.With(new LayoutGroup { FitsAlong = false, CrossAlign = 0.5f, Top = 36, Spacing = 14 }).At(0, 0, 344, 390).WithChildren(
            Picture("Browser/wellnigh_" + what).At(0, 0, 150, 150),
            Paragraph("^c2_company_" + what, 30, brand.Ink, TextAlign.Top, bold: true, spacing: 1.1f).At(0, 0, 296, 0),
            Paragraph($"^c2_company_{what}_text", Body, brand.Soft, TextAlign.Top).At(0, 0, 284, 0));
        var promises = Beside(24, Promise("counts"), Promise("knocks"), Promise("listens"));

        var founder = Block(brand.Accent, 48).Name("founder").At(0, 0, Breadth, 300).WithChildren(
            Picture("Browser/wellnigh_night").FromLeft(0, 380, 300),
            Label("^c2_company_founder_text", 32, SKColors.White, TextAlign.Left, bold: true).FromTopLeft(430, 44, 590, 110),
            OneLine("^c2_company_founder", Body, new(0xFFD5ECEF)).FromBottomLeft(430, 96, 300, 32),
            ClueParagraph(new("^message_event0216"), brand with { Ink = new(0xFFFFE0A0) }, 44, 1.1f, bold: true).Name("txt_name").FromBottomLeft(430, 38, 560, 0)).Object;

        return WebPage(brand, head, spacing: 44,
            [hero, promises, founder, OneLine("^c2_company_motto", Title, brand.Accent, TextAlign.Center, bold: true).At(0, 0, Breadth, 44).Object],
            top: 0);
    }
}
