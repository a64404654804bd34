using System.Globalization;
using System.Text;
using SkiaSharp;

namespace Engine;

/// <summary>Characters that look alike, from Start up to End. A null colour is that of the text's style.</summary>
readonly record struct StyleRun(int Start, int End, float Size, bool Bold, SKColor? Color);

/// <summary>Separates a text from its markup. Unknown tags remain part of the text.</summary>
static class Markup
{
    public static (string Plain, List<StyleRun> Runs) Parse(string text, TextStyle style)
    {
        var current = new StyleRun(Start: 0, End: text.Length, style.Size, style.Bold, Color: null);
        List<StyleRun> runs = [current];
        if (!style.Rich || text.AsSpan().IndexOfAny('<', '\\') < 0) return (text, runs);

        var plain = new StringBuilder(text.Length);
        var open = new Stack<(string Name, StyleRun Before)>();
        for (var i = 0; i < text.Length; i++)
        {
            var isLineBreak = text.AsSpan(i).StartsWith(@"\n");       // written as two characters
            var tagEnd = text[i] == '<' ? text.IndexOf('>', i) : -1;
            if (isLineBreak)
            {
                plain.Append('\n');
                i++;
            }
            else if (tagEnd > 0 && TryApply(text[(i + 1)..tagEnd])) i = tagEnd;
            else plain.Append(text[i]);
        }
        runs[^1] = runs[^1] with { End = plain.Length };
        return (plain.ToString(), runs);

        // Begins a run in the style that the tag says. Returns false for an unknown tag.
        bool TryApply(string tag)
        {
            var before = current;
            var name = tag.Split('=')[0];
            var value = tag.Length > name.Length ? tag[(name.Length + 1)..].Trim('"') : "";
            var isEnd = open.Count > 0 && tag == "/" + open.Peek().Name;
            if (isEnd) current = open.Pop().Before;
            else if (tag == "b") current = current with { Bold = true };
            else if (name == "color" && TryParseColor(value, out var color)) current = current with { Color = color };
            else if (name == "size" && TryParseSize(value, out var size)) current = current with { Size = size };
            else return false;
            if (!isEnd) open.Push((name, before));

            current = current with { Start = plain.Length };
            runs[^1] = runs[^1] with { End = current.Start };
            var isFirstTagHere = runs[^1].End > runs[^1].Start;
            if (isFirstTagHere) runs.Add(current); else runs[^1] = current;
            return true;
        }
    }

    static bool TryParseSize(string value, out float size) =>
        float.TryParse(value, CultureInfo.InvariantCulture, out size) && size is > 0 and < 1000;

    /// <summary>Reads #RRGGBB, or #RRGGBBAA, whose opacity the drawing library expects at the front.</summary>
    static bool TryParseColor(string value, out SKColor color)
    {
        var hasOpacity = value.Length == 9;
        return SKColor.TryParse(hasOpacity ? $"#{value[7..]}{value[1..7]}" : value, out color);
    }
}
