using static Game.Theme;

namespace Game;

/// <summary>Keeps closed pages as they were. Its button beside the address brings one back, or lists several.</summary>
sealed class ClosedPages : Component
{
    const float MaxTitleWidth = 460, MenuWidth = 600, RowHeight = 48, MenuPadding = 8;
    const int MaxRows = 9;

    readonly List<TabBrowser> tabs = [];
    readonly Text address;
    readonly Action<TabBrowser> bringBack;
    readonly Text newestTitle = OneLine(size: Small, color: Lamp);
    readonly Text moreCount = OneLine(size: Small, color: Soft);
    readonly Image arrow = Icon("reload", 18, Soft);
    readonly ScrollView rows = Scroll(Column(0));
    readonly Panel menu = Card(Raised, shadow: 24);

    /// <summary>The most recently closed first.</summary>
    public IReadOnlyList<TabBrowser> Tabs => tabs;

    /// <summary>The list of closed pages. It covers the whole browser, so that a click beside the rows closes it.</summary>
    public SceneObject ListOverlay { get; }

    /// <param name="textBesideButton">The address, which makes room for the button.</param>
    public ClosedPages(Text textBesideButton, Action<TabBrowser> bringBack)
    {
        address = textBesideButton;
        this.bringBack = bringBack;
        moreCount.Fit = Fit.Both;
        newestTitle.Fit = Fit.Both;
        newestTitle.MaxWidth = MaxTitleWidth;
        var ground = new Panel { Radius = 14, Border = Lamp.WithAlpha(150) };
        var button = new Button { Face = ground, Colors = [Raised, Lamp.Mix(Raised, 0.75f), Raised] };
        button.Clicked += BringBackOrList;
        var layout = new LayoutGroup { Flow = Flow.Right, Spacing = 8, Left = 14, Right = 14, CrossAlign = 0.5f };
        Object.With(ground).With(button).With(layout);
        this.Hide().WithChildren(newestTitle, moreCount, arrow);

        menu.WithChildren(rows.Fill(margin: MenuPadding));
        ListOverlay = new SceneObject("closedlist").OnClick(CloseList).WithChildren(menu).Hide();
        ListOverlay.Get<Button>()!.OnEscape();      // the button that OnClick has added: Escape closes the list, too
    }

    void CloseList() => ListOverlay.Active = false;

    public void Add(TabBrowser tab)
    {
        tabs.Insert(0, tab);
        UpdateButton();
    }

    /// <summary>Removes a tab from the list of closed pages. Returns false if it wasn't there.</summary>
    public bool Remove(TabBrowser tab)
    {
        if (!tabs.Remove(tab)) return false;
        UpdateButton();
        return true;
    }

    void UpdateButton()
    {
        const float buttonWidth = MaxTitleWidth + 120;      // with the longest title
        CloseList();
        var isAnyClosed = tabs.Count > 0;
        var areSeveralClosed = tabs.Count > 1;
        Object.Active = isAnyClosed;
        address.Fill(left: 44, right: isAnyClosed ? buttonWidth : 20);
        moreCount.Object.Active = areSeveralClosed;
        moreCount.SetText($"+{tabs.Count - 1}");
        arrow.Source = areSeveralClosed ? "Icon/chevron-down" : "Icon/reload";
        if (!isAnyClosed) return;
        var newest = tabs[0];
        newestTitle.SetText(() => I18N.Say("^browser_closed", I18N.Say(newest.Heading).Trim()));
    }

    /// <summary>Brings back the closed page. If there are several, lists them for the player to choose.</summary>
    void BringBackOrList()
    {
        if (tabs is [var only])
        {
            bringBack(only);
            return;
        }
        rows.Content.DestroyChildren();
        rows.Content.WithChildren(tabs.Select(MakeRow));
        rows.ScrollToTop();
        var visibleRows = Math.Min(tabs.Count, MaxRows);
        menu.FromTopRight(14, 52, MenuWidth, visibleRows * RowHeight + 2 * MenuPadding);
        ListOverlay.Active = true;
    }

    SceneObject MakeRow(TabBrowser tab)
    {
        var face = new Panel { Radius = 6 };
        var button = new Button { Face = face, Colors = [Accent.WithAlpha(0), Accent.WithAlpha(34), Accent.WithAlpha(18)] };
        button.Clicked += () => bringBack(tab);
        return new SceneObject("closedpage").With(face).With(button).WithChildren(
            tab.MakeSiteIcon().FromLeft(12, 24, 24),
            OneLine(tab.Heading).Fill(left: 50, right: 14)).At(0, 0, 0, RowHeight);
    }
}
