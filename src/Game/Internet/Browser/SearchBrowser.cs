using static Game.Theme;
using static Game.Whereabouts;

namespace Game;

/// <summary>The results of a search: a list of pages.</summary>
public sealed class SearchBrowser : Component
{
    const float RowInterval = 0.2f;
    const float HeadHeight = 92, Margin = 56;

    readonly SceneObject searchedPicture = new("img_search") { Active = false };
    readonly Text count = OneLine("", Small, Brand.Soft);
    readonly SceneObject panel = new SceneObject("panel").With(new LayoutGroup { Spacing = 8, Stretches = true });

    // Shown if nothing was found.
    readonly SceneObject nothingFound;
    readonly Text nothingFoundText = Label("", Title, Brand.Ink, TextAlign.Center);
    readonly Text tip = Label("", Body, Brand.Soft, TextAlign.Center);

    bool searching;

    [Sample(":nothing")]
    static void Nothing() => Samples.OpenBrowser().SearchFor("umbrella");

    [Sample]
    static void Sample()
    {
        var profile = Samples.Page(page => page.Kind == Data.PageKind.Profile);
        Samples.OpenBrowser().SearchFor(I18N.Say(profile.method));
    }

    [Template("Browser/browser_search")]
    SearchBrowser()
    {
        const float breadth = PageBreadth - 2 * Margin;
        SearchBox.Filled += _ => SearchContent();
        nothingFound = MakeNothingFound();
        SceneObject[] sections =
        [
            searchedPicture.At(0, 0, breadth, 0),
            count.At(0, 0, breadth, 26),
            panel.At(0, 0, breadth, 0),
        ];
        this.BuildWebPage(Brand, MakeHead().AlongTop(height: HeadHeight), spacing: 16, sections, top: 24);
        this.WithChildren(nothingFound.Fill(top: HeadHeight).Hide());
    }

    NewBrowserDialog Browser => Object.GetAbove<NewBrowserDialog>()!;

    SceneObject MakeHead()
    {
        const float fieldLeft = 296, fieldWidth = 600;
        var name = OneLine("^whereabouts", Title, Brand.Ink, bold: true);
        var searchButton = IconButton("search", SearchContent, 52, Brand.OnAccent);
        searchButton.Object.Get<Panel>()!.Radius = 26;
        searchButton.Colors = [Brand.Accent, Brand.Accent.Mix(SKColors.White, 0.2f), Brand.Accent];
        return new Panel { Color = Brand.Sheet }.WithChildren(
            Picture("Browser/whereabouts").FromLeft(Margin - 8, 40, 44),
            name.FromLeft(Margin + 38, 180, 44),
            SearchBox.FromLeft(fieldLeft, fieldWidth, 52),
            searchButton.Name("btn_search").FromLeft(fieldLeft + fieldWidth + 12),
            Rule(Brand.Line).AlongBottom(height: 1));
    }

    SceneObject MakeNothingFound()
    {
        var homeButton = Button("^browser_back_home", () => Browser.Tabs[0].Select(), "home", Brand);
        return Group("gameobject404",
            Picture("Browser/nobody").At(0, 84, 300, 220),
            nothingFoundText.At(0, -74, 860, 84),
            tip.At(0, -140, 760, 64),
            homeButton.Name("btn_backtohome").At(0, -220, 320, 56));
    }

    /// <summary>The page's search field. It also receives notes that are dropped elsewhere on the page.</summary>
    internal DragInputField SearchBox { get; } = HomeBrowser.MakeSearchBox(radius: 26);

    /// <summary>Searches for the text in the page's own field.</summary>
    void SearchContent()
    {
        if (SearchBox.Content.Trim() == "")
        {
            SearchBox.ExplainInput();
            return;
        }
        SearchBox.Object.Pulse(1.02f);       // shows that the search was repeated, even if the results are the same
        Browser.SearchFor(SearchBox.Content);
    }

    // --- results -----------------------------------------------------------------------------------------------

    /// <summary>Shows the pages whose search word occurs in the query.</summary>
    public void StartSearchResult(string query)
    {
        ShowPicture("");
        ShowResults(query, Search(query));
    }

    /// <summary>Shows the pages that contain a picture.</summary>
    public void StartSearchImg(IEnumerable<string> pages, string picture)
    {
        ShowPicture(picture);
        var found = pages.Select(id => Tables.Pages.GetValueOrDefault(id)).OfType<PageRow>().ToList();
        ShowResults(query: "", found);
    }

    static List<PageRow> Search(string words) => gameManager.dataManager.GetSearchResults(Chapter.Current.Code, words);

    /// <summary>Shows the picture that was searched for above the results.</summary>
    /// <param name="path">Empty for a search by words.</param>
    void ShowPicture(string path)
    {
        searchedPicture.DestroyChildren();
        searchedPicture.Active = path != "";
        if (path == "") return;
        var picture = Picture(path, radius: 6);
        if (picture.Sprite is not { } sprite) return;
        var isLandscape = sprite.Width > sprite.Height;
        var width = isLandscape ? 400 : 200;
        var height = width * sprite.Height / sprite.Width;
        searchedPicture.Height = height;
        searchedPicture.Add(picture.Name("change_image").FromTopLeft(0, 0, width, height));
    }

    void ShowResults(string query, List<PageRow> found)
    {
        StopRoutines();     // the search before may still be adding its rows
        panel.DestroyChildren();
        SearchBox.SetContent(query, isEntered: false);
        ShowCountOrTip(query, found.Count);
        // Some questions of the case only ask the player to find a page.
        foreach (var page in found) Consequences.CloseQuestions(page.missionID);
        Run(AddRows(found));
    }

    Routine AddRows(List<PageRow> found)
    {
        gameManager.CancelDrag();      // because input is off while the rows appear
        searching = true;
        Stage.Current.Input.Lock(this, canScroll: true);
        foreach (var (i, page) in found.Index())
        {
            var row = new SearchItem(page, Open).Name("searchitem" + i);
            panel.Add(row);
            row.Object.FadeIn(RowInterval);
            yield return RowInterval;
        }
        EndSearch();
    }

    void Open(PageRow page) => Browser.OpenPage(page, asOwner: false);

    void EndSearch()
    {
        if (!searching) return;
        searching = false;
        Stage.Current.Input.Unlock(this);
    }

    // Leaving the page ends the search, which would otherwise keep the input disabled.
    protected override void Disabled() => EndSearch();

    // --- tips --------------------------------------------------------------------------------------------------

    void ShowCountOrTip(string query, int found)
    {
        nothingFound.Active = found == 0;
        count.Object.Active = found > 0;
        count.SetText("^browser_found", found.ToString());
        nothingFoundText.SetText("^browser_f06", query);
        var words = query.Trim();
        if (IsPartOfUsefulNote(words)) tip.SetText("^browser_nothing_tip");     // says to search for the whole note
        else tip.SetText(() => ToolsTip(words));     // a name or number may be meant for a tool instead of the browser
    }

    static IEnumerable<ClueRow> Notes => playerdata.itemlist.Select(Clue.Row).OfType<ClueRow>();

    /// <summary>True if the text is only a part of one of the player's notes, and the whole note would find something.</summary>
    static bool IsPartOfUsefulNote(string words)
    {
        if (words == "") return false;
        var wholeNotes = Notes.Select(Clue.Text).Where(IsPartOf);
        return wholeNotes.Any(note => Search(note).Count > 0);

        bool IsPartOf(string note) => note.Length > words.Length && note.Contains(words, StringComparison.OrdinalIgnoreCase);
    }

    /// <summary>Says which tools accept this text, if it is on one of the player's notes; "" if there are none.</summary>
    static string ToolsTip(string words)
    {
        var note = Notes.FirstOrDefault(note => Clue.Text(note).Equals(words, StringComparison.OrdinalIgnoreCase));
        if (note is null) return "";
        string[] tools = [.. Home.Dock.ToolNamesFor(note)];
        return tools is [] ? "" : I18N.Say("^browser_nothing_tools", I18N.JoinWords(tools));
    }
}
