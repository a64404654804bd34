using Data;
using Engine;
using static Game.Theme;

namespace Game;

/// <summary>Wellnigh's home page. Its link for deliveries leads to the company's own system.</summary>
static class FrontPage
{
    [Template("Browser/" + SiteName.Wellnigh)]
    static SceneObject Look()
    {
        var brand = Wellnigh.Brand;
        var head = Block(brand.Sheet).At(0, 0, 0, 88).WithChildren(Logo("wellnigh").FromLeft(64, 256, 70)).Object;
        var hero = new SceneObject("hero") { ClipRadius = 0 }.At(0, 0, PageBreadth, 330).WithChildren(
            Block(new(0xFF1E505B)).Fill(),
            Picture("Canvas/halo").At(0, 50, 620, 620),
            Picture("Desktop/lampkin").At(0, 50, 114, 140),
            Label("^wellnigh_motto", 54, brand.Ground, TextAlign.Center, bold: true).AlongBottom(bottom: 22, height: 80, sides: 40));
        var birthday = Block(Wellnigh.Amber).At(0, 0, PageBreadth, 110).WithChildren(Label("^wellnigh_eight", 34, brand.Ink, TextAlign.Center, bold: true).Fill(left: 48, top: 8, right: 48, bottom: 8)).Object;
        var reports = Label("^wellnigh_reports", 24, brand.Ink, TextAlign.Center).At(0, 0, 1080, 100).Object;
        var door = new HyperLinkText("^wellnigh_door", "^wellnigh_entrance", () => Windows.OpenOrFocus(HoutaiPanel.Path), Body, brand);
        return WebPage(brand, head, spacing: 28, [Stack(PageBreadth, 0, hero, birthday), reports, door.At(0, 0, 1000, 0)], top: 0);
    }
}
