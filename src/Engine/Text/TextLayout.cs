using SkiaSharp;

namespace Engine;

/// <summary>
/// A text broken into lines, for drawing, measuring and marking alike. A line is exactly as
/// wide as the sum of its characters, so that the mark of a phrase lies exactly under it.
/// </summary>
public sealed class TextLayout
{
    // The height of a line above and below the baseline, relative to the text
    // size. Capitals and Chinese characters are vertically centred in it.
    const float ascent = 1.08f, descent = 0.32f;

    readonly TextStyle style;
    readonly List<StyleRun> styleRuns;
    readonly Character[] characters;
    readonly float maxLineWidth;
    readonly float overhang;
    readonly List<TextLine> lines = [];
    readonly List<(SKTextBlob Blob, SKColor? Color)> blobs = [];        // the visible glyphs, ready to be drawn
    int? charactersInBlobs;     // null if the blobs have to be built again
    IReadOnlyList<Tint> tints = [];

    /// <summary>Parts of the text in another colour than style and markup say. They don't change the layout.</summary>
    public IReadOnlyList<Tint> Tints { get => tints; set { tints = value; charactersInBlobs = null; } }

    public string Plain { get; }
    public IReadOnlyList<TextLine> Lines => lines;
    public float Width { get; }
    public float Height { get; }

    /// <summary>The minimum text size, so that a small window stays legible. Applies to texts laid out afterwards.</summary>
    public static float MinSize { get; set; }

    /// <summary>The minimum size of monospaced text: tables of it have less room to grow.</summary>
    public static float MinMonoSize { get; set; }

    internal static float MinSizeFor(TextStyle style) => style.Font == "mono" ? MinMonoSize : MinSize;

    public TextLayout(string text, TextStyle style, float maxWidth = float.PositiveInfinity)
    {
        this.style = style;
        (Plain, styleRuns) = Markup.Parse(text, style);
        EnlargeSmallText();
        overhang = styleRuns.Max(run => run.Size) / 2;      // glyphs reach at most so far beyond their lines
        characters = FindCharacters();
        maxLineWidth = style.Wrap ? maxWidth : float.PositiveInfinity;
        BreakIntoLines();
        Width = lines.Max(line => line.Width);
        Height = lines[^1].Bottom;
        for (var i = 0; i < lines.Count; i++)
            lines[i] = lines[i] with { X = AlignX * (Width - lines[i].Width) };
    }

    void EnlargeSmallText()
    {
        var minSize = MinSizeFor(style);
        for (var i = 0; i < styleRuns.Count; i++)
            if (styleRuns[i].Size < minSize) styleRuns[i] = styleRuns[i] with { Size = minSize };
    }

    /// <summary>Finds the glyph of each character of the text.</summary>
    Character[] FindCharacters()
    {
        var found = new Character[Plain.Length];
        foreach (var run in styleRuns)
        {
            var typefaces = Typefaces.For(style.Font, run.Bold);
            for (var i = run.Start; i < run.End; i++) found[i] = new(GlyphAt(Plain, i, typefaces), run);
        }
        return found;
    }

    void BreakIntoLines()
    {
        var start = 0;
        do
        {
            var end = AvoidOrphan(start, FindLineEnd(start));
            AddLine(start, end);
            start = end;
        }
        while (start < Plain.Length);
        if (Plain.EndsWith('\n')) AddLine(start, start);       // the empty line behind it
    }

    /// <summary>Uses the forms of Taiwan for Chinese characters and marks. Applies to texts laid out afterwards.</summary>
    public static bool Traditional { get => Typefaces.Traditional; set => Typefaces.Traditional = value; }

    /// <summary>Forbids line breaks within these Chinese words, such as places. Applies to texts laid out afterwards.</summary>
    public static void KeepWhole(IEnumerable<string> words)
    {
        foreach (var word in words) LineBreaks.UnbreakablePairs.UnionWith(word.Zip(word.Skip(1)));
    }

    /// <summary>True if the game's own typefaces have every character of the text.</summary>
    public static bool CanShow(string text) => text.EnumerateRunes().All(rune => Typefaces.For("", false).Has(rune.Value));

    /// <summary>Escapes a text for use within markup: an invisible joiner breaks up whatever looks like a tag.</summary>
    public static string EscapeMarkup(string text) => text.Replace("<", "<\u2060").Replace("\\", "\\\u2060");

    /// <summary>The width of a text on one line. Markup isn't parsed.</summary>
    public static float MeasureWidth(string text, TextStyle style)
    {
        var typefaces = Typefaces.For(style.Font, style.Bold);
        var sum = 0f;
        for (var i = 0; i < text.Length; i++) sum += GlyphAt(text, i, typefaces).Advance;
        return sum * Math.Max(style.Size, MinSizeFor(style));
    }

    /// <summary>The width of the longest word, or of another part that can't be broken.</summary>
    public static float MinWidth(string text, TextStyle style)
    {
        var start = 0;      // of the present word
        var widest = 0f;
        for (var i = 1; i <= text.Length; i++)
        {
            var endsWord = i == text.Length || LineBreaks.IsAllowed(text, i);
            if (!endsWord) continue;
            widest = Math.Max(widest, MeasureWidth(text[start..i].TrimEnd(), style));
            start = i;
        }
        return widest;
    }

    public static float MeasureWidth(char character, TextStyle style) =>
        Typefaces.For(style.Font, style.Bold)[character].Advance * Math.Max(style.Size, MinSizeFor(style));

    /// <param name="visible">How many characters are shown, for a text that is still being typed.</param>
    /// <param name="color">Replaces the colour of the style, for fades between colours.</param>
    public void Draw(SKCanvas canvas, SKRect box, int visible = int.MaxValue, float alpha = 1, SKColor? color = null)
    {
        visible = Math.Clamp(visible, 0, Plain.Length);
        if (visible != charactersInBlobs) BuildBlobs(visible);
        var corner = TopLeft(box);
        if (style.Shadow is { } shadow)
        {
            paint.Color = shadow.Fade(alpha);
            var shadowOffset = Math.Max(1, style.Size / 20);
            foreach (var part in blobs) canvas.DrawText(part.Blob, corner.X + shadowOffset, corner.Y + shadowOffset, paint);
        }
        foreach (var part in blobs)
        {
            var ink = part.Color ?? color ?? style.Color;
            paint.Color = ink.Fade(alpha);
            canvas.DrawText(part.Blob, corner.X, corner.Y, paint);
        }
    }

    static readonly SKPaint paint = new() { IsAntialias = true };

    /// <summary>
    /// Where a caret before this character is in the box; it has no width. Between two lines, it is at the start of the second.
    /// </summary>
    public SKRect CaretRect(int at, SKRect box)
    {
        at = Math.Clamp(at, 0, Plain.Length);
        var line = lines.FirstOrDefault(line => at < line.End, defaultValue: lines[^1]);
        return RectOnLine(line, start: at, end: at, box);
    }

    /// <summary>The rectangles that a phrase covers in the box, one for each line.</summary>
    public IEnumerable<SKRect> RectsOf(int start, int length, SKRect box)
    {
        start = Math.Clamp(start, 0, Plain.Length);
        var end = Math.Clamp(start + length, start, Plain.Length);
        foreach (var line in lines)
        {
            int partStart = Math.Max(start, line.Start), partEnd = Math.Min(end, line.End);
            if (partStart >= partEnd) continue;
            var rect = RectOnLine(line, partStart, partEnd, box);
            if (rect.Width > 0) yield return rect;      // otherwise only a line break, or spaces that hang over the edge
        }
    }

    /// <summary>The rectangle from one character of a line to another, as high as the line.</summary>
    SKRect RectOnLine(TextLine line, int start, int end, SKRect box)
    {
        var corner = TopLeft(box);
        var x = corner.X + line.X;
        var y = corner.Y + line.Y;
        return new SKRect(x + OffsetOnLine(line, start), y, x + OffsetOnLine(line, end), y + line.Height);
    }

    /// <summary>Where a character begins on its line; the end of the line for a space that hangs over the edge.</summary>
    float OffsetOnLine(TextLine line, int index) =>
        index >= line.End ? line.Width : Math.Min(WidthOf(line.Start, index), line.Width);

    /// <summary>The width of some characters on the same line.</summary>
    float WidthOf(int start, int end)
    {
        var width = 0f;
        for (var i = start; i < end; i++) width += characters[i].Advance;
        return width;
    }

    // 0 is left or top, 0.5 the middle, 1 right or bottom: TextAlign lists the nine places row by row.
    float AlignX => (int)style.Align % 3 / 2f;
    float AlignY => (int)style.Align / 3 / 2f;

    /// <summary>The bounds of everything drawn: glyphs may extend beyond their lines.</summary>
    public SKRect DrawBounds(SKRect box) => SKRect.Inflate(LineBounds(box), overhang, overhang);

    internal SKRect LineBounds(SKRect box) => SKRect.Create(TopLeft(box), new(Width, Height));

    SKPoint TopLeft(SKRect box) => new(box.Left + AlignX * (box.Width - Width), box.Top + AlignY * (box.Height - Height));

    /// <summary>Returns where a line ends: after a line break, or before the first word that doesn't fit.</summary>
    int FindLineEnd(int start)
    {
        var width = 0f;
        var lastBreak = start;
        for (var i = start; i < Plain.Length; i++)
        {
            if (Plain[i] == '\n') return i + 1;
            if (i > start && LineBreaks.IsAllowed(Plain, i)) lastBreak = i;
            width += characters[i].Advance;
            var fits = i == start || width <= maxLineWidth + 0.01f;         // every line has at least one character
            var isInvisible = characters[i].Glyph.Advance == 0 || LineBreaks.IsSpace(Plain[i]);
            if (fits || isInvisible) continue;      // a space may hang over the edge
            var hasBreak = lastBreak > start;
            return hasBreak ? lastBreak : i;        // a word that is wider than the line is cut
        }
        return Plain.Length;
    }

    /// <summary>
    /// Returns where to end a line: earlier than where it is full, if otherwise the paragraph's
    /// last line were a single Chinese character, or a short word below a long line.
    /// </summary>
    int AvoidOrphan(int start, int end)
    {
        var endsParagraph = end >= Plain.Length || Plain[end - 1] == '\n';
        if (endsParagraph || !IsOrphan(end, lineLength: end - start)) return end;

        // Searches backwards for the last word of this line, which can move down.
        for (var i = end - 1; i > start; i--)
        {
            var canBreak = LineBreaks.IsAllowed(Plain, i) && !LineBreaks.SplitsCommonWord(Plain, i);
            if (!canBreak) continue;
            var wouldMoveLatinWord = LineBreaks.IsChinese(Plain[end]) && !LineBreaks.IsChinese(Plain[i]);
            return wouldMoveLatinWord ? end : i;        // without a long Latin word, the Chinese line would end far too early
        }
        return end;
    }

    /// <summary>
    /// True if the rest of the paragraph is too short for a line of its own: a single
    /// Chinese character with its marks, or a short word if the line above is long.
    /// </summary>
    /// <param name="lineLength">Number of characters in the line above.</param>
    bool IsOrphan(int restStart, int lineLength)
    {
        const int shortWord = 6, longLine = 24;
        var restEnd = Plain.IndexOf('\n', restStart + 1);
        if (restEnd < 0) restEnd = Plain.Length;
        if (CanBreakWithin(restStart, restEnd)) return false;       // several words or characters

        var length = restEnd - restStart;
        var isLatinWord = !LineBreaks.IsChinese(Plain[restStart]);
        if (isLatinWord) return length <= shortWord && lineLength >= longLine;
        // Several Chinese characters that can't be separated are a name: that is long enough for a line.
        var isName = length > 1 && LineBreaks.IsHan(Plain[restStart + 1]);
        return !isName;
    }

    bool CanBreakWithin(int start, int end)
    {
        for (var i = start + 1; i < end; i++) if (LineBreaks.IsAllowed(Plain, i)) return true;
        return false;
    }

    /// <summary>Adds a line below the others, as high as its largest text.</summary>
    void AddLine(int start, int end)
    {
        var width = MeasureLine(start, end);
        var size = LargestSize(start, end);
        if (style.EvenLines) size = Math.Max(size, style.Size);
        var gap = (style.LineSpacing - 1) * size * (ascent + descent);
        var top = lines.Count == 0 ? 0 : lines[^1].Bottom + gap;
        var baseline = top + size * ascent;
        var height = size * (ascent + descent);
        lines.Add(new TextLine(start, end - start, X: 0, Y: top, baseline, width, height));
    }

    /// <summary>
    /// Returns the width of a line. Spaces at its end don't count if the text goes on in the next line: they
    /// would shift a centred one. At the end of a paragraph they count, but not beyond the maximum width.
    /// </summary>
    float MeasureLine(int start, int end)
    {
        var visibleEnd = end;
        while (visibleEnd > start && LineBreaks.IsSpace(Plain[visibleEnd - 1])) visibleEnd--;
        var visibleWidth = WidthOf(start, visibleEnd);
        var isWrapped = end < Plain.Length && Plain[end - 1] != '\n';
        if (isWrapped) return visibleWidth;
        return Math.Max(visibleWidth, Math.Min(WidthOf(start, end), maxLineWidth));
    }

    /// <summary>The size of the largest text on a line. An empty line has the size of the text before it.</summary>
    float LargestSize(int start, int end)
    {
        // Only the last line can be empty, so the text before it ends where the whole text ends.
        if (start == end) return styleRuns.Where(run => run.End == Plain.Length).Max(run => run.Size);
        return styleRuns.Where(run => run.Start < end && run.End > start).Max(run => run.Size);
    }

    /// <summary>Returns the glyph of a character. For some marks, its width depends on the characters beside it.</summary>
    static Glyph GlyphAt(string text, int i, Typefaces typefaces)
    {
        // An emoji, for example, consists of two characters: the first gets its glyph, and the second an empty one.
        if (char.IsSurrogatePair(text, i)) return typefaces[char.ConvertToUtf32(text, i)];
        if (i > 0 && char.IsSurrogatePair(text, i - 1)) return typefaces.EmptyGlyph;

        var c = text[i];
        var isUsedInBothLanguages = c is '‘' or '’' or '“' or '”' or '…' or '—' or '·';
        var isChineseMark = isUsedInBothLanguages && IsBesideChinese(text, i);
        var glyph = typefaces[c, preferChinese: isChineseMark];
        var isFullWidth = glyph.Advance >= 1;
        // Of two Chinese marks in a row, the first loses its empty right half, which would look like a space.
        var isHalved = isFullWidth && LineBreaks.LosesEmptyHalf(text, i);
        return isHalved ? glyph with { Advance = glyph.Advance / 2 } : glyph;
    }

    /// <summary>True if a mark is next to Chinese text: then it has to be as wide as a Chinese character.</summary>
    static bool IsBesideChinese(string text, int i)
    {
        int before = i - 1, after = i + 1;
        // A doubled mark, such as a dash, counts as one.
        while (before >= 0 && text[before] == text[i]) before--;
        while (after < text.Length && text[after] == text[i]) after++;
        var isAfterChinese = before >= 0 && LineBreaks.IsChinese(text[before]);
        var isBeforeChinese = after < text.Length && LineBreaks.IsChinese(text[after]);
        return isAfterChinese || isBeforeChinese;
    }

    SKColor? TintAt(int i)
    {
        foreach (var tint in tints) if (i >= tint.Start && i < tint.Start + tint.Length) return tint.Color;
        return null;
    }

    /// <summary>A character of the text, with the run that says its size and colour.</summary>
    readonly record struct Character(Glyph Glyph, StyleRun Run)
    {
        /// <summary>The width that it takes on its line.</summary>
        public float Advance => Glyph.Advance * Run.Size;
    }

    /// <summary>What glyphs need in common to be drawn together.</summary>
    readonly record struct GlyphStyle(SKColor? Color, SKTypeface Typeface, float Size);

    /// <summary>Puts the visible glyphs into blobs, one for each style.</summary>
    void BuildBlobs(int visible)
    {
        foreach (var part in blobs) part.Blob.Dispose();
        blobs.Clear();
        charactersInBlobs = visible;
        using var builder = new SKTextBlobBuilder();
        foreach (var (glyphStyle, glyphs) in CollectGlyphs(visible))
        {
            using var font = Typefaces.CreateFont(glyphStyle.Typeface, glyphStyle.Size);
            builder.AddPositionedRun(glyphs.Ids.ToArray(), font, glyphs.Points.ToArray());
            if (builder.Build() is { } blob) blobs.Add((blob, glyphStyle.Color));
        }
    }

    /// <summary>Returns the glyphs of the first characters, by style, with their places in the text.</summary>
    Dictionary<GlyphStyle, (List<ushort> Ids, List<SKPoint> Points)> CollectGlyphs(int visible)
    {
        var collected = new Dictionary<GlyphStyle, (List<ushort> Ids, List<SKPoint> Points)>();
        foreach (var line in lines)
        {
            var x = 0f;         // from the start of the line
            for (var i = line.Start; i < Math.Min(line.End, visible); i++)
            {
                var (glyph, run) = characters[i];
                var point = new SKPoint(line.X + x, line.Baseline);
                x += characters[i].Advance;
                if (glyph.IsEmpty) continue;
                var glyphStyle = new GlyphStyle(TintAt(i) ?? run.Color, glyph.Typeface, run.Size);
                if (!collected.TryGetValue(glyphStyle, out var glyphs))
                {
                    glyphs = ([], []);
                    collected.Add(glyphStyle, glyphs);
                }
                glyphs.Ids.Add(glyph.Id);
                glyphs.Points.Add(point);
            }
        }
        return collected;
    }
}
