using Data;

namespace Game;

/// <summary>What is at hand in every file of the game, beside the <see cref="Kit"/>.</summary>
public static class Central
{
    public static GameManager gameManager => GameManager.Instance;

    /// <summary>The state of the current player.</summary>
    public static PlayerData playerdata => gameManager.player.playerdata;

    /// <summary>Ids of the rows to which the story's rules give this name.</summary>
    public static string[] Named(RowName name) => gameManager.dataManager.Rules.Names[name];
}
