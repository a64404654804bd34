using System.Globalization;
using Engine;

namespace Game;

static class Program
{
    static int Main(string[] arguments)
    {
        if (Shot.Wanted(arguments))
        {
            Templates.Use(typeof(Program).Assembly);
            return Shot.Take(arguments);
        }
        try
        {
            Play();
            return 0;
        }
        catch (Exception error)
        {
            // Without its texts, a window or its libraries the game can't say what is wrong by itself.
            Log.Write(error.ToString());
            WindowHost.Tell("A Light Left On", error.Message);
            return 1;
        }
    }

    static void Play()
    {
        if (!UserFolder.Take())
        {
            GameManager.InitLanguage(CultureInfo.CurrentUICulture.Name);
            WindowHost.Tell("A Light Left On", I18N.Say("^error_open_twice"));
            return;
        }
        // While the system opens the window, the first texts and pictures are read.
        var prepared = Task.Run(Prepare);
        using var host = GameWindow.Open();
        prepared.GetAwaiter().GetResult();
        if (Resources.Picture("Logo/icon") is { } icon) host.SetIcon(icon);
        AudioDevice.Open();
        var stage = new Stage(host);
        stage.Resized += GameWindow.Remember;
        stage.Ending += GameWindow.Remember;
        stage.Load("splash");
        Loop.Run(stage);
    }

    static void Prepare()
    {
        _ = I18N.instance;      // says it best if the game's data is missing
        Templates.Use(typeof(Program).Assembly);
        Sprite.Load("Logo/vorla");
    }
}
