namespace Game;

/// <summary>What is at hand in every file of the game, beside the <see cref="Kit"/>.</summary>
public static class Central
{
    public static GameManager gameManager => GameManager.Instance;

    /// <summary>The state of the current player.</summary>
    public static PlayerData playerdata => gameManager.player.playerdata;

    /// <summary>Ids of the rows that have this name in the story's rules.</summary>
    public static string[] Named(string name) => gameManager.dataManager.Rules.Names[name];
}
