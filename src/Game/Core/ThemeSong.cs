namespace Game;

/// <summary>The lines of the theme song "A Light Left On", and when they are sung.</summary>
public static class ThemeSong
{
    public const int Lines = 19;

    const int BeatsPerMinute = 82, BeatsPerBar = 3, BarsBeforeFirstLine = 4, BarsPerLine = 2;
    const float BarSeconds = BeatsPerBar * 60f / BeatsPerMinute;

    public static float StartOf(int line) => BarSeconds * (BarsBeforeFirstLine + BarsPerLine * line);

    /// <summary>Index of the line that is sung at this time; -1 before the first.</summary>
    public static int LineAt(float seconds)
    {
        var secondsSung = seconds - StartOf(0);
        if (secondsSung < 0) return -1;
        var line = (int)(secondsSung / (BarsPerLine * BarSeconds));
        return Math.Min(line, Lines - 1);
    }

    public static string TextKey(int line) => $"^musiczimu{line + 1:00}";
}
