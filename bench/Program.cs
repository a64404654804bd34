using Engine;
using Game;

// Prints what the game costs beside its target. Compare figures of one run only: machines differ, and other programs load them.
if (args is [StoryBench.Option])
{
    StoryBench.Measure();
    return Report.End();
}

var home = Directory.CreateTempSubdirectory("bench").FullName;
Environment.SetEnvironmentVariable("LIGHT_HOME", home);
AppDomain.CurrentDomain.ProcessExit += (_, _) => Directory.Delete(home, true);
Templates.Register(typeof(GameManager).Assembly);

if (args is [StartBench.DeskOnly])
{
    StartBench.Hold();
    return 0;
}

using (var host = new HeadlessHost(1920, 1080))
{
    Report.Title("Desktop with five windows, 1920 x 1080, in memory");
    DesktopBench.Measure(host);
    Report.Title("Evidence box with every clue of the largest chapter");
    EvidenceBench.Measure(host);
    Report.Title("Deduction board");
    BoardBench.Measure(host);
    Report.Title("Films");
    FilmBench.Measure(host);
    Report.Title("Attack on the desk");
    AttackBench.Measure(host);
    Report.Title("Bad end");
    BadEndBench.Measure(host);
    Report.Title("Opinion game");
    OpinionBench.Measure(host);
    Report.Title("Live stream");
    LiveShowBench.Measure(host);
    Report.Title("Hunt");
    HuntBench.Measure(host);
    Report.Title("Duel");
    DuelBench.Measure(host);
    Report.Title("After the last call");
    EpilogueBench.Measure(host);
    Report.Title("Long page in the browser");
    PageBench.Measure(host);
}
if (!StartBench.OpenDisplay()) Console.WriteLine("\nNo display and no Xvfb: window, title and start not measured.");
else
    try
    {
        using (var host = new WindowHost("Bench", 1920, 1080))
        {
            Report.Title($"In a window, {(host.Accelerated ? "with OpenGL" : "without OpenGL")}");
            DesktopBench.Measure(host);
            DesktopBench.Idle(host);
        }
        Report.Title("The game");
        StartBench.Measure();
    }
    finally
    {
        StartBench.CloseDisplay();
    }
return Report.End();
