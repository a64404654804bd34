using Engine;
using SkiaSharp;

namespace Game;

// Somebody calls into the middle of a word: the letters go on to where they were being typed. Space and return lead the call on, unless the hands are still typing.
partial class VideoDialog : ITyping
{
    const float Word = 1.5f;

    double typed = double.NegativeInfinity;     // the last letter
    bool isComposing, sends;                    // return was pressed behind a word: its form is sent as soon as the call has gone

    InputField? Field => interrupted is InputField { Alive: true, ReadOnly: false } written ? written : null;
    bool IsTyping => isComposing || Clock.Now - typed < Word;

    void ITyping.Type(string text)
    {
        if (text == " " && !IsTyping) return;
        (isComposing, sends) = (false, false);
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
        if (key.Key is not (Key.Space or Key.Enter)) Field?.Press(key);
        else if (!IsTyping) { if (!key.Repeated) homeScene.eventsystem.Offer(key.Key); }
        else if (key.Key == Key.Enter && !isComposing) sends = true;
    }

    void ITyping.FocusChanged(bool focused) { }
    SKRect ITyping.Caret => Field?.Caret ?? default;
}
