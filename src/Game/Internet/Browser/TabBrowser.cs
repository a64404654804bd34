using Data;
using Engine;
using static Game.Theme;

namespace Game;

/// <summary>A tab of the browser with its page.</summary>
public sealed class TabBrowser : Component
{
    public const float Height = 46;
    const float Breadth = 178;

    NewBrowserDialog browser = null!;
    Panel img_bk = null!;
    Text txt_tab = null!;

    /// <summary>Title and address, as keys or words.</summary>
    public string str_tab { get; private init; } = "";
    public string str_https { get; set; } = "";

    /// <summary>What was opened, also when the site has gone on to another page of its own: a site by its template, somebody on Toothbook or an article by its number, or a search.</summary>
    public string Opened { get; private init; } = "";

    /// <summary>The page that it shows.</summary>
    public SceneObject Page { get; internal set; } = null!;

    public bool isactive { get; private set; }

    /// <summary>What its page is called among those that were closed, as a key or words. A site's pages share one title for their tab, but not this.</summary>
    internal string Heading { get; private init; } = "";

    /// <param name="heading">Empty for a page that goes by its title.</param>
    internal static TabBrowser Make(NewBrowserDialog browser, string title, string address, string opened, SceneObject page, string heading, bool closes)
    {
        var tab = new TabBrowser { browser = browser, str_tab = title, str_https = address, Opened = opened, Page = page, Heading = heading != "" ? heading : ListedName.Tabs.GetValueOrDefault(title, title) };
        (tab.img_bk, tab.txt_tab) = (Ground(), Words(size: Small));
        tab.txt_tab.Say(() => ListedName.Tabs.TryGetValue(title, out var name) ? I18N.Say(name) : Shorten(I18N.Say(title)));
        var button = new Button { Face = tab.img_bk };
        button.Clicked += tab.ClickPanel;
        tab.Name(I18N.Say(title)).Object.With(tab.img_bk).With(button).With(new MenuSounds(Sounds.TabOpens))
            .Holds(tab.Face().Pin(0, 0.5f).At(12, 3, 22, 22), tab.txt_tab.Fill(42, 0, closes ? 36 : 12, 6));
        if (closes) tab.Object.Add(IconButton("close", tab.Close, 30).Name("btn_close").Pin(1, 0.5f).At(-6, 3));
        tab.Object.SizeDelta = new(Breadth, Height);
        return tab;
    }

    /// <summary>The tab of a page that isn't there yet.</summary>
    internal static SceneObject Loading()
    {
        var words = Words("^browser_loading", Small, Soft);
        return new SceneObject("tab_load") { Active = false }.With(Ground()).Holds(words.Fill(20, 0, 12, 6)).At(0, 0, Breadth, Height);
    }

    // Its lower corners lie behind the tools.
    static Panel Ground() => new() { Radius = 10, Color = Theme.Panel.WithAlpha(110) };

    /// <summary>The sign of the site.</summary>
    internal SceneObject Face() =>
        Whereabouts.Sign(I18N.Say(str_https)) is { } sign ? new Image { Sprite = sign, Radius = 5, Framing = Framing.Cover } : Icon("search", 20, Soft);

    static string Shorten(string title) => title.Length > ListedName.Tab ? title[..ListedName.Tab].Trim() + "..." : title.Trim();

    public void SetShow(bool active)
    {
        isactive = active;
        txt_tab.Color = active ? Ink : Soft;
        var idle = active ? Theme.Panel : Theme.Panel.WithAlpha(110);
        var button = Object.Get<Button>()!;
        button.Colors = [idle, active ? idle : Theme.Panel.WithAlpha(200), idle];
        img_bk.Color = button.Colors[(int)button.State];
    }

    public void Hide()
    {
        SetShow(false);
        Page.Active = false;
    }

    /// <summary>Shows its page.</summary>
    public void ClickPanel()
    {
        browser.SetFront();
        browser.Choose(this);
        Page.Get<IChosenAgain>()?.ChosenAgain();
    }

    /// <summary>The player closes it. It can be brought back.</summary>
    public void Close() => browser.Close(this);

    /// <summary>It has served, and goes for good.</summary>
    public void Discard()
    {
        browser.Remove(this);
        Page.Destroy();
        Object.Destroy();
    }
}
