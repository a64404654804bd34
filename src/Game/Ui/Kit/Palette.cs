namespace Game;

/// <summary>
/// The colours of a brand, with which the kit's parts can be drawn. Without one, they have the colours of the player's desktop.
/// </summary>
/// <param name="Ground">Background of the page.</param>
/// <param name="Sheet">Background of cards and fields.</param>
/// <param name="Soft">Less important text.</param>
/// <param name="Accent">Main buttons, links and marks. Must be legible on <paramref name="Sheet"/>.</param>
public sealed record Palette(SKColor Ground, SKColor Sheet, SKColor Line, SKColor Ink, SKColor Soft, SKColor Accent)
{
    /// <summary>Background of normal buttons.</summary>
    public SKColor Raised { get; init; } = Sheet.Mix(Line, 0.5f);

    /// <summary>Text on the accent colour.</summary>
    public SKColor OnAccent { get; init; } = IsLight(Accent) ? new(0xFF0B1018) : SKColors.White;

    public static bool IsLight(SKColor color)
    {
        // Weighted as the eye sees them: green is the brightest.
        var brightness = color.Red * 0.3f + color.Green * 0.59f + color.Blue * 0.11f;
        return brightness > 140;
    }
}
