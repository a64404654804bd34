using static Game.Theme;

namespace Game;

/// <summary>
/// A field that the player fills by dropping a clue note on it, by
/// pasting, or with an on-screen keypad, but not with the keyboard.
/// </summary>
public sealed class DragInputField : NoteField
{
    const byte PlaceholderAlpha = 165, SelectionAlpha = 76;
    const float Margin = 18;

    public readonly Text txt_content, txt_placeholder;

    /// <summary>True if the field shows asterisks.</summary>
    public bool ispassword;

    /// <summary>True if the field leaves out all full stops when it shows its text.</summary>
    public bool iswifipassword;

    readonly SceneObject selection;     // visible while the text is selected
    readonly SKColor idleColor;
    bool holdsNote;        // true while the text is that of a dropped note, unchanged

    internal DragInputField(string tag, bool password, string expected, Palette? brand)
        : base(MakeFrame(brand), expected, accentColor: Accent)     // the desktop's, also on sites with other colours
    {
        var ink = brand?.Ink ?? Ink;
        idleColor = frame.Color;
        ispassword = password;
        txt_placeholder = OneLine("", Body, ink.WithAlpha(PlaceholderAlpha));
        var style = new TextStyle { Color = ink, Size = Body, Align = TextAlign.Left, Rich = false, Wrap = false };
        txt_content = new Text { Style = style, Ellipsis = true };
        selection = Block(ink.WithAlpha(SelectionAlpha));
        const float selectionHeight = Body * 1.24f, startWidth = 0;     // SelectAll sets the width
        txt_content.WithChildren(selection.FromLeft(0, startWidth, selectionHeight).Hide());

        frame.Name("Field").Tag(tag).WithChildren(
            txt_placeholder.Fill(left: Margin, right: Margin),
            txt_content.Fill(left: Margin, right: Margin));
        frame.Object.SizeDelta = new(420, 56);
        frame.Object.With(this).With(new PasteInputField(this));
        ResetLook();
    }

    static Panel MakeFrame(Palette? brand) => new()
    {
        Color = brand?.Sheet ?? Ground,
        Border = brand?.Ink.WithAlpha(60) ?? Line,
        Radius = 8,
    };

    /// <summary>The text in the field; a password as plain text.</summary>
    public string Content { get; private set; } = "";

    /// <summary>The text if this is a password field, else "".</summary>
    public string pw => ispassword ? Content : "";

    /// <summary>Called with the text when the player has filled the field. Search boxes start searching.</summary>
    public event Action<string>? Filled;

    /// <summary>The on-screen keypad for passwords that are on no note.</summary>
    internal Keypad? Keypad
    {
        get;
        set
        {
            field = value;
            if (value is not null) value.OtherKeyPressed += Object.Get<PasteInputField>()!.PressKey;
            ResetLook();
        }
    }

    /// <summary>Key of the reason why the field needs no input at the moment; null if it does.</summary>
    internal string? NotNeededReason { get; set { field = value; ResetLook(); } }

    public void Clear() => SetContent("", isEntered: false);
    public void Init() => Clear();      // old name

    /// <summary>Replaces the text in the field, and removes selection and marks.</summary>
    /// <param name="isEntered">True if this counts as entered by the player, which raises <see cref="Filled"/>.</param>
    public void SetContent(string content, bool isEntered)
    {
        Content = content;
        holdsNote = false;
        selection.Active = false;
        txt_content.Content = VisibleText(content);     // not by SetText, which would translate a pasted "^home01"
        ResetLook();
        if (isEntered) Filled?.Invoke(content);
    }

    string VisibleText(string content)
    {
        if (ispassword) return new string('*', content.Length);
        return iswifipassword ? content.Replace(".", "") : content;
    }

    // --- notes and explanations --------------------------------------------------------------------------------

    /// <summary>
    /// Returns the key of the reason why a note doesn't fit this field, "" if it fits. By default, any text fits.
    /// </summary>
    internal Func<ClueRow, string>? CheckNote { get; set; }

    public override string RefusalReason(ClueRow clue)
    {
        var usualReason = base.RefusalReason(clue);
        if (usualReason != "") return usualReason;
        return CheckNote?.Invoke(clue) ?? "";
    }

    public override void Drop(ClueRow clue)
    {
        SetContent(Clue.Text(clue), isEntered: true);
        holdsNote = true;
    }

    /// <summary>
    /// Called when the player clicks the field or tries to type. If the expected
    /// note doesn't exist yet, it shows how to get it and returns true.
    /// </summary>
    internal Func<bool>? TryExplainMissingNote { get; set; }

    /// <summary>Shows how to get the missing note, or else says how to fill the field or why it needs no input.</summary>
    internal void ExplainInput()
    {
        if (TryExplainMissingNote?.Invoke() == true) return;
        var howToFill = Keypad is null ? "^field_notes" : "^field_word";
        var explanation = NotNeededReason ?? howToFill;
        if (Content == "") ExplainInput(explanation);       // as the placeholder
        else ReasonBubble.Show(explanation);        // above the pointer, so that the text in the field stays visible
    }

    /// <summary>Removes the mark of a wrong content, and keeps the content.</summary>
    internal void ClearError() => SetContent(Content, isEntered: false);

    /// <summary>Shows why the text is wrong. With a keypad, also selects the text, so that the next key replaces it.</summary>
    internal override void MarkWrong(Text why)
    {
        base.MarkWrong(why);
        if (Keypad is null) return;
        SelectAll();
        var isKeypadVisible = Keypad.IsEnabled;
        if (isKeypadVisible) Keypad.Open();     // gives it the focus again, which the press on the window's button has taken
    }

    // --- selecting and typing ----------------------------------------------------------------------------------

    /// <summary>Selects the whole text, so that the next key of the keypad replaces it.</summary>
    internal void SelectAll()
    {
        var textWidth = TextLayout.MeasureWidth(txt_content.Content, txt_content.Style);
        selection.Width = MathF.Min(txt_content.Object.Width, textWidth);
        selection.Active = Content != "";
    }

    /// <summary>Ends the selection, except that of a wrong text.</summary>
    internal void Deselect()
    {
        if (!IsMarkedWrong) selection.Active = false;
    }

    /// <summary>Copies the selected text, unless it is a password.</summary>
    internal void CopySelection()
    {
        if (selection.Active && !ispassword) Clipboard.Copy(Content);
    }

    /// <summary>
    /// Handles a key of the keypad: a character is appended, null deletes the
    /// last one. A selected text and a dropped note are replaced as a whole.
    /// </summary>
    internal void PressKey(string? key)
    {
        var isReplaced = holdsNote || selection.Active;
        var oldContent = isReplaced ? "" : Content;
        var newContent = key is null ? WithoutLast(oldContent) : oldContent + key;
        SetContent(newContent, isEntered: true);

        static string WithoutLast(string text) => text == "" ? "" : text[..^1];
    }

    // --- looks -------------------------------------------------------------------------------------------------

    /// <summary>Shows the placeholder instead of the content, if the field is empty or has something to explain.</summary>
    /// <param name="explanation">Key of a temporary explanation; null for the usual placeholder.</param>
    private protected override void ShowPlaceholder(string? explanation)
    {
        var key = explanation ?? NotNeededReason;
        if (key is not null) txt_placeholder.SetText(key);
        else txt_placeholder.SetText(() => PlaceholderText(isTyped: Keypad is not null));
        var isShown = Content == "" || explanation is not null;
        txt_placeholder.Object.Active = isShown;
        txt_content.Object.Active = !isShown;
    }

    /// <summary>Colours the border. The accent colour, an invitation to fill the field, also lights up the rest.</summary>
    private protected override void Highlight(SKColor? color)
    {
        base.Highlight(color);
        var isInviting = color == accentColor;
        frame.Color = isInviting ? idleColor.Mix(accentColor, 0.16f) : idleColor;
        txt_placeholder.Color = txt_placeholder.Color.WithAlpha(isInviting ? byte.MaxValue : PlaceholderAlpha);
    }
}

partial class Kit
{
    /// <summary>A field that takes clue notes and pasted text. Its placeholder says how to fill it.</summary>
    /// <param name="expected">Text key for what belongs in the field, such as a password; "" for anything.</param>
    public static DragInputField DropField(
        string expected = "", string tag = "inputtag", bool password = false, Palette? brand = null) =>
        new(tag, password, expected, brand);
}
