using Data;
using Engine;

namespace Game;

/// <summary>Vurodev, a forum in the dark part of the net, behind a curtain of noise. Another shelf shows to whoever knows a name.</summary>
public sealed partial class VurodevBrowser : Component
{
    const string Address = "https://vurodev.nine";
    const float Warning = 2;

    readonly Forum forum = WindowFile.Read<Forum>(Resources.Root, "vurodev");

    // --- the way down ------------------------------------------------------------------------------------------

    protected override void Started() => Run(StartUp());

    Routine StartUp()
    {
        startUP.FadeTo(1, 1.2f);
        yield return 0.8f;
        title.ScaleTo(1, 1.5f);
        yield return 1.8f;
        titleImage.FadeTo(1, 1.5f);
        yield return 1.8f;
        loading.Say("^anwang_label01");
        loading.Type(0.8f);
        yield return 0.8f;
        for (var i = 0; i < 3; i++)
        {
            yield return 0.1f;
            loadingText.Say("...");
            loadingText.Type(0.5f);
            yield return 0.5f;
            loadingText.Say("");
        }
        listBox.Active = true;
        yield return startUP.MoveYTo(1000, 1);
        startUP.Destroy();
    }

    /// <summary>Whoever looks away meanwhile finds the forum open.</summary>
    protected override void Disabled()
    {
        if (startUP.Alive) startUP.Destroy();
        listBox.Active = true;
    }

    /// <summary>From an article back to the shelf.</summary>
    internal static void Return()
    {
        var browser = gameManager.homeScene!.newbrowserDialog!;
        if (browser.Tabs.FirstOrDefault(tab => tab.Page.Get<VurodevBrowser>() is not null) is { } open) open.ClickPanel();
        else browser.AddNewPanel("vurodev", "^tab_forum", Address);
    }

    // --- the search --------------------------------------------------------------------------------------------

    static string Plain(string words) => words.ToLowerInvariant().Replace(" ", "");

    void Submit()
    {
        var term = Plain(inputsearch2.Content);
        var found = term == Plain(I18N.Say(forum.Word));
        if (!found && term != "")
        {
            wrongWarning.ShowFor(Warning);
            return;
        }
        (listbox.Active, listboxsearch01.Active) = (!found, found);
    }
}
