using Engine;
using Game;
using static Timing;

/// <summary>Frame times of the duel: its network with both logs, and then the old computer.</summary>
static class DuelBench
{
    public static void Measure(Host host)
    {
        var stage = new Stage(host);
        DesktopBench.LoadChapter(stage, "110005");
        Run(stage, 3);
        var board = Windows.Open<DuikangDialog>();
        board.Run(board.StartSaySomething());
        Run(stage, 20);
        ReportNext(stage, "calls and both logs", 10);
        board.Object.Destroy();
        Windows.Open<CombatVan>();
        Run(stage, 20);
        ReportNext(stage, "the old computer waits", 6);
        stage.End();
    }
}
