using System.Numerics;
using SkiaSharp;

namespace Engine;

/// <summary>A line through points, which count from the object's pivot (y up). Fades and recolours like any graphic.</summary>
public sealed class Polyline : Graphic
{
    IReadOnlyList<Vector2> points = [];
    float width = 2;

    /// <summary>Give a new list to show another line.</summary>
    public IReadOnlyList<Vector2> Points { get => points; set => Set(ref points, value); }
    public float Width { get => width; set => Set(ref width, value); }

    public override SKRect Ink(SKRect rect)
    {
        if (points.Count < 2) return default;
        var ink = new SKRect(points.Min(p => p.X), -points.Max(p => p.Y), points.Max(p => p.X), -points.Min(p => p.Y));
        ink.Inflate(width / 2, width / 2);
        return ink;
    }

    public override void Draw(SKCanvas canvas, SKRect rect, float alpha)
    {
        if (points.Count < 2) return;
        using var line = new SKPathBuilder();
        line.MoveTo(points[0].X, -points[0].Y);
        for (var i = 1; i < points.Count; i++) line.LineTo(points[i].X, -points[i].Y);
        using var path = line.Detach();
        Brush.Color = Color.Fade(alpha);
        (Brush.Style, Brush.StrokeWidth, Brush.StrokeJoin, Brush.StrokeCap) = (SKPaintStyle.Stroke, width, SKStrokeJoin.Round, SKStrokeCap.Round);
        canvas.DrawPath(path, Brush);
        (Brush.Style, Brush.StrokeJoin, Brush.StrokeCap) = (SKPaintStyle.Fill, SKStrokeJoin.Miter, SKStrokeCap.Butt);
    }
}
