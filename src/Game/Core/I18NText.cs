namespace Game;

/// <summary>
/// Shows the text of a key, and updates it when the language changes. It sits on the same object as the <see cref="Text"/>.
/// </summary>
public sealed class I18NText : Component
{
    string key = "";
    string[] values = [];
    Func<string>? compose;

    public string Key => key;

    /// <summary>
    /// Shows the text of a key that begins with "^", with the values in
    /// the places of {0}, {1}, ... Anything else is shown unchanged.
    /// </summary>
    public void updateTranslation2(string keyOrWords, params string[] values)
    {
        key = keyOrWords;
        this.values = values;
        compose = null;     // the key replaces a text that was built by a function
        Render();
    }

    /// <summary>Shows a text that the function builds, and builds it again when the language changes.</summary>
    public void Compose(Func<string> compose)
    {
        key = "";
        this.compose = compose;
        Render();
    }

    bool HasKey => key.StartsWith('^');

    void Render()
    {
        var label = Object.Get<Text>()!;
        if (compose is not null) label.Content = compose();
        else label.Content = HasKey ? I18N.Say(key, values) : key.Trim();
    }

    protected override void Created()
    {
        I18N.OnLanguageChanged += Translate;
        Translate(I18N.instance.gameLang);
    }

    protected override void Destroyed() => I18N.OnLanguageChanged -= Translate;

    void Translate(LanguageCode language)
    {
        // Any other text is the same in every language, or was set directly on the label.
        if (compose is not null || HasKey) Render();
    }
}
