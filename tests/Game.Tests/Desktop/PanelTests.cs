/*
 * Checks the panels around the desktop: which news are listed and shown, how the log folds and
 * keeps its lines, how the clock runs and when the dock opens. Most tests open chapter 110001 with
 * the task started, optionally with news that the player already has, then act on Home's panels or
 * click. They compare what is on the screen with the lists in playerdata, which outlast a change
 * of scene. Many waits are chosen to fall before or after a timed step, so their lengths matter.
 */
using Engine;

namespace Game.Tests;

/// <summary>The desktop's news, log, clock and dock.</summary>
public class PanelTests
{
    /// <summary>
    /// The news are added before the desktop opens, as if the player had received them earlier.
    /// </summary>
    static Robot Open(params string[] news) =>
        Desk.Open(state: player => { player.isstarttask = true; player.newsidlist.AddRange(news); });

    /// <summary>
    /// Finds the counter, such as "2/3", as the first text of the panel with a slash in it, so a
    /// headline with a slash could be taken for it.
    /// </summary>
    static string Counter => Home.newsPanel.Object.GetBelow<Text>().First(text => text.Content.Contains('/')).Content;

    [Fact]
    public void A_chapter_opens_with_its_news_and_brings_each_once()
    {
        using var robot = Open();
        robot.Wait(2);
        Assert.Equal(["1300040"], playerdata.newsidlist);
        Assert.Equal("1/1", Counter);

        Home.AddNews("1300041");
        // The second call must change neither the list nor the counter.
        Home.AddNews("1300041");
        Assert.Equal(["1300040", "1300041"], playerdata.newsidlist);
        Assert.Equal("2/2", Counter);
    }

    /// <summary>
    /// Changing the day and loading the desktop again keeps the old news. Only the first one that
    /// arrives on the new day clears them, and the next is added to it.
    /// </summary>
    [Fact]
    public void The_first_news_of_another_day_take_the_place_of_the_last()
    {
        using var robot = Open("1300040");
        robot.Wait(2);
        Consequences.Do("clock 2031-01-01 18:00");
        robot.Stage.Load("homego");
        robot.SkipTitleCard().Wait(2);
        Assert.Equal(["1300040"], playerdata.newsidlist);
        Consequences.Do("news 1300041");
        Consequences.Do("news 1300042");
        Assert.Equal(["1300041", "1300042"], playerdata.newsidlist);
        Assert.Equal("2/2", Counter);
    }

    [Fact]
    public void News_turn_every_minute_but_not_under_the_pointer()
    {
        using var robot = Open("1300040", "1300041", "1300042");
        robot.Wait(5);
        var shown = Counter;
        robot.Wait(60);
        // Arguments are evaluated from left to right, so the old value is compared with the new
        // one, which is then kept for the check below.
        Assert.NotEqual(shown, shown = Counter);
        robot.Hover(Home.newsPanel);
        // Long enough for two turns. Among three news, two turns can't lead back to the same
        // number, so an equal counter shows that none took place.
        robot.Wait(120);
        Assert.Equal(shown, Counter);
    }

    [Fact]
    public void The_first_news_follow_the_last_both_ways()
    {
        using var robot = Open("1300040", "1300041", "1300042");
        robot.Wait(0.85);       // all headlines are there, and the rotation has not begun
        Assert.Equal("3/3", Counter);
        Home.newsPanel.LunBoNews();
        Assert.Equal("1/3", Counter);
    }

    [Fact]
    public void An_article_lies_there_until_its_own_cross_is_pressed()
    {
        using var robot = Open("1300040");
        robot.Wait(2).Click("headline").Wait(0.5);
        // Another window comes to the front, and the article must stay open behind it.
        Windows.Open<MailLogin>();
        robot.Wait(1);
        Assert.NotEqual(robot.See<NewsContentItem>(), Windows.Front);
        robot.Click("headline").Wait(1);        // the article comes to the front again
        Assert.Equal(robot.See<NewsContentItem>(), Windows.Front);
        robot.Click(robot.See<NewsContentItem>().btn_close!).Wait(0.5);
        Assert.Null(robot.Find<NewsContentItem>());
    }

    [Fact]
    public void A_new_language_shows_at_once()
    {
        using var robot = Open("1300040");
        robot.Wait(2);
        Home.newsPanel.OpenNews();
        I18N.instance.setLanguage(LanguageCode.CN);
        robot.Wait(1);
        robot.See("电话诈骗增加三成");
        robot.See("乌亚格警方称");
        robot.See("星期四");
        robot.See("1/1");       // text that isn't translated stays
        // The language belongs to a shared instance, so it is set back for whatever runs next.
        I18N.instance.setLanguage(LanguageCode.EN);
    }

    [Fact]
    public void A_desktop_on_which_nothing_moves_is_not_drawn_again()
    {
        using var robot = Open();
        robot.Wait(8);
        for (var i = 0; i < 5; i++) robot.Wait(Engine.Clock.Step).Stage.Draw();     // icons become sharp
        // Checks 45 single steps, so that even one needless redraw among them is noticed.
        for (var i = 0; i < 45; i++)
        {
            robot.Wait(Engine.Clock.Step);
            Assert.False(robot.Stage.NeedsPicture);
        }
    }

    [Fact]
    public void A_crowd_of_news_is_listed_though_not_all_are_shown_at_once()
    {
        using var robot = Open("1300040", "1300041", "1300042", "1300043", "1300044");
        robot.Wait(0.8);
        // The list is complete at once, although the headlines may still be on their way; the
        // total in the counter is checked two seconds later.
        Assert.Equal(5, Home.newsPanel.newslist.Count);
        robot.Wait(2);
        Assert.Contains("/5", Counter);
    }

    [Fact]
    public void The_article_opens_and_needs_the_place_of_the_log()
    {
        using var robot = Open();
        robot.Wait(3);
        // The log is 880 high when unfolded and 220 when folded. Opening an article has to fold
        // it.
        Home.logPanel.OpenAllList(1);
        robot.Wait(1);
        Assert.Equal(880, Home.logPanel.Object.Height);
        robot.Click("headline").Wait(1).Shot("news-open");
        Assert.Equal(220, Home.logPanel.Object.Height);
        robot.See("Uyagh police count");
    }

    [Fact]
    public void The_log_is_there_again_when_the_player_comes_back()
    {
        using var robot = Open();
        Home.logPanel.AddLog("[20:18]>>>>>>>>>>>>somebody called", true);
        robot.Open("homego");
        robot.Wait(2);
        robot.See("somebody called");
        // The line is shown again from the player's data and must not be stored a second time on
        // the way.
        Assert.Single(playerdata.loglist);
    }

    [Theory]
    [InlineData("en", "Thursday", "2021-04-15", "20:16")]
    [InlineData("cn", "星期四", "2021-04-15", "20:16")]
    public void The_clock_tells_the_time_of_the_story(string language, string day, string date, string time)
    {
        using var robot = Desk.Open("110001", language);
        Assert.Equal((day, date, time), (Home.hB3Top.crtWeek.Content, Home.hB3Top.crtDate.Content, Home.hB3Top.crtTime.Content));
        // Two minutes and a second: a minute of the story lasts as long as a real one, and the
        // extra second makes sure that the second change has come.
        robot.Wait(121);
        Assert.Equal("20:18", Home.hB3Top.crtTime.Content);
    }

    [Fact]
    public void A_desktop_that_is_left_looks_for_nothing_in_the_next_case()
    {
        using var robot = Open().Wait(2);
        gameManager.player.AddEventID(isadd: false);        // as when the player gives up
        robot.Stage.Load("home");
        // One big step right after the change of scene: a repeated action left over from the
        // desktop would run here, with its event already removed.
        robot.Stage.Step(seconds: 1.5);     // everything that the desktop repeats would be due
        Assert.Equal("home", robot.Stage.SceneName);
    }

    [Fact]
    public void Tools_stay_shut_until_the_task_is_given()
    {
        using var robot = Desk.Open();
        var dock = Home.computerButtonBox;
        // Without the task the dock must ignore this, even though it is called directly and not by
        // a click.
        dock.OpenTool(ComputerButtonBox.Browser);
        Assert.Null(dock.WindowOf(ComputerButtonBox.Browser));
        Assert.False(dock.iscanclick);
        Home.GetTask("", "");
        Assert.True(dock.iscanclick);
    }

    [Fact]
    public void The_dock_slides_out_and_in_again()
    {
        using var robot = Open();
        robot.Click(Home.btn_tool);
        // A second call during the movement must not turn the dock round, so it still has to end
        // up outside.
        Home.computerButtonBox.ShowBtnBox();        // called while it is still moving
        robot.Wait(0.5);
        Assert.True(Home.computerButtonBox.Object.X < -200);
        robot.Click(Home.btn_tool);
        robot.Wait(0.5);
        Assert.Equal(0, Home.computerButtonBox.Object.X);
    }

    [Fact]
    public void The_unfolded_log_gives_way_to_a_window_that_comes_back()
    {
        using var robot = Desk.Open("110001", state: player => player.isstarttask = true).Wait(2);
        // Opens a window, minimizes it, unfolds the log and brings the window back, which needs
        // the place of the log.
        robot.Click("tool2").Wait(1).Click("btn_min").Wait(1).Click("^logpanel02").Wait(1).Click("tool2").Wait(1);
        // The log is folded and also fully transparent, so it doesn't show through the window.
        Assert.Equal((220, 0), (Home.logPanel.Object.Height, Home.logPanel.Object.Alpha));
    }

    [Theory]
    [InlineData("en", 1920, 1080)]
    [InlineData("cn", 1440, 1080)]
    public void A_call_can_be_read_again_from_the_log_also_on_another_evening(string language, int width, int height)
    {
        using var robot = Desk.Open("110003", language, player => player.isstarttask = player.getMask = true, width, height).Wait(2);
        Home.ShowVideoTip("3700142");
        robot.Until(() => Home.isshowvideo, 5).HearCall().Wait(1);
        void Read(string shot)
        {
            // Takes the last text with the call's summary, which is the newest entry if the log
            // has several.
            robot.Click(robot.See("log").GetBelow<Text>().Last(text => text.Content.Contains(I18N.Say("^calls_3700142_summary"))).Object).Wait(0.6).Shot($"{shot}-{language}");
            Assert.Contains(I18N.Say("^calls_3700142_line0"), robot.Words);
            robot.Click(robot.See<CallTranscript>().btn_close!).Wait(0.5);
        }
        Read("log-call");
        // Loads the desktop again, so the second reading relies on what was kept of the log.
        robot.Open("homego").Wait(3);
        Read("log-call-later");
    }
}
