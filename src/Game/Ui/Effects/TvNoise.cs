using System.Runtime.InteropServices;
using Engine;
using SkiaSharp;

namespace Game;

/// <summary>
/// The noise of an untuned television over everything behind it: grain, dark scan lines, and a bright band that moves down.
/// </summary>
public sealed class TvNoise : Graphic
{
    const float ChangesPerSecond = 15;
    const int GrainSize = 768, ScanLineDistance = 4;

    static readonly SKSamplingOptions exact = new(SKFilterMode.Nearest);
    static SKImage Grain => field ??= MakeGrain();
    int step;

    protected override void Frame()
    {
        var newStep = (int)(Clock.Now * ChangesPerSecond);
        if (newStep == step) return;
        step = newStep;
        Repaint();
    }

    public override void Draw(SKCanvas canvas, SKRect rect, float alpha)
    {
        var screen = SKRectI.Round(canvas.TotalMatrix.MapRect(rect));
        var random = new Random(step);
        canvas.Save();
        canvas.ResetMatrix();       // draws in screen pixels: the grain stays fine, and the scan lines don't move
        canvas.ClipRect(screen);
        DrawGrain(canvas, screen, random, alpha);
        DrawBrightBand(canvas, screen, alpha);
        canvas.Restore();
    }

    void DrawGrain(SKCanvas canvas, SKRectI screen, Random random, float alpha)
    {
        Brush.Color = SKColors.White.WithAlpha((byte)(60 * alpha));
        // The grain jumps to a random place, but vertically only by whole scan lines, which then seem to stand still.
        var left = screen.Left - random.Next(GrainSize);
        var top = screen.Top - random.Next(GrainSize / ScanLineDistance) * ScanLineDistance;
        for (var x = left; x < screen.Right; x += GrainSize)
            for (var y = top; y < screen.Bottom; y += GrainSize)
                canvas.DrawImage(Grain, x, y, exact, Brush);
    }

    /// <summary>The band moves from above the screen to below it, again and again.</summary>
    void DrawBrightBand(SKCanvas canvas, SKRectI screen, float alpha)
    {
        // All as shares of the screen's height.
        const double speed = 0.13, start = -0.1, distance = 1.2;
        const float bandHeight = 0.09f;
        var position = (float)(Clock.Now * speed % distance + start);
        var top = screen.Top + screen.Height * position;
        Brush.Color = SKColors.White.WithAlpha((byte)(6 * alpha));
        canvas.DrawRect(screen.Left, top, screen.Width, screen.Height * bandHeight, Brush);
    }

    static SKImage MakeGrain()
    {
        const uint darkLine = 130u << 24;       // half-transparent black
        var random = new Random(1);
        using var grain = new SKBitmap(new SKImageInfo(GrainSize, GrainSize, SKImageInfo.PlatformColorType, SKAlphaType.Premul));
        var pixels = MemoryMarshal.Cast<byte, uint>(grain.GetPixelSpan());
        for (var y = 0; y < GrainSize; y += 2)
        {
            var row = pixels.Slice(y * GrainSize, GrainSize);
            for (var x = 0; x < GrainSize; x += 2)
            {
                var light = random.NextSingle();
                // Premultiplied: white has the same value in its colour channels as in alpha.
                var white = (uint)(150 * light * light) * 0x01010101u;
                // Each grain is two pixels wide and high. Every second row of grains is a scan line.
                var isScanLine = y % ScanLineDistance == 0;
                row.Slice(x, 2).Fill(isScanLine ? darkLine : white);
            }
            var rowBelow = pixels[((y + 1) * GrainSize)..];
            row.CopyTo(rowBelow);
        }
        grain.SetImmutable();
        return SKImage.FromBitmap(grain);
    }
}
