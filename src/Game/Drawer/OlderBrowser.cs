using static Game.Theme;

namespace Game;

/// <summary>Base of the older browsers: the sites of the current one in any number of tabs, with a loading bar.</summary>
abstract class OlderBrowser : CustomDialog
{
    internal const float BarHeight = 60;

    readonly List<ButtonBrowser> tabs = [];
    readonly SceneObject tabRow = Row(4);
    readonly SceneObject pageArea = Group("contentPanel");
    readonly Panel loadingLine = Block(Accent);
    Coroutine? loading;

    internal IReadOnlyList<ButtonBrowser> Tabs => tabs;
    protected ButtonBrowser? CurrentTab { get; private set; }

    /// <param name="controls">What a kind of browser has below the tabs.</param>
    protected void Build(string title, string icon, params SceneObject[] controls)
    {
        width = PageBreadth + 2;
        height = 936;
        const float headHeight = 2 * BarHeight;     // the tabs, and the controls below them
        var bar = new Panel { Color = Theme.Panel };
        bar.WithChildren(tabRow.FromTopLeft(12, 8, 0, BarHeight - 16));
        bar.WithChildren(controls);
        Window(this, title, icon: icon, content:
        [
            bar.AlongTop(height: headHeight),
            pageArea.Fill(top: headHeight),
            loadingLine.FromTopLeft(0, headHeight, 0, 4),
        ]);
        this.At(-220, 0);
    }

    /// <summary>Shows the tab with this label, or opens it.</summary>
    /// <param name="makePage">Makes the page, in the given object or without a parent; null if it doesn't exist.</param>
    protected void Open(string label, string address, Func<SceneObject, SceneObject?> makePage)
    {
        if (tabs.Find(tab => tab.contentLabel == label) is { } open)
        {
            SelectTab(open);
            return;
        }
        if (makePage(pageArea) is not { } page) return;
        page.Fill().SetParent(pageArea);        // for pages that were made without a parent
        var tab = new ButtonBrowser(label, address, page, SelectTab, CloseTab);
        tabs.Add(tab);
        tabRow.Add(tab);
        gameManager.soundManager.PlaySound(Sounds.TabOpens);
        SelectTab(tab);
    }

    protected void AddToothBookPanel() =>
        Open(I18N.Say("^toothbook"), Toothbook.LoginAddress, panel => Templates.Create("Browser/toothbook_login", panel));

    protected void OpenPage(PageRow page) =>
        Open(I18N.Say(page.title), I18N.Say(page.URL), panel => NewBrowserDialog.MakePage(page, asOwner: false, panel));

    /// <summary>Opens the results of a search for any of these words.</summary>
    protected void Search(params string[] words)
    {
        var address = Whereabouts.Address + "/wd=" + string.Join('+', words);
        Open(label: string.Join(" + ", words), address, _ => ResultPage());

        SceneObject ResultPage()
        {
            const float width = 1080;
            var pages = words.SelectMany(word => gameManager.dataManager.GetSearchResults(Chapter.Current.Code, word)).Distinct();
            var results = pages.Select(page => new SearchItem(page, OpenPage).At(0, 0, width, 0).Object);
            var advertisements = new SearchInfo().At(0, 0, width, SearchInfo.Height);
            return WebPage(Whereabouts.Brand, head: null, spacing: 8, results.Append(advertisements));
        }
    }

    protected virtual void SelectTab(ButtonBrowser tab)
    {
        CurrentTab = tab;
        foreach (var other in tabs) other.SetShow(other == tab);
        loading?.Stop();
        loading = Run(AnimateLoading());
    }

    protected virtual void CloseTab(ButtonBrowser tab)
    {
        tabs.Remove(tab);
        tab.browserPanel.Destroy();
        tab.Object.Destroy();
        if (tabs.Count == 0) Close();
        else if (tab == CurrentTab) SelectTab(tabs[^1]);
    }

    Routine AnimateLoading()
    {
        loadingLine.Object.KillTweens();
        var loadedShare = 0f;
        while (loadedShare < 1)
        {
            loadedShare = Math.Min(1, loadedShare + 0.1f + 0.4f * RandomSource.Shared.NextSingle());
            yield return loadingLine.Object.SizeTo(width * loadedShare, 4, 0.3f);
        }
        loadingLine.Object.Width = 0;
    }
}

/// <summary>A tab of an older browser, with its page.</summary>
sealed class ButtonBrowser : Component
{
    readonly Panel background = new() { Radius = 8 };

    public string contentLabel { get; }
    public string Address { get; }

    /// <summary>The page.</summary>
    public SceneObject browserPanel { get; }

    public ButtonBrowser(
        string label, string address, SceneObject page, Action<ButtonBrowser> choose, Action<ButtonBrowser> close)
    {
        contentLabel = label;
        Address = address;
        browserPanel = page;
        var closeButton = IconButton("close", () => close(this), 30);
        Object.With(background).OnClick(() => choose(this));
        this.Name("tab_browser").At(0, 0, 190, OlderBrowser.BarHeight - 16).WithChildren(
            OneLine(label, Small, Ink).Fill(left: 14, right: 40),
            closeButton.Name("btn_close").FromRight(6));
    }

    /// <summary>Shows or hides the page, and highlights its tab.</summary>
    public void SetShow(bool on)
    {
        background.Color = on ? Raised : Ground;
        browserPanel.Active = on;
    }
}
