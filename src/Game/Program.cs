using Engine;

namespace Game;

static class Program
{
    static int Main(string[] arguments)
    {
        Templates.Use(typeof(Program).Assembly);
        if (Shot.Wanted(arguments)) return Shot.Take(arguments);

        using var host = GameWindow.Open();
        if (host == null) return 1;
        AudioDevice.Open();
        var stage = new Stage(host);
        stage.Resized += GameWindow.Remember;
        stage.Load("splash");
        Loop.Run(stage);
        return 0;
    }
}
