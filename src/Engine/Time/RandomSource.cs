namespace Engine;

/// <summary>
/// All random numbers of the game come from here, so that pictures of screens can be drawn with the same ones each time.
/// </summary>
public static class RandomSource
{
    public static Random Shared { get; private set; } = Random.Shared;

    /// <summary>
    /// Repeats the same numbers from now on. Only for a game that runs in one thread, as it does while pictures are drawn.
    /// </summary>
    public static void Restart(int seed) => Shared = new Random(seed);
}
