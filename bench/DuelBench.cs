using Engine;
using Game;
using static Timing;

static class DuelBench
{
    /// <summary>Measures the frame times of the duel: its network with both logs, and then the old computer.</summary>
    public static void Measure(Host host)
    {
        var stage = DesktopBench.OpenChapter(host, "110005");
        var board = Windows.Open<DuikangDialog>();
        board.Run(board.StartSaySomething());
        Run(stage, seconds: 20);
        ReportNext(stage, "calls and both logs", seconds: 10);
        board.Object.Destroy();
        Windows.Open<CombatVan>();
        Run(stage, seconds: 20);
        ReportNext(stage, "the old computer waits", seconds: 6);
        stage.End();
    }
}
