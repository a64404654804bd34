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
        var isRendered = Coroutine.TryAwait(glow);
        if (!isRendered)
        {
            Repaint();      // tries again in the next frame; the player doesn't notice the delay, because the glow fades in
            return;
        }
        Brush.Color = SKColors.White.Fade(alpha);
        canvas.ResetMatrix();       // the picture has the size of the screen in pixels, so it needs no scaling
        canvas.DrawImage(glow.Result, screen.Left, screen.Top, new SKSamplingOptions(SKFilterMode.Nearest), Brush);
    }

    /// <summary>Renders the glow once for each screen size; afterwards it is copied pixel for pixel.</summary>
    SKImage RenderGlow(int width, int height)
    {
        using var gradient = RenderGradient((int)(width * Scale), (int)(height * Scale), radius: width * Scale * Radius);
        using var large = SKSurface.Create(new SKImageInfo(width, height));
        large.Canvas.Clear(SKColors.Transparent);
        large.Canvas.DrawImage(gradient, SKRect.Create(width, height), new SKSamplingOptions(SKFilterMode.Linear));
        return large.Snapshot();
    }

    /// <summary>Renders the gradient in low resolution: transparent from the middle to where the glow begins.</summary>
    SKImage RenderGradient(int width, int height, float radius)
    {
        using var surface = SKSurface.Create(new SKImageInfo(width, height));
        var bounds = surface.Canvas.LocalClipBounds;
        var transparent = Color.WithAlpha(0);
        SKColor[] colors = [transparent, transparent, Color.Fade(0.6f)];
        using var gradient = SKShader.CreateRadialGradient(
            new(bounds.MidX, bounds.MidY), radius, colors, [0, GlowStart, 1], SKShaderTileMode.Clamp);
        using var paint = new SKPaint { Shader = gradient };
        surface.Canvas.Clear(SKColors.Transparent);
        surface.Canvas.DrawPaint(paint);
        return surface.Snapshot();
    }
}
