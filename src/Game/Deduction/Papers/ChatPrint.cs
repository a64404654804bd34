namespace Game;

/// <summary>A chat on Crickle: the friend's name, and speech bubbles on both sides.</summary>
sealed class ChatPrint : TalkPrint
{
    bool? lastIsOwn;

    protected override Palette Colors => Crickle.Page;

    protected override IEnumerable<SceneObject> Header()
    {
        if (TakeNext(ProofKind.Title) is not { } friend) yield break;
        var name = OneLine(friend.Text, 1.1f * TextSize, Crickle.Night.Ink, bold: true);
        yield return Block(Crickle.Night.Ground).Name("head").At(0, 0, 0, 3 * TextSize).WithChildren(
            Crickle.Face(friend.Face, friend.Text, 2.2f * TextSize).FromLeft(0.8f * Margin),
            name.Fill(left: 0.8f * Margin + 2.9f * TextSize, right: Margin)).Object;
    }

    protected override SceneObject Line(ProofLine line)
    {
        if (line.Kind != ProofKind.Text)
        {
            lastIsOwn = null;       // so that the next bubble doesn't look as if it followed another one
            return base.Line(line);
        }
        var bubble = new Bubble
        {
            Color = line.IsByOwner ? Crickle.OwnBubble : Colors.Sheet,
            IsMine = line.IsByOwner,
            Follows = lastIsOwn == line.IsByOwner,
        };
        lastIsOwn = line.IsByOwner;
        return BubbleRow(line, bubble);
    }
}
