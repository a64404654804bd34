/*
 * Builds the home page from a lamp with a motto, a birthday band, a line about reports and a text
 * with a link. Look hands these sections to WebPage, and a click on the link runs OpenSystem,
 * which opens the company's system as a window or focuses it.
 */
using static Game.Theme;

namespace Game;

/// <summary>Wellnigh's home page. Its link for deliveries leads to the company's own system.</summary>
static class FrontPage
{
    [Template("Browser/" + SiteName.Wellnigh)]
    static SceneObject Look()
    {
        var brand = Wellnigh.Brand;
        var head = Block(brand.Sheet).WithChildren(Logo("wellnigh").FromLeft(64, 256, 70));
        var motto = Label("^wellnigh_motto", 54, brand.Ground, TextAlign.Center, bold: true);
        // Halo and lamp have the same offset of 50, so the glow stays centred on the lamp; move
        // them together.
        var lamp = PictureBehind(Block(new(0xFF1E505B)),
            Picture("Canvas/halo").At(0, 50, 620, 620),
            Picture("Desktop/lampkin").At(0, 50, 114, 140),
            motto.AlongBottom(bottom: 22, height: 80, sides: 40));
        var birthdayWords = Label("^wellnigh_eight", 34, brand.Ink, TextAlign.Center, bold: true);
        var birthday = Block(Wellnigh.Amber).WithChildren(birthdayWords.Fill(left: 48, top: 8, right: 48, bottom: 8));
        // Stacked without spacing, the two bands count as one section, which WebPage's spacing of
        // 28 doesn't split.
        var front = Stack(PageBreadth, 0,
            lamp.At(0, 0, PageBreadth, 330),
            birthday.At(0, 0, PageBreadth, 110));
        var reports = Label("^wellnigh_reports", 24, brand.Ink, TextAlign.Center);
        // The second text must occur in the first in every language, because HyperLinkText
        // searches for it there. If it isn't found, the whole text becomes the link.
        var door = new HyperLinkText("^wellnigh_door", "^wellnigh_entrance", OpenSystem, Body, brand);
        SceneObject[] sections = [front, reports.At(0, 0, 1080, 100), door.At(0, 0, 1000, 0)];
        return WebPage(brand, head.AlongTop(height: 88), spacing: 28, sections, top: 0);

        static void OpenSystem() => Windows.OpenOrFocus(HoutaiPanel.Path);
    }
}
