using Engine;
using Game;
using static Timing;

/// <summary>Frame times of the hunt: moving vans, running code, and the glow at the edges of the screen.</summary>
static class HuntBench
{
    public static void Measure(Host host)
    {
        var stage = new Stage(host);
        DesktopBench.LoadChapter(stage, "110005");
        Run(stage, 3);
        NewZhadanDialog.StartSample(70, "10624", "10627");
        Run(stage, 5);
        ReportNext(stage, "vans, red glow and code", 20);
        Run(stage, 32);
        ReportNext(stage, "the last ten seconds", 9);
        stage.End();
    }
}
