namespace Game;

/// <summary>A terminal that types lines of code, the newest at the bottom. It shows that a machine is at work.</summary>
sealed class CodeRun : Component
{
    const float DefaultSize = Theme.Small;

    public const float RowHeight = 26;

    readonly SceneObject lines = Column(0);
    readonly TextStyle style;
    readonly int maxLines;
    int nextIndex = RandomSource.Shared.Next(Listing.Length + 1);       // of the line of code to type next

    /// <param name="maxLines">When there are more, the oldest line is removed.</param>
    internal CodeRun(SKColor color, int maxLines, float size = DefaultSize)
    {
        this.maxLines = maxLines;
        style = new() { Size = size, Color = color, Font = "mono", Rich = false, Wrap = false, Align = TextAlign.Left };
        Object.ClipChildren();
        this.WithChildren(lines.AlongBottom(height: 0));        // the column grows upwards with each line
    }

    /// <summary>All lines of code from linux.txt; empty if the file is missing.</summary>
    internal static string[] Listing => field ??= ReadListing();

    static string[] ReadListing()
    {
        var file = Path.Combine(Resources.Root, "linux.txt");
        return File.Exists(file) ? File.ReadAllLines(file) : [];
    }

    /// <summary>Types a new line at the bottom.</summary>
    /// <param name="words">Code, or the text key of a message to the player.</param>
    /// <param name="time">Seconds that the typing takes.</param>
    internal Text Add(string words, float time, float? size = null, SKColor? color = null)
    {
        RemoveOldest();
        var lineStyle = style with { Size = size ?? style.Size, Color = color ?? style.Color };
        var isKey = words.StartsWith('^');
        var line = isKey ? MakeMessage(words, lineStyle) : new Text { Style = lineStyle, Content = words };
        lines.Add(line.At(0, 0, 0, LineHeight(lineStyle.Size)));
        line.Type(time);
        return line;
    }

    /// <summary>Makes a line that is translated, and that wraps if it is too long for the terminal.</summary>
    static Text MakeMessage(string key, TextStyle lineStyle)
    {
        var message = new Text { Style = lineStyle with { Wrap = true }, Fit = Fit.Height };
        message.SetText(key);
        return message;
    }

    /// <summary>Returns the height of a line. It has a minimum, because small screens enlarge small text.</summary>
    static float LineHeight(float textSize)
    {
        var usualHeight = RowHeight * textSize / DefaultSize;
        const float lineSpacing = 1.15f;
        var minHeight = lineSpacing * TextLayout.MinMonoSize;
        return MathF.Max(usualHeight, minHeight);
    }

    /// <summary>Removes the oldest line if there is no room for another.</summary>
    void RemoveOldest()
    {
        var shownLines = lines.Children.Where(line => line.Alive);      // destroyed ones stay until the end of the step
        if (shownLines.Count() >= maxLines) shownLines.First().Destroy();
    }

    internal void Clear() => lines.DestroyChildren();

    /// <summary>True if the line fits the width of the terminal.</summary>
    internal bool Fits(string line) => TextLayout.MeasureWidth("0", style) * line.Length <= Object.Width;

    /// <summary>Types one line of code after the other, endlessly or up to a count.</summary>
    internal Routine TypeListing(float secondsPerLine, int count = int.MaxValue)
    {
        const int longestBracket = 3;       // such as "});", a line that looks empty
        var code = Listing.Where(line => line.Trim().Length > longestBracket && Fits(line)).ToArray();
        if (code is []) yield break;
        for (var typed = 0; typed < count; typed++)
        {
            Add(code[nextIndex % code.Length], secondsPerLine);
            nextIndex++;
            yield return secondsPerLine;
        }
    }
}
