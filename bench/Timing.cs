using System.Diagnostics;
using Engine;

/// <summary>Runs the game and measures its frames.</summary>
static class Timing
{
    /// <summary>Milliseconds after which a frame is late, at 45 a second.</summary>
    public const double Hitch = 22;

    public static void Run(Stage stage, double seconds)
    {
        for (var t = 0.0; t < seconds; t += Clock.Step) stage.Step();
    }

    /// <summary>
    /// Milliseconds that the action takes, without the waiting for background tasks during which a player's game would go on.
    /// </summary>
    public static double Time(Action action)
    {
        var (start, waited) = (Stopwatch.GetTimestamp(), Coroutine.TaskWaitTime);
        action();
        return (Stopwatch.GetElapsedTime(start) - (Coroutine.TaskWaitTime - waited)).TotalMilliseconds;
    }

    /// <summary>Milliseconds of one step with its picture.</summary>
    public static double FrameTime(Stage stage) => Time(() => { stage.Step(); stage.Draw(); });

    /// <summary>Runs the game with its pictures and returns the milliseconds of each, sorted.</summary>
    public static List<double> FrameTimes(Stage stage, double seconds)
    {
        var frames = new List<double>();
        for (var t = 0.0; t < seconds; t += Clock.Step) frames.Add(FrameTime(stage));
        frames.Sort();
        return frames;
    }

    public static double Slowest(Stage stage, double seconds) => FrameTimes(stage, seconds)[^1];

    /// <summary>The first quartile: the cost when no other program interferes.</summary>
    public static double TypicalCost(List<double> values) => values.Order().ElementAt(values.Count / 4);

    /// <summary>Reports the frame times of the next seconds.</summary>
    public static void ReportNext(Stage stage, string what, double seconds) => ReportFrames(what, FrameTimes(stage, seconds));

    public static void ReportFrames(string what, List<double> frames)
    {
        frames.Sort();
        Report.Line(what + ", a frame", frames[frames.Count / 2], "ms", Hitch);
        Report.Line("  one of the slowest in a hundred", frames[frames.Count * 99 / 100], "ms", Hitch);
    }
}
