using Engine;
using Game;
using static Timing;

static class BoardBench
{
    /// <summary>Measures a deduction board: its papers are dealt, make room for the question, and one is opened.</summary>
    public static void Measure(Host host)
    {
        var stage = DesktopBench.OpenChapter(host, "110002");
        GameManager.Instance.isbug = true;      // the board opens without its clues
        GameManager.Instance.reasoningManager!.ShowReasoningPanel("4003", hasAllClues: false);
        ReportSlow("the papers are dealt", FrameTimes(stage, seconds: 5));
        var board = GameManager.Instance.reasoningManager.open!;
        ((IKey)board).KeyDown(Key.Enter);
        ReportSlow("they make room for the question", FrameTimes(stage, seconds: 2));
        board.Object.GetBelow<ReasoningItem>().First().Click(new PointerEvent());
        ReportSlow("a paper is brought near", FrameTimes(stage, seconds: 1));
        GameManager.Instance.isbug = false;
        stage.End();
    }

    static void ReportSlow(string what, List<double> frames) =>
        Report.Line(what + ", a slow frame", frames[frames.Count * 95 / 100], "ms", Hitch);
}
