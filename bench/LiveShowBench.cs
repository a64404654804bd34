using Engine;
using Game;
using static Timing;

/// <summary>Frame times of the live show while all viewers write at once, with the large and with the small picture.</summary>
static class LiveShowBench
{
    public static void Measure(Host host)
    {
        var stage = new Stage(host);
        DesktopBench.LoadChapter(stage, "110005");
        Run(stage, 3);
        new LiveStream().Start();
        Run(stage, 3);
        LiveStream.OnAir!.GoBackOnAir();
        Run(stage, 22);
        ReportNext(stage, "he speaks, and everybody writes at once", 12);
        Run(stage, 30);
        ReportNext(stage, "the small picture", 6);
        stage.End();
    }
}
