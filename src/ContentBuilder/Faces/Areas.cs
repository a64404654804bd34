using System.Globalization;
using System.Text;
using Clipper2Lib;
using SkiaSharp;

namespace ContentBuilder;

/// <summary>Combines and transforms the areas of flat shapes, as polygons so fine that their corners can't be seen.</summary>
static class Areas
{
    const float tolerance = .04f;      // greatest distance of a curve from the line segments that replace it
    const int decimals = 2;

    /// <summary>Converts the path of an SVG to polygons. Curves become many short lines.</summary>
    public static PathsD Parse(string drawn)
    {
        using var path = SKPath.ParseSvgPathData(drawn);
        using var lines = path.CreateIterator(forceClose: false);
        var area = new PathsD();
        var p = new SKPoint[4];
        // If a curve is replaced by n lines, their distance from it is at most its second derivative / 8n².
        void AddCurve(float secondDerivative, Func<float, SKPoint> pointAt)
        {
            var count = MathF.Ceiling(MathF.Sqrt(secondDerivative / (8 * tolerance)));
            for (var i = 1; i <= count; i++) area[^1].Add(ToPoint(pointAt(i / count)));
        }
        for (var verb = lines.Next(p); verb != SKPathVerb.Done; verb = lines.Next(p))
            switch (verb)
            {
                case SKPathVerb.Move: area.Add([ToPoint(p[0])]); break;
                case SKPathVerb.Line: area[^1].Add(ToPoint(p[1])); break;
                case SKPathVerb.Quad or SKPathVerb.Conic:
                    var (a, b, c) = (p[0], p[1], p[2]);
                    // A conic is a quadratic curve with a weight for the point in the middle.
                    var weight = verb == SKPathVerb.Conic ? lines.ConicWeight() : 1;
                    AddCurve(2 * SecondDifference(a, b, c), t => OnQuadratic(a, b, c, weight, t));
                    break;
                case SKPathVerb.Cubic:
                    var (from, first, second, to) = (p[0], p[1], p[2], p[3]);
                    var greatest = Math.Max(SecondDifference(from, first, second), SecondDifference(first, second, to));
                    AddCurve(6 * greatest, t => OnCubic(from, first, second, to, t));
                    break;
            }
        return area;

        // The point of a curve at t, from 0 to 1.
        static SKPoint OnQuadratic(SKPoint a, SKPoint b, SKPoint c, float weight, float t) =>
            WeightedAverage((a, (1 - t) * (1 - t)), (b, 2 * t * (1 - t) * weight), (c, t * t));
        static SKPoint OnCubic(SKPoint a, SKPoint b, SKPoint c, SKPoint d, float t) =>
            WeightedAverage((a, (1 - t) * (1 - t) * (1 - t)), (b, 3 * t * (1 - t) * (1 - t)), (c, 3 * t * t * (1 - t)), (d, t * t * t));

        // The second derivative of a quadratic curve is 2 (a - 2b + c), that of a cubic one at most 6 times the greater of its two differences.
        static float SecondDifference(SKPoint a, SKPoint b, SKPoint c) =>
            new SKPoint(a.X - 2 * b.X + c.X, a.Y - 2 * b.Y + c.Y).Length;
        static SKPoint WeightedAverage(params ReadOnlySpan<(SKPoint Point, float Share)> points)
        {
            float x = 0, y = 0, total = 0;
            foreach (var (point, share) in points)
            {
                x += point.X * share;
                y += point.Y * share;
                total += share;
            }
            return new(x / total, y / total);
        }
    }

    static PointD ToPoint(SKPoint point) => new(point.X, point.Y);

    /// <summary>The same area as polygons that don't overlap.</summary>
    public static PathsD Merged(this PathsD areas, FillRule rule = FillRule.NonZero) =>
        Clipper.BooleanOp(ClipType.Union, areas, null, rule, decimals);

    /// <summary>The area that both cover.</summary>
    public static PathsD Overlap(this PathsD area, PathsD other) => Clipper.Intersect(area, other, FillRule.NonZero, decimals);

    /// <summary>The part of the area that the other doesn't cover.</summary>
    public static PathsD Without(this PathsD area, PathsD other) => Clipper.Difference(area, other, FillRule.NonZero, decimals);

    /// <summary>Leaves out parts that are no wider than a line.</summary>
    public static PathsD WithoutSlivers(this PathsD area, float thin) =>
        [.. area.Where(part => Clipper.InflatePaths([part], -thin / 2, JoinType.Miter, EndType.Polygon, precision: decimals).Count > 0)];

    public static PathsD Transformed(this PathsD area, SKMatrix by)
    {
        var moved = new PathsD(area.Select(path => new PathD(path.Select(point => ToPoint(by.MapPoint((float)point.x, (float)point.y))))));
        // Mirrored polygons run the other way round and would count as holes.
        return by.ScaleX * by.ScaleY < by.SkewX * by.SkewY ? Clipper.ReversePaths(moved) : moved;
    }

    public static string ToSvg(this PathsD area)
    {
        var text = new StringBuilder();
        foreach (var path in area)
        {
            for (var i = 0; i < path.Count; i++)
                text.Append(CultureInfo.InvariantCulture, $"{(i == 0 ? 'M' : 'L')}{path[i].x:0.##} {path[i].y:0.##}");
            text.Append('Z');
        }
        return text.ToString();
    }
}
