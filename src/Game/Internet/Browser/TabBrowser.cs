using static Game.Theme;

namespace Game;

/// <summary>A tab of the browser with its page.</summary>
public sealed class TabBrowser : Component
{
    public const float Height = 46;
    const float Breadth = 178;

    readonly NewBrowserDialog browser;
    readonly Button button;
    readonly Text label = OneLine(size: Small);

    /// <param name="heading">Name in the list of closed pages; empty to use the text on the tab.</param>
    internal TabBrowser(
        NewBrowserDialog browser, string title, string address, string pageKey, SceneObject page, string heading, bool canClose)
    {
        this.browser = browser;
        Title = title;
        Address = address;
        PageKey = pageKey;
        Page = page;
        // The titles of some sites only distinguish their tabs in the code; the player sees another text, which fits.
        var tabText = ListedName.TabTexts.GetValueOrDefault(title);
        var usualHeading = tabText ?? title;
        Heading = heading != "" ? heading : usualHeading;
        label.SetText(() => tabText is null ? Shorten(I18N.Say(title)) : I18N.Say(tabText));

        var ground = MakeGround();
        button = new Button { Face = ground };
        button.Clicked += Select;
        Object.With(ground).With(button).With(new MenuSounds(Sounds.TabOpens));
        this.Name(I18N.Say(title)).At(0, 0, Breadth, Height).WithChildren(
            MakeSiteIcon().Pin(0, 0.5f).At(12, 3, 22, 22),
            label.Fill(left: 42, right: canClose ? 36 : 12, bottom: 6));
        if (canClose) Object.Add(IconButton("close", Close, 30).Name("btn_close").Pin(1, 0.5f).At(-6, 3));
    }

    /// <summary>The title, as a text key or text.</summary>
    public string Title { get; }

    /// <summary>The page's address, as a text key or text.</summary>
    public string Address { get; set; }

    /// <summary>Identifies what was opened, whatever the site shows now: a template, a number, or a search's title.</summary>
    public string PageKey { get; }

    public SceneObject Page { get; internal set; }
    public bool isactive { get; private set; }

    /// <summary>Name of the page in the list of closed pages. Unlike the title, it differs between pages of a site.</summary>
    internal string Heading { get; }

    internal static SceneObject MakeLoadingTab() =>
        new SceneObject("tab_load") { Active = false }.With(MakeGround()).At(0, 0, Breadth, Height).WithChildren(
            OneLine("^browser_loading", Small, Soft).Fill(left: 20, right: 12, bottom: 6));

    // The toolbar covers the rounded lower corners.
    static Panel MakeGround() => new() { Radius = 10, Color = Theme.Panel.WithAlpha(110) };

    /// <summary>Makes the site's icon, or a magnifying glass if it has none.</summary>
    internal Image MakeSiteIcon()
    {
        var sign = Whereabouts.IconFor(I18N.Say(Address));
        return sign is null ? Icon("search", 20, Soft) : new Image { Sprite = sign, Radius = 5, Framing = Framing.Cover };
    }

    static string Shorten(string title) =>
        title.Length > ListedName.MaxOnTab ? title[..ListedName.MaxOnTab].Trim() + "..." : title.Trim();

    /// <summary>Colours the tab as the selected one, or as one of the others.</summary>
    public void Highlight(bool active)
    {
        isactive = active;
        label.Color = active ? Ink : Soft;
        var idle = active ? Theme.Panel : Theme.Panel.WithAlpha(110);
        var hovered = active ? Theme.Panel : Theme.Panel.WithAlpha(200);
        button.SetColors(idle, hovered, pressed: idle);
    }

    /// <summary>Hides the page. The tab itself stays visible.</summary>
    public void Deselect()
    {
        Highlight(false);
        Page.Active = false;
    }

    /// <summary>Brings the browser to the front and selects this tab.</summary>
    public void Select()
    {
        browser.SetFront();
        browser.Choose(this);
        Page.Get<IChosenAgain>()?.ChosenAgain();
    }

    // Old names.
    public string str_tab => Title;
    public string str_https { get => Address; set => Address = value; }
    public void SetShow(bool active) => Highlight(active);
    public void ClickPanel() => Select();

    /// <summary>Closes the tab, which the player can bring back.</summary>
    public void Close() => browser.Close(this);

    /// <summary>Removes the tab and its page for good.</summary>
    public void Discard()
    {
        browser.Remove(this);
        Page.Destroy();
        Object.Destroy();
    }
}
