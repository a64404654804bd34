namespace Game;

/// <summary>The browser: a bar of tabs, each with its page. It creates the pages and switches between them.</summary>
public sealed partial class NewBrowserDialog : CustomDialog, INoteTarget
{
    const int MaxTabs = 5;
    const float LoadTime = 0.2f;

    readonly List<TabBrowser> tablist = [];

    /// <summary>The open tabs, the home page first.</summary>
    public IReadOnlyList<TabBrowser> Tabs => tablist;

    /// <summary>The tab whose page is shown.</summary>
    public TabBrowser? currenttab { get => field.IfAlive(); private set; }

    public bool isminimize { get; private set; }

    protected override void BeforeShowSize() => AddTab("^browser_home", Whereabouts.Address, "home", homepanel.Object);

    // --- opening pages -----------------------------------------------------------------------------------------

    /// <summary>Opens the page of a search result or a link. If it is already open, a new copy replaces it.</summary>
    /// <param name="asOwner">True to open a profile as its owner, logged in.</param>
    public void OpenPage(PageRow page, bool asOwner)
    {
        var target = TargetOf(page);
        var isGone = page.Kind == PageKind.Site && target is "" or "0";      // the address no longer leads to a site
        if (isGone)
        {
            OpenGonePage();
            return;
        }
        Load(page.tab, page.URL, pageKey: target, Make, heading: page.title);

        SceneObject Make() => MakePage(page, asOwner, browserPanel) ?? new SearchLoading();
    }

    /// <summary>What a row of the table leads to: a site's template, or the number of a profile or an article.</summary>
    static string TargetOf(PageRow page) => page.Jump.TrimStart('#');

    /// <summary>Creates the page that a row of the table leads to; null if there is none.</summary>
    internal static SceneObject? MakePage(PageRow page, bool asOwner, SceneObject browserPanel)
    {
        var target = TargetOf(page);
        return page.Kind switch
        {
            PageKind.Site when Templates.Has("Browser/" + target) =>
                Site(target, searchWord: I18N.Say(page.method), browserPanel),
            PageKind.Profile when Tables.Accounts.TryGetValue(target, out var account) =>
                Profile(account, asOwner, browserPanel),
            PageKind.Article when Tables.Articles.TryGetValue(target, out var article) =>
                Article(article, address: I18N.Say(page.URL), browserPanel),
            _ => null,
        };
    }

    static SceneObject? Site(string template, string searchWord, SceneObject browserPanel)
    {
        var page = Templates.Create("Browser/" + template, browserPanel);
        page?.Get<ITakesQuery>()?.SetQuery(searchWord);
        return page;
    }

    internal static SceneObject Profile(Account account, bool asOwner, SceneObject browserPanel)
    {
        var page = Templates.Create<SocialBrowser>(browserPanel);
        if (asOwner) page.StartWelcome(account);
        else page.Open(account);
        return page;
    }

    internal static SceneObject Article(ArticleRow article, string address, SceneObject browserPanel)
    {
        var page = Templates.Create<WebNews>(browserPanel);
        page.Init(article, address);
        return page;
    }

    /// <summary>Opens a site by the name of its template, or selects its tab if it is already open.</summary>
    /// <param name="fill">Tells the page what to show, whether it is new or was already open.</param>
    public void OpenPage(string template, string title, string address, Action<SceneObject>? fill = null) =>
        OpenOnce(pageKey: template, template, title, address, fill);

    /// <summary>Selects the tab with this key, or opens it with a new page.</summary>
    void OpenOnce(string pageKey, string template, string title, string address, Action<SceneObject>? fill)
    {
        if (tablist.Find(tab => tab.PageKey == pageKey) is { } open)
        {
            open.Address = address;
            open.Select();
            fill?.Invoke(open.Page);
            return;
        }
        Load(title, address, pageKey, () =>
        {
            var page = Templates.Create("Browser/" + template, browserPanel);
            if (page is not null) fill?.Invoke(page);
            return page;
        });
    }

    /// <summary>Opens a page which says that the requested one no longer exists.</summary>
    public void OpenGonePage() => OpenPage("searchFailed", "searchFailed", Whereabouts.Address + "/wd=null");

    /// <summary>Searches for text, in the tab for text searches.</summary>
    public void SearchFor(string query) =>
        Search("^browser_search", "/wd=" + query, page => page.StartSearchResult(query));

    /// <summary>Explains where to search, when the player clicks the address to type one.</summary>
    void ExplainSearch()
    {
        if (BrowserSearchBox is { } box) box.ExplainInput();
        else ReasonBubble.Show("^field_notes");
    }

    /// <summary>Searches for the pages that contain a picture.</summary>
    /// <param name="pages">Ids of these pages.</param>
    public void SearchForPicture(IReadOnlyList<string> pages, string picture)
    {
        var pictureName = picture.Split('/', '_')[^1];      // such as "house" in "Image/c5_house"
        Search("^browser_tb_search_img", "/wd=image/" + pictureName, page => page.StartSearchImg(pages, picture));
    }

    /// <summary>Searches in the tab with this title, which is opened if necessary.</summary>
    /// <param name="addressEnd">Follows the address of the search engine: "/wd=umbrella".</param>
    void Search(string title, string addressEnd, Action<SearchBrowser> start)
    {
        var address = Whereabouts.Address + addressEnd;
        var isInSameTab = currenttab?.PageKey == title;
        if (!isInSameTab) searches.Clear();
        var isRepeated = currenttab?.Address == address;
        if (!isRepeated) searches.Push((title, () => Search(title, addressEnd, start)));
        OpenOnce(pageKey: title, "browser_search", title, address, page => start(page.Get<SearchBrowser>()!));
    }

    /// <summary>The searches that followed each other in one tab, the current one on top, and how to repeat each.</summary>
    readonly Stack<(string Tab, Action Repeat)> searches = [];

    /// <summary>The tabs in the order in which they were last selected, the current one last.</summary>
    readonly List<TabBrowser> history = [];

    /// <summary>
    /// Returns to the search before in the same tab, from a login to the page
    /// that led there, or else to the tab before, even if it was closed.
    /// </summary>
    void Back()
    {
        var hasSearchBefore = searches.Count > 1 && searches.Peek().Tab == currenttab?.PageKey;
        if (hasSearchBefore)
        {
            searches.Pop();     // the current one
            searches.Pop().Repeat();        // the one before, which adds itself again
            return;
        }
        if (currenttab is { } here) history.Remove(here);
        var beforeLogin = currenttab?.Page.Get<Login>()?.OpenedFrom;
        var previous = history.LastOrDefault() ?? tablist[0];
        ShowTab(beforeLogin ?? previous);
    }

    // --- notes -------------------------------------------------------------------------------------------------

    /// <summary>A note that was dropped before the window had fully opened.</summary>
    ClueRow? pendingNote;

    /// <summary>The browser's own search field on the current page; null on a site.</summary>
    DragInputField? BrowserSearchBox =>
        currenttab == tablist[0] ? homepanel.inputpanel : currenttab?.Page.Get<SearchBrowser>()?.SearchBox;

    // Every page accepts the same notes as the search field.
    string INoteTarget.RefusalReason(ClueRow clue) => homepanel.inputpanel.RefusalReason(clue);

    void INoteTarget.SetEnter()
    {
        if (BrowserSearchBox is { } box) box.SetEnter();
        else HighlightAddress(true);
    }

    void INoteTarget.SetExit()
    {
        BrowserSearchBox?.SetExit();
        HighlightAddress(false);
    }

    void INoteTarget.Drop(ClueRow clue)
    {
        if (content.Active) UseNote(clue);
        else pendingNote = clue;        // used as soon as the window has opened
    }

    protected override void AfterShowSize()
    {
        if (pendingNote is { } clue) UseNote(clue);
    }

    /// <summary>Finds a field on the current site that can use the note; null if there is none.</summary>
    INoteTarget? FindFieldFor(ClueRow clue)
    {
        var isSearchPage = BrowserSearchBox is not null;
        if (isSearchPage || currenttab is not { Page: var page }) return null;
        if (page.Get<Login>() is { } login) return login.IsWaitingFor(clue) ? login.FieldFor(clue) : null;
        var isMeetAgain = page.Get<ImeetDialog>() is not null;
        if (isMeetAgain && !Clue.IsWholeName(clue)) return null;

        var emptyWordField = page.GetBelow<WordField>().FirstOrDefault(field => field is { Text: "", Object.ActiveInTree: true });
        if (emptyWordField is not null) return emptyWordField;        // takes any note
        if (!Clue.IsName(clue)) return null;        // all other fields on sites search for a name
        var emptyFields = page.GetBelow<DragInputField>().Where(field => field is { Content: "", Object.ActiveInTree: true });
        return emptyFields.FirstOrDefault(field => field.Accepts(clue));
    }

    /// <summary>Puts the note into a field of the page. Otherwise opens Toothbook's login for a password, or searches.</summary>
    void UseNote(ClueRow clue)
    {
        var login = currenttab?.Page.Get<Login>();
        var tabBeforeLogin = login is null ? currenttab : login.OpenedFrom;
        if (FindFieldFor(clue) is { } field) field.Drop(clue);
        else if (Clue.IsPassword(clue)) Toothbook.OpenLogin(this, from: tabBeforeLogin, password: clue);
        else homepanel.inputpanel.Drop(clue);       // the home page's field searches for it
    }

    // --- loading -----------------------------------------------------------------------------------------------

    /// <summary>Runs the loading line across the window, then creates the page and adds its tab.</summary>
    void Load(string title, string address, string pageKey, Func<SceneObject?> make, string heading = "")
    {
        ShowLoading(address);       // cancels a load that is still running: only the latest page is created
        ShowAddress(address);
        gameManager.CancelDrag();
        Stage.Current.Input.Lock(this);      // until the page is there, or the browser is closed
        loadingLine.Object.SizeTo(width, LoadLineHeight, LoadTime).With(Eases.InOutCirc).Then(() =>
        {
            var page = make();
            if (page is not null) AddTab(title, address, pageKey, page.With(new ShowWhenReady()), heading);
            HideLoading(page);
            Stage.Current.Input.Unlock(this);
        });
    }

    void AddTab(string title, string address, string pageKey, SceneObject page, string heading = "")
    {
        page.Fill().SetParent(browserPanel);
        var tab = new TabBrowser(this, title, address, pageKey, page, heading, canClose: tablist.Count > 0);
        InsertTab(tab);
        closedPages.Tabs.FirstOrDefault(old => old.PageKey == pageKey)?.Discard();      // the new copy replaces it
        Choose(tab);
    }

    /// <summary>
    /// Adds a tab at the end, and closes those that it replaces: the one with the same page, the one with
    /// the same title, and, if there are too many, the oldest except for the home page and the current one.
    /// </summary>
    void InsertTab(TabBrowser tab)
    {
        if (tablist.Find(open => open.PageKey == tab.PageKey) is { } samePage) MoveToClosed(samePage);
        if (FindTab(tab.Title) is { } sameTitle) MoveToClosed(sameTitle);
        if (tablist.Count == MaxTabs)
        {
            var homeTab = tablist[0];
            MoveToClosed(tablist.First(open => open != homeTab && open != currenttab));
        }
        tab.Object.Active = true;
        tabGroup.Add(tab);
        loadingTab.ToFront();
        tablist.Add(tab);
    }

    /// <summary>Closes a tab but keeps its page to be reopened, unless it only says that another page is gone.</summary>
    void MoveToClosed(TabBrowser tab)
    {
        var saysThatPageIsGone = tab.Page.Get<SearchLoading>() is not null;
        if (saysThatPageIsGone)
        {
            tab.Discard();
            return;
        }
        if (tab == currenttab) currenttab = null;
        tablist.Remove(tab);
        tab.Deselect();
        tab.Object.Active = false;
        closedPages.Add(tab);
    }

    /// <summary>Selects a tab, and reopens it first if it was closed.</summary>
    internal void ShowTab(TabBrowser tab)
    {
        if (closedPages.Remove(tab)) InsertTab(tab);
        tab.Select();
    }

    // --- tabs --------------------------------------------------------------------------------------------------

    /// <summary>Finds an open tab by its title, a text key or text, ignoring case.</summary>
    public TabBrowser? FindTab(string title) =>
        tablist.Find(tab => I18N.Say(tab.Title).Equals(I18N.Say(title), StringComparison.OrdinalIgnoreCase));

    /// <summary>Finds the tab with this page, open or closed.</summary>
    internal TabBrowser? FindPage(PageRow page) =>
        tablist.Concat(closedPages.Tabs).FirstOrDefault(tab => tab.PageKey == TargetOf(page));

    internal void Choose(TabBrowser tab)
    {
        closedPages.ListOverlay.Active = false;
        if (currenttab != tab) currenttab?.Deselect();
        currenttab = tab;
        history.Remove(tab);
        history.Add(tab);
        tab.Highlight(true);
        tab.Page.Active = true;
        ShowAddress(tab.Address);
    }

    internal void Remove(TabBrowser tab)
    {
        tablist.Remove(tab);
        closedPages.Remove(tab);
        history.Remove(tab);
    }

    /// <summary>Closes a tab, to which the back button no longer leads. If it was the current one, selects the last.</summary>
    internal void Close(TabBrowser tab)
    {
        history.Remove(tab);
        MoveToClosed(tab);
        if (currenttab is null) tablist[^1].Select();
    }

    /// <summary>Replaces a site's page by another page of the same site, in the same tab.</summary>
    public void RefreshTab(SceneObject page, string template, string address)
    {
        if (tablist.Find(tab => tab.Page == page) is not { } tab) return;
        if (Templates.Create("Browser/" + template, browserPanel) is not { } newPage) return;
        page.Destroy();
        tab.Address = address;
        tab.Page = newPage.Fill().With(new ShowWhenReady());
        newPage.Active = tab == currenttab;
        if (newPage.Active) ShowAddress(address);
    }

    /// <summary>Shows an address in the toolbar.</summary>
    public void ShowAddress(string address) => addressText.SetText(() => ReHttp(I18N.Say(address)));

    public static string ReHttp(string address) => address.Contains("https") ? address : "https://" + address;

    // --- minimising --------------------------------------------------------------------------------------------

    /// <summary>Shrinks the window into its button in the dock. All pages stay open.</summary>
    public void Minimize()
    {
        isminimize = true;
        Object.ScaleTo(0, 0.3f);
        var dockButton = gameManager.homeScene?.Dock.ButtonOf(ComputerButtonBox.Browser);
        if (dockButton is not null) Object.MoveWorldTo(dockButton.Object.WorldPosition, 0.3f);
    }

    /// <summary>Minimises the browser on Escape, so that no key closes the pages that the player has found.</summary>
    internal override bool Dismiss()
    {
        minimizeButton.Press();
        return true;
    }

    // Old names.
    public void AddNewPanel(PageRow page, bool asOwner) => OpenPage(page, asOwner);
    public void AddNewPanel(string template, string title, string address) => OpenPage(template, title, address);
    public void AddSearchItem(string query) => SearchFor(query);
    public void AddImgSearchItem(IReadOnlyList<string> pages, string picture) => SearchForPicture(pages, picture);
    public void RefreshHttp(string address) => ShowAddress(address);

    public void ResumeMinimize() => ResumeMinimize(DefaultPosition.X, DefaultPosition.Y);

    public void ResumeMinimize(float x, float y)
    {
        isminimize = false;
        Object.ScaleTo(1, 0.3f);
        Object.MoveTo(x, y, 0.3f);
    }
}

/// <summary>A page that receives the search word by which it was found.</summary>
public interface ITakesQuery { void SetQuery(string query); }

/// <summary>A page that reacts when its tab is selected again.</summary>
public interface IChosenAgain { void ChosenAgain(); }

/// <summary>A site with several pages, or an account with several chats.</summary>
public interface IHasPages
{
    /// <summary>Shows the page that contains one of these clues.</summary>
    void ShowPageWith(string[] clues);

    static bool IsAnyMarked(SceneObject page, string[] clues) =>
        page.GetBelow<PhraseMark>().Any(mark => clues.Contains(mark.ClueId));
}
