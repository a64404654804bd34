using static Game.Theme;

namespace Game;

/// <summary>The papers that a clue comes from, enlarged beside the question, below the clue's label.</summary>
sealed class ProofSheet : Component, IArranges
{
    const float Breadth = 532, TopY = 492, Padding = 14, Gap = 18, LabelHeight = 46;
    const float NextPaperShown = 44, GapAboveFolded = 20, SlideDistance = 90;

    readonly ReasoningPanel panel;
    readonly ScrollView scroll;
    readonly float maxHeight;

    internal ReasoningItem Item { get; }

    /// <summary>False while the sheet slides out.</summary>
    internal bool IsOpen => Object.TakesPointer;

    /// <param name="foldedHeight">Height of the folded evidence, which lies below the papers.</param>
    internal ProofSheet(ReasoningItem item, ReasoningPanel panel, float foldedHeight)
    {
        Item = item;
        this.panel = panel;
        var foldedTop = ReasoningItem.LowestY + foldedHeight;
        maxHeight = TopY - (foldedTop + GapAboveFolded);
        scroll = Scroll(MakePapers(), brand: Paper.TablePalette);
        var name = OneLine(item.Evidence.Label, color: Paper.Ink, align: TextAlign.Center, bold: true);
        var label = Paper.Sheet(Paper.Strip, shadow: 5, radius: 1).WithChildren(name.Fill(left: 30, right: 30));
        var startX = item.Side * (ReasoningPanel.PapersX + SlideDistance);
        Object.Pivot = new(0.5f, 1);
        Object.Alpha = 0;       // until it slides in
        this.Name("proof" + item.Evidence.Clue).At(startX, TopY, Breadth, 0).WithChildren(
            scroll.Fill(top: LabelHeight),
            label.AlongTop(height: LabelHeight, sides: Padding),
            MakeCloseButton());
    }

    /// <summary>Makes the button on the upper corner that is nearer to the question, a little beyond its edges.</summary>
    SceneObject MakeCloseButton()
    {
        var face = new Panel { Color = Theme.Panel, Border = Line, Radius = 21, Shadow = 8 }.WithChildren(Icon("close", 22, Ink));
        var button = face.Name("btn_close").Object.OnClick(Close);
        var isLeftOfQuestion = Item.Side < 0;
        return isLeftOfQuestion ? button.FromTopRight(-4, -4, 42, 42) : button.FromTopLeft(-4, -4, 42, 42);
    }

    SceneObject MakePapers()
    {
        var layout = new LayoutGroup { Stretches = true, Spacing = Gap, Left = Padding, Right = Padding, Bottom = Padding + 8 };
        var papers = new SceneObject("papers").With(layout);
        foreach (var source in WithoutExcerpts(Item.Evidence.Source))
        {
            var paper = Print.Make(source, Breadth - 2 * Padding, size: 20);
            paper.Get<Panel>()!.Shadow = 12;
            papers.Add(paper);
        }
        return papers;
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
        Object.Height = LabelHeight + PapersHeightWithin(maxHeight + roomAboveTop - LabelHeight);
        // The lower edge stays above the folded evidence, so a higher sheet grows upwards.
        var growth = Object.Height - maxHeight;
        Object.Y = TopY + Math.Clamp(growth, 0, roomAboveTop);
    }

    /// <summary>The height of all papers if they fit. Otherwise less, and within a paper, to show that more follows.</summary>
    float PapersHeightWithin(float available)
    {
        if (scroll.Content.Height <= available) return scroll.Content.Height;
        var wholePapers = HeightOfWholePapers(available);
        var isMuchRoomLeft = wholePapers <= available * 0.75f;
        if (isMuchRoomLeft) return available;       // filled with the first part of the next paper
        var withBeginningOfNext = wholePapers + NextPaperShown;
        return MathF.Min(withBeginningOfNext, available);
    }

    /// <summary>Height of as many whole papers as fit, with the padding below them; 0 if not even the first one does.</summary>
    float HeightOfWholePapers(float available)
    {
        var heightOfWhole = 0f;
        var paperTop = 0f;
        foreach (var paper in scroll.Content.Children)
        {
            var paperEnd = paperTop + paper.Height;
            if (paperEnd + Padding > available) break;
            heightOfWhole = paperEnd + Padding;
            paperTop = paperEnd + Gap;
        }
        return heightOfWhole;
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
        var firstPaper = scroll.Content.Children[0];
        var underline = firstPaper.GetBelow<PencilLine>().FirstOrDefault(line => line.IsInText);
        if (underline is null) yield break;
        scroll.BringIntoView(underline.Object);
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
