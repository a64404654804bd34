using Engine;
using Game;
using static Timing;

static class PageBench
{
    const int Posts = 40;

    /// <summary>Measures the slowest frames while a long page of Toothbook is scrolled.</summary>
    public static void Measure(Host host)
    {
        var stage = new Stage(host);
        var tables = GameManager.EnsureLoaded().dataManager;
        // All calls were heard, so that none interrupts.
        DesktopBench.LoadChapter(stage, "110001", state: player => player.videotiplist.AddRange(tables.dic39.Keys));
        Slowest(stage, seconds: 4);

        // Gives the page of this account many posts.
        var ids = tables.dic16.Keys.ToArray();
        var shownIds = Enumerable.Range(0, Posts).Select(i => ids[i % ids.Length]);
        tables.dic14["1400001"].discussid = "#" + string.Join(';', shownIds);
        Central.Home.OpenPage("20110", asOwner: false);
        Slowest(stage, seconds: 4);
        var page = Windows.Find<NewBrowserDialog>()!.currenttab!.Page.GetBelow<SocialBrowser>().First();
        Report.Line($"slowest frame, scrolled through {Posts} posts", ScrollThrough(page), "ms", Hitch);
        Report.Line("  scrolled again", ScrollThrough(page), "ms", Hitch);
        stage.End();

        double ScrollThrough(SocialBrowser page)
        {
            const float seconds = 8;
            page.scrollRect.ScrollToTop();
            page.scrollRect.ScrollTo(float.MaxValue, seconds).With(Eases.Linear);
            return Slowest(stage, seconds);
        }
    }
}
