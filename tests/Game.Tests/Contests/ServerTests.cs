/*
 * Plays the break-in at the vault, from the list of targets to the files and out again. OpenServer
 * gets as far as the message that covers the files, and GetIn also answers it, which starts the
 * countdown. From then on the tests open, delete and read files while Console.countDown runs, and
 * check when it stands still, what a timeout takes away and which clues reach playerdata.itemlist.
 * A clue is downloaded for a while before it is in that list, so several tests leave or run out of
 * time in between. Console is the open break-in window and can be used only while there is one.
 */
using Engine;

namespace Game.Tests;

/// <summary>Breaking into Mason's vault, against its clock.</summary>
public class ServerTests
{
    /// <summary>
    /// The ID of the target. It names the row in the list of targets and is the key of its entry in
    /// Tables.Targets.
    /// </summary>
    const string Vault = "3300002";

    /// <summary>
    /// The player already owns two items. New clues therefore start at index 2 of itemlist, and a
    /// failed attempt must leave just these two.
    /// </summary>
    static Robot Open(string language = "en", int width = 1920, int height = 1080) =>
        Desk.Open("110002", language, player =>
        {
            player.isstarttask = true;
            player.itemlist.AddRange(["10108", "10111"]);
            player.videotiplist.AddRange(["3700123", "3700125"]);
        }, width, height).Wait(1.5);

    /// <summary>
    /// Looked up anew at each use. After the window is closed Home.invadeDialog is null, so a test
    /// that needs a value later has to store it first.
    /// </summary>
    static InvadeDialog Console => Home.invadeDialog!;

    /// <summary>From the list of targets until the files are shown.</summary>
    static Robot GetIn(Robot robot, Action<string>? look = null) => OpenServer(robot, look).Click("btnOk").Wait(0.5);

    /// <summary>The same, but only until the message that covers the files.</summary>
    static Robot OpenServer(Robot robot, Action<string>? look = null)
    {
        robot.Click("tool12").Wait(0.6);
        look?.Invoke("1-targets");
        robot.Click(robot.See("fishitem" + Vault).Find("sendBtn")!).Wait(2.4);
        // A wrong address comes first, to show its answer and to prove that another can be entered
        // after it.
        robot.Type("vault.dovid.eight").Press(Key.Enter).Wait(1.2);
        look?.Invoke("2-wrong");
        robot.ClickAt(Robot.Middle(robot.See("resultBox")));        // the input line still gets what is typed
        // The scheme, the capital letter and the space at the end must not matter; the test with
        // the voice types the same address plainly.
        robot.Type("https://Vault.dovid.nine ").Press(Key.Enter).Wait(7);
        look?.Invoke("3-password");
        robot.Wait(7.5);
        look?.Invoke("4-place");
        // The waits before this are timed for the pictures. Whether the robot is in is decided by
        // pojieSucc alone.
        robot.Until(() => Console.pojieSucc, 10).Wait(0.6);
        look?.Invoke("5-inside");
        return robot;
    }

    static Robot OpenFile(Robot robot, string id) => robot.Click("file" + id).Wait(0.4);

    [Theory]
    [InlineData("en", 1920, 1080)]
    [InlineData("cn", 1280, 800)]
    public void Two_evenings_are_deleted_and_three_letters_come_home(string language, int width, int height)
    {
        using var robot = Open(language, width, height);
        void Look(string what) => robot.Shot($"vault-{language}-{what}");
        GetIn(robot, Look);
        // The clock already runs and stands between one and two minutes.
        robot.See("00:01:", 5);
        OpenFile(robot, "4200004");
        Look("6-evening");
        robot.Click("btn_delete").Wait(0.5);
        Look("7-wiped");
        robot.Wait(2);
        Assert.Null(robot.Find("file4200004"));
        OpenFile(robot, "4200006");
        Look("8-accounts");
        OpenFile(robot, "4200005").Click("btn_delete").Wait(2);
        OpenFile(robot, "4200007");
        // The phrase to click is taken from the clue's entry and translated, so the same step
        // works in both languages.
        robot.ClickPhrase(I18N.instance.getValue(Clue("10116"))).Wait(0.5);
        Look("9-letters");
        robot.Click("btn_add").Wait(1);
        Look("10-done");
        Assert.True(Console.selectTaskOver);
        robot.Click("quitBtn").Wait(1);
        Look("11-out");
        Assert.Null(Home.invadeDialog);
        // The player is out before the last download is finished. The window is gone, yet the clue
        // has not arrived; it follows after the call.
        Assert.DoesNotContain("10116", playerdata.itemlist);
        robot.Until(() => Home.isshowvideo, 10).HearCall().Until(() => playerdata.itemlist.Contains("10116"), 8);
        Assert.Equal(["10114", "10115", "10116"], playerdata.itemlist[2..]);
    }

    [Theory]
    [InlineData(Key.Enter)]
    [InlineData(Key.Space)]
    public void A_key_answers_the_message_before_the_files_and_starts_the_clock(Key key)
    {
        // Before the message is answered, the player tries to close the window and then decides to
        // stay. The message must still be there for the key.
        using var robot = OpenServer(Open()).Wait(2).Click(Console.btn_close!).Wait(0.5).Shot("vault-en-5-leave").Click("^invade_leave_no").Wait(2);
        robot.Press(key).Wait(1);
        Assert.Null(robot.Find("btnOk"));
        var left = Console.countDown.SecondsLeft;
        robot.Wait(5);
        // Five seconds pass, with one second of tolerance on either side: from 100 the clock may
        // show 94 to 96.
        Assert.InRange(Console.countDown.SecondsLeft, left - 6, left - 4);
        robot.Type("quit").Press(Key.Enter).Wait(0.5).See("^invade_leave", 0);      // the command line has the focus
    }

    [Fact]
    public void A_secure_file_shows_with_the_first_click_on_whatever()
    {
        using var robot = Open();
        // These are the table's own entries, so changing them changes the files of the server. It
        // has to happen before GetIn, which leads to the list of files.
        var (secure, locked) = (Tables.ServerFiles["4200006"], Tables.ServerFiles["4200005"]);
        (secure.secure, locked.open) = ("1", "#1");
        GetIn(robot);
        // A secure file is missing from the list until the player has clicked something there.
        Assert.Null(robot.Find("file4200006"));
        OpenFile(robot, "4200005");         // locked, but the game responds to the click
        robot.See("^invade_label39", 0.1);
        OpenFile(robot, "4200006").Shot("vault-en-secure").See("page", 0.1);
        OpenFile(robot, "4200005").See("^invade_shut", 0.1);        // the other file is already open
    }

    static string Clue(string id) => Tables.Clues[id].message;

    [Fact]
    public void When_the_time_is_up_what_was_found_is_lost_and_another_try_begins_afresh()
    {
        using var robot = GetIn(Open());
        OpenFile(robot, "4200004").Click("btn_delete").Until(() => playerdata.itemlist.Contains("10114"), 3);
        // The menu pauses the clock.
        gameManager.saveManager.ShowPausePanel();
        // Thirty seconds pass in the menu and must not count. Escape closes it, and 119.2 seconds
        // more bring the clock, which started at about two minutes, to its last moments.
        robot.Wait(30).Press(Key.Escape).Wait(119.2).Shot("vault-en-12-panic").See("^invade_label41", 20);
        robot.Wait(20);     // until the message is read
        // The clue found before the timeout is taken away again, and the two items from the start
        // remain.
        Assert.Equal(["10108", "10111"], playerdata.itemlist);
        robot.Shot("vault-en-12-over").Click("btnOk");
        robot.Until(() => Home.isshowvideo, 5).Wait(1).Shot("vault-en-13-failed");
        while (robot.Find<TaskFailed>() is null) robot.Press(Key.Space).Wait(0.5);
        robot.Wait(7).Shot("vault-en-13-why").See("^invade_lost");
        // The new try begins at the list of targets, and the same server can be attacked again.
        robot.Click(robot.See("readgame", 10)).Until(() => Windows.Find<PhishingDialog1>() is not null, 5).Wait(0.5);
        robot.Click(robot.See("fishitem" + Vault).Find("sendBtn")!).Until(() => Home.invadeDialog is not null, 3);
    }

    [Fact]
    public void The_clock_stays_in_sight_behind_other_windows_and_stands_while_one_is_asked()
    {
        using var robot = GetIn(Open()).Wait(3);
        // The small clock is shown only while another window is in front of the console.
        Assert.Null(robot.Find("barclock"));
        robot.Click("tool2").Wait(1).Shot("vault-en-clock");
        var bar = robot.See("barclock", 0);
        var left = bar.GetBelow<Text>().Last();
        Assert.Equal(Console.countDown.TimeText, left.Content);
        var before = Console.countDown.SecondsLeft;
        robot.Wait(5);
        Assert.InRange(Console.countDown.SecondsLeft, before - 6, before - 4);
        // The text found earlier must have followed the countdown; a clock drawn once would still
        // show the old time.
        Assert.Equal(Console.countDown.TimeText, left.Content);

        // A click on the small clock brings the console back to the front, and with that the small
        // clock disappears.
        robot.Click(bar).Wait(1);
        Assert.Same(Console, Windows.Front);
        Assert.Null(robot.Find("barclock"));
        // The question whether to leave holds the countdown: after twenty seconds it must be
        // exactly the same. Escape takes the question away and the time runs on.
        robot.Click(Console.btn_close!).Wait(0.5);
        before = Console.countDown.SecondsLeft;
        robot.Wait(20);
        Assert.Equal(before, Console.countDown.SecondsLeft);
        robot.Press(Key.Escape).Wait(5);
        Assert.NotEqual(before, Console.countDown.SecondsLeft);

        // An open question doesn't pause the clock.
        robot.Click(Console.btn_close!).Wait(0.5);
        before = Console.countDown.SecondsLeft;
        // Opening another window makes the question disappear, so the countdown is no longer held
        // and runs behind the browser.
        robot.Click("tool2").Wait(5).See("barclock", 0);
        Assert.Null(robot.Find("^invade_leave_yes"));
        Assert.InRange(Console.countDown.SecondsLeft, before - 6, before - 2);
    }

    [Fact]
    public void While_the_player_thinks_at_a_deduction_board_the_clock_stands_and_then_the_break_in_goes_on_with_its_music()
    {
        using var robot = GetIn(Open());
        // Four minutes are about twice the time on the clock. If it ran on, the attempt would fail
        // and a call would come.
        robot.Click(Home.goalDialog.goalitemlist["2000005"]).Wait(240);
        Assert.False(Home.isshowvideo);
        Assert.Same(Music(Tracks.Tense), Playing);
        robot.Shot("vault-en-board").Click("btn_exit").Wait(2);
        Assert.True(Console.pojieSucc);
        // The break-in goes on where it was: still inside, with its own music, and with a clock
        // that runs again.
        Assert.Same(Music(Tracks.BreakIn), Playing);
        var left = Console.countDown.SecondsLeft;
        robot.Wait(5);
        Assert.InRange(Console.countDown.SecondsLeft, left - 6, left - 4);

        robot.Click("btn_close").Wait(0.5).Click("^invade_leave_yes").Wait(2);
        Assert.Same(Music(Chapter.Current.DeskMusic), Playing);
    }

    static AudioClip? Playing => gameManager.musicManager.audiosource.Clip;
    /// <summary>
    /// The tests compare clips with Assert.Same, which needs Resources.Sound to give the same
    /// object for the same track each time.
    /// </summary>
    static AudioClip? Music(int track) => Resources.Sound($"Music/{track}");

    [Fact]
    public void A_server_that_knows_its_owners_voice_opens_to_it_only()
    {
        using var robot = Open();
        // With type 1 the server asks for a voice after the address. The type has to be set before
        // the list of targets is opened.
        Tables.Targets[Vault].type = 1;
        robot.Click("tool12").Wait(0.6).Click(robot.See("fishitem" + Vault).Find("sendBtn")!).Wait(2.4).Type("vault.dovid.nine").Press(Key.Enter);
        robot.See("btn_sound", 30);
        robot.Wait(0.6);
        // A call comes in while the server waits for the voice, so the call and the controls of
        // the voice are on screen together.
        Home.ShowVideoTip("3700009");
        robot.Wait(12).See("^call_continue");
        // Line and slider are noted to see which of them the drag affects. It is enough if either
        // the text or the value has changed.
        var (said, pitch) = (robot.See("subtitle").Get<Text>()!.Content, robot.See("slider_hor"));
        robot.Drag(pitch, robot.See("btn_sound")).Wait(0.5);
        // A lit control can be used, and using it counts as having heard the line.
        Assert.NotEqual((said, 0.3f), (robot.See("subtitle").Get<Text>()!.Content, pitch.Get<Slider>()!.Value));
        robot.HearCall().Wait(0.6).Click("btn_sound").Wait(2.8).Shot("voice-en-1-wrong").Wait(1);
        var waves = robot.See("soundpassword").GetBelow<Waveform>().ToArray();
        // Sets both sliders and checks the answer. An empty answer stands for a voice that fits:
        // the two waves must then cover the same rectangle, and the button is left to the caller.
        // For any other answer they must differ, and the button is clicked here.
        void Speak(float pitch, float strength, string answer)
        {
            robot.See("slider_hor").Get<Slider>()!.Value = pitch;
            robot.See("slider_ver").Get<Slider>()!.Value = strength;
            // Waves that match on screen are accepted.
            Assert.Equal(answer == "", waves[0].Object.ScreenRect == waves[1].Object.ScreenRect);
            if (answer != "") robot.Click("btn_sound").See(answer, 3);
        }
        // The trials close in on the limits. A pitch of 0.775 is too low and 0.81 too high, while
        // 0.785 and 0.8 pass; a strength of 0.74 is too soft and 0.76 is enough.
        Speak(0.775f, 0.9f, "^invade_soundlow");
        robot.Wait(1).Shot("voice-en-2-low");
        Speak(0.81f, 0.9f, "^invade_soundhigh");
        robot.Wait(1);
        Speak(0.8f, 0.74f, "^invade_soundsoft");
        robot.Wait(1);
        Speak(0.785f, 0.76f, "");
        robot.Click("btn_sound").Wait(2.8).Shot("voice-en-2-right").Until(() => Console.pojieSucc, 3);
    }

    [Fact]
    public void Leaving_too_early_shows_what_would_be_lost()
    {
        using var robot = GetIn(Open());
        // One file is deleted, but the rest is not done yet. Both the button and the typed command
        // must warn before anything is lost, and Escape must leave the console open.
        OpenFile(robot, "4200004").Click("btn_delete").Wait(2).Hover(robot.See("quitBtn")).Wait(0.5).Shot("vault-en-14-why").See("^invade_quit_why", 0);
        robot.Type("quit").Press(Key.Enter).Wait(0.5).Shot("vault-en-14-quit").See("^invade_leave", 0);
        robot.Press(Key.Escape).Wait(0.5);
        Assert.NotNull(Home.invadeDialog);
    }

    /// <summary>
    /// The phrase is the English one, so the tests that use it need a robot opened in English,
    /// which is the default.
    /// </summary>
    const string Letter = "training audio for V.A.N.", Download = "10116";

    /// <summary>Opens the letter with the last clue.</summary>
    static Robot OpenLetter(Robot robot)
    {
        // The two evenings are deleted first and given time to arrive, so the clue in the letter
        // is the one still missing.
        OpenFile(GetIn(robot), "4200004").Click("btn_delete").Wait(2);
        OpenFile(robot, "4200005").Click("btn_delete").Wait(5);
        return OpenFile(robot, "4200007");
    }

    /// <summary>
    /// Sets the countdown to zero and waits until the console has noticed it, because IsTimeUp
    /// doesn't change at once.
    /// </summary>
    static Robot RunOut(Robot robot)
    {
        Console.countDown.SetTime(0);
        return robot.Until(() => Console.IsTimeUp, 5, "the end of the time").Wait(0.5);
    }

    /// <summary>What the player is doing when the time runs out.</summary>
    static readonly Dictionary<string, Action<Robot>> lastSeconds = new()
    {
        ["a clue is offered"] = robot =>
        {
            // The button that would take the clue is on screen when the time ends and must
            // disappear with it.
            robot.ClickPhrase(Letter).Wait(0.5).See("btn_add", 0);
            RunOut(robot);
            Assert.Null(robot.Find("btn_add"));
        },
        ["the case is handed in during a download"] = robot =>
        {
            robot.ClickPhrase(Letter).Wait(0.5).Click("btn_add").Wait(0.5);
            // The case is closed half a second after the download began. When the result is shown,
            // the clue must already be counted.
            Home.notebook.StartCloseAllDialog();
            robot.See<MissionResult>(10);
            Assert.Contains(Download, playerdata.itemlist);
        },
        ["the player is asked whether to hand in the case"] = robot =>
        {
            Home.notebook.ShowTishiAlert();
            robot.Until(() => robot.Find<DeleteWindow>() is not null, 5, "the question");
            // The question is already open when the clock is set to 3 seconds. It must still show
            // 3 after twenty seconds, so no timeout can interrupt the answer.
            Console.countDown.SetTime(3);
            robot.Wait(20);
            Assert.Equal((3, false), (Console.countDown.SecondsLeft, Console.IsTimeUp));
        },
        ["the browser lies in front"] = robot =>
        {
            robot.Click("tool2").Wait(1);
            // The message about the end must come in front of the browser; otherwise the click on
            // its button would not reach it.
            RunOut(robot).Shot("vault-en-15-in-front").Click("btnOk").Until(() => Home.invadeDialog is null, 2);
        },
        ["a letter is read enlarged"] = robot =>
        {
            robot.Click("tool8").Wait(1).Click("Blue armchair").Wait(1).Click("btn_zoom").Wait(1);
            Assert.NotNull(robot.See<ScalePanel>());
            // The enlarged letter must not cover the message either.
            RunOut(robot).Click("btnOk").Until(() => Home.invadeDialog is null, 2);
        },
        ["the window lies half outside the screen"] = robot =>
        {
            // The window is pushed up beforehand and dragged up once more after the time has run
            // out. The button that ends the attempt must still be within reach.
            Console.Object.Y -= 700;
            var bar = Robot.Middle(RunOut(robot).See("img_drag"));
            robot.Drag(bar, bar with { Y = bar.Y - 600 }).Click("btnOk").Until(() => Home.invadeDialog is null, 2);
        },
    };

    /// <summary>
    /// The theory gets just the names, and the test looks up the action by its name. A new case
    /// needs no more than another entry in the dictionary.
    /// </summary>
    public static TheoryData<string> LastSeconds => [.. lastSeconds.Keys];

    [Theory, MemberData(nameof(LastSeconds))]
    public void Nothing_is_lost_or_stuck_when_the_time_runs_out_while(string what)
    {
        using var robot = OpenLetter(Open());
        lastSeconds[what](robot);
    }

    [Fact]
    public void A_download_under_way_is_there_after_the_player_has_left_and_come_back()
    {
        string home;
        // The first robot has to be disposed of before the second one opens the same home, so it
        // gets a block of its own and only the path is kept.
        using (var robot = GetIn(Open()))
        {
            home = robot.Home;
            OpenFile(robot, "4200004").Click("btn_delete").Wait(2);
            OpenFile(robot, "4200005").Click("btn_delete").Wait(2);
            OpenFile(robot, "4200007").ClickPhrase("training audio for V.A.N.").Wait(0.5).Click("btn_add").Wait(1);
            // The player leaves one second into the download, before the clue has arrived.
            Assert.DoesNotContain("10116", playerdata.itemlist);
        }
        using var again = new Robot(home: home);
        // The new robot loads the automatic save from the same home. The download must finish from
        // there, without another visit to the server.
        GameManager.EnsureLoaded().saveManager.LoadAutoData();
        again.Open("homego").Until(() => playerdata.itemlist.Contains("10116"), 15);
    }
}
