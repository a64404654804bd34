using System.Globalization;
using System.Text;
using SkiaSharp;

namespace Engine;

/// <summary>Characters that look alike, from Start up to End. A null colour is that of the text's style.</summary>
sealed record StyleRun(int Start, int End, float Size, bool Bold, SKColor? Color);

/// <summary>Separates a text from its markup. Unknown tags remain part of the text.</summary>
static class Markup
{
    /// <summary>Returns the text without its tags, and the runs of characters that look alike.</summary>
    public static (string Plain, List<StyleRun> Runs) Parse(string text, TextStyle style)
    {
        var current = new StyleRun(Start: 0, End: text.Length, style.Size, style.Bold, Color: null);
        var hasMarkup = style.Rich && text.AsSpan().IndexOfAny('<', '\\') >= 0;
        if (!hasMarkup) return (text, [current]);

        var plain = new StringBuilder(text.Length);
        var runs = new List<StyleRun>();
        var open = new Stack<(string EndTag, StyleRun Before)>();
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
        runs.Add(current with { End = plain.Length });
        return (plain.ToString(), runs);

        // Begins a run in the style of the tag; an end tag returns to the style before. Returns false for an unknown tag.
        bool TryApply(string tag)
        {
            var next = StyleWithin(tag, current);
            var isEnd = open.Count > 0 && tag == open.Peek().EndTag;
            if (next is not null) open.Push(("/" + tag.Split('=')[0], current));
            else if (isEnd) next = open.Pop().Before;
            else return false;

            var isRunEmpty = plain.Length == current.Start;     // several tags stand here
            if (!isRunEmpty) runs.Add(current with { End = plain.Length });
            current = next with { Start = plain.Length };
            return true;
        }
    }

    /// <summary>Returns the style inside of an opening tag, such as "b" or "size=30"; null if the tag is unknown.</summary>
    static StyleRun? StyleWithin(string tag, StyleRun outer)
    {
        if (tag == "b") return outer with { Bold = true };
        if (tag.Split('=', 2) is not [var name, var quoted]) return null;
        var value = quoted.Trim('"');
        if (name == "color" && TryParseColor(value, out var color)) return outer with { Color = color };
        if (name == "size" && TryParseSize(value, out var size)) return outer with { Size = size };
        return null;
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
