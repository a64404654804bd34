namespace Engine;

/// <summary>The one clock of the game, in seconds. The loop turns it; tests turn it by hand.</summary>
public static class Clock
{
    /// <summary>Length of one step: the game runs at 45 steps a second.</summary>
    public const double Step = 1 / 45.0;

    /// <summary>Time of the scene: it stands while the scene does.</summary>
    public static double Now { get; private set; }

    /// <summary>Time of what lasts through all scenes. It never stands.</summary>
    public static double Always { get; private set; }

    static volatile bool isPaused;        // the sound thread reads it

    /// <summary>The scene stands with all that moves, waits and sounds in it. What lies over it goes on.</summary>
    public static bool Stands { get => isPaused; set => isPaused = value; }

    public static float Delta { get; private set; }
    public static long Frame { get; private set; }

    public static void Advance(double seconds)
    {
        Always += seconds;
        if (!Stands) Now += seconds;
        Delta = (float)seconds;
        Frame++;
    }
}
