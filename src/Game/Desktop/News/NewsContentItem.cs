using Data;
using Engine;
using static Game.Theme;

namespace Game;

/// <summary>An article of the news ticker.</summary>
sealed class NewsContentItem : CustomDialog
{
    const float Breadth = 720, Edge = 32;

    internal ArticleRow News { get; set; } = null!;

    [Sample]
    static void Sample() => Home.newsPanel.OpenNews();

    [Template("Dialog/newsitem")]
    static SceneObject Look() => Window(new NewsContentItem { width = Breadth }, "^news_title", icon: "file", content: []);

    /// <summary>Builds the article and sizes the window to fit.</summary>
    protected override void BeforeShowSize()
    {
        var text = News.arrowid;        // despite its name: the key of the article's text
        var page = new SceneObject("page").With(new LayoutGroup { Stretches = true, Spacing = 16, Left = Edge, Right = Edge, Top = 24, Bottom = Edge }).WithChildren(
            new Image("News/" + News.picname.TrimStart('#')) { Framing = Framing.Cover, Radius = 8 }.At(0, 0, 0, 360),
            Paragraph(News.title, Title, Ink, bold: true),
            Paragraph(text, Body, Ink)).At(0, 0, Breadth, 0);
        Object.Add(page);       // only to measure it
        Stage.Current.Arrange();
        Object.Height = height = page.Height + TitleBarHeight + 2;
        content.Find("body")!.WithChildren(Scroll(page).Fill());
    }
}
