using Engine;
using Game;
using static Timing;

static class BadEndBench
{
    /// <summary>Measures the frame times of the bad ending, while Van closes the desktop and the screen breaks up.</summary>
    public static void Measure(Host host)
    {
        var stage = new Stage(host);
        GameManager.EnsureLoaded();
        Samples.Find("Dialog/badend/badendvan")!.Open();
        Run(stage, seconds: 9);
        ReportNext(stage, "everything closes", seconds: 28);
        stage.End();
    }
}
