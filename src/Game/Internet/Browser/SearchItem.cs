using Data;
using Engine;
using static Game.Theme;
using static Game.Whereabouts;

namespace Game;

/// <summary>A page in the results of a search.</summary>
public sealed class SearchItem : Component
{
    const float TextLeft = 76, TextRight = 24;

    PageRow data = null!;
    Action<PageRow> open = null!;

    /// <param name="open">Opens the page as a visitor.</param>
    internal static SearchItem Make(PageRow page, Action<PageRow> open)
    {
        var item = new SearchItem { data = page, open = open };
        var face = new Panel { Radius = 12 };
        var button = new Button { Face = face, Colors = [Brand.Sheet.WithAlpha(0), Brand.Sheet, Brand.Line.WithAlpha(120)] };
        button.Clicked += item.OpenLink;

        var title = OneLine(page.title, 26, Brand.Accent).Name("txt_title");
        var line = Block(Brand.Accent).Name("img_line");
        button.ShowState = state => line.Visible = state != ButtonState.Idle;
        var head = new SceneObject("head").WithChildren(
            title.Fill(),
            line.FromBottomLeft(0, 0, TextLayout.MeasureWidth(title.Content, title.Style), 2)).At(0, 0, 0, 38);

        var icon = IconFor(I18N.Say(page.URL)) is { } picture ? new Image { Sprite = picture, Radius = 10, Framing = Framing.Cover }.Fill() : Icon("link", 28, Brand.Soft);
        var sign = new SceneObject("sign").With(new LayoutIgnored()).FromTopLeft(16, 18, 44, 44).WithChildren(icon);
        item.Object.With(face).With(button).With(new MenuSounds()).With(new LayoutGroup { Stretches = true, Left = TextLeft, Right = TextRight, Top = 14, Bottom = 16, Spacing = 2 })
            .WithChildren(sign, head);
        if (page.pic == "")
            item.WithChildren(
                OneLine(page.URL, Small, Brand.Soft).Name("txt_link").At(0, 0, 0, 28),
                Paragraph(page.word, Body, Brand.Ink).Name("txt_content"));
        // The picture's name follows a "#".
        else if (Picture("Social/" + page.pic[1..], radius: 6) is { Sprite: { } sprite } pagePicture)
        {
            var width = sprite.Height > sprite.Width ? 350 : 480;
            var height = width * sprite.Height / sprite.Width;
            item.WithChildren(Group("searchImg", pagePicture.FromTopLeft(0, 8, width, height)).At(0, 0, 0, height + 8));
        }
        return item;
    }

    void OpenLink()
    {
        if (data.Kind == PageKind.Profile) playerdata.isCourse02 = 1;
        open(data);
        Consequences.Trigger(StoryEvent.Page, data.ID.ToString());
    }
}
