using Data;
using Engine;

namespace Game;

/// <summary>Vurodev, a forum in the dark part of the net, behind a curtain of noise. Another shelf shows to whoever knows a name.</summary>
public sealed partial class VurodevBrowser : Component, IHasPages
{
    const string Address = "https://vurodev.nine";

    readonly Forum forum = WindowFile.Read<Forum>(Resources.Root, "vurodev");

    /// <summary>From an article back to the shelf.</summary>
    internal static void Return()
    {
        var browser = gameManager.homeScene!.newbrowserDialog!;
        if (browser.Tabs.FirstOrDefault(tab => tab.Page.Get<VurodevBrowser>() is not null) is { } open) open.ClickPanel();
        else browser.AddNewPanel(SiteName.Vurodev, "^tab_forum", Address);
    }

    void IHasPages.TurnTo(string[] clues)
    {
        if (forum.Behind.FirstOrDefault(entry => Passage.Read(entry.Text, "", "").Any(part => clues.Contains(Clue.In(part.Text)))) is { } found) AnwangList.Open(found);
    }

    // --- the search --------------------------------------------------------------------------------------------

    /// <summary>Whoever has named it before needn't do so again.</summary>
    protected override void Started()
    {
        if (playerdata.opened.Contains(Address)) inputsearch2.SetContent(I18N.Say(forum.Word), true);
    }

    static string Plain(string words) => words.ToLowerInvariant().Replace(" ", "");

    void Submit()
    {
        var term = Plain(inputsearch2.Content);
        var found = term == Plain(I18N.Say(forum.Word));
        if (found || term == "") gameManager.player.KeepOpen(Address, found);
        AnwangList.HideOpenWindow(listbox);     // it would look like the answer
        // What another name has brought up would look like the answer to this one.
        (listbox.Active, listboxsearch01.Active) = (!found, found);
        btn_clear.Object.Active = term != "";
        if (!found && term != "") inputsearch2.Refuse(wrongWarning);
    }
}
