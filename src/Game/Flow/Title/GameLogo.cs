using Engine;

namespace Game;

/// <summary>The game's title as a picture, in the player's language.</summary>
public sealed class GameLogo : Component
{
    readonly Image picture = new();

    /// <summary>X of the first letter; null if the picture is centered.</summary>
    float? leftEdge;

    GameLogo() => Object.With(picture);

    protected override void Created()
    {
        I18N.OnLanguageChanged += Show;
        Show(I18N.instance.gameLang);
    }

    protected override void Destroyed() => I18N.OnLanguageChanged -= Show;

    void Show(LanguageCode language)
    {
        picture.Source = "Logo/game_" + language;
        // The long English title fills its picture, the Chinese one is centered in it.
        if (leftEdge is { } edge) Object.X = edge - (language == LanguageCode.EN ? 28 : 288);
    }

    public static SceneObject MakeCentered() => new GameLogo().At(0, 0, 1200, 320);
    public static SceneObject MakeLeftAligned(float left) => new GameLogo { leftEdge = left }.FromTopLeft(0, 88, 900, 240);
}
