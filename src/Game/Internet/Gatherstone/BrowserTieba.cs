using Data;
using Engine;
using SkiaSharp;
using static Game.Theme;

namespace Game;

/// <summary>The site of Gatherstone, a slow forum: every answer adds a stone to a pile.</summary>
public sealed class BrowserTieba : Component
{
    const float TextWidth = 660;

    static readonly Palette brand = new(Ground: new(0xFFE9E4D8), Sheet: new(0xFFF7F4EC), Line: new(0xFFC9C1AE), Ink: new(0xFF2F332E), Soft: new(0xFF676A5E), Accent: new(0xFF2F6B58));

    // The keys of the answers. With "_by" and "_time" they are those of author and time.
    static readonly string[] replyInfoList = ["^c5_stone1", "^c5_stone2", "^c5_stone3"];

    [Template("Browser/" + SiteName.Gatherstone)]
    static SceneObject Look()
    {
        var question = new SceneObject("question").With(new LayoutGroup { Spacing = 14 }).At(0, 0, TextWidth, 0).WithChildren(
            Paragraph("^livename42", 50, brand.Accent, font: "serif", spacing: 1.1f).Name("txt_title").At(0, 0, TextWidth, 0),
            Paragraph("^tieba_maryRS01", 28, brand.Ink, font: "serif", spacing: 1.45f).Name("txt_content").At(0, 0, TextWidth, 0),
            Group("by",
                OneLine("^readit_MaryRS01", Body, brand.Ink, bold: true).Name("txt_fatieren").Fill(right: 200),
                OneLine("2021-10", Body, brand.Soft, TextAlign.Right).Name("txt_date").Fill(left: 300)).At(0, 0, TextWidth, 34));
        var count = OneLine("", Small, brand.Soft);
        count.SetText("^stone_count", $"{replyInfoList.Length}");
        // Each answer is narrower than the one above, and every second one has another colour.
        static SceneObject Stone(string reply, int i)
        {
            var color = i % 2 == 0 ? brand.Sheet : new SKColor(0xFFDDD8CB);
            var width = TextWidth - i * 36;
            var innerWidth = width - 88;
            return Block(color, 52).Name("pinglun").Object.With(new LayoutGroup { Left = 44, Right = 44, Top = 26, Bottom = 28, Spacing = 6 }).At(0, 0, width, 0).WithChildren(
                Paragraph(reply, 24, brand.Ink).Name("pingluninfo").At(0, 0, innerWidth, 0),
                OneLine(reply + "_by", Small, brand.Accent, bold: true).Name("pingluntitle").At(0, 0, innerWidth, 28),
                OneLine(reply + "_time", Small, brand.Soft).Name("replyTime").At(0, 0, innerWidth, 28));
        }
        var talk = new SceneObject("content").With(new LayoutGroup { Spacing = 18 }).At(0, 0, TextWidth, 0).WithChildren([question,
            count.At(0, 0, TextWidth, 28), .. replyInfoList.Select(Stone)]);

        var side = Group("side",
            Picture("Browser/cairn").Fill(top: 100),
            Label("^stone_name", 38, brand.Ink, TextAlign.Center, wrap: false).Serif().AlongTop(top: 24, height: 52),
            Label("^stone_slogan", Small, brand.Soft, TextAlign.Center, wrap: false).AlongTop(top: 78, height: 28));
        return new SceneObject("gatherstone").With(new Panel { Color = brand.Ground }).With(new BrowserTieba())
            .WithChildren(
                Block(brand.Sheet).AlongLeft(width: 400).WithChildren(side.Fill(left: 30, right: 30, bottom: 30)),
                Scroll(new SceneObject("page").With(new LayoutGroup { Left = 0, Top = 64, Bottom = 60 }).At(0, 0, TextWidth, 0).WithChildren(talk), brand: brand).Fill(left: 490, right: 24));
    }
}
