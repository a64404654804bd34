using Engine;
using Game;
using static Timing;

/// <summary>Slowest frames while a long page of Toothbook is scrolled.</summary>
static class PageBench
{
    const int Posts = 40;

    public static void Measure(Host host)
    {
        var stage = new Stage(host);
        var manager = GameManager.EnsureLoaded();
        DesktopBench.LoadChapter(stage, "110001", player => player.videotiplist.AddRange(manager.dataManager.dic39.Keys));
        Slowest(stage, 4);

        var account = manager.dataManager.dic14["1400001"];
        var posts = manager.dataManager.dic16.Values.Select(post => post.ID).ToArray();
        account.discussid = "#" + string.Join(';', Enumerable.Range(0, Posts).Select(i => posts[i % posts.Length]));
        Central.Home.OpenPage("20110", asOwner: false);
        Slowest(stage, 4);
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
