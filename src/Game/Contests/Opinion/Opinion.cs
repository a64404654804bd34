using Data;
using Engine;

namespace Game;

/// <summary>Public Calm lends its machine: nine cities, seven days, and a true article that has to sink to number eleven. It is saved with every card that is sorted, and goes on from there.</summary>
sealed class Opinion : Contest
{
    const string Host = "danielvideoDialog";
    static readonly Consequence thanks = new(Outcome.Talk, "yulunSuccessDanielVideoDialog");

    YulunDialog board = null!;

    protected override ContestKind? Kind => ContestKind.Opinion;
    protected override Failure Failure => new(I18N.Say("^yulun_over", $"{board.Game.Ranking.PlaceOf(YulunRanking.Article) + 1}"), "^yulun_again", KeepsCase: true) { Text = board.Game.Lesson, Later = "^yulun_later" };

    /// <summary>Somebody has told what the machine is for.</summary>
    static bool IsTold => playerdata.videotiplist.Contains(Talks.Named(Host)!.Id);

    internal override string Anew => IsTold ? "" : "^leave_call";

    protected override Routine Play()
    {
        if (!IsTold) yield return Ring(Host);

        (Desk.Music, Desk.HidesDesk, Desk.LocksDock, Desk.StopsClocks) = (Tracks.NumberEleven, true, true, true);
        board = Open<YulunDialog>(board =>
        {
            board.TurnLayer.Holds(new YulunDanmu(board), new YulunRstNews(board));
            board.Holds(new YulunCourseManager(board));
        });
        board.TurnStarted += () => Keep(board.Game.State);
        board.yulunNewsControlBox.Changed += () => Keep(board.Game.State);
        board.Restarted += () => gameManager.BehindCurtain(this, Restart);
        yield return Until(() => board.IsOver);
        if (!board.IsWon)
        {
            Lose();
            yield break;
        }

        playerdata.isYulunGameOver = true;
        Home.due.Hold([thanks]);
        Win();         // a quiet week passes, and somebody calls
        foreach (var goal in Named(RowName.OpinionGame)) Home.goalDialog.CompletePercentItem(goal, 100);
        Keep(null);
        yield return 2;
        yield return Ring(thanks.Value, Talks.Of(thanks), thanks);
        gameManager.ShowFloatBox("black");
        yield return GameManager.CurtainTime;
    }

    [Sample(":lost", Chapter = "110004", After = 12)]
    static void LostSample()
    {
        var game = new Opinion();
        game.Begin();
        Samples.Wait(1);
        game.Lose();
        Samples.Wait(3);
        Windows.All.Select(window => window.Get<VideoDialog>()).OfType<VideoDialog>().Last().Object.Destroy();
    }

    void Restart()
    {
        if (board.IsOver) return;       // the last turn has ended meanwhile
        StopRoutines();
        Keep(null);
        Begin();
    }

    static void Keep(YulunState? game)
    {
        playerdata.yulun = game;
        gameManager.saveManager.SavePlayerData();
    }

    protected override Routine Lost()
    {
        Keep(null);
        board.Object.Destroy();
        yield return Ring("faileddanielvideoDialog");
    }
}
