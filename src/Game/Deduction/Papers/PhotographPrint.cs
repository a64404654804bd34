namespace Game;

/// <summary>A photograph in a white frame, with its caption.</summary>
sealed class PhotographPrint : Print
{
    protected override Palette Colors => Paper.SheetPalette with { Ground = new(0xFFFAF8F3) };

    protected override SceneObject Body()
    {
        var edgeWidth = 0.6f * TextSize;
        var pictureWidth = Breadth - 2 * edgeWidth;
        var body = Padded("body", top: edgeWidth, bottom: 1.6f * edgeWidth, spacing: edgeWidth, sides: edgeWidth);
        return body.WithChildren([.. LinesBelowHeader.Select(LineOrPicture)]);

        SceneObject LineOrPicture(ProofLine line) => line.Kind switch
        {
            ProofKind.Picture => PressablePhoto(line.Text, pictureWidth),
            ProofKind.Searched => PhotoWithFindings(line.Text, pictureWidth),
            _ => Line(line),
        };
    }
}
