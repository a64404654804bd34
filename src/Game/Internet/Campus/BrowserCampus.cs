using Engine;

namespace Game;

/// <summary>The site of Gannet House, a student house: sections behind tabs, one of them a forum.</summary>
public sealed partial class BrowserCampus : Component, IHasPages
{
    BrowserCampusTab? chosen;

    BrowserCampusTab ForumTab => tabs[^1];

    /// <summary>Shows a section with its banner, scrolled to the top.</summary>
    internal void Choose(BrowserCampusTab tab)
    {
        if (chosen is not null) chosen.Blur();
        chosen = tab;
        tab.Focus();
        CloseThread();
        scroll.ScrollToTop();
    }

    internal void OpenThread(ForumThread thread)
    {
        bbsInfo.Init(thread);
        (threads.Active, bbsInfo.Object.Active) = (false, true);
        scroll.ScrollToTop();
    }

    void CloseThread() => (threads.Active, bbsInfo.Object.Active) = (true, false);

    void IHasPages.ShowPageWith(string[] clues)
    {
        bool HasClue(string line) => clues.Contains(Clue.In(line));
        if (ForumThread.All.FirstOrDefault(thread => thread.Lines.Any(HasClue)) is { } found)
        {
            Choose(ForumTab);
            OpenThread(found);
        }
        else if (tabs.Find(tab => IHasPages.IsAnyMarked(tab.Section, clues)) is { } tab) Choose(tab);
    }

    protected override void Started() => Choose(tabs[0]);
}

/// <summary>A tab of the site, with its section and the banner above it.</summary>
sealed class BrowserCampusTab : Component, IEnter, IExit
{
    public required SceneObject bottomLine, openObj, topShowObj;
    public required Text label;

    /// <summary>The picture above the section.</summary>
    public SceneObject Banner => topShowObj;

    public SceneObject Section => openObj;

    public void Focus() => Show(true);
    public void Blur() => Show(false);

    void Show(bool chosen) => bottomLine.Active = Section.Active = Banner.Active = IsBold = chosen;

    bool IsBold { get => label.Style.Bold; set => label.Style = label.Style with { Bold = value }; }

    public void PointerEnter() => IsBold = true;
    public void PointerExit() => IsBold = bottomLine.Active;
}
