using Data;
using Engine;

namespace Game;

/// <summary>A letter as Posthorn brings it: striped edge, stamp and postmark.</summary>
sealed class LetterPrint : Print
{
    protected override Palette Look => Posthorn.Brand with { Ground = Posthorn.Brand.Sheet };

    protected override IEnumerable<SceneObject> Head()
    {
        var (title, from) = (Take(ProofKind.Title), Take(ProofKind.Name));
        float stamp = 3.5f * Size, inset = 0.14f * stamp;
        yield return new AirmailEdge().At(0, 0, 0, 0.42f * Size).Object;
        var head = new SceneObject("head").With(new LayoutGroup { Stretches = true, Left = Margin, Top = 0.8f * Size, Right = 2.2f * Margin + stamp, Bottom = title is null ? Size : 0, Spacing = 0.1f * Size });
        if (title is not null) head.Add(Heading(title.Text));
        if (from is not null)
        {
            var name = Words("", Size, Look.Ink, bold: true);
            name.Say(() => Posthorn.Parts(I18N.Say(from.Text)).Name);
            head.Holds(name.At(0, 0, 0, 1.4f * Size), Words(from.Date, 0.9f * Size, Look.Soft).At(0, 0, 0, 1.3f * Size));
            var corner = Group("stamp", Picture("Email/stamp").Fill(), Posthorn.Face(I18N.Say(from.Text), stamp - 2 * inset, 2).At(0, 0),
                Picture("Email/postmark").At(-0.5f * stamp, -0.3f * stamp, 1.3f * stamp, 0.78f * stamp));
            head.Add(corner.Pin(1, 1).At(-0.8f * Margin, -0.7f * Size, stamp, 1.17f * stamp).With(new LayoutIgnored()));
        }
        yield return head;
    }
}
