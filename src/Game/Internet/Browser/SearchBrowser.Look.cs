/*
 * Builds the search results page and switches it between its states: a count above the results, a
 * notice that nothing was found, and optionally the picture that was searched for. Look creates
 * the component with its controls and attaches it to the page. ShowCountOrTip and ShowPicture then
 * only fill and toggle those controls, so they rely on Look having run.
 */
using Data;
using Engine;
using static Game.Theme;
using static Game.Whereabouts;

namespace Game;

partial class SearchBrowser
{
    const float HeadHeight = 92, Margin = 56;

    DragInputField dragInputField = null!;
    SceneObject panel = null!, nothingFound = null!, searchedPicture = null!;
    Text count = null!, txt_404 = null!, tip = null!;

    [Sample(":nothing")]
    static void Nothing() => Samples.OpenBrowser().AddSearchItem("umbrella");

    /// <summary>
    /// The query comes from a profile's row in the table, not from a fixed word as in the sample
    /// above.
    /// </summary>
    [Sample]
    static void Sample() =>
        Samples.OpenBrowser().AddSearchItem(I18N.Say(Samples.Page(page => page.Kind == PageKind.Profile).method));

    [Template("Browser/browser_search")]
    static SceneObject Look()
    {
        var page = new SearchBrowser
        {
            dragInputField = HomeBrowser.SearchBox(large: false),
            panel = new SceneObject("panel").With(new LayoutGroup { Spacing = 8, Stretches = true }),
            searchedPicture = new SceneObject("img_search") { Active = false },
            count = OneLine("", Small, Brand.Soft),
            txt_404 = Label("", Title, Brand.Ink, TextAlign.Center), tip = Label("", Body, Brand.Soft, TextAlign.Center),
        };
        // Filling the field and pressing the button both lead to SearchContent.
        page.dragInputField.Filled += _ => page.SearchContent();
        var search = IconButton("search", page.SearchContent, 52, Brand.OnAccent).Name("btn_search");
        search.Object.Get<Panel>()!.Radius = 26;
        search.Colors = [Brand.Accent, Brand.Accent.Mix(SkiaSharp.SKColors.White, 0.2f), Brand.Accent];
        var head = new Panel { Color = Brand.Sheet }.At(0, 0, PageBreadth, HeadHeight).WithChildren(
            Picture("Browser/whereabouts").FromLeft(Margin - 8, 40, 44),
            OneLine("^whereabouts", Title, Brand.Ink, bold: true).FromLeft(Margin + 38, 180, 44),
            page.dragInputField.FromLeft(296, 600, 52),
            search.FromLeft(908),
            Rule(Brand.Line).AlongBottom(height: 1));
        const float breadth = PageBreadth - 2 * Margin;
        // Assigned after the initializer because it takes in txt_404 and tip, which must exist by
        // then. It starts at HeadHeight, which leaves the search field usable while the notice is
        // shown.
        page.nothingFound = Group("gameobject404",
            Picture("Browser/nobody").At(0, 84, 300, 220),
            page.txt_404.At(0, -74, 860, 84),
            page.tip.At(0, -140, 760, 64),
            Button("^browser_back_home", () => page.browser.Tabs[0].ClickPanel(), "home", Brand).Name("btn_backtohome").At(0, -220, 320, 56)).Fill(top: HeadHeight).Hide();
        // The component has to sit on the returned root: the browser dialog looks it up with
        // Page.Get<SearchBrowser>().
        return WebPage(Brand, head, spacing: 16,
            [page.searchedPicture.At(0, 0, breadth, 0), page.count.At(0, 0, breadth, 26), page.panel.At(0, 0, breadth, 0)],
            top: 24).With(page).WithChildren(page.nothingFound);
    }

    /// <summary>
    /// With found = 0 the notice replaces the count; with found = 3 the count appears and the
    /// notice is hidden. The texts are set in both cases.
    /// </summary>
    void ShowCountOrTip(string query, int found)
    {
        nothingFound.Active = found == 0;
        count.Object.Active = found > 0;
        count.SetText("^browser_found", found.ToString());
        txt_404.SetText("^browser_f06", query);
        var words = query.Trim();
        if (IsPartOfUsefulNote(words)) tip.SetText("^browser_nothing_tip");     // says to search for the whole note
        else tip.SetText(() => ToolsTip(words));     // a name or number may be meant for a tool instead of the browser
    }

    /// <summary>Says which tools accept this text; "" if there are none.</summary>
    static string ToolsTip(string words)
    {
        var tools = ToolsFor(words);
        return tools is [] ? "" : I18N.Say("^browser_nothing_tools", I18N.JoinWords(tools));
    }

    /// <summary>
    /// An empty path, as for a text search, removes the previous picture and hides its place.
    /// </summary>
    void ShowPicture(string path)
    {
        searchedPicture.DestroyChildren();
        searchedPicture.Active = path != "";
        if (path == "") return;
        var picture = Picture(path, radius: 6).Name("change_image");
        if (picture.Sprite is not { } sprite) return;
        // Landscape pictures are 400 wide, upright and square ones 200, and the height keeps the
        // proportions: 800 x 600 becomes 400 x 300, 300 x 600 becomes 200 x 400.
        var width = sprite.Width > sprite.Height ? 400 : 200;
        var size = new System.Numerics.Vector2(width, width * sprite.Height / sprite.Width);
        // Look gives the container no height, so it takes over the picture's.
        searchedPicture.WithChildren(picture.FromTopLeft(0, 0, size.X, size.Y)).Height = size.Y;
    }
}
