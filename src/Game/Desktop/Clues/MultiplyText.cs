using Engine;

namespace Game;

/// <summary>
/// A text in which phrases are clues: they glow under the pointer, and a press offers to take them.
/// Fill it with one call per phrase and the same text; a phrase that does not occur leaves the text as it is.
/// </summary>
public sealed partial class MultiplyText : Component, IArranges
{
    const float TypingTime = 0.5f;

    readonly List<MultiplyTextRedImage> marks = [];
    Text text = null!;

    /// <summary>False while the owner holds collecting back, such as during a scripted chat.</summary>
    public bool iscanaddtoitem = true;

    /// <summary>Clues that are given together instead of the phrase's own.</summary>
    public string[] otheritem = [];

    /// <summary>Raises the evidence box over a page that is read large.</summary>
    public bool isneeditemboxhighlight;

    /// <summary>The phrases, in the order in which they were marked.</summary>
    public IReadOnlyList<MultiplyTextRedImage> MultiplyImageList => marks;

    /// <summary>The words, for whoever measures or times them.</summary>
    public Text Words => text;

    /// <summary>Fills the text now, and anew in every other language.</summary>
    public void Compose(Action fill)
    {
        this.fill = fill;
        fill();
    }
    Action? fill;

    void Translate(LanguageCode language)
    {
        if (fill is null) return;
        text.Content = "";
        marks.Clear();
        marked.DestroyChildren();
        fill();
        Colour();
    }

    protected override void Created() => I18N.OnLanguageChanged += Translate;
    protected override void Destroyed() => I18N.OnLanguageChanged -= Translate;

    /// <param name="content">The whole text.</param>
    /// <param name="key">The phrase as it stands in the text; "*" for none.</param>
    /// <param name="istypeeffect">The text is typed.</param>
    public void SetContent3(string content, string itemid, string key, bool istypeeffect = false)
    {
        if (text.Content.Length == 0) Show(content, istypeeffect);
        if (string.IsNullOrWhiteSpace(key) || key == "*" || itemid is "" or "0") return;
        var start = text.Layout.Plain.IndexOf(key, StringComparison.Ordinal);
        if (start < 0)
        {
            Log.Write($"The phrase of clue {itemid} is not in its text.");
            return;
        }
        var mark = new MultiplyTextRedImage { multiplyText = this, itemid = itemid, content = key, Start = start };
        marks.Add(mark);
        marked.Add(mark);
        Place(mark);
    }

    /// <summary>A text without clues.</summary>
    public void SetContent(string content, bool istypeeffect = false) => Show(I18N.Say(content), istypeeffect);

    void Show(string words, bool typed)
    {
        text.Content = words;
        if (typed) text.Type(TypingTime);
    }

    public void SetIscanaddtoItem(bool can)
    {
        iscanaddtoitem = can;
        foreach (var mark in marks) mark.RefreshColours();
    }

    /// <summary>Breaks lines at this width, and is no wider than its text needs: for bubbles.</summary>
    public void AudoWidth(float maxlength)
    {
        text.Fit = Fit.Both;
        text.MaxWidth = maxlength;
        Arrange();
    }

    public void Arrange()
    {
        if (text.Fit != Fit.Both) text.Object.Width = Object.Width;
        text.Arrange();
        Object.Size = text.Object.Size;
        foreach (var mark in marks) Place(mark);
    }

    void Place(MultiplyTextRedImage mark) =>
        mark.PlaceStrokes(text.Layout.RectsOf(mark.Start, mark.content.Length, new(0, 0, text.Object.Width, text.Object.Height)).ToList());

    /// <summary>Gives the marked phrases their ink.</summary>
    internal void Colour() => text.Tints = [.. marks.Where(m => m.Ink is not null).Select(m => new Tint(m.Start, m.content.Length, m.Ink!.Value))];
}
