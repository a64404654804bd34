using Engine;
using Game;
using static Timing;

/// <summary>Frame times of the evidence box, a deduction board and a long page.</summary>
static class WindowBench
{
    /// <summary>Measures the slowest frames of the evidence box with every clue of the largest chapter.</summary>
    public static void MeasureEvidence(Host host)
    {
        var stage = new Stage(host);
        GameManager.EnsureLoaded();
        var cluesByChapter = Tables.Clues.Values.GroupBy(clue => clue.eventid);
        var clues = cluesByChapter.MaxBy(clues => clues.Count())!;
        DesktopBench.LoadChapter(stage, chapter: clues.Key.ToString(), player =>
        {
            player.itemlist.AddRange(clues.Select(clue => clue.ID.ToString()));
            player.videotiplist.AddRange(Tables.Calls.Keys);        // all calls were heard
        });
        RunWithPictures(stage, seconds: 8);       // until the pending letters have arrived

        var box = Central.Home.notebook;
        Report.Line($"slowest frame with {clues.Count()} clues: at rest", Slowest(stage, seconds: 1), "ms", Hitch);
        box.Show();
        Report.Line("  opened first", Slowest(stage, seconds: 1), "ms", Hitch);
        box.Hide();
        RunWithPictures(stage, seconds: 1);
        box.Show();
        Report.Line("  opened again", Slowest(stage, seconds: 1), "ms", Hitch);
        box.alltablist[0].Click();
        Report.Line("  another person", Slowest(stage, seconds: 1), "ms", Hitch);
        stage.End();
    }

    /// <summary>Measures a deduction board: its papers are dealt, make room for the question, and one is opened.</summary>
    public static void MeasureBoard(Host host)
    {
        var stage = DesktopBench.OpenChapter(host, "110002");
        GameManager.Instance.isbug = true;      // the board opens without its clues
        GameManager.Instance.reasoningManager!.ShowReasoningPanel("4003", hasAllClues: false);
        ReportSlow("the papers are dealt", FrameTimes(stage, seconds: 5));
        var board = GameManager.Instance.reasoningManager.open!;
        ((IKey)board).KeyDown(Key.Enter);        // goes on to the question
        ReportSlow("they make room for the question", FrameTimes(stage, seconds: 2));
        board.Object.GetBelow<ReasoningItem>().First().Click(new PointerEvent());
        ReportSlow("a paper is brought near", FrameTimes(stage, seconds: 1));
        GameManager.Instance.isbug = false;
        stage.End();
    }

    static void ReportSlow(string what, List<double> frames) =>
        Report.Line(what + ", a slow frame", frames[frames.Count * 95 / 100], "ms", Hitch);

    /// <summary>Measures the slowest frames while a long page of Toothbook is scrolled.</summary>
    public static void MeasurePage(Host host)
    {
        const int postCount = 40;
        const string account = "1400001", pageOfAccount = "20110";
        var stage = new Stage(host);
        GameManager.EnsureLoaded();
        // All calls were heard, so that none interrupts.
        DesktopBench.LoadChapter(stage, "110001", prepare: player => player.videotiplist.AddRange(Tables.Calls.Keys));
        RunWithPictures(stage, seconds: 4);

        var posts = Tables.Posts.Keys.ToArray();
        var shownPosts = Enumerable.Range(0, postCount).Select(i => posts[i % posts.Length]);
        Tables.Accounts[account].discussid = "#" + string.Join(';', shownPosts);        // the posts on the page
        Central.Home.OpenPage(pageOfAccount, asOwner: false);
        RunWithPictures(stage, seconds: 4);
        var page = Windows.Find<NewBrowserDialog>()!.currenttab!.Page.GetBelow<SocialBrowser>().First();
        Report.Line($"slowest frame, scrolled through {postCount} posts", ScrollThrough(page), "ms", Hitch);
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
