using Engine;
using Game;
using static Timing;

/// <summary>Van closes the whole desk while it speaks, and everything breaks up: the evening of whoever stays on the line.</summary>
static class OnTheLine
{
    public static void Measure(Host host)
    {
        var stage = new Stage(host);
        GameManager.Ready();
        Samples.Named("Dialog/badend/badendvan")!.Open();
        Run(stage, 9);
        Play(stage, "everything closes", 28);
        stage.End();
    }
}
