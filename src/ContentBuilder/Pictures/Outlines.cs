using System.Collections.Concurrent;
using System.Globalization;
using System.Xml.Linq;
using SkiaSharp;

namespace ContentBuilder;

/// <summary>
/// Replaces the texts of a drawing by their outlines, so that pictures need no fonts. Supported on text, tspan and groups around them: font-size,
/// font-weight="bold", font-family="serif", "mono" or "hand", text-anchor, letter-spacing. On text and tspan: x, y, dy. A tspan with x or y begins a
/// new line.
/// </summary>
static class Outlines
{
    static readonly XNamespace Svg = "http://www.w3.org/2000/svg";
    static readonly ConcurrentDictionary<string, SKTypeface> Fonts = new();

    public static void ReplaceText(XElement root)
    {
        foreach (var text in root.Descendants(Svg + "text").ToList())
        {
            var group = new XElement(Svg + "g", AttributesOfShape(text));
            var y = Number(text, "y") ?? 0;
            foreach (var line in Lines(text))
            {
                var start = line[0].Owner;
                y = (Number(start, "y") ?? y) + (Number(start, "dy") ?? 0);
                var x = Number(start, "x") ?? Number(text, "x") ?? 0;
                var shareBeforeAnchor = Inherited(start, "text-anchor") switch { "middle" => 0.5f, "end" => 1, _ => 0 };
                x -= line.Sum(run => run.Width) * shareBeforeAnchor;
                foreach (var run in line)
                {
                    using var path = run.Outline(x, y);
                    group.Add(new XElement(Svg + "path", new XAttribute("d", path.ToSvgPathData()), run.Owner == text ? null : AttributesOfShape(run.Owner)));
                    x += run.Width;
                }
            }
            text.ReplaceWith(group);
        }
    }

    /// <summary>The lines of a text, each as runs with the same style.</summary>
    static List<List<Run>> Lines(XElement text)
    {
        var lines = new List<List<Run>>();
        foreach (var node in text.Nodes())
        {
            var owner = node as XElement ?? text;
            var content = node is XText t ? t.Value : owner.Value;
            if (content.Contains('\n')) content = content.Trim();    // line breaks only lay out the file
            if (content == "" || node is XComment) continue;
            var hasPosition = owner != text && (owner.Attribute("x") ?? owner.Attribute("y") ?? owner.Attribute("dy")) is not null;
            if (lines.Count == 0 || hasPosition) lines.Add([]);
            lines[^1].Add(new Run(content, owner));
        }
        return lines;
    }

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
            font = new SKFont(Typeface(owner, isChinese), Number(Inherited(owner, "font-size")) ?? 16) { Hinting = SKFontHinting.None, LinearMetrics = true, Subpixel = true };
            glyphs = font.GetGlyphs(content);
            const ushort missing = 0;
            if (glyphs.Contains(missing)) throw new InvalidDataException($"the font has not every character of \"{content}\"");
            var spacing = Number(Inherited(owner, "letter-spacing")) ?? 0;
            advances = [.. font.GetGlyphWidths(glyphs).Select(w => w + spacing)];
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

    static SKTypeface Typeface(XElement owner, bool isChinese)
    {
        var script = Inherited(owner, "lang") == "tc" ? "TC" : "SC";
        var chineseHand = script == "TC" ? "Iansui*" : "LongCang*";
        return Fonts.GetOrAdd((Inherited(owner, "font-family"), Inherited(owner, "font-weight")) switch
        {
            ("serif", _) => $"NotoSerif{script}*",
            ("mono", _) => "*Mono*",
            ("hand", _) => isChinese ? chineseHand : "Caveat*",
            (_, "bold") => $"NotoSans{script}*Bold",
            _ => $"NotoSans{script}*Regular",
        }, FindFont);
    }

    static string? Inherited(XElement element, string name) =>
        element.AncestorsAndSelf().Select(e => e.Attribute(name)?.Value).FirstOrDefault(v => v is not null);

    static float? Number(XElement element, string name) => Number(element.Attribute(name)?.Value);

    static float? Number(string? value) => value is null ? null : float.Parse(value, CultureInfo.InvariantCulture);

    /// <summary>The attributes that a text's outline needs, such as its colour. Position and font are contained in the outline.</summary>
    static IEnumerable<XAttribute> AttributesOfShape(XElement element) => element.Attributes().Where(a => a.Name.LocalName is not
        ("x" or "y" or "dy" or "font-size" or "font-weight" or "font-family" or "text-anchor" or "letter-spacing"));

    // Searches the folders above the builder for the game's own fonts.
    static SKTypeface FindFont(string pattern)
    {
        for (var folder = new DirectoryInfo(AppContext.BaseDirectory); folder is not null; folder = folder.Parent)
        {
            var fonts = Path.Combine(folder.FullName, "src/Engine/Fonts");
            if (Directory.Exists(fonts) && Directory.GetFiles(fonts, pattern + ".ttf") is [var file, ..])
                return SKTypeface.FromFile(file);
        }
        throw new FileNotFoundException($"no font {pattern}.ttf in src/Engine/Fonts");
    }
}
