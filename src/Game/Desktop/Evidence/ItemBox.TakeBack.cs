namespace Game;

// Takes clues back.
partial class ItemBox
{
    public void DeleteSpecialItem(params string[] itemids) => TakeBack(itemids);

    /// <summary>Takes clues back, with their notes and what was to follow from them. The caller writes the save.</summary>
    internal void TakeBack(params string[] ids)
    {
        foreach (var id in ids)
        {
            if (notes.Remove(id, out var note)) Remove(note);
            playerdata.itemlist.Remove(id);
            Clue.OwnedInLiveRoom.Remove(id);
        }
        gameManager.homeScene?.PendingConsequences.CancelClues(ids.Contains);        // those that haven't arrived yet
        Clue.RefreshMarks();
        RemoveEmptyTabs();
        ShowCount();
    }

    /// <summary>Removes a note, its percentages, and the calls that were to follow from its clue.</summary>
    static void Remove(NoteItem note)
    {
        var clue = note.ClueRow;
        gameManager.homeScene?.QuestionPanel.SubtractPercentagesOf(clue);
        foreach (var call in clue.videoid.Ids()) gameManager.homeScene?.PendingConsequences.Cancel(call);
        note.Remove();
    }

    /// <summary>Removes the tabs of people without notes.</summary>
    void RemoveEmptyTabs()
    {
        foreach (var tab in tabs.FindAll(IsEmpty))
        {
            tabs.Remove(tab);
            tab.notePanel.Object.Destroy();
            tab.Object.Destroy();
        }
        emptyNotice.Active = tabs.Count == 0;
        if (tabs.Count > 0 && !tabs.Exists(tab => tab.IsSelected)) tabs[0].Select();

        bool IsEmpty(NoteTab tab) => !notes.Values.Any(note => note.IsIn(tab.notePanel));
    }

    /// <summary>Takes back the clues of the people with wishes.</summary>
    internal void TakeBackCluesOfWishes() => TakeBackLiveCluesOf(FindIds(RowName.Wishes));
    public void DeleteHopePanel() => TakeBackCluesOfWishes();

    /// <summary>Takes back the clues of the show's boss.</summary>
    internal void TakeBackCluesOfBoss() => TakeBackLiveCluesOf(FindIds(RowName.Boss));
    public void DeleteBossHopePanel() => TakeBackCluesOfBoss();

    /// <summary>Takes back the clues of people who appear only in the live show.</summary>
    void TakeBackLiveCluesOf(string[] people)
    {
        TakeBack([.. Clue.OwnedInLiveRoom.Where(IsTheirs)]);
        playerdata.seen.RemoveWhere(IsTheirs);      // hints treat them as unseen again
        gameManager.homeScene?.PendingConsequences.CancelClues(IsTheirs);
        gameManager.saveManager.SavePlayerData();

        bool IsTheirs(string id) => Clue.Row(id) is { } clue && people.Contains(Clue.PersonOf(clue));
    }
}
