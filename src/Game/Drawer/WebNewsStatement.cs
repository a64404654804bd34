/*
 * Builds a web page whose content stays empty until Init names a clue. Init then adds the clue's
 * picture and a zoom button. The button opens a panel that gets the same picture builder, so page
 * and panel each have their own copy, and a callback refreshes the one on the page.
 */
namespace Game;

/// <summary>A page with one printed statement. The whole picture is a clue.</summary>
sealed class WebNewsStatement : Component
{
    const float Widest = 860;

    static readonly Palette brand = Publisher.ForAddress("").Brand;

    readonly SceneObject content = Stack(Widest, 20).Name("content");
    string clue = "";

    [Template("Browser/web_statement")]
    static SceneObject Look()
    {
        var page = new WebNewsStatement();
        SceneObject[] parts = [Publisher.ForAddress("").Masthead(), page.content];
        return WebPage(brand, head: null, spacing: 28, parts, top: 0).With(page);
    }

    public void Init(string clue)
    {
        this.clue = clue;
        content.WithChildren(
            Statement(),
            IconButton("search", Enlarge, brand: brand).Tooltip("^zoom", Side.Left).Name("btn_zoom"));
    }

    /// <summary>
    /// Reads the clue field, so Init must set it first; the clue needs a row with an image.
    /// </summary>
    SceneObject Statement()
    {
        var highLightPic = CluePicture(StoryPicturePath(Clue.Row(clue)!.image));
        highLightPic.SetClue(clue);
        var picture = highLightPic.Object.Get<Image>()!.Sprite!;
        // Keeps the proportions: a picture of 1000 by 500 becomes 860 by 430.
        return highLightPic.Name("img_content").At(0, 0, Widest, Widest * picture.Height / picture.Width);
    }

    /// <summary>Updates the picture after its clue was taken from the enlarged copy.</summary>
    public void RefreshContent() => content.GetBelow<PagePicture>().First().Refresh();

    void Enlarge() => ScalePanel.Open(Widest, Statement, RefreshContent);

    [Sample]
    static void Sample()
    {
        var clue = Samples.Clue(clue => clue.image != "").ID.ToString();
        Samples.OpenBrowser().OpenPage("web_statement", "^new_txt", "theninefold.nine", Fill);

        void Fill(SceneObject page) => page.Get<WebNewsStatement>()!.Init(clue);
    }
}
