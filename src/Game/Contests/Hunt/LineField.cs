using Data;
using Engine;

namespace Game;

/// <summary>Where the name of a lamp's line goes. It can be typed, and a note can be dropped anywhere on the bar around it.</summary>
sealed class LineField : Component, ITakesNotes
{
    const float Explaining = 4;

    readonly InputField input = TextField(maxLength: 24, waits: false);
    readonly Panel frame;

    /// <summary>The player presses Enter in it.</summary>
    public event Action? Submitted { add => input.Submitted += value; remove => input.Submitted -= value; }

    public string Text { get => input.Text; set => input.Text = value; }
    public SceneObject Field => frame.Object;

    public LineField()
    {
        input.Style = input.Style with { Font = "mono", Color = NewZhadanDialog.Brand.Ink };
        input.Changed += _ => Rest();
        frame = input.Object.Parent!.Name("line").Get<Panel>()!;
        Rest();
    }

    /// <summary>It is empty: says for a moment how it is filled.</summary>
    public void Explain()
    {
        Rest();
        Light(true);
        input.Placeholder = I18N.Say("^hunt_field");
        Delay(Explaining, Rest);
    }

    /// <summary>What stands there wasn't right: it can be mended, or typed over.</summary>
    public void Keep()
    {
        input.Focus();
        input.SelectAll();
    }

    void Rest()
    {
        CancelCalls(Rest);
        Light(false);
        input.Placeholder = I18N.Say("^hunt_line");
    }

    void Light(bool on) => (frame.Border, frame.BorderWidth) = on ? (NewZhadanDialog.Brand.Accent, 2) : (Theme.Line, 1);

    bool ITakesNotes.Takes(DATA1 clue) => clue.form is not (3 or 4);
    void ITakesNotes.SetEnter() => Light(true);
    void ITakesNotes.SetExit() => Rest();

    void ITakesNotes.Drop(DATA1 clue)
    {
        input.Text = Clue.Text(clue);
        input.Focus();
    }
}
