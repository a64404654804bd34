/*
 * Plays chapter 110002 through the game's own screen, as a row of steps on one Detective, each
 * relying on clues that earlier steps took. Night holds the usual order, which one test leaves at
 * awkward moments and another rearranges. Two steps have an inner part of their own,
 * EnterElsiesTelephone and StealTheLetters, so that a restart can fall in the middle of them.
 * AskToHandIn compares the calls heard with Calls, and HandIn the clues owned with those of the
 * chapter.
 */
namespace Game.Tests;

/// <summary>The case of the laundry room, from its title card to its result, with all its clues.</summary>
public sealed class QuietRoomTests
{
    /// <summary>
    /// Gives the clue's message in the current language, so that StealTheLetters can click the
    /// phrase as it stands on the screen.
    /// </summary>
    static string Text(string clue) => I18N.instance.getValue(Clue.Row(clue)!.message);

    static void ReadTask(Detective me) => me.ReadTask("1500020", "10095", "10097");

    static void LookIntoTheGlass(Detective me)
    {
        me.Robot.Analyse("10097", 0.45f, 0.62f);
        me.Look("closer").Wait(0.7);
        me.Take("10098");
    }

    static void ReadForum(Detective me)
    {
        me.Search("10095", "20150");
        me.Robot.Click("tab3").Wait(0.3);
        me.FollowLink("threada");
        me.Look("threada");
        me.Take("10100");
        // Thread b is reached from the list, so thread a has to be left first.
        me.FollowLink("btnBak");
        me.FollowLink("threadb");
        me.Look("threadb");
        me.Take("10099", "10106");
    }

    /// <summary>Optional: nothing requires this clue.</summary>
    static void AskTheTattooist(Detective me)
    {
        me.Search("10095", "20150");
        me.Robot.Click("tab2").Wait(0.3);
        me.Take("10096");
        me.Search("10096", "20156");
        me.Take("10104");
    }

    static void FindPartner(Detective me)
    {
        me.Search("10100", "20151");
        me.Take("10094");
        me.Search("10100", "20152");
        me.Take("10101");
    }

    static void FindClassmate(Detective me)
    {
        me.Search("10101", "20153");
        me.DragNote("10101", me.Robot.See("searchBox"));
        me.Take("10102", "10103");
        me.Search("10102", "20154");
        me.Take("10105");
    }

    static void ReadMasonsLetters(Detective me)
    {
        me.CrackPassword("10101", "10107");
        // The mailbox needs two clues: 10106 from the forum's second thread, and 10107 from the
        // password cracked just before.
        me.ReadLettersOf("10106", "10107");
        me.ReadLetter("1500022", "10109");
        me.ReadLetter("1500021", "10108");
        me.CloseLetters();
        me.HearCalls();
    }

    /// <summary>Opens Elsie's telephone at her unsent message.</summary>
    static void EnterElsiesTelephone(Detective me)
    {
        me.EnterTelephone("3300001", "c2_lure_choir");
        me.Robot.Click("app-Messages").Click(me.Robot.See("entry1")).Wait(0.4);
    }

    internal static void OpenElsiesTelephone(Detective me)
    {
        EnterElsiesTelephone(me);
        me.Take("10112");
        var robot = me.Robot;
        robot.Click("back").Wait(0.3).Click("back").Wait(0.3).Click("app-Diary");
        // The diary takes a while to open, so its keys are awaited before the code is typed: key0,
        // key4, key1, key9.
        robot.See("key0", 10);
        robot.Wait(0.5);
        foreach (var key in "0419") robot.Click("key" + key);
        robot.Click("btnSubmit").Wait(0.5);
        me.Take("10113");
        robot.Click("quitBtn").Wait(1);
        me.HearCalls();
    }

    static void SolveTheRoom(Detective me) => me.Solve("4003");
    static void SolveTheRoad(Detective me) => me.Solve("4005");

    static void FollowHim(Detective me)
    {
        me.Track("10111", crowds: 2);
        // The map may have closed by itself after the tracking, so it is closed only if it is
        // still there.
        if (Windows.Find<ZhuizongDialog>() is { } map) me.Robot.Click(map.Object.Find("btn_close")!).Wait(1);
        me.HearCalls();
    }

    internal static void EmptyTheVault(Detective me)
    {
        StealTheLetters(me);
        me.HearCalls();
        // The last clue arrives when the download ends, after the server has been left. Calls are
        // heard on both sides of that wait.
        me.Robot.Until(() => Clue.IsOwned("10116"), 20);
        me.HearCalls();
    }

    /// <summary>Breaks into the server, and downloads all letters.</summary>
    static void StealTheLetters(Detective me)
    {
        var robot = me.Robot;
        me.EnterServer("3300002");
        // Each file is paired with a clue that shows it has been deleted. If 10114 is owned and
        // 10115 isn't, only file4200005 is deleted before the download.
        foreach (var (evening, clue) in new[] { ("4200004", "10114"), ("4200005", "10115") })
        {
            if (Clue.IsOwned(clue)) continue;       // the file was deleted before the game was left
            robot.Click("file" + evening).Wait(0.4).Click("btn_delete").Wait(2.5);
        }
        robot.Click("file4200007").Wait(0.4).ClickPhrase(Text("10116")).Wait(0.5).Click("btn_add").Wait(1).Click("quitBtn").Wait(1);
    }

    internal static void HandIn(Detective me)
    {
        AskToHandIn(me);
        me.HearCalls();
        me.Robot.See<MissionResult>();
        me.Robot.See("^result_go");
        me.Robot.Wait(4);
        // Compares the sorted numbers instead of a count, so a missing clue, a foreign one or a
        // duplicate fails.
        Assert.Equal(gameManager.dataManager.GetAllItems("110002").Select(clue => clue.ID.ToString()).Order(), playerdata.itemlist.Order());
        Assert.Equal(4, playerdata.cioAnwser.Count);
    }

    /// <summary>
    /// Ends as soon as the film opens, before the last call is over, so that
    /// Left_at_awkward_moments can leave during it. HandIn goes on from there to the result.
    /// </summary>
    static void AskToHandIn(Detective me)
    {
        // There is no Distinct here, so a call completed twice because of a restart fails. Empty
        // entries are left out.
        Assert.Equal(me.WithoutOutdated(Calls), me.Heard.Where(call => call != "").Order());      // each call once, and complete
        me.Robot.See("btn_handin", 8);
        me.Look("case-complete").Click("btn_handin").Wait(0.5).Click(me.Robot.See<DeleteWindow>().okButton).See<VideoDialog>();
    }

    /// <summary>
    /// Left_at_awkward_moments cuts this by position: [..4] ends with AskTheTattooist, and [4..7]
    /// runs from FindPartner to ReadMasonsLetters. HandIn has to stay last, as PassingTests leaves
    /// out the last step.
    /// </summary>
    internal static readonly Action<Detective>[] Night =
    [
        ReadTask, LookIntoTheGlass, ReadForum, AskTheTattooist, FindPartner, FindClassmate, ReadMasonsLetters, OpenElsiesTelephone, SolveTheRoom, FollowHim, EmptyTheVault, SolveTheRoad, HandIn,
    ];

    /// <summary>All calls before the last one.</summary>
    static readonly string[] Calls = ["3700016", "3700020", "3700036", "3700039", "3700043", "3700048", "3700049", "3700050", "3700121", "3700122", "3700123", "3700124", "3700125"];

    [Theory]
    [InlineData("en")]
    [InlineData("cn")]
    public void Played_through(string language)
    {
        using var me = new Detective(language, "110002", "quiet");
        me.Play(Night);
        me.Robot.Click("^result_go").Wait(2).Click("^save_next").See<Event3Video>();
    }

    /// <summary>What was left in the middle begins again, and nothing else is lost.</summary>
    [Fact]
    public void Left_at_awkward_moments()
    {
        using var me = new Detective("cn", "110002", "quiet-left") { QuitsDuring = { "3700016", "3700036", "3700039" } };
        me.Play(Night[..4]);
        // Opens the page without taking its clue, so FindPartner then searches for a page that has
        // been visited before.
        me.Search("10100", "20151");
        me.Play(Night[4..7]);

        EnterElsiesTelephone(me);
        me.Take("10112");
        me.Restart();
        OpenElsiesTelephone(me);

        me.Robot.OpenBoard("4003").Solve("4003", pages: 2);
        me.Restart();
        // The restart closes the board, so it is opened again and goes on after its two solved
        // pages.
        me.Robot.OpenBoard("4003").Solve("4003", from: 2);
        me.Restart();      // before the next call
        me.HearCalls(8);
        // Nothing takes this clue by hand, so it has to come even though the game was left before
        // the call.
        Assert.True(Clue.IsOwned("10118"));

        me.Robot.Click("tool13").Wait(12);
        me.Restart();
        FollowHim(me);
        // Used instead of EmptyTheVault, which would wait for the download and leave nothing to
        // interrupt.
        StealTheLetters(me);
        me.Restart();      // the letters are still being downloaded
        me.Robot.Until(() => Clue.IsOwned("10116"), 20);
        me.HearCalls(8);

        SolveTheRoad(me);
        AskToHandIn(me);
        me.Robot.Wait(5);
        me.Restart();      // the last call comes again
        me.Robot.See<MissionResult>();
        me.Restart();      // only the result is left
        me.Robot.See<MissionResult>();
    }

    /// <summary>The thief is found before the neighbours, and the picture is searched last.</summary>
    [Fact]
    public void Played_the_other_way_round()
    {
        using var me = new Detective("en", "110002", "quiet-odd");
        // The glass may be searched late, but still comes before the room is solved, and HandIn
        // stays at the end because it checks for every clue and call.
        me.Play([ReadTask, ReadForum, AskTheTattooist, FindPartner, FindClassmate, ReadMasonsLetters, FollowHim, EmptyTheVault, OpenElsiesTelephone, SolveTheRoad, LookIntoTheGlass, SolveTheRoom, HandIn]);
    }
}
