using System.Diagnostics;
using Engine;
using Game;
using SkiaSharp;
using static Timing;

/// <summary>Cost of drawing the desktop with its panels, the news ticker and five windows.</summary>
static class DesktopBench
{
    /// <summary>Measures what it costs to draw a desktop with five windows, and to drag one of them.</summary>
    public static void MeasureDesktop(Host host)
    {
        var stage = OpenWithWindows(host);
        MeasureDrawing(stage);
        var window = Windows.Find<BrowserMail>()!.Object;
        Report.Line("a window is dragged", TypicalCost(DragTimes(stage, window, step: 3)), "ms", target: 8);
        stage.End();
    }

    /// <summary>Compares the cost of drawing the whole screen with that of the bare calls to the graphics library.</summary>
    static void MeasureDrawing(Stage stage)
    {
        var host = stage.Host;
        using var recorder = new SKPictureRecorder();
        stage.Paint(recorder.BeginRecording(SKRect.Create(host.Width, host.Height)));
        using var calls = recorder.EndRecording();

        // Meanwhile the runtime compiles the drawing code with full optimisation.
        const double warmUpSeconds = 2;
        var begun = Stopwatch.GetTimestamp();
        while (Stopwatch.GetElapsedTime(begun).TotalSeconds < warmUpSeconds) stage.Draw(always: true);

        var all = new List<double>();
        var bare = new List<double>();
        for (var i = 0; i < 100; i++)        // alternating, so that a busy machine slows both
        {
            all.Add(Time(() => stage.Draw(always: true)));
            bare.Add(Time(DrawBare));
        }
        Report.Line("everything drawn anew", TypicalCost(all), "ms", target: 12);
        Report.Line("  times what the bare drawing calls cost", TypicalCost(all) / TypicalCost(bare), "", target: 1.25);

        void DrawBare()
        {
            host.Surface.Canvas.DrawPicture(calls);
            host.Present();
        }
    }

    /// <summary>Opens the desktop of a chapter, and runs it until it is complete.</summary>
    public static Stage OpenChapter(Host host, string chapter)
    {
        var stage = new Stage(host);
        LoadChapter(stage, chapter);
        Run(stage, seconds: 3);
        return stage;
    }

    /// <summary>Loads the desktop of a chapter, as it is once the player has got the task.</summary>
    /// <param name="prepare">Changes the player's state before the desktop opens.</param>
    public static void LoadChapter(Stage stage, string chapter, Action<PlayerData>? prepare = null)
    {
        var player = GameManager.EnsureLoaded().player.playerdata;
        Chapter.GoTo(chapter);
        player.isstarttask = true;
        prepare?.Invoke(player);
        stage.Load("homego");
    }

    /// <summary>Opens a desktop with three letters and five windows, which overlap.</summary>
    public static Stage OpenWithWindows(Host host)
    {
        var stage = OpenChapter(host, "110001");
        foreach (var letter in new[] { "1500002", "1500012", "1500011" }) Central.Home.SendMail(letter);
        Run(stage, seconds: 1);
        for (var i = 0; i < 5; i++)
        {
            CustomDialog window = i % 2 == 0 ? Windows.Open<BrowserMail>() : Windows.Open<MailLogin>();
            window.At(-220 + 120 * i, 20 - 30 * i);     // to the right of the one before, and lower
            Run(stage, seconds: 0.5);
        }
        Run(stage, seconds: 2);
        return stage;
    }

    /// <summary>Measures how much of one core the desktop and the title use when the player does nothing.</summary>
    public static void MeasureIdleLoad(Host host)
    {
        var stage = OpenWithWindows(host);
        Report.Line("the desktop at rest, share of a core", CpuShare(stage), "%", target: 10);
        stage.Load("home");
        Run(stage, seconds: 5);
        Report.Line("the title, share of a core", CpuShare(stage), "%", target: 25);
        stage.End();
    }

    /// <summary>The lowest CPU use of four rounds: at first the runtime is still compiling.</summary>
    static double CpuShare(Stage stage) => Enumerable.Range(0, 4).Min(_ => MeasureCpuShare(stage));

    /// <summary>Runs the game for some seconds, and returns its CPU use in percent of one core.</summary>
    static double MeasureCpuShare(Stage stage)
    {
        const double seconds = 2.5;
        FrameTime(stage);       // not measured, because it may have more to draw
        var begun = Stopwatch.GetTimestamp();
        var workBefore = Environment.CpuUsage.TotalTime;
        for (var nextFrame = 0.0; nextFrame < seconds; nextFrame += Clock.Step)
        {
            var wait = nextFrame - Stopwatch.GetElapsedTime(begun).TotalSeconds;
            if (wait > 0) stage.Host.Wait(wait);        // until the frame is due, as in the game
            stage.Step();
            stage.Draw();
        }
        var work = Environment.CpuUsage.TotalTime - workBefore;
        return work / Stopwatch.GetElapsedTime(begun) * 100;
    }
}
