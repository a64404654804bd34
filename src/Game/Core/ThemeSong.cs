namespace Game;

/// <summary>The lines of the theme song "A Light Left On", and when they are sung.</summary>
public static class ThemeSong
{
    public const int Lines = 19;

    // Three beats at 82 a minute. The first line begins after four bars, and each takes two.
    const float BarSeconds = 3 * 60f / 82;
    public static float StartOf(int line) => BarSeconds * (4 + 2 * line);

    /// <summary>Index of the line that is sung at this time; -1 before the first.</summary>
    public static int LineAt(float seconds) =>
        seconds < StartOf(0) ? -1 : Math.Min(Lines - 1, (int)((seconds - StartOf(0)) / (2 * BarSeconds)));

    public static string TextKey(int line) => $"^musiczimu{line + 1:00}";
}
