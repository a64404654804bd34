namespace Game;

/// <summary>What is at hand in every file of the game, beside the <see cref="Kit"/>.</summary>
public static class Central
{
    public static GameManager gameManager => GameManager.Instance;

    /// <summary>The state of the current player.</summary>
    public static PlayerData playerdata => gameManager.player.playerdata;
}
