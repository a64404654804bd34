using Engine;
using SkiaSharp;

namespace Game;

// Somebody calls into the middle of a word: the letters go on to where they were being typed, and where that can be seen the return behind them, too.
// Else space and return lead the call on, unless the hands are still typing. Whoever has written something beside the call sends it, however long that was read over.
partial class VideoDialog : ITyping
{
    const float WordPause = 1.5f;

    double lastTyped = double.NegativeInfinity;     // the last letter
    bool isComposing;

    InputField? InterruptedField => formerFocus is InputField { Alive: true, ReadOnly: false } written ? written : null;
    bool IsTyping => isComposing || Clock.Now - lastTyped < WordPause;

    void ITyping.Type(string text)
    {
        if (text == " " && !IsTyping) return;
        isComposing = false;
        if (text != " ") lastTyped = Clock.Now;
        InterruptedField?.Type(text);
    }

    void ITyping.Compose(string unfinished)
    {
        isComposing = unfinished != "";
        InterruptedField?.Compose(unfinished);
    }

    bool ITyping.IsComposing => isComposing;

    void ITyping.Press(InputEvent key)
    {
        if (key.Key is not (Key.Space or Key.Enter) || SendsField(key.Key)) InterruptedField?.Press(key);
    }

    /// <summary>True if the key sends what the player has written beside the call.</summary>
    bool SendsField(Key key) => key == Key.Enter && IsDeskLit && (IsTyping || lastTyped > openedAt && InterruptedField?.Text != "") && !isComposing;

    void ITyping.FocusChanged(bool focused) { }
    SKRect ITyping.Caret => InterruptedField?.Caret ?? default;
}
