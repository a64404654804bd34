namespace Game;

/// <summary>The last contest: the player takes over points of a network until one leads to Van's old computer.</summary>
sealed class Duel : Contest
{
    const float CallDelay = 2;
    const string OldComputer = "Duikang/combatvan";

    /// <summary>True once the old computer is found. From then on the first part is skipped, also after quitting.</summary>
    static bool IsComputerFound => playerdata.opened.Contains(OldComputer);

    /// <summary>Index of the line in the opening call that says what to do.</summary>
    const int TaskLine = 1;

    /// <summary>True once the player has heard the whole explanation.</summary>
    bool isExplained;

    protected override ContestKind? Kind => ContestKind.Duel;
    protected override Failure Failure => new("^duel_again", "^btn_retry", KeepsCase: true) { GiveUpLabel = "^menu_main" };

    internal override string OwnRestartNotice
    {
        get
        {
            if (!IsComputerFound) return "^leave_duel";
            return Windows.Find<CombatVan>() is null ? "" : base.OwnRestartNotice;
        }
    }

    protected override Routine Play()
    {
        Desk.LocksDock = true;
        DuikangDialog? board = null;
        if (!IsComputerFound)
        {
            board = Open<DuikangDialog>();
            yield return Fight(board);
        }
        gameManager.CloseCurtain();
        yield return GameManager.CurtainTime;
        board?.Object.Destroy();
        var room = Open<CombatVan>();
        yield return Until(() => room.IsAsleep);
        // Saved now, so that quitting doesn't lose the win.
        playerdata.IsDuelAhead = false;
        playerdata.IsDuelWon = true;
        SaveWin();
        yield return Until(() => room.IsClosed);
    }

    /// <summary>Plays the first part: the player takes over points until one leads to the old computer, and enters it.</summary>
    Routine Fight(DuikangDialog board)
    {
        Desk.Music = Tracks.Tense;
        yield return CallDelay;
        yield return RingOpeningCall();
        yield return board.StartSaySomething(again: isExplained);
        isExplained = true;
        Tension.Add(board.TimeLeft, Desk);
        board.TimeLeft.TimeUp += () => Lose();
        yield return Until(() => board.IsComputerFound);
        Desk.Music = null;
        Desk.Pitch = 1;     // Tension has raised it
        gameManager.player.SetOpened(OldComputer);
        yield return Until(() => board.IsComputerEntered);
    }

    /// <summary>Another try repeats only the line that says what to do.</summary>
    Routine RingOpeningCall()
    {
        var call = FindId(RowName.BesideTheMachine);
        var talk = Talks.Find(call)!;
        if (isExplained) talk = talk with { Lines = [talk.Lines[TaskLine]] };
        yield return Ring(call, talk);
    }

    internal override bool SurvivesLeaving => true;

    protected override Routine Lost()
    {
        yield return Windows.Find<DuikangDialog>()!.LockOut();
    }
}
