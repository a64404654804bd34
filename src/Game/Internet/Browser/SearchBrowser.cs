using Engine;

namespace Game;

/// <summary>The results of a search: a list of pages.</summary>
public sealed partial class SearchBrowser : Component
{
    const float RowInterval = 0.2f;

    internal NewBrowserDialog browser = null!;
    bool searching;

    /// <summary>Searches for the text in the page's own field.</summary>
    void SearchContent()
    {
        if (dragInputField.Content.Trim() == "") dragInputField.ExplainInput();
        else
        {
            dragInputField.Object.Pulse(1.02f);       // shows that the search was repeated, even if the results are the same
            browser.AddSearchItem(dragInputField.Content);
        }
    }

    /// <summary>The page's search field. It also receives notes that are dropped elsewhere on the page.</summary>
    internal DragInputField SearchBox => dragInputField;

    static List<PageRow> Search(string words) => gameManager.dataManager.GetSearchResults(Chapter.Current.Code, words);

    /// <summary>
    /// True if the text is only a part of one of the player's notes, and a search for the whole note finds something.
    /// </summary>
    static bool IsPartOfUsefulNote(string words) => words != "" && Notes.Select(Clue.Text)
        .Any(note => note.Length > words.Length && note.Contains(words, StringComparison.OrdinalIgnoreCase) && Search(note).Count > 0);

    /// <summary>The names of the tools that accept this text, if it is on one of the player's notes.</summary>
    static string[] ToolsFor(string words)
    {
        var note = Notes.FirstOrDefault(note => Clue.Text(note).Equals(words, StringComparison.OrdinalIgnoreCase));
        return note is null ? [] : [.. Home.computerButtonBox.ToolNamesFor(note)];
    }

    static IEnumerable<ClueRow> Notes => playerdata.itemlist.Select(Clue.Row).OfType<ClueRow>();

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
        ShowResults("", pages.Select(id => Tables.Pages.GetValueOrDefault(id)).OfType<PageRow>().ToList());
    }

    void ShowResults(string query, List<PageRow> found)
    {
        StopRoutines();
        panel.DestroyChildren();
        dragInputField.SetContent(query, isEntered: false);
        ShowCountOrTip(query, found.Count);
        foreach (var page in found) Consequences.CloseQuestions(page.missionID);
        Run(AddRows(found));
    }

    Routine AddRows(List<PageRow> found)
    {
        gameManager.CancelDrag();      // because input is off while the rows appear
        searching = true;
        Stage.Current.Input.Off(this, canScroll: true);
        for (var i = 0; i < found.Count; i++)
        {
            var row = SearchItem.Make(found[i], page => browser.AddNewPanel(page, asOwner: false)).Name("searchitem" + i);
            panel.Add(row);
            row.Object.Alpha = 0;
            row.Object.FadeTo(1, RowInterval);
            yield return RowInterval;
        }
        EndSearch();
    }

    void EndSearch()
    {
        if (!searching) return;
        searching = false;
        Stage.Current.Input.On = true;
    }

    // Leaving the page ends the search, which would otherwise keep the input disabled.
    protected override void Disabled() => EndSearch();
}
