/*
 * Kills a process in the middle of saving, two hundred times, and checks that a complete and
 * recent save remains. The test writes a first save, starts this same assembly as a child whose
 * Main overwrites it without end, kills the child and compares the file with the last number it
 * printed.
 */
using System.Diagnostics;
using Engine;

namespace Game.Tests;

public class KilledWhileSaving
{
    /// <summary>
    /// Runs in the process that is killed: writes the save again and again,
    /// each time with a higher number, and prints each number that is done.
    /// </summary>
    static void Main(string[] path)
    {
        var player = SaveFile.Read(path[0])!;
        for (player.eventid = 2; ; player.eventid++)
        {
            SafeFile.Write(path[0], SaveFile.Serialize(player), path[0] + ".bak");
            // Printed only when Write has returned, so a number that the test reads belongs to a
            // finished save.
            Console.WriteLine(player.eventid);
        }
    }

    [Fact]
    public void The_last_save_survives_two_hundred_kills()
    {
        var folder = Directory.CreateTempSubdirectory("light-kill-").FullName;
        // Two thousand items make each write longer.
        var player = new PlayerData { itemlist = [.. Enumerable.Range(10000, 2000).Select(id => id.ToString())] };
        Parallel.For(0, 200, new ParallelOptions { MaxDegreeOfParallelism = Environment.ProcessorCount }, i =>
        {
            // Each run has its own folder, so the children don't touch each other's saves.
            var path = Path.Combine(folder, i.ToString(), SaveManager.AutoSave);
            SaveFile.Write(path, player);
            using var victim = Process.Start(new ProcessStartInfo(Environment.ProcessPath!, ["exec", typeof(KilledWhileSaving).Assembly.Location, path]) { RedirectStandardOutput = true })!;
            // Waits for the first finished save, so the kill can't come before the loop has begun.
            var done = victim.StandardOutput.ReadLine();
            Thread.Sleep(Random.Shared.Next(30));
            victim.Kill();
            while (victim.StandardOutput.ReadLine() is { } line) done = line;

            var saved = SaveFile.Read(path)!;
            // The child may die after saving and before printing: if 57 was the last line, the
            // file holds 57 or 58.
            Assert.InRange(saved.eventid, int.Parse(done!), int.Parse(done!) + 1);
            Assert.Equal(player.itemlist, saved.itemlist);
        });
        Directory.Delete(folder, true);
    }
}
