using Engine;
using Game;
using static Timing;

static class HuntBench
{
    /// <summary>Measures the hunt: moving vans, running code, and the glow at the edges of the screen.</summary>
    public static void Measure(Host host)
    {
        var stage = DesktopBench.OpenChapter(host, "110005");
        NewZhadanDialog.StartSample(seconds: 70, "10624", "10627");
        Run(stage, seconds: 5);
        ReportNext(stage, "vans, red glow and code", seconds: 20);
        Run(stage, seconds: 32);
        ReportNext(stage, "the last ten seconds", seconds: 9);
        stage.End();
    }
}
