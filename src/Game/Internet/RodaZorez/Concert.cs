using Data;
using Engine;
using static Game.RodaZorezBrowser;
using static Game.Theme;

namespace Game;

/// <summary>The pages about a concert of RodaZorez during which the lamps went out: a report, and the list of songs.</summary>
static class Concert
{
    const float Breadth = 900;

    [Template("Browser/" + SiteName.Concert)]
    static SceneObject Report() =>
        Page(pictureHeight: 540, Paragraph("^c5_band_text", 40, Brand.Ink, TextAlign.Top, bold: true, spacing: 1.2f).At(0, 0, Breadth, 0).Object);

    // Each song is a clue. The time at which the lamps went out tells which one is the answer.
    [Template("Browser/" + SiteName.Setlist)]
    static SceneObject SetList() =>
        Page(pictureHeight: 390, [OneLine("^c5_band_set", Body, Brand.Accent, bold: true).At(0, 0, Breadth, 34).Object,
        .. Enumerable.Range(1, 4).Select(i => ClueParagraph(new($"^c5_band_song{i}"), Brand, 32, 1.5f).At(0, 0, Breadth, 0).Object)]);

    static SceneObject Page(float pictureHeight, params SceneObject[] content)
    {
        var band = new SceneObject("band") { ClipRadius = 0 }.At(0, 0, PageBreadth, pictureHeight).WithChildren(
            Picture("Browser/ferryband").AlongTop(height: 540),
            OneLine("^c5_band_title", 44, Brand.Ink, TextAlign.Center, bold: true).AlongTop(top: 24, height: 64));
        var head = new Panel { Color = Brand.Ground }.At(0, 0, 0, 96).WithChildren(LogoButton().FromLeft(60, 286, 78)).Object;
        var spacer = new SceneObject("spacer").At(0, 0, 0, 10);
        return WebPage(Brand, head, spacing: 14, [band, spacer, .. content], top: 0);
    }

    /// <summary>The band's logo, which links to its music.</summary>
    static SceneObject LogoButton()
    {
        var line = Block(Brand.Accent, 1.5f);
        var mark = new Button { ShowState = state => line.Object.Active = state != ButtonState.Idle };
        mark.Clicked += () => Home.newbrowserDialog!.AddNewPanel(SiteName.RodaZorez, "RodaZorez", "https://rodazorez.nine");
        return new SceneObject("btn_music").With(new Area()).With(mark).WithChildren(
            Picture("Logo/rodazorez").Fill(),
            line.AlongBottom(bottom: 2, height: 3));
    }
}
