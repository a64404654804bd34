using Engine;
using static Game.Theme;

namespace Game;

/// <summary>A bar of tabs that shows one of several pages. An animated line underlines the chosen tab.</summary>
public sealed class TabBtn : Component
{
    readonly List<(Text Label, SceneObject Page)> tabs = [];
    SceneObject line = null!;

    public int Chosen { get; private set; } = -1;
    public event Action<int>? Changed;
    public IEnumerable<SceneObject> Pages => tabs.Select(t => t.Page);

    public void Choose(int tab)
    {
        if (tab == Chosen) return;
        Chosen = tab;
        for (var i = 0; i < tabs.Count; i++)
        {
            tabs[i].Page.Active = i == tab;
            tabs[i].Label.Color = i == tab ? Ink : Soft;
        }
        var newLeft = (float)tab / tabs.Count;
        var oldLeft = line.AnchorMin.X;
        Tween.Value(Object, oldLeft, newLeft, 0.2f, x => (line.AnchorMin, line.AnchorMax) = (new(x, 0), new(x + 1f / tabs.Count, 0)));
        Changed?.Invoke(tab);
    }

    protected override void Created() => Choose(0);

    internal static TabBtn Make(IReadOnlyList<(string Title, SceneObject Page)> pages)
    {
        var bar = new TabBtn { line = Block(Accent, 1.5f) };
        for (var i = 0; i < pages.Count; i++)
        {
            var number = i;       // the button's own copy: i goes on changing
            var tab = QuietButton(pages[i].Title, () => bar.Choose(number));
            bar.tabs.Add((tab.Caption(), pages[i].Page));
            tab.Object.AnchorMin = new((float)i / pages.Count, 0);
            tab.Object.AnchorMax = new((i + 1f) / pages.Count, 1);
            tab.Object.SizeDelta = new(-8, -8);
            bar.WithChildren(tab);
        }
        bar.line.SizeDelta = new(-24, 3);
        bar.Object.SizeDelta = new(200 * pages.Count, 56);
        return bar.WithChildren(Rule().AlongBottom(height: 1), bar.line);
    }
}

partial class Kit
{
    /// <summary>A tab bar for these pages. The caller places the pages.</summary>
    public static TabBtn Tabs(params IReadOnlyList<(string Title, SceneObject Page)> pages) => TabBtn.Make(pages);
}
