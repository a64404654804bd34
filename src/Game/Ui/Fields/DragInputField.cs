using Engine;

namespace Game;

/// <summary>
/// A field that the player fills by dropping a clue note on it, by
/// pasting, or with an on-screen keypad, but not with the keyboard.
/// </summary>
public sealed partial class DragInputField : NoteField
{
    public Text txt_content = null!, txt_placeholder = null!;

    /// <summary>True if the field shows asterisks.</summary>
    public bool ispassword;

    /// <summary>True if the field leaves out all full stops when it shows its text.</summary>
    public bool iswifipassword;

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

    /// <summary>Clears the field.</summary>
    public void Init() => SetContent("", isEntered: false);

    /// <param name="isEntered">True if this counts as entered by the player, which raises <see cref="Filled"/>.</param>
    public void SetContent(string content, bool isEntered)
    {
        Content = content;
        holdsNote = false;
        selection.Active = false;
        var readable = iswifipassword ? content.Replace(".", "") : content;
        // Not translated and without markup: pasted text may look like a key or a tag.
        txt_content.Content = ispassword ? new string('*', content.Length) : readable;
        ResetLook();
        if (isEntered) Filled?.Invoke(content);
    }

    /// <summary>Removes the mark of a wrong content, and keeps the content.</summary>
    internal void ClearError() => SetContent(Content, isEntered: false);

    /// <summary>
    /// Returns the key of the reason why a note doesn't fit this field, "" if it fits. By default, any text fits.
    /// </summary>
    internal Func<ClueRow, string>? CheckNote { get; set; }

    public override string RefusalReason(ClueRow clue)
    {
        var why = base.RefusalReason(clue);
        return why != "" ? why : CheckNote?.Invoke(clue) ?? "";
    }

    public override void Drop(ClueRow clue)
    {
        SetContent(Clue.Text(clue), isEntered: true);
        holdsNote = true;
    }

    bool holdsNote;        // true while the text is that of a dropped note, unchanged

    /// <summary>
    /// Called when the player clicks the field or tries to type. If the expected
    /// note doesn't exist yet, it shows how to get it and returns true.
    /// </summary>
    internal Func<bool>? TryExplainMissingNote { get; set; }

    /// <summary>Says how to fill the field, or shows how to get the missing note.</summary>
    internal void ExplainInput()
    {
        if (TryExplainMissingNote?.Invoke() == true) return;
        var how = NotNeededReason ?? (Keypad is null ? "^field_notes" : "^field_word");
        if (Content == "") ExplainInput(how); else ReasonBubble.Show(how);
    }

    // --- selecting and typing ----------------------------------------------------------------------------------

    /// <summary>Selects the whole text, so that the next key of the keypad replaces it.</summary>
    internal void SelectAll()
    {
        selection.Active = Content != "";
        selection.Width = MathF.Min(txt_content.Object.Width, TextLayout.MeasureWidth(txt_content.Content, txt_content.Style));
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

    /// <summary>Also selects the text if the field has a keypad: a click keeps it selected until the player types.</summary>
    internal override void MarkWrong(Text why)
    {
        base.MarkWrong(why);
        if (Keypad is null) return;
        SelectAll();
        if (Keypad.IsEnabled) Keypad.Open();        // takes the keyboard back from the button that was pressed
    }

    /// <summary>
    /// Handles a key of the keypad: a character is appended, null deletes the
    /// last one. A selected text and a dropped note are replaced as a whole.
    /// </summary>
    internal void PressKey(string? key)
    {
        var isReplaced = holdsNote || selection.Active;
        var content = isReplaced ? "" : Content;
        if (key is not null) content += key;
        else if (content != "") content = content[..^1];
        SetContent(content, isEntered: true);
    }
}
