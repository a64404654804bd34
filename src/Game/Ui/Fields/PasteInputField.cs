using System.Numerics;
using Engine;
using SkiaSharp;

namespace Game;

/// <summary>
/// Handles clicks and keys of its field, which has the keyboard focus after a click. A click offers to
/// paste while the clipboard holds text. Otherwise the field explains itself, and the evidence box opens.
/// </summary>
public sealed class PasteInputField : Component, IClick, ITyping
{
    const int MaxLength = 500;

    readonly DragInputField inputfield;
    readonly SceneObject pasteButton;
    bool isshow;

    internal PasteInputField(DragInputField field)
    {
        inputfield = field;
        pasteButton = MainButton("^btn_paste", Click, icon: "copy").Name("btn_paste").Hide();
        pasteButton.Scale = Vector2.Zero;       // ShowButton lets it grow
    }

    /// <summary>Adds the "Paste" button in front of the icons that were added to the field.</summary>
    protected override void Created() => Object.Add(pasteButton.FromRight(6, 132, 44));

    // --- keys --------------------------------------------------------------------------------------------------

    void ITyping.Type(string text) => inputfield.ExplainInput();
    void ITyping.Compose(string unfinished) { }
    void ITyping.FocusChanged(bool focused) { }
    SKRect ITyping.Caret => Object.ScreenRect;
    void ITyping.Press(InputEvent key) => PressKey(key);

    /// <summary>Handles a key of the keyboard. The field's keypad passes on those that it doesn't need.</summary>
    internal void PressKey(InputEvent key)
    {
        if (key is { Key: Key.A, Control: true }) inputfield.SelectAll();
        if (key is { Key: Key.C, Control: true }) inputfield.CopySelection();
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
        if (!isHandled && inputfield.Content == "") inputfield.ExplainInput();
    }

    // --- clicks ------------------------------------------------------------------------------------------------

    /// <summary>
    /// Offers to paste, if there is something to paste. Otherwise the click shows how to get the
    /// missing note, if there is one, or else how to fill the field, and opens the evidence box for it.
    /// </summary>
    void IClick.Click(PointerEvent e)
    {
        Stage.Current.Input.SetFocus(this);
        var isDoubleClick = e.Clicks > 1;
        if (isDoubleClick) inputfield.SelectAll();
        else inputfield.Deselect();
        inputfield.Keypad?.Open();
        if (Clipboard.Text.Length > 0)
        {
            ShowButton();
            return;
        }
        if (inputfield.TryExplainMissingNote?.Invoke() == true) return;
        if (inputfield.Content == "") inputfield.ExplainInput();
        var isNeeded = inputfield.NotNeededReason is null;
        // Unless the desktop's tools are locked.
        if (isNeeded && gameManager.homeScene is { computerButtonBox.iscanclick: true } home) home.Evidence.Show();
    }

    /// <summary>Hides the "Paste" button and ends the selection when the player presses something else.</summary>
    protected override void Frame()
    {
        var input = Stage.Current.Input;
        if (!input.WentDown) return;
        if (input.Hit(input.Pixel) is not { } pressed || pressed.IsIn(Object)) return;
        CloseButton();
        var isOnKeypad = pressed.GetAbove<Keypad>() is not null;       // the next key replaces the selected text
        if (!isOnKeypad) inputfield.Deselect();
    }

    // --- the "Paste" button ------------------------------------------------------------------------------------

    /// <summary>A click on the "Paste" button.</summary>
    public void Click() => Paste();

    /// <summary>Pastes the clipboard into the field, cut to the maximum length.</summary>
    void Paste()
    {
        var text = Clipboard.Text.Trim();
        if (text.Length > MaxLength)
        {
            var splitsCharacter = char.IsHighSurrogate(text[MaxLength - 1]);
            var length = splitsCharacter ? MaxLength - 1 : MaxLength;
            text = text[..length];
        }
        CloseButton();
        if (text.Length == 0) return;
        Stage.Current.Input.SetFocus(null);     // so that Enter presses the window's button
        inputfield.SetContent(text, isEntered: true);
    }

    /// <summary>Shows the "Paste" button.</summary>
    public void ShowButton()
    {
        if (isshow) return;
        isshow = true;
        pasteButton.Active = true;
        ScaleButton(1, Eases.OutBack);
    }

    /// <summary>Hides the "Paste" button.</summary>
    public void CloseButton()
    {
        if (!isshow) return;
        isshow = false;
        ScaleButton(0, Eases.OutQuad).Then(() => pasteButton.Active = false);
    }

    Tween ScaleButton(float scale, Ease ease)
    {
        pasteButton.KillTweens();
        return pasteButton.ScaleTo(scale, 0.2f).With(ease);
    }
}
