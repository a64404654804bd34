using Data;
using Engine;
using SkiaSharp;

namespace Game;

/// <summary>A page out of a diary.</summary>
sealed class DiaryPrint : Print
{
    static readonly SKColor rule = new(0xFFD8CBB4);

    protected override Palette Look => PhonePage.Paper;

    protected override IEnumerable<SceneObject> Head()
    {
        Take(ProofKind.Title);      // the day says enough
        yield return new SceneObject("head").With(new LayoutGroup { Stretches = true, Left = Margin, Right = Margin, Top = 0.8f * Size }).Holds(Heading(Take(ProofKind.Name)?.Text ?? "", 1.7f, Look.Accent));
    }

    protected override SceneObject Line(ProofLine line) => line.Kind == ProofKind.Text ? Ruled(line, rule, "serif") : base.Line(line);
}
