namespace Game;

/// <summary>An on-screen keypad, for passwords that the player knows but has on no note.</summary>
/// <param name="pressed">Called with the character, or with null to delete the last one.</param>
sealed class Keypad(Action<string?> pressed, Palette brand, float size = 46) : Component, ITyping
{
    public static readonly string[] LetterRows = ["1234567890", "qwertyuiop", "asdfghjkl", "zxcvbnm"];
    public static readonly string[] DigitRows = ["123456", "7890"];

    const float KeyGap = 6, Margin = 16;

    readonly List<Text> characterKeys = [];
    bool isShifted;

    /// <summary>Raised when the player presses Enter on the keyboard.</summary>
    public event Action? Submitted;

    /// <summary>Raised for a key of the keyboard that has no counterpart on the keypad.</summary>
    internal event Action<InputEvent>? OtherKeyPressed;

    /// <summary>Raised with true when the keypad appears, with false when it disappears.</summary>
    public event Action<bool>? VisibilityChanged;

    public void Open()
    {
        Object.Active = true;
        Object.ToFront();
        Stage.Current.Input.SetFocus(this);
    }

    /// <summary>Adds the keys. The last row also gets one that deletes and, if there are letters, one for capitals.</summary>
    /// <param name="rows">The characters of each row: <see cref="LetterRows"/> or <see cref="DigitRows"/>.</param>
    /// <param name="header">A text above the keys, as wide as they are.</param>
    internal Keypad MakeKeys(string[] rows, Text? header = null)
    {
        Object.With(new Panel { Color = brand.Sheet, Radius = 14, Border = brand.Line, Shadow = 18 });
        Object.With(new LayoutGroup
        {
            FitsAcross = true, CrossAlign = 0.5f, Spacing = KeyGap, Left = Margin, Right = Margin, Top = Margin, Bottom = Margin,
        });
        var rowWidth = rows[0].Length * (size + KeyGap) - KeyGap;
        if (header is not null) this.WithChildren(header.At(0, 0, rowWidth, 0));

        SceneObject[] keyRows = [.. rows.Select(MakeRow)];
        var lastRow = keyRows[^1];
        if (rows == LetterRows) lastRow.Add(MakeIconKey("arrow-up", Shift));
        lastRow.Add(MakeIconKey("back", Erase));
        return this.Name("keyCode").WithChildren(keyRows);
    }

    SceneObject MakeRow(string characters)
    {
        var row = Row(KeyGap, characters.Select(MakeCharacterKey));
        row.Height = size;
        return row;
    }

    SceneObject MakeCharacterKey(char character)
    {
        var key = Kit.Button(character.ToString(), brand: brand);
        var label = key.Caption().Fill();
        label.Ellipsis = false;
        characterKeys.Add(label);
        key.Clicked += () => pressed(label.Content);        // a capital while the keypad is shifted
        return key.Name("key" + character).At(0, 0, size, size);
    }

    void Erase() => pressed(null);

    SceneObject MakeIconKey(string icon, Action action) =>
        IconButton(icon, action, size, brand.Ink, brand).Name("key-" + icon);

    // --- keyboard input, which counts as pressing the keys on screen -------------------------------------------

    protected override void Enabled()
    {
        Stage.Current.Input.SetFocus(this);
        VisibilityChanged?.Invoke(true);
    }

    protected override void Disabled() => VisibilityChanged?.Invoke(false);

    /// <summary>Handles text that is typed on the keyboard. Characters that the keypad doesn't have are ignored.</summary>
    void ITyping.Type(string text)
    {
        foreach (var typed in text.Where(HasKey)) pressed(typed.ToString());

        bool HasKey(char typed) =>
            characterKeys.Exists(key => key.Content.Equals(typed.ToString(), StringComparison.OrdinalIgnoreCase));
    }

    void ITyping.Press(InputEvent key)
    {
        if (key.Key == Key.Backspace) Erase();
        else if (key.Key == Key.Enter) Submitted?.Invoke();
        else OtherKeyPressed?.Invoke(key);
    }

    void ITyping.Compose(string unfinished) { }
    void ITyping.FocusChanged(bool focused) { }
    SKRect ITyping.Caret => Object.ScreenRect;

    void Shift()
    {
        isShifted = !isShifted;
        foreach (var key in characterKeys)
            key.SetText(isShifted ? key.Content.ToUpperInvariant() : key.Content.ToLowerInvariant());
    }
}
