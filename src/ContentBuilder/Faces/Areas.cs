using System.Globalization;
using System.Text;
using System.Text.RegularExpressions;
using System.Xml.Linq;
using Clipper2Lib;
using SkiaSharp;

namespace ContentBuilder;

/// <summary>Combines and transforms the areas of flat shapes, as polygons so fine that their corners can't be seen.</summary>
static partial class Areas
{
    const float tolerance = .04f;      // greatest distance of a curve from the line segments that replace it
    const int decimals = 2;

    /// <summary>Returns the area that a shape covers; null for lines, translucent shapes and clipped groups.</summary>
    public static PathsD? Of(XElement shape)
    {
        var isLine = shape.Attribute("class")?.Value.StartsWith("line-") == true;
        var isTranslucent = shape.Attribute("opacity") is not null;
        if (isLine || isTranslucent) return null;
        var area = FindUntransformed(shape);
        var changes = TransformPattern().Matches((string?)shape.Attribute("transform") ?? "");
        foreach (var change in changes.Reverse())    // the last one applies first
            area = area?.Transformed(ParseTransform(change.Groups["kind"].Value, change.Groups["numbers"].Value));
        return area;
    }

    static PathsD? FindUntransformed(XElement shape)
    {
        switch (shape.Name.LocalName)
        {
            case "path":
                var rule = shape.Attribute("fill-rule") is null ? FillRule.NonZero : FillRule.EvenOdd;
                return Parse((string?)shape.Attribute("d") ?? "").Merged(rule);
            case "circle":
                return [Clipper.Ellipse(new PointD(Number("cx"), Number("cy")), Number("r"), steps: 120)];
            case "ellipse":
                return [Clipper.Ellipse(new PointD(Number("cx"), Number("cy")), Number("rx"), Number("ry"), steps: 120)];
            case "g" when shape.Attribute("clip-path") is null:     // such as a collar
                var areas = shape.Elements().Select(Of).OfType<PathsD>();
                return new PathsD(areas.SelectMany(area => area)).Merged();
            default:
                return null;
        }

        float Number(string name) => (float?)shape.Attribute(name) ?? 0;
    }

    [GeneratedRegex(@"(?<kind>\w+)\((?<numbers>.*?)\)")]
    private static partial Regex TransformPattern();

    /// <summary>Parses one part of the attribute "transform", such as "rotate" and "30 284 380".</summary>
    static SKMatrix ParseTransform(string kind, string values)
    {
        var numbers = values.Split(' ').Select(value => float.Parse(value, CultureInfo.InvariantCulture)).ToArray();
        return kind switch
        {
            "rotate" => SKMatrix.CreateRotationDegrees(numbers[0], numbers.ElementAtOrDefault(1), numbers.ElementAtOrDefault(2)),
            "scale" => SKMatrix.CreateScale(numbers[0], numbers[^1]),        // one number is for both directions
            "translate" => SKMatrix.CreateTranslation(numbers[0], numbers[1]),
            _ => throw new InvalidDataException($"the lamp knows no {kind}"),
        };
    }

    /// <summary>Converts the path of an SVG to polygons. Curves become many short lines.</summary>
    public static PathsD Parse(string drawn)
    {
        using var path = SKPath.ParseSvgPathData(drawn);
        using var lines = path.CreateIterator(forceClose: false);
        var area = new PathsD();
        var points = new SKPoint[4];
        for (var verb = lines.Next(points); verb != SKPathVerb.Done; verb = lines.Next(points))
            switch (verb)
            {
                case SKPathVerb.Move: area.Add([ToPoint(points[0])]); break;
                case SKPathVerb.Line: area[^1].Add(ToPoint(points[1])); break;
                case SKPathVerb.Quad: area[^1].AddRange(FlattenQuadratic(points, weight: 1)); break;
                // A conic is a quadratic curve with a weight for the point in the middle.
                case SKPathVerb.Conic: area[^1].AddRange(FlattenQuadratic(points, lines.ConicWeight())); break;
                case SKPathVerb.Cubic: area[^1].AddRange(FlattenCubic(points)); break;
            }
        return area;
    }

    // The second derivative of a quadratic curve is 2 (a - 2b + c), that of a cubic one at most 6 times the greater of its two
    // differences.

    static IEnumerable<PointD> FlattenQuadratic(SKPoint[] points, float weight)
    {
        var (a, b, c) = (points[0], points[1], points[2]);
        return Flatten(2 * SecondDifference(a, b, c), t =>
            WeightedAverage((a, (1 - t) * (1 - t)), (b, 2 * t * (1 - t) * weight), (c, t * t)));
    }

    static IEnumerable<PointD> FlattenCubic(SKPoint[] points)
    {
        var (a, b, c, d) = (points[0], points[1], points[2], points[3]);
        var greatestDifference = Math.Max(SecondDifference(a, b, c), SecondDifference(b, c, d));
        return Flatten(6 * greatestDifference, t => WeightedAverage(
            (a, (1 - t) * (1 - t) * (1 - t)), (b, 3 * t * (1 - t) * (1 - t)), (c, 3 * t * t * (1 - t)), (d, t * t * t)));
    }

    /// <summary>Returns the ends of the lines that replace a curve.</summary>
    /// <param name="pointAt">The point of the curve at t, from 0 to 1.</param>
    static IEnumerable<PointD> Flatten(float secondDerivative, Func<float, SKPoint> pointAt)
    {
        // The distance of n lines from the curve is at most its second derivative / 8n².
        var count = MathF.Ceiling(MathF.Sqrt(secondDerivative / (8 * tolerance)));
        for (var i = 1; i <= count; i++) yield return ToPoint(pointAt(i / count));
    }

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

    static PointD ToPoint(SKPoint point) => new(point.X, point.Y);

    /// <summary>Returns the same area as polygons that don't overlap.</summary>
    public static PathsD Merged(this PathsD areas, FillRule rule = FillRule.NonZero) =>
        Clipper.BooleanOp(ClipType.Union, areas, null, rule, decimals);

    /// <summary>Returns the area that both cover.</summary>
    public static PathsD Overlap(this PathsD area, PathsD other) => Clipper.Intersect(area, other, FillRule.NonZero, decimals);

    /// <summary>Returns the part of the area that the other doesn't cover.</summary>
    public static PathsD Without(this PathsD area, PathsD other) => Clipper.Difference(area, other, FillRule.NonZero, decimals);

    /// <summary>Leaves out parts that are no wider than a line.</summary>
    public static PathsD WithoutSlivers(this PathsD area, float thin)
    {
        return [.. area.Where(part => Shrink(part, thin / 2).Count > 0)];

        static PathsD Shrink(PathD part, float by) =>
            Clipper.InflatePaths([part], -by, JoinType.Miter, EndType.Polygon, precision: decimals);
    }

    public static PathsD Transformed(this PathsD area, SKMatrix matrix)
    {
        var moved = new PathsD(area.Select(path => new PathD(path.Select(Move))));
        var isMirrored = matrix.ScaleX * matrix.ScaleY < matrix.SkewX * matrix.SkewY;
        // Mirrored polygons run the other way round and would count as holes.
        return isMirrored ? Clipper.ReversePaths(moved) : moved;

        PointD Move(PointD point) => ToPoint(matrix.MapPoint((float)point.x, (float)point.y));
    }

    public static string ToSvg(this PathsD area)
    {
        var text = new StringBuilder();
        foreach (var path in area)
        {
            var command = 'M';
            foreach (var point in path)
            {
                text.Append(CultureInfo.InvariantCulture, $"{command}{point.x:0.##} {point.y:0.##}");
                command = 'L';
            }
            text.Append('Z');
        }
        return text.ToString();
    }
}
