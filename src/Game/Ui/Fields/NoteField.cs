namespace Game;

/// <summary>
/// A field that takes notes. It lights up while a note is dragged over it, and says how to fill it or why its content is wrong.
/// </summary>
public abstract class NoteField : Component, INoteTarget
{
    private protected readonly Panel frame;
    private protected readonly SKColor accentColor;
    readonly SKColor borderColor;
    readonly string expected;
    Text? shownError;
    Coroutine? explanationEnd;

    /// <param name="frame">Its present border colour is that of a field without highlight.</param>
    /// <param name="expected">Text key for what belongs in the field, such as a password; "" for anything.</param>
    private protected NoteField(Panel frame, string expected, SKColor accentColor)
    {
        this.frame = frame;
        this.expected = expected;
        this.accentColor = accentColor;
        borderColor = frame.Border!.Value;
    }

    private protected bool IsMarkedWrong => shownError is not null;

    /// <summary>Shows how to fill the field, until the player's next press.</summary>
    internal void ExplainInput(string how)
    {
        ResetLook();
        Highlight(accentColor);
        ShowPlaceholder(how);
        frame.Object.Pulse(1.02f);        // draws attention even if the text was already visible
        explanationEnd = this.AfterNextPress(ResetLook);
    }

    /// <summary>Marks the content as wrong until it changes, and shows the reason.</summary>
    internal virtual void MarkWrong(Text why)
    {
        ResetLook();
        shownError = why;
        why.Object.Active = true;
        Highlight(Theme.Danger);
        frame.Object.Pulse(1.02f);
    }

    /// <summary>Marks the content as wrong, and shows these words as the reason.</summary>
    internal void MarkWrong(Text why, string words)
    {
        why.SetText(words);
        MarkWrong(why);
    }

    /// <summary>Removes highlight, explanation and error, and shows the content or the usual placeholder.</summary>
    private protected void ResetLook()
    {
        explanationEnd?.Stop();
        Highlight(color: null);
        ShowPlaceholder(explanation: null);
        if (shownError is not null) shownError.Object.Active = false;
        shownError = null;
    }

    /// <summary>Returns the usual placeholder: "Password: drop a note here", or "Drop a note here" if any text fits.</summary>
    /// <param name="isTyped">True if the player can also type in the field.</param>
    private protected string PlaceholderText(bool isTyped)
    {
        if (expected == "") return I18N.Say(isTyped ? "^field_word" : "^password_tip01");
        return I18N.Say(isTyped ? "^field_type" : "^field_drop", I18N.Say(expected));
    }

    /// <summary>Sets the placeholder, which is shown while the field is empty.</summary>
    /// <param name="explanation">Key of a temporary text, which may
    /// also cover the content; null for the usual placeholder.</param>
    private protected abstract void ShowPlaceholder(string? explanation);

    private protected virtual void Highlight(SKColor? color)
    {
        frame.Border = color ?? borderColor;
        frame.BorderWidth = color is null ? 1 : 2;
    }

    /// <summary>Refuses pictures: they have no text to enter.</summary>
    public virtual string RefusalReason(ClueRow clue) => Clue.IsPicture(clue) ? "^field_picture" : "";
    public bool Accepts(ClueRow clue) => RefusalReason(clue) == "";
    public abstract void Drop(ClueRow clue);

    public void SetEnter() => Highlight(accentColor);
    public void SetExit() => ResetLook();
}
