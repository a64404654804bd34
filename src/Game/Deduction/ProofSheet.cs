using Data;
using Engine;
using static Game.Theme;

namespace Game;

/// <summary>The papers that a clue came from, large, beside the question.</summary>
sealed class ProofSheet : Component, IArranges
{
    const float Breadth = 532, Top = 492, Edge = 14, Gap = 18, Next = 44, Away = 90;

    ReasoningPanel table = null!;
    ScrollView scroll = null!;
    float room;

    public ReasoningItem Item { get; private init; } = null!;

    /// <param name="below">What its neighbours need of its side of the table.</param>
    internal static ProofSheet Make(ReasoningItem item, ReasoningPanel table, float below)
    {
        var sheet = new ProofSheet { Item = item, table = table, room = Top - ReasoningItem.Lowest - below };
        var papers = new SceneObject("papers").With(new LayoutGroup { Stretches = true, Spacing = Gap, Left = Edge, Right = Edge, Top = Edge, Bottom = Edge + 8 })
            .Holds([.. Whole(item.Clue.Source).Select(paper => Print.Make(paper, Breadth - 2 * Edge, 20))]);
        foreach (var paper in papers.Children) paper.Get<Panel>()!.Shadow = 12;
        sheet.scroll = Scroll(papers, brand: Paper.Lit);
        var close = new Panel { Color = Theme.Panel, Border = Line, Radius = 21, Shadow = 8 }.Object.OnClick(sheet.Close).Holds(Icon("close", 22, Ink).At(0, 0));
        sheet.Object.Pivot = new(0.5f, 1);
        sheet.Name("proof" + item.Clue.Clue).At(item.Side * (ReasoningPanel.Side + Away), Top, Breadth, 0)
            .Holds(sheet.scroll.Fill(), close.Pin(item.Side < 0 ? 1 : 0, 1).At(item.Side * -4, 4, 42, 42).Name("btn_close"));
        sheet.Object.Alpha = 0;
        return sheet;
    }

    /// <summary>A strip that was torn off a paper isn't laid beside it.</summary>
    static IEnumerable<ProofPaper> Whole(ProofPaper[] papers) => papers.Where(paper => !papers.Any(other => other.Kind == paper.Kind && other.Lines.Length > paper.Lines.Length && paper.Lines.All(other.Lines.Contains)));

    /// <summary>
    /// As high as its papers; on a high screen long ones begin further up. Of more than there is room for it shows whole ones, if these nearly
    /// fill the room, and the upper edge of the next one.
    /// </summary>
    public void Arrange()
    {
        var more = MathF.Max(0, (table.Object.Height - Stage.DesignHeight) / 2);
        var highest = room + more;
        var (end, whole) = (Edge, 0f);
        foreach (var paper in scroll.Content.Children)
        {
            end += paper.Height;
            if (end + Edge <= highest) whole = end + Edge;
            end += Gap;
        }
        Object.Height = scroll.Content.Height <= highest ? scroll.Content.Height : whole > highest * 0.75f ? MathF.Min(whole + Next, highest) : highest;
        Object.Y = Top + Math.Clamp(Object.Height - room, 0, more);
    }

    protected override void Started()
    {
        Object.FadeTo(1, 0.12f);
        Object.MoveXTo(Item.Side * ReasoningPanel.Side, 0.22f);
        Run(Open());
    }

    /// <summary>A long paper opens where the phrase stands. What lies under the first one waits its turn.</summary>
    Routine Open()
    {
        yield return 0.05f;     // until it has found its height
        if (scroll.Content.Children[0].GetBelow<PencilLine>().FirstOrDefault(line => line.IsThere) is not { } mark) yield break;
        scroll.Reveal(mark.Object);
        if (scroll.Offset > 0) scroll.Offset += 3 * Edge;
    }

    void Close() => table.PutAway(this);

    public void PutAway()
    {
        Object.TakesPointer = false;
        Object.FadeTo(0, 0.15f);
        Object.MoveXTo(Item.Side * (ReasoningPanel.Side + Away), 0.15f).Then(Object.Destroy);
    }
}
