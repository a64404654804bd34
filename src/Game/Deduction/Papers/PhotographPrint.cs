using Data;
using Engine;

namespace Game;

/// <summary>A photograph in a white frame, with its caption.</summary>
sealed class PhotographPrint : Print
{
    protected override Palette Colors => Paper.SheetPalette with { Ground = new(0xFFFAF8F3) };

    protected override SceneObject Body()
    {
        var edgeWidth = 0.6f * TextSize;
        return new SceneObject("body").With(new LayoutGroup { Stretches = true, Left = edgeWidth, Right = edgeWidth, Top = edgeWidth, Bottom = 1.6f * edgeWidth, Spacing = edgeWidth })
            .WithChildren([.. LinesBelowHeader.Select(line => line.Kind switch
            {
                ProofKind.Picture => PressablePhoto(line.Text, Breadth - 2 * edgeWidth),
                ProofKind.Searched => PhotoWithFindings(line.Text, Breadth - 2 * edgeWidth),
                _ => Line(line),
            })]);
    }
}
