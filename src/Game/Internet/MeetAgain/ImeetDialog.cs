using Data;
using Engine;

namespace Game;

/// <summary>
/// The site of MeetAgain, where people look for each other. Searching for a whole name opens the page that this person has left.
/// </summary>
public sealed partial class ImeetDialog : Component, ITakesQuery, IHasPages
{
    const string Address = "https://meetagain.nine";

    /// <summary>Opens the home page, in the only tab that the site has.</summary>
    public static void Open(NewBrowserDialog browser) =>
        browser.AddNewPanel(SiteName.MeetAgain, "imeet", Address, page => page.Get<ImeetDialog>()!.BakIndex());

    /// <summary>Fills in the name that was searched for in the browser.</summary>
    void ITakesQuery.SetQuery(string words) => searchBox.SetContent(words, isEntered: false);

    void Search()
    {
        static string Plain(string name) => name.Replace(" ", "").Trim().ToLowerInvariant();
        var name = Plain(searchBox.Content);
        if (name == "") { searchBox.ExplainInput(); return; }
        var pagesByChapter = WindowFile.ReadAll<Reunion>(Resources.Root).Where(page => Plain(page.Content.Name) == name).ToLookup(page => page.Content.Chapter);
        // A page of this chapter comes before one that all chapters share.
        var pages = pagesByChapter[Chapter.Current.Code].Concat(pagesByChapter[RuleBook.Everywhere]);
        var (pageName, person) = pages.FirstOrDefault();
        if (person is null) noResult.ShowUntilNextPress();
        else ShowPerson(pageName, person);
    }

    void ShowPerson(string pageName, Reunion person) => GoTo(pageName, $"{Address}/id={person.Id}");

    void IHasPages.ShowPageWith(string[] clues)
    {
        var (pageName, person) = WindowFile.ReadAll<Reunion>(Resources.Root).FirstOrDefault(page => page.Content.Lines.Any(line => clues.Contains(Clue.In(line))));
        if (person is not null) ShowPerson(pageName, person);
    }

    /// <summary>Returns from a person's page to the home page.</summary>
    void BakIndex()
    {
        var isHomePage = searchBox is not null;
        if (!isHomePage) GoTo(SiteName.MeetAgain, Address);
    }

    void GoTo(string pageName, string address) => Home.newbrowserDialog!.RefreshTab(Object, pageName, address);
}
