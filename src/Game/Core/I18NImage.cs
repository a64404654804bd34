using Engine;

namespace Game;

/// <summary>Shows the picture beside it in the player's language: "*" in the path stands for _EN, _CN or _TC.</summary>
public sealed class I18NImage(string path) : Component
{
    internal void Render(LanguageCode language) => Object.Get<Image>()!.Source = path.Replace("*", "_" + language);

    protected override void Created() => I18N.OnLanguageChanged += Render;
    protected override void Destroyed() => I18N.OnLanguageChanged -= Render;
}
