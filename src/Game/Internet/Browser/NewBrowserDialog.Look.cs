using static Game.Theme;

namespace Game;

partial class NewBrowserDialog
{
    const float ToolbarHeight = 56, LoadLineHeight = 4;

    readonly SceneObject tabGroup = new SceneObject("tabGroup").With(new LayoutGroup { Flow = Flow.Right, Spacing = 4 });
    readonly SceneObject browserPanel = Group("browserPanel");
    readonly ClosedPages closedPages;
    readonly Button minimizeButton;

    // The toolbar's address.
    readonly Panel address = new() { Color = Ground, Radius = 18, Border = Line, TakesPointer = false };
    readonly Text addressText = OneLine(color: Soft);

    // What is shown while a page loads.
    readonly SceneObject loadingTab = TabBrowser.MakeLoadingTab();
    readonly SceneObject loadingPage = new SceneObject("loadScene").With(new Panel { Color = Whereabouts.Brand.Ground });
    readonly Image loadingIcon = new() { Radius = 14, Framing = Framing.Cover };
    readonly Panel loadingLine = Block(Accent);
    Coroutine? revealing;

    public HomeBrowser homepanel { get; }

    [Template("Dialog/browserDialog")]
    NewBrowserDialog()
    {
        width = 1242;
        height = 936;
        homepanel = new HomeBrowser(this);
        minimizeButton = IconButton("minimise", Minimize, size: 38);
        closedPages = new ClosedPages(textBesideButton: addressText, bringBack: ShowTab);
        addressText.Style = addressText.Style with { Rich = false };      // the address may contain what the player pasted
        loadingPage.WithChildren(loadingIcon.At(0, 0, 72, 72));
        tabGroup.WithChildren(loadingTab);
        Window(this, "", icon: "tool-browser", content:
        [
            MakeToolbar().AlongTop(height: ToolbarHeight),
            browserPanel.Fill(top: ToolbarHeight),
            loadingPage.Fill(top: ToolbarHeight).Hide(),
            loadingLine.Name("webLoadLine").FromTopLeft(0, ToolbarHeight, 0, LoadLineHeight),
            closedPages.ListOverlay.Fill(),
        ]);
        FillTitleBar();
        this.At(-245, 0);
    }

    void FillTitleBar()
    {
        var titleBar = btn_close!.Object.Parent!;
        titleBar.Add(minimizeButton.Name("btn_min").FromRight(50));
        // The tabs are part of the window's content, like the toolbar, which can thus cover their rounded lower corners.
        content.Add(tabGroup.FromTopLeft(52, 8, 0, TabBrowser.Height));
        tabGroup.ToBack();      // behind the toolbar
    }

    [Sample(":closed")]
    static void Closed()
    {
        const int pageCount = 12;       // more than can be open, so that the browser closes the oldest
        var browser = Samples.OpenBrowser();
        var pages = Tables.Pages.Values.Where(page => page.eventid.ToString() == Chapter.Current.Code);
        foreach (var page in pages.Take(pageCount))
        {
            browser.OpenPage(page, asOwner: false);
            Samples.Wait(1.5);
        }
        browser.closedPages.Object.Get<Button>()!.Press();      // lists the closed pages
    }

    SceneObject MakeToolbar()
    {
        address.WithChildren(
            Icon("lock", 18, Soft).FromLeft(16),
            addressText.Name("txt_http").Fill(left: 44, right: 20),
            closedPages.Name("closed").FromRight(5, 0, 28));
        address.Object.OnClick(ExplainSearch);
        var backButton = IconButton("back", Back).Tooltip("^browser_back", Side.Below);
        var homeButton = IconButton("home", () => tablist[0].Select()).Tooltip("^browser_home", Side.Below);
        return new Panel { Color = Theme.Panel }.WithChildren(
            backButton.Name("btn_back").FromLeft(10),
            homeButton.Name("btn_home").FromLeft(56),
            address.Fill(left: 110, top: 9, right: 14, bottom: 9),
            Rule().AlongBottom(height: 1));
    }

    /// <summary>Highlights the address while a note is dragged over a site: dropped there, it is searched for.</summary>
    void HighlightAddress(bool on)
    {
        address.Border = on ? Accent : Line;
        address.BorderWidth = on ? 2 : 1;
    }

    void ShowLoading(string address)
    {
        loadingIcon.Sprite = Whereabouts.IconFor(I18N.Say(address));
        // Cancels a load that is still running: its page would be created when the line is complete.
        loadingLine.Object.KillTweens();
        revealing?.Stop();
        loadingPage.KillTweens();
        loadingLine.Object.Size = new(0, LoadLineHeight);
        loadingPage.Active = true;
        loadingPage.Alpha = 1;
        loadingTab.Active = true;
        loadingTab.ToFront();
    }

    /// <summary>Fades out the loading screen once the new page has prepared its pictures.</summary>
    void HideLoading(SceneObject? page)
    {
        revealing = Run(Reveal());
        loadingLine.Object.Size = new(0, LoadLineHeight);
        loadingTab.Active = false;

        Routine Reveal()
        {
            yield return Until(() => !IsFadingIn());
            yield return loadingPage.FadeTo(0, LoadTime / 2);
            loadingPage.Active = false;
        }

        // A page stays transparent until its pictures are ready.
        bool IsFadingIn() => page is { Alive: true, ActiveInTree: true, Alpha: < 1 };
    }
}
