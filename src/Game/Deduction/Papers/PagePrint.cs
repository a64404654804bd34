using Data;
using Engine;

namespace Game;

/// <summary>Somebody's page on Toothbook: the blue head with their face, then posts and comments.</summary>
sealed class PagePrint : Print
{
    protected override Palette Look => Toothbook.Brand with { Ground = Toothbook.Brand.Sheet };

    protected override IEnumerable<SceneObject> Head()
    {
        if (Take(ProofKind.Title) is not { } owner) yield break;
        var face = 3.4f * Size;
        var frame = new Panel { Color = Look.Sheet, Radius = 0.32f * face }.Holds(Toothbook.Face(owner.Face, face - 6).At(0, 0));
        yield return Group("head",
            Block(Toothbook.Sky).Top(2.5f * Size).Holds(Picture("Browser/smiles", Framing.Cover).Fill()),
            frame.Pin(0, 1).At(0.8f * Margin, -0.7f * Size, face, face),
            Words(owner.Text, 1.15f * Size, Look.Ink, bold: true).Bottom(1.7f * Size, 1.3f * Margin + face, 0, 0.5f * Margin)).At(0, 0, 0, 4.3f * Size);
    }

    /// <summary>Whoever writes, with their face; it begins a post or a comment.</summary>
    protected override SceneObject By(ProofLine line)
    {
        var face = 2.1f * Size;
        return Group("by", Toothbook.Face(line.Face, face).Pin(0, 0).At(0, 0), Words(line.Text, 0.95f * Size, Look.Accent, bold: true).Pin(0, 0).At(face + 0.5f * Size, 0.95f * Size, Inner - face - 0.5f * Size, 1.3f * Size),
            Words(line.Date, 0.9f * Size, Look.Soft).Pin(0, 0).At(face + 0.5f * Size, -0.15f * Size, Inner - face - 0.5f * Size, 1.3f * Size)).At(0, 0, 0, 2.4f * Size);
    }
}
