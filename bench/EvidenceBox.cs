/*
 * Sets up the player's data directly, loads the desktop, and takes the evidence box through rest,
 * opening, reopening and a change of tab, reporting the slowest frame of each second. The data has
 * to be complete before the scene is loaded.
 */
using Engine;
using Game;

/// <summary>Opens the evidence box with every clue of the largest chapter that is written: no frame may hitch.</summary>
static class EvidenceBox
{
    public static void Measure(Host host)
    {
        var stage = new Stage(host);
        var manager = GameManager.Ready();
        // Of chapters with equally many clues, MaxBy takes the first.
        var chapter = manager.dataManager.dic1.Values.GroupBy(clue => clue.eventid).MaxBy(clues => clues.Count())!;
        var player = manager.player.playerdata;
        // The event number counts from 1 for 110000, so 110003 becomes 4.
        player.GoToEventID(chapter.Key - 110000 + 1, true);
        player.itemlist.AddRange(chapter.Select(clue => clue.ID.ToString()));
        player.videotiplist.AddRange(manager.dataManager.dic39.Keys);
        player.isstarttask = true;
        stage.Load("homego");
        // Loading is left out of the figures: this result is not used.
        Desk.Slowest(stage, 4);

        var box = manager.homeScene!.notebook!;
        Report.Line($"slowest frame with {chapter.Count()} clues: at rest", Desk.Slowest(stage, 1), "ms", Desk.Hitch);
        box.Show();
        Report.Line("  opened first", Desk.Slowest(stage, 1), "ms", Desk.Hitch);
        box.Hide();
        Desk.Slowest(stage, 1);
        box.Show();
        Report.Line("  opened again", Desk.Slowest(stage, 1), "ms", Desk.Hitch);
        box.alltablist[0].Click();
        Report.Line("  another person", Desk.Slowest(stage, 1), "ms", Desk.Hitch);
        stage.End();
    }
}
