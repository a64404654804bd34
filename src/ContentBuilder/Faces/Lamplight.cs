using System.Globalization;
using System.Xml.Linq;
using Clipper2Lib;
using SkiaSharp;

namespace ContentBuilder;

/// <summary>
/// Lights flat shapes with one lamp: the side that is turned away gets the darker tone of its colour, and the edge of the whole
/// figure towards the lamp a warm rim. The dark part is the shape minus a copy that is moved towards the lamp.
/// </summary>
/// <param name="toLamp">Direction from the figure to the lamp.</param>
/// <param name="rim">Width of the rim.</param>
sealed class Lamplight(SKPoint toLamp, float rim, string rimColour, IReadOnlyDictionary<string, string> paint)
{
    readonly List<(XElement Drawn, PathsD Outline)> pieces = [];

    /// <summary>Adds the shade to shapes, and moves them to their place.</summary>
    /// <param name="place">Position, rotation and size of the shapes.</param>
    /// <param name="limits">The area to which shapes with the attribute "within" are cut.</param>
    public XElement Shade(IEnumerable<XElement> shapes, SKMatrix place, PathsD? limits = null)
    {
        var light = FindLightOn(place);
        var drawn = new XElement("g", new XAttribute("transform", ToSvg(place)));
        var outline = new PathsD();
        var form = new PathsD();
        foreach (var shape in shapes)
        {
            var area = FinishOutline(shape, limits);
            drawn.Add(shape);
            if (area is null) continue;
            outline.AddRange(area);

            var shadeColour = shape.Attribute("class")?.Value + "Shade";
            var hasShade = shape.Attribute("flat") is null && paint.ContainsKey(shadeColour);
            if (!hasShade) continue;
            // The attribute "form" gives a plainer shape for the copy, where an outline has a nose and lips. If it is empty, the
            // form of
            // the shape before is used again.
            var drawnForm = (string?)shape.Attribute("form");
            if (!string.IsNullOrEmpty(drawnForm)) form = Areas.Parse(drawnForm);
            var copy = drawnForm is null ? area : form;
            var shade = FindShade(area, copy, light, ShadeDepth(shape, area));
            drawn.Add(Path(shade, "class", shadeColour));
        }
        var piece = new XElement("g", drawn);
        pieces.Add((piece, outline.Merged().Transformed(place)));
        return piece;
    }

    /// <summary>Returns the direction to the lamp as shapes at a place see it, with a length of 1.</summary>
    SKPoint FindLightOn(SKMatrix place)
    {
        const float flatness = .3f;     // so that the shade lies on their side rather than below
        place.TryInvert(out var toShape);
        var light = toShape.MapVector(toLamp.X, toLamp.Y * flatness);
        return new(light.X / light.Length, light.Y / light.Length);
    }

    /// <summary>Returns what a copy that is moved towards the lamp leaves uncovered.</summary>
    static PathsD FindShade(PathsD area, PathsD copy, SKPoint light, float depth)
    {
        var lit = Clipper.TranslatePaths(copy, light.X * depth, light.Y * depth);
        return area.Without(lit).WithoutSlivers(thin: 4);
    }

    /// <summary>Returns how broad the shade of a shape is.</summary>
    static float ShadeDepth(XElement shape, PathsD area)
    {
        if ((float?)shape.Attribute("depth") is { } depth) return depth;
        const float shareOfThickness = .3f;
        if (Limb.Of(shape) is { } limb) return shareOfThickness * limb.MaxWidth;
        var bounds = Clipper.GetBounds(area);
        return shareOfThickness * (float)Math.Min(bounds.Width, bounds.Height);
    }

    /// <summary>
    /// Gives a limb its width, and cuts a shape with the attribute "within" to the limits. Returns the area that the shape covers
    /// then; null if it has none.
    /// </summary>
    static PathsD? FinishOutline(XElement shape, PathsD? limits)
    {
        if (Limb.Of(shape) is { } limb)
            shape.SetAttributeValue("d", limb.OutlineAlong((string)shape.Attribute("d")!));
        var area = Areas.Of(shape);
        var isCutToLimits = shape.Attribute("within") is not null;
        if (area is null || limits is null || !isCutToLimits) return area;
        var part = area.Overlap(limits);
        shape.SetAttributeValue("d", part.ToSvg());
        return part;
    }

    /// <summary>Adds the rim of light to all pieces. Called once, when the figure is complete.</summary>
    public void AddRim()
    {
        if (rim <= 0) return;
        const float crumb = 20;       // smaller spots of light are left out: they lie in folds
        var figure = new PathsD(pieces.SelectMany(piece => piece.Outline)).Merged();
        // The bands begin a little outside of the figure, which is cut off here.
        var lightOnFigure = RimLight.FindBands(figure, toLamp, rim).Overlap(figure);
        PathsD light = [.. lightOnFigure.Where(spot => Math.Abs(Clipper.Area(spot)) > crumb)];
        foreach (var (drawn, outline) in pieces)
        {
            var lightOnPiece = light.Overlap(outline);
            if (lightOnPiece.Count > 0) drawn.Add(DrawRim(lightOnPiece));
        }
    }

    /// <summary>Draws light with a stroke, which closes gaps between pieces and rounds off thorns.</summary>
    XElement DrawRim(PathsD light) => Path(light, "fill", rimColour,
        new XAttribute("stroke", rimColour), new XAttribute("stroke-width", 2.5), new XAttribute("stroke-linejoin", "round"));

    static XElement Path(PathsD area, string attribute, string value, params XAttribute[] more) =>
        new("path", new XAttribute(attribute, value), new XAttribute("d", area.ToSvg()), more);

    static string ToSvg(SKMatrix matrix) => string.Create(CultureInfo.InvariantCulture,
        $"matrix({matrix.ScaleX} {matrix.SkewY} {matrix.SkewX} {matrix.ScaleY} {matrix.TransX} {matrix.TransY})");
}
