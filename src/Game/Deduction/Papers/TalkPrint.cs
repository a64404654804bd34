using Data;
using Engine;

namespace Game;

/// <summary>What people said to each other: whoever's paper it is on the right, the others on the left.</summary>
abstract class TalkPrint : Print
{
    protected SceneObject Spoken(ProofLine line, Graphic bubble)
    {
        var words = Said(line, spacing: 1.15f);
        (words.Fit, words.MaxWidth) = (Fit.Both, 0.82f * Inner - 1.6f * Size);
        bubble.Name("bubble").Object.With(new LayoutGroup { Hugs = true, Left = 0.8f * Size, Right = 0.8f * Size, Top = 0.45f * Size, Bottom = 0.55f * Size }).Holds(words);
        return new SceneObject("said").With(new LayoutGroup { Across = line.Mine ? 1 : 0 }).Holds(bubble);
    }
}
