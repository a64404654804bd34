namespace Game;

/// <summary>A text with one fragment that is underlined and can be clicked.</summary>
sealed class HyperLinkText : Component, IArranges
{
    readonly Text text;
    readonly string fragmentKey;
    readonly Action clicked;
    readonly Palette brand;

    /// <summary>The clickable areas over the fragment: one for each line that it spans, and perhaps unused ones.</summary>
    readonly List<SceneObject> links = [];

    /// <param name="fragmentKey">Key of the fragment, which must occur in the text word for word.</param>
    internal HyperLinkText(string textKey, string fragmentKey, Action clicked, float size, Palette brand)
    {
        this.fragmentKey = fragmentKey;
        this.clicked = clicked;
        this.brand = brand;
        text = Paragraph(textKey, size, brand.Soft, TextAlign.Top);
        Object.With(new LayoutGroup { Stretches = true }).WithChildren(text);
    }

    /// <summary>Tints the fragment and places the links over it, whenever another width or language has moved it.</summary>
    public void Arrange()
    {
        var fragment = I18N.Say(fragmentKey).Trim();
        // A fragment that isn't found still gets its link, at the beginning.
        var start = Math.Max(0, text.Layout.Plain.IndexOf(fragment, StringComparison.Ordinal));
        TintFragment(start, fragment.Length);
        var textArea = SKRect.Create(text.Object.Width, text.Object.Height);
        PlaceLinks([.. text.Layout.RectsOf(start, fragment.Length, textArea)]);
    }

    void TintFragment(int start, int length)
    {
        var isTinted = text.Tints is [var tint] && tint.Start == start;
        if (!isTinted) text.Tints = [new(start, length, brand.Accent)];     // only if needed, because it draws the text again
    }

    /// <summary>Places a link over each part of the fragment, and hides the links that are left over.</summary>
    /// <param name="parts">Where the fragment is in each line that it spans, from the text's upper left corner.</param>
    void PlaceLinks(SKRect[] parts)
    {
        while (links.Count < parts.Length) AddLink();
        foreach (var (i, link) in links.Index())
        {
            link.Active = i < parts.Length;
            if (link.Active) link.FromTopLeft(parts[i].Left, parts[i].Top, parts[i].Width, parts[i].Height);
        }
    }

    /// <summary>Adds an underlined area that can be clicked. The line is thicker while the pointer is over the link.</summary>
    void AddLink()
    {
        var underline = Block(brand.Accent).AlongBottom(height: 2);
        var button = new Button { ShowState = state => underline.Object.Height = state == ButtonState.Idle ? 2 : 4 };
        button.Clicked += clicked;
        var link = new SceneObject("link").With(new Area()).With(button).With(new LayoutIgnored()).WithChildren(underline);
        links.Add(link);
        Object.Add(link);
    }
}
