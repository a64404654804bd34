using System.Runtime;
using Engine;
using Game;
using Game.Tests;
using static Timing;

/// <summary>The robot plays all six chapters with the pictures that a player sees, contests, films and credits included.</summary>
static class WholeStory
{
    /// <summary>The argument with which this program measures only this: it takes some minutes.</summary>
    public const string Option = "--story";

    const double Smooth = 11, Memory = 250;
    const int Told = 10;

    /// <param name="Drawing">What the picture took; the rest is the step.</param>
    /// <param name="Compiling">What the runtime took to translate code seen for the first time. A release has most of it done.</param>
    /// <param name="Collecting">What it took to tidy its memory.</param>
    record struct Moment(double Cost, string Chapter, string Step, double Into, double Drawing, double Compiling, double Collecting);

    public static void Measure()
    {
        var drawn = new List<Moment>();
        using var me = new Detective("en", "bench");
        me.Robot.IsPatient = true;
        var (doing, begun) = ("", 0.0);
        var wasDark = true;
        me.Robot.Step = stage =>
        {
            if (doing != me.Step) (doing, begun) = (me.Step, Clock.Now);
            var isDrawn = false;
            var (compiled, collected) = (JitInfo.GetCompilationTime(currentThread: true), GC.GetTotalPauseDuration());
            var step = Time(() => stage.Step());
            var drawing = Time(() => isDrawn = stage.Draw());
            if (isDrawn && !wasDark)
                drawn.Add(new(step + drawing, GameManager.Instance.player.GetEventId(), doing, Clock.Now - begun, drawing,
                    (JitInfo.GetCompilationTime(currentThread: true) - compiled).TotalMilliseconds, (GC.GetTotalPauseDuration() - collected).TotalMilliseconds));
            if (isDrawn) wasDark = IsDark(stage.Host);
        };
        WholeStoryTests.Play(me);
        var memory = Environment.WorkingSet / 1e6;

        Report.Title("The whole story, chapter by chapter");
        foreach (var chapter in drawn.GroupBy(moment => moment.Chapter))
        {
            var frames = chapter.OrderBy(moment => moment.Cost).ToList();
            var worst = frames[^1];
            Report.Line($"{chapter.Key}, one of the slowest in a hundred", frames[frames.Count * 99 / 100].Cost, "ms", Smooth);
            Report.Line($"  the slowest: {worst.Step}, {worst.Into:0.0} s", worst.Cost, "ms", Hitch);
        }
        Report.Line("memory after the last chapter", memory, "MB", Memory);

        Console.WriteLine("\nThe slowest moments, in ms:                           all   step   drawing   of these: compiling   collecting");
        foreach (var chapter in drawn.GroupBy(moment => moment.Chapter))
        {
            Console.WriteLine($"  {chapter.Key}");
            foreach (var moment in chapter.OrderByDescending(moment => moment.Cost).Take(Told))
                Console.WriteLine($"    {$"{moment.Step}, {moment.Into:0.0} s",-46}{moment.Cost,7:0}{moment.Cost - moment.Drawing,7:0}{moment.Drawing,10:0}{moment.Compiling,22:0}{moment.Collecting,13:0}");
        }
    }

    /// <summary>Behind a closed curtain the next pictures are made: a dark screen that stays a little longer is no hitch.</summary>
    static bool IsDark(Host host)
    {
        using var pixels = host.Surface.PeekPixels();
        for (var x = 40; x < host.Width; x += 120)
            for (var y = 40; y < host.Height; y += 120)
                if (pixels.GetPixelColor(x, y) is { Red: > 16 } or { Green: > 16 } or { Blue: > 24 }) return false;
        return true;
    }
}
