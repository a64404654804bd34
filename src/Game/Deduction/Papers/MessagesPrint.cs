using Data;
using Engine;
using SkiaSharp;

namespace Game;

/// <summary>Messages on a telephone, as its dark screen shows them.</summary>
sealed class MessagesPrint : TalkPrint
{
    static readonly SKColor mine = new(0xFF1F6B46);

    protected override Palette Look => PhonePage.Chat;
    protected override Panel Ground => new() { Color = Look.Ground, Radius = 1.2f * Size, Border = new(0xFF3B4A58), BorderWidth = 3 };

    protected override IEnumerable<SceneObject> Head()
    {
        if (Take(ProofKind.Title) is not { } title) yield break;
        yield return Group("head", Words(title.Text, Size, Look.Ink, TextAlign.Center, bold: true).Fill(Margin, 0.3f * Size, Margin), Block(Look.Line).Bottom(1)).At(0, 0, 0, 2.4f * Size);
    }

    protected override SceneObject By(ProofLine line)
    {
        var name = Paragraph("", 0.9f * Size, Look.Soft, TextAlign.Top);
        name.Say(() => NameAndDate(line));
        return name.Object;
    }

    protected override SceneObject Line(ProofLine line) =>
        line.Kind == ProofKind.Text ? Spoken(line, new Panel { Color = line.Mine ? mine : Look.Sheet, Radius = Size }) : base.Line(line);
}
