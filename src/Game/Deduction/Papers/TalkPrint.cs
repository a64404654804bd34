/*
 * Lays out one spoken line: BubbleRow puts its words into the bubble it is given, and wraps that
 * in a row that aligns it by speaker.
 */
namespace Game;

/// <summary>A conversation in speech bubbles: the owner's on the right, the others' on the left.</summary>
abstract class TalkPrint : Print
{
    protected SceneObject BubbleRow(ProofLine line, Graphic bubble)
    {
        var padding = 0.8f * TextSize;
        var maxBubbleWidth = 0.82f * InnerWidth;
        var words = MarkedText(line, spacing: 1.15f);
        words.Fit = Fit.Both;
        // Leaves room for the padding on both sides: InnerWidth 500 and TextSize 20 give 410 - 32
        // = 378.
        words.MaxWidth = maxBubbleWidth - 2 * padding;
        var layout = new LayoutGroup
        {
            FitsAcross = true, Left = padding, Right = padding, Top = 0.45f * TextSize, Bottom = 0.55f * TextSize,
        };
        bubble.Name("bubble").Object.With(layout).WithChildren(words);
        return new SceneObject("said").With(new LayoutGroup { CrossAlign = line.IsByOwner ? 1 : 0 }).WithChildren(bubble);
    }
}
