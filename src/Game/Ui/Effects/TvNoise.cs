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

    /// <summary>Draws the noise of a television over the screen: other grain in each step, and a band that moves down.</summary>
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

    /// <summary>
    /// Covers the screen with copies of the grain, each time from another random place. Vertically,
    /// the grain moves only by whole scan lines, so these dark lines in it seem to stand still.
    /// </summary>
    void DrawGrain(SKCanvas canvas, SKRectI screen, Random random, float alpha)
    {
        Brush.Color = SKColors.White.WithAlpha((byte)(60 * alpha));
        var left = screen.Left - random.Next(GrainSize);
        var top = screen.Top - random.Next(GrainSize / ScanLineDistance) * ScanLineDistance;
        for (var x = left; x < screen.Right; x += GrainSize)
            for (var y = top; y < screen.Bottom; y += GrainSize)
                canvas.DrawImage(Grain, x, y, exact, Brush);
    }

    /// <summary>Draws the band, which moves from above the screen to below it, again and again.</summary>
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

    /// <summary>
    /// Makes a picture of random white dots, in which every second row is a dark scan line.
    /// Each dot is first one pixel, and then enlarged to two pixels in width and height.
    /// </summary>
    static SKImage MakeGrain()
    {
        const int rowLength = GrainSize / 2;
        var random = new Random(1);
        var dots = new SKColor[rowLength * rowLength];
        for (var i = 0; i < dots.Length; i++)
        {
            var light = random.NextSingle();
            var isScanLine = i / rowLength % 2 == 0;
            dots[i] = isScanLine ? SKColors.Black.WithAlpha(130) : SKColors.White.WithAlpha((byte)(150 * light * light));
        }
        using var small = new SKBitmap(rowLength, rowLength) { Pixels = dots };
        using var grain = small.Resize(new SKSizeI(GrainSize, GrainSize), exact);
        return SKImage.FromBitmap(grain);
    }
}
