using Engine;
using static Game.Theme;

namespace Game;

partial class NewBrowserDialog
{
    const float ToolbarHeight = 56, LoadLineHeight = 4;

    SceneObject tabGroup = null!, browserPanel = null!, loadingTab = null!, loadingPage = null!;
    Panel loadingLine = null!;
    Coroutine? revealing;
    Text txt_http = null!;
    Image loadingIcon = null!;
    Button btn_min = null!;
    ClosedPages closedPages = null!;
    readonly Panel address = new() { Color = Ground, Radius = 18, Border = Line, TakesPointer = false };

    /// <summary>The home page.</summary>
    public HomeBrowser homepanel { get; private set; } = null!;

    [Template("Dialog/browserDialog")]
    static SceneObject Look()
    {
        var browser = new NewBrowserDialog
        {
            width = 1242, height = 936,
            tabGroup = new SceneObject("tabGroup").With(new LayoutGroup { Flow = Flow.Right, Spacing = 4 }),
            loadingTab = TabBrowser.Loading(),
            browserPanel = Group("browserPanel").Fill(top: ToolbarHeight),
            loadingPage = new SceneObject("loadScene").With(new Panel { Color = Whereabouts.Brand.Ground }).Fill(top: ToolbarHeight).Hide(),
            loadingIcon = new Image { Radius = 14, Framing = Framing.Cover },
            loadingLine = Block(Accent).Name("webLoadLine"),
            txt_http = OneLine(color: Soft),
            btn_min = IconButton("minimise", size: 38).Name("btn_min"),
            homepanel = HomeBrowser.Look(),
        };
        // The address may contain what the player pasted.
        browser.txt_http.Style = browser.txt_http.Style with { Rich = false };
        browser.loadingPage.WithChildren(browser.loadingIcon.At(0, 0, 72, 72));
        browser.tabGroup.WithChildren(browser.loadingTab);
        browser.closedPages = new ClosedPages(textBesideButton: browser.txt_http, bringBack: browser.ShowTab);
        var window = Window(browser, "", icon: "tool-browser", content:
        [
            browser.MakeToolbar(), browser.browserPanel, browser.loadingPage,
            browser.loadingLine.FromTopLeft(0, ToolbarHeight, 0, LoadLineHeight),
            browser.closedPages.ListOverlay.Fill(),
        ]);
        browser.btn_close!.Object.Parent!.WithChildren(browser.btn_min.FromRight(50));
        // The tabs lie on the title bar, which the content covers, too. They
        // are behind the toolbar, which hides their rounded lower corners.
        browser.content.WithChildren(browser.tabGroup.FromTopLeft(52, 8, 0, TabBrowser.Height));
        browser.tabGroup.ToBack();
        return window.At(-245, 0);
    }

    [Sample(":closed")]
    static void Closed()
    {
        const int pageCount = 12;       // more than can be open, so that the browser closes the oldest
        var browser = Samples.OpenBrowser();
        foreach (var page in Tables.Pages.Values.Where(page => page.eventid.ToString() == Chapter.Current.Code).Take(pageCount))
        {
            browser.AddNewPanel(page, asOwner: false);
            Samples.Wait(1.5);
        }
        browser.closedPages.Object.Get<Button>()!.Press();      // lists the closed pages
    }

    SceneObject MakeToolbar()
    {
        address.WithChildren(
            Icon("lock", 18, Soft).FromLeft(16),
            txt_http.Name("txt_http").Fill(left: 44, right: 20),
            closedPages.Name("closed").FromRight(5, 0, 28));
        address.Object.OnClick(ExplainSearch);
        return new Panel { Color = Theme.Panel }.AlongTop(height: ToolbarHeight).WithChildren(
            IconButton("back", Back).Tooltip("^browser_back", Side.Below).Name("btn_back").FromLeft(10),
            IconButton("home", () => tablist[0].ClickPanel()).Tooltip("^browser_home", Side.Below).Name("btn_home").FromLeft(56),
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
