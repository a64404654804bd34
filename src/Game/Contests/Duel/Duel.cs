using Data;
using Engine;

namespace Game;

/// <summary>
/// The last contest. First a fight: the player takes point after point of a network until one of them leads to Van's old computer. Then a dark
/// room, in which nothing can be lost: somebody has to be put to bed.
/// </summary>
sealed class Duel : Contest
{
    const float Rings = 2;

    protected override ContestKind? Kind => ContestKind.Duel;
    protected override Failure Failure => new("^duel_again", "^btn_retry", KeepsCase: true) { Later = "^menu_main" };

    internal override string Anew => playerdata.isDeledVan ? "" : "^leave_duel";

    protected override Routine Play()
    {
        (Desk.Music, Desk.LocksDock) = (Tracks.Tense, true);
        var board = Open<DuikangDialog>();
        yield return Rings;
        yield return Ring(Named(RowName.BesideTheMachine)[0]);
        yield return board.StartSaySomething();
        Tension.Add(board.TimeLeft, Desk);
        board.TimeLeft.callBak += () => Lose();
        yield return Until(() => board.IsFound);
        (Desk.Music, Desk.Pitch) = (null, 1);
        yield return Until(() => board.IsEntered);

        gameManager.ShowFloatBox("black");
        yield return GameManager.CurtainTime;
        board.Object.Destroy();
        var room = Open<CombatVan>();
        yield return Until(() => room.IsAsleep);
        // Saved now: whoever leaves from here on has won.
        (playerdata.isDelVan, playerdata.isDeledVan) = (false, true);
        Win();
        gameManager.saveManager.SavePlayerData();
        yield return Until(() => room.IsClosed);
    }

    internal override bool Lasts => true;

    protected override Routine Lost()
    {
        yield return Windows.Find<DuikangDialog>()!.LockOut();
    }
}
