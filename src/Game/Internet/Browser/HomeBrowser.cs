using static Game.Theme;
using static Game.Whereabouts;

namespace Game;

/// <summary>The browser's home page: a search field and the favourites.</summary>
public sealed class HomeBrowser : Component
{
    readonly NewBrowserDialog browser;

    internal HomeBrowser(NewBrowserDialog browser)
    {
        this.browser = browser;
        fav = new Favourite(browser);
        var searchButton = MainButton("^browser_go", SearchContent, "search", Brand);
        searchButton.Object.Get<Panel>()!.Radius = 32;
        LateClickGuard.SearchWhenFilled(inputpanel, searchButton, SearchContent);
        this.Name("home").WithChildren(
            new Panel { Color = Brand.Ground }.Fill(),
            Picture("Browser/cities", Framing.Cover).AlongBottom(height: 280),
            Logo("whereabouts").At(0, 244, 560, 112),
            OneLine("^browser_slogan", Body, Brand.Soft, TextAlign.Center).At(0, 164, 800, 32),
            inputpanel.At(-100, 72, 640, 64),
            searchButton.Name("btn_search").At(326, 72, 188, 64),
            fav.At(0, -70, 0, 0));
    }

    public DragInputField inputpanel { get; } = MakeSearchBox(radius: 32);
    public Favourite fav { get; }

    /// <summary>Makes the rounded search field of the home page and the results.</summary>
    internal static DragInputField MakeSearchBox(float radius)
    {
        var box = DropField("^browser_field", brand: Brand);
        box.Object.Get<Panel>()!.Radius = radius;
        return box.Name("inputpanel");
    }

    protected override void Enabled() => fav.ResetPosition();

    /// <summary>Searches for the text. A new player's first search accepts only the word of the first lesson.</summary>
    public void SearchContent()
    {
        var words = inputpanel.Content;
        if (words == "" && Clipboard.IsFromGame)
        {
            // Pastes a word that was just copied. The field then reports it as entered, which calls this method again.
            inputpanel.SetContent(Clipboard.Text, isEntered: true);
            return;
        }
        var isLessonTerm = words.Equals(Lessons.FirstSearchTerm, StringComparison.OrdinalIgnoreCase);
        var isWrongInLesson = !isLessonTerm && IsFirstSearch();
        if (words.Trim() == "" || isWrongInLesson)
        {
            inputpanel.ExplainInput();
            return;
        }
        playerdata.isCourse01 = 1;      // remembers that the player has searched
        browser.SearchFor(words);
        inputpanel.Clear();
    }

    /// <summary>True if the player has never searched, and has no more than the one note of the first lesson.</summary>
    static bool IsFirstSearch()
    {
        var hasSearched = playerdata.isCourse01 != 0;
        var hasFoundMore = playerdata.itemlist.Count > 1;
        return Chapter.Current.IsTutorial && !hasSearched && !hasFoundMore;
    }
}
