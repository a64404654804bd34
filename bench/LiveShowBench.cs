using Engine;
using Game;
using static Timing;

static class LiveShowBench
{
    /// <summary>Measures the live show while all viewers write at once, with the large and with the small picture.</summary>
    public static void Measure(Host host)
    {
        var stage = DesktopBench.OpenChapter(host, "110005");
        new LiveStream().Start();
        Run(stage, seconds: 3);
        LiveStream.OnAir!.GoBackOnAir();
        Run(stage, seconds: 22);
        ReportNext(stage, "he speaks, and everybody writes at once", seconds: 12);
        Run(stage, seconds: 30);
        ReportNext(stage, "the small picture", seconds: 6);
        stage.End();
    }
}
