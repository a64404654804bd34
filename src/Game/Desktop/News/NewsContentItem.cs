using static Game.Theme;

namespace Game;

/// <summary>An article of the news ticker.</summary>
sealed class NewsContentItem : CustomDialog
{
    const float Breadth = 720, Margin = 32;

    readonly ArticleRow article;

    [Sample]
    static void Sample() => Home.newsPanel.OpenNews();

    [Template("Dialog/newsitem")]
    static SceneObject Look() => new NewsContentItem(Tables.Articles.Values.First());

    internal NewsContentItem(ArticleRow article)
    {
        this.article = article;
        width = Breadth;
        Window(this, "^news_title", icon: "file", content: []);
    }

    /// <summary>Builds the article and sizes the window to fit.</summary>
    protected override void BeforeShowSize()
    {
        const float borders = 2;
        var page = MakePage().At(0, 0, Breadth, 0);
        // The page has to be in the window to be measured, until the scroll area takes it over.
        Object.Add(page);
        Stage.Current.Arrange();
        height = page.Height + TitleBarHeight + borders;
        Object.Height = height;
        content.Find("body")!.WithChildren(Scroll(page).Fill());
    }

    /// <summary>Makes the article: its picture, its title and its text.</summary>
    SceneObject MakePage()
    {
        var picture = new Image("News/" + article.picname.TrimStart('#')) { Framing = Framing.Cover, Radius = 8 };
        var text = article.arrowid;        // despite its name: the key of the article's text
        var layout = new LayoutGroup { Stretches = true, Spacing = 16, Left = Margin, Right = Margin, Top = 24, Bottom = Margin };
        return new SceneObject("page").With(layout).WithChildren(
            picture.At(0, 0, 0, 360),
            Paragraph(article.title, Title, Ink, bold: true),
            Paragraph(text, Body, Ink));
    }
}
