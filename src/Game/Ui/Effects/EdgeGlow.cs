namespace Game;

/// <summary>A coloured glow along the edges of the screen.</summary>
sealed class EdgeGlow : Graphic
{
    const float GradientScale = 1 / 8f;     // in full size, the gradient would take too long to render
    const float RelativeRadius = 0.62f;     // of the gradient, as a share of its width
    const float GlowStart = 0.62f;          // where the glow begins, as a share of the radius

    Task<SKImage>? glow;
    SKSizeI screenSize;

    protected override void Destroyed() => DisposeGlow();
    void DisposeGlow() => glow?.ContinueWith(made => made.Result.Dispose());

    /// <summary>Draws the glow. It is rendered in the background, once for each screen size; until then, draws nothing.</summary>
    public override void Draw(SKCanvas canvas, SKRect rect, float alpha)
    {
        var screen = SKRectI.Round(canvas.TotalMatrix.MapRect(rect));       // in pixels
        if (glow is null || screenSize != screen.Size)
        {
            DisposeGlow();
            screenSize = screen.Size;
            glow = Task.Run(() => RenderGlow(screen.Width, screen.Height));
        }
        var isRendered = Coroutine.TryAwait(glow);
        if (!isRendered)
        {
            Repaint();      // tries again in the next frame
            return;
        }
        Brush.Color = SKColors.White.Fade(alpha);
        canvas.ResetMatrix();       // copies the glow pixel for pixel
        canvas.DrawImage(glow.Result, screen.Left, screen.Top, new SKSamplingOptions(SKFilterMode.Nearest), Brush);
    }

    /// <summary>Renders the glow: a small gradient, enlarged to the size of the screen.</summary>
    SKImage RenderGlow(int width, int height)
    {
        using var gradient = RenderGradient(width * GradientScale, height * GradientScale);
        using var screen = SKSurface.Create(new SKImageInfo(width, height));
        screen.Canvas.Clear(SKColors.Transparent);
        screen.Canvas.DrawImage(gradient, SKRect.Create(width, height), new SKSamplingOptions(SKFilterMode.Linear));
        return screen.Snapshot();
    }

    /// <summary>Renders a radial gradient: transparent around the middle, coloured towards the edges.</summary>
    SKImage RenderGradient(float width, float height)
    {
        var pixels = new SKImageInfo((int)width, (int)height);
        var middle = new SKPoint(pixels.Width / 2f, pixels.Height / 2f);
        var radius = width * RelativeRadius;
        var transparent = Color.WithAlpha(0);
        SKColor[] colors = [transparent, transparent, Color.Fade(0.6f)];
        float[] positions = [0, GlowStart, 1];      // of the colours, as shares of the radius
        using var gradient = SKShader.CreateRadialGradient(middle, radius, colors, positions, SKShaderTileMode.Clamp);
        using var paint = new SKPaint { Shader = gradient };
        using var surface = SKSurface.Create(pixels);
        surface.Canvas.Clear(SKColors.Transparent);
        surface.Canvas.DrawPaint(paint);
        return surface.Snapshot();
    }
}
