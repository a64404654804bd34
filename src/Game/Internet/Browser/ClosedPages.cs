using Engine;
using static Game.Theme;

namespace Game;

/// <summary>Keeps closed pages as they were. Its button beside the address brings the last one back, or lists them all.</summary>
sealed class ClosedPages : Component
{
    const float Widest = 460, Breadth = 600, Row = 48, Edge = 8;
    const int MostRows = 9;

    readonly List<TabBrowser> tabs = [];
    readonly Text address;
    readonly Action<TabBrowser> bringBack;
    readonly Text last = Words(size: Small, color: Lamp), others = Words(size: Small, color: Soft);
    readonly Image arrow = Icon("reload", 18, Soft);
    readonly ScrollView rows = Scroll(Column(0));
    readonly Panel menu = Card(Raised, shadow: 24);

    /// <summary>The most recently closed first.</summary>
    public IReadOnlyList<TabBrowser> Tabs => tabs;

    /// <summary>The list of closed pages. It covers the whole browser while it is open, so that a click beside the rows closes it.</summary>
    public SceneObject List { get; }

    /// <param name="address">The address text, which makes room for the button.</param>
    public ClosedPages(Text address, Action<TabBrowser> bringBack)
    {
        (this.address, this.bringBack) = (address, bringBack);
        (last.Fit, last.MaxWidth, others.Fit) = (Fit.Both, Widest, Fit.Both);
        var face = new Panel { Radius = 14, Border = Lamp.WithAlpha(150) };
        var button = new Button { Face = face, Colors = [Raised, Lamp.Mix(Raised, 0.75f), Raised] };
        button.Clicked += Press;
        Object.With(face).With(button).With(new LayoutGroup { Flow = Flow.Right, Spacing = 8, Left = 14, Right = 14, Across = 0.5f }).Holds(last.Object, others.Object, arrow.Object).Hide();
        List = new SceneObject("closedlist").OnClick(() => List!.Active = false).Holds(menu.Holds(rows.Fill(Edge, Edge, Edge, Edge))).Hide();
        List.Get<Button>()!.OnEscape();
    }

    public void Add(TabBrowser tab)
    {
        tabs.Insert(0, tab);
        Show();
    }

    /// <summary>Returns false if the tab wasn't closed.</summary>
    public bool Remove(TabBrowser tab)
    {
        if (!tabs.Remove(tab)) return false;
        Show();
        return true;
    }

    void Show()
    {
        List.Active = false;
        Object.Active = tabs.Count > 0;
        address.Fill(44, 0, Object.Active ? Widest + 120 : 20);
        others.Object.Active = tabs.Count > 1;
        others.Say($"+{tabs.Count - 1}");
        arrow.Source = tabs.Count > 1 ? "Icon/chevron-down" : "Icon/reload";
        if (tabs is [var newest, ..]) last.Say(() => I18N.Say("^browser_closed", I18N.Say(newest.Heading).Trim()));
    }

    void Press()
    {
        if (tabs is [var only]) { bringBack(only); return; }
        rows.Content.DestroyChildren();
        rows.Content.Holds(tabs.Select(Line));
        rows.ToTop();
        menu.Pin(1, 1).At(-14, -52, Breadth, Math.Min(tabs.Count, MostRows) * Row + 2 * Edge);
        List.Active = true;
    }

    SceneObject Line(TabBrowser tab)
    {
        var face = new Panel { Radius = 6 };
        var button = new Button { Face = face, Colors = [Accent.WithAlpha(0), Accent.WithAlpha(34), Accent.WithAlpha(18)] };
        button.Clicked += () => bringBack(tab);
        return new SceneObject("closedpage").With(face).With(button).Holds(tab.Face().Pin(0, 0.5f).At(12, 0, 24, 24), Words(tab.Heading).Fill(50, 0, 14)).At(0, 0, 0, Row);
    }
}
