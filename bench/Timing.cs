using System.Diagnostics;
using Engine;

/// <summary>Lets the game run, and takes the time.</summary>
static class Timing
{
    /// <summary>Milliseconds from which a frame is felt: 45 of them make a second.</summary>
    public const double Hitch = 22;

    public static void Run(Stage stage, double seconds)
    {
        for (var t = 0.0; t < seconds; t += Clock.Step) stage.Step();
    }

    /// <summary>Milliseconds; not those in which a player's game would have gone on.</summary>
    public static double Time(Action action)
    {
        var (start, waited) = (Stopwatch.GetTimestamp(), Running.Waited);
        action();
        return (Stopwatch.GetElapsedTime(start) - (Running.Waited - waited)).TotalMilliseconds;
    }

    /// <summary>Milliseconds of one step with its picture.</summary>
    public static double Frame(Stage stage) => Time(() => { stage.Step(); stage.Draw(); });

    /// <summary>Runs the game with its pictures, and gives the milliseconds of each, the quickest first.</summary>
    public static List<double> Frames(Stage stage, double seconds)
    {
        var frames = new List<double>();
        for (var t = 0.0; t < seconds; t += Clock.Step) frames.Add(Frame(stage));
        frames.Sort();
        return frames;
    }

    public static double Slowest(Stage stage, double seconds) => Frames(stage, seconds)[^1];

    /// <summary>The end of the first quarter: what it costs while no other program interferes.</summary>
    public static double Usual(List<double> values) => values.Order().ElementAt(values.Count / 4);

    /// <summary>Reports what a while of the game costs.</summary>
    public static void Play(Stage stage, string what, double seconds) => Tell(what, Frames(stage, seconds));

    public static void Tell(string what, List<double> frames)
    {
        frames.Sort();
        Report.Line(what + ", a frame", frames[frames.Count / 2], "ms", Hitch);
        Report.Line("  one of the slowest in a hundred", frames[frames.Count * 99 / 100], "ms", Hitch);
    }
}
