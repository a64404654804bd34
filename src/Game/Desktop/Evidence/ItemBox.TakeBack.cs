using Data;

namespace Game;

// Taking clues back: the notes go, the ids leave the player's lists, and the goals lose what the clues gave.
partial class ItemBox
{
    /// <summary>Takes clues back. The caller saves.</summary>
    public void DeleteSpecialItem(params string[] itemids)
    {
        foreach (var id in itemids)
        {
            if (notes.Remove(id, out var note))
            {
                Home?.goalDialog.Uncount(note.data1);
                foreach (var call in note.data1.videoid.Ids()) Home?.due.Forget(call);
                note.Leave();
            }
            playerdata.itemlist.Remove(id);
            playerdata.temporaryhopelist.Remove(id);
        }
        Home?.due.Forget(itemids.Contains);
        Clue.ShowAgain();
        ForgetPeople();
        ShowCount();
    }

    /// <summary>Nobody stays of whom nothing is known any more.</summary>
    void ForgetPeople()
    {
        foreach (var tab in tabs.FindAll(tab => !notes.Values.Any(note => note.IsIn(tab.notePanel))))
        {
            tabs.Remove(tab);
            tab.notePanel.Object.Destroy();
            tab.Object.Destroy();
        }
        empty.Active = tabs.Count == 0;
        if (tabs.Count > 0 && !tabs.Exists(tab => tab.isselected)) tabs[0].Select();
    }

    /// <summary>Empties the live-stream room's notes of the people with wishes.</summary>
    public void DeleteHopePanel() => Forget(Named(RowName.Wishes));

    /// <summary>Removes the boss of the live-stream room.</summary>
    public void DeleteBossHopePanel() => Forget(Named(RowName.Boss));

    void Forget(string[] people)
    {
        bool IsTheirs(string id) => Clue.Row(id)?.role.Ids().Any(people.Contains) == true;
        DeleteSpecialItem([.. playerdata.temporaryhopelist.Where(IsTheirs)]);
        playerdata.seen.RemoveWhere(IsTheirs);      // it has to be found anew
        Home?.due.Forget(IsTheirs);
        gameManager.saveManager.SavePlayerData();
    }
}
