using Engine;
using SkiaSharp;

namespace Game;

/// <summary>A glow that comes in from the edges.</summary>
sealed class Rim : Graphic
{
    const float Scale = 1 / 8f;      // it is soft: computed for every pixel of the screen, it would halt the game

    Task<SKImage>? glow;
    SKSizeI screenSize;

    protected override void Destroyed() => glow?.ContinueWith(made => made.Result.Dispose());

    public override void Draw(SKCanvas canvas, SKRect rect, float alpha)
    {
        var screen = SKRectI.Round(canvas.TotalMatrix.MapRect(rect));
        if (glow is null || screenSize != screen.Size)
        {
            Destroyed();
            screenSize = screen.Size;
            glow = Task.Run(() => RenderGlow(screen.Width, screen.Height));
        }
        if (!Running.WaitFor(glow))
        {
            Repaint();      // not made yet: it fades in, so the first moments aren't missed
            return;
        }
        Brush.Color = SKColors.White.Fade(alpha);
        canvas.ResetMatrix();
        canvas.DrawImage(glow.Result, screen.Left, screen.Top, new SKSamplingOptions(SKFilterMode.Nearest), Brush);
    }

    /// <summary>Once for every size of the screen, and then copied pixel for pixel.</summary>
    SKImage RenderGlow(int width, int height)
    {
        using var small = SKSurface.Create(new SKImageInfo((int)(width * Scale), (int)(height * Scale)));
        var middle = small.Canvas.LocalClipBounds;
        using var gradient = SKShader.CreateRadialGradient(new(middle.MidX, middle.MidY), width * Scale * 0.62f,
            [Color.WithAlpha(0), Color.WithAlpha(0), Color.Fade(0.6f)], [0, 0.62f, 1], SKShaderTileMode.Clamp);
        using var paint = new SKPaint { Shader = gradient };
        small.Canvas.Clear(SKColors.Transparent);
        small.Canvas.DrawPaint(paint);
        using var drawn = small.Snapshot();
        using var large = SKSurface.Create(new SKImageInfo(width, height));
        large.Canvas.Clear(SKColors.Transparent);
        large.Canvas.DrawImage(drawn, SKRect.Create(width, height), new SKSamplingOptions(SKFilterMode.Linear));
        return large.Snapshot();
    }
}
