namespace Game;

/// <summary>
/// Handles clicks and keys of its field, which has the keyboard focus after a click. A click offers to
/// paste while the clipboard holds text. Otherwise the field explains itself, and the evidence box opens.
/// </summary>
public sealed class PasteInputField : Component, IClick, ITyping
{
    const int MaxLength = 500;

    readonly DragInputField field;
    readonly SceneObject pasteButton;
    bool isButtonShown;

    internal PasteInputField(DragInputField field)
    {
        this.field = field;
        pasteButton = MainButton("^btn_paste", Click, icon: "copy").Name("btn_paste").Hide();
        pasteButton.Scale = Vector2.Zero;       // ShowButton lets it grow
    }

    /// <summary>Adds the "Paste" button last, in front of the icons that were added to the field.</summary>
    protected override void Created() => Object.Add(pasteButton.FromRight(6, 132, 44));

    // --- keys --------------------------------------------------------------------------------------------------

    void ITyping.Type(string text) => field.ExplainInput();
    void ITyping.Compose(string unfinished) { }
    void ITyping.FocusChanged(bool focused) { }
    SKRect ITyping.Caret => Object.ScreenRect;
    void ITyping.Press(InputEvent key) => PressKey(key);

    /// <summary>Handles a key of the keyboard. The field's keypad passes on those that it doesn't need.</summary>
    internal void PressKey(InputEvent key)
    {
        if (key is { Key: Key.A, Control: true }) field.SelectAll();
        if (key is { Key: Key.C, Control: true }) field.CopySelection();
        if (key is { Key: Key.V, Control: true }) Paste();
        if (key is { Key: Key.Enter, Repeated: false }) HandleEnter();
    }

    /// <summary>
    /// Presses the window's main button, which explains the first empty field
    /// if there is one. Only a field without such a button explains itself.
    /// </summary>
    void HandleEnter()
    {
        var isHandled = Stage.Current.Input.Offer(Key.Enter);
        if (!isHandled && field.Content == "") field.ExplainInput();
    }

    // --- clicks ------------------------------------------------------------------------------------------------

    /// <summary>Selects the text at a double click. Offers to paste, or explains the field if the clipboard is empty.</summary>
    void IClick.Click(PointerEvent e)
    {
        Stage.Current.Input.SetFocus(this);
        var isDoubleClick = e.Clicks > 1;
        if (isDoubleClick) field.SelectAll();
        else field.Deselect();
        field.Keypad?.Open();
        var canPaste = Clipboard.Text.Length > 0;
        if (canPaste) ShowButton();
        else HelpToFindNote();
    }

    /// <summary>
    /// If the player has yet to get the note for this field, says how. Otherwise opens
    /// the evidence box, where the note may be, unless the desktop's tools are locked.
    /// </summary>
    void HelpToFindNote()
    {
        if (field.TryExplainMissingNote?.Invoke() == true) return;
        if (field.Content == "") field.ExplainInput();
        var needsInput = field.NotNeededReason is null;
        var areToolsLocked = gameManager.homeScene?.Dock.CanOpenTools != true;
        if (needsInput && !areToolsLocked) Home.Evidence.Show();
    }

    /// <summary>Hides the "Paste" button and ends the selection when the player presses something else.</summary>
    protected override void Frame()
    {
        var input = Stage.Current.Input;
        if (!input.WentDown) return;
        var pressed = input.Hit(input.Pixel);
        if (pressed is null || pressed.IsIn(Object)) return;
        CloseButton();
        var isOnKeypad = pressed.GetAbove<Keypad>() is not null;
        if (!isOnKeypad) field.Deselect();      // a key of the keypad replaces the selected text
    }

    // --- the "Paste" button ------------------------------------------------------------------------------------

    /// <summary>A click on the "Paste" button.</summary>
    public void Click() => Paste();

    /// <summary>Replaces the field's text by that of the clipboard.</summary>
    void Paste()
    {
        CloseButton();
        var text = Clipboard.Text.Trim();
        if (text == "") return;
        Stage.Current.Input.SetFocus(null);     // so that Enter presses the window's button
        field.SetContent(Shorten(text), isEntered: true);
    }

    /// <summary>Cuts a text to the maximum length, but never splits a character that takes two places in the string.</summary>
    static string Shorten(string text)
    {
        if (text.Length <= MaxLength) return text;
        var splitsCharacter = char.IsHighSurrogate(text[MaxLength - 1]);
        return splitsCharacter ? text[..(MaxLength - 1)] : text[..MaxLength];
    }

    public void ShowButton()
    {
        if (isButtonShown) return;
        isButtonShown = true;
        pasteButton.Active = true;
        ScaleButton(1, Eases.OutBack);
    }

    public void CloseButton()
    {
        if (!isButtonShown) return;
        isButtonShown = false;
        ScaleButton(0, Eases.OutQuad).Then(() => pasteButton.Active = false);
    }

    Tween ScaleButton(float scale, Ease ease)
    {
        pasteButton.KillTweens();
        return pasteButton.ScaleTo(scale, 0.2f).With(ease);
    }
}
