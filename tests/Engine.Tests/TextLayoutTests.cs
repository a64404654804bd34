using Engine;
using SkiaSharp;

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
        var box = new SKRect(20, 10, 440, 400);
        var plain = new TextLayout(text, style, box.Width);
        var coloured = new TextLayout(text.Replace(phrase, $"<color=#FF0000>{phrase}</color>"), style, box.Width);
        Assert.Equal(text, coloured.Plain);

        var marks = plain.RectsOf(text.IndexOf(phrase, StringComparison.Ordinal), phrase.Length, box).ToList();
        Assert.Equal(lines, marks.Count);

        using var picture = Picture(coloured, box);
        foreach (var mark in marks)
        {
            var ink = RedInk(picture, mark.Top, mark.Bottom);
            Assert.InRange(ink.Left, mark.Left - 1, mark.Left + style.Size * 0.6f);
            Assert.InRange(ink.Right, mark.Right - style.Size * 0.7f, mark.Right + 1);
            Assert.InRange(ink.Top, mark.Top, mark.Bottom);
            Assert.InRange(ink.Bottom, mark.Top, mark.Bottom);
        }
    }

    static SKBitmap Picture(TextLayout layout, SKRect box, int visible = int.MaxValue)
    {
        var bitmap = new SKBitmap((int)box.Right + 40, (int)box.Bottom + 20);
        using var canvas = new SKCanvas(bitmap);
        canvas.Clear(SKColors.White);
        layout.Draw(canvas, box, visible);
        canvas.Flush();
        if (Environment.GetEnvironmentVariable("TEXT_PICTURES") is { } folder)
            File.WriteAllBytes(Path.Combine(folder, $"{layout.Plain.GetHashCode():X}.png"), bitmap.Encode(SKEncodedImageFormat.Png, 100).ToArray());
        return bitmap;
    }

    static SKRect RedInk(SKBitmap picture, float top, float bottom)
    {
        var ink = SKRect.Empty;
        for (var y = (int)top; y < bottom; y++)
            for (var x = 0; x < picture.Width; x++)
            {
                var pixel = picture.GetPixel(x, y);
                if (pixel.Red - pixel.Green < 60) continue;
                var dot = new SKRect(x, y, x + 1, y + 1);
                ink = ink.IsEmpty ? dot : SKRect.Union(ink, dot);
            }
        return ink;
    }
}
