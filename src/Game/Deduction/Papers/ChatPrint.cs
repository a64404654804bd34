using Data;
using Engine;

namespace Game;

/// <summary>A chat on Crickle: who it was with, and who said what, by side and colour.</summary>
sealed class ChatPrint : TalkPrint
{
    bool? last;

    protected override Palette Look => Crickle.Page;

    protected override IEnumerable<SceneObject> Head()
    {
        if (Take(ProofKind.Title) is not { } friend) yield break;
        yield return Block(Crickle.Night.Ground).Name("head").At(0, 0, 0, 3 * Size).Holds(
            Crickle.Face(friend.Face, friend.Text, 2.2f * Size).Pin(0, 0.5f).At(0.8f * Margin, 0),
            Words(friend.Text, 1.1f * Size, Crickle.Night.Ink, bold: true).Fill(0.8f * Margin + 2.9f * Size, 0, Margin)).Object;
    }

    protected override SceneObject Line(ProofLine line)
    {
        if (line.Kind != ProofKind.Text)
        {
            last = null;
            return base.Line(line);
        }
        var bubble = new Bubble { Color = line.Mine ? Crickle.Own : Look.Sheet, IsMine = line.Mine, Follows = last == line.Mine };
        last = line.Mine;
        return Spoken(line, bubble);
    }
}
