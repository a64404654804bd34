/*
 * Checks how TextLayout breaks, measures, tags, anchors and draws text. Many tests compare Plain,
 * Lines, Width or RectsOf with expected values; others paint the layout with Picture and search
 * the bitmap with RedInk, so that the computed rectangles are held against real ink. Positions
 * count characters in Plain, which is the text after known tags are taken out. The shared style is
 * varied by copying it, so no test changes it for another.
 */
using SkiaSharp;

namespace Engine.Tests;

public class TextLayoutTests
{
    static readonly TextStyle style = new() { Size = 28, Color = SKColors.Black };

    const string english = "Everyone on the island knew the keeper. “It’s only a lamp,” she said, and nobody asked who had left it burning above the harbour that night.";
    const string simplified = "岛上的人都认识守灯人。“不过是一盏灯，”她说，于是那一夜没有人问，是谁让它一直亮在港口上面……只有Van记得约翰·李的船。";
    const string traditional = "島上的人都認識守燈人。「不過是一盞燈，」她說，於是那一夜沒有人問，是誰讓它一直亮在港口上面——只有Van記得。";

    [Theory]
    [InlineData(english, "a lamp", 1)]
    [InlineData(english, "nobody asked who had left it burning", 2)]
    [InlineData(simplified, "守灯人", 1)]
    [InlineData(simplified, "没有人问，是谁让它一直亮在港口上面", 3)]
    [InlineData(traditional, "認識守燈人", 1)]
    [InlineData(traditional, "一直亮在港口上面——只有Van記得", 2)]
    public void A_mark_covers_exactly_the_ink_of_its_phrase(string text, string phrase, int lines)
    {
        // The numbers are edges, not sizes: the text gets a width of 420.
        var box = new SKRect(20, 10, 440, 400);
        var plain = new TextLayout(text, style, box.Width);
        // The tag must not move a line break, because the marks come from the plain layout and the
        // ink from this one.
        var coloured = new TextLayout(text.Replace(phrase, $"<color=#FF0000>{phrase}</color>"), style, box.Width);
        Assert.Equal(text, coloured.Plain);

        var marks = plain.RectsOf(text.IndexOf(phrase, StringComparison.Ordinal), phrase.Length, box).ToList();
        // RectsOf gives one rectangle for each line that the phrase touches.
        Assert.Equal(lines, marks.Count);

        using var picture = Picture(coloured, box);
        foreach (var mark in marks)
        {
            // Only the rows of this mark are searched, as the phrase may have red ink on other
            // lines too.
            var ink = RedInk(picture, mark.Top, mark.Bottom);
            // Ink may start up to 16.8 pixels inside the mark, since a glyph needn't fill its
            // cell; outside it, only one pixel is allowed for soft edges.
            Assert.InRange(ink.Left, mark.Left - 1, mark.Left + style.Size * 0.6f);
            Assert.InRange(ink.Right, mark.Right - style.Size * 0.7f, mark.Right + 1);
            Assert.InRange(ink.Top, mark.Top, mark.Bottom);
            Assert.InRange(ink.Bottom, mark.Top, mark.Bottom);
        }
    }

    // A line holds 10 Chinese characters or 16 letters; | stands for the line ends that are expected.
    [Theory]
    [InlineData("one two three four five", "one two three |four five")]
    [InlineData("a incomprehensibilities b", "a |incomprehensibil|ities b")]
    [InlineData("left-handed lamplighters", "left-handed |lamplighters")]
    [InlineData("lamp\nlight\\non", "lamp\n|light\n|on")]
    [InlineData("lamp\n", "lamp\n|")]
    [InlineData("一二三四五六七八九十一二", "一二三四五六七八九十|一二")]
    [InlineData("一二三四五六七八九十。二", "一二三四五六七八九|十。二")]
    [InlineData("一二三四五六七八九（一二）", "一二三四五六七八九|（一二）")]
    [InlineData("一二三四五六七八九——十", "一二三四五六七八九|——十")]
    [InlineData("一二三四五六七八九谢谢", "一二三四五六七八九|谢谢")]
    [InlineData("一二三四五六七八，九十一二", "一二三四五六七八，|九十一二")]
    [InlineData("一二三四五六住在德里奥德。", "一二三四五六住在|德里奥德。")]
    [InlineData("一二三四五六七没有散。", "一二三四五六七|没有散。")]
    [InlineData("一二三四五六七八告訴我。", "一二三四五六七八|告訴我。")]
    [InlineData("一二三四五六七Vididu八", "一二三四五六七|Vididu八")]
    [InlineData("一二三\u00A0四五六\u00A0七八九十一", "一二三\u00A0四五六\u00A0七八|九十一")]
    [InlineData("\u3000\u3000一二三四五六七八九", "\u3000\u3000一二三四五六七|八九")]
    [InlineData("一二三四五六七八九十一。\n二", "一二三四五六七八九|十一。\n|二")]
    [InlineData("", "")]
    public void Lines_end_where_a_reader_expects_it(string text, string expected)
    {
        // Registers a name that must not be split. In the example with 住在 eight characters come
        // before it, so two of its four would still fit, yet the whole name moves down.
        TextLayout.KeepWhole(["德里奥德"]);
        // At size 10, ten full-width characters fill the width of 100 exactly.
        var layout = new TextLayout(text, style with { Font = "mono", Size = 10 }, 100);
        // A line's range includes the spaces and the newline that end it, so the joined pieces
        // give back all of Plain. A backslash followed by n breaks a line too, and a newline at
        // the end leaves an empty last line.
        Assert.Equal(expected, string.Join("|", layout.Lines.Select(line => layout.Plain.Substring(line.Start, line.Length))));
        Assert.All(layout.Lines, line => Assert.InRange(line.Width, 0, 100.1f));
    }

    [Fact]
    public void A_paragraph_does_not_end_with_a_short_word_alone()
    {
        // The width of 200 has room for 32 letters. "The keeper said it was only the" takes 31, so
        // plain filling would leave "lamp." alone; "the" has to move down with it.
        var layout = new TextLayout("The keeper said it was only the lamp.", style with { Font = "mono", Size = 10 }, 200);
        Assert.Equal("the lamp.", layout.Plain[layout.Lines[^1].Start..]);
    }

    [Theory]
    [InlineData("<color=#FF0000>a<size=30>b</size></color><b>c</b>", "abc")]
    [InlineData("a <name> <i>b</i> 1 < 2 > 0 </b>", "a <name> <i>b</i> 1 < 2 > 0 </b>")]
    [InlineData("<color=red>a</color>", "<color=red>a</color>")]
    [InlineData("open <b>end", "open end")]
    public void Known_tags_are_obeyed_and_others_are_text(string text, string plain)
    {
        // A tag counts only if it is known and well formed: a colour by name, an unknown tag or a
        // closing tag without its opening stays as text, while an opening tag that is never closed
        // still disappears.
        Assert.Equal(plain, new TextLayout(text, style).Plain);
        Assert.Equal(text, new TextLayout(text, style with { Rich = false }).Plain);
    }

    [Fact]
    public void A_players_name_is_never_markup()
    {
        // In a verbatim string this is a backslash and an n, which a layout would otherwise take
        // for a line break.
        const string name = @"<b>x</b>\n<size=90>";
        var layout = new TextLayout($"<b>{TextLayout.EscapeMarkup(name)}</b>", style);
        // Escaping leaves word joiners (U+2060) in Plain, so they are taken out before comparing.
        Assert.Equal(name, layout.Plain.Replace("\u2060", ""));
        // The joiners must add no width, and the bold tags around the name must still work.
        Assert.Equal(TextLayout.MeasureWidth(name, style with { Bold = true }), layout.Width, 0.01f);
    }

    [Fact]
    public void A_line_of_small_letters_is_as_high_as_the_others_where_that_is_wanted()
    {
        float Height(string text, bool even) => new TextLayout(text, style with { EvenLines = even }).Height;
        Assert.Equal(Height("high", false), Height("<size=5>small</size>", true));
        Assert.NotEqual(Height("high", false), Height("<size=5>small</size>", false));
    }

    [Fact]
    public void A_line_is_as_wide_as_its_characters()
    {
        // The last two samples hold kerned pairs, unusual spaces, an emoji made of two chars, and
        // half an emoji on its own.
        foreach (var text in new[] { english, simplified, traditional, "AVAVA To 11:11 \u00A0 \u3000", "lamp 💡 \uD83D ؆" })
        {
            var layout = new TextLayout(text, style);
            Assert.Equal(TextLayout.MeasureWidth(text, style), layout.Width, 0.01f);
            // No width was given, so even the long texts stay on one line and Single holds.
            Assert.Equal(layout.Width, layout.RectsOf(0, text.Length, default).Single().Width, 0.01f);
        }
        Assert.Equal(28, TextLayout.MeasureWidth('\u3000', style), 0.01f);
        Assert.Equal(TextLayout.MeasureWidth(' ', style), TextLayout.MeasureWidth('\u00A0', style), 0.01f);
    }

    [Fact]
    public void Chinese_marks_in_a_row_leave_no_hole()
    {
        // Measured in multiples of the font size, so a full-width character counts as 1.
        float Wide(string text) => TextLayout.MeasureWidth(text, style) / style.Size;
        // Six characters would take 6; the closing quote and the full stop together give up half a
        // character.
        Assert.Equal(5.5f, Wide("说“可信”。"), 0.01f);
        Assert.Equal(5.5f, Wide("说：“可信”"), 0.01f);
        // Five characters take 5: this pair of marks isn't drawn together.
        Assert.Equal(5, Wide("真的？！好"), 0.01f);
    }

    [Fact]
    public void Typed_text_appears_in_its_final_place()
    {
        var box = new SKRect(20, 10, 440, 400);
        var text = english.Replace("nobody", "<color=#FF0000>nobody</color>");
        // Centred, because a line's start then depends on its full width; centring only the
        // visible part would shift the ink.
        var layout = new TextLayout(text, style with { Align = TextAlign.Center }, box.Width);
        // Stops inside the red word, so only its "no" is painted.
        var until = layout.Plain.IndexOf("body", StringComparison.Ordinal);
        using var half = Picture(layout, box, until);
        using var whole = Picture(layout, box);

        var shown = layout.RectsOf(0, until, box).Last();
        var ink = RedInk(half, 0, half.Height);
        Assert.InRange(ink.Right, shown.Right - 5, shown.Right + 1);
        Assert.Equal(RedInk(whole, 0, whole.Height).Left, ink.Left);
    }

    [Fact]
    public void Each_anchor_puts_the_text_into_its_corner()
    {
        var box = new SKRect(100, 200, 500, 400);
        foreach (var align in Enum.GetValues<TextAlign>())
        {
            var mark = new TextLayout("lamp", style with { Align = align }).RectsOf(0, 4, box).Single();
            var (left, right, top, bottom) = (mark.Left - box.Left, box.Right - mark.Right, mark.Top - box.Top, box.Bottom - mark.Bottom);
            // A side without a gap names the anchor and equal gaps give nothing; the question mark
            // matches no name, so any other place fails.
            var across = left < 0.01f ? "Left" : right < 0.01f ? "Right" : Math.Abs(left - right) < 0.01f ? "" : "?";
            var down = top < 0.01f ? "Top" : bottom < 0.01f ? "Bottom" : Math.Abs(top - bottom) < 0.01f ? "" : "?";
            // A mark at the left edge with equal gaps above and below gives "Left"; if both parts
            // are empty, it is "Center".
            Assert.Equal(align.ToString(), down + across is { Length: > 0 } corner ? corner : "Center");
        }
    }

    [Fact]
    public void A_tinted_phrase_changes_its_colour_and_nothing_else()
    {
        // The tint starts at character 4 and is 3 long, which is "two".
        var layout = new TextLayout("one two three", new TextStyle { Color = SKColors.White }, 500) { Tints = [new(4, 3, SKColors.Red)] };
        var box = new SKRect(0, 0, 500, 40);
        using var surface = SKSurface.Create(new SKImageInfo(500, 40));
        layout.Draw(surface.Canvas, box);
        using var pixels = SKBitmap.FromImage(surface.Snapshot());
        bool Has(int start, int length, Func<SKColor, bool> what) => layout.RectsOf(start, length, box)
            .Any(r => Enumerable.Range((int)r.Left, (int)r.Width).Any(x => Enumerable.Range(0, 40).Any(y => what(pixels.GetPixel(x, y)))));
        static bool Red(SKColor c) => c.Red > 120 && c.Blue < 60;
        // Blue alone is enough to tell: red ink has hardly any, and the untouched surface is 0.
        static bool White(SKColor c) => c.Blue > 200;
        Assert.True(Has(4, 3, Red));
        Assert.False(Has(4, 3, White));
        Assert.True(Has(0, 3, White));
    }

    [Fact]
    public void Drawing_again_allocates_nothing()
    {
        var layout = new TextLayout(english, style, 400);
        using var surface = SKSurface.Create(new SKImageInfo(500, 400));
        var canvas = surface.Canvas;
        // The first draw may allocate, so it happens before the count is taken.
        layout.Draw(canvas, new SKRect(0, 0, 400, 400));
        var before = GC.GetAllocatedBytesForCurrentThread();
        // Place and alpha change each time, so moving or fading text must be free of allocations
        // as well.
        for (var i = 0; i < 10; i++) layout.Draw(canvas, new SKRect(i, 0, 400, 400), alpha: i / 10f);
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }

    [Fact]
    public void A_shortened_text_does_not_end_with_half_an_emoji()
    {
        // Steps of 5 let the cut fall at many places, among them the row of emoji.
        for (var width = 20; width < 400; width += 5)
        {
            var text = new Text("lamp 💡💡💡💡 lamp") { Ellipsis = true, Style = style };
            text.Object.Width = width;
            var rest = text.Layout.Plain.TrimEnd('…');
            // An emoji is a high surrogate followed by a low one, so a high one at the end means
            // that a pair was cut. Nothing may be left at all at a narrow width.
            Assert.False(rest != "" && char.IsHighSurrogate(rest[^1]), $"at a width of {width}");
        }
    }

    static SKBitmap Picture(TextLayout layout, SKRect box, int visible = int.MaxValue)
    {
        // The bitmap starts at (0, 0) and reaches past the box, so box coordinates are also pixel
        // coordinates and ink that spills over can be seen. The caller disposes it.
        var bitmap = new SKBitmap((int)box.Right + 40, (int)box.Bottom + 20);
        using var canvas = new SKCanvas(bitmap);
        canvas.Clear(SKColors.White);
        layout.Draw(canvas, box, visible);
        canvas.Flush();
        return bitmap;
    }

    static SKRect RedInk(SKBitmap picture, float top, float bottom)
    {
        var ink = SKRect.Empty;
        for (var y = (int)top; y < bottom; y++)
            for (var x = 0; x < picture.Width; x++)
            {
                var pixel = picture.GetPixel(x, y);
                // Black, white and grey have equal red and green and drop out; pure red on white
                // gives 255, and a half-covered edge about 127.
                if (pixel.Red - pixel.Green < 60) continue;
                var dot = new SKRect(x, y, x + 1, y + 1);
                // The first dot is taken alone, because a union with the empty rectangle would
                // stretch the result to (0, 0).
                ink = ink.IsEmpty ? dot : SKRect.Union(ink, dot);
            }
        return ink;
    }
}
