using Engine;
using Game;
using static Timing;

/// <summary>The live stream: everybody writes at once across ORZ's room, large and then small beside the tools.</summary>
static class OnAir
{
    public static void Measure(Host host)
    {
        var stage = new Stage(host);
        Desk.Load(stage, "110005");
        Run(stage, 3);
        new LiveStream().Start();
        Run(stage, 3);
        LiveStream.OnAir!.StartVan();
        Run(stage, 22);
        Play(stage, "he speaks, and everybody writes at once", 12);
        Run(stage, 30);
        Play(stage, "the small picture", 6);
        stage.End();
    }
}
