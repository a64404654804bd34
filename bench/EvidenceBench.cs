using Engine;
using Game;
using static Timing;

/// <summary>Slowest frames of the evidence box with every clue of the largest chapter.</summary>
static class EvidenceBench
{
    public static void Measure(Host host)
    {
        var stage = new Stage(host);
        var manager = GameManager.EnsureLoaded();
        var chapter = manager.dataManager.dic1.Values.GroupBy(clue => clue.eventid).MaxBy(clues => clues.Count())!;
        DesktopBench.LoadChapter(stage, chapter.Key.ToString(), player =>
        {
            player.itemlist.AddRange(chapter.Select(clue => clue.ID.ToString()));
            player.videotiplist.AddRange(manager.dataManager.dic39.Keys);
        });
        Slowest(stage, 8);       // until the pending letters and calls have arrived

        var box = Central.Home.notebook;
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
}
