using System.Numerics;
using SkiaSharp;

namespace Engine;

/// <summary>How two segments of a line meet.</summary>
public enum JoinType { Round, Bevel, Miter }

/// <summary>A line through points, which are relative to the object's pivot (y up).</summary>
public sealed class Polyline : Graphic
{
    /// <summary>Corners sharper than 15° are cut off: their tips would be far away.</summary>
    const float MiterLimit = 7.66f;

    IReadOnlyList<Vector2> points = [];
    float width = 2;

    /// <summary>Assign a new list to change the line: changes within the list go unnoticed.</summary>
    public IReadOnlyList<Vector2> Points { get => points; set => Set(ref points, value); }
    public float Width { get => width; set => Set(ref width, value); }
    public JoinType LineJoin { get; init; }

    /// <summary>Draws each two points as a separate segment, such as a dash; an odd last point is left out.</summary>
    public bool LineList { get; init; }

    /// <summary>
    /// True for square ends that extend half the width beyond the last
    /// point. Otherwise the joins decide: round, or cut off at the point.
    /// </summary>
    public bool LineCaps { get; init; }

    public override SKRect DrawBounds(SKRect rect)
    {
        if (points.Count < 2) return default;
        var ink = new SKRect(points.Min(p => p.X), -points.Max(p => p.Y), points.Max(p => p.X), -points.Min(p => p.Y));
        var reachInHalfWidths = LineCaps ? 1.5f : 1;        // the corner of a square cap is √2 away
        if (LineJoin == JoinType.Miter) reachInHalfWidths = MiterLimit;
        var reach = width / 2 * reachInHalfWidths;
        ink.Inflate(reach, reach);
        return ink;
    }

    public override void Draw(SKCanvas canvas, SKRect rect, float alpha)
    {
        if (points.Count < 2) return;
        using var path = MakePath();
        Brush.Color = Color.Fade(alpha);
        Brush.Style = SKPaintStyle.Stroke;
        Brush.StrokeWidth = width;
        Brush.StrokeMiter = MiterLimit;
        Brush.StrokeJoin = LineJoin switch
        {
            JoinType.Bevel => SKStrokeJoin.Bevel,
            JoinType.Miter => SKStrokeJoin.Miter,
            _ => SKStrokeJoin.Round,
        };
        var plainCap = LineJoin == JoinType.Round ? SKStrokeCap.Round : SKStrokeCap.Butt;
        Brush.StrokeCap = LineCaps ? SKStrokeCap.Square : plainCap;
        canvas.DrawPath(path, Brush);
        // All graphics share this brush, and expect it as it was.
        Brush.Style = SKPaintStyle.Fill;
        Brush.StrokeJoin = SKStrokeJoin.Miter;
        Brush.StrokeCap = SKStrokeCap.Butt;
    }

    SKPath MakePath()
    {
        using var path = new SKPathBuilder();
        for (var i = 0; i < points.Count; i++)
        {
            var point = new SKPoint(points[i].X, -points[i].Y);
            var startsSegment = i == 0 || LineList && i % 2 == 0;
            if (startsSegment) path.MoveTo(point); else path.LineTo(point);
        }
        return path.Detach();
    }
}

/// <summary>Leads the polyline of its object through the centres of others while they move, except destroyed ones.</summary>
public sealed class LineThrough(params SceneObject[] targets) : Component
{
    protected override void Frame()
    {
        var line = Object.Get<Polyline>()!;
        Vector2[] points = [.. targets.Where(target => target.Alive).Select(MiddleOf)];
        if (!points.SequenceEqual(line.Points)) line.Points = points;
    }

    Vector2 MiddleOf(SceneObject target)
    {
        var at = target.ScreenMatrix.MapPoint(target.Rect.MidX, target.Rect.MidY);
        return Object.FromScreen(new(at.X, at.Y));
    }
}
