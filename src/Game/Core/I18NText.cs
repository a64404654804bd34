using Engine;

namespace Game;

/// <summary>Binds the text beside it to a key; a change of language shows at once.</summary>
public sealed class I18NText : Component
{
    string key = "";
    string[] values = [];
    Func<string>? compose;

    public string Key => key;

    /// <summary>Shows the text of a key that begins with "^", with the values in its places {0}, {1}, ..., or the words as they stand.</summary>
    public void updateTranslation2(string keyOrWords, params string[] values)
    {
        (key, this.values, compose) = (keyOrWords, values, null);
        Render();
    }

    /// <summary>Shows words that are put together from several texts, now and in every new language.</summary>
    public void Compose(Func<string> compose)
    {
        (key, this.compose) = ("", compose);
        Render();
    }

    void Render() => Object.Get<Text>()!.Content = compose is not null ? compose() : key.StartsWith('^') ? I18N.Say(key, values) : key.Trim();

    // Words that somebody gave the text directly stay.
    void Refresh(LanguageCode language) { if (compose is not null || key.StartsWith('^')) Render(); }
    protected override void Created() { I18N.OnLanguageChanged += Refresh; Refresh(I18N.instance.gameLang); }
    protected override void Destroyed() => I18N.OnLanguageChanged -= Refresh;
}
