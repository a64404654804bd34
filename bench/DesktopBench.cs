using System.Diagnostics;
using Engine;
using Game;
using SkiaSharp;
using static Timing;

/// <summary>Cost of drawing the desktop with its panels, the news ticker and five windows.</summary>
static class DesktopBench
{
    const int Rounds = 100;

    public static void Measure(Host host)
    {
        var stage = Open(host);
        using var recorder = new SKPictureRecorder();
        stage.Paint(recorder.BeginRecording(SKRect.Create(host.Width, host.Height)));
        using var calls = recorder.EndRecording();

        // Warms up until the runtime has compiled the drawing code with full optimisation.
        for (var begun = Stopwatch.GetTimestamp(); Stopwatch.GetElapsedTime(begun).TotalSeconds < 2;) stage.Draw(always: true);

        var all = new List<double>();
        var bare = new List<double>();
        for (var i = 0; i < Rounds; i++)        // alternating, so that a busy machine slows both
        {
            all.Add(Time(() => stage.Draw(always: true)));
            bare.Add(Time(() => { host.Surface.Canvas.DrawPicture(calls); host.Present(); }));
        }
        Report.Line("everything drawn anew", TypicalCost(all), "ms", 12);
        Report.Line("  times what the bare drawing calls cost", TypicalCost(all) / TypicalCost(bare), "", 1.25);

        var window = Windows.Find<BrowserMail>()!.Object;
        var dragged = new List<double>();
        for (var i = 0; i < Rounds; i++)
        {
            window.X += i < Rounds / 2 ? 3 : -3;
            dragged.Add(FrameTime(stage));
        }
        Report.Line("a window is dragged", TypicalCost(dragged), "ms", 8);
        stage.End();
    }

    /// <summary>Loads the desktop of a chapter after the player has got the task.</summary>
    public static void LoadChapter(Stage stage, string chapter, Action<PlayerData>? state = null)
    {
        var player = GameManager.EnsureLoaded().player.playerdata;
        Chapter.GoTo(chapter);
        player.isstarttask = true;
        state?.Invoke(player);
        stage.Load("homego");
    }

    public static Stage Open(Host host)
    {
        var stage = new Stage(host);
        LoadChapter(stage, "110001");
        Run(stage, 3);
        foreach (var letter in new[] { "1500002", "1500012", "1500011" }) Central.Home.SendMail(letter);
        Run(stage, 1);
        for (var i = 0; i < 5; i++)
        {
            CustomDialog window = i % 2 == 0 ? Windows.Open<BrowserMail>() : Windows.Open<MailLogin>();
            window.At(-220 + 120 * i, 20 - 30 * i);
            Run(stage, 0.5);
        }
        Run(stage, 2);
        return stage;
    }

    /// <summary>Measures how much of one core the desktop and the title use when the player does nothing.</summary>
    public static void Idle(Host host)
    {
        var stage = Open(host);
        Report.Line("the desktop at rest, share of a core", CpuShare(stage), "%", 10);
        stage.Load("home");
        Run(stage, 5);
        Report.Line("the title, share of a core", CpuShare(stage), "%", 25);
        stage.End();
    }

    /// <summary>The lowest CPU use of four rounds: at first the runtime is still compiling.</summary>
    static double CpuShare(Stage stage) => Enumerable.Range(0, 4).Min(_ => MeasureCpuShare(stage));

    /// <summary>Runs the game for some seconds, and returns its CPU use in percent of one core.</summary>
    static double MeasureCpuShare(Stage stage)
    {
        const double seconds = 2.5;
        var process = Process.GetCurrentProcess();
        FrameTime(stage);
        var (begun, before) = (Stopwatch.GetTimestamp(), process.TotalProcessorTime);
        for (var next = 0.0; next < seconds; next += Clock.Step)
        {
            var wait = next - Stopwatch.GetElapsedTime(begun).TotalSeconds;
            if (wait > 0) stage.Host.Wait(wait);
            stage.Step();
            stage.Draw();
        }
        process.Refresh();
        return (process.TotalProcessorTime - before) / Stopwatch.GetElapsedTime(begun) * 100;
    }
}
