using Engine;
using SkiaSharp;

namespace Game;

/// <summary>A terminal that types lines of code, the newest at the bottom. It shows that a machine is at work.</summary>
sealed class CodeRun : Component
{
    const float DefaultSize = Theme.Small;

    public const float RowHeight = 26;

    SceneObject lines = null!;
    SKColor color;
    float size = DefaultSize;
    int maxLines, nextIndex = RandomSource.Shared.Next(Listing.Length + 1);

    static readonly TextStyle style = new() { Size = DefaultSize, Font = "mono", Rich = false, Wrap = false, Align = TextAlign.Left };

    /// <summary>All lines of code from linux.txt; empty if the file is missing.</summary>
    internal static string[] Listing => field ??= ReadListing();

    static string[] ReadListing()
    {
        var file = Path.Combine(Resources.Root, "linux.txt");
        return File.Exists(file) ? File.ReadAllLines(file) : [];
    }

    /// <param name="maxLines">When there are more, the oldest line is removed.</param>
    internal static CodeRun Make(SKColor color, int maxLines, float size = DefaultSize)
    {
        var run = new CodeRun { lines = Column(0), color = color, maxLines = maxLines, size = size };
        // The lines are anchored to the bottom and grow upwards.
        run.lines.AnchorMin = default;
        run.lines.AnchorMax = new(1, 0);
        run.lines.Pivot = default;
        run.lines.SizeDelta = default;
        run.Object.ClipRadius = 0;
        return run.WithChildren(run.lines);
    }

    internal Text Add(string words, float time, float? size = null, SKColor? color = null)
    {
        var textSize = size ?? this.size;
        // Skips lines of a cleared screen that aren't removed yet.
        var shownLines = lines.Children.Where(line => line.Alive);
        if (shownLines.Count() >= maxLines) shownLines.First().Destroy();
        var line = new Text { Style = style with { Size = textSize, Color = color ?? this.color } };
        if (words.StartsWith('^'))
        {
            // A key is a message to the player: it is translated and wraps.
            (line.Style, line.Fit) = (line.Style with { Wrap = true }, Fit.Height);
            line.Object.With(new I18NText());
            line.SetText(words);
        }
        else line.Content = words;
        // Small screens enlarge the text.
        var lineHeight = MathF.Max(RowHeight * textSize / DefaultSize, 1.15f * TextLayout.MinMonoSize);
        lines.Add(line.At(0, 0, 0, lineHeight));
        line.Type(time);
        return line;
    }

    internal void Clear() => lines.DestroyChildren();

    /// <summary>True if the line fits the width of the terminal.</summary>
    internal bool Fits(string line) => TextLayout.MeasureWidth("0", style with { Size = size }) * line.Length <= Object.Width;

    /// <summary>Types one line of the listing after the other, endlessly or up to a count.</summary>
    internal Routine TypeListing(float pace, int count = int.MaxValue)
    {
        // Without empty lines and lone brackets.
        var code = Listing.Where(line => line.Trim().Length > 3 && Fits(line)).ToArray();
        if (code is []) yield break;
        for (var typed = 0; typed < count; typed++)
        {
            Add(code[nextIndex++ % code.Length], pace);
            yield return pace;
        }
    }
}
