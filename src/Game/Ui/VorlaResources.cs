using Engine;

namespace Game;

/// <summary>Hands out the pictures of people by name.</summary>
public sealed class VorlaResources
{
    static VorlaResources? _instance;
    static GameManager _gameManager = null!;

    VorlaResources() => _gameManager = GameManager.Instance;

    public static VorlaResources instance => _instance ??= new();

    /// <summary>Null when nobody has this name.</summary>
    public Sprite? LoadAvatar(string name) => _gameManager.AvatarSpriteAtlas?[name];
}
