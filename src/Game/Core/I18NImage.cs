namespace Game;

/// <summary>
/// Shows a picture in the player's language: "*" in its path is replaced by
/// _EN, _CN or _TC. It sits on the same object as the <see cref="Image"/>.
/// </summary>
public sealed class I18NImage(string path) : Component
{
    internal void Render(LanguageCode language) => Object.Get<Image>()!.Source = path.Replace("*", "_" + language);

    protected override void Created() => I18N.OnLanguageChanged += Render;
    protected override void Destroyed() => I18N.OnLanguageChanged -= Render;
}
