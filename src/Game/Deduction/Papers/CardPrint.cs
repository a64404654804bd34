/*
 * Draws a card with a name and an optional photograph at the top, and ruled text below. Print.Make
 * queues the paper's lines and builds the header before the body, so a title that Header takes
 * isn't printed again by Line.
 */
namespace Game;

/// <summary>An index card about a person.</summary>
sealed class CardPrint : Print
{
    static readonly SKColor rule = new(0xFFBBD0DC);

    protected override Palette Colors => Paper.SheetPalette with { Ground = new(0xFFFBF6E6), Accent = Paper.Red };
    protected override Panel Background => new() { Color = Colors.Ground, Radius = 10 };

    /// <summary>The person's name above a red line, and on the right the photograph, if there is one.</summary>
    protected override IEnumerable<SceneObject> Header()
    {
        if (TakeNext(ProofKind.Title) is not { } nameLine) yield break;
        // At text size 20 the photograph is 72 wide and 82.8 high. With 10 above and below it, the
        // head is 102.8 high, and it keeps that height without a photograph.
        var photoWidth = 3.6f * TextSize;
        var photoHeight = 1.15f * photoWidth;
        var spaceAbovePhoto = 0.5f * TextSize;
        var name = OneLine(nameLine.Text, 1.45f * TextSize, Colors.Ink, font: "serif");
        // The name's right inset is reserved even if there is no photograph, so a long name gets
        // the same room on every card.
        var head = Group("head",
            name.Fill(left: Margin, right: 2 * Margin + photoWidth),
            Block(Colors.Accent).AlongBottom(height: 2));
        if (nameLine.Face != "")
        {
            var photo = new Panel { Color = SKColors.White, Shadow = 6 }.WithChildren(Avatar(nameLine.Face).Fill(margin: 4));
            head.WithChildren(photo.FromTopRight(Margin, spaceAbovePhoto, photoWidth, photoHeight));
        }
        yield return head.At(0, 0, 0, photoHeight + 2 * spaceAbovePhoto);
    }

    protected override SceneObject Line(ProofLine line) => line.Kind == ProofKind.Text ? RuledText(line, rule) : base.Line(line);
}
