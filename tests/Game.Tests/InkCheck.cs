using Engine;
using SkiaSharp;

namespace Game.Tests;

/// <summary>
/// Checks that graphics draw only within their `Ink`. Only this area is
/// repainted, so whatever lies outside would leave traces when the graphic moves.
/// </summary>
static class InkCheck
{
    const int Margin = 120, Large = 1400;
    const float Soft = 1.5f;

    static readonly HashSet<(Type, SKSize)> seen = [];

    /// <summary>Checks the first graphic of each type and size.</summary>
    public static void Check(SceneObject o)
    {
        var rect = o.Rect;
        foreach (var graphic in o.Components.OfType<Graphic>())
        {
            // Graphics that read the pixels behind them cover these pixels, and tests draw no pictures.
            if (graphic is Text or Image || graphic.ReadsPixels || !graphic.Visible || rect.Width > Large || rect.Height > Large || !seen.Add((graphic.GetType(), rect.Size)))
                continue;
            var ink = graphic.DrawBounds(rect);
            ink.Offset(Margin - rect.Left, Margin - rect.Top);
            using var picture = new SKBitmap((int)rect.Width + 2 * Margin, (int)rect.Height + 2 * Margin);
            using var canvas = new SKCanvas(picture);
            canvas.ClipRect(SKRect.Inflate(ink, Soft, Soft), SKClipOperation.Difference);
            canvas.Translate(Margin - rect.Left, Margin - rect.Top);
            graphic.Draw(canvas, rect, 1);
            canvas.Flush();
            Assert.False(picture.Pixels.Any(pixel => pixel.Alpha > 8), $"{graphic.GetType().Name} draws beyond what its Ink says");
        }
    }
}
