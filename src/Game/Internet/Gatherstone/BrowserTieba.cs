/*
 * Builds a forum page with a fixed picture of stones on the left and one scrolling discussion on
 * the right. The constructor joins both sides; MakeTalk stacks the question, the number of answers
 * and one card for each key in replies. Everything is made once from text keys, and the class
 * keeps no state that changes.
 */
using static Game.Theme;

namespace Game;

/// <summary>The site of Gatherstone, a slow forum: every answer adds a stone to a pile.</summary>
public sealed class BrowserTieba : Component
{
    /// <summary>
    /// The width of the question and of the first answer; later answers are reckoned down from it.
    /// </summary>
    const float TextWidth = 660;

    static readonly Palette brand = new(Ground: new(0xFFE9E4D8), Sheet: new(0xFFF7F4EC), Line: new(0xFFC9C1AE),
        Ink: new(0xFF2F332E), Soft: new(0xFF676A5E), Accent: new(0xFF2F6B58));

    // The keys of the answers. With "_by" and "_time" they are those of author and time.
    static readonly string[] replies = ["^c5_stone1", "^c5_stone2", "^c5_stone3"];

    [Template("Browser/" + SiteName.Gatherstone)]
    BrowserTieba()
    {
        var side = Block(brand.Sheet).WithChildren(MakeSide().Fill(left: 30, right: 30, bottom: 30));
        var page = new SceneObject("page").With(new LayoutGroup { Top = 64, Bottom = 60 }).WithChildren(MakeTalk());
        // Only the discussion scrolls; the side with the pile is placed outside this view.
        var view = Scroll(page.At(0, 0, TextWidth, 0), brand: brand);
        Object.With(new Panel { Color = brand.Ground });
        this.WithChildren(
            side.AlongLeft(width: 400),
            view.Fill(left: 490, right: 24));
    }

    /// <summary>Makes the left side, with the site's name over a pile of stones.</summary>
    static SceneObject MakeSide()
    {
        var name = OneLine("^stone_name", 38, brand.Ink, TextAlign.Center, font: "serif");
        return Group("side",
            Picture("Browser/cairn").Fill(top: 100),
            name.AlongTop(top: 24, height: 52),
            OneLine("^stone_slogan", Small, brand.Soft, TextAlign.Center).AlongTop(top: 78, height: 28));
    }

    static SceneObject MakeTalk()
    {
        var count = OneLine("", Small, brand.Soft);
        // The number comes from the array, so it agrees with the cards when an answer is added.
        count.SetText("^stone_count", $"{replies.Length}");
        // Select also passes each answer's index, from which MakeStone gets width and colour.
        return Stack(TextWidth, 18, [MakeQuestion(), count.At(0, 0, TextWidth, 28), .. replies.Select(MakeStone)]);
    }

    static SceneObject MakeQuestion()
    {
        // The title and the text have no fixed height here, while the byline below is given 34.
        var title = Paragraph("^livename42", 50, brand.Accent, font: "serif", spacing: 1.1f);
        var text = Paragraph("^tieba_maryRS01", 28, brand.Ink, font: "serif", spacing: 1.45f);
        var author = OneLine("^readit_MaryRS01", Body, brand.Ink, bold: true);
        var byline = Group("by",
            author.Name("txt_fatieren").Fill(right: 200),
            OneLine("2021-10", Body, brand.Soft, TextAlign.Right).Name("txt_date").Fill(left: 300));
        return Column(14,
            title.Name("txt_title"),
            text.Name("txt_content"),
            byline.At(0, 0, 0, 34)).At(0, 0, TextWidth, 0);
    }

    /// <summary>Makes an answer. Each is narrower than the one above, and every second one has another colour.</summary>
    static SceneObject MakeStone(string reply, int index)
    {
        const int step = 36;
        var color = index % 2 == 0 ? brand.Sheet : new SKColor(0xFFDDD8CB);
        // The three answers are 660, 624 and 588 wide. Each further answer loses another 36, which
        // limits how many can be added before the text, with margins of 44 on both sides, gets too
        // narrow.
        var width = TextWidth - index * step;
        var text = Paragraph(reply, 24, brand.Ink);
        // The other keys derive from the answer's own: "^c5_stone1" gives "^c5_stone1_by" here and
        // "^c5_stone1_time" below, so a new answer needs all three texts.
        var author = OneLine(reply + "_by", Small, brand.Accent, bold: true);
        var time = OneLine(reply + "_time", Small, brand.Soft);
        var layout = new LayoutGroup { Stretches = true, Left = 44, Right = 44, Top = 26, Bottom = 28, Spacing = 6 };
        return PageCard(Block(color, radius: 52), width, layout,
            text.Name("pingluninfo"),
            author.Name("pingluntitle").At(0, 0, 0, 28),
            time.Name("replyTime").At(0, 0, 0, 28)).Name("pinglun");
    }
}
