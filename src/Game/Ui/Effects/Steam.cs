namespace Game;

/// <summary>A thin column of steam that curls as it rises and fades out at the top.</summary>
public sealed class Steam : Graphic
{
    const int Steps = 24;
    const float Curls = 7, Speed = 1.7f;

    static readonly SKColor[] colors = [SKColors.Transparent, new(0x70FFF4DC), new(0x48FFF4DC), new(0x00FFF4DC)];

    protected override void Frame() => Repaint();

    /// <summary>Draws the column of steam, which fades in above the cup and out at the top.</summary>
    public override void Draw(SKCanvas canvas, SKRect rect, float alpha)
    {
        using var outline = MakeOutline(rect);
        float[] heights = [0, 0.2f, 0.5f, 1];       // of the colours, from the cup to the top
        using var fading = SKShader.CreateLinearGradient(
            new(0, rect.Bottom), new(0, rect.Top), colors, heights, SKShaderTileMode.Clamp);
        Brush.Shader = fading;
        Brush.Color = SKColors.White.Fade(alpha);
        canvas.DrawPath(outline, Brush);
        Brush.Shader = null;
    }

    /// <summary>Returns the outline of the column: up its left side, then down its right side.</summary>
    SKPath MakeOutline(SKRect rect)
    {
        var points = new List<SKPoint>();
        for (var i = 0; i <= Steps; i++) points.Add(PointAt((float)i / Steps, side: -1, rect));
        for (var i = Steps - 1; i >= 0; i--) points.Add(PointAt((float)i / Steps, side: 1, rect));
        using var outline = new SKPathBuilder();
        outline.AddPoly([.. points], close: false);
        return outline.Detach();
    }

    /// <summary>Returns a point of the column's outline. With its height, the column curls further and gets wider.</summary>
    /// <param name="height">0 at the cup, 1 at the top.</param>
    /// <param name="side">-1 for the left side, 1 for the right one.</param>
    SKPoint PointAt(float height, int side, SKRect rect)
    {
        var time = (float)(Clock.Now % 3600) * Speed + Object.X;        // the position keeps two cups from steaming in step
        var middle = rect.MidX + rect.Width * (0.1f + 0.3f * height) * MathF.Sin(Curls * height - time);
        var halfWidth = rect.Width * (0.05f + 0.09f * height);
        return new(middle + side * halfWidth, rect.Bottom - height * rect.Height);
    }
}
