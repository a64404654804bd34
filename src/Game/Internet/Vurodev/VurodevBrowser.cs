using static Game.Theme;

namespace Game;

/// <summary>The site of Vurodev, a forum in the dark net. Searching for the right name shows a second list of entries.</summary>
public sealed class VurodevBrowser : Component, IHasPages
{
    const string Address = "https://vurodev.nine";

    internal const float Breadth = 1120;

    internal static readonly Palette Brand = new(Ground: new(0xFF07100C), Sheet: new(0xFF0D1A14), Line: new(0xFF24523A),
        Ink: new(0xFFBFEBD0), Soft: new(0xFF6FA886), Accent: new(0xFF7BE0A0));

    readonly Forum forum = WindowFile.Read<Forum>(Resources.Root, "vurodev");
    readonly SceneObject openEntries;
    readonly SceneObject protectedEntries;
    readonly DragInputField searchField = DropField("^forum_ask", brand: Brand);
    readonly Button clearButton;
    readonly Text wrongWarning = OneLine("^c1_forum_wrong", Small, Theme.Warning, TextAlign.Right, font: "mono");

    [Template("Browser/" + SiteName.Vurodev), Sample(After = 10)]
    VurodevBrowser()
    {
        searchField.Object.Get<Panel>()!.Radius = 0;
        searchField.Filled += _ => Submit();
        clearButton = IconButton("close", () => searchField.SetContent("", isEntered: true), 36, brand: Brand);
        searchField.WithChildren(clearButton.Name("btn_clear").FromRight(6).Hide());
        openEntries = AnwangList.MakeTable(forum.Open);
        protectedEntries = AnwangList.MakeTable(forum.Protected);

        var tools = Group("search",
            searchField.Name("inputsearch2").FromRight(0, 380, 48),
            wrongWarning.Name("wrongWarning").FromRight(400, 520, 28).Hide());
        SceneObject[] sections =
        [
            OneLine("^forum_place", Small, Brand.Soft, font: "mono").At(0, 0, Breadth, 28),
            openEntries.Name("listbox"),
            protectedEntries.Name("listboxsearch01").Hide(),
            Paragraph("^forum_here", Small, Brand.Soft, font: "mono").At(0, 0, Breadth, 0),
            Paragraph("^forum_rules", Small, Brand.Soft, font: "mono").At(0, 0, Breadth, 0),
        ];
        NoiseCurtain.Cover(this.Name("vurodev"), WebPage(Brand, Head(tools), spacing: 28, sections));
    }

    /// <summary>Makes the head of every page of the forum, with its tools at the right.</summary>
    internal static SceneObject Head(SceneObject tools) =>
        new Panel { Color = Brand.Sheet }.At(0, 0, 0, 108).WithChildren(
            new Noise().AlongTop(height: 22),
            Rule(Brand.Line).AlongBottom(height: 2),
            Logo("vurodev").FromBottomLeft(52, 8, 245, 70),
            tools.FromBottom(18, Breadth, 50));

    internal static void ReturnToForum()
    {
        var browser = Home.Browser!;
        var forumTab = browser.Tabs.FirstOrDefault(tab => tab.Page.Get<VurodevBrowser>() is not null);
        if (forumTab is not null) forumTab.Select();
        else browser.OpenPage(SiteName.Vurodev, "^tab_forum", Address);
    }

    void IHasPages.ShowPageWith(string[] clues)
    {
        var entry = forum.Protected.FirstOrDefault(HasClue);
        if (entry is not null) AnwangList.Open(entry);

        bool HasClue(ForumEntry entry)
        {
            var passages = Passage.Read(entry.Text);
            return passages.Any(passage => clues.Contains(Clue.In(passage.Text)));
        }
    }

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
        clearButton.Object.Active = term != "";
        if (isWrong) searchField.MarkWrong(wrongWarning);
    }
}
