namespace Game;

/// <summary>The opinion game: in seven days the player has to push a true article down to number eleven.</summary>
sealed class Opinion : Contest
{
    const string IntroCall = "danielvideoDialog";
    static readonly Consequence successCall = new(ConsequenceKind.Talk, "yulunSuccessDanielVideoDialog");

    YulunDialog board = null!;

    protected override ContestKind? Kind => ContestKind.Opinion;

    protected override Failure Failure
    {
        get
        {
            var articleNumber = board.Game.Ranking.PlaceOf(YulunRanking.ArticleHeadline) + 1;
            var headline = I18N.Say("^yulun_over", $"{articleNumber}");
            return new(headline, RetryLabel: "^yulun_again", KeepsCase: true)
            {
                Text = board.Game.WorstMistake,
                GiveUpLabel = "^yulun_later",
            };
        }
    }

    /// <summary>True once the player has heard the call that explains the game.</summary>
    static bool IsIntroduced => playerdata.PlayedCalls.Contains(Talks.FindByFile(IntroCall)!.Id);

    internal override string OwnRestartNotice => IsIntroduced ? "" : "^leave_call";

    protected override Routine Play()
    {
        if (!IsIntroduced) yield return Ring(IntroCall);

        Desk.Music = Tracks.NumberEleven;
        Desk.HidesDesk = true;
        Desk.LocksDock = true;
        Desk.PausesClocks = true;
        OpenBoard();
        yield return Until(() => board.IsOver);
        if (!board.IsWon)
        {
            Lose();
            yield break;
        }

        RecordWin();
        yield return 2;
        yield return Ring(successCall);
        gameManager.CloseCurtain();     // it opens again by itself
        yield return GameManager.CurtainTime;
    }

    void OpenBoard()
    {
        board = Open<YulunDialog>(AddEffects);
        board.TurnStarted += () => SaveGame(board.Game.State);
        board.CardTable.Changed += () => SaveGame(board.Game.State);
        board.RestartConfirmed += () => gameManager.BehindCurtain(this, Restart);
    }

    /// <summary>Adds what shows the course of a turn, and the explanations.</summary>
    static void AddEffects(YulunDialog board)
    {
        board.TurnLayer.WithChildren(
            new YulunDanmu(board),
            new YulunRstNews(board));
        board.WithChildren(new YulunCourseManager(board));
    }

    /// <summary>Saves the win and the call that follows, which starts over if the player quits during it.</summary>
    void RecordWin()
    {
        playerdata.isYulunGameOver = true;
        Home.PendingConsequences.SaveForLater([successCall]);
        SaveWin();
        foreach (var goal in FindIds(RowName.OpinionGame)) Home.QuestionPanel.AddPercent(goal, 100);
        DeleteSavedGame();
    }

    void Restart()
    {
        if (board.IsOver) return;       // the last turn has ended while the screen went dark
        StopRoutines();
        DeleteSavedGame();
        Begin();        // closes the old board, too
    }

    static void DeleteSavedGame() => SaveGame(null);

    static void SaveGame(YulunState? state)
    {
        playerdata.yulun = state;
        gameManager.saveManager.SavePlayerData();
    }

    protected override Routine Lost()
    {
        DeleteSavedGame();
        board.Object.Destroy();
        yield return Ring("faileddanielvideoDialog");
    }

    [Sample(":lost", Chapter = "110004", After = 12)]
    static void LostSample()
    {
        var game = new Opinion();
        game.Begin();
        Samples.Wait(1);
        game.Lose();
        Samples.Wait(3);
        Windows.Find<VideoDialog>()!.Object.Destroy();      // skips the call before the failure screen
    }
}
