/*
 * Shows news articles in one of three layouts, with one, two or three columns. The constructor
 * deals the articles out to all three layouts and leaves them hidden, so nothing but the header is
 * visible until SetNews picks one.
 */
using static Game.Theme;

namespace Game;

/// <summary>An older panel of news for the desktop, with one, two or three articles.</summary>
sealed class HB3News : Component
{
    /// <summary>
    /// Width of the article area. The panel is 80 wider, which matches the insets of 40 on both
    /// sides of each layout.
    /// </summary>
    const float Breadth = 1180, Gap = 28;

    static readonly Publisher press = Publisher.ForAddress("");

    readonly SceneObject[] layouts = [Group("new_box1"), Group("new_box2"), Group("new_box3")];

    /// <summary>Number of the visible layout, from 1.</summary>
    public int newsIndex { get; private set; }

    [Template("Dialog/hb3News")]
    static SceneObject Look()
    {
        var articles = Tables.Articles.Values.Where(article => article.picname is not ("#0" or ""));
        return new HB3News([.. articles.DistinctBy(article => article.picname).Take(6)]);
    }

    /// <param name="articles">One for the first layout, then two for the second, and three for the third.</param>
    internal HB3News(ArticleRow[] articles)
    {
        Object.With(new Panel { Color = press.Brand.Ground, Radius = 4, Shadow = 30 });
        this.At(0, -10, Breadth + 80, 700).WithChildren(
            Picture(press.Name).FromTop(22, 340, 66),
            Rule(press.Brand.Line).AlongTop(top: 104, height: 1, sides: 40));
        var first = 0;
        foreach (var (i, box) in layouts.Index())
        {
            var count = i + 1;
            // Skip gets the value of first at this moment, so raising it below doesn't shift this
            // selection. The layouts take article 0, then 1 to 2, then 3 to 5; if there are too
            // few, columns are left out.
            var shown = articles.Skip(first).Take(count);
            first += count;
            box.WithChildren(shown.Select((article, column) => MakeArticle(article, column, columnCount: count)));
            this.WithChildren(box.Fill(left: 40, top: 132, right: 40, bottom: 32).Hide());
        }
    }

    /// <summary>
    /// Counts from 1. Any number outside 1 to 3 hides all layouts, but is still stored.
    /// </summary>
    public void SetNews(int layout)
    {
        newsIndex = layout;
        for (var i = 0; i < layouts.Length; i++) layouts[i].Active = i + 1 == layout;
    }

    static SceneObject MakeArticle(ArticleRow article, int column, int columnCount)
    {
        // The gaps are taken off before dividing: one column is 1180 wide, two are 576 each, three
        // about 374.7.
        var width = (Breadth - Gap * (columnCount - 1)) / columnCount;
        var titleSize = columnCount == 1 ? Head : Title;
        var title = Paragraph(article.title, titleSize, press.Brand.Ink, font: press.Font, spacing: 1.1f);
        var words = Column(12,
            title.Name("txt_newsTitle"),
            Paragraph(article.FirstParagraph, Body, press.Brand.Ink).Name("txt_news"));
        var picture = new Image("News/" + article.picname.TrimStart('#')) { Framing = Framing.Cover };
        if (columnCount == 1)
        {
            const float pictureWidth = 660;
            picture.AlongLeft(width: pictureWidth);
            words.AlongTop(height: 0, left: pictureWidth + Gap);
        }
        else
        {
            var pictureHeight = columnCount == 2 ? 270 : 200;
            picture.AlongTop(height: pictureHeight);
            words.AlongTop(top: pictureHeight + 20, height: 0);
        }
        // Each column starts one width and one gap after the last. The height of 536 is the
        // panel's 700 without the layout's insets of 132 and 32, so these numbers must change
        // together.
        return Group($"new_info{column + 1}", picture.Name("img_news"), words).FromLeft(column * (width + Gap), width, 536);
    }

    [Sample]
    static void One() => Windows.Open<HB3News>().SetNews(1);

    [Sample(":2")]
    static void Two() => Windows.Open<HB3News>().SetNews(2);

    [Sample(":3")]
    static void Three() => Windows.Open<HB3News>().SetNews(3);
}
