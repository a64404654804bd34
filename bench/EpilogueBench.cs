using Engine;
using Game;
using static Timing;

static class EpilogueBench
{
    /// <summary>Measures the frame times of the epilogue, the credits and the café.</summary>
    public static void Measure(Host host)
    {
        Play(host, "the epilogue", 58, () => Consequences.Do("film Dialog/jiewei/jiewei"));
        Play(host, "the credits", 100, () => Windows.Open("Dialog/endPanel"));
        Play(host, "the café", 60, () => Stage.Current.Load("caidan"));
    }

    static void Play(Host host, string name, double seconds, Action begin)
    {
        var stage = DesktopBench.OpenChapter(host, "110005");
        begin();
        Run(stage, seconds: 1.2);        // the pictures are rendered behind the dark screen
        ReportNext(stage, name, seconds);
        stage.End();
    }
}
