using SkiaSharp;

namespace Engine;

/// <summary>Draws into memory in horizontal strips: several at the same time, each on its own core.</summary>
static class Strips
{
    /// <summary>Draws the rows of a picture from <paramref name="top"/> to <paramref name="bottom"/>.</summary>
    /// <param name="stripHeight">High strips would keep some cores waiting for the last one.</param>
    /// <param name="draw">Draws the whole picture, on any thread. Only what lies in the strip reaches the pixels.</param>
    public static void Draw(SKPixmap pixels, int top, int bottom, int stripHeight, Action<SKCanvas> draw)
    {
        var firstStrip = top / stripHeight;
        var endStrip = (bottom + stripHeight - 1) / stripHeight;        // rounded up
        var isSingle = endStrip - firstStrip == 1;
        if (isSingle) DrawStrip(firstStrip);        // a small picture mustn't wait for other cores
        // Sprites are rendered in the background by a scheduler that uses only half of the cores.
        else Parallel.For(firstStrip, endStrip, new ParallelOptions { TaskScheduler = TaskScheduler.Current }, DrawStrip);

        void DrawStrip(int i)
        {
            var stripTop = Math.Max(top, i * stripHeight);
            var stripBottom = Math.Min(bottom, (i + 1) * stripHeight);
            var info = pixels.Info.WithSize(pixels.Width, stripBottom - stripTop);
            using var strip = SKSurface.Create(info, pixels.GetPixels(0, stripTop), pixels.RowBytes);
            strip.Canvas.Translate(0, -stripTop);
            draw(strip.Canvas);
        }
    }
}
