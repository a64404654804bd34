/*
 * Builds the reading view of a news item: a panel that stacks masthead, picture, title and text
 * downwards.
 */
using Engine;
using static Game.Theme;

namespace Game;

partial class NewsContentItem
{
    public static NewsContentItem Article(string id)
    {
        var item = new NewsContentItem(id);
        // Leading # signs are cut from the picture's name, so "#a1" loads "News/a1".
        var photo = new Image("News/" + item.row.picname.TrimStart('#')) { Framing = Framing.Cover, Radius = 8 }.At(0, 0, 0, 360);
        var masthead = Group("masthead",
            Label("^news_title", Small, Lamp, bold: true, wrap: false).Fill(),
            IconButton("close", item.Close, 36).Pin(1, 0.5f).At(8, 0)).At(0, 0, 0, 36);
        item.Object.With(new Panel { Color = Theme.Panel, Radius = Corner, Border = Line, Shadow = 28 })
            .With(new LayoutGroup { Flow = Flow.Down, Spacing = 16, Left = 32, Right = 32, Top = 16, Bottom = 32, Stretches = true })
            .With(new MenuSounds()).Holds(masthead, photo, Paragraph(item.row.title, Theme.Title, Ink, bold: true), Paragraph(item.row.arrowid, Body, Ink));
        // The article is returned invisible, so it can't be seen until something raises its Alpha.
        item.Object.Alpha = 0;
        return item.At(0, 0, 720, 0);
    }
}
