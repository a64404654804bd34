/*
 * Tests the remarks that are spoken on a small card while the player works on. Open starts a
 * desktop and returns once the first line of a remark is on the card; Card and Words then look up
 * the card and its current line anew at each use. From there the tests click, open windows or
 * begin calls, and watch Home.Remark, which is null whenever nobody is speaking. A remark that was
 * heard to its end is in playerdata.videotiplist, and one that was cut off is not and comes back
 * later.
 */
using Engine;

namespace Game.Tests;

/// <summary>Remarks don't interrupt the player, and none is missed.</summary>
public class RemarkTests
{
    /// <summary>
    /// The remark that most tests play, and the one that speaks of a question with a board.
    /// </summary>
    const string Times = "3700001", Board = "3700003";

    static Robot Open(int width = 1920, int height = 1080)
    {
        var robot = Desk.Open("110001", state: player => player.isstarttask = true, width: width, height: height).Wait(6);
        Home.CallSoon(Times);
        // Home.Remark is set before the first words are shown, so both are awaited. Otherwise a
        // test could remember an empty text as the first line.
        return robot.Until(() => Home.Remark?.CallId == Times && Words != "", 4, "a remark").Wait(0.1);
    }

    /// <summary>
    /// Can still be found for a while after Home.Remark has become null, because the last line
    /// stays on the card until it is folded away.
    /// </summary>
    static SceneObject Card => Home.Object.Find("remark")!;

    /// <summary>
    /// The spoken line is the last text on the card, after any others.
    /// </summary>
    static string Words => Card.GetBelow<Text>().Last().Content;

    [Fact]
    public void The_player_works_on_while_a_remark_is_spoken_to_its_end()
    {
        using var robot = Open();
        var first = Words;
        robot.Click("tool9").Wait(1).Click(Windows.Find<SqlDialog>()!.Object.Find("btn_close")!).Wait(0.5).Click("tool2").Wait(1).Type("Edwin");
        // While she speaks the music is lowered to 0.15. It is rounded because a float fade need
        // not end on the exact value, and it must be back at 1 afterwards.
        Assert.Equal((Times, 0.15f), (Home.Remark?.CallId, MathF.Round(gameManager.musicManager.GetMusicVoice(), 2)));
        robot.Until(() => Words != first, 8, "her next line").Click("btn_min").Until(() => Home.Remark is null, 20).Wait(1.5);
        Assert.Equal((true, 1), (playerdata.videotiplist.Contains(Times), gameManager.musicManager.GetMusicVoice()));
        robot.Click(robot.See("Vididu Rovuvuv:")).See<CallTranscript>();
    }

    [Fact]
    public void A_click_leads_her_on_but_none_that_was_meant_for_what_lies_below()
    {
        using var robot = Open();
        var pressed = 0;
        // Fills the whole middle under the card and counts the clicks that the card lets through.
        Home.middle.Add(new SceneObject("below").Fill().OnClick(() => pressed++));
        var (at, first) = (Robot.Middle(Card), Words);
        robot.ClickAt(at).Wait(0.3).ClickAt(at);
        // Both clicks come within half a second of the line's appearance and so still belong to
        // what lies below: the counter is 2 and the line is the same. After 1.5 s more the card
        // takes the click and goes on.
        Assert.Equal((2, first), (pressed, Words));
        robot.Wait(1.5).ClickAt(at);
        Assert.Equal(2, pressed);
        Assert.NotEqual(first, Words);
    }

    [Fact]
    public void Clicking_on_after_the_end_of_a_remark_presses_nothing_below()
    {
        using var robot = Open();
        var pressed = 0;
        Home.middle.Add(new SceneObject("below").Fill().OnClick(() => pressed++));
        var at = Robot.Middle(Card);
        robot.Wait(1);
        while (Home.Remark is not null) robot.ClickAt(at).Wait(0.9);
        // She has fallen silent, but the card still takes this click, so a player who clicks in a
        // steady rhythm doesn't hit the page by accident. After another 1.2 s the click goes
        // through.
        robot.ClickAt(at);
        Assert.Equal(0, pressed);
        robot.Wait(1.2).ClickAt(at);
        Assert.Equal(1, pressed);
    }

    [Fact]
    public void A_remark_covers_nothing_that_is_being_dragged()
    {
        using var robot = Desk.Open("110001", state: player => player.isstarttask = true).Wait(6);
        var at = Robot.Middle(Home.hB3Top);
        robot.Hold(at);
        Home.CallSoon(Times);
        robot.Wait(10);
        // The button is held for ten seconds, far longer than a remark otherwise waits. After the
        // release the card is fully visible within a second.
        Assert.Null(Home.Remark);
        robot.Release(at).Until(() => Home.Remark is { Object.Alpha: 1 }, 1, "she");
    }

    /// <summary>There is no sound, so a line that ended unseen would be lost.</summary>
    [Fact]
    public void Without_a_free_corner_a_remark_waits_and_then_covers_something_and_every_line_is_seen()
    {
        using var robot = Desk.Open("110001", state: player => player.isstarttask = true).Wait(6);
        // 54,000 characters of text over the whole middle leave no corner that the card could take
        // without covering something.
        Home.middle.Add(new Text(string.Concat(Enumerable.Repeat("words ", 9000))).Fill());
        Home.CallSoon(Times);
        robot.Until(() => Home.Remark is not null, 4, "a remark").Wait(9);
        // The remark has begun but waits invisibly, without words and voice. It gives up waiting
        // for a free corner between 9 and 12 s after its start.
        Assert.Equal((0, "", false), (Card.Alpha, Words, gameManager.soundManager.RemarkVoice.IsPlaying));
        var seen = new List<string>();
        // The condition also records the text at each check. The distinct texts must equal the
        // lines in their order, so an empty text or a skipped line fails.
        robot.Until(() => Card.Alpha == 1, 3, "the card").Until(() => { seen.Add(Words); return Home.Remark is null; }, 30, "its end");
        Assert.Equal(Talks.Find(Times)!.Lines.Select(line => I18N.Say(line.Text, playerdata.nickname)), seen.Distinct());
    }

    [Fact]
    public void A_line_that_was_heard_is_not_repeated_on_another_evening()
    {
        using var robot = Open();
        var first = Words;
        // The second line is cut off by the new desktop, so the rest begins with it and not with
        // the first, which was heard.
        var second = robot.Until(() => Words != first, 8, "the second line").See("remark").GetBelow<Text>().Last().Content;
        robot.Open("homego").Until(() => Home.Remark is not null && Words != "", 10, "the rest");
        Assert.Equal(second, Words);
    }

    /// <summary>A waiting remark, what the player finds out before it can be said, and the call that replaces it.</summary>
    public static TheoryData<string, Action, string> Outdated => new()
    {
        { "3700123", () => playerdata.reasoninglist.Add("4003"), "3700016" },
        { "3700020", () => playerdata.itemlist.Add("10105"), "3700124" },
    };

    [Theory, MemberData(nameof(Outdated))]
    public void An_outdated_remark_is_dropped_also_between_two_lines(string old, Action findOut, string next)
    {
        // First the old remark becomes outdated while it waits, and then, after the lists have
        // been cleared and it is called again, while its first line is spoken.
        using var robot = Desk.Open("110002", state: player => player.isstarttask = true).Wait(6);
        Home.CallSoon(old);
        findOut();
        Home.CallSoon(next);
        robot.Until(() => Home.Remark is not null, 10, "a remark");
        // The old remark must also be gone from what is owed, or it would come back on the next
        // desktop.
        Assert.Equal((next, false), (Home.Remark!.CallId, playerdata.due!.Exists(call => call.Value == old)));

        robot.HearRemark(next);
        playerdata.reasoninglist.Clear();
        playerdata.itemlist.Clear();
        Home.CallSoon(old);
        robot.Until(() => Home.Remark is not null && Words != "", 10, "the old one");
        var first = Words;
        findOut();
        // Until she falls silent the text may not change: the line is finished, but no second one
        // follows.
        for (; Home.Remark is not null; robot.Wait(0.1)) Assert.Equal(first, Words);
        robot.Wait(4);
        Assert.DoesNotContain(playerdata.due!, call => call.Value == old);
    }

    /// <summary>A remark would not have the effects of this talk.</summary>
    [Fact]
    public void A_talk_that_brings_something_is_a_call_and_not_a_remark()
    {
        using var robot = Desk.Open("110001");
        var talk = Talks.Find(Times)!;
        Assert.True(HomeScene.IsRemark(talk));
        // Each copy made by "with" changes one list of the talk and leaves the shared talk from
        // the table as it is, so any one of the lists is enough to make it a call.
        Assert.False(HomeScene.IsRemark(talk with { End = ["played", "log", "mail 1500011"] }));
        Assert.False(HomeScene.IsRemark(talk with { After = ["mail 1500011"] }));
        Assert.False(HomeScene.IsRemark(talk with { Begin = ["clock 2021-04-15 23:10"] }));
    }

    [Fact]
    public void A_click_on_a_remark_does_not_interrupt_typing()
    {
        using var robot = Open();
        var field = Kit.TextField("", 60);
        Home.middle.Add(field.Object.Parent!.At(0, 0, 400, 60));
        // After a second the card takes clicks. The field must keep the focus all the same, or "
        // Snyder" would not arrive in it.
        robot.Click(field.Object).Type("Edwin").Wait(1).ClickAt(Robot.Middle(Card)).Type(" Snyder");
        Assert.Equal("Edwin Snyder", field.Text);
    }

    /// <summary>What begins during the remark, and how it ends.</summary>
    public static TheoryData<string, Action, Action<Robot>> Others => new()
    {
        { "a telephone", () => Windows.Open<PhoneCallDialog>().DelaysCalls = true, _ => Windows.Find<PhoneCallDialog>()!.Hide() },
        { "a board", () => Home.Object.Add(new SceneObject("board").With(new Takeover { DelaysCalls = true })), _ => Home.Object.Find("board")!.Destroy() },
        { "another call", () => Home.ShowVideoTip("3700009"), robot => robot.HearCall() },
        { "a contest", () => new Digging().Begin(), _ => Contest.EndAll() },
        { "the back door", () => Windows.Open<HoutaiPanel>(), _ => Windows.Find<HoutaiPanel>()!.Hide() },
    };

    [Theory, MemberData(nameof(Others))]
    public void When_something_else_is_to_be_heard_she_stops_and_goes_on_afterwards_with_the_line_that_was_cut(string what, Action begin, Action<Robot> end)
    {
        using var robot = Open();
        var first = Words;
        // Cut in the second line and not in the first, to tell going on from starting again.
        var cut = robot.Until(() => Words != first, 8, "her second line").Wait(1).See("remark").GetBelow<Text>().Last().Content;
        begin();
        robot.Until(() => Home.Remark is null, 1, what).Wait(10);
        // A remark that was cut does not count as heard, and she keeps silent for as long as the
        // other thing lasts.
        Assert.Equal((null, false, false), (Home.Remark, gameManager.soundManager.RemarkVoice.IsPlaying, playerdata.videotiplist.Contains(Times)));
        end(robot);
        robot.Until(() => Home.Remark?.CallId == Times && Words != "", 7, "she");
        Assert.Equal(cut, Words);
        robot.Until(() => Home.Remark is null, 20, "her end");
        robot.Click("caller").Wait(0.6).Shot("remark-unread");
        // Although she spoke in two parts, the transcript has every line, and the missing mark
        // shows that none counts as unread.
        foreach (var line in Talks.Find(Times)!.Lines) Assert.Contains(I18N.Say(line.Text, playerdata.nickname), robot.Words);
        Assert.False(robot.See("caller").Find("mark")!.Active);
    }

    [Theory, InlineData(false), InlineData(true)]
    public void A_line_whose_voice_has_ended_is_not_said_again(bool isLast)
    {
        using var robot = Open();
        string[] lines = [.. Talks.Find(Times)!.Lines.Select(line => I18N.Say(line.Text, playerdata.nickname))];
        if (isLast) robot.Until(() => Words == lines[^1], 30, "her last line");
        // The moment between two lines: the voice is over, but the next line has not begun or,
        // after the last one, the remark has not ended yet.
        robot.Until(() => !gameManager.soundManager.RemarkVoice.IsPlaying, 10, "the end of the line").Wait(0.1);
        Windows.Open<PhoneCallDialog>().DelaysCalls = true;
        robot.Until(() => Home.Remark is null, 1).Wait(2);
        Windows.Find<PhoneCallDialog>()!.Hide();
        // After the first line she goes on with lines[1]. After the last one there is nothing left
        // to say, so not even the card returns and the remark counts as heard.
        if (!isLast) Assert.Equal(lines[1], robot.Until(() => Home.Remark is not null && Words != "", 7, "she").See("remark").GetBelow<Text>().Last().Content);
        else Assert.Null(robot.Wait(7).Find("remark"));
        Assert.Equal(isLast, playerdata.videotiplist.Contains(Times));
    }

    [Fact]
    public void A_player_who_opens_chats_only_to_read_them_hears_her_to_the_end()
    {
        using var robot = Open();
        // A chat of the story that is only read delays no calls, unlike the telephone in the other
        // tests.
        Windows.Open<ChatLogin>().ChatBoxLogin("1400006", ChatType.Story, "", "");
        robot.Until(() => Home.Remark is null, 30, "her end");
        robot.See<ChatBox>(0);
        Assert.Contains(Times, playerdata.videotiplist);
    }

    /// <summary>How the remark ends, and whether her face then shows that there is something to read.</summary>
    public static TheoryData<string, Action<Robot>, bool> Ends => new()
    {
        { "she is heard to the end", robot => robot.Until(() => Home.Remark is null, 20).ClickAt(Robot.Middle(Home.hB3Top)), false },
        { "the player is in another program", robot =>
        {
            // Without the focus she speaks to the end, but what she says counts as unread. The
            // click that follows doesn't take the mark away again.
            robot.Host.Inject(new(InputKind.FocusLost));
            robot.Until(() => Home.Remark is null, 20).ClickAt(Robot.Middle(Home.hB3Top));
        }, true },
        { "the last line is clicked away after a while", robot => robot.Until(() => Home.Remark is null, 20).Wait(60).ClickAt(Robot.Middle(Card)), false },
        { "one line after the other is clicked away", robot => { while (Home.Remark is not null)
            robot.Wait(0.9).ClickAt(Robot.Middle(Card)); }, false },
        { "they are clicked away at once", robot => { robot.Wait(0.9); while (Home.Remark is not null)
            robot.ClickAt(Robot.Middle(Card)).Wait(0.2); }, true },
    };

    [Theory, MemberData(nameof(Ends))]
    public void Her_face_says_what_has_gone_by_unread_also_on_another_evening(string how, Action<Robot> end, bool isUnread)
    {
        using var robot = Open();
        // The pace decides: lines clicked away every 0.9 s count as read, those clicked away every
        // 0.2 s as unread.
        end(robot);
        // The shot is taken while the card is folding; the mark is checked once that is over.
        robot.Wait(0.15).Shot("remark-folds").Wait(0.5);
        Assert.True(isUnread == robot.See("caller").Find("mark")!.Active, how);
        // A new desktop has to show the same mark, so it cannot depend on the old card.
        robot.Open("homego").Wait(3);
        Assert.True(isUnread == robot.See("caller").Find("mark")!.Active, how);
    }

    [Fact]
    public void Her_face_leads_to_what_she_said_last_also_if_she_had_said_it_before()
    {
        using var robot = Desk.Open("110001", state: player => player.isstarttask = true).Wait(6);
        // Each talk is logged with its own number as its only line, so the number found in the
        // words at the end tells which transcript was opened. Times comes first and last, and its
        // later entry must win over Board.
        foreach (var call in new[] { Times, Board, Times }) VideoDialog.Log(Talks.Find(call)!, [call]);
        // A talk by another speaker is the newest entry of all. Her face must pass over it.
        VideoDialog.Log(Talks.Find(Board)! with { Summary = "^logpanel01", Speaker = "Van" }, ["somebody else"]);
        robot.Wait(0.1).Click("caller").Wait(0.6);
        Assert.Contains(Times, robot.Words);
    }

    /// <summary>In the first chapters her face is a drawing, towards the end it is her own.</summary>
    [Theory, InlineData("110001", "Rir"), InlineData("110005", "Vididu")]
    public void Her_face_in_the_dock_is_that_of_her_calls(string chapter, string who)
    {
        using var robot = Desk.Open(chapter, state: player =>
        {
            player.isstarttask = true;
            player.videotiplist = [.. Desk.CallsOf(chapter)];
            player.heard["^logpanel01"] = ["^logpanel02"];
        }).Wait(2);
        // Find fails if the other face is in the dock, and the sprite shows that its picture was
        // really loaded.
        Assert.NotNull(robot.See("caller").Find(who)!.GetBelow<Image>().First().Sprite);
    }

    /// <summary>
    /// Opens the board's desktop with this remark taken out of the heard calls, so she says it
    /// again. Returns while she is speaking and the evidence box is closed, so that nothing covers
    /// the question.
    /// </summary>
    static Robot HearOfTheBoard() => BoardPlayer.OpenDesktop("4001", state: player => player.videotiplist.Remove(Board))
        .Until(() => Home.Remark?.CallId == Board, 10, "she").Wait(1).Until(() => Home.Evidence.VisibleWidth == 0, 10, "the desk").Wait(0.5);

    [Fact]
    public void The_question_that_she_speaks_of_opens_its_board()
    {
        using var robot = HearOfTheBoard();
        robot.Click(Home.goalDialog.goalitemlist["2000001"]).BeginPage();
        Assert.Null(robot.Find<VideoDialog>());
        // Opening the board in the middle of the remark settles it: it counts as heard, nothing is
        // unread, and the hint that would point to the question is not needed.
        Assert.Contains(Board, playerdata.videotiplist);
        Assert.Empty(playerdata.unread);
        Assert.Null(robot.Find("^c0_course16"));
    }

    [Fact]
    public void Her_hint_waits_until_the_question_can_be_seen()
    {
        using var robot = HearOfTheBoard();
        robot.Click("tool6").HearRemark(Board).Wait(2);
        // The open notebook hides the question, so the hint is held back even though she has
        // finished. It comes within two seconds of closing.
        Assert.Equal((true, null), (Home.notebook.isshow, robot.Find("^c0_course16")));
        robot.Click(Home.notebook.Object.Find("btn_close")!).See("^c0_course16", 2);
    }

    [Fact]
    public void Her_hint_waits_until_the_talk_is_over_that_has_cut_her_off()
    {
        using var robot = HearOfTheBoard();
        Windows.Open<PhoneCallDialog>().DelaysCalls = true;
        robot.Until(() => Home.Remark is null, 1).Wait(2);
        // She is silent but was only cut off. The hint belongs to the end of the remark, which
        // comes after the telephone is closed.
        Assert.Null(robot.Find("^c0_course16"));
        Windows.Find<PhoneCallDialog>()!.Hide();
        robot.HearRemark(Board).See("^c0_course16", 2);
    }

    /// <summary>Also the lines of calls, which may be shown as remarks.</summary>
    [Theory, InlineData("en"), InlineData("cn")]
    public void Every_line_finds_room_on_the_card(string language)
    {
        using var robot = Open();
        I18N.instance.setLanguage(language.ToUpperInvariant());
        var words = Card.GetBelow<Text>().Last();
        foreach (var line in Tables.Calls.Values.Where(call => call.type == 0).SelectMany(call => Talks.FromRow(call, "110001").Lines))
        {
            words.Content = I18N.Say(line.Text, "Wren");
            // Lays out the new text at once, since Layout would otherwise still describe the
            // previous one. No game time passes in the loop, so the remark cannot replace the
            // text.
            robot.Stage.Arrange();
            // Three lines are what the card has room for; the text is given as the message to show
            // which line is too long.
            Assert.True(words.Layout.Lines.Count <= 3, words.Content);
        }
    }

    [Fact]
    public void The_menu_halts_her()
    {
        using var robot = Open();
        var first = Words;
        gameManager.saveManager.ShowPausePanel();
        // A minute is much longer than any of her lines, so an unchanged text means that she
        // stands still and doesn't go on behind the menu.
        robot.Wait(60);
        Assert.Equal(first, Words);
        robot.Press(Key.Escape).Until(() => Words != first, 6, "her next line");
    }

    [Theory]
    [InlineData("tool6", 1920), InlineData("tool9", 1920), InlineData("tool2", 2560)]
    public void She_gives_way_to_what_is_opened(string tool, int width)
    {
        using var robot = Open(width: width);
        robot.Click(tool).Wait(1.5).Shot($"remark-{tool}-{width}");
        // The notebook is not one of the windows, so its own sheet is measured. For the other
        // tools it is the background of the front window.
        var used = tool == "tool6" ? Home.notebook.Object.Find("img_drag")! : Windows.Front!.bk;
        Assert.False(Card.ScreenRect.IntersectsWith(used.ScreenRect), $"{Card.ScreenRect} covers {used.ScreenRect}");
    }

    /// <summary>With the evidence box open the player is still reading the page, and has to reach the buttons.</summary>
    [Theory]
    [InlineData(1920, 1080), InlineData(1440, 1080), InlineData(2560, 1080)]
    public void Beside_the_open_box_she_lies_on_no_page_and_on_no_button(int width, int height)
    {
        using var robot = Open(width, height: height);
        Home.notebook.ShowSubmit();
        robot.Click("tool2").Wait(1).Click("tool6").Wait(1.5).Shot($"remark-box-{width}");
        // The window of tool2 and the button in the box are both in use here, so the card has to
        // find a place that avoids the two at every width.
        foreach (var used in new[] { Windows.Front!.bk, robot.See("btn_submit") })
            Assert.False(Card.ScreenRect.IntersectsWith(used.ScreenRect), $"{Card.ScreenRect} covers {used} at {used.ScreenRect}");
    }
}
