using static Game.Theme;

namespace Game;

/// <summary>A bar of tabs that shows one of several pages. An animated line underlines the chosen tab.</summary>
public sealed class TabBtn : Component
{
    const float TabWidth = 200, Height = 56;

    readonly (Text Label, SceneObject Page)[] tabs;
    readonly SceneObject line = Block(Accent, radius: 1.5f);

    internal TabBtn(IReadOnlyList<(string Title, SceneObject Page)> pages)
    {
        const float tabMargin = 4, lineMargin = 12, lineHeight = 3;
        tabs = new (Text, SceneObject)[pages.Count];
        foreach (var (i, (title, page)) in pages.Index())
        {
            var button = QuietButton(title, () => Choose(i));
            tabs[i] = (button.Caption(), page);
            // Each tab has an equal share of the bar's width, and its full height, except for a margin.
            button.Object.AnchorMin = new((float)i / pages.Count, 0);
            button.Object.AnchorMax = new((i + 1f) / pages.Count, 1);
            button.Object.SizeDelta = new(-2 * tabMargin, -2 * tabMargin);
            this.WithChildren(button);
        }
        line.SizeDelta = new(-2 * lineMargin, lineHeight);
        Object.SizeDelta = new(TabWidth * pages.Count, Height);
        this.WithChildren(Rule().AlongBottom(height: 1), line);
    }

    public int Chosen { get; private set; } = -1;
    public event Action<int>? Changed;
    public IEnumerable<SceneObject> Pages => tabs.Select(tab => tab.Page);

    protected override void Created() => Choose(chosen: 0);

    /// <summary>Shows this page and hides the others, and moves the line below its tab.</summary>
    public void Choose(int chosen)
    {
        if (chosen == Chosen) return;
        Chosen = chosen;
        foreach (var (i, tab) in tabs.Index())
        {
            var isChosen = i == chosen;
            tab.Page.Active = isChosen;
            tab.Label.Color = isChosen ? Ink : Soft;
        }
        var oldLeft = line.AnchorMin.X;
        var newLeft = (float)chosen / tabs.Length;
        Tween.Value(Object, oldLeft, newLeft, 0.2f, MoveLine);
        Changed?.Invoke(chosen);
    }

    /// <param name="left">Left end of the line, as a share of the bar's width.</param>
    void MoveLine(float left)
    {
        line.AnchorMin = new(left, 0);
        line.AnchorMax = new(left + 1f / tabs.Length, 0);
    }
}

partial class Kit
{
    /// <summary>A tab bar for these pages. The caller places the pages.</summary>
    public static TabBtn Tabs(params IReadOnlyList<(string Title, SceneObject Page)> pages) => new(pages);
}
