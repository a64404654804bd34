using Engine;

namespace Game;

/// <summary>What a search has found: pages, one after the other.</summary>
public sealed partial class SearchBrowser : Component
{
    const float Pace = 0.2f;

    internal NewBrowserDialog browser = null!;
    bool searching;

    /// <summary>Searches for what lies in the page's own box.</summary>
    void SearchContent()
    {
        if (dragInputField.Content.Trim() == "") dragInputField.Explain();
        else
        {
            dragInputField.Object.Nod(1.02f);       // it may find the same again
            browser.AddSearchItem(dragInputField.Content);
        }
    }

    /// <summary>Notes that are let go anywhere on the page go there.</summary>
    internal DragInputField Box => dragInputField;

    static List<PageRow> Search(string words) => gameManager.dataManager.GetSearchResults(Chapter.Current.Code, words);

    /// <summary>One of the player's notes says more than these words, and finds something.</summary>
    static bool IsPart(string words) => words != "" && playerdata.itemlist.Select(Clue.Row).OfType<ClueRow>().Select(Clue.Text)
        .Any(note => note.Length > words.Length && note.Contains(words, StringComparison.OrdinalIgnoreCase) && Search(note).Count > 0);

    /// <summary>What else these words are good for, when they stand on a note of the player's.</summary>
    static string[] ToolsFor(string words) => playerdata.itemlist.Select(Clue.Row).OfType<ClueRow>().FirstOrDefault(clue => Clue.Text(clue).Equals(words, StringComparison.OrdinalIgnoreCase)) is { } note
        ? [.. gameManager.homeScene!.computerButtonBox.Helping(note)] : [];

    /// <summary>Shows the pages whose search word stands in the words.</summary>
    public void StartSearchResult(string query)
    {
        ShowPicture("");
        Start(query, Search(query));
    }

    /// <summary>Shows the pages that hold a picture.</summary>
    public void StartSearchImg(IEnumerable<string> pages, string picture)
    {
        ShowPicture(picture);
        Start("", pages.Select(id => gameManager.dataManager.dic2.GetValueOrDefault(id)).OfType<PageRow>().ToList());
    }

    void Start(string query, List<PageRow> found)
    {
        StopRoutines();
        panel.DestroyChildren();
        dragInputField.SetContent(query, false);
        ShowCount(query, found.Count);
        foreach (var page in found.Where(page => page.missionID != "")) Consequences.Do("goals " + page.missionID[1..]);
        Run(Show(found));
    }

    Routine Show(List<PageRow> found)
    {
        gameManager.DelDrag();
        searching = true;
        Stage.Current.Input.Off(this, reading: true);
        for (var i = 0; i < found.Count; i++)
        {
            var row = SearchItem.Make(found[i], page => browser.AddNewPanel(page, false)).Name("searchitem" + i);
            panel.Add(row);
            row.Object.Alpha = 0;
            row.Object.FadeTo(1, Pace);
            yield return Pace;
        }
        Finish();
    }

    void Finish()
    {
        if (!searching) return;
        searching = false;
        Stage.Current.Input.On = true;
    }

    // When the page goes, the search ends and gives the input free.
    protected override void Disabled() => Finish();
}
