using Engine;
using Game;

/// <summary>Opens the evidence box with every clue of the largest chapter that is written: no frame may hitch.</summary>
static class EvidenceBox
{
    const double Hitch = 22; // ms

    public static void Measure(Host host)
    {
        var stage = new Stage(host);
        var manager = GameManager.Ready();
        var chapter = manager.dataManager.dic1.Values.GroupBy(clue => clue.eventid).MaxBy(clues => clues.Count())!;
        var player = manager.player.playerdata;
        player.GoToEventID(chapter.Key - 110000 + 1, true);
        player.itemlist.AddRange(chapter.Select(clue => clue.ID.ToString()));
        player.videotiplist.AddRange(manager.dataManager.dic39.Keys);
        player.isstarttask = true;
        stage.Load("homego");
        Slowest(stage, 4);

        var box = manager.homeScene!.notebook!;
        Report.Line($"slowest frame with {chapter.Count()} clues: at rest", Slowest(stage, 1), "ms", Hitch);
        box.Show();
        Report.Line("  opened first", Slowest(stage, 1), "ms", Hitch);
        box.Hide();
        Slowest(stage, 1);
        box.Show();
        Report.Line("  opened again", Slowest(stage, 1), "ms", Hitch);
        box.alltablist[0].Click();
        Report.Line("  another person", Slowest(stage, 1), "ms", Hitch);
        stage.End();
    }

    static double Slowest(Stage stage, double seconds)
    {
        var slowest = 0.0;
        for (var t = 0.0; t < seconds; t += Clock.Step) slowest = Math.Max(slowest, Desk.Frame(stage));
        return slowest;
    }
}
