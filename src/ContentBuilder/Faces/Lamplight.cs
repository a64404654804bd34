using System.Globalization;
using System.Text;
using System.Text.RegularExpressions;
using System.Xml.Linq;
using Clipper2Lib;
using SkiaSharp;

namespace ContentBuilder;

/// <summary>
/// Lights flat shapes with one lamp: the side that is turned away gets the darker tone of its colour, and the edge of the whole figure towards the
/// lamp a warm rim. The dark part is the shape minus a copy that is moved towards the lamp. The attribute "form" gives a plainer shape for the copy,
/// where an outline has a nose and lips; if it is empty, the form of the shape before is used again.
/// </summary>
/// <param name="toLamp">Direction from the figure to the lamp.</param>
sealed partial class Lamplight(SKPoint toLamp, float rim, string rimColour, IReadOnlyDictionary<string, string> paint)
{
    readonly List<(XElement Drawn, PathsD Outline)> pieces = [];

    /// <summary>Adds the shade to shapes, and moves them to their place.</summary>
    /// <param name="place">Position, rotation and size of the shapes.</param>
    /// <param name="limits">The area to which shapes with the attribute "within" are cut.</param>
    public XElement Shade(IEnumerable<XElement> shapes, SKMatrix place, PathsD? limits = null)
    {
        // Direction to the lamp as the shapes see it. It is flattened, so that the shade lies on their side rather than below.
        place.TryInvert(out var toShape);
        var light = toShape.MapVector(toLamp.X, toLamp.Y * .3f);
        light = new(light.X / light.Length, light.Y / light.Length);

        var drawn = new XElement("g", new XAttribute("transform", string.Create(CultureInfo.InvariantCulture, $"matrix({place.ScaleX} {place.SkewY} {place.SkewX} {place.ScaleY} {place.TransX} {place.TransY})")));
        var (outline, form) = (new PathsD(), new PathsD());
        foreach (var shape in shapes)
        {
            var area = FinishOutline(shape, limits);
            drawn.Add(shape);
            if (area is null) continue;
            outline.AddRange(area);
            var colour = shape.Attribute("class")?.Value ?? "";
            var hasShade = shape.Attribute("flat") is null && paint.ContainsKey(colour + "Shade");
            if (hasShade) drawn.Add(Path(ShadeOf(shape, area), "class", colour + "Shade"));
        }
        outline = outline.Merged().Transformed(place);
        var piece = new XElement("g", drawn);
        pieces.Add((piece, outline));
        return piece;

        // A copy is moved towards the lamp. What it leaves uncovered is in the shade.
        PathsD ShadeOf(XElement shape, PathsD area)
        {
            var depth = ShadeDepth(shape, area);
            var lit = Clipper.TranslatePaths(FormOf(shape) ?? area, light.X * depth, light.Y * depth);
            return area.Without(lit).WithoutSlivers(thin: 4);
        }

        // The plainer outline that the shade follows; null if it follows that of the shape.
        PathsD? FormOf(XElement shape)
        {
            if ((string?)shape.Attribute("form") is not { } drawnForm) return null;
            if (drawnForm != "") form = Areas.Parse(drawnForm);     // otherwise the form of the shape before is used again
            return form;
        }
    }

    /// <summary>Gives a limb its width, and cuts a shape with the attribute "within" to the limits. Returns the area that the shape covers then; null if it has none.</summary>
    static PathsD? FinishOutline(XElement shape, PathsD? limits)
    {
        if ((string?)shape.Attribute("limb") is { } widths)
        {
            var isCut = widths.EndsWith('|');       // "120 102 76|": the end is straight instead of round
            shape.SetAttributeValue("d", LimbOutline((string)shape.Attribute("d")!, Widths(widths), isCut));
        }
        var area = Outline(shape);
        var isCutToLimits = shape.Attribute("within") is not null;
        if (area is null || limits is null || !isCutToLimits) return area;
        var part = area.Overlap(limits);
        shape.SetAttributeValue("d", part.ToSvg());
        return part;
    }

    /// <summary>How broad the shade of a shape is.</summary>
    static float ShadeDepth(XElement shape, PathsD area)
    {
        if ((float?)shape.Attribute("depth") is { } given) return given;
        var bounds = Clipper.GetBounds(area);
        var thickness = (string?)shape.Attribute("limb") is { } widths ? Widths(widths).Max() : (float)Math.Min(bounds.Width, bounds.Height);
        return .3f * thickness;
    }

    /// <summary>Adds the rim of light to all pieces. Called once, when the figure is complete.</summary>
    public void AddRim()
    {
        if (rim <= 0) return;
        const float crumb = 20;       // smaller spots of light are left out: they lie in folds
        var whole = new PathsD(pieces.SelectMany(piece => piece.Outline)).Merged();
        // The bands begin a little outside of the figure, which is cut off here.
        PathsD band = [.. RimBands(whole).Overlap(whole).Where(part => Math.Abs(Clipper.Area(part)) > crumb)];
        foreach (var (drawn, outline) in pieces)
            if (band.Overlap(outline) is { Count: > 0 } part)
                // The stroke closes gaps between pieces, and rounds off thorns.
                drawn.Add(Path(part, "fill", rimColour, new XAttribute("stroke", rimColour), new XAttribute("stroke-width", 2.5), new XAttribute("stroke-linejoin", "round")));
    }

    // The outline is sampled in steps of this length.
    const float Step = 3;

    // Numbers of samples on each side over which values are smoothed or compared.
    const int Smoothing = 5, Nearby = 20;

    /// <summary>Returns bands of light along the outline, wider where it faces the lamp. The outline minus a moved copy would be simpler, but breaks into dashes where the light only grazes it, and has a step at every fold and cuff.</summary>
    PathsD RimBands(PathsD whole)
    {
        var bands = new PathsD();
        using var figure = SKPath.ParseSvgPathData(whole.ToSvg());
        using var measure = new SKPathMeasure(figure, forceClosed: true);
        do
        {
            var places = Enumerable.Range(0, (int)(measure.Length / Step)).Select(i => measure.GetPosition(i * Step)).ToArray();
            var isLongEnough = places.Length >= 2 * Nearby;
            if (isLongEnough) bands.AddRange(RimPieces(places, FindLitPlaces(figure, places)));
        } while (measure.NextContour());
        return bands.Merged();
    }

    /// <summary>The band of light along one outline, as a piece between each two neighbouring places.</summary>
    /// <param name="lit">How much light falls on each place, from 0 to 1.</param>
    IEnumerable<PathD> RimPieces(SKPoint[] places, float[] lit)
    {
        // How far the edges of the band are from the outline, towards the lamp: the outer edge everywhere, the inner one at each place. Where both are the same, the band ends in a point.
        const float outer = 2;
        var inner = places.Select((_, i) => outer - (rim + outer) * ShareOfWidth(i)).ToArray();
        for (var i = 0; i < places.Length; i++)
        {
            var next = (i + 1) % places.Length;
            var isOutside = inner[i] >= 0 && inner[next] >= 0;
            if (isOutside) continue;
            SKPoint[] corners = [TowardsLamp(places[i], outer), TowardsLamp(places[next], outer), TowardsLamp(places[next], inner[next]), TowardsLamp(places[i], inner[i])];
            PathD piece = [.. corners.Select(p => new PointD(p.X, p.Y))];
            // Where pieces overlap, opposite directions would cancel out.
            yield return Clipper.IsPositive(piece) ? piece : Clipper.ReversePath(piece);
        }

        // Grows from 0, where about a third of the places around are lit, to 1, where nearly all are. So the band narrows towards the ends of a lit part.
        float ShareOfWidth(int i) => Math.Clamp(1.6f * Around(lit, i, Smoothing).Average() - .5f, 0, 1);
    }

    /// <summary>How much light falls on each place of an outline: from 0, none, to 1.</summary>
    float[] FindLitPlaces(SKPath figure, SKPoint[] places)
    {
        var direction = new SKPoint(toLamp.X / toLamp.Length, toLamp.Y / toLamp.Length);
        // The outline may run in either direction, so its normals may point into the figure.
        var insideCount = places.Select((place, i) => place + Normal(places, i, Smoothing)).Count(p => figure.Contains(p.X, p.Y));
        var side = insideCount > places.Length / 2 ? -1 : 1;
        var (facing, facingExactly) = (FacingLamp(Smoothing), FacingLamp(1));
        return [.. places.Select((place, i) =>
        {
            var isDark = IsPastCorner(i) || IsCovered(place) || IsOnlyGrazed(i);
            return isDark ? 0 : Math.Clamp((facing[i] - .2f) / .3f, 0, 1);    // a soft transition from .2 to .5
        })];

        // How far each place faces the lamp: from -1, turned away, to 1.
        float[] FacingLamp(int reach) =>
            [.. places.Select((_, i) => Normal(places, i, reach)).Select(o => side * (o.X * direction.X + o.Y * direction.Y))];

        // True if the outline is turned away on one side of this place. Without this, the smoothed light would creep around the corner.
        bool IsPastCorner(int i) => IsTurnedAway(i - 2) || IsTurnedAway(i + 2);
        bool IsTurnedAway(int i) => Around(facingExactly, i, 2).Max() < .2f;

        // True if no place nearby faces the lamp well, as on an edge along which the light runs.
        bool IsOnlyGrazed(int i) => Around(facing, i, Nearby).Max() < .5f;

        // True if another part of the figure is between this place and the lamp.
        bool IsCovered(SKPoint place)
        {
            var before = TowardsLamp(place, rim);
            return figure.Contains(before.X, before.Y);
        }
    }

    /// <summary>Moves a point towards the lamp.</summary>
    SKPoint TowardsLamp(SKPoint place, float distance) =>
        new(place.X + toLamp.X / toLamp.Length * distance, place.Y + toLamp.Y / toLamp.Length * distance);

    /// <summary>The values of a sample and its neighbours on both sides.</summary>
    static IEnumerable<T> Around<T>(T[] all, int i, int reach) =>
        Enumerable.Range(i - reach + all.Length, 2 * reach + 1).Select(j => all[j % all.Length]);

    /// <summary>The normal of an outline, which is straightened over some neighbours.</summary>
    static SKPoint Normal(SKPoint[] places, int i, int reach)
    {
        var way = places[(i + reach) % places.Length] - places[(i - reach + places.Length) % places.Length];
        return new(way.Y / (2 * reach * Step), -way.X / (2 * reach * Step));
    }

    static XElement Path(PathsD area, string attribute, string value, params XAttribute[] more) =>
        new("path", new XAttribute(attribute, value), new XAttribute("d", area.ToSvg()), more);

    /// <summary>The area that a shape covers; null for lines, translucent shapes and clipped groups.</summary>
    static PathsD? Outline(XElement shape)
    {
        if (shape.Attribute("opacity") is not null || shape.Attribute("class")?.Value.StartsWith("line-") == true) return null;
        float Number(string name) => (float?)shape.Attribute(name) ?? 0;
        PathsD area;
        switch (shape.Name.LocalName)
        {
            case "path": area = Areas.Parse((string?)shape.Attribute("d") ?? "").Merged(shape.Attribute("fill-rule") is null ? FillRule.NonZero : FillRule.EvenOdd); break;
            case "circle": area = [Clipper.Ellipse(new PointD(Number("cx"), Number("cy")), Number("r"), steps: 120)]; break;
            case "ellipse": area = [Clipper.Ellipse(new PointD(Number("cx"), Number("cy")), Number("rx"), Number("ry"), steps: 120)]; break;
            // Such as a collar.
            case "g" when shape.Attribute("clip-path") is null: area = new PathsD(shape.Elements().Select(Outline).OfType<PathsD>().SelectMany(part => part)).Merged(); break;
            default: return null;
        }
        var changes = TransformPattern().Matches((string?)shape.Attribute("transform") ?? "");
        foreach (var change in changes.Reverse())    // the last one applies first
            area = area.Transformed(ReadTransform(change.Groups[1].Value, change.Groups[2].Value));
        return area;
    }

    /// <summary>Reads one part of the attribute "transform", such as "rotate" and "30 284 380".</summary>
    static SKMatrix ReadTransform(string kind, string values)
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

    [GeneratedRegex(@"(\w+)\((.*?)\)")] private static partial Regex TransformPattern();

    static float[] Widths(string limb) =>
        [.. limb.TrimEnd('|').Split(' ').Select(w => float.Parse(w, CultureInfo.InvariantCulture))];

    /// <summary>The outline of an arm, a leg or a finger: a line with <paramref name="widths"/> evenly spread along it, and round ends. <paramref name="cut"/> ends it straight.</summary>
    static string LimbOutline(string drawn, float[] widths, bool cut)
    {
        using var line = SKPath.ParseSvgPathData(drawn);
        using var measure = new SKPathMeasure(line);
        const int steps = 16, endSteps = steps / 4;     // along the line, and around each round end
        var (left, right) = (new List<SKPoint>(), new List<SKPoint>());
        var lastStep = cut ? steps : steps + endSteps;
        for (var i = -endSteps; i <= lastStep; i++)          // below 0 and above steps are the round ends
        {
            var at = Math.Clamp(i / (float)steps, 0, 1);
            measure.GetPositionAndTangent(at * measure.Length, out var p, out var tangent);
            var halfWidth = WidthAt(widths, at) / 2;
            // A round end is half a circle around the end of the line: `along` the line and `across` it.
            var stepsBeyond = i < 0 ? i : Math.Max(0, i - steps);
            var angle = stepsBeyond / (float)endSteps * MathF.PI / 2;       // up to a quarter turn, where both sides meet
            var (along, across) = (MathF.Sin(angle) * halfWidth, MathF.Cos(angle) * halfWidth);
            var middle = new SKPoint(p.X + tangent.X * along, p.Y + tangent.Y * along);
            var toLeft = new SKPoint(-tangent.Y * across, tangent.X * across);
            left.Add(middle + toLeft);
            right.Add(middle - toLeft);
        }
        // A repeated point makes a corner, not a curve.
        if (cut) (left, right) = ([.. left, left[^1]], [.. right, right[^1]]);
        right.Reverse();
        return SmoothClosedPath([.. left, .. right]);
    }

    /// <summary>The width of a limb at a position from 0 to 1.</summary>
    static float WidthAt(float[] widths, float position)
    {
        var widthPosition = position * (widths.Length - 1);
        var n = Math.Min((int)widthPosition, widths.Length - 2);
        var blend = widthPosition - n;
        blend = blend * blend * (3 - 2 * blend);    // eased, so that the outline has no kinks
        return widths[n] + (widths[n + 1] - widths[n]) * blend;
    }

    /// <summary>A closed curve that runs through the middle between each two neighbouring points, and bends towards the points.</summary>
    static string SmoothClosedPath(List<SKPoint> points)
    {
        var path = new StringBuilder();
        for (var i = 0; i <= points.Count; i++)
        {
            var (p, next) = (points[i % points.Count], points[(i + 1) % points.Count]);
            if (i == 0) path.Append('M');
            else path.Append(CultureInfo.InvariantCulture, $"Q{p.X:0.##} {p.Y:0.##} ");
            path.Append(CultureInfo.InvariantCulture, $"{(p.X + next.X) / 2:0.##} {(p.Y + next.Y) / 2:0.##}");
        }
        return path.Append('Z').ToString();
    }
}
