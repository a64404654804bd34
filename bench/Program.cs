using Engine;

// Prints what a frame, an idle moment and a start cost. Compare figures of one run only: machines differ.
var home = Directory.CreateTempSubdirectory("bench").FullName;
Environment.SetEnvironmentVariable("LIGHT_HOME", home);
AppDomain.CurrentDomain.ProcessExit += (_, _) => Directory.Delete(home, true);
var desk = new BusyDesk();
using (var host = new HeadlessHost(1920, 1080))
{
    Console.WriteLine($"Busy desktop, {BusyDesk.Windows} windows, {BusyDesk.Windows * BusyDesk.Lines} lines, 1920 x 1080, in memory:");
    Frames.Measure(host, desk);
}
if (!Start.OpenDisplay())
{
    Console.WriteLine("No display and no Xvfb: window and start not measured.");
    return;
}
try
{
    using (var host = new WindowHost("Bench", 1920, 1080))
    {
        Console.WriteLine($"The same in a window, {(host.Accelerated ? "with OpenGL" : "without OpenGL")}:");
        Frames.Measure(host, desk);
        EvidenceBox.Measure(host);
    }
    Start.Measure();
}
finally
{
    Start.CloseDisplay();
}
