using Engine;
using SkiaSharp;

namespace Game;

// Somebody calls into the middle of a word: the letters go on to where they were being typed, and where that can be seen the return behind them, too.
// Else space and return lead the call on, unless the hands are still typing. Whoever has written something beside the call sends it, however long that was read over.
partial class VideoDialog : ITyping
{
    const float Word = 1.5f;

    double typed = double.NegativeInfinity;     // the last letter
    bool isComposing;

    InputField? Field => interrupted is InputField { Alive: true, ReadOnly: false } written ? written : null;
    bool IsTyping => isComposing || Clock.Now - typed < Word;

    void ITyping.Type(string text)
    {
        if (text == " " && !IsTyping) return;
        isComposing = false;
        if (text != " ") typed = Clock.Now;
        Field?.Type(text);
    }

    void ITyping.Compose(string unfinished)
    {
        isComposing = unfinished != "";
        Field?.Compose(unfinished);
    }

    bool ITyping.IsComposing => isComposing;

    void ITyping.Press(InputEvent key)
    {
        if (key.Key is not (Key.Space or Key.Enter) || Sends(key.Key)) Field?.Press(key);
    }

    /// <summary>True if the key sends what the player has written beside the call.</summary>
    bool Sends(Key key) => key == Key.Enter && IsDeskLit && (IsTyping || typed > opened && Field?.Text != "") && !isComposing;

    void ITyping.FocusChanged(bool focused) { }
    SKRect ITyping.Caret => Field?.Caret ?? default;
}
