using Engine;
using SkiaSharp;

namespace Game;

/// <summary>A terminal that types lines of code, the newest at the bottom. It shows that a machine is at work.</summary>
sealed class CodeRun : Component
{
    const float DefaultSize = Theme.Small;

    public const float RowHeight = 26;

    readonly SceneObject lines = Column(0);
    readonly TextStyle style;
    readonly int maxLines;
    int nextIndex = RandomSource.Shared.Next(Listing.Length + 1);

    /// <param name="maxLines">When there are more, the oldest line is removed.</param>
    internal CodeRun(SKColor color, int maxLines, float size = DefaultSize)
    {
        this.maxLines = maxLines;
        style = new() { Size = size, Color = color, Font = "mono", Rich = false, Wrap = false, Align = TextAlign.Left };
        // The lines are anchored to the bottom and grow upwards.
        lines.AnchorMin = default;
        lines.AnchorMax = new(1, 0);
        lines.Pivot = default;
        lines.SizeDelta = default;
        Object.ClipChildren();
        this.WithChildren(lines);
    }

    /// <summary>All lines of code from linux.txt; empty if the file is missing.</summary>
    internal static string[] Listing => field ??= ReadListing();

    static string[] ReadListing()
    {
        var file = Path.Combine(Resources.Root, "linux.txt");
        return File.Exists(file) ? File.ReadAllLines(file) : [];
    }

    internal Text Add(string words, float time, float? size = null, SKColor? color = null)
    {
        RemoveOldest();
        var lineStyle = style with { Size = size ?? style.Size, Color = color ?? style.Color };
        var isMessage = words.StartsWith('^');      // a key: a message to the player, which is translated and wraps
        var line = new Text { Style = lineStyle with { Wrap = isMessage } };
        if (isMessage)
        {
            line.Fit = Fit.Height;
            line.Object.With(new I18NText());
            line.SetText(words);
        }
        else line.Content = words;
        // Small screens enlarge the text.
        var lineHeight = MathF.Max(RowHeight * lineStyle.Size / DefaultSize, 1.15f * TextLayout.MinMonoSize);
        lines.Add(line.At(0, 0, 0, lineHeight));
        line.Type(time);
        return line;
    }

    /// <summary>Removes the oldest line if there is no room for another.</summary>
    void RemoveOldest()
    {
        // Without the lines of a cleared screen that aren't removed yet.
        var shownLines = lines.Children.Where(line => line.Alive);
        if (shownLines.Count() >= maxLines) shownLines.First().Destroy();
    }

    internal void Clear() => lines.DestroyChildren();

    /// <summary>True if the line fits the width of the terminal.</summary>
    internal bool Fits(string line) => TextLayout.MeasureWidth("0", style) * line.Length <= Object.Width;

    /// <summary>Types one line of the listing after the other, endlessly or up to a count.</summary>
    internal Routine TypeListing(float pace, int count = int.MaxValue)
    {
        // Without empty lines and lone brackets.
        var code = Listing.Where(line => line.Trim().Length > 3 && Fits(line)).ToArray();
        if (code is []) yield break;
        for (var typed = 0; typed < count; typed++)
        {
            Add(code[nextIndex % code.Length], pace);
            nextIndex++;
            yield return pace;
        }
    }
}
