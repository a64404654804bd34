/*
 * Fills the player's lists with the clues of the chapter that has most of them, loads its desktop,
 * and then reports the slowest frame of one second after each action on the evidence box. Opening
 * it twice separates what only the first opening costs from what each one does.
 */
using Engine;
using Game;
using static Timing;

static class EvidenceBench
{
    /// <summary>Measures the slowest frames of the evidence box with every clue of the largest chapter.</summary>
    public static void Measure(Host host)
    {
        var stage = new Stage(host);
        var tables = GameManager.EnsureLoaded().dataManager;
        var cluesByChapter = tables.dic1.Values.GroupBy(clue => clue.eventid);
        var clues = cluesByChapter.MaxBy(clues => clues.Count())!;
        // LoadChapter calls the lambda before it loads the scene, so the desktop starts with full
        // lists.
        DesktopBench.LoadChapter(stage, chapter: clues.Key.ToString(), player =>
        {
            player.itemlist.AddRange(clues.Select(clue => clue.ID.ToString()));
            player.videotiplist.AddRange(tables.dic39.Keys);        // all calls were heard
        });
        Slowest(stage, seconds: 8);       // until the pending letters have arrived

        var box = Central.Home.notebook;
        Report.Line($"slowest frame with {clues.Count()} clues: at rest", Slowest(stage, seconds: 1), "ms", Hitch);
        box.Show();
        Report.Line("  opened first", Slowest(stage, seconds: 1), "ms", Hitch);
        box.Hide();
        // The result is dropped, so that frames from hiding do not count towards the second
        // opening.
        Slowest(stage, seconds: 1);
        box.Show();
        Report.Line("  opened again", Slowest(stage, seconds: 1), "ms", Hitch);
        box.alltablist[0].Click();
        Report.Line("  another person", Slowest(stage, seconds: 1), "ms", Hitch);
        stage.End();
    }
}
