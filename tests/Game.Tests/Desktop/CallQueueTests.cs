/*
 * Drives a simulated player through the desktop scene and checks when a call is shown, when it has
 * to wait, and who gets the clicks and keys meanwhile. A test opens a desk, which gives it a
 * robot, and then asks for a call through Home or Consequences. It lets time pass with the robot's
 * Wait, Until or HearCall, and only then compares the state. That state is reached through shared
 * names such as Home, playerdata, Windows and gameManager, not through the robot, so the desk has
 * to be open before they are used. The waits are part of what is tested: a changed number of
 * seconds can move a click or key to another phase of the call.
 */
using Data;
using Engine;

namespace Game.Tests;

/// <summary>Calls come one at a time, and none is lost.</summary>
public class CallQueueTests
{
    /// <summary>
    /// Sets isstarttask first and runs the test's own callback after it, so a test can add to this
    /// state or override it.
    /// </summary>
    static Robot Open(Action<PlayerData>? state = null) =>
        Desk.Open(state: player => { player.isstarttask = true; state?.Invoke(player); });

    [Fact]
    public void The_second_call_waits_for_the_first_and_each_is_heard_once()
    {
        // The first call is taken up at once and so is not in the waiting list. The second waits
        // there as "ring 3700009", and asking for it again adds no second entry.
        using var robot = Open();
        Home.ShowVideoTip("3700001");
        Home.ShowVideoTip("3700009");
        Home.ShowVideoTip("3700009");
        Assert.Equal(["ring 3700009"], Home.needshowvideolist);

        // After the first HearCall the flag is true because the waiting call has followed by
        // itself. It falls only when the second has been heard, too.
        robot.HearCall();
        Assert.True(Home.isshowvideo);
        robot.HearCall();
        Assert.False(Home.isshowvideo);
        Assert.Equal(["3700001", "3700009"], playerdata.videotiplist);

        // The id is in videotiplist by now, so asking for this call once more shows nothing.
        Home.ShowVideoTip("3700009");
        Assert.False(Home.isshowvideo);
    }

    [Fact]
    public void Calls_leave_the_player_time_and_a_remark_comes_while_the_hands_work()
    {
        using var robot = Open().Wait(6);
        // Half a second of pointer movement without a click or key, which must not count as work.
        void Wander() => robot.Hover(Home.goalDialog).Hover(Home.hB3Top).Wait(0.5);
        // Presses a key once per half second, so Work(3) makes six presses with pointer movement
        // between them.
        void Work(double seconds)
        {
            for (var t = 0.0; t < seconds; t += 0.5)
            {
                robot.Press(Key.A);
                Wander();
            }
        }
        // One key press comes before the request, so the player is already busy when the call is
        // asked for.
        Work(0.5);
        Home.CallSoon("3700009");
        Work(3);
        // The player is working, so the call comes as a remark and does not take the desktop.
        Assert.Equal("3700009", Home.Remark?.CallId);
        Home.CallSoon("3700001");
        Home.CallSoon("3700102");       // this one brings a clue
        robot.Until(() => Home.Remark is null, 20);
        // The next remark keeps a distance from the last: it is still absent after these two
        // seconds, and has to come within the two that follow.
        Work(2);
        Assert.Null(Home.Remark);
        robot.HearRemark("3700001", within: 2);
        Work(10);
        Assert.False(Home.isshowvideo);     // the call would take the desktop from a player who is working
        // Eight rounds of pointer movement, four seconds without a key press, are rest enough for
        // the call that was held back through ten seconds of work.
        for (var t = 0.0; t < 4; t += 0.5) Wander();
        Assert.True(Home.isshowvideo);      // moving the pointer isn't work
        robot.HearCall();

        Home.ShowVideoTip("3700103");   // shown at once, as the player has asked for it
        Assert.True(Home.isshowvideo);
    }

    /// <summary>
    /// Calls that wait until the player has time, as they take over the desktop.
    /// Here the player never rests, and a remark and a letter are open.
    /// </summary>
    [Theory]
    [InlineData("110001", "3700011"), InlineData("110002", "3700036"), InlineData("110004", "3700057"), InlineData("110004", "3700058")]
    public void A_call_that_brings_something_comes_within_a_minute_even_if_the_player_never_rests(string chapter, string call)
    {
        // Sets up what could hold a call back: a letter being read, a remark on the screen, and a
        // player who goes on clicking.
        using var robot = Desk.OpenWithTask(chapter).Wait(6);
        Home.mailTip.Open(playerdata.Mailbox(HomeScene.OwnMailbox)!.Keys.First());
        robot.Until(() => Home.browserMail is { IsReading: true });
        // Takes the first call of this chapter that IsRemark accepts, so the remark put on the
        // screen is one that the chapter really has.
        var remark = Tables.Calls.Values.Where(row => row.eventid.ToString() == chapter).Select(row => row.ID.ToString()).First(id => HomeScene.IsRemark(new Data.Consequence(ConsequenceKind.Call, id)));
        // The inner assignment makes the same object both the current Home.Remark and a part of
        // the scene.
        Home.Object.Add(Home.Remark = new Remark(Talks.Find(remark)!, new(ConsequenceKind.Call, remark)));
        // A call listed here counts as heard and would not come, so it is taken out in case the
        // opened chapter has it already.
        playerdata.videotiplist.Remove(call);
        Home.CallSoon(call);
        // The loop clicks every 2.5 seconds for at most 60, about 24 clicks, so the player is not
        // at rest for longer than that. It also ends when the time is up, and then the last line
        // finds no such call.
        var due = Clock.Now;
        while (!Home.isshowvideo && Clock.Now < due + 60) robot.ClickAt(Robot.Middle(Home.hB3Top)).Wait(2.5);
        // Compares the id, as some other call of the chapter could have set isshowvideo.
        Assert.Equal(call, robot.See<VideoDialog>(0).talk.Id);
    }

    /// <summary>
    /// The desktop can be used beside such a call. Once a line has been said, working on counts as having heard it.
    /// </summary>
    [Fact]
    public void A_call_beside_a_lit_desk_is_led_on_by_itself_and_by_the_work_that_it_speaks_of()
    {
        using var robot = Open().Wait(6);
        Home.ShowVideoTip("3700009");
        robot.Wait(3);
        var words = robot.See("subtitle").Get<Text>()!;
        var first = words.Content;
        // Four clicks on the desktop within 1.2 seconds, while the line is being typed, must not
        // lead the call on.
        for (var i = 0; i < 4; i++) robot.ClickAt(new(960, 400)).Wait(0.3);
        Assert.Equal(first, words.Content);
        Assert.Null(robot.Find("^call_continue"));      // the line is still being typed
        // Clicks on the call itself, on its words and its picture, do lead it on even while the
        // line is being typed.
        robot.ClickAt(Robot.Middle(words.Object)).ClickAt(Robot.Middle(robot.See("picture"))).Wait(0.5);
        var second = words.Content;
        Assert.NotEqual(first, second);
        // After twelve seconds the line has been said and the mark to continue is there. A click
        // on the same spot that did nothing before now brings the next line.
        robot.Wait(12).See("^call_continue");
        robot.ClickAt(new(960, 400)).Wait(0.5);
        Assert.NotEqual(second, words.Content);
    }

    /// <summary>The first click completes the line, the second one goes on, anywhere on the screen.</summary>
    [Fact]
    public void A_call_in_the_dark_is_led_on_from_anywhere()
    {
        using var robot = Open().Wait(6);
        // Rings a copy of the talk with End and After emptied, so that nothing follows from it and
        // only its lines are tested.
        Home.Ring(Talks.FindByFile("videoDialog110000last")! with { End = [], After = [] }, "last");
        robot.Until(() => robot.Find("subtitle")?.Get<Text>()!.Content is { Length: > 0 }, 4);
        var words = robot.See("subtitle").Get<Text>()!;
        var first = words.Content;
        // A spot far from the middle, to show that the place of the click does not matter.
        robot.ClickAt(new(1800, 1040));
        // The words are the same, but the number of visible characters now covers the whole plain
        // text: this click completed the line and did not skip it.
        Assert.Equal((first, true), (words.Content, words.VisibleCharacters >= words.Layout.Plain.Length));
        // This click lands on a button of the desktop, and it still goes to the call.
        robot.ClickAt(Robot.Middle(Home.computerButtonBox)).Wait(0.1);
        Assert.NotEqual(first, words.Content);
    }

    /// <summary>What begins to speak just as a call comes: its name, how it begins, and whether it speaks.</summary>
    public static TheoryData<string, Action<Robot>, Func<bool>> Speakers => new()
    {
        { "telephone", robot => robot.Click(robot.See("callBtn")), () => Windows.Find<PhoneCallDialog>() is { DelaysCalls: true, WantsEscape: true } },
        { "tape", _ => MailListDialog.Open("harris"), () => Windows.Find<MailListDialog>() is { IsPlaying: true } },
        { "chat", _ => Windows.Open<ChatBox>(chat => chat.Init("1400006", ChatType.Disguise, "2300012", "2400020")), () => Windows.Find<ChatBox>()!.Object.Layer == ZOrder.Conversation },
    };

    [Theory, MemberData(nameof(Speakers))]
    public void Speech_started_just_as_a_call_came_waits_until_the_call_is_over(string who, Action<Robot> begin, Func<bool> speaks)
    {
        // The clues and heard calls are those of 110003 in each case, though only the telephone is
        // tested in that chapter. With its calls listed as heard, they do not ring in between.
        using var robot = Desk.Open(who == "telephone" ? "110003" : "110001", state: player =>
        {
            player.isstarttask = true;
            player.itemlist = [.. gameManager.dataManager.GetAllItems("110003").Select(clue => clue.ID.ToString())];
            player.videotiplist = [.. Desk.CallsOf("110003")];
        }).Wait(6);
        // The telephone has to be open before the call comes, as its row only presses the button
        // in it.
        if (who == "telephone") Windows.Open<PhoneCallDialog>();
        robot.Wait(1.5);
        Home.ShowVideoTip("3700009");
        robot.Wait(0.2);
        // Begins 0.2 seconds after the call was asked for. Six seconds later the call must still
        // be shown and the other speech must not have begun.
        begin(robot);
        robot.Wait(6);
        Assert.Equal((true, false), (Home.isshowvideo, speaks()));
        // The speech was only put off, not dropped: it has to begin by itself within six seconds
        // of the end of the call.
        robot.HearCall().Until(speaks, 6, who);
    }

    [Fact]
    public void Neither_a_click_nor_a_key_begins_a_call_of_the_table()
    {
        using var robot = Open().Wait(6);
        Home.ShowVideoTip("3700009");
        // Clicks the picture and presses space about every tenth of a second for 1.2 seconds,
        // while the call is still ringing.
        for (var rang = Clock.Now; Clock.Now - rang < 1.2;)
            robot.ClickAt(Robot.Middle(robot.See("picture"))).Press(Key.Space).Wait(0.1);
        // A missing subtitle and an empty one both count as "", so this holds whether or not the
        // object exists yet.
        Assert.Equal("", robot.Find("subtitle")?.Get<Text>()!.Content ?? "");
        // Without any further input the first line comes within a second, so the presses did not
        // hold the call up either.
        robot.Until(() => robot.Find("subtitle")?.Get<Text>()!.Content is { Length: > 0 }, 1, "its first line");
    }

    /// <summary>A call beside the lit desktop, one in the dark, and one that fills the screen.</summary>
    public static TheoryData<string, string> Pressed
    {
        get
        {
            // Three calls times six buttons give 18 rows. One of the buttons is found by the text
            // that it shows.
            var all = new TheoryData<string, string>();
            foreach (var call in new[] { "3700009", "3700011", "videoDialog110000last" })
                foreach (var button in new[] { "tool9", "btn_handin", "btn_submit", "btn_tuili", "How was Edwin robbed?", "btn_ready" })
                    all.Add(call, button);
            return all;
        }
    }

    /// <summary>
    /// The click was meant for what was there before the call. A tool opens behind the call; the question whether
    /// to hand in waits for its end; and a board, which no longer opens after a press, is highlighted in its row.
    /// </summary>
    [Theory, MemberData(nameof(Pressed))]
    public void A_press_just_as_a_call_came_takes_effect_after_the_call(string call, string button)
    {
        // Seconds between the call and the click. With -0.1 the button is held down before the
        // call and let go 0.1 seconds after it came. Each moment gets a desk of its own, so that a
        // window opened in one round can't be mistaken for a result of the next.
        foreach (var after in new[] { -0.1, 0, 0.3, 0.7 })
        {
            using var robot = Desk.Open("110001", state: player =>
            {
                player.isstarttask = true;
                player.itemlist = [.. gameManager.dataManager.GetAllItems("110001").Select(clue => clue.ID.ToString())];
                // Gives the player the boards that the chapter needs. Board 4001 is left out
                // unless the button is btn_handin or btn_submit, the two cases that need the full
                // list.
                player.reasoninglist = [.. Chapter.Current.Row.need_reason.Ids().Where(board => board != "4001" || button is "btn_handin" or "btn_submit")];
                // The chapter's other calls count as heard and stay out of the way. The tested one
                // is taken out of the list, or it would not ring.
                player.videotiplist = [.. Desk.CallsOf("110001").Except([call])];
            }).Wait(2);
            // These two buttons are seen only after tool6 has been clicked.
            if (button is "btn_submit" or "btn_ready") robot.Click("tool6").Wait(0.8);
            // The place is read before the call comes, as the player aimed at what was there then.
            var at = Robot.Middle(robot.See(button));
            if (after < 0) robot.Hold(at);
            // Ids that start with 3 are asked for by id. The remaining one is the name of a talk's
            // file and is rung directly, without its consequences.
            if (call.StartsWith('3'))
                Home.ShowVideoTip(call); else Home.Ring(Talks.FindByFile(call)! with { End = [], After = [] }, call);
            if (after < 0) robot.Wait(0.1).Release(at); else robot.Wait(after).ClickAt(at);
            robot.Wait(0.4);
            // During the call only the tool has had its effect. For the other five buttons nothing
            // may be asked yet.
            Assert.Equal((button == "tool9", false), (robot.Find<SqlDialog>() is not null, IsAsked()));
            robot.HearCall().Wait(4);
            // Once the call is over, the other buttons take effect, too, and the tool's window is
            // still open.
            Assert.Equal((button == "tool9", button != "tool9"), (robot.Find<SqlDialog>() is not null, IsAsked()));

            // Any one of three signs will do: an open board, one of two texts on the screen, or a
            // DeleteWindow. The last must be active in the tree, as merely finding the object
            // doesn't mean that it is shown.
            bool IsAsked() =>
                gameManager.reasoningManager!.open is not null || (robot.Find("^interface04") ?? robot.Find("^c0_course16")) is not null || robot.Find<DeleteWindow>() is { Object.ActiveInTree: true };
        }
    }

    [Fact]
    public void A_field_clicked_just_as_a_call_came_takes_what_is_typed_then_and_after_the_call()
    {
        using var robot = Open().Wait(6);
        // Builds a text field and places its parent in the middle of the desktop. Two heights, 0
        // and 100, keep the fields apart, so a click hits only one.
        InputField Field(float y)
        {
            var field = Kit.TextField("", 60, onlyTyped: false);
            Home.middle.Add(field.Object.Parent!.At(0, y, 400, 60));
            return field;
        }
        var (first, other) = (Field(0), Field(100));
        robot.Click(first.Object).Type("Edwin").Wait(1);
        Home.ShowVideoTip("3700009");
        // The click changes fields 0.3 seconds after the call was asked for. "Lisa" must go to the
        // second field, which also has to keep the keys until the "!" after the call.
        robot.Wait(0.3).ClickAt(Robot.Middle(other.Object)).Type("Lisa").HearCall();
        robot.Type("!");
        Assert.Equal(("Edwin", "Lisa!"), (first.Text, other.Text));
    }

    [Fact]
    public void The_menu_opens_at_once_from_its_icon_during_a_call_in_the_corner()
    {
        using var robot = Open().Wait(6);
        Home.ShowVideoTip("3700009");
        robot.Wait(2.5);
        var words = robot.See("subtitle").Get<Text>()!.Content;
        // The menu stays open for twenty seconds, in which the call must not go on: its words are
        // compared with those from before.
        robot.Click("btn_pause").Wait(20).See<PausePanel>(0);
        robot.Press(Key.Escape).Wait(0.3);
        Assert.Equal((true, words), (Home.isshowvideo, robot.See("subtitle").Get<Text>()!.Content));
    }

    /// <summary>The second call asks for replies.</summary>
    [Theory]
    [InlineData("3700009"), InlineData("3700036")]
    public void A_name_that_is_typed_across_a_call_is_whole_and_a_rest_gives_the_keys_to_the_caller(string call)
    {
        using var robot = Open().Wait(6);
        var field = Kit.TextField("", 60);
        Home.middle.Add(field.Object.Parent!.At(0, 0, 400, 60));
        robot.Click(field.Object).Type("Edwin");
        Home.ShowVideoTip(call);
        // The call comes in the middle of the name. Space is sent as a key and as a character, and
        // Backspace takes off an "r" that is typed again, so "Edwin Snyder" comes out only if no
        // key is lost or doubled. The three seconds after it are the rest that gives the keys to
        // the caller.
        robot.Wait(0.2).Press(Key.Space).Type(" ").Type("Snyder").Press(Key.Backspace).Type("r").Wait(3);
        // Space now leads the call on. The character is sent only if the call is still shown, as
        // after its end it would rightly land in the field. Sixty rounds are the limit, so a call
        // that doesn't end fails the check below and does not hang the test.
        for (var i = 0; i < 60 && Home.isshowvideo; i++)
        {
            robot.Press(Key.Space);
            if (Home.isshowvideo) robot.Type(" ").Wait(0.5);
        }
        Assert.Equal((false, "Edwin Snyder"), (Home.isshowvideo, field.Text));
        // After the call the field has the keys again without a new click.
        robot.Type("!");
        Assert.Equal("Edwin Snyder!", field.Text);
    }

    /// <summary>Fast clicks, slow clicks, and a first click that was meant to start the call.</summary>
    [Theory]
    [InlineData(0.25, 2), InlineData(0.9, 2), InlineData(0.9, 1)]
    public void Clicking_on_after_the_end_of_a_call_presses_nothing_behind_it(double pace, double begins)
    {
        using var robot = Open().Wait(2);
        var pressed = 0;
        // Fills the whole middle and counts what gets through to the desktop.
        Home.middle.Add(new SceneObject("behind").Fill().OnClick(() => pressed++));
        Home.ShowVideoTip("3700009");
        robot.Wait(begins).ClickAt(new(960, 400));
        var picture = Robot.Middle(robot.Until(() => robot.Find("subtitle")?.Get<Text>()!.Content is { Length: > 0 }, 3).See("picture"));
        pressed = 0;        // clicks on the desktop count before this, as it is lit
        while (Home.isshowvideo) robot.ClickAt(picture).Wait(pace);
        // Goes on clicking for about a second after the end, at the same pace: four clicks at 0.25
        // seconds, two at 0.9. None may reach the desktop.
        for (var t = 0.0; t < 1; t += pace) robot.ClickAt(picture).Wait(pace);
        Assert.Equal(0, pressed);
        // After a pause of more than a second a click is taken as meant for the desktop, and
        // counts once.
        robot.Wait(1.2).ClickAt(picture);
        Assert.Equal(1, pressed);
    }

    [Fact]
    public void Once_the_first_call_is_over_a_still_desktop_is_not_drawn()
    {
        // Opened without the helper, so isstarttask isn't set here.
        using var robot = Desk.Open();
        robot.Host.Prerenders = true;       // as with a real window
        robot.AnswerCall();
        robot.Wait(30);                     // its letters have arrived and been shown
        for (var i = 0; i < 3; i++) robot.Wait(0.2).Stage.Draw();       // until all pictures are sharp, also on a slow computer
        var drawn = 0;
        for (var second = 0; second < 4; second++)
        {
            // Drawn first, so that a need for a picture after the wait comes from something that
            // changed within that second.
            robot.Stage.Draw();
            if (robot.Wait(1).Stage.NeedsPicture) drawn++;
        }
        Assert.InRange(drawn, 0, 1);        // only the clock changes, once a minute
    }

    [Fact]
    public void A_hint_comes_whenever_it_is_needed_with_the_face_that_it_asks_for()
    {
        // Puts a row with the look "#0" into the table as the desk is set up. The face expected
        // for it is Normal.
        using var robot = Open(_ => Tables.Calls["3700052"] = new() { ID = 3700052, content = "^call_continue", look = "#0" });
        // Shown twice with the same id: unlike the calls above, a hint may come again after it was
        // heard.
        for (var i = 0; i < 2; i++)
        {
            Home.ShowVideoTip("3700052");
            robot.Wait(1.7);
            Assert.Equal(SpriteAnimation.Normal, robot.See<SpriteAnimation>().state);
            robot.HearCall();
        }
    }

    [Fact]
    public void Settings_lie_over_a_call_and_their_clicks_do_not_hurry_it()
    {
        using var robot = Open();
        Home.ShowVideoTip("3700001");
        robot.Wait(3);
        gameManager.saveManager.ShowSettingPanel();
        robot.Wait(0.5);
        var line = robot.See("subtitle").Get<Text>()!.Content;
        // Six clicks on a slider that lies over the call. If they went through to it, the line
        // would have changed.
        for (var i = 0; i < 6; i++) robot.Click(robot.See<Slider>()).Wait(0.2);
        Assert.Equal(line, robot.See("subtitle").Get<Text>()!.Content);
    }

    [Theory]
    [InlineData("tool6", 1920)]     // the evidence box
    [InlineData("tool9", 1920)]     // the register, whose window is further left
    [InlineData("tool9", 2560)]
    public void The_caller_covers_nothing_that_is_in_use(string tool, int width)
    {
        using var robot = Desk.Open("110001", state: player => player.isstarttask = true, width: width).Wait(2).Click(tool).Wait(1);
        // What must stay uncovered: the img_drag part of the evidence box, or the background of
        // the register's window.
        var used = tool == "tool6" ? Home.notebook.Object.Find("img_drag")! : Windows.Find<SqlDialog>()!.bk;
        Home.ShowVideoTip("3700009");
        robot.Wait(2).Shot($"caller-{tool}-{width}");
        var picture = robot.See("picture").ScreenRect;
        // Both are rectangles on the screen, so they can be compared whatever the width of the
        // desk. The message shows them if they overlap.
        Assert.False(picture.IntersectsWith(used.ScreenRect), $"{picture} covers {used.ScreenRect}");
    }

    /// <summary>The call explains the form that the player is filling in.</summary>
    [Fact]
    public void What_is_written_beside_a_call_is_sent_however_long_it_was_read_over()
    {
        using var robot = Open();
        var (field, sent) = (Kit.TextField("", 60), 0);
        field.Submitted += () => sent++;
        Home.middle.Add(field.Object.Parent!.At(0, 0, 400, 60));
        robot.Click(field.Object);
        Home.ShowVideoTip("3700001");
        // The line has eight seconds to be said in full. Enter could then lead the call on, if the
        // field did not hold any text.
        robot.Wait(3).Type("vault").Wait(8);
        var line = robot.See("subtitle").Get<Text>()!.Content;
        robot.Press(Key.Enter).Wait(0.1);
        // Enter sends the field once and leaves the call at its line.
        Assert.Equal((1, line), (sent, robot.See("subtitle").Get<Text>()!.Content));
        // With the field empty, the same key goes to the call and brings its next line. The text
        // in the field decides, not the focus alone.
        field.Text = "";
        robot.Press(Key.Enter).Wait(0.1);
        Assert.NotEqual(line, robot.See("subtitle").Get<Text>()!.Content);
    }

    [Fact]
    public void A_conversation_is_not_interrupted()
    {
        using var robot = Open();
        var (telephone, chat) = (Windows.Open<PhoneCallDialog>(), Windows.Open<ChatLogin>());
        // Two windows hold calls back at the same time, so that letting go of one can be told from
        // letting go of both.
        telephone.DelaysCalls = chat.DelaysCalls = true;
        Home.ShowVideoTip("3700001");
        // Asks for the next call directly, so the test needs no waiting to see whether it is held.
        Home.ShowNextVideo();
        Assert.False(Home.isshowvideo);

        telephone.DelaysCalls = false;
        Home.ShowNextVideo();
        Assert.False(Home.isshowvideo);     // the other one is still speaking

        // The flag of this window is still true. Its removal alone has to end the delay.
        chat.Object.Destroy();
        Home.ShowNextVideo();
        Assert.True(Home.isshowvideo);
    }

    [Fact]
    public void Entries_without_a_call_do_not_hold_up_the_others()
    {
        using var robot = Open(player => player.videotiplist.Add("3700001"));
        // The first is already heard and the second names a talk that isn't there. Both have to be
        // passed over for the third to come.
        foreach (var call in new[] { "call 3700001", "talk videoDialogNobody", "call 3700009" }) Consequences.Do(call);
        robot.HearRemark("3700009", within: 8);
    }

    [Theory]
    [InlineData(1, "That went wrong. It happens.")]
    [InlineData(2, "That's twice, Guest.")]
    [InlineData(4, "Stop. Hands off the keys.")]
    public void A_failure_that_has_to_wait_keeps_its_kind(int times, string words)
    {
        // Starts one below the wanted count, as the comment itself adds the failure: 3 becomes 4
        // and gives the words for 4. The 7 for the phone shows whether the kinds get mixed up
        // while the comment waits.
        using var robot = Open(player => (player.camFailedTime["chat"], player.camFailedTime["phone"]) = (times - 1, 7));
        Home.ShowVideoTip("3700001");
        // A call is already shown, so this comment has to wait and must still know that it is
        // about the chat.
        Consequences.Do("comment chat");
        robot.HearCall();
        robot.Wait(2);
        Assert.Equal(words, robot.See("subtitle").Get<Text>()!.Content);
        Assert.Equal((times, 7), (playerdata.camFailedTime["chat"], playerdata.camFailedTime["phone"]));
        robot.HearCall();
        Assert.False(Home.isshowvideo);
    }

    [Fact]
    public void Calls_of_owned_clues_ring_again_after_the_desktop_was_left()
    {
        using var robot = Open(player => player.itemlist.AddRange(["10022", "10048", "10004"]));
        // The clues are owned but their calls aren't in videotiplist, so they come again, in the
        // order of the clues.
        robot.HearRemark("3700103").HearRemark("3700006");
        // 10004 needs more clues for its call.
        Assert.Equal(["3700103", "3700006"], playerdata.videotiplist);
        Assert.False(Home.isshowvideo);
    }

    [Theory]
    [InlineData("110001", "3700102", "10023")]
    [InlineData("110002", "3700039", "10191")]
    public void Clues_of_a_call_come_later_if_the_player_left_right_after_it(string chapter, string call, string clue)
    {
        // The call is listed as heard while its clue is missing, as if the player had left between
        // the two. The clue has to arrive without the call being shown again.
        using var robot = Desk.Open(chapter, state: player => { player.isstarttask = true; player.videotiplist.Add(call); });
        robot.Wait(8);
        Assert.Contains(clue, playerdata.itemlist);
        Assert.False(Home.isshowvideo);
    }

    /// <summary>The two boards of this case can be solved in any order.</summary>
    [Theory]
    [InlineData("10191", "10118")]
    [InlineData("10118", "10191")]
    public void No_letter_tells_how_it_ends_before_the_caller_does(string first, string last)
    {
        using var robot = Desk.OpenWithTask("110002").Wait(2);
        foreach (var clue in new[] { first, last })
        {
            // Checked before each clue is added, so in the second round it shows that one board
            // alone does not bring the letter, whichever came first.
            Assert.DoesNotContain("1500024", playerdata.Mailbox(HomeScene.OwnMailbox)!.Keys);
            // Lists the call 3700122 as heard before its clue is added, so the letter has no
            // caller left to wait for.
            if (clue == "10118") playerdata.videotiplist.Add("3700122");
            Home.notebook.AddNewItem(clue);
            robot.Wait(4);
        }
        Assert.Contains("1500024", playerdata.Mailbox(HomeScene.OwnMailbox)!.Keys);
    }

    [Fact]
    public void Mails_that_were_on_their_way_arrive_after_the_desktop_was_left()
    {
        using var robot = Open(player => player.itemlist.Add("10013"));
        var box = playerdata.Mailbox(HomeScene.OwnMailbox)!;
        // The owned clue alone brings both letters as the desk opens, in this order.
        Assert.Equal(["1500002", "1500012"], box.Keys);
        box["1500002"] = box["1500012"] = 1;        // read
        robot.Open("homego");
        robot.Wait(1);
        // Opening the scene again must neither send the letters a second time nor set them back to
        // unread: there are still two values, both 1.
        Assert.Equal([1, 1], playerdata.Mailbox(HomeScene.OwnMailbox)!.Values);
    }

    [Fact]
    public void A_desktop_opens_free_whatever_was_going_on_in_the_last()
    {
        using var robot = Open();
        // Leaves two things switched as in the middle of a conversation: a window that holds
        // calls, and collecting turned off. Neither may last into the newly opened scene.
        Windows.Open<PhoneCallDialog>().DelaysCalls = true;
        gameManager.iscancollect = false;
        robot.Open("homego");
        robot.Wait(0.1);
        Assert.False(Home.WindowHoldsCalls);
        Assert.True(gameManager.iscancollect);
    }

    [Fact]
    public void No_call_comes_behind_the_menu()
    {
        using var robot = Desk.OpenWithTask().Wait(3);
        robot.Click("btn_pause").Wait(0.5).See<PausePanel>();
        // One call by each way, the immediate one and the one that waits for a free moment. The
        // menu has to hold back both for the thirty seconds.
        Home.ShowVideoTip("3700103");
        Home.CallSoon("3700102");
        robot.Wait(30);
        Assert.False(Home.isshowvideo);
        robot.Press(Key.Escape).Until(() => Home.isshowvideo, 5, "the call that has waited");
    }

    [Fact]
    public void Escape_closes_what_lies_on_top_and_then_opens_the_menu()
    {
        using var robot = Desk.Open("110001", state: player => player.isstarttask = true);
        robot.Wait(2);
        Home.newsPanel.OpenNews();
        // Laid over the news, so the first Escape has to take this away and leave the news open.
        Templates.Create("Dialog/pic", Home.otherdialogpanel);
        robot.Wait(0.5).Press(Key.Escape);
        Assert.Equal((true, true), (Home.largeDialog is null, robot.Find<NewsContentItem>() is not null));
        robot.Press(Key.Escape).Wait(0.3);
        Assert.Null(robot.Find<NewsContentItem>());
        // Nothing is left to close, so Escape opens the menu, and the next one closes it again.
        robot.Press(Key.Escape).Wait(0.5);
        Assert.NotNull(robot.Find<PausePanel>());
        robot.Press(Key.Escape).Wait(0.5);
        Assert.Null(robot.Find<PausePanel>());
    }

    [Fact]
    public void Escape_puts_away_the_offer_to_take_a_clue_and_then_its_letter_and_then_the_others()
    {
        using var robot = Desk.OpenWithTask().Wait(1);
        Home.mailTip.Open("1500002");
        // Clicks the first marked passage of the letter, which brings up the button btn_add.
        robot.Wait(1.5).Click(robot.Stage.Root.GetBelow<MultiplyTextRedImage>().First().Object.Children[0]).Wait(0.5).See("btn_add", 0);
        robot.Press(Key.Escape).Wait(0.5);
        // One press, one step: the offer is gone while the letter is still being read. The next
        // press ends the reading, and the third leaves no window in front.
        Assert.Equal((null, true), (robot.Find("btn_add"), Home.browserMail!.IsReading));
        robot.Press(Key.Escape).Wait(0.5);
        Assert.False(Home.browserMail!.IsReading);
        robot.Press(Key.Escape).Wait(0.5);
        Assert.Null(Windows.Front);
    }

    /// <summary>
    /// The tool that opens the window, what is shown when it unfolds, and how to find the object to
    /// click for it. The last is a function, as that object can be looked up only once the window
    /// is open.
    /// </summary>
    public static TheoryData<string, string, Func<Robot, SceneObject>> Unfolded => new()
    {
        { "tool10", "account", robot => robot.See<MailLogin>().Object.GetBelow<DragInputField>().First().Object },
        { "tool10", "^logpanel03", robot => robot.See("^logpanel02") },
        { "tool1", "changePasswordBox", robot => robot.See("forgetBtn") },
    };

    [Theory, MemberData(nameof(Unfolded))]
    public void Escape_folds_what_was_unfolded_last_and_then_closes_the_window(string tool, string shown, Func<Robot, SceneObject> unfolds)
    {
        using var robot = Desk.OpenWithTask().Wait(1);
        robot.Click(tool).Wait(1).Click(unfolds(robot)).Wait(0.5).See(shown, 0);
        // Remembered so that the check can tell that this same window is still in front after the
        // part was folded.
        var window = Windows.Front;
        if (Home.notebook.isshow) robot.Press(Key.Escape).Wait(0.5);       // an empty field opens the evidence box, too
        robot.Press(Key.Escape).Wait(0.5);
        Assert.Equal((null, window), (robot.Find(shown), Windows.Front));
        robot.Press(Key.Escape).Wait(0.5);
        Assert.Null(Windows.Front);
    }

    [Fact]
    public void Escape_means_the_window_in_front_and_not_the_notice_of_a_letter()
    {
        using var robot = Desk.OpenWithTask().Wait(1);
        // Piles up the register, the browser and the evidence box, in this order, so that Escape
        // has to work its way back from the last one.
        robot.Click("tool9").Wait(0.5).Click("tool2").Wait(0.5);
        Home.newbrowserDialog!.OpenGonePage();
        robot.Wait(2).Click("tool6").Wait(0.7);
        // Empties the list first, so that the letter can arrive as a new one and bring its notice.
        playerdata.maillist.Clear();
        Home.SendMail("1500002");
        robot.Wait(0.6);
        (bool, bool, bool, bool) Open() =>
            (Home.notebook.isshow, Home.newbrowserDialog!.isminimize, Windows.Find<SqlDialog>() is not null, Home.mailTip.IsShown);
        // The values stand for evidence box shown, browser minimized, register open, notice shown.
        // Escape changes them one by one from the front: the box closes, the browser is minimized
        // and not closed, then the register goes. The notice stays true throughout, and the last
        // press opens the menu.
        Assert.Equal((true, false, true, true), Open());
        robot.Press(Key.Escape);
        Assert.Equal((false, false, true, true), Open());
        robot.Press(Key.Escape);
        Assert.Equal((false, true, true, true), Open());
        Assert.Equal(2, Home.newbrowserDialog!.Tabs.Count);     // escape closes no pages
        robot.Press(Key.Escape);
        Assert.Equal((false, true, false, true), Open());
        robot.Press(Key.Escape).Wait(0.2).See<PausePanel>(0);
    }
}
