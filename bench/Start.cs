using System.Diagnostics;
using Engine;

/// <summary>Starts the real game and listens for its first picture.</summary>
static class Start
{
    static Process? server;

    public static bool OpenDisplay()
    {
        if (!OperatingSystem.IsLinux() || Environment.GetEnvironmentVariable("DISPLAY") is not null) return true;
        try
        {
            server = Process.Start(new ProcessStartInfo("Xvfb", "-displayfd 1 -screen 0 1920x1080x24 -nolisten tcp") { RedirectStandardOutput = true, RedirectStandardError = true })!;
        }
        catch (System.ComponentModel.Win32Exception)
        {
            return false;
        }
        var display = ":" + server.StandardOutput.ReadLine();
        Environment.SetEnvironmentVariable("DISPLAY", display); // for the game
        SDL.SDL3.SDL_setenv_unsafe("DISPLAY", display, 1); // for this process
        return true;
    }

    public static void CloseDisplay() => server?.Kill();

    public static void Measure()
    {
        var seconds = new List<double>();
        double memory = 0;
        for (var i = 0; i < 5; i++)
        {
            var start = new ProcessStartInfo("dotnet", Path.Combine(AppContext.BaseDirectory, "ALightLeftOn.dll")) { RedirectStandardError = true };
            var begun = Stopwatch.GetTimestamp();
            using var game = Process.Start(start)!;
            while (game.StandardError.ReadLine() is { } line && !line.Contains(Loop.FirstPicture)) { }
            seconds.Add(Stopwatch.GetElapsedTime(begun).TotalSeconds);
            _ = game.StandardError.ReadToEndAsync();
            Thread.Sleep(3000);
            game.Refresh();
            if (!game.HasExited) memory = Math.Max(memory, game.WorkingSet64 / 1e6);
            game.Kill();
            game.WaitForExit();
        }
        Report.Line("first picture after the start of the process", seconds.Order().ElementAt(2), "s", 1);
        Report.Line("memory three seconds later", memory, "MB", 250);
    }
}
