using Engine;
using Game;
using static Timing;

/// <summary>A deduction board: papers are dealt onto the table, step aside for the question, and one of them is read.</summary>
static class Boards
{
    public static void Measure(Host host)
    {
        var stage = new Stage(host);
        Desk.Load(stage, "110002");
        Run(stage, 3);
        GameManager.Instance.isbug = true;
        GameManager.Instance.reasoningManager!.ShowReasoningPanel("4003", isover: false);
        Tell("the papers are dealt", Frames(stage, 5));
        var board = GameManager.Instance.reasoningManager.open!;
        ((IKey)board).KeyDown(Key.Enter);
        Tell("they make room for the question", Frames(stage, 2));
        board.Object.GetBelow<ReasoningItem>().First().Click(new PointerEvent());
        Tell("a paper is brought near", Frames(stage, 1));
        GameManager.Instance.isbug = false;
        stage.End();
    }

    static void Tell(string what, List<double> frames) => Report.Line(what + ", a slow frame", frames[frames.Count * 95 / 100], "ms", Hitch);
}
