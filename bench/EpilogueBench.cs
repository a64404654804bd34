using Engine;
using Game;
using static Timing;

/// <summary>Frame times of the epilogue, the credits and the café.</summary>
static class EpilogueBench
{
    public static void Measure(Host host)
    {
        Play(host, "the epilogue", 58, () => Consequences.Do("film Dialog/jiewei/jiewei"));
        Play(host, "the credits", 100, () => Windows.Open("Dialog/endPanel"));
        Play(host, "the café", 60, () => Stage.Current.Load("caidan"));
    }

    static void Play(Host host, string name, double seconds, Action begin)
    {
        var stage = new Stage(host);
        DesktopBench.LoadChapter(stage, "110005");
        Run(stage, 3);
        begin();
        Run(stage, 1.2);        // the pictures are rendered behind the dark screen
        ReportNext(stage, name, seconds);
        stage.End();
    }
}
