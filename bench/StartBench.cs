using System.Diagnostics;
using Engine;

/// <summary>Measures the start of the real game, up to its first picture.</summary>
static class StartBench
{
    static Process? server;

    public static bool OpenDisplay()
    {
        if (!OperatingSystem.IsLinux() || Environment.GetEnvironmentVariable("DISPLAY") is not null) return true;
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

    public static void Measure()
    {
        var starts = Enumerable.Range(0, 5).Select(_ => Run("ALightLeftOn", "", Loop.FirstPicture).Seconds);
        var secondFastest = starts.Order().ElementAt(1);
        // The system and the fade of the logo take 0.4 s of it.
        Report.Line("first picture that can be seen, after the start", secondFastest, "s", 0.6);
        var memory = Run("Bench", DeskOnly, Ready).Memory;
        Report.Line("memory of the desktop with five windows", memory, "MB", 250);
    }

    /// <summary>Starts a program, waits until it prints the given text, and ends it.</summary>
    static (double Seconds, double Memory) Run(string program, string arguments, string sign)
    {
        var file = Path.Combine(AppContext.BaseDirectory, program);
        var begun = Stopwatch.GetTimestamp();
        using var game = Process.Start(new ProcessStartInfo(file, arguments) { RedirectStandardError = true })!;
        while (game.StandardError.ReadLine() is { } line && !line.Contains(sign)) { }
        var seconds = Stopwatch.GetElapsedTime(begun).TotalSeconds;
        game.Refresh();
        var memory = game.HasExited ? double.NaN : game.WorkingSet64 / 1e6;
        game.Kill();
        game.WaitForExit();
        return (seconds, memory);
    }

    /// <summary>Argument that makes this program only open the desktop, so that its memory can be measured.</summary>
    public const string DeskOnly = "--desk";
    const string Ready = "Desktop is open";

    public static void Hold()
    {
        using var host = new WindowHost("Bench", 1920, 1080);
        var stage = DesktopBench.Open(host);
        for (var i = 0; i < 100; i++) Timing.FrameTime(stage);
        Log.Write(Ready);
        Thread.Sleep(Timeout.Infinite);
    }
}
