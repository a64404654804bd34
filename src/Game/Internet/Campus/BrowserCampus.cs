/*
 * Switches between the sections of the site and between the forum's list and an open thread.
 * Choose is the one way to change tabs: it hides the former tab's banner and section, shows the
 * new ones and puts the forum back to its list. OpenThread works inside the forum's section and
 * does not choose that tab itself.
 */
namespace Game;

/// <summary>The site of Gannet House, a student house: sections behind tabs, one of them a forum.</summary>
public sealed partial class BrowserCampus : Component, IHasPages
{
    /// <summary>
    /// Null until the first call of Choose.
    /// </summary>
    BrowserCampusTab? chosen;

    BrowserCampusTab ForumTab => tabs[^1];

    /// <summary>Shows a section with its banner, scrolled to the top.</summary>
    internal void Choose(BrowserCampusTab tab)
    {
        // Blur comes before Focus because both may be the same tab, as when the back button of a
        // thread chooses the forum again; the other way round, that tab would end up hidden.
        chosen?.Blur();
        chosen = tab;
        tab.Focus();
        threads.Active = true;
        openThread.Object.Active = false;
        scroll.ScrollToTop();
    }

    internal void OpenThread(ForumThread thread)
    {
        openThread.Init(thread);
        threads.Active = false;
        openThread.Object.Active = true;
        scroll.ScrollToTop();
    }

    void IHasPages.ShowPageWith(string[] clues)
    {
        // Threads are searched by their data, as the objects of a thread exist only while it is
        // the one last opened. Only the thread's own lines count, not its comments.
        var thread = ForumThread.All.FirstOrDefault(thread => thread.Lines.Any(line => clues.Contains(Clue.In(line))));
        if (thread is not null)
        {
            // Choose has to come first, since it closes any open thread.
            Choose(ForumTab);
            OpenThread(thread);
            return;
        }
        var tab = tabs.Find(tab => IHasPages.IsAnyMarked(tab.Section, clues));
        if (tab is not null) Choose(tab);
    }

    protected override void Started() => Choose(tabs[0]);
}

/// <summary>A tab of the site, with its section and the banner above it.</summary>
sealed class BrowserCampusTab : Component, IEnter, IExit
{
    readonly SceneObject bottomLine = Block(BrowserCampus.Brand.Accent);
    readonly Text label;

    internal BrowserCampusTab(string name, SceneObject banner, SceneObject section, Action<BrowserCampusTab> choose)
    {
        Banner = banner.Hide();
        Section = section.Hide();
        label = OneLine(name, Theme.Body, BrowserCampus.Brand.Ink, TextAlign.Center);
        Object.OnClick(() => choose(this));
        this.WithChildren(
            label.Fill(),
            bottomLine.AlongBottom(height: 4, sides: 24).Hide());
    }

    public SceneObject Banner { get; }
    public SceneObject Section { get; }

    public void Focus() => Show(true);
    public void Blur() => Show(false);

    void Show(bool isChosen)
    {
        bottomLine.Active = isChosen;
        Section.Active = isChosen;
        Banner.Active = isChosen;
        SetBold(isChosen);
    }

    void SetBold(bool isBold) => label.Style = label.Style with { Bold = isBold };

    public void PointerEnter() => SetBold(true);
    /// <summary>
    /// The line is visible just on the chosen tab, so that tab stays bold when the pointer leaves.
    /// </summary>
    public void PointerExit() => SetBold(bottomLine.Active);
}
