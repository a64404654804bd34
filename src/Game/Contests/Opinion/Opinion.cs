using Engine;

namespace Game;

/// <summary>Public Calm lends its machine: nine cities, seven days, and a true article that has to sink to number eleven. It is never saved.</summary>
sealed class Opinion : Contest
{
    protected override Failure Failure => new("^yulun_over", "^yulun_again", KeepsCase: true);

    protected override Routine Play()
    {
        (Desk.Music, Desk.HidesDesk, Desk.LocksDock, Desk.StopsClocks) = (Tracks.PublicCalm, true, true, true);
        var board = Open<YulunDialog>();
        board.Restarted += () => gameManager.BehindCurtain(this, Restart);
        yield return Until(() => board.IsOver);
        if (!board.IsWon) yield return Lose();
    }

    void Restart()
    {
        StopRoutines();
        Begin();
    }
}
