using System.Runtime;
using Engine;
using Game;
using Game.Tests;
using static Timing;

/// <summary>Frame times of the whole story, played by the robot: six chapters with their contests, films and credits.</summary>
static class StoryBench
{
    /// <summary>Argument that makes this program measure only this; it takes some minutes.</summary>
    public const string Option = "--story";

    const double SmoothFrame = 11, MemoryTarget = 250;
    const int SlowestKept = 10;

    /// <summary>A frame of the game, and when it was.</summary>
    /// <param name="Cost">Milliseconds for the step and its picture,
    /// without the time in which a virtual machine was halted.</param>
    /// <param name="Step">What the player did.</param>
    /// <param name="Into">Seconds since the player began it.</param>
    /// <param name="Drawing">Milliseconds for the picture; the rest is the step.</param>
    /// <param name="Compiling">Milliseconds that the runtime spent compiling. A release is mostly compiled already.</param>
    /// <param name="Collecting">Milliseconds of garbage collection.</param>
    readonly record struct Moment(double Cost, string Step, double Into, double Drawing, double Compiling, double Collecting);

    /// <summary>
    /// Frame costs of a chapter, with details for the slowest frames
    /// only: keeping all of them would need more memory than the game.
    /// </summary>
    sealed class ChapterCosts
    {
        readonly List<float> costs = [];

        public List<Moment> Slowest { get; } = [];
        public float OneInAHundred => costs.Order().ElementAt(costs.Count * 99 / 100);

        public void Add(Moment moment)
        {
            costs.Add((float)moment.Cost);
            if (Slowest.Count == SlowestKept && moment.Cost <= Slowest[^1].Cost) return;
            Slowest.Add(moment);
            Slowest.Sort((a, b) => b.Cost.CompareTo(a.Cost));
            if (Slowest.Count > SlowestKept) Slowest.RemoveAt(SlowestKept);
        }
    }

    static readonly OrderedDictionary<string, ChapterCosts> chapters = [];

    /// <summary>Lets the robot play the whole story, and reports its slowest frames and the memory at the end.</summary>
    public static void MeasureStory()
    {
        using var player = new Detective("en", "bench");
        player.Robot.WatchesFilms = true;
        player.Robot.Host.Prerenders = true;
        StartMeasuringFrames(player);
        WholeStoryTests.Play(player);
        player.Robot.Wait(3);       // the curtain opens on the title, and the last scene's memory is released
        var memory = Environment.WorkingSet / 1e6;
        ReportChapters();
        Report.Line("memory after the last chapter", memory, "MB", MemoryTarget);
        ListSlowestMoments();
    }

    /// <summary>From now on, measures every frame that the robot runs, except those behind a closed curtain.</summary>
    static void StartMeasuringFrames(Detective player)
    {
        var step = "";
        var stepBegan = 0.0;
        var wasDark = true;
        var runFrame = player.Robot.Step;
        player.Robot.Step = RunAndMeasure;

        void RunAndMeasure(Stage stage)
        {
            if (step != player.Step)
            {
                step = player.Step;
                stepBegan = Clock.Now;
            }
            if (MeasureFrame(stage, runFrame) is not { } frame) return;
            // While a frame is made, the player still sees the one before.
            if (!wasDark) CostsOfChapter().Add(frame with { Step = step, Into = Clock.Now - stepBegan });
            wasDark = IsDark(stage.Host);
        }
    }

    /// <summary>Runs and draws a frame. Returns what it has cost, or null if nothing had to be drawn.</summary>
    static Moment? MeasureFrame(Stage stage, Action<Stage> runFrame)
    {
        var isDrawn = false;
        var compilingBefore = JitInfo.GetCompilationTime(currentThread: true);
        var collectingBefore = GC.GetTotalPauseDuration();
        var workBefore = Environment.CpuUsage.TotalTime;
        var stepping = Time(() => runFrame(stage));
        var drawing = Time(() => isDrawn = stage.Draw());
        var work = Environment.CpuUsage.TotalTime - workBefore;
        var compiling = JitInfo.GetCompilationTime(currentThread: true) - compilingBefore;
        var collecting = GC.GetTotalPauseDuration() - collectingBefore;
        if (!isDrawn) return null;
        return new Moment
        {
            Cost = Math.Min(stepping + drawing, work.TotalMilliseconds),        // a halted machine takes time, but does no work
            Drawing = drawing,
            Compiling = compiling.TotalMilliseconds,
            Collecting = collecting.TotalMilliseconds,
        };
    }

    static ChapterCosts CostsOfChapter()
    {
        var chapter = GameManager.Instance.player.GetEventId();
        chapters.TryAdd(chapter, new());
        return chapters[chapter];
    }

    static void ReportChapters()
    {
        Report.Title("The whole story, chapter by chapter");
        foreach (var (chapter, costs) in chapters)
        {
            var worst = costs.Slowest[0];
            Report.Line($"{chapter}, one of the slowest in a hundred", costs.OneInAHundred, "ms", SmoothFrame);
            Report.Line($"  the slowest: {worst.Step}, {worst.Into:0.0} s", worst.Cost, "ms", Hitch);
        }
    }

    static void ListSlowestMoments()
    {
        Console.WriteLine();
        Console.Write("The slowest moments, in ms:                           all   step   drawing");
        Console.WriteLine("   of these: compiling   collecting");
        foreach (var (chapter, costs) in chapters)
        {
            Console.WriteLine($"  {chapter}");
            foreach (var moment in costs.Slowest)
            {
                var place = $"{moment.Step}, {moment.Into:0.0} s";
                var stepping = Math.Max(0, moment.Cost - moment.Drawing);
                Console.Write($"    {place,-46}{moment.Cost,7:0}{stepping,7:0}{moment.Drawing,10:0}");
                Console.WriteLine($"{moment.Compiling,22:0}{moment.Collecting,13:0}");
            }
        }
    }

    /// <summary>
    /// True if the screen is dark: a closed curtain hides the making of the next pictures, so a long frame isn't a hitch.
    /// </summary>
    static bool IsDark(Host host)
    {
        const int first = 40, distance = 120;       // of the pixels that are looked at
        using var pixels = host.Surface.PeekPixels();
        for (var x = first; x < host.Width; x += distance)
            for (var y = first; y < host.Height; y += distance)
                if (pixels.GetPixelColor(x, y) is { Red: > 16 } or { Green: > 16 } or { Blue: > 24 }) return false;
        return true;
    }
}
