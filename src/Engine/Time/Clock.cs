namespace Engine;

/// <summary>The only clock of the game, in seconds. The loop advances it, in tests the test does.</summary>
public static class Clock
{
    /// <summary>Length of a step: the game runs at 45 steps per second.</summary>
    public const double Step = 1 / 45.0;

    /// <summary>Scene time; paused together with the scene.</summary>
    public static double Now { get; private set; }

    /// <summary>App time, for what survives scenes; never paused.</summary>
    public static double AppTime { get; private set; }

    /// <summary>Date and time of the player's system.</summary>
    public static DateTimeOffset SystemTime => fixedSystemTime ?? DateTimeOffset.Now;

    static DateTimeOffset? fixedSystemTime;

    /// <summary>Stops the system's time, so that pictures that show it stay the same.</summary>
    public static void FixSystemTime(DateTimeOffset time) => fixedSystemTime = time;

    static volatile bool isPaused;        // read by the sound thread

    /// <summary>Pauses the scene, with everything that moves, waits and sounds in it. What lies over the scene goes on.</summary>
    public static bool IsPaused { get => isPaused; set => isPaused = value; }

    public static float Delta { get; private set; }
    public static long Frame { get; private set; }

    public static void Advance(double seconds)
    {
        AppTime += seconds;
        if (!IsPaused) Now += seconds;
        Delta = (float)seconds;
        Frame++;
    }
}
