using Engine;
using SkiaSharp;

namespace Game;

/// <summary>Letters and figures to press, for passwords that the player knows by heart.</summary>
/// <param name="touched">Takes a character, or null for one to be taken back.</param>
sealed class Keypad(Action<string?> touched, Palette brand, float size = 46) : Component, ITyping
{
    public static readonly string[] Letters = ["1234567890", "qwertyuiop", "asdfghjkl", "zxcvbnm"], Figures = ["123456", "7890"];

    const float Apart = 6, Margin = 16;

    readonly List<Text> letters = [];
    bool capitals;

    /// <summary>Enter, on real keys.</summary>
    public event Action? Submitted;

    /// <summary>It has come up, or has gone.</summary>
    public event Action<bool>? Turned;

    public void Open()
    {
        Object.Active = true;
        Object.ToFront();
        Stage.Current.Input.SetFocus(this);
    }

    /// <param name="above">Something over the keys, as broad as they are.</param>
    internal Keypad Look(string[] rows, Text? above = null)
    {
        Object.With(new Panel { Color = brand.Sheet, Radius = 14, Border = brand.Line, Shadow = 18 })
            .With(new LayoutGroup { Hugs = true, Spacing = Apart, Across = 0.5f, Left = Margin, Right = Margin, Top = Margin, Bottom = Margin });
        if (above is not null) this.Holds(above.At(0, 0, rows[0].Length * (size + Apart) - Apart, 0));
        foreach (var row in rows)
        {
            var keys = Row(Apart, row.Select(Letter));
            keys.Height = size;
            if (row == rows[^1]) keys.Holds([.. rows == Letters ? [Sign("arrow-up", Shift)] : Array.Empty<SceneObject>(), Sign("back", () => touched(null))]);
            Object.Add(keys);
        }
        return this.Name("keyCode");
    }

    SceneObject Letter(char letter)
    {
        var key = Kit.Button(letter.ToString(), () => touched(capitals ? char.ToUpperInvariant(letter).ToString() : letter.ToString()), brand: brand).At(0, 0, size, size);
        var label = key.Caption().Fill();
        label.Ellipsis = false;
        letters.Add(label);
        return key.Name("key" + letter);
    }

    SceneObject Sign(string icon, Action action) => IconButton(icon, action, size, brand.Ink, brand).Name("key-" + icon);

    // --- whoever types on real keys means these --------------------------------------------------------------------

    protected override void Enabled()
    {
        Stage.Current.Input.SetFocus(this);
        Turned?.Invoke(true);
    }

    protected override void Disabled() => Turned?.Invoke(false);

    void ITyping.Type(string text)
    {
        foreach (var typed in text.Where(typed => letters.Any(key => key.Content.Equals(typed.ToString(), StringComparison.OrdinalIgnoreCase)))) touched(typed.ToString());
    }

    void ITyping.Press(InputEvent key)
    {
        if (key.Key == Key.Backspace) touched(null);
        if (key.Key == Key.Enter) Submitted?.Invoke();
    }

    void ITyping.Compose(string unfinished) { }
    void ITyping.FocusChanged(bool focused) { }
    SKRect ITyping.Caret => Object.ScreenRect;

    void Shift()
    {
        capitals = !capitals;
        foreach (var letter in letters) letter.Say(capitals ? letter.Content.ToUpperInvariant() : letter.Content.ToLowerInvariant());
    }
}
