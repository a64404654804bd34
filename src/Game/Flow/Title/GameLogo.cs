namespace Game;

/// <summary>The game's title as a picture, in the player's language.</summary>
public sealed class GameLogo : Component
{
    readonly Image picture = new();

    /// <summary>X of the first letter; null if the picture is centered.</summary>
    readonly float? leftEdge;

    GameLogo(float? leftEdge)
    {
        this.leftEdge = leftEdge;
        Object.With(picture);
    }

    public static SceneObject MakeCentered() => new GameLogo(leftEdge: null).At(0, 0, 1200, 320);
    public static SceneObject MakeLeftAligned(float left) => new GameLogo(left).FromTopLeft(0, 88, 900, 240);

    protected override void Created()
    {
        I18N.OnLanguageChanged += Show;
        Show(I18N.instance.gameLang);
    }

    protected override void Destroyed() => I18N.OnLanguageChanged -= Show;

    void Show(LanguageCode language)
    {
        picture.Source = "Logo/game_" + language;
        if (leftEdge is not { } edge) return;
        // The long English title fills its picture, the Chinese one is centered in it.
        var firstLetterX = language == LanguageCode.EN ? 28 : 288;
        Object.X = edge - firstLetterX;
    }
}
