namespace Game;

/// <summary>Finds the portraits of people, and the logos of companies, by name.</summary>
public sealed class VorlaResources
{
    public static VorlaResources instance { get; } = new();

    /// <summary>The portrait or logo, or null if there is none.</summary>
    public Sprite? LoadAvatar(string name) => gameManager.AvatarSpriteAtlas?[name];
}
