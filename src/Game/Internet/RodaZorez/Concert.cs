using static Game.RodaZorezBrowser;
using static Game.Theme;

namespace Game;

/// <summary>The pages about a concert of RodaZorez during which the lamps went out: a report, and the list of songs.</summary>
static class Concert
{
    const float Breadth = 900;

    [Template("Browser/" + SiteName.Concert)]
    static SceneObject Report()
    {
        var text = Paragraph("^c5_band_text", 40, Brand.Ink, TextAlign.Top, bold: true, spacing: 1.2f);
        return MakePage(pictureHeight: 540, text.At(0, 0, Breadth, 0));
    }

    // Each song is a clue. The time at which the lamps went out tells which one is the answer.
    [Template("Browser/" + SiteName.Setlist)]
    static SceneObject SetList()
    {
        var title = OneLine("^c5_band_set", Body, Brand.Accent, bold: true);
        var songs = NumberedKeys("^c5_band_song", 4).Select(song => ClueParagraph(new Passage(song), Brand, 32, spacing: 1.5f));
        return MakePage(pictureHeight: 390,
            [title.At(0, 0, Breadth, 34), .. songs.Select(song => song.At(0, 0, Breadth, 0).Object)]);
    }

    static SceneObject MakePage(float pictureHeight, params SceneObject[] content)
    {
        var band = new SceneObject("band").ClipChildren().WithChildren(
            Picture("Browser/ferryband").AlongTop(height: 540),
            OneLine("^c5_band_title", 44, Brand.Ink, TextAlign.Center, bold: true).AlongTop(top: 24, height: 64));
        var spacer = new SceneObject("spacer").At(0, 0, 0, 10);
        var head = new Panel { Color = Brand.Ground }.WithChildren(MakeLogoButton().FromLeft(60, 286, 78));
        SceneObject[] sections = [band.At(0, 0, PageBreadth, pictureHeight), spacer, .. content];
        return WebPage(Brand, head.AlongTop(height: 96), spacing: 14, sections, top: 0);
    }

    /// <summary>Makes the band's logo, which links to its music.</summary>
    static SceneObject MakeLogoButton()
    {
        var underline = Block(Brand.Accent, radius: 1.5f);
        var button = new Button { ShowState = state => underline.Object.Active = state != ButtonState.Idle };
        button.Clicked += () => Home.Browser!.OpenPage(SiteName.RodaZorez, "RodaZorez", "https://rodazorez.nine");
        return new SceneObject("btn_music").With(new Area()).With(button).WithChildren(
            Picture("Logo/rodazorez").Fill(),
            underline.AlongBottom(bottom: 2, height: 3));
    }
}
