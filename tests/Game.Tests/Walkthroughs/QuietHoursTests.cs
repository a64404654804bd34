/*
 * Plays chapter 110003 through the game's own screen, as a row of steps on one Detective, where
 * later steps use the clues that earlier ones took. Night holds the usual order, and the other two
 * tests rearrange it or restart in the middle of calls, boards and a break-in. HiddenName holds
 * the victim's name from the start until LearnHisName empties it. ComeToAnEnd checks the clues and
 * calls, so it belongs after everything else but HandIn.
 */
namespace Game.Tests;

/// <summary>The case of the silent porter, from its title card to its result, with all its clues.</summary>
public sealed class QuietHoursTests
{
    const string Odile = "3700001", John = "3700002", Log = "3300003", Victim = "Mason";

    static void ReadTask(Detective me) => me.ReadTask("1500040", "10210", "10211");

    static void ReadHotel(Detective me)
    {
        me.Search("10211", "20220");
        me.Take("10209", "10240", "10220", "10227");
    }

    static void ReadGuests(Detective me)
    {
        me.Search("10211", "20221");
        me.Take("10235");
        me.Search("10235", "20226");
    }

    static void FindPorter(Detective me)
    {
        me.Search("10210", "20222");
        // The page has a search field of its own, and it is filled by dragging the note.
        me.DragNote("10210", me.Robot.See("searchInput"));
        me.Robot.Click("searchBtn").Wait(0.5);
        me.Look("patient");
        me.Take("10212");
        // Both calls are still to be made at this point. Once the hotel and the porter have been
        // rung, the mark has to be gone, as Played_the_other_way_round checks.
        Assert.True(IsMarked(me));
        me.Take("10228");
    }

    /// <summary>True if the telephone in the dock is marked, as there is a person to call.</summary>
    static bool IsMarked(Detective me) => me.Robot.Wait(1).See("tool15").Find("mark")!.Active;

    /// <summary>The boards' questions name no person.</summary>
    static void PeekAtBoards(Detective me)
    {
        foreach (var board in new[] { "4004", "4006" })
        {
            // The board's own file names its goal, which is the key of its row in the dialog. The
            // boards are only opened and left, not solved.
            me.Robot.Click(Home.goalDialog.goalitemlist[BoardPlayer.Read(board).Goal]).Wait(4);
            me.Look("peek" + board).Click("btn_exit").Wait(2);
        }
    }

    static void RingHotel(Detective me)
    {
        me.Ring(Odile, "^phonelines_3800003_content", "^phonelines_3800006_content");
        // The clue has to be taken before hanging up, while the call is on screen.
        me.Take("10214");
        me.HangUp();
    }

    static void RingPorter(Detective me)
    {
        me.Ring(John, "^phonelines_3800021_content");
        me.Take("10236");
        me.HangUp();
    }

    static void LearnHisName(Detective me)
    {
        // From here on the name need not stay hidden, so it is cleared before the page is opened,
        // not after.
        me.HiddenName = "";
        me.Search("10211", "20223");
        me.Take("10215");
    }

    static void ReadHisPage(Detective me)
    {
        me.Search("10215", "20224");
        me.Take("10217", "10213", "10229");
    }

    /// <summary>Optional: nothing requires these clues.</summary>
    static void AskHisClass(Detective me)
    {
        me.Search("10215", "20225");
        me.DragNote("10215", me.Robot.See("searchBox"));
        me.Take("10221");
    }

    static void OpenHisLetters(Detective me)
    {
        // The last arguments of this call and the next, 10216 and 10218, are the pair that opens
        // his mailbox, here and again in OpenHisLastLetter.
        me.AskRegister("10215", "10217", "10216");
        me.CrackPassword("10215", "10218");
        me.ReadLettersOf("10216", "10218");
        me.ReadLetter("1500047");
        me.ReadLetter("1500046", "10231");
        me.CloseLetters();
    }

    static void SolveTheParcels(Detective me) => me.Solve("4004");
    static void SolveTheMinutes(Detective me) => me.Solve("4006");

    static void OpenHisLastLetter(Detective me)
    {
        me.ReadLettersOf("10216", "10218");
        // No step takes 10225 by hand, and in every run the board 4004 is solved before this.
        TryLock(me, "10225");
        me.Take("10226");
        me.CloseLetters();
    }

    /// <summary>
    /// Tries a clue as the key of the locked letter, in a mailbox that is already open. The clue
    /// 10225 goes through the icon in its note, and another clue is dragged into the field while
    /// calls are heard.
    /// </summary>
    static void TryLock(Detective me, string clue)
    {
        me.Robot.Click("^mails_1500045_title").Wait(0.5);
        // After a restart the lock may be open already, and then there is nothing to try.
        if (me.IsResuming && me.Robot.Find("mail_code") is null) return;
        if (clue == "10225")
        {
            // The note's own icon opens the right tool.
            me.Robot.ShowNote(clue);
            me.Robot.Click(Home.Evidence.noteitemlist[clue].Object.Find("foot")!.Walk().First(o => o.Name == "note-tool10")).Wait(0.5).Click(Home.Evidence.Object.Find("btn_close")!).Wait(0.7);
        }
        else me.Robot.DragNote(clue, me.Robot.See("mail_code").GetBelow<DragInputField>().First().Object, () => me.HearCalls());
        // The lock may have opened without the button, so it is confirmed only if it is still
        // there.
        if (me.Robot.Find("mail_code") is { } door) me.Robot.Click(door.Find("btn_sure")!).Wait(1);
    }

    static void EnterHouseControl(Detective me)
    {
        me.EnterServer(Log);
        me.Robot.Click("file4200050").Wait(0.4).Click("file4200051").Wait(0.5);
        me.Look("log");
    }

    internal static void StealTheLog(Detective me)
    {
        EnterHouseControl(me);
        me.Take("10233", "10234");
        // The phrase is read from the clue's row in the current language, so the same click works
        // in both runs of Played_through.
        me.Robot.ClickPhrase(I18N.instance.getValue(Clue.Row("10243")!.message)).Wait(0.5).Click("btn_add").Wait(1).Click("quitBtn").Wait(1);
        // The clue comes some time after the server has been left, so it is awaited rather than
        // taken.
        me.Robot.Until(() => Clue.IsOwned("10243"), 90).Wait(1);
    }

    internal static void HearTheLamp(Detective me)
    {
        me.Robot.Until(() => playerdata.Mailbox(HomeScene.OwnMailbox)!.ContainsKey("1500048"), 10, "what the lamp said").Click("tool8").Wait(0.8);
        me.ReadLetter("1500048", "10219");
        me.ReadLetter("1500049");
        me.CloseLetters();
    }

    static void ComeToAnEnd(Detective me)
    {
        // The number comes from the chapter's own data, so a clue added there has to be found by
        // the steps as well, even an optional one.
        Assert.Equal(gameManager.dataManager.GetAllItems("110003").Count, Clue.OwnedCount);
        // Distinct allows for calls that were broken off and heard again after a restart. What
        // counts is that none is missing and none is unexpected.
        Assert.Equal(me.WithoutOutdated(Calls), me.Heard.Distinct().Order());
        me.Robot.See("btn_handin", 8);
    }

    /// <summary>Hands in the case, and plays the attack that follows, see <see cref="AttackTests"/>.</summary>
    internal static void HandIn(Detective me)
    {
        var attack = new AttackTests();
        var isBack = playerdata.opened.Contains("Dialog/Hacker/startpc");        // a solved mast isn't solved again
        // After a restart the attack may be running already, and then the case isn't handed in
        // again.
        if (Contest.Find<Attack>() is null)
            me.Robot.Click("btn_handin").Wait(0.5).Click(me.Robot.See<DeleteWindow>().okButton).Until(() => Contest.Find<Attack>() is not null);
        foreach (var stage in isBack ? attack.ComeBack(me.Robot) : attack.Play(me.Robot, pauses: true)) me.Look(stage);
        me.Robot.See<MissionResult>();
        me.Robot.See("^result_go");
        me.Look("result").Wait(4);
        Assert.Null(me.Robot.Find("? ? ?"));
    }

    /// <summary>
    /// Listed in ascending order, like the sorted calls that ComeToAnEnd compares them with.
    /// </summary>
    static readonly string[] Calls = ["3700021", "3700035", "3700053", "3700141", "3700142", "3700143", "3700144"];

    /// <summary>
    /// Left_at_awkward_moments cuts this by position: [..4] ends with FindPorter, and [6..11] runs
    /// from RingPorter to OpenHisLetters. A step added or moved before those points shifts the
    /// cuts.
    /// </summary>
    internal static readonly Action<Detective>[] Night =
    [
        ReadTask, ReadHotel, ReadGuests, FindPorter, PeekAtBoards, RingHotel, RingPorter, LearnHisName, ReadHisPage, AskHisClass, OpenHisLetters,
        SolveTheParcels, OpenHisLastLetter, StealTheLog, HearTheLamp, SolveTheMinutes, ComeToAnEnd, HandIn,
    ];

    [Theory]
    [InlineData("en")]
    [InlineData("cn")]
    public void Played_through(string language)
    {
        using var me = new Detective(language, "110003", "hours") { HiddenName = Victim };
        me.Play(Night);
        me.Robot.Click("^result_go").Wait(2).Click("^save_next").See("^redline_ask");
    }

    /// <summary>The dead man comes first, his lock is tried before its word is known, and both phone calls come last.</summary>
    [Fact]
    public void Played_the_other_way_round()
    {
        using var me = new Detective("cn", "110003", "hours-odd", 1440, 1080) { HiddenName = Victim };
        me.Play([ReadTask, LearnHisName, ReadHisPage, AskHisClass]);
        me.AskRegister("10215", "10217", "10216");
        me.CrackPassword("10215", "10218");
        for (var guess = 0; guess < 2; guess++)
        {
            me.ReadLettersOf("10216", "10218");
            TryLock(me, "10218");
            me.CloseLetters();
        }
        // RemoveAll counts the call that follows a wrong key, one for each of the two tries, and
        // also takes it out of Heard. Left in, it would fail the comparison in ComeToAnEnd, as it
        // isn't among Calls.
        Assert.Equal(2, me.Heard.RemoveAll(call => call == "3700052"));
        me.ReadLettersOf("10216", "10218");
        me.ReadLetter("1500046", "10231");
        me.CloseLetters();
        me.Play([ReadGuests, ReadHotel, FindPorter, SolveTheParcels, OpenHisLastLetter, StealTheLog, HearTheLamp, SolveTheMinutes]);
        // Everything but the two telephone calls is done, which must not be enough to hand in the
        // case.
        Assert.Null(me.Robot.Find("btn_handin"));
        Assert.True(IsMarked(me));
        me.Play([RingPorter, RingHotel, ComeToAnEnd]);
        Assert.False(IsMarked(me));
    }

    /// <summary>What was left in the middle begins again, and nothing else is lost.</summary>
    [Fact]
    public void Left_at_awkward_moments()
    {
        using var me = new Detective("en", "110003", "hours-left") { QuitsDuring = { "3700142", "3700143" } };
        me.Play(Night[..4]);
        // Only the first question is asked before leaving, so RingHotel has to be able to hold the
        // whole call from its beginning.
        me.Ring(Odile, "^phonelines_3800003_content");
        me.Restart();
        RingHotel(me);
        me.Ring(John);
        me.Restart();
        Assert.True(IsMarked(me));
        me.Play(Night[6..11]);

        me.Robot.OpenBoard("4004").Solve("4004", pages: 3);
        me.Restart();
        // Goes on after the three pages solved before the restart, which fails if the board has
        // forgotten them.
        me.Solve("4004", from: 3);
        OpenHisLastLetter(me);

        EnterHouseControl(me);
        me.Take("10233");
        me.Restart();
        StealTheLog(me);
        Assert.Single(me.Heard, call => call == "3700035");
        me.Restart();      // the letter still comes
        HearTheLamp(me);

        me.Robot.OpenBoard("4006").Solve("4006", pages: 2);
        me.Restart();
        me.Solve("4006", from: 2);
        ComeToAnEnd(me);
    }
}
