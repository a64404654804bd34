using Engine;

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
        (key, this.compose) = ("", compose);
        Render();
    }

    void Render()
    {
        var text = key.StartsWith('^') ? I18N.Say(key, values) : key.Trim();
        Object.Get<Text>()!.Content = compose is null ? text : compose();
    }

    // Without a key or a function the text was set directly, and stays.
    void Refresh(LanguageCode language) { if (compose is not null || key.StartsWith('^')) Render(); }
    protected override void Created() { I18N.OnLanguageChanged += Refresh; Refresh(I18N.instance.gameLang); }
    protected override void Destroyed() => I18N.OnLanguageChanged -= Refresh;
}
