using System.Globalization;
using System.Text;
using System.Xml.Linq;
using SkiaSharp;

namespace ContentBuilder;

/// <summary>
/// An arm, a leg or a finger, which is drawn as a line. Its widths are evenly spread along the line, and its ends are round.
/// </summary>
sealed class Limb
{
    const int Steps = 16;               // along the line
    const int EndSteps = Steps / 4;     // around each round end

    readonly float[] widths;
    readonly bool isCut;        // the end is straight instead of round

    /// <param name="widths">Such as "120 102 76", or "120 102 76|" for a straight end.</param>
    Limb(string widths)
    {
        isCut = widths.EndsWith('|');
        this.widths = [.. widths.TrimEnd('|').Split(' ').Select(width => float.Parse(width, CultureInfo.InvariantCulture))];
    }

    /// <summary>Returns the limb that the attribute "limb" of a shape describes; null without one.</summary>
    public static Limb? Of(XElement shape) => (string?)shape.Attribute("limb") is { } widths ? new(widths) : null;

    public float MaxWidth => widths.Max();

    public string OutlineAlong(string drawnLine)
    {
        using var line = SKPath.ParseSvgPathData(drawnLine);
        using var measure = new SKPathMeasure(line);
        var left = new List<SKPoint>();
        var right = new List<SKPoint>();
        var lastStep = isCut ? Steps : Steps + EndSteps;
        for (var step = -EndSteps; step <= lastStep; step++)
        {
            var (middle, toLeft) = FindCrossSection(measure, step);
            left.Add(middle + toLeft);
            right.Add(middle - toLeft);
        }
        if (isCut)
        {
            // A repeated point makes a corner, not a curve.
            left.Add(left[^1]);
            right.Add(right[^1]);
        }
        right.Reverse();
        return SmoothClosedPath([.. left, .. right]);
    }

    /// <summary>Returns the middle of the limb at a step, and the way from there to its left edge.</summary>
    /// <param name="step">Below 0 or above <see cref="Steps"/> in the round ends.</param>
    (SKPoint Middle, SKPoint ToLeft) FindCrossSection(SKPathMeasure line, int step)
    {
        var position = Math.Clamp(step / (float)Steps, 0, 1);
        line.GetPositionAndTangent(position * line.Length, out var point, out var tangent);
        var halfWidth = WidthAt(position) / 2;
        // A round end is half a circle around the end of the line. Each edge turns by a quarter, until both meet.
        var stepsBeyond = step < 0 ? step : Math.Max(0, step - Steps);
        var angle = stepsBeyond / (float)EndSteps * MathF.PI / 2;
        var along = MathF.Sin(angle) * halfWidth;
        var across = MathF.Cos(angle) * halfWidth;
        var middle = new SKPoint(point.X + tangent.X * along, point.Y + tangent.Y * along);
        return (middle, new(-tangent.Y * across, tangent.X * across));
    }

    /// <param name="position">From 0 to 1, along the line.</param>
    float WidthAt(float position)
    {
        var widthPosition = position * (widths.Length - 1);
        var index = Math.Min((int)widthPosition, widths.Length - 2);
        var blend = widthPosition - index;
        blend = blend * blend * (3 - 2 * blend);    // eased, so that the outline has no kinks
        return widths[index] + (widths[index + 1] - widths[index]) * blend;
    }

    /// <summary>Returns a closed curve through the middle between each two neighbouring points.</summary>
    static string SmoothClosedPath(SKPoint[] points)
    {
        var start = Middle(points[0], points[1]);
        var path = new StringBuilder().Append(CultureInfo.InvariantCulture, $"M{start.X:0.##} {start.Y:0.##}");
        for (var i = 1; i <= points.Length; i++)
        {
            var point = points[i % points.Length];
            var end = Middle(point, points[(i + 1) % points.Length]);
            path.Append(CultureInfo.InvariantCulture, $"Q{point.X:0.##} {point.Y:0.##} {end.X:0.##} {end.Y:0.##}");
        }
        return path.Append('Z').ToString();
    }

    static SKPoint Middle(SKPoint a, SKPoint b) => new((a.X + b.X) / 2, (a.Y + b.Y) / 2);
}
