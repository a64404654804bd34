/*
 * Plays short scenes on the desktop and checks how its questions react: when one counts as
 * complete, when its board can be opened, and what a click on it tells the player. Each test gets
 * a robot from Desk or BoardPlayer, with the player's state changed before the desktop opens. It
 * then acts through clicks or directly on Home and its dialogs, and reads the rows in
 * goalitemlist, which are keyed by the question's id as text. Home and playerdata are shared, so
 * the robot has to be open before a test touches them, and the game goes on while the robot waits.
 */
using Data;
using Engine;

namespace Game.Tests;

/// <summary>Questions that aren't answered by clues, but by boards and contests.</summary>
public class GoalTests
{
    /// <summary>
    /// Desk.Open runs this change after it has gone to the chapter and before it opens the scene,
    /// so the made-up question is in the tables when the desktop lists its questions. It gets event
    /// 110001 because that is the chapter Desk.Open takes by default.
    /// </summary>
    static Robot Open(DATA20 goal, Action<PlayerData>? state = null) => Desk.Open(state: player =>
    {
        (goal.eventid, goal.title) = (110001, "^goal_title");
        // Assigning by key also works for an id that is in the table already: this question then
        // takes its place.
        Tables.Questions[goal.ID.ToString()] = goal;
        state?.Invoke(player);
    }).Wait(0.5);

    static GoalItem Row(uint id) => Home.goalDialog.goalitemlist[id.ToString()];

    /// <summary>
    /// A full percentage isn't enough for this question: it stays red, and the case can't be handed
    /// in, until board 4003 is in the player's reasoninglist.
    /// </summary>
    [Fact]
    public void The_last_question_of_a_case_is_answered_by_its_board_and_then_the_case_can_be_handed_in()
    {
        // The question names its board with a # before the id, while reasoninglist holds the bare
        // id.
        using var robot = Open(new() { ID = 2000099, last = 1, renwu = "#4003" });
        Row(2000099).AddPercent(100);
        Home.goalDialog.CompleteItem("2000099");        // a call tries to complete the question too early
        Assert.Equal((true, false), (Row(2000099).isred, Home.notebook.CanSubmit));
        playerdata.reasoninglist.Add("4003");
        Home.goalDialog.CompeleteOneItem("2000099");
        Assert.Equal((false, true), (Row(2000099).isred, Home.notebook.CanSubmit));
    }

    /// <summary>
    /// Each case sets just one of the two flags: isYulunGameOver for 2000020, iszhiboover for
    /// 2000023. The flag alone has to bring the row to 100 percent, as no contest is played here.
    /// </summary>
    [Theory]
    [InlineData(2000020, false)]
    [InlineData(2000023, true)]
    public void A_contest_stays_won(uint goal, bool isStream)
    {
        using var robot = Open(new() { ID = goal }, player => (player.isYulunGameOver, player.iszhiboover) = (!isStream, isStream));
        Assert.Equal((100, true), (Row(goal).percent, Row(goal).IsComplete));
    }

    /// <summary>
    /// Report 3 gives 4 percent. Opening it again adds nothing and report 14 adds 4, so the row
    /// ends at 8; if the repeated report counted, it would be 12.
    /// </summary>
    [Fact]
    public void Every_report_says_more_of_what_stands_behind_the_lamp()
    {
        using var robot = Open(new() { ID = 2000021 }, player => player.OpenReport(3));
        Assert.Equal(4, Row(2000021).percent);
        playerdata.OpenReport(3);
        playerdata.OpenReport(14);
        // The reports were opened on the player's data and not in a window, so the test itself
        // tells the questions to count them.
        Home.goalDialog.AddNewReports();
        Assert.Equal(8, Row(2000021).percent);
    }

    /// <summary>
    /// Reaching 100 percent queues call 3700003. Losing 20 percent takes that call out again, but
    /// leaves 3700009, which was queued on its own.
    /// </summary>
    [Fact]
    public void No_remark_is_about_a_board_whose_clues_are_lost_again()
    {
        using var robot = Desk.Open(state: player => player.isstarttask = true).Wait(0.5);
        // Has to come before the percentage rises: while this window delays calls, they stay in
        // the queue, where the test can compare them.
        Windows.Open<PhoneCallDialog>().DelaysCalls = true;
        Row(2000001).AddPercent(100);
        Home.CallSoon("3700009");
        Assert.Equal(["call 3700003", "call 3700009"], Home.needshowvideolist);
        Row(2000001).MinusPercent(20);
        Assert.Equal(["call 3700009"], Home.needshowvideolist);
    }

    /// <summary>
    /// The player starts without any clue of board 4001, so the light has to be at 0 before the
    /// first clue is added.
    /// </summary>
    [Fact]
    public void The_first_clue_of_a_question_lights_the_pin_behind_which_its_board_waits()
    {
        var clues = BoardPlayer.Read("4001").Clues.Select(clue => clue.Clue).ToArray();
        using var robot = BoardPlayer.OpenDesktop("4001", state: player => player.itemlist.RemoveAll(clues.Contains));
        // Looks for the row and its glow at each call, so that the wait below sees the light grow
        // instead of a value read once.
        float Light() => Home.goalDialog.goalitemlist.Values.First(row => row.NeedsBoard).Object.Find("glow")!.Alpha;
        robot.Wait(3);
        Assert.Equal(0, Light());
        Home.notebook.AddNewItem(clues[0]);
        robot.Until(() => Light() > 0.9f, 10, "its light").Shot("goal-pin");
    }

    /// <summary>
    /// The board lacks one clue when the desktop opens, and gets it while the desktop is running.
    /// The way to the board then has to appear on the desktop itself or, for btn_ready, in the
    /// evidence box that is already open.
    /// </summary>
    [Theory]
    [InlineData("btn_tuili")]
    [InlineData("btn_ready")]       // in the evidence box
    public void A_board_opens_the_moment_its_last_clue_is_there(string button)
    {
        // The id is known only inside the state change, which runs while the desktop opens. The
        // empty start value is needed because the compiler can't tell that the lambda has run
        // before the id is read below.
        var last = "";
        using var robot = BoardPlayer.OpenDesktop("4001", state: player => player.itemlist.Remove(last = BoardPlayer.Read("4001").Clues[0].Clue)).Wait(6);
        if (button == "btn_ready") robot.Click("tool6").Wait(1);
        // Without this check, a button that was there all along would pass the test too.
        Assert.Null(robot.Find(button));
        Home.notebook.AddNewItem(last);
        robot.See(button, 5);
        robot.Wait(0.8).Shot("goal-" + button).Click(button).See("btn_begin", 5);
    }

    /// <summary>
    /// The mark on tool6 depends on where the window lies: opening tool9 doesn't set it, but
    /// dragging that window onto the first question does.
    /// </summary>
    [Fact]
    public void Where_a_window_covers_the_questions_the_notes_say_that_a_board_is_ready()
    {
        using var robot = BoardPlayer.OpenDesktop("4001").Wait(6);
        // Takes for granted that the mark exists even when it is hidden; the answer is whether it
        // is active.
        bool IsMarked() => robot.See("tool6").Find("mark")!.Active;
        robot.Click("tool9").Wait(2.5);
        Assert.False(IsMarked());
        robot.Drag(Windows.Front!.Object.Find("img_drag")!, Home.goalDialog.goalitemlist.Values.First().Object).Wait(2.5).Shot("goal-covered");
        Assert.True(IsMarked());
    }

    /// <summary>The evidence box covers the questions.</summary>
    [Theory]
    [InlineData("110001", "en", 1920, 1080)]
    [InlineData("110002", "cn", 1920, 1080)]
    [InlineData("110003", "en", 1280, 960)]
    [InlineData("110004", "tc", 1280, 1024)]
    [InlineData("110005", "en", 1920, 1080)]
    public void With_the_evidence_box_open_one_click_leads_to_each_ready_board(string chapter, string language, int width, int height)
    {
        using var robot = Desk.Open(chapter, language, player =>
        {
            player.isstarttask = player.getMask = true;
            // With these clues held and the calls of the chapter heard, boards are ready as soon
            // as the desktop opens. Clues of a live room are left out.
            player.itemlist = [.. gameManager.dataManager.GetAllItems(chapter).Where(clue => !Clue.IsOfLiveRoom(clue)).Select(clue => clue.ID.ToString())];
            player.videotiplist = [.. Desk.CallsOf(chapter)];
        }, width, height).Wait(4);
        // The titles are put into the player's language because they are compared with the text on
        // the screen. The array fixes the list before the clicks below change anything.
        var questions = Home.goalDialog.goalitemlist.Values.Where(row => row.isred).Select(row => I18N.Say(Tables.Questions[row.goalid].title)).ToArray();
        // If no question were ready, the loop would check nothing and the test would pass.
        Assert.NotEmpty(questions);
        foreach (var question in questions)
        {
            // Single also demands that the notes show each ready question exactly once: a missing
            // or a doubled title fails here.
            robot.Click("tool6").Wait(1).Shot("notes-ready-" + chapter).Click(Home.notebook.Object.GetBelow<Text>().Single(text => text.Content == question).Object).See<ReasoningPanel>();
            Assert.Contains(question, robot.Wait(3).Words);
            // The next round clicks on the desktop again, so the board must be gone first.
            robot.Press(Key.Escape).Until(() => robot.Find<ReasoningPanel>() is null, 5).Wait(0.7);
        }
    }

    /// <summary>
    /// AddHighLight brings the word ^c0_course16. A click at a free place must leave it there,
    /// while opening tool2 must remove it.
    /// </summary>
    [Fact]
    public void The_word_on_a_board_outlasts_a_stray_click_and_goes_when_the_player_turns_to_something_else()
    {
        using var robot = BoardPlayer.OpenDesktop("4001").Wait(3);
        Row(2000001).AddHighLight();
        robot.Wait(1.5).ClickAt(new(700, 620)).Wait(1);
        Assert.Equal("^c0_course16", robot.Shot("goal-board").See<CoursePanel>(0).Key);
        robot.Click("tool2").Wait(1);
        Assert.Null(robot.Find<CoursePanel>());
    }

    /// <summary>
    /// Here the call comes from a consequence and not from a highlighted question, so no
    /// CoursePanel may be left after it was heard.
    /// </summary>
    [Fact]
    public void A_word_on_a_failure_points_at_no_board()
    {
        using var robot = Desk.OpenWithTask("110002").Wait(2);
        Consequences.Do("comment lure");
        robot.HearCall().Wait(2);
        Assert.Null(robot.Find<CoursePanel>());
    }

    /// <summary>A click opens the question's board, or says what is missing.</summary>
    [Theory]
    [InlineData("110001")]
    [InlineData("110002")]
    [InlineData("110003")]
    [InlineData("110004")]
    [InlineData("110005")]
    public void Every_open_question_answers_a_click(string chapter)
    {
        using var robot = Desk.OpenWithTask(chapter).Wait(2);
        foreach (var row in Home.goalDialog.goalitemlist.Values)
        {
            // Two outcomes are accepted: a board, which is closed before the next row is clicked,
            // or an answer, which must be there without further waiting. A click that brings
            // neither fails at See.
            robot.Click(row).Wait(3);
            if (robot.Find<ReasoningPanel>() is null) robot.See("answer", 0);
            else robot.Press(Key.Escape).Until(() => robot.Find<ReasoningPanel>() is null, 5).Wait(0.5);
        }
    }

    /// <summary>What was read still counts after a restart.</summary>
    [Theory]
    [InlineData("en", 1920, 1080)]
    [InlineData("cn", 1024, 768)]
    public void A_player_who_asks_a_question_is_told_where_to_read_and_shown_the_phrase_only_after_it(string language, int width, int height)
    {
        // The clue that the question lacks, and the question. The phrase for this clue stands in
        // letter 1500020, to which the hint leads.
        const string asked = "10095", question = "2000008";
        // Not declared with using, because this robot has to be disposed in the middle of the
        // test, before the second one starts.
        var robot = Desk.Open("110002", language, player =>
        {
            player.isstarttask = player.getMask = true;
            (player.videotiplist, player.due) = ([.. Desk.CallsOf("110002")], []);
        }, width, height).Wait(4);
        Home.SendMail("1500020");
        robot.Wait(1).Click(Home.goalDialog.goalitemlist[question]).Wait(1).Shot("goal-missing-" + language).See(Advice.For([asked])!.ToString());
        robot.Click("hint_go").Until(() => Home.browserMail is { IsReading: true }, 4, "the letter").Wait(1).Shot("goal-led-" + language);
        // On the first visit the hint only leads to the letter. The phrase isn't highlighted, as
        // the player hadn't read it when asking.
        Assert.False(robot.IsHighlighted(asked));
        // Lets a minute pass with the letter open, so that it counts as read, then leaves through
        // the pause menu and confirms.
        robot.Wait(60).Click("btn_pause").Click("^menu_quit").Wait(0.5).Click(robot.See<DeleteWindow>().okButton).Wait(0.2).Dispose();

        // The second robot gets the Home of the first, and so can continue that player's game from
        // the title.
        using var again = new Robot(language, width, height, robot.Home);
        GameManager.EnsureLoaded();
        // The same advice as before, except that IsPrerequisite is set, now that the phrase has
        // been read.
        again.ContinueFromTitle().Wait(2).Click(Home.goalDialog.goalitemlist[question]).Wait(1).Shot("goal-again-" + language).See((Advice.For([asked])! with { IsPrerequisite = true }).ToString());
        again.Click("hint_go").Until(() => Home.browserMail is { IsReading: true }, 4, "the letter").Wait(4).Shot("goal-shown-" + language);
        Assert.True(again.IsHighlighted(asked));
    }

    /// <summary>Also on a page that was open before the question, or was read and closed.</summary>
    [Theory]
    [InlineData(false, 1)]
    [InlineData(true, 4)]       // the letter opens, and scrolls to the phrase
    public void A_phrase_that_was_read_before_is_highlighted_as_soon_as_the_player_asks(bool isClosed, double within)
    {
        // If the letter is still open, asking is enough and the highlight has one second to
        // appear. If it was closed, hint_go has to open it again, and four seconds are allowed.
        const string asked = "10095", question = "2000008";
        using var robot = Desk.Open("110002", state: player =>
        {
            player.isstarttask = player.getMask = true;
            (player.videotiplist, player.due) = ([.. Desk.CallsOf("110002")], []);
        }).Wait(4);
        Home.mailTip.Open("1500020");
        robot.Wait(40);
        // Forty seconds of reading alone highlight nothing; that takes the question.
        Assert.False(Clue.IsHighlighted(asked));
        if (isClosed) Home.browserMail!.Close();
        robot.Wait(1).Click(Home.goalDialog.goalitemlist[question]);
        if (isClosed) robot.Click("hint_go");
        robot.Wait(within);
        Assert.True(robot.IsHighlighted(asked));
    }

    /// <summary>The clue comes from a board, so no hint leads to a page.</summary>
    [Theory]
    [InlineData("110001", "2000003", "10023", "4001")]
    [InlineData("110002", "2000007", "10118", "4003")]
    [InlineData("110002", "2000007", "10191", "4005")]
    [InlineData("110003", "2000012", "10244", "4006")]
    [InlineData("110005", "2000025", "10475", "4010")]
    public void What_a_board_brings_is_looked_for_there(string chapter, string question, string clue, string board)
    {
        using var robot = Desk.Open(chapter, state: player =>
        {
            player.isstarttask = player.getMask = true;
            // The player has every clue but the one looked for. The call that follows the board is
            // left out of the calls heard in the same way.
            player.itemlist = [.. gameManager.dataManager.GetAllItems(chapter).Select(row => row.ID.ToString()).Where(id => id != clue)];
            player.videotiplist = [.. Desk.CallsOf(chapter).Where(call => call != BoardPlayer.Read(board).After)];
        }).Wait(4);
        robot.Click(Home.goalDialog.goalitemlist[question]).Wait(1).Shot("goal-board-" + board);
        // The answer has to name the board by its translated title, and the clue's phrase must
        // stay plain.
        Assert.Contains(I18N.Say("^goal_board", I18N.Say(BoardPlayer.Read(board).Title)), robot.Words);
        Assert.False(Clue.IsHighlighted(clue));
    }

    /// <summary>The name of the house is needed to go on but belongs to no question, so every question mentions it.</summary>
    [Theory]
    [InlineData("2000005")]     // opens a board
    [InlineData("2000008")]
    public void Every_question_mentions_a_needed_clue_that_was_read_but_not_taken(string question)
    {
        using var robot = Desk.OpenWithTask("110002").Wait(2);
        robot.Click(Home.goalDialog.goalitemlist[question]).Wait(3);
        // For 2000005 the first click opens a board, so the mention is asked for by a click on
        // clue10098 there. For 2000008 the click on the question has already brought it.
        if (robot.Find<ReasoningPanel>() is not null) robot.Click("clue10098").Wait(0.5);
        robot.Shot("goal-passed-" + question).See(Advice.For(["10095"])!.ToString());
    }

    [Fact]
    public void The_questions_beside_the_notes_give_way_to_a_picture_that_a_note_opens()
    {
        using var robot = Desk.Open("110001", state: player =>
        {
            player.isstarttask = player.getMask = true;
            // The note whose click opens the picture used below.
            player.itemlist.Add("10070");
        }).Wait(3);
        robot.Click("tool6").Wait(1).Click("questions").Wait(1);
        var panel = Home.goalDialog.goalitemlist["2000001"].Object;
        // Makes sure that the questions really stand to the left of the notes, before the picture
        // claims that place.
        Assert.True(panel.ScreenRect.Right < Home.notebook.Object.Find("img_drag")!.ScreenRect.Left);
        robot.Click(Home.notebook.noteitemlist["10070"]).Wait(1);
        Assert.False(panel.ScreenRect.IntersectsWith(robot.See<PictureDialog>().btn_close!.Object.ScreenRect));

        robot.Click("questions").Wait(1).Click(Home.notebook.noteitemlist["10070"]).Wait(1);       // comes to the front again
        Assert.False(panel.ScreenRect.IntersectsWith(robot.See<PictureDialog>().btn_close!.Object.ScreenRect));
    }

    [Theory]
    [InlineData("en", 1920, 1080)]
    [InlineData("cn", 1280, 960)]
    public void What_rises_is_seen_beside_the_open_evidence_box(string language, int width, int height)
    {
        // The calls count as heard and nothing is due, so that no call comes in between.
        using var robot = Desk.Open("110001", language, player => { player.isstarttask = player.getMask = true; (player.videotiplist, player.due) = ([.. Desk.CallsOf("110001")], []); }, width, height).Wait(4);
        robot.Click("tool8").Wait(1).Click("tool6").Wait(1);
        Home.notebook.AddNewItem("10048");      // counts for two questions
        // Both have to be on the screen at the same moment, one for each question.
        robot.Until(() => robot.OnScreen.Count(o => o.Name == "goalrise") == 2, 6).Wait(1).Shot("goal-rise-" + language);
        robot.Wait(4);
        Assert.Null(robot.Find("goalrise"));
    }

    /// <summary>
    /// The second starts after 2 seconds and the third after 3.3. At the check the second is 1.4
    /// seconds old and still there, so the third has to find another place.
    /// </summary>
    [Fact]
    public void What_rises_later_lies_over_nothing_that_still_stands_there()
    {
        using var robot = Desk.Open("110001", state: player => player.isstarttask = player.getMask = true).Wait(4);
        GoalRise Rise(string question)
        {
            var rise = GoalRise.Show(question, 0);
            rise.RiseTo(50);
            return rise;
        }
        Rise("first");
        robot.Wait(2);
        var second = Rise("second");
        robot.Wait(1.3);
        var third = Rise("third");
        robot.Wait(0.1);
        // If the second were gone already, the comparison of places would prove nothing.
        Assert.True(second.Alive);
        Assert.False(second.Object.ScreenRect.IntersectsWith(third.Object.ScreenRect));
    }
}
