using Engine;

namespace Game;

/// <summary>Binds the text beside it to a key; a change of language shows at once.</summary>
public sealed class I18NText : Component
{
    string key = "";
    string[] values = [];

    public string Key => key;

    /// <summary>Shows the text of a key that begins with "^", with the values in its places {0}, {1}, ..., or the words as they stand.</summary>
    public void updateTranslation2(string keyOrWords, params string[] values)
    {
        (key, this.values) = (keyOrWords, values);
        Render();
    }

    void Render() => Object.Get<Text>()!.Content = key.StartsWith('^') ? I18N.instance.getValue(key, values) : key.Trim();

    void Changed(LanguageCode language) => Render();
    protected override void Created() { I18N.OnLanguageChanged += Changed; Render(); }
    protected override void Destroyed() => I18N.OnLanguageChanged -= Changed;
}
