using System.Diagnostics;
using Engine;
using Game;

/// <summary>Opens the evidence box with every clue of the largest chapter that is written: no frame may hitch.</summary>
static class EvidenceBox
{
    const double Hitch = 22; // ms

    public static void Measure(Host host)
    {
        Templates.Use(typeof(GameManager).Assembly);
        var stage = new Stage(host);
        var manager = GameManager.Ready();
        var chapter = manager.dataManager.dic1.Values.GroupBy(clue => clue.eventid).MaxBy(clues => clues.Count())!;
        var player = manager.player.playerdata;
        Chapter.GoTo(chapter.Key.ToString());
        player.itemlist.AddRange(chapter.Select(clue => clue.ID.ToString()));
        player.videotiplist.AddRange(manager.dataManager.dic39.Keys);
        player.isstarttask = true;
        stage.Load("homego");
        Frames(stage, 4);

        var box = manager.homeScene!.notebook!;
        Console.WriteLine($"Evidence box with {chapter.Count()} clues, slowest frame (under {Hitch} ms):");
        Console.WriteLine($"  desktop at rest  {Frames(stage, 1):0.0} ms");
        box.Show();
        Console.WriteLine($"  opened first     {Frames(stage, 1):0.0} ms");
        box.Hide();
        Frames(stage, 1);
        box.Show();
        Console.WriteLine($"  opened again     {Frames(stage, 1):0.0} ms");
        box.alltablist[0].Click();
        Console.WriteLine($"  another person   {Frames(stage, 1):0.0} ms");
        stage.End();
    }

    /// <summary>Runs the game for some seconds and gives its slowest frame in ms.</summary>
    static double Frames(Stage stage, double seconds)
    {
        var slowest = 0.0;
        for (var t = 0.0; t < seconds; t += Clock.Step)
        {
            var start = Stopwatch.GetTimestamp();
            stage.Step();
            stage.Draw();
            slowest = Math.Max(slowest, Stopwatch.GetElapsedTime(start).TotalMilliseconds);
        }
        return slowest;
    }
}
