namespace Game;

/// <summary>A photograph in a white frame, with its caption.</summary>
sealed class PhotographPrint : Print
{
    protected override Palette Colors => Paper.SheetPalette with { Ground = new(0xFFFAF8F3) };

    float Edge => 0.6f * TextSize;
    protected override float PictureWidth => Breadth - 2 * Edge;

    protected override SceneObject Body() =>
        Padded("body", top: Edge, bottom: 1.6f * Edge, spacing: Edge, sides: Edge).WithChildren(MakeLines());
}
