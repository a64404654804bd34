using System.Diagnostics;
using Engine;

/// <summary>Measures the start of the real game, up to its first picture.</summary>
static class StartBench
{
    static Process? server;

    /// <summary>Starts Xvfb, a display in memory, if Linux has none. Returns false if it isn't installed.</summary>
    public static bool OpenDisplay()
    {
        var hasDisplay = !OperatingSystem.IsLinux() || Environment.GetEnvironmentVariable("DISPLAY") is not null;
        if (hasDisplay) return true;
        var xvfb = new ProcessStartInfo("Xvfb", "-displayfd 1 -screen 0 1920x1080x24 -nolisten tcp")
        {
            RedirectStandardOutput = true,
            RedirectStandardError = true,
        };
        try
        {
            server = Process.Start(xvfb)!;
        }
        catch (System.ComponentModel.Win32Exception)
        {
            return false;
        }
        var display = ":" + server.StandardOutput.ReadLine();
        Environment.SetEnvironmentVariable("DISPLAY", display);     // for the game
        SDL.SDL3.SDL_setenv_unsafe("DISPLAY", display, 1);          // for this process
        return true;
    }

    public static void CloseDisplay() => server?.Kill();

    /// <summary>Measures how long the game takes to show its first picture, and how much memory its desktop needs.</summary>
    public static void MeasureStart()
    {
        var starts = Enumerable.Range(0, 5).Select(_ => Run("ALightLeftOn", "", until: Loop.FirstPicture).Seconds);
        var secondFastest = starts.Order().ElementAt(1);
        // The system and the fade of the logo take 0.4 s of it.
        Report.Line("first picture that can be seen, after the start", secondFastest, "s", target: 0.6);
        var memory = Run("Bench", DeskOnly, until: Ready).Megabytes;
        Report.Line("memory of the desktop with five windows", memory, "MB", target: 250);
    }

    /// <summary>Runs a program until it prints this text. Returns how long that took, and the memory in use.</summary>
    static (double Seconds, double Megabytes) Run(string program, string arguments, string until)
    {
        var file = Path.Combine(AppContext.BaseDirectory, program);
        var begun = Stopwatch.GetTimestamp();
        using var game = Process.Start(new ProcessStartInfo(file, arguments) { RedirectStandardError = true })!;
        while (game.StandardError.ReadLine() is { } line && !line.Contains(until)) { }
        var seconds = Stopwatch.GetElapsedTime(begun).TotalSeconds;
        game.Refresh();
        var megabytes = game.HasExited ? double.NaN : game.WorkingSet64 / 1e6;
        game.Kill();
        game.WaitForExit();
        return (seconds, megabytes);
    }

    /// <summary>Argument that makes this program only open the desktop, so that its memory can be measured.</summary>
    public const string DeskOnly = "--desk";
    const string Ready = "Desktop is open";

    /// <summary>Opens the desktop, reports that it is open, and keeps it until this process is killed.</summary>
    public static void Hold()
    {
        using var host = new WindowHost("Bench", 1920, 1080);
        var stage = DesktopBench.OpenWithWindows(host);
        for (var i = 0; i < 100; i++) Timing.FrameTime(stage);
        Log.Write(Ready);
        Thread.Sleep(Timeout.Infinite);
    }
}
