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
                foreach (var (goal, percent) in Clue.Goals(note.data1))
                    if (Home?.goalDialog.goalitemlist.GetValueOrDefault(goal) is { } row) row.MinusPercent(percent);
                foreach (var call in note.data1.videoid.Ids()) Home?.due.Forget(call);
                note.Leave();
            }
            playerdata.itemlist.Remove(id);
            playerdata.temporaryhopelist.Remove(id);
        }
        Home?.due.Forget(itemids.Contains);
        Clue.ShowAgain();
        ShowCount();
    }

    /// <summary>Empties the live-stream room's notes of the people with wishes.</summary>
    public void DeleteHopePanel() => Forget(Named(RowName.Wishes));

    /// <summary>Removes the boss of the live-stream room.</summary>
    public void DeleteBossHopePanel() => Forget(Named(RowName.Boss));

    void Forget(string[] people)
    {
        // Some may not have come back as notes yet, or are still on their way.
        bool IsTheirs(string id) => Clue.Row(id)?.role.Ids().Any(people.Contains) == true;
        playerdata.temporaryhopelist.RemoveAll(IsTheirs);
        playerdata.seen.RemoveWhere(IsTheirs);      // it has to be found anew
        Home?.due.Forget(IsTheirs);
        foreach (var tab in tabs.FindAll(tab => people.Contains(tab.playerid)))
        {
            foreach (var (id, _) in notes.Where(entry => entry.Value.IsIn(tab.notePanel)).ToArray()) notes.Remove(id);
            tabs.Remove(tab);
            tab.notePanel.Object.Destroy();
            tab.Object.Destroy();
        }
        empty.Active = tabs.Count == 0;
        if (tabs.Count > 0 && !tabs.Exists(tab => tab.isselected)) tabs[0].Select();
        ShowCount();
        gameManager.saveManager.SavePlayerData();
    }
}
