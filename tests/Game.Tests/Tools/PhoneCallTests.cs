/*
 * Rings people from a small phone book and follows the talks through replies, clues, failures and
 * calls that come from outside. Open replaces the contacts with two test people, adds the talk
 * lines and opens the telephone; Ring then calls one of them. A contact's reply names its first
 * line, and each line's replyBtn names those that can follow. Home.WindowHoldsCalls tells whether
 * the telephone is keeping other calls waiting, and Home.isshowvideo whether one is coming in.
 * These are static, like the tables, so a test must set up its state through Open before it rings.
 */
using Data;
using Engine;

namespace Game.Tests;

/// <summary>Phone calls: who can be called, what is said, and what follows.</summary>
public class PhoneCallTests
{
    /// <summary>
    /// The keys under which the contacts are stored, which must match the number in each entry's
    /// ID.
    /// </summary>
    const string Odile = "3700101", John = "3700102";

    // Two people who are only in this test's phone book, and its only entries. They give a clue of the chapter.
    static readonly DATA38[] lines =
    [
        new() { ID = 1, frdreply = "Hotel Halcourt. We have no rooms tonight.", replyType = 0, replyBtn = "#2;3", sound = "0:0" },
        new() { ID = 2, content = "I'm ringing about the porter.", replyType = 1, replyBtn = "#4" },
        new() { ID = 3, content = "I'm ringing about the lamps.", title = "Ask about the lamps", replyType = 1, replyBtn = "#5" },
        new() { ID = 4, frdreply = "He is a matter for the police now. Good night.", replyType = 2, EndType = 1 },
        new() { ID = 5, frdreply = "At last. I have written to your company twice about a lamp at his window, and nobody has ever answered me.", highlight = "a lamp at his window", collectID = "#10111", replyType = 3, replyBtn = "#6" },
        new() { ID = 6, content = "Good night.", replyType = 2, EndType = 0 },
        new() { ID = 7, frdreply = "Yes.", replyType = 1, replyBtn = "#8" },
        new() { ID = 8, frdreply = "No.", replyType = 1, replyBtn = "#7" },
    ];

    /// <summary>
    /// The "change" action gets both contacts before the telephone sees them, and "state" adds to
    /// the player's state before the desk opens. Without either, both people are listed, because
    /// clue 10095 meets their condition.
    /// </summary>
    static Robot Open(Action<DATA37, DATA37>? change = null, string language = "en", int width = 1920, int height = 1080, Action<PlayerData>? state = null)
    {
        var robot = Desk.Open("110002", language, player =>
        {
            player.isstarttask = true;
            player.videotiplist.AddRange(["3700123", "3700125"]);
            player.itemlist.Add("10095");
            state?.Invoke(player);
        }, width, height).Wait(1.5);
        var odile = new DATA37 { ID = 3700101, eventid = 110002, name = "Odile Prann", head = "nora", phone = "0533 218 400", reply = "#1", condition = "#10095" };
        var john = new DATA37 { ID = 3700102, eventid = 110002, name = "John Hanilton", head = "harris", phone = "0533 100 004", reply = "#7", condition = "#10095" };
        var data = gameManager.dataManager;
        data.dic37.Clear();
        // Runs after the old contacts are cleared and before the new ones and their lines go in.
        // Changes to the two contacts are therefore in place when the telephone opens.
        change?.Invoke(odile, john);
        (data.dic37[Odile], data.dic37[John]) = (odile, john);
        foreach (var line in lines) data.dic38[line.ID.ToString()] = line;
        Home.computerButtonBox.OpenTool(ComputerButtonBox.Phone);
        return robot.Wait(1);
    }

    /// <summary>
    /// Searches for the button below the contact's own entry, as every entry has one. The contact
    /// has to be visible.
    /// </summary>
    static Robot Ring(Robot robot, string contact) => robot.Click(robot.See("contact" + contact).Find("callBtn")!);

    /// <param name="first">Condition of the other contact. With the second one the phone book is empty at first.</param>
    [Theory]
    [InlineData("#10095")]
    [InlineData("#10111")]
    public void A_new_contact_appears_in_a_phone_book_that_is_open_behind_other_windows(string first)
    {
        // John's clue is missing at first. With "#10111" for Odile as well nobody is listed, so
        // the book must also be able to change from empty to filled.
        using var robot = Open((odile, john) => (odile.condition, john.condition) = (first, "#10111"));
        robot.Click("tool2").Wait(1);
        var place = Windows.Find<PhoneCallDialog>()!.Object.Position;
        Assert.Null(Windows.Find<PhoneCallDialog>()!.Object.Find("contact" + John));
        playerdata.itemlist.Add("10111");
        robot.Wait(2);
        var telephone = Windows.Find<PhoneCallDialog>()!;
        Assert.NotNull(telephone.Object.Find("contact" + John));
        // The list must be refreshed where it stands: the window keeps its place and doesn't come
        // in front of the browser.
        Assert.Equal(place, telephone.Object.Position);
        Assert.True(Windows.Front is NewBrowserDialog);
        robot.Click("btn_close").Wait(0.5).Shot("call-new" + first);
        Ring(robot, John).See("hangup", 4);
    }

    [Theory]
    [InlineData("en", 1920, 1080)]
    [InlineData("cn", 1440, 1080)]
    public void A_player_who_asks_the_right_thing_hears_a_clue_and_can_read_it_again(string language, int width, int height)
    {
        using var robot = Open(null, language, width, height);
        void Look(string what) => robot.Shot($"call-{language}-{what}");
        Look("1-people");
        Ring(robot, Odile).Wait(1.5);
        Look("2-ringing");
        robot.Until(() => robot.Find("We have no rooms") is not null, 6).Wait(1);
        Look("3-answered");
        Assert.True(Home.WindowHoldsCalls);
        robot.ClickAt(Robot.Middle(Windows.Find<PhoneCallDialog>()!.btn_close!)).Wait(0.8);
        Assert.Null(robot.Find("Ask about the lamps"));     // the click closes the window, and doesn't continue the talk
        // Opening another tool during the talk must bring up this message, and the choice of
        // replies must still be there afterwards.
        robot.ClickAt(Robot.Middle(robot.See("tool2"))).Wait(0.8).See("^talk_first", 0);
        Look("4-choice");
        robot.Click("Ask about the lamps").Until(() => robot.Find("At last.") is not null, 6);
        robot.Wait(1).ClickPhrase("a lamp at his window").Wait(0.5);
        Assert.Null(robot.Find("btn_add"));     // not while they talk
        // Space leads on to the last line, after which the call can be hung up.
        robot.Wait(1).Press(Key.Space).Wait(1).See("hangup");
        robot.Wait(0.5).See("^talk_keep");
        Assert.True(robot.IsHighlighted("10111"));
        Look("5-over");
        robot.Click("hangup").Wait(1.5);
        // The clue was heard but not taken, so the contact carries a mark. It goes once the clue
        // is among the notes.
        Assert.NotNull(robot.See("contact" + Odile).Find("mark"));
        // Ringing somebody whose talk is over shows it again to be read, and now the highlighted
        // words can be taken.
        Ring(robot, Odile).Wait(0.6).ClickPhrase("a lamp at his window").Wait(0.5).Click("btn_add").WaitForNote("10111").Wait(1.5);
        Assert.Null(robot.Find("^talk_keep"));
        robot.Click("btn_back").Wait(1);
        Assert.Null(robot.See("contact" + Odile).Find("mark"));
        robot.Click("btn_close").Wait(1);
        Assert.False(Home.WindowHoldsCalls);
        Assert.Equal(["1", "3", "5", "6"], playerdata.phoneRecord[Odile]);

        Home.computerButtonBox.OpenTool(ComputerButtonBox.Phone);
        Ring(robot.Wait(1), Odile).Wait(0.6);
        Look("6-again");
        Assert.NotNull(robot.Find("At last."));
        robot.Click("btn_back").Wait(0.5);
        // Reading an old talk must not stop the next person from being called.
        Ring(robot, John).Until(() => Home.WindowHoldsCalls, 5);
    }

    /// <summary>The player hangs up with the button, by opening the letters, or not at all.</summary>
    [Theory]
    [InlineData("btn_close"), InlineData("tool8"), InlineData("")]
    public void The_wrong_words_end_the_call_and_she_says_so_however_the_handset_is_laid_down(string way)
    {
        using var robot = Open();
        Ring(robot, Odile).Until(() => robot.Find("We have no rooms") is not null, 8).Wait(1).Press(Key.Space).Wait(0.8);
        robot.Click("I'm ringing about the porter.").See("hangup");
        if (way != "") robot.Click(way);
        // If the player does nothing, the failure has to follow by itself, which takes longer: up
        // to 8 seconds instead of 3.
        robot.Until(() => Home.isshowvideo, way == "" ? 8 : 3);
        Assert.Equal(1, playerdata.camFailedTime["phone"]);
        // A failed talk doesn't count as a finished one, so Odile can be rung again and answers
        // from the beginning.
        Assert.DoesNotContain(Odile, playerdata.phoneCall);

        var back = robot.HearCall().See("^mission_faild04_2", 10);
        robot.Wait(0.5).Shot("call-en-failed").Click(back).Wait(2);
        Ring(robot, Odile).Until(() => robot.Find("We have no rooms") is not null, 8);
    }

    [Theory]
    [InlineData(20)]
    [InlineData(1060)]
    public void A_click_on_the_black_bars_goes_on_as_anywhere(int y)
    {
        using var robot = Open();
        Ring(robot, Odile).See("^call_continue", 12);
        // The screen is 1080 high, so 20 and 1060 are close to its top and bottom edges. The click
        // must still lead from the greeting to the replies.
        robot.ClickAt(new(960, y)).See("reply0", 2);
    }

    [Fact]
    public void A_click_shows_what_is_about_to_be_said_and_then_leads_on()
    {
        using var robot = Open();
        // Six repetitions make the line long enough that it is still about to be said when Space
        // is pressed.
        Tables.PhoneLines["7"].frdreply = string.Concat(Enumerable.Repeat("I've been meaning to tell somebody about this. ", 6));
        Ring(robot, John).See<TypingDots>(8);
        robot.Wait(0.2).Press(Key.Space).Wait(0.1);
        Assert.NotNull(robot.Find("I've been meaning"));
        // The pause comes first because these keys are meant to go on and not to complete the
        // line. John's next line is "No."
        robot.Wait(1).Press(Key.Space).Wait(0.2).Press(Key.Space).Wait(0.1);
        Assert.NotNull(robot.Find("No."));
    }

    /// <summary>Where it says "Click to go on" no reply appears, and going on doesn't hang up.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(1.6)]
    [InlineData(3)]
    public void Clicking_through_a_talk_at_one_pace_chooses_no_reply_and_skips_no_last_word(double pace)
    {
        using var robot = Open();
        Ring(robot, Odile).Until(() => robot.Find("We have no rooms") is not null, 8);
        var hint = Robot.Middle(robot.See("^call_continue"));
        // Ten clicks are more than the greeting needs. The extra ones land where the hint was, and
        // none of them may choose a reply.
        for (var i = 0; i < 10; i++) robot.ClickAt(hint).Wait(pace);
        robot.Shot($"call-en-pace-{pace}").See("reply0");
        robot.Click("Ask about the lamps").Until(() => robot.Find("At last.") is not null, 6);
        // Keeps the height of the hint but moves to the middle of the page, where the buttons
        // might come up under the pointer.
        var below = hint with { X = Robot.Middle(robot.See("page")).X };
        for (var i = 0; i < 10; i++) robot.ClickAt(below).Wait(pace);
        // The button must still be there, since hanging up by accident would remove it.
        robot.See("hangup");
    }

    [Fact]
    public void Escape_lays_the_handset_down_while_it_rings_and_when_the_line_is_quiet_again_and_then_closes_the_telephone()
    {
        using var robot = Open();
        Ring(robot, John).See("hangup", 2);
        // The first Escape ends only the call, and the list comes back so that John can be rung
        // again.
        robot.Press(Key.Escape).Wait(1);
        Ring(robot, John).See("^phone_ended", 15);
        robot.Press(Key.Escape).Wait(1).See("contact" + Odile, 0);
        Assert.Null(robot.Find("hangup"));
        robot.Press(Key.Escape).Wait(0.5);
        // The last Escape closes the telephone and nothing more: the same key must not open the
        // pause menu as well.
        Assert.Equal((null, null), (Windows.Front, robot.Find<PausePanel>()));
    }

    [Fact]
    public void A_talk_that_runs_in_a_circle_ends()
    {
        using var robot = Open();
        Ring(robot, John).See("^phone_ended", 15);
    }

    [Fact]
    public void No_call_comes_while_the_player_is_calling()
    {
        using var robot = Open();
        Ring(robot, Odile).Wait(1);
        // This caller has to wait while the telephone is in use, and must neither break in nor get
        // lost.
        Home.ShowVideoTip("3700122");
        robot.Until(() => robot.Find("We have no rooms") is not null, 8).Wait(1);
        Assert.False(Home.isshowvideo);

        robot.Press(Key.Space).Wait(0.8).Click("Ask about the lamps").Until(() => robot.Find("At last.") is not null, 6).Wait(1).Press(Key.Space).Click(robot.See("hangup")).Until(() => Home.isshowvideo, 3, "who had to wait").HearCall().Wait(1);
        // Drops what would follow from the call just heard, so that nothing comes between it and
        // the call to John.
        Home.PendingConsequences.Cancel("3700122");
        Ring(robot, John).Wait(1).Click("hangup").Wait(0.5);
        Assert.False(Home.WindowHoldsCalls);
    }

    [Theory]
    [InlineData("^no_phone01")]
    [InlineData("^no_phone02")]
    public void The_phone_is_not_answered(string why)
    {
        // With "empty" set the first reason is given. Otherwise the entry in "video" leads to the
        // second.
        using var robot = Open((_, john) => (john.empty, john.video) = (why == "^no_phone01" ? "1" : "", "#3700016*4005"));
        Ring(robot, John).See(why, 5);
        robot.Shot("call-en-7" + why).Click("hangup").Wait(1);
        Assert.False(Home.isshowvideo);
        // An unanswered call must leave the telephone free for the next one.
        Ring(robot, Odile).Until(() => robot.Find("We have no rooms") is not null, 8);
    }

    [Theory]
    [InlineData("#10095", "", "", true)]
    [InlineData("#10095;10097", "", "", false)]
    [InlineData("", "", "", false)]
    [InlineData("#4003", "", "", false)]
    [InlineData("#4003", "", "4003", true)]
    [InlineData("#10095", "#4003", "4003", false)]
    public void Clues_and_boards_decide_who_is_in_the_book(string condition, string failcondition, string solved, bool listed)
    {
        // John's condition is empty, and an empty condition keeps a contact out of the book, so
        // the result depends on Odile alone. Every clue in a condition is needed: "#10095;10097"
        // fails because 10097 is missing. A number such as 4003 is met by a solved board, and a
        // failcondition that is met hides the contact again.
        using var robot = Open((odile, john) => (odile.condition, odile.failcondition, john.condition) = (condition, failcondition, ""), state: player => player.reasoninglist.Add(solved));
        Assert.Equal(listed, robot.Find("contact" + Odile) is not null);
        Assert.Equal(!listed, robot.Find("^no_phone") is not null);
        if (condition == "") robot.Shot("call-en-8-nobody");
    }

    /// <summary>Helen can be called after a board is solved, and the board needs its clues first.</summary>
    [Theory]
    [InlineData("en", 1920, 1080)]
    [InlineData("cn", 1440, 1080)]
    public void A_player_without_contacts_is_told_what_comes_first(string language, int width, int height)
    {
        using var robot = Desk.Open("110004", language, player =>
        {
            player.isstarttask = true;
            player.videotiplist = [.. Desk.CallsOf("110004")];
        }, width, height).Wait(1.5);
        Home.computerButtonBox.OpenTool(ComputerButtonBox.Phone);
        robot.Wait(1).Shot($"call-{language}-9-first").See(I18N.Say("^goal_coming"));
        // Gives the player all the clues the board needs. The open telephone must then stop saying
        // that something is coming and name the board.
        playerdata.itemlist.AddRange(BoardPlayer.Read("4007").Clues.Select(piece => piece.Clue));
        robot.Wait(1.5).Shot($"call-{language}-9-board").See(I18N.Say("^goal_first", I18N.Say("^goal_board", I18N.Say(BoardPlayer.Read("4007").Title))));
    }

    [Fact]
    public void Of_a_chain_the_next_one_comes_when_the_first_has_spoken()
    {
        // Index 5 is the line with ID 6, the "Good night." that closes Odile's talk.
        DATA38 last = lines[5];
        // Both contacts belong to the same chain, so John stays hidden until Odile's talk is over.
        using var robot = Open((odile, john) => odile.secondcall = john.secondcall = "#1");
        Assert.Null(robot.Find("contact" + John));
        // Replaces the closing line with one whose EndType is 2 and not 0, which moves the chain
        // on. A new object leaves the shared row in "lines" as it was.
        Tables.PhoneLines["6"] = new() { ID = 6, content = last.content, replyType = 2, EndType = 2 };
        Ring(robot, Odile).Until(() => robot.Find("We have no rooms") is not null, 8).Wait(1).Press(Key.Space).Wait(0.8).Click("Ask about the lamps").Until(() => robot.Find("At last.") is not null, 6);
        robot.Wait(1).Press(Key.Space).See("hangup");
        robot.Click("hangup").Wait(1);
        Assert.NotNull(robot.Find("contact" + John));
        // Odile has had her turn and gives up her place to John.
        Assert.Null(robot.Find("contact" + Odile));
    }

    [Fact]
    public void With_clues_missing_the_last_number_is_called_without_a_question_and_another_caller_follows()
    {
        const string tom = "3700011";
        using var robot = Open((odile, john) =>
        {
            (odile.condition, john.condition) = ("", "");
            // The rule for the chapter: when the talk with Tom is cut off, caller 3700122 rings.
            gameManager.dataManager.Rules.Rules["110002"] = [new(StoryEvent.Cut, tom, ["call 3700122"])];
            // The test doesn't give the player clue 10453, which Tom's condition asks for, and the
            // other two have empty conditions. The call must go through all the same.
            Tables.Contacts[tom] = new() { ID = 3700011, eventid = 110002, name = "Tom Blanco", head = "tom", phone = "0101", reply = "#9", condition = "#10453", video = "#3700123*3700082" };
            Tables.PhoneLines["9"] = new() { ID = 9, frdreply = "...Who else is on this line?", replyType = 2, EndType = 4 };
        });
        Ring(robot, tom).See("hangup", 8);
        // Waits for the talk to begin before waiting for its end. Otherwise the second condition
        // would already be true while the telephone still rings.
        robot.Until(() => Home.WindowHoldsCalls, 5).Until(() => !Home.WindowHoldsCalls, 12).Wait(1);
        // The line was cut off, so the telephone closes without a click, and that makes way for
        // the other caller.
        Assert.Null(Windows.Find<PhoneCallDialog>());
        robot.Until(() => Home.isshowvideo, 4, "the other one calls");
    }
}
