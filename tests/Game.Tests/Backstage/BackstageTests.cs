/*
 * Drives the panel behind the back door through a Robot and checks both what is on screen and what
 * is stored in playerdata. The tests build a desktop with Open, bring up HoutaiPanel by the
 * letter, by a note or directly, and then click on objects by name or by text key. Small helpers
 * do the recurring steps: answering with a voice, saying a word, laying pieces and reading
 * reports. Order matters, because the voices have to be pieced together before they can be chosen,
 * and a locked folder has to be opened before its reports can be read. The waits between the steps
 * leave time for windows and playback, so shortening one can make the next click miss.
 */
using Engine;

namespace Game.Tests;

/// <summary>The back door of Wellnigh's site, from the letter that names it to the call after the last report.</summary>
public sealed class BackstageTests
{
    /// <summary>
    /// Letter is a mail ID, Phrase and Other are clue IDs. LastCall is the name of the dialog
    /// object for call 3700062, the one that Open leaves unheard.
    /// </summary>
    const string Letter = "1500083", Phrase = "10453", Other = "10331", LastCall = "videoDialog3700062(Clone)";

    /// <summary>
    /// Sets up chapter 110004 with nearly everything done, so that a test has to do just what it is
    /// about. The result is returned after three more seconds.
    /// </summary>
    static Robot Open(string language = "en", int width = 1920, int height = 1080, Action<PlayerData>? state = null) =>
        Desk.Open("110004", language, player =>
    {
        player.isstarttask = player.getMask = true;
        player.nickname = "Wren";
        // The call 3700062 is left out, so it is still due when the reports have been read.
        player.videotiplist = [.. Desk.CallsOf("110004").Where(call => call != "3700062")];
        // Phrase and Other are missing from the clues, because tests take them or check that they
        // aren't owned. A test that needs one from the start adds it in its state callback.
        player.itemlist = [.. gameManager.dataManager.GetAllItems("110004").Select(clue => clue.ID.ToString()).Where(clue => clue is not (Phrase or Other))];
        // TryToChange expects to read this 1 in report 12 as the text ^c2_last03b.
        player.cioAnwser["^c2_last03"] = 1;
        // Runs last, so a test can add to the lists above or replace a value.
        state?.Invoke(player);
    }, width, height).Wait(3);

    /// <summary>
    /// Looked up anew at each use, and valid just while the panel is open.
    /// </summary>
    static HoutaiPanel House => Windows.Find<HoutaiPanel>()!;

    /// <summary>
    /// Returns the robot so that calls can be nested: GoBack(GoBack(robot)) goes up two levels.
    /// </summary>
    static Robot GoBack(Robot robot) => robot.Click("btn_back").Wait(0.4);

    /// <summary>
    /// Gives one voice as the answer and waits 6.5 seconds for the reaction. A lock that wants two
    /// voices takes two calls, in the right order.
    /// </summary>
    internal static void Answer(Robot robot, string voice) => robot.Click("choice_" + voice).Click("btn_answer").Wait(6.5);

    /// <summary>
    /// Answers a lock that asks for a word. A right word doesn't lead into the folder by itself, so
    /// the callers click the folder again afterwards.
    /// </summary>
    internal static void Say(Robot robot, string word)
    {
        robot.See<HoutaiNumDialog>();
        robot.Wait(0.2).Type(word).Click("btn_submit").Wait(1.5);
    }

    /// <summary>
    /// The target needn't be a slot; the tests also drop pieces on other pieces and on a button.
    /// </summary>
    static void Move(Robot robot, string piece, string to) => robot.Drag(robot.See(piece), robot.See(to)).Wait(0.3);

    /// <summary>Puts the pieces into the slots from the left, and plays them.</summary>
    internal static void Play(Robot robot, params int[] pieces)
    {
        // Index counts from 0 and the slots from 1. Play(robot, 1, 2, 4, 3) therefore lays piece4
        // into blank3 and piece3 into blank4.
        foreach (var (i, piece) in pieces.Index()) Move(robot, "piece" + piece, "blank" + (i + 1));
        // The wait covers the playback, so that a caller can check right afterwards whether the
        // voice has been won.
        robot.Click("btn_sure").Wait(5.5);
    }

    /// <summary>
    /// Opens and closes the reports one after the other. Their folder has to be open already, and
    /// name goes into the file names of the pictures.
    /// </summary>
    static void ReadAll(Robot robot, string name, params int[] reports)
    {
        foreach (var report in reports)
        {
            robot.Click("report" + report).Wait(0.5).Shot($"{name}-report{report}");
            // Report 12 is the one with questions and answers, and they can be tried just while it
            // is open.
            if (report == 12) TryToChange(robot);
            robot.Click("btn_closereport").Wait(0.5);
            Assert.True(playerdata.IsReportOpen(report));
        }
    }

    /// <summary>Checks that given answers can't be changed, and that a question never asked has no answer.</summary>
    static void TryToChange(Robot robot)
    {
        // Reads the texts afresh at each call and joins them to one string, so that a single
        // comparison shows whether an answer has changed.
        string Said() => string.Join('\n', robot.See("answers").GetBelow<Text>().Select(text => text.Layout.Plain));
        var before = Said();
        // This is the answer that Open has stored as 1.
        Assert.Contains(I18N.Say("^c2_last03b"), before);
        Assert.Contains(I18N.Say("^houtai137"), before);
        // First attempt: picking the other answer brings up a notice, which has to be closed
        // before the question can be pressed again.
        robot.Click("question3").Wait(0.3).Click("^c2_last03a").Wait(0.3).Click("btn_closenotice").Wait(0.4);
        // Second attempt: the list is opened again and left by a click 300 pixels left of the
        // middle, which is 660, 540 on a screen of 1920 by 1080.
        robot.Click("question3").Wait(0.3).ClickAt(new(robot.Host.Width / 2 - 300, robot.Host.Height / 2)).Wait(0.4);
        Assert.Null(robot.Find("choicelist"));
        Assert.Equal(before, Said());
    }

    /// <summary>
    /// One long walk, since the later rooms depend on what was won in the earlier ones. Wrong
    /// answers are mixed in before the right ones, to show that a failed try blocks nothing.
    /// </summary>
    [Theory]
    [InlineData("en", 1920, 1080)]
    [InlineData("cn", 1280, 800)]
    public void Everything_is_read_from_the_letter_to_the_last_report(string language, int width, int height)
    {
        using var robot = Open(language, width, height);
        var name = "backstage-" + language;
        Home.SendMail(Letter);
        robot.Wait(1);
        Windows.Open<BrowserMail>(mail => mail.StartWith(Letter));
        robot.See<CodeDialog>();
        // Taking the phrase out of the letter is what the code window waits for. The message that
        // follows gets up to 30 seconds.
        robot.Wait(1).Shot(name + "-letter").Take(Clue.Text(Clue.Row(Phrase)!), Phrase);
        robot.See("^missionresult13", 30);
        robot.Press(Key.Space).See<HoutaiPanel>();
        Assert.Null(Windows.Find<CodeDialog>());
        robot.Wait(8).Shot(name + "-corridor");

        robot.Click("^houtai01").Wait(0.4).Shot(name + "-persons").Click("role19").Wait(0.4).Shot(name + "-card");
        GoBack(robot).Click("role18").Wait(0.4);
        Assert.NotNull(robot.Find("role1"));        // his file is closed
        GoBack(robot).Click("^houtai02").Wait(0.4).Shot(name + "-letters").Click("173").Wait(0.4).Shot(name + "-old-letter");
        GoBack(GoBack(robot)).Click("^houtai04").Wait(0.4).Shot(name + "-nobody");
        // No voice has been put together yet, so there is none to choose here.
        Assert.Null(robot.Find("choice_tom"));

        GoBack(robot).Click("^houtai03").Wait(0.4).Shot(name + "-voices").Click("tape_cio").Wait(5.5).Shot(name + "-pieces");
        // Pieces 3 and 4 are swapped, so the tape plays without giving the voice.
        Play(robot, 1, 2, 4, 3);
        Assert.False(playerdata.ishasciovoice);
        robot.Wait(2);      // the message that it isn't the voice stays long enough to be read
        Move(robot, "piece4", "piece3");        // the slot is taken, so the piece goes back to its own
        robot.Wait(1);      // a piece that was covered ignores presses for a second
        Move(robot, "piece3", "btn_sure");      // not a slot at all: the piece goes back
        // A taken slot refuses a piece, so piece 4 has to leave slot 3 before piece 3 can go
        // there.
        Move(robot, "piece4", "blank4");
        Move(robot, "piece3", "blank3");
        robot.Click("btn_sure").Wait(5.5);
        Assert.True(playerdata.ishasciovoice);
        robot.Click("tape_tom").Wait(5.5);
        Play(robot, 1, 2, 3);
        Assert.True(playerdata.ishastomblancovoice);

        GoBack(robot).Click("^houtai04").Wait(0.4);
        // The way in takes both voices, first cio and then tom. Folder 2 below wants them the
        // other way round.
        Answer(robot, "cio");
        robot.See("^houtai93");
        Answer(robot, "tom");
        robot.Shot(name + "-folders").Click("folder1").Wait(0.4).Shot(name + "-folder1");
        ReadAll(robot, name, 1, 2, 3, 4);
        GoBack(robot).Click("folder2").Wait(0.4).Shot(name + "-lock2");
        Answer(robot, "tom");
        Answer(robot, "cio");
        robot.Click("folder2").Wait(0.4);
        ReadAll(robot, name, 5, 6, 7, 8);
        GoBack(robot).Click("folder3").Wait(0.4).Shot(name + "-lock3");
        // A wrong word first: the lock says so and stays, and it can be closed and opened again.
        Say(robot, "van");
        robot.See("^invade_phone0204");
        robot.Click("btn_closelock").Wait(0.4).Click("folder3").Wait(0.4);
        // The space at the end is part of the test, as the lock has to accept the words in spite
        // of it.
        Say(robot, "the lamplighter RIR ");
        robot.Click("folder3").Wait(0.4);
        ReadAll(robot, name, 9, 10, 13);

        // Leave, and return through the note.
        robot.Click("btn_close").Wait(1);
        Assert.Null(Windows.Find<HoutaiPanel>());
        robot.Click(robot.ShowNote(Phrase)).Wait(5);
        // There is no Answer here: the voices have been accepted once and aren't asked for again,
        // neither on return nor after going back.
        GoBack(robot.Click("^houtai04").Wait(0.4)).Click("^houtai04").Wait(0.4).Click("folder4").Wait(0.4);
        // The player is called Wren in this test, so the last folder has to open to this word as
        // well as to the name.
        Say(robot, "Mine");
        robot.Click("folder4").Wait(0.4);
        ReadAll(robot, name, 11, 12);
        // Not done by ReadAll, which waits half a second after closing. The flag has to be false
        // right after the click, while the call is still on its way.
        robot.Click("report14").Wait(0.5).Shot(name + "-report14").Click(robot.See("btn_closereport"));
        Assert.False(House.iscanhoutaiclose);
        robot.Until(() => Home.isshowvideo, 4, "who doesn't like it");
        Assert.Equal(LastCall, robot.See<VideoDialog>().Object.Name);
        robot.Wait(2).Shot(name + "-call");
    }

    /// <summary>
    /// Escape goes up one level at a press: from the card to the persons, from there to the
    /// corridor, and from the corridor to the pause menu.
    /// </summary>
    [Fact]
    public void Escape_leads_back_to_the_corridor_and_then_to_the_menu()
    {
        using var robot = Open();
        Windows.Open<HoutaiPanel>();
        robot.Wait(8).Click("^houtai01").Wait(0.4).Click("role19").Wait(0.4).Press(Key.Escape).Wait(0.4).See("role19");
        robot.Press(Key.Escape).Wait(0.4).See("^houtai04");
        Assert.Null(robot.Find("role19"));
        Assert.Null(robot.Find<PausePanel>());
        robot.Press(Key.Escape).Wait(0.4).See<PausePanel>();
    }

    /// <summary>
    /// The names are chosen to be awkward: a very wide one, a lone colon, one full of characters
    /// that mean something in markup, formats and text keys, and one whose letters consist of three
    /// characters each.
    /// </summary>
    [Theory]
    [InlineData("W")]
    [InlineData(":")]
    [InlineData("\"<b>{0}</b>' ^a: b")]
    [InlineData("WWWWWWWWWWWWWWWW")]
    [InlineData("e\u0323\u0302e\u0323\u0302e\u0323\u0302e\u0323\u0302e\u0323\u0302e\u0323\u0302e\u0323\u0302e\u0323\u0302e\u0323\u0302e\u0323\u0302e\u0323\u0302e\u0323\u0302e\u0323\u0302e\u0323\u0302e\u0323\u0302e\u0323\u0302")]
    public void Whatever_a_player_is_called_the_last_folder_opens_to_that_name(string nickname)
    {
        // A precondition for the cases: a name that can't be drawn would test nothing useful.
        Assert.True(TextLayout.CanShow(nickname));
        using var robot = Open(state: player =>
        {
            player.nickname = nickname;
            // Skips the voices and the locks of folders 2 and 3, so that just the last lock is
            // left to open.
            player.ishasciovoice = player.ishastomblancovoice = player.isvoiceopen = player.isopenfolder2 = player.isopenfolder3 = true;
        });
        Windows.OpenOrFocus(HoutaiPanel.Path);
        robot.Wait(5).Click("^houtai04").Wait(0.4).Shot("backstage-name-folders").Click("folder4").Wait(0.4);
        Say(robot, nickname);
        robot.Click("folder4").Wait(0.4);
        ReadAll(robot, "backstage-name", 11, 14);
    }

    [Theory]
    [InlineData("en", "Open the back door.")]
    [InlineData("cn", "打开后门")]
    public void The_words_of_the_letter_can_be_typed(string language, string words)
    {
        using var robot = Open(language);
        Home.SendMail(Letter);
        robot.Wait(1);
        Windows.Open<BrowserMail>(mail => mail.StartWith(Letter));
        robot.See<CodeDialog>();
        // Wrong words come first. The window has to stay open and take the right ones afterwards.
        robot.Wait(1).Type("let me in").Press(Key.Enter).Wait(1);
        Assert.False(Clue.IsOwned(Phrase));
        robot.Type(words).Press(Key.Enter).See("^missionresult13", 30);
        robot.Shot("backstage-typed-" + language);
        Assert.True(Clue.IsOwned(Phrase));
        robot.Press(Key.Space).See<HoutaiPanel>();
    }

    [Fact]
    public void A_player_who_has_left_comes_in_again_by_the_same_letter()
    {
        // With the phrase owned from the start, the letter leads in without anything being typed
        // or taken.
        using var robot = Open(state: player => player.itemlist.Add(Phrase));
        Home.SendMail(Letter);
        robot.Wait(1);
        Windows.Open<BrowserMail>(mail => mail.StartWith(Letter));
        robot.See("^missionresult13", 30);
        robot.Press(Key.Space).See<HoutaiPanel>();
    }

    [Fact]
    public void A_player_who_takes_something_else_closes_the_code_window()
    {
        using var robot = Open();
        Windows.OpenOrFocus("Dialog/codeDialog");
        // The second call has to find the window of the first, which the next line checks.
        Windows.OpenOrFocus("Dialog/codeDialog");
        Assert.Single(Windows.All, window => window.Get<CodeDialog>() is not null);
        // Other is a clue, but not the one the window waits for, so the window closes without
        // letting the player in.
        Home.notebook.AddNewItem(Other);
        robot.Wait(2);
        Assert.Null(Windows.Find<CodeDialog>());
    }

    /// <summary>An accidental click can't skip the reports, the call after them or the end of the night.</summary>
    [Theory]
    [InlineData("en", 1920, 1080)]
    [InlineData("cn", 1024, 768)]
    public void A_player_who_quits_before_all_is_read_is_asked_and_finds_the_way_back(string language, int width, int height)
    {
        string home;
        // The first game ends with this block, before a second robot goes on from the same home.
        // It runs in English at the default size; language and size of the case apply to the
        // second one.
        using (var before = Open(state: player =>
        {
            player.itemlist.AddRange([Phrase, Other]);
            player.reasoninglist.AddRange(["4007", "4008"]);
            player.isYulunGameOver = true;
        }))
        {
            home = before.Home;
            Home.SendMail(Letter);
            Windows.OpenOrFocus(HoutaiPanel.Path);
            before.Wait(5).Click("^houtai02").Wait(1);
        }
        using var robot = new Robot(language, width, height, home);
        GameManager.EnsureLoaded();
        robot.ContinueFromTitle().Wait(9).Shot("backstage-left-" + language);
        // Handing in is answered with a question that mentions the unread reports, instead of
        // ending the chapter.
        robot.MarkLettersRead().Click("btn_handin").See("^tijiaotip02");
        robot.Wait(0.5).Shot("backstage-handin-" + language).See(I18N.Say("^c4_reports"));
        robot.Click("^tijiaotip02").Wait(0.5).Click("backDoorBtn").See<HoutaiPanel>();
    }

    [Fact]
    public void The_call_after_the_last_report_comes_also_after_quitting()
    {
        // Marks reports 1 to 14 as read without showing them, as if the game had been left just
        // before the call.
        using var robot = Open(state: player => { for (var report = 1; report <= 14; report++) player.OpenReport(report); });
        robot.Until(() => Home.isshowvideo, 10, "the call that was still due");
        Assert.Equal(LastCall, robot.See<VideoDialog>().Object.Name);
    }

    [Fact]
    public void The_words_of_the_letter_find_a_front_page_with_a_back_door()
    {
        using var robot = Open(state: player => player.itemlist.Add(Phrase));
        robot.Click("tool2").Wait(1).DragNote(Phrase, "inputpanel");
        robot.Wait(1.5).Click("^pages_20286_title").Wait(2).Shot("wellnigh").Click("link").Wait(5);
        // If the link has opened the panel, this must find that window and not add another.
        Windows.OpenOrFocus(HoutaiPanel.Path);
        Assert.Single(Windows.All, window => window.Get<HoutaiPanel>() is not null);
    }
}
