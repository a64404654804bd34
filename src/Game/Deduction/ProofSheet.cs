using Data;
using Engine;
using static Game.Theme;

namespace Game;

/// <summary>The papers that a clue comes from, enlarged beside the question.</summary>
sealed class ProofSheet : Component, IArranges
{
    const float Breadth = 532, TopY = 492, Padding = 14, Gap = 18, NextPaperShown = 44, SlideDistance = 90;

    ReasoningPanel panel = null!;
    ScrollView scroll = null!;
    float maxHeight;

    /// <summary>False while the sheet slides out.</summary>
    internal bool IsOpen => Object.TakesPointer;

    public ReasoningItem Item { get; private init; } = null!;

    /// <param name="neighboursHeight">Height of the folded evidence, which lies below the papers.</param>
    internal static ProofSheet Make(ReasoningItem item, ReasoningPanel panel, float neighboursHeight)
    {
        var sheet = new ProofSheet { Item = item, panel = panel, maxHeight = TopY - ReasoningItem.LowestY - neighboursHeight };
        var papers = new SceneObject("papers").With(new LayoutGroup { Stretches = true, Spacing = Gap, Left = Padding, Right = Padding, Top = Padding, Bottom = Padding + 8 })
            .WithChildren([.. WithoutExcerpts(item.Evidence.Source).Select(paper => Print.Make(paper, Breadth - 2 * Padding, 20))]);
        foreach (var paper in papers.Children) paper.Get<Panel>()!.Shadow = 12;
        sheet.scroll = Scroll(papers, brand: Paper.TablePalette);
        var close = new Panel { Color = Theme.Panel, Border = Line, Radius = 21, Shadow = 8 }.Object.OnClick(sheet.Close).WithChildren(Icon("close", 22, Ink).At(0, 0));
        sheet.Object.Pivot = new(0.5f, 1);
        sheet.Name("proof" + item.Evidence.Clue).At(item.Side * (ReasoningPanel.PapersX + SlideDistance), TopY, Breadth, 0)
            .WithChildren(
                sheet.scroll.Fill(),
                close.Pin(item.Side < 0 ? 1 : 0, 1).At(item.Side * -4, 4, 42, 42).Name("btn_close"));
        sheet.Object.Alpha = 0;
        return sheet;
    }

    /// <summary>The papers without those that are only an excerpt of another one.</summary>
    static IEnumerable<ProofPaper> WithoutExcerpts(ProofPaper[] papers)
    {
        return papers.Where(paper => !papers.Any(other => IsExcerpt(paper, other)));

        static bool IsExcerpt(ProofPaper paper, ProofPaper whole) =>
            whole.Kind == paper.Kind && whole.Lines.Length > paper.Lines.Length && paper.Lines.All(whole.Lines.Contains);
    }

    /// <summary>Makes the sheet as high as its papers, as far as there is room for them.</summary>
    public void Arrange()
    {
        var roomAboveTop = MathF.Max(0, (panel.Object.Height - Stage.DesignHeight) / 2);       // on a high screen
        Object.Height = HeightWithin(maxHeight + roomAboveTop);
        // The lower edge stays above the folded evidence, so a higher sheet grows upwards.
        var growth = Object.Height - maxHeight;
        Object.Y = TopY + Math.Clamp(growth, 0, roomAboveTop);
    }

    /// <summary>The height of all papers if they fit, and otherwise one at which the player sees that more follows.</summary>
    float HeightWithin(float available)
    {
        if (scroll.Content.Height <= available) return scroll.Content.Height;
        var wholePapers = HeightOfWholePapers(available);
        var fillMostRoom = wholePapers > available * 0.75f;
        return fillMostRoom ? MathF.Min(wholePapers + NextPaperShown, available) : available;
    }

    /// <summary>Height of as many whole papers as fit, with their padding; 0 if not even the first one does.</summary>
    float HeightOfWholePapers(float available)
    {
        var height = 0f;
        var end = Padding;
        foreach (var paper in scroll.Content.Children)
        {
            end += paper.Height;
            if (end + Padding > available) break;
            height = end + Padding;
            end += Gap;
        }
        return height;
    }

    protected override void Started()
    {
        Object.FadeTo(1, 0.12f);
        Object.MoveXTo(Item.Side * ReasoningPanel.PapersX, 0.22f);
        Run(ScrollToPhrase());
    }

    /// <summary>Scrolls the first paper to its underlined phrase.</summary>
    Routine ScrollToPhrase()
    {
        yield return 0.05f;     // until the layout has set the height
        if (scroll.Content.Children[0].GetBelow<PencilLine>().FirstOrDefault(line => line.IsInText) is not { } mark) yield break;
        scroll.BringIntoView(mark.Object);
        var hasScrolled = scroll.Offset > 0;
        if (hasScrolled) scroll.Offset += 3 * Padding;      // the phrase would be at the very edge
    }

    void Close() => panel.PutAway(this);

    /// <summary>Slides the sheet out and destroys it.</summary>
    internal void SlideOut()
    {
        Object.TakesPointer = false;
        Object.FadeTo(0, 0.15f);
        Object.MoveXTo(Item.Side * (ReasoningPanel.PapersX + SlideDistance), 0.15f).Then(Object.Destroy);
    }
}
