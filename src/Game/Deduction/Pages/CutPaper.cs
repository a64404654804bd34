namespace Game;

/// <summary>A sheet of paper with an outline of its own. The pointer also hits what sticks out of its rectangle.</summary>
abstract class CutPaper : Panel
{
    protected CutPaper()
    {
        Color = Paper.Strip;
        Border = Paper.Edge;
    }

    /// <summary>The paper's outline inside its rectangle.</summary>
    protected abstract SKPath Outline(SKRect rect);

    public override bool IsHit(SKPoint point, SKRect rect)
    {
        if (base.IsHit(point, rect)) return true;
        // The paper may stick out of its rectangle.
        if (!DrawBounds(rect).Contains(point)) return false;
        using var path = Outline(rect);
        return path.Contains(point.X, point.Y);
    }

    public override void Draw(SKCanvas canvas, SKRect rect, float alpha)
    {
        using var path = Outline(rect);
        canvas.Save();
        canvas.Translate(0, 1 + Shadow / 3);
        Brush.Color = SKColors.Black.WithAlpha(50).Fade(alpha);
        canvas.DrawPath(path, Brush);
        canvas.Restore();
        Brush.Color = Color.Fade(alpha);
        canvas.DrawPath(path, Brush);
        Brush.Style = SKPaintStyle.Stroke;
        Brush.StrokeWidth = 1.5f;
        Brush.Color = (Border ?? Paper.Edge).Fade(alpha);
        canvas.DrawPath(path, Brush);
        Brush.Style = SKPaintStyle.Fill;
    }
}

sealed class CloudPaper : CutPaper
{
    /// <summary>Each hump's centre as a share of the cloud's width, and its height as a share of the cloud's.</summary>
    static readonly (float Center, float Rise)[] humps = [(0.2f, 0.22f), (0.42f, 0.34f), (0.66f, 0.28f), (0.84f, 0.16f)];

    /// <summary>Share of the cloud's width.</summary>
    const float HumpWidth = 0.26f;

    public override SKRect DrawBounds(SKRect rect) =>
        base.DrawBounds(rect with { Top = rect.Top - humps.Max(hump => hump.Rise) * rect.Height });

    protected override SKPath Outline(SKRect rect)
    {
        using var builder = new SKPathBuilder();
        builder.AddRoundRect(new SKRoundRect(rect, rect.Height / 2));
        foreach (var (center, rise) in humps)
        {
            var left = rect.Left + (center - HumpWidth / 2) * rect.Width;
            var top = rect.Top - rise * rect.Height;
            builder.AddOval(SKRect.Create(left, top, HumpWidth * rect.Width, rect.Height));
        }
        using var overlapping = builder.Detach();
        var joined = overlapping.Simplify();        // null if that fails
        return joined ?? new SKPath(overlapping);
    }
}

/// <summary>Paper in the shape of an arrow that points up.</summary>
sealed class ArrowPaper : CutPaper
{
    public const float Tip = 28;
    const float Shoulder = 13;

    protected override SKPath Outline(SKRect rect)
    {
        using var builder = new SKPathBuilder();
        builder.MoveTo(rect.MidX, rect.Top);
        builder.LineTo(rect.Right, rect.Top + Tip);
        builder.LineTo(rect.Right - Shoulder, rect.Top + Tip);
        builder.LineTo(rect.Right - Shoulder, rect.Bottom);
        builder.LineTo(rect.Left + Shoulder, rect.Bottom);
        builder.LineTo(rect.Left + Shoulder, rect.Top + Tip);
        builder.LineTo(rect.Left, rect.Top + Tip);
        builder.Close();
        return builder.Detach();
    }
}
