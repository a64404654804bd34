namespace Game;

/// <summary>"A Light Left On": what is sung in it, and when.</summary>
public static class ThemeSong
{
    public const int Lines = 19;

    // By the bars of the score: four before the first line, then two for each.
    const float BarSeconds = 3 * 60f / 82;
    public static float Begins(int line) => BarSeconds * (4 + 2 * line);

    /// <summary>The line that is sung then; -1 before the first.</summary>
    public static int LineAt(float seconds) => seconds < Begins(0) ? -1 : Math.Min(Lines - 1, (int)((seconds - Begins(0)) / (2 * BarSeconds)));

    public static string Words(int line) => $"^musiczimu{line + 1:00}";
}
