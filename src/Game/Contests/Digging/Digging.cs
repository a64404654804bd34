using Data;

namespace Game;

/// <summary>Something listens in the little lamp at the edge of the desk, and the player takes it out. Whoever leaves comes back by a click on the lamp.</summary>
sealed class Digging : Contest
{
    const float DeskDarkness = 0.6f;

    protected override ContestKind? Kind => ContestKind.Digging;
    protected override bool IsPatient => true;

    protected override Routine Play()
    {
        (Desk.Music, Desk.Darkness) = (Tracks.Tense, DeskDarkness);
        var scan = Open<SaoleiBegin>();
        yield return Until(() => !scan.Alive);

        var lamp = Open<SaoleiDialog>();
        Tension.Add(lamp.TimeLeft, Desk);
        BarClock.Add(lamp.TimeLeft, "lamp", "^saolei_title");
        yield return Until(() => lamp.IsClear || lamp.IsClosing);
        if (!lamp.IsClear) yield return Leave();
        AddFind();
        Win();
        yield return Until(() => lamp.IsClosing);
    }

    /// <summary>It is the player's at once, and has no note. Whoever it makes ring waits until the lamp is closed, or for the next evening.</summary>
    static void AddFind()
    {
        var find = Named(RowName.Listener)[0];
        if (playerdata.itemlist.Contains(find)) return;
        playerdata.itemlist.Add(find);
        gameManager.saveManager.SavePlayerData();
        if (gameManager.dataManager.dic1.TryGetValue(find, out var clue)) Consequences.Do(Consequences.Of(clue));
    }
}
