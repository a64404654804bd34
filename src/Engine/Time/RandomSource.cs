namespace Engine;

/// <summary>All random numbers of the game come from here, so that pictures can be drawn with the same ones each time.</summary>
public static class RandomSource
{
    public static Random Shared { get; private set; } = Random.Shared;

    /// <summary>Repeats the same numbers from now on. Only for a game in one thread, as while pictures are drawn.</summary>
    public static void Restart(int seed) => Shared = new Random(seed);
}
