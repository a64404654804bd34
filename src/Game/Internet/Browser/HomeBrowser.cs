using Engine;

namespace Game;

/// <summary>The browser's home page: a search field and the favourites.</summary>
public sealed partial class HomeBrowser : Component
{
    internal NewBrowserDialog browser = null!;

    /// <summary>The search box.</summary>
    public DragInputField inputpanel { get; private set; } = null!;

    public Favourite fav { get; private set; } = null!;

    /// <summary>
    /// Searches for the text in the field. A new player's first search accepts only the word that the first lesson asks for.
    /// </summary>
    public void SearchContent()
    {
        var words = inputpanel.Content;
        if (words == "" && Clipboard.IsFromGame)
        {
            // Pastes a word that was just copied: the field then starts the search by itself.
            inputpanel.SetContent(Clipboard.Text, isEntered: true);
            return;
        }
        var hasSearched = playerdata.isCourse01 != 0;
        // The first lesson gives one note: with more, the player needs no guidance.
        var hasFoundMore = playerdata.itemlist.Count > 1;
        var isFirstSearch = Chapter.Current.IsTutorial && !hasSearched && !hasFoundMore;
        var isLessonTerm = words.Equals(Lessons.FirstSearchTerm, StringComparison.OrdinalIgnoreCase);
        if (words.Trim() == "" || isFirstSearch && !isLessonTerm)
        {
            inputpanel.ExplainInput();
            return;
        }
        playerdata.isCourse01 = 1;
        browser.AddSearchItem(words);
        inputpanel.Init();      // empties the field
    }

    protected override void Enabled() => fav.ResetPosition();
}
