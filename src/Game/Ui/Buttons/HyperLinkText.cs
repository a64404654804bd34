using Engine;

namespace Game;

/// <summary>A text with one fragment that is underlined and can be clicked.</summary>
sealed class HyperLinkText : Component, IArranges
{
    string strFragment = "";
    Text txt_content = null!;
    Palette brand = null!;
    readonly List<SceneObject> links = [];
    Action showLink = null!;

    /// <param name="strFragment">Key of the fragment, which must occur in the text word for word.</param>
    internal static HyperLinkText Make(string allText, string strFragment, Action showLink, float size, Palette brand)
    {
        var text = new HyperLinkText { strFragment = strFragment, txt_content = Paragraph(allText, size, brand.Soft, TextAlign.Top), brand = brand, showLink = showLink };
        return text.Object.With(new LayoutGroup { Stretches = true }).WithChildren(text.txt_content).Get<HyperLinkText>()!;
    }

    /// <summary>Places the links over the fragment again, since another width or language moves it.</summary>
    public void Arrange()
    {
        var (plain, fragment) = (txt_content.Layout.Plain, I18N.Say(strFragment).Trim());
        // A fragment that isn't found still gets its link, at the beginning.
        var start = Math.Max(0, plain.IndexOf(fragment, StringComparison.Ordinal));
        var rects = txt_content.Layout.RectsOf(start, fragment.Length, new(0, 0, txt_content.Object.Width, txt_content.Object.Height)).ToArray();
        var isTinted = txt_content.Tints is [var tint] && tint.Start == start;
        // Only if needed, because it draws the text again.
        if (!isTinted) txt_content.Tints = [new(start, fragment.Length, brand.Accent)];
        while (links.Count < rects.Length) AddLink();
        for (var i = 0; i < links.Count; i++)
        {
            links[i].Active = i < rects.Length;
            if (i < rects.Length) links[i].At(rects[i].Left, -rects[i].Top, rects[i].Width, rects[i].Height);
        }
    }

    /// <summary>Adds a link; the fragment needs one for each line that it spans.</summary>
    void AddLink()
    {
        var underline = Block(brand.Accent);
        var button = new Button { ShowState = state => underline.Object.SizeDelta = new(0, state == ButtonState.Idle ? 2 : 4) };
        button.Clicked += showLink;
        var link = new SceneObject("link").With(new Area()).With(button).With(new LayoutIgnored()).WithChildren(underline.AlongBottom(height: 2));
        links.Add(link);
        Object.Add(link.Pin(0, 1));
    }
}
