/*
 * Plays the last steps of a case on a simulated desk: the player is given nearly everything, the
 * missing clue is added through the notebook, and the robot then clicks, presses and waits as a
 * player would. Open prepares that state for the tests about case 110001; the others call
 * Desk.Open with a state of their own. From there the path runs from btn_handin through a waiting
 * call or unread letter to the question, which IsAsked looks for, and on to MissionResult. Home,
 * playerdata and Chapter.Current are static and belong to the open desk, so the robot has to be
 * created before they are used, and it is disposed of at the end.
 */
using Data;
using Engine;

namespace Game.Tests;

/// <summary>Handing in a case early skips no call.</summary>
public sealed class HandInTests
{
    /// <summary>
    /// Open leaves both out: the clue, because the tests add it themselves to bring up the button,
    /// and the call, because it has to be still unheard when the case is handed in.
    /// </summary>
    const string LastClue = "10070", LastWord = "3700011";

    /// <summary>Opens a case that lacks one clue, or two.</summary>
    static Robot Open(string other = "", string language = "en") => Desk.Open("110001", language, player =>
    {
        player.isstarttask = player.getMask = true;
        // The list is built from the chapter's own table, so it follows the data. With other =
        // "10013" the player lacks 10070 and 10013.
        player.itemlist = [.. gameManager.dataManager.GetAllItems("110001").Select(clue => clue.ID.ToString()).Where(clue => clue != LastClue && clue != other)];
        player.reasoninglist = ["4001"];
        // With LastWord as the one unheard call, no other can ring in between. A test that wants
        // another call takes its number out of videotiplist again.
        player.videotiplist = [.. Tables.Calls.Keys.Where(call => call != LastWord)];
    }).Wait(8);

    /// <summary>
    /// Looks for the window's type, not its text. Other yes-or-no questions use DeleteWindow as
    /// well, so this is true for them too.
    /// </summary>
    static bool IsAsked(Robot robot) => robot.Find<DeleteWindow>() is not null;

    /// <summary>
    /// Clue 10013 is missing throughout. It doesn't keep the button away, but it leaves a question
    /// open, about which the last window must give advice.
    /// </summary>
    [Fact]
    public void The_last_call_comes_before_the_question()
    {
        using var robot = Open(other: "10013");
        // Without LastClue there is no button, which shows that the clue added next is what brings
        // it up.
        Assert.Null(robot.Find("btn_handin"));
        Home.notebook.AddNewItem(LastClue);
        robot.See("btn_handin", 2);
        robot.Wait(2).Click("btn_handin").Until(() => Home.isshowvideo, 2, "her last word");
        // Clicks through the call line by line. The check stands before each click, so a question
        // that opens over the call fails the test instead of being clicked away.
        while (Home.isshowvideo)
        {
            Assert.False(IsAsked(robot));
            robot.ClickAt(new(960, 1040)).Wait(0.4);
        }
        Assert.Contains(LastWord, playerdata.videotiplist);
        Assert.Contains("1500011", playerdata.Mailbox(HomeScene.OwnMailbox)!.Keys);      // Lisa's letter has arrived
        // While the letter is unread, handing in leads to this button and not yet to the question.
        // It opens the letter, and btn_handin has to be clicked a second time.
        robot.Until(() => robot.Find("^tijiao_read") is not null, 4).Wait(0.5).Shot("hand-in-unread").Click("^tijiao_read");
        robot.Until(() => Home.browserMail is { IsReading: true }, 3, "her letter").Wait(1).Click("btn_handin");
        robot.Until(() => IsAsked(robot), 4).Wait(0.5).Shot("hand-in-asked");
        robot.See("^tijiao_open");
        robot.See(Advice.For(["10013"])!.ToString());
        // Yes is accepted even though evidence is missing, and it leads to the result.
        robot.Click(robot.See<DeleteWindow>().okButton).See<MissionResult>();
    }

    /// <summary>Each chapter with keys and paces. Without a key the pointer clicks where the yes appears.</summary>
    public static TheoryData<string, Key?, double> Hands()
    {
        var all = new TheoryData<string, Key?, double>();
        // Six chapters times six pairs of key and pace make 36 cases. The pace is the number of
        // seconds between two presses, from hurried (0.3) to slow (2.5).
        foreach (var chapter in new[] { "110000", "110001", "110002", "110003", "110004", "110005" })
            foreach (var (key, pace) in new (Key?, double)[] { (Key.Space, 0.3), (Key.Enter, 0.8), (Key.Space, 1.3), (Key.Enter, 2.5), (null, 0.3), (null, 1.7) }) all.Add(chapter, key, pace);
        return all;
    }

    /// <summary>
    /// A player who clicks through the last words finds the question in their place. Going on in the same way must not answer it.
    /// </summary>
    [Theory, MemberData(nameof(Hands))]
    public void No_case_hands_itself_in(string chapter, Key? key, double pace)
    {
        using var robot = Desk.Open(chapter, state: player =>
        {
            player.isstarttask = player.getMask = true;
            player.iszhiboover = chapter == "110005";
            player.itemlist = [.. gameManager.dataManager.GetAllItems(chapter).Select(clue => clue.ID.ToString())];
            // Takes the conclusions that the chapter's row asks for. This works because the
            // chapter is already current when the state is prepared.
            player.reasoninglist = [.. Chapter.Current.Row.need_reason.Ids()];
        }).Wait(3);
        // One step of a player who goes on without looking. The point lies where the yes button
        // appears, so each click would answer the question if the button took it at once.
        void GoOn() { if (key is { } pressed) robot.Press(pressed).Wait(pace); else robot.ClickAt(new(1088, 643)).Wait(pace); }
        robot.Click("btn_handin");
        // Calls aren't marked as heard in this state, so there may be much to click through. The
        // loop stops at the first sight of the question or after 90 seconds.
        for (var end = Clock.Now + 90; Clock.Now < end && !IsAsked(robot);) GoOn();
        Assert.True(IsAsked(robot), robot.Words);
        // Keeps the same rhythm for 8 more seconds: about 27 presses at a pace of 0.3, but 4 at a
        // pace of 2.5. Fast and slow players must both be covered.
        for (var end = Clock.Now + 8; Clock.Now < end;) GoOn();
        // A yes takes effect in steps, so a closed case, a result window and a consequence that is
        // still due are each ruled out.
        Assert.False(Chapter.Current.IsClosed);
        Assert.Null(robot.Find<MissionResult>());
        Assert.DoesNotContain(playerdata.due ?? [], follows => follows.Kind == ConsequenceKind.HandIn);
    }

    /// <summary>If nothing is missing, yes is the default answer, and Return gives it.</summary>
    [Theory, InlineData(""), InlineData("10013")]
    public void Return_hands_in_a_case_that_is_complete(string missing)
    {
        using var robot = Open(other: missing);
        Home.notebook.AddNewItem(LastClue);
        // The letters are marked as read because an unread one would come before the question. The
        // pause before Return sets it apart from presses that merely go on from a call.
        robot.Wait(12).HearCall().MarkLettersRead().Wait(5).Click("btn_handin").Until(() => IsAsked(robot), 4).Wait(1.1).Shot("hand-in-lit" + missing).Press(Key.Enter).Wait(4);
        // The question is gone either way. With nothing missing the pair is (false, true), and the
        // result is open; with 10013 missing it is (false, false), so Return did not hand in the
        // case.
        Assert.Equal((false, missing == ""), (IsAsked(robot), robot.Find<MissionResult>() is not null));
    }

    /// <summary>
    /// What a question lacks is listed below the button until it is found, so that nothing moves under the pointer.
    /// </summary>
    [Theory, InlineData("en"), InlineData("cn")]
    public void The_button_stays_where_the_hand_is(string language)
    {
        using var robot = Open(other: "10013", language);
        Home.notebook.AddNewItem(LastClue);
        robot.Wait(12).HearCall().Wait(4);
        var button = robot.See("btn_handin");
        // Taken before the hint appears, as the place that the button must keep through all that
        // follows.
        var at = Robot.Middle(button);
        robot.Click(Home.goalDialog.goalitemlist["2000004"].Object).Wait(1).Shot("hand-in-hint-" + language).See("answer");
        Assert.Equal(at, Robot.Middle(button));
        // The hint must not time out: after a minute it has to be there at once, with no time
        // allowed to look for it.
        robot.Wait(60).See("answer", 0);
        // Finding the missing clue is what removes the hint, and its going must not move the
        // button either.
        Home.notebook.AddNewItem("10013");
        robot.Wait(5);
        Assert.Equal((at, null), (Robot.Middle(button), robot.Find("answer")));
    }

    [Fact]
    public void Over_a_window_the_button_stays_until_something_else_is_pressed()
    {
        using var robot = Open();
        var window = Windows.Open<PasswordDialog1>();
        // Moves the window to where it competes with the button for the same spot, so that order
        // decides which of them is hit.
        window.Object.X = 500;
        Home.notebook.AddNewItem(LastClue);
        robot.Wait(12).HearCall().Wait(60).Shot("hand-in-over");
        // Asks the input what a click at the button's middle would hit. A window in front gives
        // another name, even though the button still exists behind it.
        bool IsInFront() => robot.Stage.Input.Hit(Robot.Middle(Home.goalDialog.Object.Find("btn_handin")!))?.Name == "btn_handin";
        Home.goalDialog.SetFront();     // another question has something new
        robot.Wait(1);
        Assert.True(IsInFront());
        robot.Wait(5);
        // Pressing the window brings it forward again. Until then neither a minute's wait nor
        // SetFront may have put the button behind it.
        robot.Click(window.Object.Find("img_drag")!).Wait(0.2);
        Assert.False(IsInFront());
    }

    [Theory, InlineData("en"), InlineData("cn")]
    public void A_player_who_has_all_the_answers_is_told_what_evidence_is_left_and_led_there(string language)
    {
        using var robot = Open(other: "10003", language);
        Home.notebook.AddNewItem(LastClue);
        robot.Wait(12).HearCall().Click("btn_handin").Until(() => IsAsked(robot), 4).Wait(0.5).Shot("hand-in-missing-" + language);
        robot.See("^tijiao_missing_one");
        // The button in the question closes it and opens the letter in which the missing clue can
        // be found.
        robot.Click("hint_go").Until(() => Home.browserMail is { IsReading: true }, 3, "the letter").Wait(1).Shot("hand-in-led-" + language);
        Assert.False(IsAsked(robot));
        Assert.False(robot.IsHighlighted("10003"));        // the phrase isn't highlighted before it is read
    }

    /// <summary>On the first evening, too, when the player hasn't heard of boards yet.</summary>
    [Theory]
    [InlineData("en", 1920, 1080)]
    [InlineData("cn", 1024, 768)]
    public void A_player_who_leaves_a_question_open_is_told_what_it_lacks(string language, int width, int height)
    {
        // Both clues are left out at first. The test adds place, which brings up the button, while
        // lamp stays missing and keeps question 2000031 open.
        const string lamp = "10060", place = "10066";
        using var robot = Desk.Open("110000", language, player =>
        {
            player.isstarttask = player.getMask = true;
            player.itemlist = [.. gameManager.dataManager.GetAllItems("110000").Select(clue => clue.ID.ToString()).Where(clue => clue is not (lamp or place))];
            player.videotiplist = [.. Desk.CallsOf("110000")];
        }, width, height).Wait(4);
        Home.notebook.AddNewItem(place);
        robot.Until(() => robot.Find("btn_handin") is not null, 10).Wait(4).Click("btn_handin").Until(() => IsAsked(robot), 4).Wait(0.5).Shot("hand-in-first-" + language);
        robot.See(Tables.Questions["2000031"].title);
        robot.See(Advice.For([lamp])!.ToString());
    }

    /// <summary>Clues for the live show and the hunt don't belong to the case.</summary>
    [Fact]
    public void In_the_last_case_only_its_own_evidence_can_be_left()
    {
        using var robot = Desk.Open("110005");
        // The row's number is what the player is told to look for. If clues of the live show
        // counted as missing, the count would be too high.
        Assert.Equal(Chapter.Current.Row.number, Clue.Missing.Count());
    }

    /// <summary>The porter isn't in the phone book before the player knows where she is.</summary>
    [Theory]
    [InlineData("en", 1920, 1080)]
    [InlineData("cn", 1440, 1080)]
    public void Handing_in_without_the_porter_shows_how_she_can_be_found(string language, int width, int height)
    {
        using var robot = Desk.Open("110005", language, player =>
        {
            player.isstarttask = player.getMask = player.iszhiboover = true;
            // Leaves out the clues of the live show and 10469, so that the latter is the one piece
            // of the case's own evidence still missing.
            player.itemlist = [.. gameManager.dataManager.GetAllItems("110005").Where(clue => !Clue.IsOfLiveRoom(clue)).Select(clue => clue.ID.ToString()).Where(clue => clue != "10469")];
            player.reasoninglist = ["4010"];
            player.videotiplist = ["3700182"];
        }, width, height).Wait(8);
        robot.Click("btn_handin").Until(() => IsAsked(robot), 4).Wait(0.5).Shot("hand-in-vididu-" + language);
        // The line has a placeholder that is filled in on screen, so just the words before the
        // first brace are compared.
        Assert.Contains(I18N.Say("^c5_submit_cody").Split('{')[0], robot.Words);
        Assert.Contains(Home.goalDialog.goalitemlist["2000022"].Advice!.ToString(), robot.Words);
    }

    [Fact]
    public void A_player_who_leaves_while_the_windows_close_comes_back_to_the_result()
    {
        // Has no using, because the robot is disposed of halfway to play the part of a player who
        // quits.
        var robot = Open();
        Home.notebook.AddNewItem(LastClue);
        // The two tools open windows that must close before the result appears. Half a second
        // after the yes they are still closing, and the next line makes sure of it.
        robot.Wait(12).HearCall().MarkLettersRead().Click("tool2").Wait(1).Click("tool9").Wait(1).Click("btn_handin").Until(() => IsAsked(robot), 4).Click(robot.See<DeleteWindow>().okButton).Wait(0.5);
        Assert.Null(robot.Find<MissionResult>());
        robot.Dispose();
        // The same home folder gives the second robot the first one's saved game.
        using var again = new Robot(home: robot.Home);
        GameManager.EnsureLoaded();
        again.ContinueFromTitle().See<MissionResult>(10);
    }

    /// <summary>The remark was cut off by a talk, and no other call is waiting.</summary>
    [Fact]
    public void A_player_who_hands_in_after_a_remark_was_cut_off_is_asked()
    {
        using var robot = Open();
        Home.notebook.AddNewItem(LastClue);
        robot.Wait(12).HearCall().MarkLettersRead().Wait(5);
        // The call must count as unheard, or CallSoon would have nothing new to bring.
        playerdata.videotiplist.Remove("3700006");
        Home.CallSoon("3700006");
        robot.Until(() => Home.Remark is not null, 30, "a remark");
        // Opening a talk that delays calls cuts the remark off. It can't go on while the talk is
        // open, and handing in must not wait for it.
        Windows.Open<PhoneCallDialog>().DelaysCalls = true;
        robot.Until(() => Home.Remark is null, 1).Click("btn_handin").Until(() => IsAsked(robot), 4);
    }

    [Theory, InlineData(false), InlineData(true)]
    public void A_player_who_hands_in_while_she_remarks_something_is_asked_at_once_and_she_goes_on_afterwards(bool handsIn)
    {
        using var robot = Open();
        Home.notebook.AddNewItem(LastClue);
        robot.Wait(12).HearCall().MarkLettersRead().Wait(5);
        playerdata.videotiplist.Remove("3700006");
        Home.CallSoon("3700006");
        // The last text below the remark is the line being said, so a change in it shows that she
        // has moved on.
        string Words() => robot.See("remark").GetBelow<Text>().Last().Content;
        robot.Until(() => Home.Remark is not null, 5, "a remark").Wait(0.1);
        var first = Words();
        robot.Until(() => Words() != first, 8, "her second line").Wait(1);
        var second = Words();
        robot.Click("btn_handin").Until(() => IsAsked(robot), 0.5);
        var question = robot.See<DeleteWindow>();
        robot.Wait(3);
        Assert.Null(Home.Remark);
        robot.Click(handsIn ? question.okButton : question.cancelButton);
        if (!handsIn)
        {
            robot.Until(() => Home.Remark is not null, 5, "she").Wait(0.1);
            // After a no she takes up the line that was cut off, rather than beginning again or
            // skipping it.
            Assert.Equal(second, Words());
            return;
        }
        // After a yes the rest comes as a call with subtitles, before the result, and it too
        // begins with the interrupted line.
        robot.Until(() => robot.Find("subtitle")?.Get<Text>()!.Content is { Length: > 0 }, 5, "what she had left to say");
        Assert.Equal(second, robot.See("subtitle").Get<Text>()!.Content);
        robot.HearCall().See<MissionResult>(5);
        Assert.Equal(4, playerdata.heard[Talks.Find("3700006")!.Summary].Count);
    }

    [Fact]
    public void A_player_who_opens_a_board_while_the_last_word_is_said_can_hand_in_the_case_again()
    {
        using var robot = Open();
        Home.notebook.AddNewItem(LastClue);
        robot.Wait(12).HearCall().MarkLettersRead().Wait(5).Click("btn_handin").Until(() => IsAsked(robot), 4);
        playerdata.videotiplist.Remove("3700006");
        Home.CallSoon("3700006");
        robot.Click(robot.See<DeleteWindow>().okButton).Until(() => Home.isshowvideo, 8, "what she had to say");
        // Stands for any board that takes over the screen and delays calls. It appears after the
        // yes but before the result, so the handing in is interrupted.
        var board = new SceneObject("board").With(new Takeover { DelaysCalls = true });
        Home.Object.Add(board);
        robot.HearCall().Wait(3);
        board.Destroy();
        // The first yes must not leave the button dead: it asks again, and this time the result
        // follows.
        robot.Wait(1).Click("btn_handin").Until(() => IsAsked(robot), 4).Click(robot.See<DeleteWindow>().okButton).See<MissionResult>(5);
    }

    /// <summary>A talk that was read to its end still blocks calls until it is closed.</summary>
    [Fact]
    public void A_call_while_a_clue_is_filed_ends_the_wait_for_calls()
    {
        using var robot = Open();
        Home.notebook.AddNewItem(LastClue);
        robot.Wait(12).HearCall().Wait(2);
        playerdata.videotiplist.Remove("3700102");
        Windows.Open<PhoneCallDialog>().DelaysCalls = true;
        robot.Wait(1);
        // The clue is taken away first so that adding it counts as a new find.
        playerdata.itemlist.Remove("10048");
        Home.notebook.AddNewItem("10048");
        Home.ShowVideoTip("3700102");
        Home.notebook.ShowTishiAlert();
        // Nobody clicks btn_handin in this test. The waiting call comes through, and the question
        // follows by itself once it has been heard.
        robot.Until(() => Home.isshowvideo, 5, "who rang").HearCall().Until(() => IsAsked(robot), 4);
    }

    [Theory]
    [InlineData(false), InlineData(true)]
    public void No_call_interrupts_the_question_and_waiting_calls_come_after_it(bool handsIn)
    {
        using var robot = Open();
        Home.notebook.AddNewItem(LastClue);
        robot.Wait(12).HearCall();
        playerdata.videotiplist.Remove("3700006");
        robot.Click("btn_handin").Until(() => IsAsked(robot), 2);
        // The call is asked for while the question is open, so it has to wait for the answer,
        // whichever that is.
        Home.ShowVideoTip("3700006");
        robot.Wait(1);
        Assert.False(Home.isshowvideo);
        var question = robot.See<DeleteWindow>();
        robot.Click(handsIn ? question.okButton : question.cancelButton).Until(() => Home.isshowvideo, 2, "who had to wait");
        Assert.False(IsAsked(robot));
        if (!handsIn) return;
        // After a yes the call still comes first. The result must not open over it, so this is
        // checked before each click.
        while (Home.isshowvideo)
        {
            Assert.Null(robot.Find<MissionResult>());
            robot.ClickAt(new(960, 1040)).Wait(0.4);
        }
        robot.See<MissionResult>(10);
    }
}
