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

    /// <param name="Cost">Milliseconds for the step and its picture,
    /// without the time in which a virtual machine was halted.</param>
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

    public static void Measure()
    {
        var chapters = new OrderedDictionary<string, ChapterCosts>();
        using var me = new Detective("en", "bench");
        me.Robot.WatchesFilms = true;
        me.Robot.Host.Prerenders = true;
        var (doing, begun) = ("", 0.0);
        var wasDark = true;
        var goOn = me.Robot.Step;
        me.Robot.Step = stage =>
        {
            if (doing != me.Step)
            {
                doing = me.Step;
                begun = Clock.Now;
            }
            var isDrawn = false;
            var (compiled, collected) = (JitInfo.GetCompilationTime(currentThread: true), GC.GetTotalPauseDuration());
            var worked = Environment.CpuUsage.TotalTime;
            var step = Time(() => goOn(stage));
            var drawing = Time(() => isDrawn = stage.Draw());
            var cost = Math.Min(step + drawing, (Environment.CpuUsage.TotalTime - worked).TotalMilliseconds);
            if (isDrawn && !wasDark)
            {
                var chapter = GameManager.Instance.player.GetEventId();
                if (!chapters.TryGetValue(chapter, out var played)) chapters[chapter] = played = new();
                played.Add(new(cost, doing, Clock.Now - begun, drawing,
                    (JitInfo.GetCompilationTime(currentThread: true) - compiled).TotalMilliseconds, (GC.GetTotalPauseDuration() - collected).TotalMilliseconds));
            }
            if (isDrawn) wasDark = IsDark(stage.Host);
        };
        WholeStoryTests.Play(me);
        me.Robot.Wait(3);       // the curtain opens on the title, and the last scene's memory is released
        var memory = Environment.WorkingSet / 1e6;

        Report.Title("The whole story, chapter by chapter");
        foreach (var (chapter, played) in chapters)
        {
            var worst = played.Slowest[0];
            Report.Line($"{chapter}, one of the slowest in a hundred", played.OneInAHundred, "ms", SmoothFrame);
            Report.Line($"  the slowest: {worst.Step}, {worst.Into:0.0} s", worst.Cost, "ms", Hitch);
        }
        Report.Line("memory after the last chapter", memory, "MB", MemoryTarget);

        Console.WriteLine("\nThe slowest moments, in ms:                           all   step   drawing   of these: compiling   collecting");
        foreach (var (chapter, played) in chapters)
        {
            Console.WriteLine($"  {chapter}");
            foreach (var moment in played.Slowest)
                Console.WriteLine($"    {$"{moment.Step}, {moment.Into:0.0} s",-46}{moment.Cost,7:0}{Math.Max(0, moment.Cost - moment.Drawing),7:0}{moment.Drawing,10:0}{moment.Compiling,22:0}{moment.Collecting,13:0}");
        }
    }

    /// <summary>
    /// True if the screen is dark: a closed curtain hides the making of the next pictures, so a long frame isn't a hitch.
    /// </summary>
    static bool IsDark(Host host)
    {
        using var pixels = host.Surface.PeekPixels();
        for (var x = 40; x < host.Width; x += 120)
            for (var y = 40; y < host.Height; y += 120)
                if (pixels.GetPixelColor(x, y) is { Red: > 16 } or { Green: > 16 } or { Blue: > 24 }) return false;
        return true;
    }
}
