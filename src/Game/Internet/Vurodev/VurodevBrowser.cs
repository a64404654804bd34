using Data;
using Engine;

namespace Game;

/// <summary>The site of Vurodev, a forum in the dark net. Searching for the right name shows a second list of entries.</summary>
public sealed partial class VurodevBrowser : Component, IHasPages
{
    const string Address = "https://vurodev.nine";

    readonly Forum forum = WindowFile.Read<Forum>(Resources.Root, "vurodev");

    /// <summary>Returns from an entry to the list.</summary>
    internal static void ReturnToForum()
    {
        var browser = Home.newbrowserDialog!;
        if (browser.Tabs.FirstOrDefault(tab => tab.Page.Get<VurodevBrowser>() is not null) is { } open) open.ClickPanel();
        else browser.AddNewPanel(SiteName.Vurodev, "^tab_forum", Address);
    }

    void IHasPages.ShowPageWith(string[] clues)
    {
        if (forum.Protected.FirstOrDefault(entry => Passage.Read(entry.Text, "", "").Any(part => clues.Contains(Clue.In(part.Text)))) is { } found)
            AnwangList.Open(found);
    }

    // --- the search --------------------------------------------------------------------------------------------

    /// <summary>Fills in the name if the player has found it before.</summary>
    protected override void Started()
    {
        if (playerdata.opened.Contains(Address)) searchField.SetContent(I18N.Say(forum.Word), isEntered: true);
    }

    static string Normalize(string words) => words.ToLowerInvariant().Replace(" ", "");

    void Submit()
    {
        var term = Normalize(searchField.Content);
        var found = term == Normalize(I18N.Say(forum.Word));
        var isWrong = !found && term != "";
        // The right name opens the protected entries, also for later visits. An empty search closes
        // them again. A wrong name only hides them, because they would seem to be its result.
        if (!isWrong) gameManager.player.SetOpened(Address, open: found);
        AnwangList.HideOpenWindow(openEntries);     // a notice that is still open would seem to be the answer to this search
        openEntries.Active = !found;
        protectedEntries.Active = found;
        btn_clear.Object.Active = term != "";
        if (isWrong) searchField.MarkWrong(wrongWarning);
    }
}
