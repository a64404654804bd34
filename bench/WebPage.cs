using Engine;
using Game;

/// <summary>Scrolls a long page of Toothbook from top to bottom: no frame may hitch.</summary>
static class WebPage
{
    const int Posts = 40;

    public static void Measure(Host host)
    {
        var stage = new Stage(host);
        var manager = GameManager.Ready();
        Chapter.GoTo("110001");
        manager.player.playerdata.isstarttask = true;
        manager.player.playerdata.videotiplist.AddRange(manager.dataManager.dic39.Keys);
        stage.Load("homego");
        Desk.Slowest(stage, 4);

        var account = manager.dataManager.dic14["1400001"];
        var posts = manager.dataManager.dic16.Values.Select(post => post.ID).ToArray();
        account.discussid = "#" + string.Join(';', Enumerable.Range(0, Posts).Select(i => posts[i % posts.Length]));
        manager.homeScene!.OpenPage("20110", asOwner: false);
        Desk.Slowest(stage, 4);
        var page = Windows.Find<NewBrowserDialog>()!.currenttab!.Page.GetBelow<SocialBrowser>().First();
        for (var round = 1; round <= 2; round++)
        {
            page.scrollRect.ToTop();
            page.scrollRect.ScrollTo(float.MaxValue, 8).With(Eases.Linear);
            Report.Line(round == 1 ? $"slowest frame, scrolled through {Posts} posts" : "  scrolled again", Desk.Slowest(stage, 8), "ms", Desk.Hitch);
        }
        stage.End();
    }
}
