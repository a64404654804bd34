namespace Game;

/// <summary>Shortcuts that every file of the game can use without a class name, like those of the <see cref="Kit"/>.</summary>
public static class Central
{
    public static GameManager gameManager => GameManager.Instance;

    /// <summary>The open desktop. Code that also runs without one asks for gameManager.homeScene.</summary>
    public static HomeScene Home => gameManager.homeScene!;

    /// <summary>The state of the current player.</summary>
    public static PlayerData playerdata => gameManager.player.playerdata;

    /// <summary>Ids of the table rows to which the story's rules give this name.</summary>
    public static string[] FindIds(RowName name) => gameManager.dataManager.Rules.Names[name];

    /// <summary>The same for a name that belongs to a single row.</summary>
    public static string FindId(RowName name) => FindIds(name)[0];
}
