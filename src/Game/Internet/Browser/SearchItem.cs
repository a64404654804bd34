/*
 * Builds one row of a result list: a clickable panel with the site's icon, the title and, below
 * it, either the address with a text or a picture. The constructor puts the parts together once
 * from the page's row, and the layout group stacks them under each other. A click runs OpenLink,
 * which passes the page to the callback from the row's creator, so the row needs no knowledge of
 * the browser.
 */
using static Game.Theme;
using static Game.Whereabouts;

namespace Game;

/// <summary>A page in the results of a search.</summary>
public sealed class SearchItem : Component
{
    const float TextLeft = 76, TextRight = 24;

    readonly PageRow pageRow;
    readonly Action<PageRow> open;

    /// <param name="open">Opens the page as a visitor.</param>
    internal SearchItem(PageRow page, Action<PageRow> open)
    {
        pageRow = page;
        this.open = open;
        var ground = new Panel { Radius = 12 };
        var button = new Button { Face = ground, Colors = [Brand.Sheet.WithAlpha(0), Brand.Sheet, Brand.Line.WithAlpha(120)] };
        button.Clicked += OpenLink;
        var layout = new LayoutGroup { Stretches = true, Left = TextLeft, Right = TextRight, Top = 14, Bottom = 16, Spacing = 2 };
        Object.With(ground).With(button).With(new MenuSounds()).With(layout);
        this.WithChildren(
            MakeSign().FromTopLeft(16, 18, 44, 44),
            MakeTitle(button).At(0, 0, 0, 38));
        if (page.pic == "") AddText();
        else AddPicture();
    }

    /// <summary>Makes the site's icon, or the sign of a link if it has none.</summary>
    SceneObject MakeSign()
    {
        // The layout group skips the sign, which would otherwise take a line of its own above the
        // title. It ends at 16 + 44 = 60, inside the 76 that TextLeft keeps free.
        var sign = new SceneObject("sign").With(new LayoutIgnored());
        if (IconFor(I18N.Say(pageRow.URL)) is { } picture)
            return sign.WithChildren(new Image { Sprite = picture, Radius = 10, Framing = Framing.Cover }.Fill());
        return sign.WithChildren(Icon("link", 28, Brand.Soft));
    }

    /// <summary>Makes the title, which is underlined while the button is hovered.</summary>
    SceneObject MakeTitle(Button button)
    {
        var title = OneLine(pageRow.title, 26, Brand.Accent);
        // The title fills the whole row, so its text is measured to make the underline end with
        // the words.
        var titleWidth = TextLayout.MeasureWidth(title.Content, title.Style);
        var underline = Block(Brand.Accent);
        button.ShowState = state => underline.Visible = state != ButtonState.Idle;
        return Group("head",
            title.Name("txt_title").Fill(),
            underline.Name("img_line").FromBottomLeft(0, 0, titleWidth, 2));
    }

    void AddText()
    {
        var address = OneLine(pageRow.URL, Small, Brand.Soft);
        this.WithChildren(
            address.Name("txt_link").At(0, 0, 0, 28),
            Paragraph(pageRow.word, Body, Brand.Ink).Name("txt_content"));
    }

    void AddPicture()
    {
        const int spaceAbove = 8;
        var picture = Picture("Social/" + pageRow.pic.TrimStart('#'), radius: 6);
        // Without a sprite there is no size to work with, so the row stays with its sign and
        // title.
        if (picture.Sprite is not { } sprite) return;
        var isPortrait = sprite.Height > sprite.Width;
        var width = isPortrait ? 350 : 480;
        // Keeps the picture's proportions: 600 x 900 becomes 350 x 525, and 960 x 540 becomes 480
        // x 270. A square picture counts as landscape and gets 480 x 480.
        var height = width * sprite.Height / sprite.Width;
        var box = Group("searchImg", picture.FromTopLeft(0, spaceAbove, width, height));
        this.WithChildren(box.At(0, 0, 0, spaceAbove + height));
    }

    void OpenLink()
    {
        // Set before the page opens, so whatever the two calls below start already finds it set.
        if (pageRow.Kind == PageKind.Profile) playerdata.isCourse02 = 1;       // remembers that the player has opened a profile
        open(pageRow);
        Consequences.Trigger(StoryEvent.Page, pageRow.ID.ToString());
    }
}
