using Engine;
using SkiaSharp;

namespace Game;

/// <summary>A field that takes notes. It lights up under one, says how it is filled, and why what it holds isn't right.</summary>
public abstract class NoteField : Component, ITakesNotes
{
    const float Explaining = 4;

    private protected Panel frame = null!;
    private protected SKColor line, accent;

    /// <summary>Key of what it asks for.</summary>
    private protected string placeholder = "";
    Text? refusal;

    /// <summary>Says for a moment how it is filled.</summary>
    internal void Explain(string how)
    {
        Rest();
        Light(accent);
        Ask(how);
        Delay(Explaining, Rest);
    }

    /// <summary>What it holds isn't right: says why, until it holds something else.</summary>
    internal virtual void Refuse(Text? why = null)
    {
        Rest();
        if ((refusal = why) is null) return;
        why!.Object.Active = true;
        Light(Theme.Danger);
        frame.Object.Nod(1.02f);        // it may have been said before
    }

    /// <summary>Shows again what it holds, or asks for.</summary>
    private protected void Rest()
    {
        StopTimers(Rest);
        Light(null);
        Ask(placeholder);
        if (refusal is { } why) why.Object.Active = false;
        refusal = null;
    }

    /// <summary>In place of the content that it hasn't got.</summary>
    private protected abstract void Ask(string what);

    private protected virtual void Light(SKColor? color) => (frame.Border, frame.BorderWidth) = (color ?? line, color is null ? 1 : 2);

    /// <summary>Pictures have no words for it.</summary>
    public virtual bool Takes(ClueRow clue) => clue.form is not (3 or 4);
    public abstract void Drop(ClueRow clue);

    public void Decline(ClueRow clue)
    {
        if (clue.form is 3 or 4) Explain("^field_picture");
    }

    public void SetEnter() => Light(accent);
    public void SetExit() => Rest();
}
