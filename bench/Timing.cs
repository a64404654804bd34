using System.Diagnostics;
using Engine;

/// <summary>Runs the game and measures its frames.</summary>
static class Timing
{
    /// <summary>Milliseconds after which a frame is late, at 45 a second.</summary>
    public const double Hitch = 22;

    /// <summary>Runs the game for these seconds of its own time, as fast as possible and without pictures.</summary>
    public static void Run(Stage stage, double seconds)
    {
        for (var t = 0.0; t < seconds; t += Clock.Step) stage.Step();
    }

    /// <summary>
    /// Milliseconds that the action takes. The time in which it waits for background
    /// tasks doesn't count, because a player's game goes on meanwhile.
    /// </summary>
    public static double Time(Action action)
    {
        var start = Stopwatch.GetTimestamp();
        var waitedBefore = Coroutine.TaskWaitTime;
        action();
        var waited = Coroutine.TaskWaitTime - waitedBefore;
        return (Stopwatch.GetElapsedTime(start) - waited).TotalMilliseconds;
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

    /// <summary>Runs the game with its pictures, so that the next measurement finds everything ready.</summary>
    public static void RunWithPictures(Stage stage, double seconds) => FrameTimes(stage, seconds);

    /// <summary>Runs the game with its pictures and returns the milliseconds of the slowest.</summary>
    public static double Slowest(Stage stage, double seconds) => FrameTimes(stage, seconds)[^1];

    /// <summary>Moves an object to the right and back, and returns the milliseconds of each frame.</summary>
    /// <param name="step">How far it moves in a frame.</param>
    public static List<double> DragTimes(Stage stage, SceneObject dragged, float step)
    {
        const int frames = 100;
        var times = new List<double>();
        for (var i = 0; i < frames; i++)
        {
            var isOnWayBack = i >= frames / 2;
            dragged.X += isOnWayBack ? -step : step;
            times.Add(FrameTime(stage));
        }
        return times;
    }

    /// <summary>The first quartile: the cost when no other program interferes.</summary>
    public static double TypicalCost(List<double> values) => values.Order().ElementAt(values.Count / 4);

    /// <summary>Reports the frame times of the next seconds.</summary>
    public static void ReportNext(Stage stage, string what, double seconds) => ReportFrames(what, FrameTimes(stage, seconds));

    /// <summary>Reports the median of these frame times, and the time that one in a hundred exceeds.</summary>
    public static void ReportFrames(string what, List<double> frames)
    {
        frames.Sort();
        Report.Line(what + ", a frame", frames[frames.Count / 2], "ms", Hitch);
        Report.Line("  one of the slowest in a hundred", frames[frames.Count * 99 / 100], "ms", Hitch);
    }
}
