using Engine;
using SkiaSharp;

namespace Game;

/// <summary>A coloured glow along the edges of the screen.</summary>
sealed class EdgeGlow : Graphic
{
    const float Scale = 1 / 8f;      // resolution of the gradient; rendered in full resolution, it would halt the game
    const float Radius = 0.62f;      // of the gradient, as a share of the screen's width
    const float GlowStart = 0.62f;       // where the glow begins, as a share of the radius

    Task<SKImage>? glow;
    SKSizeI screenSize;

    protected override void Destroyed() => DisposeGlow();
    void DisposeGlow() => glow?.ContinueWith(made => made.Result.Dispose());

    public override void Draw(SKCanvas canvas, SKRect rect, float alpha)
    {
        var screen = SKRectI.Round(canvas.TotalMatrix.MapRect(rect));
        if (glow is null || screenSize != screen.Size)
        {
            DisposeGlow();
            screenSize = screen.Size;
            glow = Task.Run(() => RenderGlow(screen.Width, screen.Height));
        }
        if (!Coroutine.TryAwait(glow))
        {
            Repaint();      // The glow isn't rendered yet. It fades in, so the delay isn't noticed.
            return;
        }
        Brush.Color = SKColors.White.Fade(alpha);
        canvas.ResetMatrix();       // needn't be restored: everything is drawn with a matrix of its own
        canvas.DrawImage(glow.Result, screen.Left, screen.Top, new SKSamplingOptions(SKFilterMode.Nearest), Brush);
    }

    /// <summary>Renders the glow once for each screen size; afterwards it is copied pixel for pixel.</summary>
    SKImage RenderGlow(int width, int height)
    {
        using var small = SKSurface.Create(new SKImageInfo((int)(width * Scale), (int)(height * Scale)));
        var bounds = small.Canvas.LocalClipBounds;
        using var gradient = SKShader.CreateRadialGradient(new(bounds.MidX, bounds.MidY), width * Scale * Radius,
            [Color.WithAlpha(0), Color.WithAlpha(0), Color.Fade(0.6f)], [0, GlowStart, 1], SKShaderTileMode.Clamp);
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
