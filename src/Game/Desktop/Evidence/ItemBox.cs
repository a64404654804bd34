using Engine;

namespace Game;

/// <summary>The evidence box with the notebook of clues.</summary>
public sealed partial class ItemBox : Component
{
    static GameManager gameManager => GameManager.Instance;

    [Template("Desktop/itemBox")]
    static SceneObject Look() => new ItemBox();

    /// <summary>Gives the player a clue, unless it is owned.</summary>
    public void AddNewItem(string id, bool isneedhighlight = false) => AddNewItems([id], isneedhighlight);

    public void AddNewItems(string[] ids, bool isneedhighlight = false)
    {
        gameManager.player.playerdata.itemlist.AddRange(ids.Where(id => !Clue.Owned(id)));
        gameManager.saveManager.SavePlayerData(true);
    }
}
