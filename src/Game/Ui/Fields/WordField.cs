namespace Game;

/// <summary>A field for one word, which the player types or drops as a note.</summary>
sealed class WordField : NoteField
{
    readonly InputField input;

    /// <param name="expected">Text key for what belongs in the field; the placeholder shows it.</param>
    /// <param name="font">Set to a font with distinct letters where similar ones matter.</param>
    public WordField(string expected, Palette brand, string? font = null) : this(MakeInput(brand, font), expected, brand) { }

    WordField(InputField input, string expected, Palette brand) : base(FrameOf(input), expected, brand.Accent)
    {
        this.input = input;
        input.Changed += _ => ResetLook();
        ResetLook();
    }

    /// <summary>Makes a text field in the colours of the brand.</summary>
    static InputField MakeInput(Palette brand, string? font)
    {
        var input = TextField(maxLength: 24, onlyTyped: false);
        input.Style = input.Style with { Color = brand.Ink, Font = font ?? input.Style.Font };
        input.PlaceholderColor = brand.Soft;
        var frame = FrameOf(input);
        frame.Color = brand.Sheet;
        frame.Border = Theme.Line.Mix(brand.Ink, 0.2f);
        return input;
    }

    /// <summary>The panel around the text, which has the border and the background.</summary>
    static Panel FrameOf(InputField input) => input.InFrame().Get<Panel>()!;

    /// <summary>Raised when the player presses Enter in the field.</summary>
    public event Action? Submitted { add => input.Submitted += value; remove => input.Submitted -= value; }

    public string Text { get => input.Text; set => input.Text = value; }
    public SceneObject Field => frame.Object;

    /// <summary>Does the same as Enter in the field.</summary>
    public void Submit() => input.Submit();
    public void Focus() => input.Focus();

    /// <summary>Marks the word as wrong and selects it, so that typing replaces it.</summary>
    internal override void MarkWrong(Text why)
    {
        base.MarkWrong(why);
        input.MarkWrong();
    }

    /// <summary>Does the same without a reason.</summary>
    internal void MarkWrong()
    {
        ResetLook();
        input.MarkWrong();
    }

    private protected override void ShowPlaceholder(string? explanation) =>
        input.Placeholder = explanation is null ? PlaceholderText(isTyped: true) : I18N.Say(explanation);

    public override void Drop(ClueRow clue)
    {
        input.Text = Clue.Text(clue);
        input.Focus();
    }
}
