using Engine;
using SkiaSharp;

namespace Game;

/// <summary>A text with one fragment that is underlined and can be clicked.</summary>
sealed class HyperLinkText : Component, IArranges
{
    readonly Text txt_content;
    readonly string strFragment;
    readonly Action showLink;
    readonly Palette brand;
    readonly List<SceneObject> links = [];

    /// <param name="strFragment">Key of the fragment, which must occur in the text word for word.</param>
    internal HyperLinkText(string allText, string strFragment, Action showLink, float size, Palette brand)
    {
        this.strFragment = strFragment;
        this.showLink = showLink;
        this.brand = brand;
        txt_content = Paragraph(allText, size, brand.Soft, TextAlign.Top);
        Object.With(new LayoutGroup { Stretches = true }).WithChildren(txt_content);
    }

    /// <summary>Places the links over the fragment again, since another width or language moves it.</summary>
    public void Arrange()
    {
        var fragment = I18N.Say(strFragment).Trim();
        // A fragment that isn't found still gets its link, at the beginning.
        var start = Math.Max(0, txt_content.Layout.Plain.IndexOf(fragment, StringComparison.Ordinal));
        var textArea = SKRect.Create(txt_content.Object.Width, txt_content.Object.Height);
        var rects = txt_content.Layout.RectsOf(start, fragment.Length, textArea).ToArray();
        var isTinted = txt_content.Tints is [var tint] && tint.Start == start;
        // Only if needed, because it draws the text again.
        if (!isTinted) txt_content.Tints = [new(start, fragment.Length, brand.Accent)];
        PlaceLinks(rects);
    }

    /// <summary>Places a link over each line that the fragment spans.</summary>
    void PlaceLinks(SKRect[] lines)
    {
        while (links.Count < lines.Length) AddLink();
        foreach (var (i, link) in links.Index())
        {
            link.Active = i < lines.Length;
            if (link.Active) link.At(lines[i].Left, -lines[i].Top, lines[i].Width, lines[i].Height);
        }
    }

    void AddLink()
    {
        var underline = Block(brand.Accent);
        var button = new Button { ShowState = state => underline.Object.Height = state == ButtonState.Idle ? 2 : 4 };
        button.Clicked += showLink;
        var link = new SceneObject("link").With(new Area()).With(button).With(new LayoutIgnored());
        link.WithChildren(underline.AlongBottom(height: 2));
        links.Add(link);
        Object.Add(link.Pin(0, 1));     // PlaceLinks places it from the upper left corner
    }
}
