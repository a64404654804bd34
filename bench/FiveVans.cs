using Engine;
using Game;
using static Timing;

/// <summary>The hunt: vans drive, the code runs on, and the edges of the screen glow more and more.</summary>
static class FiveVans
{
    public static void Measure(Host host)
    {
        var stage = new Stage(host);
        Desk.Load(stage, "110005");
        Run(stage, 3);
        NewZhadanDialog.Started(70, "10624", "10627");
        Run(stage, 5);
        Play(stage, "vans, red glow and code", 20);
        Run(stage, 32);
        Play(stage, "the last ten seconds", 9);
        stage.End();
    }
}
