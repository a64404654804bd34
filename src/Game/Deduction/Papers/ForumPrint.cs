using Data;
using Engine;
using SkiaSharp;

namespace Game;

/// <summary>A thread on the notice board of the campus.</summary>
sealed class ForumPrint : Print
{
    protected override Palette Look => BrowserCampus.Brand;

    protected override IEnumerable<SceneObject> Head()
    {
        if (Take(ProofKind.Title) is not { } title) yield break;
        var by = Take(ProofKind.Name);
        var crest = 2.2f * Size;
        yield return Block(BrowserCampus.Navy).Name("head").Object.With(new LayoutGroup { Stretches = true, Left = Margin + crest, Right = Margin, Top = 0.7f * Size, Bottom = 0.8f * Size, Spacing = 0.1f * Size }).Holds(
            Avatar("gannet", 0.3f * crest).Pin(0, 1).At(0.6f * Margin, -0.8f * Size, crest, crest).Object.With(new LayoutIgnored()),
            Heading(title.Text, 1.2f, SKColors.White), Paragraph(by?.Text ?? "", 0.9f * Size, BrowserCampus.Gold));
    }

    protected override SceneObject By(ProofLine line) =>
        new SceneObject("by").With(new LayoutGroup { Stretches = true, Spacing = 0.5f * Size }).Holds(Block(Look.Line).At(0, 0, 0, 1), Paragraph(line.Text, 0.9f * Size, Look.Accent, bold: true));
}
