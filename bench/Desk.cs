using System.Diagnostics;
using Engine;
using Game;
using SkiaSharp;
using static Timing;

/// <summary>The desktop of the first chapter as a player has it: panels, a running headline, and five windows with their shadows.</summary>
static class Desk
{
    const int Count = 100;

    public static void Measure(Host host)
    {
        var stage = Open(host);
        using var recorder = new SKPictureRecorder();
        stage.Paint(recorder.BeginRecording(SKRect.Create(host.Width, host.Height)));
        using var calls = recorder.EndRecording();

        // Until the runtime has translated for good what is called often.
        for (var begun = Stopwatch.GetTimestamp(); Stopwatch.GetElapsedTime(begun).TotalSeconds < 2;) stage.Draw(always: true);

        var all = new List<double>();
        var bare = new List<double>();
        for (var i = 0; i < Count; i++) // in turns, so that a busy machine slows both
        {
            all.Add(Time(() => stage.Draw(always: true)));
            bare.Add(Time(() => { host.Surface.Canvas.DrawPicture(calls); host.Present(); }));
        }
        Report.Line("everything drawn anew", Usual(all), "ms", 12);
        Report.Line("  times what the bare drawing calls cost", Usual(all) / Usual(bare), "", 1.25);

        var window = Windows.Find<BrowserMail>()!.Object;
        var dragged = new List<double>();
        for (var i = 0; i < Count; i++)
        {
            window.X += i < Count / 2 ? 3 : -3;
            dragged.Add(Frame(stage));
        }
        Report.Line("a window is dragged", Usual(dragged), "ms", 8);
        stage.End();
    }

    /// <summary>Loads the desktop of a chapter whose task is known.</summary>
    public static void Load(Stage stage, string chapter, Action<PlayerData>? state = null)
    {
        var player = GameManager.Ready().player.playerdata;
        Chapter.GoTo(chapter);
        player.isstarttask = true;
        state?.Invoke(player);
        stage.Load("homego");
    }

    public static Stage Open(Host host)
    {
        var stage = new Stage(host);
        Load(stage, "110001");
        Run(stage, 3);
        foreach (var letter in new[] { "1500002", "1500012", "1500011" }) GameManager.Instance.homeScene!.SendMail(letter);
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

    /// <summary>Share of one core that a screen takes when nobody touches it.</summary>
    public static void Idle(Host host)
    {
        var stage = Open(host);
        Report.Line("the desktop at rest, share of a core", Load(stage), "%", 10);
        stage.Load("home");
        Run(stage, 5);
        Report.Line("the title, share of a core", Load(stage), "%", 25);
        stage.End();
    }

    /// <summary>The quietest of some rounds: while the program is young, the runtime still translates it.</summary>
    static double Load(Stage stage) => Enumerable.Range(0, 4).Min(_ => Round(stage));

    static double Round(Stage stage)
    {
        const double seconds = 2.5;
        var process = Process.GetCurrentProcess();
        Frame(stage);
        var (begun, before) = (Stopwatch.GetTimestamp(), process.TotalProcessorTime);
        for (var next = 0.0; next < seconds; next += Clock.Step)
        {
            if (next - Stopwatch.GetElapsedTime(begun).TotalSeconds is > 0 and var wait) stage.Host.Wait(wait);
            stage.Step();
            stage.Draw();
        }
        process.Refresh();
        return (process.TotalProcessorTime - before) / Stopwatch.GetElapsedTime(begun) * 100;
    }
}
