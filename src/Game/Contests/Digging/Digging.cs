namespace Game;

/// <summary>The player removes the listening parts from the tiny lamp. After leaving, a click on the lamp starts again.</summary>
sealed class Digging : Contest
{
    const float DeskDarkness = 0.6f;

    protected override ContestKind? Kind => ContestKind.Digging;
    protected override bool NeedsFreeDesk => true;

    protected override Routine Play()
    {
        Desk.Music = Tracks.Tense;
        Desk.Darkness = DeskDarkness;
        var scan = Open<SaoleiBegin>();
        yield return Until(() => !scan.Alive);

        var lamp = Open<SaoleiDialog>();
        Tension.Add(lamp.TimeLeft, Desk);
        BarClock.Add(lamp.TimeLeft, "lamp", "^saolei_title");
        yield return Until(() => lamp.IsClear || lamp.IsClosing);
        if (!lamp.IsClear)
        {
            End();
            yield break;
        }
        AddClue();
        SaveWin();
        yield return Until(() => lamp.IsClosing);
    }

    /// <summary>Gives the player the clue, without a note in the evidence box.</summary>
    static void AddClue()
    {
        var clueId = FindId(RowName.Listener);
        if (playerdata.itemlist.Contains(clueId)) return;
        playerdata.itemlist.Add(clueId);
        gameManager.saveManager.SavePlayerData();
        // A call among the consequences is queued: the contest holds back calls until the lamp is closed.
        if (Tables.Clues.TryGetValue(clueId, out var clue)) Consequences.Do(Consequences.For(clue));
    }
}
