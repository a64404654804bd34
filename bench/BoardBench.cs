using Engine;
using Game;
using static Timing;

/// <summary>Frame times of a deduction board: papers are dealt, make room for the question, and one is opened.</summary>
static class BoardBench
{
    public static void Measure(Host host)
    {
        var stage = new Stage(host);
        DesktopBench.LoadChapter(stage, "110002");
        Run(stage, 3);
        GameManager.Instance.isbug = true;
        GameManager.Instance.reasoningManager!.ShowReasoningPanel("4003", hasAllClues: false);
        ReportSlow("the papers are dealt", FrameTimes(stage, 5));
        var board = GameManager.Instance.reasoningManager.open!;
        ((IKey)board).KeyDown(Key.Enter);
        ReportSlow("they make room for the question", FrameTimes(stage, 2));
        board.Object.GetBelow<ReasoningItem>().First().Click(new PointerEvent());
        ReportSlow("a paper is brought near", FrameTimes(stage, 1));
        GameManager.Instance.isbug = false;
        stage.End();
    }

    static void ReportSlow(string what, List<double> frames) =>
        Report.Line(what + ", a slow frame", frames[frames.Count * 95 / 100], "ms", Hitch);
}
