using Data;
using Engine;
using SkiaSharp;

namespace Game;

/// <summary>What somebody said on the telephone, written down on the pad beside it.</summary>
sealed class CallPrint : Print
{
    static readonly SKColor rule = new(0xFFDCC58E), band = new(0xFF8A3B32);

    protected override Palette Look => Paper.Sheets with { Ground = new(0xFFFBEFC6), Accent = band };

    protected override IEnumerable<SceneObject> Head()
    {
        if (Take(ProofKind.Title) is not { } who) yield break;
        var face = 3.2f * Size;
        yield return Block(band).Name("head").At(0, 0, 0, 1.3f * face).Holds(
            new Panel { Color = SKColors.White }.Holds(Avatar(who.Face).Fill(3, 3, 3, 3)).Pin(0, 0.5f).At(Margin, 0, face, face),
            Words(who.Text, 1.3f * Size, SKColors.White, font: "serif").Top(1.8f * Size, 1.6f * Margin + face, 0.5f * Size, Margin),
            Icon("phone", Size, Look.Ground).Pin(0, 1).At(1.6f * Margin + face, -2.55f * Size),
            Words(who.Date, 0.95f * Size, Look.Ground).Top(1.4f * Size, 1.6f * Margin + face + 1.4f * Size, 2.35f * Size, 0.4f * Margin)).Object;
    }

    protected override SceneObject Line(ProofLine line) => line.Kind == ProofKind.Text ? Ruled(line, rule, "serif") : base.Line(line);
}
