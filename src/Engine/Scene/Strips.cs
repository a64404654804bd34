using SkiaSharp;

namespace Engine;

/// <summary>Draws into memory in horizontal strips: several at the same time, each on its own core.</summary>
static class Strips
{
    /// <summary>Draws the rows of a picture from top to bottom.</summary>
    /// <param name="height">Of a strip; they lie at its multiples. High strips would keep some cores waiting for the last one.</param>
    /// <param name="draw">Draws the whole picture, on any thread. Only what lies in the strip reaches the pixels.</param>
    public static void Draw(SKPixmap pixels, int top, int bottom, int height, Action<SKCanvas> draw)
    {
        var first = top / height;
        var end = (bottom + height - 1) / height;       // rounded up
        if (end - first == 1) DrawStrip(first);     // a small picture mustn't wait for other cores
        // Sprites are rendered in the background by a scheduler that uses only half of the cores.
        else Parallel.For(first, end, new ParallelOptions { TaskScheduler = TaskScheduler.Current }, DrawStrip);

        void DrawStrip(int i)
        {
            var stripTop = Math.Max(top, i * height);
            var stripBottom = Math.Min(bottom, (i + 1) * height);
            var info = pixels.Info.WithSize(pixels.Width, stripBottom - stripTop);
            using var strip = SKSurface.Create(info, pixels.GetPixels(0, stripTop), pixels.RowBytes);
            strip.Canvas.Translate(0, -stripTop);
            draw(strip.Canvas);
        }
    }
}
