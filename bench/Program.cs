using Engine;
using Game;

// Prints what the game costs, beside what it may cost. Compare figures of one run only: machines differ, and colleagues load them.
if (args is [WholeStory.Option])
{
    WholeStory.Measure();
    return Report.End();
}

var home = Directory.CreateTempSubdirectory("bench").FullName;
Environment.SetEnvironmentVariable("LIGHT_HOME", home);
AppDomain.CurrentDomain.ProcessExit += (_, _) => Directory.Delete(home, true);
Templates.Use(typeof(GameManager).Assembly);

if (args is [Start.DeskOnly])
{
    Start.Hold();
    return 0;
}

using (var host = new HeadlessHost(1920, 1080))
{
    Report.Title("Desktop with five windows, 1920 x 1080, in memory");
    Desk.Measure(host);
    Report.Title("Evidence box with every clue of the largest chapter");
    EvidenceBox.Measure(host);
    Report.Title("Deduction board");
    Boards.Measure(host);
    Report.Title("Films");
    Films.Measure(host);
    Report.Title("Attack on the desk");
    Attacked.Measure(host);
    Report.Title("Bad end");
    OnTheLine.Measure(host);
    Report.Title("Opinion game");
    Opinion.Measure(host);
    Report.Title("Live stream");
    OnAir.Measure(host);
    Report.Title("Hunt");
    FiveVans.Measure(host);
    Report.Title("Duel");
    AtMidnight.Measure(host);
    Report.Title("After the last call");
    LastNight.Measure(host);
    Report.Title("Long page in the browser");
    WebPage.Measure(host);
}
if (!Start.OpenDisplay()) Console.WriteLine("\nNo display and no Xvfb: window, title and start not measured.");
else
    try
    {
        using (var host = new WindowHost("Bench", 1920, 1080))
        {
            Report.Title($"In a window, {(host.Accelerated ? "with OpenGL" : "without OpenGL")}");
            Desk.Measure(host);
            Desk.Idle(host);
        }
        Report.Title("The game");
        Start.Measure();
    }
    finally
    {
        Start.CloseDisplay();
    }
return Report.End();
