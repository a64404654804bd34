namespace Game;

static class Program
{
    static int Main(string[] arguments)
    {
        if (Shot.IsRequested(arguments))
        {
            Templates.Register(typeof(Program).Assembly);
            return Shot.RunCommand(arguments);
        }
        if (!Directory.Exists(Resources.Root))
        {
            Log.Write("There is no data at " + Resources.Root);
            WindowHost.ShowMessage("A Light Left On", NoDataMessage);
            return 1;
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
            WindowHost.ShowMessage("A Light Left On", error.Message);
            return 1;
        }
    }

    /// <summary>
    /// Says that only the program is there, as if it was started from inside
    /// a ZIP file. The game's texts are missing, too, so it is written here.
    /// </summary>
    static string NoDataMessage => WindowHost.SystemLanguage switch
    {
        "zh-Hans" => "游戏的其他文件不在这里。\n\n如果你是直接在压缩包里打开的：请先把整个文件夹解压出来，再从解压后的文件夹里启动游戏。",
        "zh-Hant" => "遊戲的其他檔案不在這裡。\n\n如果你是直接在壓縮檔裡開啟的：請先把整個資料夾解壓縮出來，再從解壓縮後的資料夾裡啟動遊戲。",
        _ => "The rest of the game isn't here.\n\nIf you opened it inside a ZIP file: unpack the whole folder first, then start the game from there.",
    };

    static void Play()
    {
        if (!UserFolder.TryLock())
        {
            GameManager.InitLanguage(WindowHost.SystemLanguage);
            WindowHost.ShowMessage("A Light Left On", I18N.Say("^error_open_twice"));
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
        Templates.Register(typeof(Program).Assembly);
        Sprite.Load("Logo/vorla");
    }
}
