using Engine;
using SkiaSharp;

namespace Game;

/// <summary>A thin column of steam that curls as it rises and fades out at the top.</summary>
public sealed class Steam : Graphic
{
    const int Steps = 24;
    const float Curls = 7, Speed = 1.7f;

    static readonly SKColor[] colors = [SKColors.Transparent, new(0x70FFF4DC), new(0x48FFF4DC), new(0x00FFF4DC)];

    protected override void Frame() => Repaint();

    public override void Draw(SKCanvas canvas, SKRect rect, float alpha)
    {
        using var outline = MakeOutline(rect);
        using var fading = SKShader.CreateLinearGradient(
            new(0, rect.Bottom), new(0, rect.Top), colors, [0, 0.2f, 0.5f, 1], SKShaderTileMode.Clamp);
        Brush.Shader = fading;
        Brush.Color = SKColors.White.Fade(alpha);
        canvas.DrawPath(outline, Brush);
        Brush.Shader = null;
    }

    /// <summary>Returns the outline of the column: up its left side, then down its right side.</summary>
    SKPath MakeOutline(SKRect rect)
    {
        var time = (float)(Clock.Now % 3600) * Speed + Object.X;        // the offset keeps two cups from steaming in step
        using var outline = new SKPathBuilder();
        for (var i = 0; i <= 2 * Steps; i++)
        {
            var isRising = i <= Steps;
            var side = isRising ? -1 : 1;
            var progress = (float)i / Steps;
            var height = isRising ? progress : 2 - progress;        // 0 at the cup, 1 at the top
            var middle = rect.MidX + rect.Width * (0.1f + 0.3f * height) * MathF.Sin(Curls * height - time);
            var halfWidth = rect.Width * (0.05f + 0.09f * height);
            var point = new SKPoint(middle + side * halfWidth, rect.Bottom - height * rect.Height);
            if (i == 0) outline.MoveTo(point);
            else outline.LineTo(point);
        }
        return outline.Detach();
    }
}
