using Engine;
using SkiaSharp;

namespace Game;

/// <summary>A field that takes notes. It lights up under one, says how it is filled, and why what it holds isn't right.</summary>
public abstract class NoteField : Component, ITakesNotes
{
    private protected Panel frame = null!;
    private protected SKColor borderColor, accentColor;

    /// <summary>Key of what it waits for; "" for anything.</summary>
    private protected string expected = "";
    Text? reasonShown;
    Running? explanation;

    /// <summary>Says how it is filled, until the player goes on.</summary>
    internal void Explain(string how)
    {
        ResetLook();
        Highlight(accentColor);
        ShowPlaceholder(how);
        frame.Object.Nod(1.02f);        // it may stand there already
        explanation = this.WhenGoneOn(ResetLook);
    }

    /// <summary>What it holds isn't right: says why, until it holds something else.</summary>
    internal virtual void Refuse(Text? why = null)
    {
        ResetLook();
        if ((reasonShown = why) is null) return;
        why!.Object.Active = true;
        Highlight(Theme.Danger);
        frame.Object.Nod(1.02f);
    }

    /// <summary>Shows again what it holds, or asks for.</summary>
    private protected void ResetLook()
    {
        explanation?.Stop();
        Highlight(null);
        ShowPlaceholder(null);
        if (reasonShown is { } why) why.Object.Active = false;
        reasonShown = null;
    }

    /// <summary>What it waits for, with the ways in which that comes there.</summary>
    private protected string PlaceholderText(bool isTyped) => expected == "" ? I18N.Say(isTyped ? "^field_word" : "^password_tip01") : I18N.Say(isTyped ? "^field_type" : "^field_drop", I18N.Say(expected));

    /// <summary>In place of the content that it hasn't got.</summary>
    /// <param name="hint">Key of what is said for a moment; else it invites.</param>
    private protected abstract void ShowPlaceholder(string? hint);

    private protected virtual void Highlight(SKColor? color) => (frame.Border, frame.BorderWidth) = (color ?? borderColor, color is null ? 1 : 2);

    /// <summary>Pictures have no words for it.</summary>
    public virtual string WhyNot(ClueRow clue) => clue.form is 3 or 4 ? "^field_picture" : "";
    public bool Takes(ClueRow clue) => WhyNot(clue) == "";
    public abstract void Drop(ClueRow clue);

    public void SetEnter() => Highlight(accentColor);
    public void SetExit() => ResetLook();
}
