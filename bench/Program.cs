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

(string Title, Action<Host> Measure)[] benches =
[
    ("Desktop with five windows, 1920 x 1080, in memory", DesktopBench.Measure),
    ("Evidence box with every clue of the largest chapter", EvidenceBench.Measure),
    ("Deduction board", BoardBench.Measure),
    ("Films", FilmBench.Measure),
    ("Attack on the desk", AttackBench.Measure),
    ("Bad end", BadEndBench.Measure),
    ("Opinion game", OpinionBench.Measure),
    ("Live stream", LiveShowBench.Measure),
    ("Hunt", HuntBench.Measure),
    ("Duel", DuelBench.Measure),
    ("After the last call", EpilogueBench.Measure),
    ("Long page in the browser", PageBench.Measure),
];
using (var host = new HeadlessHost(1920, 1080))
{
    foreach (var (title, measure) in benches)
    {
        Report.Title(title);
        measure(host);
    }
}

if (!StartBench.OpenDisplay())
{
    Console.WriteLine("\nNo display and no Xvfb: window, title and start not measured.");
    return Report.End();
}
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
