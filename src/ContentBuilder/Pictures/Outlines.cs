using System.Collections.Concurrent;
using System.Globalization;
using System.Xml.Linq;
using SkiaSharp;

namespace ContentBuilder;

/// <summary>
/// Replaces the texts of a drawing by their outlines, so that pictures need no fonts. Supported on text, tspan and groups around
/// them: font-size, font-weight="bold", font-family="serif", "mono" or "hand", text-anchor, letter-spacing. On text and tspan: x,
/// y, dy. A tspan with x or y begins a new line.
/// </summary>
static class Outlines
{
    static readonly XNamespace Svg = "http://www.w3.org/2000/svg";
    static readonly ConcurrentDictionary<string, SKTypeface> Fonts = new();

    public static void ReplaceText(XElement root)
    {
        foreach (var text in root.Descendants(Svg + "text").ToArray())
        {
            var group = new XElement(Svg + "g", AttributesOfShape(text));
            var y = Number(text, "y") ?? 0;
            foreach (var line in SplitLines(text))
            {
                var start = line[0].Owner;
                y = (Number(start, "y") ?? y) + (Number(start, "dy") ?? 0);
                group.Add(OutlineLine(text, line, y));
            }
            text.ReplaceWith(group);
        }
    }

    static IEnumerable<XElement> OutlineLine(XElement text, List<Run> line, float y)
    {
        var start = line[0].Owner;
        var anchor = Number(start, "x") ?? Number(text, "x") ?? 0;
        var shareBeforeAnchor = Inherited(start, "text-anchor") switch { "middle" => 0.5f, "end" => 1, _ => 0 };
        var x = anchor - line.Sum(run => run.Width) * shareBeforeAnchor;
        foreach (var run in line)
        {
            using var path = run.Outline(x, y);
            var outline = new XElement(Svg + "path", new XAttribute("d", path.ToSvgPathData()));
            if (run.Owner != text) outline.Add(AttributesOfShape(run.Owner));
            yield return outline;
            x += run.Width;
        }
    }

    /// <summary>Returns the lines of a text, each as runs with the same style.</summary>
    static List<List<Run>> SplitLines(XElement text)
    {
        var lines = new List<List<Run>>();
        foreach (var node in text.Nodes().Where(node => node is XText or XElement))
        {
            var owner = node as XElement ?? text;
            var content = node is XText characters ? characters.Value : owner.Value;
            if (content.Contains('\n')) content = content.Trim();    // line breaks only lay out the file
            if (content == "") continue;
            var beginsLine = owner != text && HasPosition(owner);
            if (lines.Count == 0 || beginsLine) lines.Add([]);
            lines[^1].Add(new Run(content, owner));
        }
        return lines;
    }

    static bool HasPosition(XElement element) =>
        element.Attributes().Any(attribute => attribute.Name.LocalName is "x" or "y" or "dy");

    /// <summary>A part of a line whose characters have the same font, size and spacing.</summary>
    class Run
    {
        public readonly XElement Owner;
        public float Width { get; }
        readonly SKFont font;
        readonly ushort[] glyphs;
        readonly float[] advances;

        public Run(string content, XElement owner)
        {
            Owner = owner;
            var isChinese = content.Any(character => character >= '\u2E80');
            var size = Number(Inherited(owner, "font-size")) ?? 16;
            font = new SKFont(FindTypeface(owner, isChinese), size)
            {
                Hinting = SKFontHinting.None, LinearMetrics = true, Subpixel = true,
            };
            const ushort missing = 0;
            glyphs = font.GetGlyphs(content);
            if (glyphs.Contains(missing)) throw new InvalidDataException($"the font has not every character of \"{content}\"");
            var spacing = Number(Inherited(owner, "letter-spacing")) ?? 0;
            advances = [.. font.GetGlyphWidths(glyphs).Select(width => width + spacing)];
            Width = advances.Sum();
        }

        public SKPath Outline(float x, float y)
        {
            using var builder = new SKPathBuilder();
            for (var i = 0; i < glyphs.Length; i++)
            {
                using var glyph = font.GetGlyphPath(glyphs[i]);
                if (glyph is not null) builder.AddPath(glyph, x, y);
                x += advances[i];
            }
            return builder.Detach();
        }
    }

    static SKTypeface FindTypeface(XElement owner, bool isChinese)
    {
        var isTraditional = Inherited(owner, "lang") == "tc";
        var script = isTraditional ? "TC" : "SC";
        var chineseHand = isTraditional ? "Iansui*" : "LongCang*";
        var weight = Inherited(owner, "font-weight") == "bold" ? "Bold" : "Regular";
        var pattern = Inherited(owner, "font-family") switch
        {
            "serif" => $"NotoSerif{script}*",
            "mono" => "*Mono*",
            "hand" => isChinese ? chineseHand : "Caveat*",
            _ => $"NotoSans{script}*{weight}",
        };
        return Fonts.GetOrAdd(pattern, LoadFont);
    }

    static string? Inherited(XElement element, string name) =>
        element.AncestorsAndSelf().Attributes(name).FirstOrDefault()?.Value;

    static float? Number(XElement element, string name) => Number(element.Attribute(name)?.Value);

    static float? Number(string? value) => value is null ? null : float.Parse(value, CultureInfo.InvariantCulture);

    /// <summary>Returns the attributes that an outline needs, such as its colour. It contains its position and font.</summary>
    static IEnumerable<XAttribute> AttributesOfShape(XElement element)
    {
        string[] contained =
            ["x", "y", "dy", "font-size", "font-weight", "font-family", "text-anchor", "letter-spacing"];
        return element.Attributes().Where(attribute => !contained.Contains(attribute.Name.LocalName));
    }

    /// <summary>Searches the folders above the builder for the game's own fonts.</summary>
    static SKTypeface LoadFont(string pattern)
    {
        for (var folder = new DirectoryInfo(AppContext.BaseDirectory); folder is not null; folder = folder.Parent)
        {
            var fonts = Path.Combine(folder.FullName, "src/Engine/Fonts");
            if (!Directory.Exists(fonts)) continue;
            var files = Directory.GetFiles(fonts, pattern + ".ttf");
            if (files.Length > 0) return SKTypeface.FromFile(files[0]);
        }
        throw new FileNotFoundException($"no font {pattern}.ttf in src/Engine/Fonts");
    }
}
