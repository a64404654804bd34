namespace Game;

// Keyboard input during a call. If the call interrupts the player while typing, characters still go to that field,
// and so does return if the field is visible. Otherwise space and return advance the call, but not while the
// player is typing. If the player has typed during the call, return submits the field, even after a long pause.
partial class VideoDialog : ITyping
{
    /// <summary>Seconds after a character in which the player is probably still typing.</summary>
    const float WordPause = 1.5f;

    double? lastTyped;          // when the last character was typed
    bool isComposing;

    /// <summary>The field in which the player was writing when the call came, or null.</summary>
    InputField? InterruptedField => formerFocus is InputField { Alive: true, ReadOnly: false } input ? input : null;

    /// <summary>True while the player is typing, so that space and return aren't meant for the call.</summary>
    bool IsTyping => isComposing || Clock.Now - lastTyped < WordPause;

    /// <summary>Passes a character on to the field that the call has interrupted, so that the player can go on typing.</summary>
    void ITyping.Type(string text)
    {
        isComposing = false;
        // Only other characters count as typing: WordPause after the last one, space advances the call.
        if (text != " ") lastTyped = Clock.Now;
        InterruptedField?.Type(text);
    }

    void ITyping.Compose(string unfinished)
    {
        isComposing = unfinished != "";
        InterruptedField?.Compose(unfinished);
    }

    bool ITyping.IsComposing => isComposing;

    /// <summary>Passes on all other keys, such as backspace, and return if it submits the field.</summary>
    void ITyping.Press(InputEvent key)
    {
        if (!CanAdvance(key.Key)) InterruptedField?.Press(key);
    }

    /// <summary>True for space and return, except for a return that submits what the player has typed.</summary>
    bool CanAdvance(Key key) => key == Key.Space || (key == Key.Enter && !ReturnSubmitsField);

    /// <summary>True if return submits the interrupted field, because the player has typed in it during the call.</summary>
    bool ReturnSubmitsField
    {
        get
        {
            if (!CanPlayerWork || isComposing) return false;
            var hasTypedDuringCall = lastTyped > openedAt && InterruptedField?.Text != "";
            return IsTyping || hasTypedDuringCall;
        }
    }

    void ITyping.FocusChanged(bool focused) { }
    SKRect ITyping.Caret => InterruptedField?.Caret ?? default;
}
