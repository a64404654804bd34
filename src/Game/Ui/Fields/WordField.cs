using Data;
using Engine;
using SkiaSharp;

namespace Game;

/// <summary>A field for one word that is typed, or dropped as a note anywhere on what holds this.</summary>
sealed class WordField : Component, ITakesNotes
{
    const float Explaining = 4;

    readonly InputField input = TextField(maxLength: 24, waits: false);
    readonly Panel frame;
    readonly Palette brand;
    readonly SKColor line;
    readonly string placeholder;
    Text? refusal;

    /// <summary>The player presses Enter in it.</summary>
    public event Action? Submitted { add => input.Submitted += value; remove => input.Submitted -= value; }

    public string Text { get => input.Text; set => input.Text = value; }
    public SceneObject Field => frame.Object;

    /// <param name="placeholder">Key of what is asked for.</param>
    /// <param name="font">In which every letter can be told apart, where it counts.</param>
    public WordField(string placeholder, Palette brand, string? font = null)
    {
        (this.placeholder, this.brand) = (placeholder, brand);
        input.Style = input.Style with { Color = brand.Ink, Font = font ?? input.Style.Font };
        input.PlaceholderColor = brand.Soft;
        input.Changed += _ => Rest();
        frame = input.Object.Parent!.Get<Panel>()!;
        frame.Color = brand.Sheet;
        line = frame.Border!.Value.Mix(brand.Ink, 0.2f);
        Rest();
    }

    /// <summary>It is empty: says for a moment how it is filled.</summary>
    public void Explain(string how = "^field_word")
    {
        Rest();
        Light(brand.Accent);
        input.Placeholder = I18N.Say(how);
        Delay(Explaining, Rest);
    }

    /// <summary>What stands there wasn't right: it can be mended, or typed over. The reason stays as long.</summary>
    public void Refuse(Text? why = null)
    {
        Rest();
        input.TypeAgain();
        if ((refusal = why) is null) return;
        why!.Object.Active = true;
        Light(Theme.Danger);
    }

    void Rest()
    {
        CancelCalls(Rest);
        Light(null);
        input.Placeholder = I18N.Say(placeholder);
        if (refusal is { } why) why.Object.Active = false;
        refusal = null;
    }

    void Light(SKColor? color) => (frame.Border, frame.BorderWidth) = (color ?? line, color is null ? 1 : 2);

    bool ITakesNotes.Takes(ClueRow clue) => clue.form is not (3 or 4);
    void ITakesNotes.SetEnter() => Light(brand.Accent);
    void ITakesNotes.SetExit() => Rest();

    void ITakesNotes.Decline(ClueRow clue) => Explain("^field_picture");

    void ITakesNotes.Drop(ClueRow clue)
    {
        input.Text = Clue.Text(clue);
        input.Focus();
    }
}
