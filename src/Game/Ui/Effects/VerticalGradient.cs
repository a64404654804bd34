namespace Game;

/// <summary>
/// Covers what lies behind it with a vertical gradient: transparent at the top, <see cref="Graphic.Color"/> at the bottom.
/// </summary>
sealed class VerticalGradient : Graphic
{
    /// <summary>Draws a gradient from transparent at the top to the object's colour at the bottom.</summary>
    public override void Draw(SKCanvas canvas, SKRect rect, float alpha)
    {
        SKColor[] colors = [Color.WithAlpha(0), Color.Fade(alpha)];
        using var fading = SKShader.CreateLinearGradient(new(0, rect.Top), new(0, rect.Bottom), colors, SKShaderTileMode.Clamp);
        Brush.Color = SKColors.White;
        Brush.Shader = fading;
        canvas.DrawRect(rect, Brush);
        Brush.Shader = null;
    }
}
