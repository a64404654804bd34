using Engine;

namespace Game;

/// <summary>Finds portraits by name.</summary>
public sealed class VorlaResources
{
    public static VorlaResources instance { get; } = new();

    /// <summary>The person's portrait, or null.</summary>
    public Sprite? LoadAvatar(string name) => gameManager.AvatarSpriteAtlas?[name];
}
