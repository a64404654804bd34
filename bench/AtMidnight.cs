using Engine;
using Game;
using static Timing;

/// <summary>The duel: calls run across the land while both logs do, and then the room in which nothing moves but a face.</summary>
static class AtMidnight
{
    public static void Measure(Host host)
    {
        var stage = new Stage(host);
        Desk.Load(stage, "110005");
        Run(stage, 3);
        var board = Windows.Open<DuikangDialog>();
        board.Run(board.StartSaySomething());
        Run(stage, 20);
        Play(stage, "calls and both logs", 10);
        board.Object.Destroy();
        Windows.Open<CombatVan>();
        Run(stage, 20);
        Play(stage, "the old computer waits", 6);
        stage.End();
    }
}
