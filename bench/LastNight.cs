using Engine;
using Game;
using static Timing;

/// <summary>After the last call: pictures that grow, and break up on their way to the next; the credits; the café.</summary>
static class LastNight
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
        Desk.Load(stage, "110005");
        Run(stage, 3);
        begin();
        Run(stage, 1.2);        // its pictures are made in the dark
        Timing.Play(stage, name, seconds);
        stage.End();
    }
}
