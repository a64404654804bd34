using Engine;
using SkiaSharp;

namespace Game;

/// <summary>A recording as bars; those that have been heard are of another colour.</summary>
public sealed class Waveform(SKColor heard) : Graphic
{
    const float Step = 7, Bar = 4;

    static readonly int[] heights = MakeHeights();
    float share;

    /// <summary>How much of it has been heard, from 0 to 1.</summary>
    public float Share { get => share; set => Set(ref share, value); }

    /// <summary>Two people talk: their sentences swell and fade, with a breath between them.</summary>
    static int[] MakeHeights()
    {
        var random = new Random(37);
        return [.. Enumerable.Range(0, 160).Select(i => (int)(6 + 94 * Math.Abs(Math.Sin(i * 0.19)) * (0.35 + 0.65 * random.NextDouble())))];
    }

    public override void Draw(SKCanvas canvas, SKRect rect, float alpha)
    {
        for (var x = 0f; x < rect.Width - Bar; x += Step)
        {
            var height = rect.Height * heights[(int)(x / Step) % heights.Length] / 100;
            Brush.Color = (x / rect.Width < share ? heard : Color).Fade(alpha);
            canvas.DrawRoundRect(SKRect.Create(rect.Left + x, rect.MidY - height / 2, Bar, height), 2, 2, Brush);
        }
    }
}
