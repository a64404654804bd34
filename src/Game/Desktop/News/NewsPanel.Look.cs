/*
 * Builds the ticker's scene: a translucent card with a title, a row of buttons around a number,
 * and a strip for the headline. Look makes the component first, fills its fields, and only then
 * attaches it to the "news" object.
 */
using Engine;
using static Game.Theme;

namespace Game;

partial class NewsPanel
{
    public const float Breadth = 450, Height = 96;

    /// <summary>Width of the visible part of the headline.</summary>
    const float HeadlineWidth = Breadth - 40;

    /// <summary>
    /// Null until Look fills them, so a panel made with the constructor alone has no controls.
    /// </summary>
    Button btn_open = null!, btn_left = null!, btn_right = null!;
    Text txt_title = null!, txt_num = null!;

    internal static NewsPanel Look()
    {
        var news = new NewsPanel();
        news.btn_left = IconButton("chevron-left", size: 36);
        news.btn_right = IconButton("chevron-right", size: 36);
        news.btn_open = IconButton("chevron-down", size: 36);
        news.txt_num = Label("", Small, Soft, TextAlign.Center, wrap: false);
        news.txt_title = Label("", Body, Ink, wrap: false);
        news.txt_title.Fit = Fit.Both;
        // With the pivot at the left edge, X is where the headline begins, however long the text
        // is.
        news.txt_title.Object.Pivot = new(0, 0.5f);
        var headline = Group("headline", news.txt_title).FromBottomLeft(20, 10, HeadlineWidth, 36);
        headline.ClipRadius = 0;
        new SceneObject("news").With(Card(Theme.Panel.WithAlpha(235))).With(news).With(new MenuSounds()).WithChildren(
            Label("^news_title", Small, Lamp, bold: true, wrap: false).AlongTop(height: 44, left: 20, right: 200),
            Row(0, news.btn_left, news.txt_num.At(0, 0, 56, 36), news.btn_right, news.btn_open).FromTopRight(8, 6, 0, 36),
            headline);
        return news;
    }
}
