using Engine;
using Game;
using static Timing;

/// <summary>Frame times of the bad ending, while Van closes the desktop and the screen breaks up.</summary>
static class BadEndBench
{
    public static void Measure(Host host)
    {
        var stage = new Stage(host);
        GameManager.EnsureLoaded();
        Samples.Find("Dialog/badend/badendvan")!.Open();
        Run(stage, 9);
        ReportNext(stage, "everything closes", 28);
        stage.End();
    }
}
