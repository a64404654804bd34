/*
 * Plays chapter 110004 through the game's own screen, in small steps that each take the same
 * Detective and build on the clues and windows left by the step before. The steps are grouped into
 * arrays, which Night joins for the full run and which the other tests cut, reorder or interrupt
 * with a restart. Steps that ask IsResuming, playerdata or the screen can be entered again
 * halfway, and pass over what is already done. One test plays nothing: it searches the texts of
 * the whole story for a single line.
 */
using Data;
using System.Text.RegularExpressions;
using Engine;

namespace Game.Tests;

/// <summary>The case in which the player does harm, and finds out: from its title card to the restarted screen.</summary>
public sealed class PublicCalmTests
{
    /// <summary>
    /// Helen is the number given to Ring. Daniel is the key of a telephone, with which LureDaniel
    /// both breaks in and reads the machine's own questions.
    /// </summary>
    const string Helen = "3700005", Daniel = "3300005";

    // --- the first evening -------------------------------------------------------------------------------------

    static void ReadTask(Detective me)
    {
        // After a restart the title card may be gone already, so it is clicked only if its link is
        // still found. A first run goes straight to it.
        if (!me.IsResuming || me.Robot.Find("^redline_no") is not null)
            me.Look("question").Click("^redline_no").Wait(1.5).SkipTitleCard();
        me.ReadTask("1500060", "10332");
    }

    static void ReadHerArticle(Detective me)
    {
        // The clue taken here, 10336, is the one that VisitPublicCalm searches with, so this step
        // has to come before that one.
        me.Search("10332", "20281");
        me.Take("10336");
    }

    static void OpenHerLockedPage(Detective me)
    {
        me.Search("10332", "20280");
        me.Take("10334");
        // On resuming, the page may be unlocked already. Without a login button only the clue
        // behind it is left to take.
        if (!me.IsResuming || me.Robot.Find("btn_login") is not null)
        {
            me.Robot.Click("btn_login").Wait(1.5);
            // The name is filled in by dragging the note 10334, so that clue has to be taken
            // before the login.
            me.DragNote("10334", me.Robot.See("userName"));
            me.Robot.Wait(0.2);
            // Each figure is a key of its own, clicked in order: "09090241" becomes key0, key9,
            // key0, key9 and so on.
            foreach (var figure in "09090241") me.Robot.Click("key" + figure);
            me.Look("keypad").Click("loginBtn").Wait(5);
        }
        me.Take("10335");
    }

    static void VisitPublicCalm(Detective me)
    {
        me.Search("10336", "20283");
        me.Take("10331");
    }

    /// <summary>Pages of the next week can't be found yet, not even by their exact words.</summary>
    static void FindNothingOfNextWeek(Detective me)
    {
        // Later steps find 20282, 20284 and 20285 by searching, so this check only holds before
        // the week has passed. The query is each page's own method text, which rules out a badly
        // chosen word as the reason for an empty result.
        foreach (var page in new[] { "20282", "20284", "20285", "20286" })
            Assert.Empty(gameManager.dataManager.GetSearchResults("110004", I18N.Say(Tables.Pages[page].method)));
    }

    static void EnterTheMachine(Detective me)
    {
        me.Robot.Until(() => playerdata.videotiplist.Contains("3700061"), 90, "who speaks of it");
        // Each round clicks the entry button and hears out the calls, until the dialog is open. A
        // game that is already over ends the loop too, as there is nothing left to enter.
        while (Windows.Find<YulunDialog>() is null && !playerdata.isYulunGameOver)
        {
            me.Robot.Click(me.Robot.FindEntryButton());
            me.HearCalls(5);
        }
        me.Robot.PlayTutorial(OpinionPlayer.CalmingBox, "calm");
        // The pattern also matches null, so a dialog that has closed counts as stopped, just like
        // one that is open with no game running.
        me.Robot.Until(() => Windows.Find<YulunDialog>() is not { gameRunning: true }, 20).Wait(0.5);
    }

    internal static void CalmTheNineCities(Detective me)
    {
        EnterTheMachine(me);
        // Won already if the player has left in the last turn.
        if (!playerdata.isYulunGameOver) me.Robot.PlayToEnd(OpinionPlayer.CalmingBox);
        me.HearCalls(12);
        // The machine has to end in this call. Heard is read from its end, so a further call after
        // it would fail here.
        Assert.Equal("3700060", me.Heard[^1]);
    }

    // --- a week later ------------------------------------------------------------------------------------------

    static void ReadJohnsLetter(Detective me)
    {
        me.Robot.Click("tool8").Wait(0.8);
        me.ReadLetter("1500061", "10341");
        // The next letter arrives some time after this one is read. Waiting for it here lets
        // ReadTheOthers open it at once.
        me.Robot.Until(() => playerdata.Mailbox(HomeScene.OwnMailbox)!.ContainsKey("1500062"), 12, "the newspaper's letter");
    }

    internal static void ReadTheOthers(Detective me)
    {
        me.Robot.Click("tool8").Wait(0.8);
        me.ReadLetter("1500062");
        // The same pattern as in ReadJohnsLetter: 1500064 can only be read once it is in the
        // mailbox, which is awaited after 1500062 has been read.
        me.Robot.Until(() => playerdata.Mailbox(HomeScene.OwnMailbox)!.ContainsKey("1500064"), 12, "the silly letter");
        me.ReadLetter("1500064", "10345");
    }

    internal static void DigInTheLamp(Detective me)
    {
        // An unbroken run expects the contest to be open already. After a restart it may be
        // closed, and a click on the lamp brings it back.
        if (me.IsResuming && Contest.Find<Digging>() is null)
        {
            me.Robot.Click("tinylamp");
            me.HearCalls();
        }
        me.Robot.SolveMinefield().Until(() => Contest.Find<Digging>() is null, 12);
        me.HearCalls(8);
        Assert.Equal("3700058", me.Heard[^1]);
        // The letters may still be open from ReadTheOthers, but not after a restart, so they are
        // closed only if they are there.
        if (Home.browserMail is not null) me.CloseLetters();
    }

    static void ReadGrumbly(Detective me)
    {
        me.Search("10341", "20282");
        me.Take("10340");
    }

    static void MeetNinePM(Detective me)
    {
        me.Search("10340", "20284");
        me.Take("10074");
        // No step here takes these two clues by hand, so they have to be owned by themselves once
        // 10074 is taken.
        Assert.True(Clue.IsOwned("10371"));
        Assert.True(Clue.IsOwned("10369"));
    }

    /// <summary>Reads Lisa's letter, just after Helen has said what she thinks of Vididu.</summary>
    static void ReadLisasLetter(Detective me)
    {
        me.Robot.Click("tool8").Wait(0.8);
        me.ReadLetter("1500063", "10342", "10343");
        me.CloseLetters();
    }

    static void ReadOren(Detective me)
    {
        me.Search("10342", "20285");
        me.Take("10344", "10349");
    }

    internal static void LureDaniel(Detective me)
    {
        me.EnterTelephone(Daniel, "c4_lure_award");
        me.Robot.Click("app-Messages").Wait(4.5).Click("entry0").Wait(0.4);
        me.Take("10346");
        me.Robot.Click("back").Wait(0.3).Click("back").Wait(0.3).Click("app-Diary").Wait(5.5);
        // Right is the index into Answers, so the clicks follow the machine's file if its answers
        // are reordered. The questions of all apps are answered in one row, so the diary has to
        // ask them in the order of the file.
        foreach (var question in WindowFile.Read<Machine>(Resources.Root, Daniel).Apps.SelectMany(app => app.Questions))
            me.Robot.Click(question.Answers[question.Right]).Click("btnNext");
        me.Robot.Wait(1);
        me.Take("10347");
        me.Robot.Click("quitBtn").Wait(1);
    }

    static void SolveTheMoney(Detective me) => me.Solve("4007");
    static void SolveTheSource(Detective me) => me.Solve("4008");

    static void RingHelen(Detective me)
    {
        me.Ring(Helen, "^phonelines_3800101_title", "^phonelines_3800109_title");
        NoteWhatSheSays(me);
    }

    /// <summary>With the easy answers Helen has nothing to say, so she has to be called again.</summary>
    static void RingHelenTwice(Detective me)
    {
        // The first call takes no clue. The second opens with the same question but goes on with
        // 3800104 instead of 3800106, and only then is there something to note.
        me.Ring(Helen, "^phonelines_3800102_title", "^phonelines_3800106_title");
        me.HangUp();
        me.Robot.Click(me.Robot.See("readgame", 20)).Wait(1);
        me.Ring(Helen, "^phonelines_3800102_title", "^phonelines_3800104_title", "^phonelines_3800110_title");
        NoteWhatSheSays(me);
    }

    /// <summary>
    /// Takes the clue while the line is still open, and hangs up afterwards. Both ways of ringing
    /// Helen end here.
    /// </summary>
    static void NoteWhatSheSays(Detective me)
    {
        me.Take("10348");
        me.HangUp();
    }

    // --- the end -----------------------------------------------------------------------------------------------

    static void HandIn(Detective me)
    {
        // After a restart the result may be on screen already, and then there is nothing to hand
        // in or confirm.
        if (!me.IsResuming || me.Robot.Find<MissionResult>() is null)
            me.Robot.Click(me.Robot.See("btn_handin", 8)).Wait(0.5).Click(me.Robot.See<DeleteWindow>().okButton);
        me.Robot.See("^result_go");
        me.Robot.Wait(4);
        me.Look("false-result").Click("^result_go").Wait(1);
        me.Look("van");
    }

    /// <summary>The letter that opens the back door comes when the case is handed in.</summary>
    internal static void ReadTheLastLetter(Detective me)
    {
        // Three states are possible: not handed in, handed in with the button waiting, and past
        // the button. The first does everything, the second only clicks btn_check, and the third
        // goes on to the clue.
        if (Chapter.Current.EndsTooSoon)
        {
            if (me.Robot.Find("btn_check") is null) HandIn(me);
            me.Robot.Click("btn_check").Wait(4);
        }
        me.Take("10453");
        me.Robot.See("^missionresult13", 30);
        me.Look("code").Press(Key.Space).See<HoutaiPanel>();
        me.Robot.Wait(8);
    }

    static void EnterTheBackDoor(Detective me)
    {
        // ReadTheLastLetter leaves the panel open, so the door needs a click only when a restart
        // has closed it.
        if (me.IsResuming && me.Robot.Find<HoutaiPanel>() is null) me.Robot.Click("backDoorBtn").Wait(8);
    }

    static void PutTheirVoicesTogether(Detective me)
    {
        EnterTheBackDoor(me);
        me.Robot.Click("^houtai03").Wait(0.4);
        // Each tape has its own flag in playerdata, so a visit after a restart plays only the
        // voices that are still missing.
        if (!playerdata.ishasciovoice) BackstageTests.Play(me.Robot.Click("tape_cio").Wait(5.5), 1, 2, 3, 4);
        if (!playerdata.ishastomblancovoice) BackstageTests.Play(me.Robot.Click("tape_tom").Wait(5.5), 1, 2, 3);
        me.Robot.Click("btn_back").Wait(0.4);
    }

    static void ReadAllReports(Detective me)
    {
        PutTheirVoicesTogether(me);
        var robot = me.Robot;
        robot.Click("^houtai04").Wait(0.4);
        if (!playerdata.isvoiceopen) BackstageTests.Answer(robot, "tom");
        ReadFolder(1, null, 1, 2, 3, 4);
        ReadFolder(2, playerdata.isopenfolder2 ? null : () => BackstageTests.Answer(robot, "cio"), 5, 6, 7, 8);
        ReadFolder(3, playerdata.isopenfolder3 ? null : () => BackstageTests.Say(robot, "rir"), 9, 10, 13);
        ReadFolder(4, playerdata.isopenfolder4 ? null : () => BackstageTests.Say(robot, "Wren"), 11, 12, 14);

        // With an unlock the first click on the folder brings up the question, and a second click
        // opens it once answered. Folder 2, when still locked, is clicked, answered as "cio",
        // clicked again, read from report 5 to 8, and left. Without an unlock a single click opens
        // it.
        void ReadFolder(int folder, Action? unlock, params int[] reports)
        {
            robot.Click("folder" + folder).Wait(0.4);
            unlock?.Invoke();
            if (unlock is not null) robot.Click("folder" + folder).Wait(0.4);
            foreach (var report in reports) robot.Click("report" + report).Wait(0.5).Click("btn_closereport").Wait(0.5);
            // Folder 4 is the last to be read, so there is no other folder to go back for.
            if (folder < 4) robot.Click("btn_back").Wait(0.4);
        }
    }

    internal static void HearWhoMinds(Detective me)
    {
        me.HearCalls(5);
        Assert.Equal("3700062", me.Heard[^1]);
        me.Robot.See<SystemCloseDialog>();
    }

    internal static void ComeToAnEnd(Detective me)
    {
        // The count fits the full path, so a step that is left out, or a clue added to the
        // chapter, shows up here.
        Assert.Equal(19, Clue.OwnedCount);
        ResultTests.ReadTheAnswer(me.Robot);
        ResultTests.GoOnToTheEnd(me.Robot, watch: me.Robot.WatchesFilms);
    }

    /// <summary>
    /// CalmTheNineCities has to stay last, because Left_at_awkward_moments cuts it off by position
    /// and plays its parts by hand.
    /// </summary>
    static readonly Action<Detective>[] evening = [ReadTask, ReadHerArticle, OpenHerLockedPage, VisitPublicCalm, FindNothingOfNextWeek, CalmTheNineCities];
    /// <summary>
    /// DigInTheLamp has to stay last, because Left_at_awkward_moments splits the array there to
    /// leave in the middle of the digging.
    /// </summary>
    static readonly Action<Detective>[] letters = [ReadJohnsLetter, ReadTheOthers, DigInTheLamp];
    static readonly Action<Detective>[] money = [ReadGrumbly, MeetNinePM, LureDaniel, SolveTheMoney];
    /// <summary>
    /// RingHelen has to stay first, because Played_without_reading_the_letter drops it with
    /// source[1..] and rings her twice instead.
    /// </summary>
    static readonly Action<Detective>[] source = [RingHelen, ReadLisasLetter, ReadOren, SolveTheSource];
    static readonly Action<Detective>[] backstage = [ReadTheLastLetter, ReadAllReports, HearWhoMinds];

    /// <summary>
    /// Static fields are initialised in the order of the text, so this has to stay below the five
    /// arrays. Above them it would spread null and throw.
    /// </summary>
    internal static readonly Action<Detective>[] Night = [.. evening, .. letters, .. money, .. source, .. backstage, ComeToAnEnd];

    [Theory]
    [InlineData("en")]
    [InlineData("cn")]
    public void Played_through(string language)
    {
        using var me = new Detective(language, "110004", "calm");
        me.Play(Night);
    }

    /// <summary>A player who doesn't read the letter never learns what is behind the lamp.</summary>
    [Fact]
    public void Played_without_reading_the_letter()
    {
        using var me = new Detective("cn", "110004", "calm-skipped", 1440, 1080);
        // No backstage step is played here, only HandIn, so the letter is passed over with
        // btn_skip and the case ends early.
        me.Play(evening, letters, money, [RingHelenTwice], source[1..], [HandIn]);
        me.Robot.Click("btn_skip").Wait(1.5).Click("^result_leave");
        ResultTests.GoOnToTheEnd(me.Robot, watch: false);
    }

    /// <summary>What was left in the middle begins again, and nothing else is lost.</summary>
    [Fact]
    public void Left_at_awkward_moments()
    {
        using var me = new Detective("en", "110004", "calm-left") { QuitsDuring = { "3711111", "3700057", "3700163" } };
        me.Play(evening[..^1]);
        EnterTheMachine(me);
        me.Robot.PlayToEnd(OpinionPlayer.CalmingBox);
        // Leaves between the last turn and the call that follows it. The call must still have been
        // heard last after the restart.
        me.Restart();
        Assert.Equal("3700060", me.Heard[^1]);

        me.Play(letters[..^1]);
        me.Robot.SolveMinefield(left: 5);
        me.Restart();
        // DigInTheLamp clicks the lamp only when IsResuming is set, so the half-finished contest
        // is opened by hand before that step is played.
        me.Robot.Click("tinylamp");
        me.HearCalls();
        me.Play(letters[^1..], money);
        me.Restart();
        me.Play(source, backstage);
        me.Restart();
        // HearWhoMinds has heard this call before the restart, which must not bring it a second
        // time.
        Assert.Single(me.Heard, call => call == "3700062");
        ComeToAnEnd(me);
    }

    /// <summary>
    /// The last line of every call is one that the false caller can't say. Outside
    /// this chapter only Vididu's own letter has it, and Oren with his book.
    /// </summary>
    [Fact]
    public void Nobody_else_says_the_last_line()
    {
        var story = ContentFixture.Whole();
        // The lines' Text is compared with keys of the text table below. This set holds the keys
        // spoken in the calls of other chapters.
        var elsewhere = story.All<Talk>().Where(talk => talk.Content.Bank != "110004").SelectMany(talk => talk.Content.AllLines()).Select(line => line.Text).ToHashSet();
        // Each row of the table is a key, a tab and its texts, so a match in either language
        // yields the key. The pattern 11000[0-35] means the digits 0 to 3 or 5, and so leaves out
        // places in 110004, which must stay in the result.
        var says = story.Texts.ToTable().Split('\n').Where(line => line.Contains("leave a light on", StringComparison.OrdinalIgnoreCase) || line.Contains("留盏灯"))
            .Select(line => line.Split('\t')[0]).Where(key => !elsewhere.Contains(key) && !Regex.IsMatch(story.Texts[key]!.Node.Location, "11000[0-35]|boards.40(09|10)|texts.duel"));
        // The expected keys have to be listed in ordinal order, as the found ones are sorted that
        // way. A new text with the line fails the test until it is listed or excluded.
        Assert.Equal(["^clues_10344_message", "^mails_1500083_info0", "^mails_1500083_info2", "^posts_1600150_content1", "^prologue_lamps"], says.Order(StringComparer.Ordinal));
    }
}
