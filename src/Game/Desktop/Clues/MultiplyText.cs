namespace Game;

/// <summary>A text in which phrases can be taken as clues.</summary>
public sealed class MultiplyText : Component, IArranges
{
    const float TypingTime = 0.5f;

    readonly List<PhraseMark> marks = [];
    readonly SceneObject markLayer = new("imgGroup");
    readonly Text text;
    Action? fill;

    /// <summary>False while clues can't be taken, such as during a chat.</summary>
    public bool iscanaddtoitem = true;
    internal bool AllowsTaking => iscanaddtoitem;

    /// <summary>If the phrase gives several clues together, the ids of all of them.</summary>
    public string[] otheritem = [];
    internal string[] JointClues { get => otheritem; set => otheritem = value; }

    /// <summary>True on an enlarged page: the evidence box then comes out above the page when a clue is taken.</summary>
    public bool isneeditemboxhighlight;
    internal bool RaisesBox { get => isneeditemboxhighlight; set => isneeditemboxhighlight = value; }

    /// <summary>The marks, in the order in which they were added.</summary>
    public IReadOnlyList<PhraseMark> MultiplyImageList => marks;

    /// <summary>The text component, to measure or time it.</summary>
    public Text Words => text;

    /// <summary>True on the dark desktop, false on the light pages of many sites.</summary>
    internal bool IsOnDark { get; }

    internal MultiplyText(TextStyle style)
    {
        text = new Text { Style = style, Fit = Fit.Height };
        var brightness = style.Color.Red * 0.3f + style.Color.Green * 0.59f + style.Color.Blue * 0.11f;     // from 0 to 255
        IsOnDark = brightness > 128;       // bright words are on a dark ground
        // Marks are behind the words, which let the pointer through.
        this.Name("ClueText").WithChildren(markLayer.Pin(0, 1), text.Name("Text").Pin(0, 1));
    }

    /// <summary>Calls this action now and after each change of language, to set the text and its clues.</summary>
    public void FillWith(Action fill)
    {
        this.fill = fill;
        fill();
    }

    /// <summary>Sets the text and its clues again after a change of language.</summary>
    void Refill(LanguageCode _)
    {
        if (fill is null) return;
        text.Content = "";
        marks.Clear();
        markLayer.DestroyChildren();
        fill();
        ApplyTints();
    }

    protected override void Created() => I18N.OnLanguageChanged += Refill;
    protected override void Destroyed() => I18N.OnLanguageChanged -= Refill;

    /// <summary>Shows the text if there is none yet, and marks a phrase in it. Further calls mark further phrases.</summary>
    public void SetContent3(string content, string itemid, string key, bool istypeeffect = false)
    {
        if (text.Content == "") Show(content, istypeeffect);
        MarkClue(itemid, phrase: key);
    }

    /// <summary>Shows a text without clues.</summary>
    public void SetContent(string content, bool istypeeffect = false) => Show(I18N.Say(content), istypeeffect);

    /// <summary>Shows this text. Its clues are marked afterwards, see <see cref="MarkClue"/>.</summary>
    /// <param name="isTyped">Types the text instead of showing it at once.</param>
    internal void Show(string words, bool isTyped = false)
    {
        text.Content = words;
        if (isTyped) text.Type(TypingTime);
    }

    /// <summary>Marks a phrase of the shown text as a clue.</summary>
    /// <param name="clue">Id of the clue; "" or "0" for none.</param>
    /// <param name="phrase">The words to mark, exactly as in the text; "" or "*" for none.</param>
    internal void MarkClue(string clue, string phrase)
    {
        var hasPhrase = !string.IsNullOrWhiteSpace(phrase) && phrase != "*";
        var hasClue = clue != "" && clue != "0";
        if (!hasPhrase || !hasClue) return;
        var start = text.Layout.Plain.IndexOf(phrase, StringComparison.Ordinal);
        if (start < 0)
        {
            Log.Write($"The phrase of clue {clue} is not in its text.");
            return;
        }
        var mark = new PhraseMark { Text = this, ClueId = clue, Phrase = phrase, Start = start };
        marks.Add(mark);
        markLayer.Add(mark);
        Place(mark);
    }

    /// <summary>Sets whether clues can be taken from this text.</summary>
    internal void AllowTaking(bool isAllowed)
    {
        iscanaddtoitem = isAllowed;
        foreach (var mark in marks) mark.RefreshColours();
    }
    public void SetIscanaddtoItem(bool can) => AllowTaking(can);

    /// <summary>Wraps the text at this width and shrinks to the width of its lines, for speech bubbles.</summary>
    internal void WrapAt(float maxWidth)
    {
        text.Fit = Fit.Both;
        text.MaxWidth = maxWidth;
        Arrange();
    }
    public void AudoWidth(float maxlength) => WrapAt(maxlength);

    /// <summary>Wraps the text at the width of its place, and puts the marks behind its phrases.</summary>
    public void Arrange()
    {
        var hasOwnWidth = text.Fit == Fit.Both;     // in speech bubbles
        if (!hasOwnWidth) text.Object.Width = Object.Width;
        text.Arrange();
        Object.Size = text.Object.Size;
        foreach (var mark in marks) Place(mark);
    }

    /// <summary>Lays the strokes of a mark behind the lines of its phrase.</summary>
    void Place(PhraseMark mark)
    {
        var textArea = new SKRect(0, 0, text.Object.Width, text.Object.Height);
        mark.PlaceStrokes([.. text.Layout.RectsOf(mark.Start, mark.Phrase.Length, textArea)]);
    }

    /// <summary>Colours the words of the marked phrases. A mark without a colour leaves its phrase as it is.</summary>
    internal void ApplyTints()
    {
        var colouredMarks = marks.Where(mark => mark.Ink is not null);
        text.Tints = [.. colouredMarks.Select(mark => new Tint(mark.Start, mark.Phrase.Length, mark.Ink!.Value))];
    }
}

partial class Kit
{
    /// <summary>A text whose phrases can be clues. It takes the width of its place and the height of its text.</summary>
    public static MultiplyText ClueText(
        float size = Theme.Body, SKColor? color = null, bool bold = false, float spacing = 1.35f, string font = "sans")
    {
        var style = new TextStyle { Size = size, Color = color ?? Theme.Ink, Bold = bold, LineSpacing = spacing, Font = font };
        return new MultiplyText(style);
    }
}
