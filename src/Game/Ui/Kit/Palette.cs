using Engine;
using SkiaSharp;

namespace Game;

/// <summary>The colours of a brand. The kit's parts take them, so that every site looks like its own; without one they look like the player's desk.</summary>
/// <param name="Ground">Behind everything.</param>
/// <param name="Sheet">Of cards and fields on it.</param>
/// <param name="Soft">Of words of lesser weight.</param>
/// <param name="Accent">Of the one thing to do, of links and marks: legible on the sheet.</param>
public sealed record Palette(SKColor Ground, SKColor Sheet, SKColor Line, SKColor Ink, SKColor Soft, SKColor Accent)
{
    /// <summary>Of buttons beside the main one.</summary>
    public SKColor Raised { get; init; } = Sheet.Mix(Line, 0.5f);

    /// <summary>Of words on the accent colour.</summary>
    public SKColor OnAccent { get; init; } = IsLight(Accent) ? new(0xFF0B1018) : SKColors.White;

    public static bool IsLight(SKColor color) => color.Red * 0.3f + color.Green * 0.59f + color.Blue * 0.11f > 140;
}
