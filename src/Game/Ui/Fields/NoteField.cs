using Engine;
using SkiaSharp;

namespace Game;

/// <summary>A field that takes notes. It lights up under one, says how it is filled, and why what it holds isn't right.</summary>
public abstract class NoteField : Component, ITakesNotes
{
    private protected Panel frame = null!;
    private protected SKColor line, accent;

    /// <summary>Key of what it waits for; "" for anything.</summary>
    private protected string wanted = "";
    Text? refusal;
    Running? explains;

    /// <summary>Says how it is filled, until the player goes on.</summary>
    internal void Explain(string how)
    {
        Rest();
        Light(accent);
        Ask(how);
        frame.Object.Nod(1.02f);        // it may stand there already
        explains = this.WhenGoneOn(Rest);
    }

    /// <summary>What it holds isn't right: says why, until it holds something else.</summary>
    internal virtual void Refuse(Text? why = null)
    {
        Rest();
        if ((refusal = why) is null) return;
        why!.Object.Active = true;
        Light(Theme.Danger);
        frame.Object.Nod(1.02f);
    }

    /// <summary>Shows again what it holds, or asks for.</summary>
    private protected void Rest()
    {
        explains?.Stop();
        Light(null);
        Ask(null);
        if (refusal is { } why) why.Object.Active = false;
        refusal = null;
    }

    /// <summary>What it waits for, with the ways in which that comes there.</summary>
    private protected string Invitation(bool isTyped) => wanted == "" ? I18N.Say(isTyped ? "^field_word" : "^password_tip01") : I18N.Say(isTyped ? "^field_type" : "^field_drop", I18N.Say(wanted));

    /// <summary>In place of the content that it hasn't got.</summary>
    /// <param name="how">Key of what is said for a moment; else it invites.</param>
    private protected abstract void Ask(string? how);

    private protected virtual void Light(SKColor? color) => (frame.Border, frame.BorderWidth) = (color ?? line, color is null ? 1 : 2);

    /// <summary>Pictures have no words for it.</summary>
    public virtual string WhyNot(ClueRow clue) => clue.form is 3 or 4 ? "^field_picture" : "";
    public bool Takes(ClueRow clue) => WhyNot(clue) == "";
    public abstract void Drop(ClueRow clue);

    public void SetEnter() => Light(accent);
    public void SetExit() => Rest();
}
