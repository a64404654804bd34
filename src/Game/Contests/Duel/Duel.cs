using Data;

namespace Game;

/// <summary>
/// The last contest. First a fight: the player takes point after point of a network until one of them leads to Van's old computer. Then a dark
/// room, in which nothing can be lost: somebody has to be put to bed.
/// </summary>
sealed class Duel : Contest
{
    const float CallDelay = 2;
    const string OldComputer = "Duikang/combatvan";

    /// <summary>From then on nobody fights any more, also not whoever leaves and comes back.</summary>
    static bool IsComputerFound => playerdata.opened.Contains(OldComputer);

    /// <summary>In what she says beside the machine: what is to be done. Whoever has lost hears no more than that.</summary>
    const int TaskLine = 1;

    /// <summary>The player has been told how it goes.</summary>
    bool isExplained;

    protected override ContestKind? Kind => ContestKind.Duel;
    protected override Failure Failure => new("^duel_again", "^btn_retry", KeepsCase: true) { Later = "^menu_main" };

    internal override string Anew => !IsComputerFound ? "^leave_duel" : Windows.Find<CombatVan>() is null ? "" : base.Anew;

    protected override Routine Play()
    {
        Desk.LocksDock = true;
        var board = IsComputerFound ? null : Open<DuikangDialog>();
        if (board is not null) yield return Fight(board);

        gameManager.ShowFloatBox("black");
        yield return GameManager.CurtainTime;
        board?.Object.Destroy();
        var room = Open<CombatVan>();
        yield return Until(() => room.IsAsleep);
        // Saved now: whoever leaves from here on has won.
        (playerdata.isDelVan, playerdata.isDeledVan) = (false, true);
        Win();
        gameManager.saveManager.SavePlayerData();
        yield return Until(() => room.IsClosed);
    }

    Routine Fight(DuikangDialog board)
    {
        Desk.Music = Tracks.Tense;
        yield return CallDelay;
        var call = Named(RowName.BesideTheMachine)[0];
        var says = Talks.Find(call)!;
        yield return Ring(call, isExplained ? says with { Lines = [says.Lines[TaskLine]] } : says);
        yield return board.StartSaySomething(isExplained);
        isExplained = true;
        Tension.Add(board.TimeLeft, Desk);
        board.TimeLeft.callBak += () => Lose();
        yield return Until(() => board.IsFound);
        (Desk.Music, Desk.Pitch) = (null, 1);
        gameManager.player.KeepOpen(OldComputer);
        yield return Until(() => board.IsEntered);
    }

    internal override bool Lasts => true;

    protected override Routine Lost()
    {
        yield return Windows.Find<DuikangDialog>()!.LockOut();
    }
}
