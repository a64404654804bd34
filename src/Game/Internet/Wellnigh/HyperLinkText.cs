using Engine;

namespace Game;

/// <summary>A text with one fragment that is underlined and can be clicked, wherever it comes to stand.</summary>
sealed class HyperLinkText : Component, IArranges
{
    string strFragment = "";
    Text txt_content = null!;
    Panel img_line = null!;
    SceneObject img_click = null!;

    internal static HyperLinkText Make(string allText, string strFragment, Action showLink, float size, Palette brand)
    {
        var text = new HyperLinkText { strFragment = strFragment, txt_content = Paragraph(allText, size, brand.Soft, TextAlign.Top), img_line = Block(brand.Accent) };
        var link = new Button { Look = state => text.img_line.Color = state == ButtonState.Idle ? brand.Accent : Wellnigh.Amber };
        link.Clicked += showLink;
        text.img_click = new SceneObject("link").With(new Area()).With(link).Holds(text.img_line.Bottom(2));
        text.img_click.With(new LayoutIgnored());
        return text.Object.With(new LayoutGroup { Stretches = true }).Holds(text.txt_content, text.img_click.Pin(0, 1)).Get<HyperLinkText>()!;
    }

    /// <summary>The fragment is found anew whenever the text breaks in another way, or speaks another language.</summary>
    public void Arrange()
    {
        var at = txt_content.Layout.Plain.IndexOf(I18N.Say(strFragment).Trim(), StringComparison.Ordinal);
        var box = SkiaSharp.SKRect.Create(0, 0, txt_content.Object.Width, txt_content.Object.Height);
        var place = at < 0 ? box : txt_content.Layout.RectsOf(at, I18N.Say(strFragment).Trim().Length, box).First();
        img_click.At(place.Left, -place.Top, place.Width, place.Height);
    }
}
