using Engine;

namespace Game;

/// <summary>A field for one word that is typed, or dropped as a note anywhere on what holds this.</summary>
sealed class WordField : NoteField
{
    readonly InputField input = TextField(maxLength: 24, onlyTyped: false);

    /// <summary>The player presses Enter in it.</summary>
    public event Action? Submitted { add => input.Submitted += value; remove => input.Submitted -= value; }

    public string Text { get => input.Text; set => input.Text = value; }
    public SceneObject Field => frame.Object;

    /// <param name="wanted">Key of what it waits for.</param>
    /// <param name="font">In which every letter can be told apart, where it counts.</param>
    public WordField(string wanted, Palette brand, string? font = null)
    {
        (this.wanted, accent) = (wanted, brand.Accent);
        input.Style = input.Style with { Color = brand.Ink, Font = font ?? input.Style.Font };
        input.PlaceholderColor = brand.Soft;
        input.Changed += _ => Rest();
        frame = input.Object.Parent!.Get<Panel>()!;
        frame.Color = brand.Sheet;
        line = frame.Border!.Value.Mix(brand.Ink, 0.2f);
        Rest();
    }

    /// <summary>As Return does it.</summary>
    public void Submit() => input.Submit();
    public void Focus() => input.Focus();

    /// <summary>What stands there can be mended, or typed over.</summary>
    internal override void Refuse(Text? why = null)
    {
        base.Refuse(why);
        input.TypeAgain();
    }

    private protected override void Ask(string? how) => input.Placeholder = how is null ? Invitation(isTyped: true) : I18N.Say(how);

    public override void Drop(ClueRow clue)
    {
        input.Text = Clue.Text(clue);
        input.Focus();
    }
}
