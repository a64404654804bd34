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

    /// <param name="expected">Key of what it waits for.</param>
    /// <param name="font">In which every letter can be told apart, where it counts.</param>
    public WordField(string expected, Palette brand, string? font = null)
    {
        (this.expected, accentColor) = (expected, brand.Accent);
        input.Style = input.Style with { Color = brand.Ink, Font = font ?? input.Style.Font };
        input.PlaceholderColor = brand.Soft;
        input.Changed += _ => ResetLook();
        frame = input.Object.Parent!.Get<Panel>()!;
        frame.Color = brand.Sheet;
        borderColor = frame.Border!.Value.Mix(brand.Ink, 0.2f);
        ResetLook();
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

    private protected override void ShowPlaceholder(string? hint) => input.Placeholder = hint is null ? PlaceholderText(isTyped: true) : I18N.Say(hint);

    public override void Drop(ClueRow clue)
    {
        input.Text = Clue.Text(clue);
        input.Focus();
    }
}
