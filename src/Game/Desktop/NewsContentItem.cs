/*
 * Makes a news item in one of two forms: a card with only the picture, at the ticker's width, or
 * an article with masthead, picture, title and text. Both start from Make, which looks up the row
 * by id, and both end by destroying their own object after an animation.
 */
using Engine;
using static Game.Theme;

namespace Game;

/// <summary>One piece of news: a card on the ticker, or the article for reading.</summary>
public sealed class NewsContentItem : Component
{
    public const float CardHeight = 268;

    public string id { get; private set; } = "";
    public string Title { get; private set; } = "";

    /// <summary>Leaves to the right or to the left.</summary>
    public void Hide(bool isright) => Object.MoveXTo(isright ? 515 : -515, 1).Then(Object.Destroy);

    /// <summary>
    /// The object lives on for the 0.2 seconds of shrinking and is destroyed only then.
    /// </summary>
    public void Close() => Object.ScaleTo(0, 0.2f).Then(Object.Destroy);

    /// <summary>
    /// Title is translated here, once, while Words is handed on as the row's raw arrowid.
    /// </summary>
    static (NewsContentItem Item, Image Picture, string Words) Make(string id)
    {
        var row = GameManager.Instance.dataManager.dic13[id];
        var item = new NewsContentItem { id = id, Title = I18N.instance.getValue(row.title) };
        return (item, new Image("News/" + row.picname.TrimStart('#')) { Framing = Framing.Cover }, row.arrowid);
    }

    public static NewsContentItem Card(string id)
    {
        var (item, picture, _) = Make(id);
        // The full name is needed because plain Card would mean this class's own method.
        item.Object.With(Game.Kit.Card(Theme.Panel, line: false)).Holds(picture.Fill());
        return item.At(0, 0, NewsPanel.Breadth, CardHeight);
    }

    public static NewsContentItem Article(string id)
    {
        var (item, picture, words) = Make(id);
        picture.Radius = 8;
        var masthead = Group("masthead",
            Label("^news_title", Small, Lamp, bold: true, wrap: false).Fill(),
            IconButton("close", item.Close, 36).Pin(1, 0.5f).At(8, 0)).At(0, 0, 0, 36);
        item.Object.With(new Panel { Color = Theme.Panel, Radius = Corner, Border = Line, Shadow = 28 })
            .With(new LayoutGroup { Flow = Flow.Down, Spacing = 16, Left = 32, Right = 32, Top = 16, Bottom = 32, Stretches = true })
            .Holds(masthead, picture.At(0, 0, 0, 360), Paragraph(item.Title, Theme.Title, Ink, bold: true), Paragraph(words, Body, Ink));
        return item.At(0, 0, 720, 0);
    }
}
