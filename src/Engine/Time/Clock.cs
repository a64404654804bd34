namespace Engine;

/// <summary>The one clock of the game, in seconds. The loop turns it; tests turn it by hand.</summary>
public static class Clock
{
    /// <summary>Length of one step: the game runs at 45 steps a second.</summary>
    public const double Step = 1 / 45.0;

    public static double Now { get; set; }
    public static float Delta { get; private set; }
    public static long Frame { get; private set; }

    public static void Advance(double seconds)
    {
        Now += seconds;
        Delta = (float)seconds;
        Frame++;
    }
}
