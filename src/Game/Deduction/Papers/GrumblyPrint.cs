using Data;
using Engine;

namespace Game;

/// <summary>A thread on Grumbly: black on yellow, and everybody shouts the same.</summary>
sealed class GrumblyPrint : Print
{
    protected override Palette Look => ReaditBrowser.Brand with { Ground = ReaditBrowser.Brand.Sheet };

    protected override IEnumerable<SceneObject> Head()
    {
        yield return Block(ReaditBrowser.Yellow).Name("head").At(0, 0, 0, 2.6f * Size).Holds(Picture("Logo/grumbly*").Pin(0, 0.5f).At(Margin, 0, 6.3f * Size, 1.8f * Size)).Object;
        if (Take(ProofKind.Title) is { } title)
            yield return new SceneObject("title").With(new LayoutGroup { Stretches = true, Left = Margin, Right = Margin, Top = 0.7f * Size }).Holds(Heading(title.Text, 1.2f, font: "sans"));
    }

    protected override SceneObject By(ProofLine line) =>
        new SceneObject("by").With(new LayoutGroup { Stretches = true, Spacing = 0.5f * Size }).Holds(Block(Look.Line).At(0, 0, 0, 1),
            Group("who", Words(line.Text, 0.95f * Size, Look.Ink, bold: true).Fill(0, 0, 8 * Size), Words(line.Date, 0.9f * Size, Look.Soft, TextAlign.Right).Fill(0.5f * Inner)).At(0, 0, 0, 1.4f * Size));
}
