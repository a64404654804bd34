using Engine;
using Game;

// Prints what the game costs beside its target. Compare figures of one run only: machines differ, and other programs load them.
if (args is [StoryBench.Option])
{
    StoryBench.MeasureStory();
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
    ("Desktop with five windows, 1920 x 1080, in memory", DesktopBench.MeasureDesktop),
    ("Evidence box with every clue of the largest chapter", WindowBench.MeasureEvidence),
    ("Deduction board", WindowBench.MeasureBoard),
    ("Films", FilmBench.MeasureFilms),
    ("Attack on the desk", ContestBench.MeasureAttack),
    ("Bad end", FilmBench.MeasureBadEnd),
    ("Opinion game", ContestBench.MeasureOpinionGame),
    ("Live stream", ContestBench.MeasureLiveShow),
    ("Hunt", ContestBench.MeasureHunt),
    ("Duel", ContestBench.MeasureDuel),
    ("After the last call", FilmBench.MeasureEpilogue),
    ("Long page in the browser", WindowBench.MeasurePage),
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
        DesktopBench.MeasureDesktop(host);
        DesktopBench.MeasureIdleLoad(host);
    }
    Report.Title("The game");
    StartBench.MeasureStart();
}
finally
{
    StartBench.CloseDisplay();
}
return Report.End();
