/*
 * Draws a conversation as bubbles on a dark, rounded screen. Header takes the leading title for
 * the bar at the top; Line then turns text into bubbles through BubbleRow and leaves the other
 * kinds to its base class, which comes back to Byline for names.
 */
namespace Game;

/// <summary>Messages on a telephone's dark screen.</summary>
sealed class MessagesPrint : TalkPrint
{
    static readonly SKColor mine = new(0xFF1F6B46);

    protected override Palette Colors => PhonePage.Chat;
    protected override Panel Background =>
        new() { Color = Colors.Ground, Radius = 1.2f * TextSize, Border = new(0xFF3B4A58), BorderWidth = 3 };

    protected override IEnumerable<SceneObject> Header()
    {
        if (TakeNext(ProofKind.Title) is not { } title) yield break;
        var name = OneLine(title.Text, TextSize, Colors.Ink, TextAlign.Center, bold: true);
        yield return Group("head",
            name.Fill(left: Margin, top: 0.3f * TextSize, right: Margin),
            Block(Colors.Line).AlongBottom(height: 1)).At(0, 0, 0, 2.4f * TextSize);
    }

    protected override SceneObject Byline(ProofLine line)
    {
        var name = Paragraph("", 0.9f * TextSize, Colors.Soft, TextAlign.Top);
        // NameAndDate translates both parts and leaves out the separator if the date is empty.
        name.SetText(() => NameAndDate(line));
        return name.Object;
    }

    protected override SceneObject Line(ProofLine line)
    {
        // The colour depends on IsByOwner: green for the owner's messages, the sheet colour for
        // the others.
        if (line.Kind != ProofKind.Text) return base.Line(line);
        return BubbleRow(line, new Panel { Color = line.IsByOwner ? mine : Colors.Sheet, Radius = TextSize });
    }
}
