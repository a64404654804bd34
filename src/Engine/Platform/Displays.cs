namespace Engine;

static class Displays
{
    static readonly (int Width, int Height)[] commonSizes =
    [
        (800, 600), (1024, 768), (1280, 720), (1280, 800), (1280, 960), (1366, 768), (1440, 900), (1600, 900), (1680, 1050),
        (1920, 1080), (1920, 1200), (2560, 1080), (2560, 1440), (2560, 1600), (2880, 1800), (3440, 1440), (3840, 2160),
    ];

    /// <summary>The usual window sizes that fit on a display, and the display's own size.</summary>
    public static (int Width, int Height)[] SizesUpTo(int width, int height) =>
        [.. commonSizes.Where(size => size.Width <= width && size.Height <= height).Append((width, height)).Distinct().Order()];
}
