/*
 * Follows the player from the result of a case through the interval, or the last film, into the
 * next case, including quitting and coming back on the way. Open prepares a case with all or some
 * of its clues, and HandIn brings up the result without the button or its question. Where a player
 * quits, the first robot is disposed of and a second one is created on the same home folder, so
 * just what was saved carries over. GoOnToTheEnd and ReadTheAnswer hold the steps shared by the
 * ways out of case 110004. Several tests press too often on purpose, to show that each change
 * happens once.
 */
using Data;
using Engine;

namespace Game.Tests;

/// <summary>From the end of a chapter to the beginning of the next.</summary>
public sealed class ResultTests
{
    /// <summary>Opens a case that can be handed in, with these clues.</summary>
    static Robot Open(string chapter, Func<string, bool>? clues = null, string language = "en", int width = 1920, int height = 1080) =>
        Desk.Open(chapter, language, player =>
    {
        player.isstarttask = player.getMask = player.isovertask = true;
        // Without a filter the player has all clues of the chapter; a filter says which ones to
        // keep.
        player.itemlist = [.. gameManager.dataManager.GetAllItems(chapter).Select(clue => clue.ID.ToString()).Where(clues ?? (_ => true))];
        player.reasoninglist = [.. Chapter.Current.Row.need_reason.Ids()];
        player.videotiplist = [.. Desk.CallsOf(chapter)];
    }, width, height);

    static int CluesOf(string chapter) => gameManager.dataManager.GetAllItems(chapter).Count;

    /// <summary>
    /// Starts closing the windows directly, which ends in the result. The steps before it, such as
    /// the last call and the question, are passed over.
    /// </summary>
    static MissionResult HandIn(Robot robot)
    {
        robot.Wait(2);
        Home.notebook.StartCloseAllDialog();
        return robot.See<MissionResult>();
    }

    [Theory]
    [InlineData("110001", "en")]
    [InlineData("110001", "cn")]
    [InlineData("110002", "cn")]
    [InlineData("110002", "en", 1024, 768)]
    public void All_answers_are_in_sight(string chapter, string language, int width = 1920, int height = 1080)
    {
        using var robot = Open(chapter, null, language, width, height);
        HandIn(robot);
        robot.Wait(2.2).Shot($"result-{chapter}-{language}-{width}-0");
        robot.See("^result_go");
        robot.Wait(4).Shot($"result-{chapter}-{language}-{width}-1");
        // Blocks stand for a hidden answer and question marks for a hidden title, so with all
        // clues neither may be left.
        Assert.DoesNotContain("█", robot.Words);
        Assert.DoesNotContain("? ? ?", robot.Words);
        var head = robot.See("^result_found").ScreenRect;
        // Screen positions grow downwards: a title whose top is above the bottom of the head would
        // be covered by it.
        foreach (var goal in gameManager.dataManager.GetMissionItems(chapter))
            Assert.True(robot.See(goal.title).ScreenRect.Top > head.Bottom, $"{goal.title} lies over the head");
    }

    [Fact]
    public void When_all_is_said_the_screen_rests()
    {
        using var robot = Open("110001");
        HandIn(robot);
        robot.Wait(20);
        for (var i = 0; i < 4; i++) robot.Wait(Clock.Step).Stage.Draw();        // until all pictures are sharp
        // Draw tells whether anything had to be drawn. False after a quiet second means that no
        // animation keeps the screen busy.
        Assert.False(robot.Wait(1).Stage.Draw());
    }

    [Fact]
    public void What_was_missed_is_blacked_out()
    {
        // These three clues are enough for one answer, and the others must stay hidden.
        using var robot = Open("110001", clue => clue is "10011" or "10022" or "10023");
        HandIn(robot);
        robot.See("^result_go");
        robot.Wait(4).Shot("result-missed");
        Assert.Contains("The savings went to Defoss Evening Staff.", robot.Words);
        Assert.Contains(new string('█', "What did I write?".Length), robot.Words);
        Assert.Equal(2, robot.OnScreen.Count(o => o.Get<Text>()?.Content == "? ? ?"));
    }

    [Fact]
    public void A_closed_case_stays_under_load_when_it_is_played_again()
    {
        using var robot = Open("110001");
        HandIn(robot);
        robot.See("^result_go");
        // Playing again empties the list of clues, which is the sign that the case has started
        // over.
        robot.Wait(4).Click("^chapter_again").Wait(0.5).Click(robot.See<DeleteWindow>().okButton).Until(() => playerdata.itemlist.Count == 0, 5).Wait(1);
        // The one save must hold the full number of clues, so it has to be made before the list is
        // emptied.
        Assert.Equal(CluesOf("110001"), Assert.Single(gameManager.saveManager.GetAllSaveList()).itemlist.Count);
    }

    [Fact]
    public void The_next_chapter_opens_once_whatever_is_pressed()
    {
        using var robot = Open("110001");
        robot.Wait(2).Click("tool6").Wait(1).Click("^submit_case").Wait(0.5).Click(robot.See<DeleteWindow>().okButton).See<MissionResult>();
        var go = robot.See("^result_go");
        // A double click, Return and Escape all fall into the change of scene. They must neither
        // skip a chapter nor open the menu.
        robot.Click(go).ClickAt(Robot.Middle(go)).Press(Key.Enter).Press(Key.Escape);
        var next = robot.See("btn_back");
        Assert.Null(robot.Find<PausePanel>());
        robot.Wait(1).Shot("interval").Click(next).ClickAt(Robot.Middle(next)).Press(Key.Escape).See("The Quiet Room");
        // The new case starts with no clues, while the number found in the closed one is kept in
        // alllevelinfo under its own level, here 2.
        Assert.Equal((3, 0, $"{CluesOf("110001")}"), (playerdata.eventid, playerdata.itemlist.Count, playerdata.alllevelinfo[2]));
        robot.SkipTitleCard();
    }

    [Fact]
    public void Clicking_on_with_space_does_not_answer_whether_to_save()
    {
        using var robot = Open("110001");
        robot.Press(Key.Space).Wait(0.5).Press(Key.Space);
        Chapter.Current.End();
        // Twelve presses half a second apart go on for 6 seconds, and none of them may count as an
        // answer about saving.
        for (var i = 0; i < 12; i++) robot.Press(Key.Space).Wait(0.5);
        Assert.Empty(gameManager.saveManager.GetAllSaveList());
        // After about three seconds without a press the panel is there, and now a single Space
        // does save.
        robot.Wait(3.1).See<SavePanel>();
        robot.Press(Key.Space).Wait(1);
        Assert.Single(gameManager.saveManager.GetAllSaveList());
    }

    [Fact]
    public void The_first_night_is_closed_once_too()
    {
        string home;
        // The block ends the first robot at the result, just as if the player had quit there.
        using (var robot = Open("110000"))
        {
            home = robot.Home;
            playerdata.isstarttask = true;
            playerdata.itemlist.Add("10066");
            HandIn(robot);
        }
        using var again = new Robot(home: home);
        again.Stage.Load("home");
        again.Click("^menu_continue").See("Forty-one people slept in the Salt Hall.");
        again.Click("^result_go").Wait(2).Click("^save_andgo").See("Next: Nine O'Clock", 3);
        again.Until(() => again.Stage.SceneName != "interval").See("Nine O'Clock");
        // Quitting, continuing and saving together must leave one save, not one for each time the
        // result was shown.
        Assert.Single(gameManager.saveManager.GetAllSaveList());
        again.SkipTitleCard();
        Assert.Equal((2, 1), (playerdata.eventid, playerdata.isCourseOver));
    }

    [Theory]
    [InlineData("110002", "110003", 3)]
    [InlineData("110003", "110004", 4)]
    public void A_player_who_quits_at_the_result_comes_back_to_it_and_then_to_the_next_case(string chapter, string next, int level)
    {
        string home, time;
        using (var robot = Open(chapter))
        {
            home = robot.Home;
            HandIn(robot);
            time = robot.See("^minutes").Get<Text>()!.Content;
            // Time spent looking at the result must not count as playing time. The minutes are
            // compared after the return, when more than two minutes have passed.
            robot.Wait(130);        // looks at the result for a while
        }
        using var again = new Robot(home: home);
        GameManager.EnsureLoaded();
        again.Stage.Load("home");
        again.Click("^menu_continue").See<MissionResult>();
        Assert.Equal(time, again.See("^minutes").Get<Text>()!.Content);
        Assert.Equal($"{CluesOf(chapter)}", playerdata.alllevelinfo[level]);
        again.Click("^result_go").Wait(2).Click("^save_next").Until(() => again.Stage.SceneName == "homego", 5);
        Assert.Equal(next, gameManager.player.GetEventId());
    }

    /// <summary>
    /// A question counts as answered when missionlist holds "1" for it; a missing entry gives null
    /// and so counts as open.
    /// </summary>
    static bool IsLastQuestionAnswered =>
        playerdata.missionlist.GetValueOrDefault(gameManager.dataManager.GetLastMissionItem("110004")) == "1";

    /// <summary>From the result or the shutdown to the last night, with or without the film.</summary>
    internal static void GoOnToTheEnd(Robot robot, bool watch)
    {
        // Has to be read before going on, because the next case starts with an empty list. It is
        // compared with what is kept for level 5.
        var found = Clue.OwnedCount;
        robot.See<Interval>();
        robot.Wait(2).Click("btn_back").See<EAendVideo>();
        // Watching for 72 seconds must not cut the film short. When it is skipped, two more keys
        // follow to show that they do no harm.
        if (watch) robot.Wait(72).See<EAendVideo>(); else robot.Click("jumpPass").Press(Key.Escape).Press(Key.Space);
        robot.Until(() => robot.Stage.SceneName == "homego", 6);
        Assert.Equal((6, 0, $"{found}"), (playerdata.eventid, playerdata.itemlist.Count, playerdata.alllevelinfo[5]));
        Assert.False(gameManager.soundManager.audiosource.IsPlaying);
    }

    /// <summary>
    /// The desktop goes dark, and an answer is shown. Neither clicks meant for the last call nor time remove it.
    /// </summary>
    internal static void ReadTheAnswer(Robot robot)
    {
        // The answer may take up to 20 seconds to appear, as the desktop goes dark first.
        var answer = robot.See("list_jiesuan", 20);
        var isInterrupted = robot.InterruptsInput;
        robot.InterruptsInput = false;        // the menu would slow down these clicks
        // Eight clicks take about 3 seconds, then a minute passes. The answer must still be there
        // and fully visible, and only a later click closes it.
        for (var t = 0; t < 8; t++) robot.ClickAt(new(960, 540)).Wait(0.4);
        robot.Press(Key.Space).Wait(60).Shot("shutdown-answer");
        Assert.Equal((true, 1), (answer.Alive, answer.Alpha));
        robot.ClickAt(new(960, 540));
        robot.InterruptsInput = isInterrupted;
    }

    [Theory]
    [InlineData("en"), InlineData("cn", 1280, 800)]
    public void A_false_end_answers_nothing_and_the_letter_leads_back_to_a_true_one(string language, int width = 1920, int height = 1080)
    {
        // Without 10438 the last question stays open, so the first handing in leads to the false
        // end.
        using var robot = Open("110004", clue => clue != "10438", language, width, height);
        HandIn(robot);
        robot.Click("^result_go").Wait(1).Shot("van-" + language);
        Assert.False(IsLastQuestionAnswered);
        // Goes back to the desk instead of on to the next case: eventid is still 5, and the result
        // has closed.
        robot.Click("btn_check").Wait(4).Shot("desk-again-" + language);
        Assert.Equal((5, true), (playerdata.eventid, robot.Find<MissionResult>() is null));

        // The test adds no clue itself, so the second result proves that the way back through
        // btn_check made the answer possible.
        HandIn(robot);
        robot.See("^result_go");
        robot.Wait(4).Shot("result-110004-" + language);
        Assert.True(IsLastQuestionAnswered);
        robot.Click("^result_go");
        GoOnToTheEnd(robot, watch: false);
    }

    [Fact]
    public void A_player_who_leaves_the_letter_unread_sees_the_end_all_the_same()
    {
        using var robot = Open("110004", clue => clue != "10438");
        HandIn(robot);
        var skip = robot.Click("^result_go").Wait(1).See("btn_skip");
        robot.Click(skip).ClickAt(Robot.Middle(skip)).Wait(1.5).Shot("van-again");
        Assert.Equal(5, playerdata.eventid);        // a double click only skips to the question, and doesn't answer it
        // Leaving is a choice of its own. The extra click where btn_skip was must not disturb the
        // change to the interval.
        robot.Click("^result_leave").ClickAt(Robot.Middle(skip));
        GoOnToTheEnd(robot, watch: true);
    }

    [Fact]
    public void A_player_who_quits_before_the_last_film_sees_it_the_next_evening_and_once()
    {
        string home;
        using (var robot = Open("110004"))
        {
            home = robot.Home;
            Chapter.Current.End();
            robot.See<Interval>();
        }
        using var again = new Robot(home: home);
        GameManager.EnsureLoaded();
        again.Stage.Load("home");
        // The game continues with the film itself, without showing the result or the interval
        // again.
        again.Click("^menu_continue").See<EAendVideo>();
        again.Wait(1).Click("jumpPass").Until(() => again.Stage.SceneName == "homego", 6);
        // Going through the title once more must lead into case 6, not back to the film.
        again.Wait(2).ContinueFromTitle();
        Assert.Equal(6, playerdata.eventid);
    }

    [Fact]
    public void After_the_last_report_the_desktop_shuts_down_and_does_so_again_after_quitting()
    {
        string home;
        using (var robot = Open("110004", clue => clue != "10438"))
        {
            home = robot.Home;
            playerdata.videotiplist.Remove("3700062");
            // Opens all reports from 1 to 14, so that the event for having read everything fits
            // the state.
            for (var report = 1; report <= 14; report++) playerdata.OpenReport(report);
            Windows.Open<HoutaiPanel>();
            robot.Wait(1);
            Consequences.Trigger(StoryEvent.AllRead);
            robot.HearCall().See<SystemCloseDialog>();
            // Escape must not stop the shutdown. The player quits about eight seconds later,
            // before the answer has been read.
            robot.Press(Key.Escape).Wait(4).Shot("shutdown").Wait(4);
        }
        using var again = new Robot(home: home);
        GameManager.EnsureLoaded();
        again.ContinueFromTitle();
        // The case isn't over yet after the return, so the shutdown runs again and its answer can
        // still be read.
        Assert.Equal(5, playerdata.eventid);
        ReadTheAnswer(again);
        GoOnToTheEnd(again, watch: false);
    }
}
