using Engine;

namespace Game;

/// <summary>Hands out the pictures of people by name.</summary>
public sealed class VorlaResources
{
    public static VorlaResources instance { get; } = new();

    /// <summary>Null when nobody has this name.</summary>
    public Sprite? LoadAvatar(string name) => gameManager.AvatarSpriteAtlas?[name];
}
