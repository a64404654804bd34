/*
 * Plays the small lamp through a Robot on a desktop opened with a prepared save, then checks the
 * screen and the shared playerdata. Open builds the save, Enter clicks the lamp and hears its
 * call, and SolveMinefield waits for the field and solves it. Cells looks the field up anew,
 * because a lost try replaces its cells. Solving adds Find to the clues and ends the Digging
 * contest, while a touched part or a finished clock starts a new field.
 */
namespace Game.Tests;

/// <summary>The small lamp on the desktop: something in it reads along until the player solves its minefield.</summary>
public class DiggingTests
{
    const string Letter = "1500064", Clue = "10345", Call = "3700057", Find = "10438";

    /// <summary>
    /// The letter counts as read (1), the clue is owned and the call is listed as heard. Tests that
    /// need another start overwrite playerdata afterwards.
    /// </summary>
    static Robot Open(string language = "en", int width = 1920, int height = 1080) => Desk.Open("110004", language, player =>
    {
        player.isstarttask = player.getMask = true;
        player.itemlist = [Clue];
        player.maillist[HomeScene.OwnMailbox] = [new() { [Letter] = 1 }];
        player.videotiplist = [Call];       // as in some older saves
        player.due = [];
    }, width, height).Wait(3);

    /// <summary>Clicks the lamp, and hears the call that explains it each time. After that the minefield opens.</summary>
    static Robot Enter(Robot robot) => robot.Click("tinylamp").Until(() => Home.isshowvideo, 3, "its call").HearCall();

    static SaoleiItem[] Cells(Robot robot) => [.. robot.See<SaoleiDialog>(20).Object.GetBelow<SaoleiItem>()];
    /// <summary>
    /// A negative PartsAround marks a part itself; a number above zero belongs to a cell beside
    /// one. After SolveMinefield(left: 1) the part that was left unmarked is returned.
    /// </summary>
    static SaoleiItem Part(Robot robot) => Cells(robot).First(item => item is { PartsAround: < 0, isprotect: false });

    [Theory]
    [InlineData("en", 1920, 1080)]
    [InlineData("cn", 1440, 1080)]
    public void One_number_at_a_time_clears_the_lamp_and_puts_it_out(string language, int width, int height)
    {
        using var robot = Open(language, width, height);
        robot.Hover(robot.See("tinylamp")).Wait(0.5).Shot($"digging-{language}-0-lamp");
        Enter(robot).Wait(4).Shot($"digging-{language}-1-scan");
        robot.See<SaoleiDialog>();
        robot.Wait(2).Shot($"digging-{language}-2-begin").SolveMinefield();
        Assert.Equal([Clue, Find], playerdata.itemlist);
        robot.Wait(5).Shot($"digging-{language}-3-clear").Until(() => Contest.Find<Digging>() is null, 10).Wait(3);
        Assert.Null(robot.Find("tinylamp"));
    }

    [Fact]
    public void A_click_on_the_lamp_after_reading_the_letter_brings_the_call_at_once_even_without_its_clue()
    {
        using var robot = Open();
        (playerdata.itemlist, playerdata.videotiplist) = ([], []);
        // Open left the letter with the value 1, so the mailbox is emptied before it is sent
        // again.
        playerdata.maillist.Clear();
        Home.SendMail(Letter);
        robot.Click("tinylamp").See("^saolei_greets");
        robot.Wait(2);
        Assert.False(Home.isshowvideo);
        // Counts as reading the letter. From here the same click brings the call instead of the
        // greeting.
        playerdata.Mailbox(HomeScene.OwnMailbox)![Letter] = 1;
        Enter(robot).See<SaoleiDialog>(20);
    }

    [Fact]
    public void The_minefield_comes_once_whenever_the_clue_is_taken()
    {
        using var robot = Open();
        // Without the clue in the list, AddNewItem treats it as newly found and queues the call,
        // although Open listed that as heard.
        playerdata.itemlist = [];
        Home.notebook.AddNewItem(Clue);
        Assert.Single(Home.needshowvideolist, call => call.Value == Call);
        Enter(robot);
        robot.Wait(1).Click("tinylamp");
        Assert.DoesNotContain(Home.needshowvideolist, call => call.Value == Call);
        robot.See<SaoleiDialog>(20);
        robot.ClickAt(Robot.Middle(robot.See("tinylamp"))).SolveMinefield().Until(() => Contest.Find<Digging>() is null, 12);
        Assert.DoesNotContain(Home.needshowvideolist, call => call.Value == Call);
        // Finding the clue a second time, now after the win, must not queue the call again.
        playerdata.itemlist.Remove(Clue);
        Home.notebook.AddNewItem(Clue);
        Assert.DoesNotContain(Home.needshowvideolist, call => call.Value == Call);
    }

    [Fact]
    public void A_touched_part_ends_only_this_try()
    {
        using var robot = Open();
        Enter(robot).SolveMinefield(left: 1);
        var before = Part(robot);
        robot.Click(before.Object).Wait(2.5).Shot("digging-en-4-touched");
        // Fast clicks after the mistake must not open anything in the new minefield.
        var at = Robot.Middle(before.Object);
        // The place is clicked until the old cell is gone, which shows that a new field has
        // replaced it.
        robot.Until(() => { robot.ClickAt(at); return !before.Alive; }, 5);
        for (var i = 0; i < 4; i++) robot.ClickAt(at).Wait(0.4);
        Assert.DoesNotContain(Cells(robot), item => item.IsOpen);
        robot.SolveMinefield();
        Assert.Contains(Find, playerdata.itemlist);
    }

    [Fact]
    public void Twenty_two_marks_are_all_there_are_and_each_must_be_right()
    {
        using var robot = Open();
        Enter(robot).See("light", 20);
        var parts = Cells(robot).Where(item => item.PartsAround < 0).ToArray();
        // Picks one numbered cell to mark wrongly. With 22 parts, 21 right marks and this one use
        // up the 22, so the mark on the last part is refused.
        var (wrong, last) = (Cells(robot).First(item => item.PartsAround > 0), parts[^1]);
        void Mark(SaoleiItem item) => robot.ClickAt(Robot.Middle(item.Object), button: 1);
        robot.ClickAt(Robot.Middle(last.Object)).Wait(1.2);       // a click just as the minefield appears is ignored
        foreach (var part in parts[..^1]) Mark(part);
        Mark(wrong);
        Mark(last);
        Assert.False(last.isprotect);
        Assert.DoesNotContain(Find, playerdata.itemlist);
        // In marking mode the click on the wrong cell takes its mark back, which frees one for the
        // last part.
        robot.Click("btn_mark").Click(wrong.Object).Click(last.Object);      // the mode for marking needs only one button
        Assert.Contains(Find, playerdata.itemlist);
    }

    [Fact]
    public void The_call_after_the_win_comes_also_after_quitting()
    {
        using var robot = Open();
        Enter(robot).SolveMinefield().Open("homego").Wait(1);
        Assert.Null(robot.Find("tinylamp"));
        robot.Until(() => Home.isshowvideo, 40, "the call").HearCall();
        Assert.Contains("3700058", playerdata.videotiplist);
        Assert.Equal(1, playerdata.itemlist.Count(clue => clue == Find));
    }

    [Fact]
    public void Time_runs_out_and_after_leaving_the_lamp_leads_back()
    {
        using var robot = Open();
        Enter(robot);
        var lamp = robot.See<SaoleiDialog>(20);
        robot.Wait(1);
        lamp.TimeLeft.SetTime(1);
        var first = Cells(robot)[0];
        robot.Until(() => robot.Find("^saolei11") is not null, 6).Until(() => !first.Alive, 6);
        // The dialog stays, and the new field has its full 300 seconds again.
        Assert.Equal(300, lamp.TimeLeft.SecondsLeft);
        robot.Wait(1).Click(lamp.btn_close!.Object).Until(() => Contest.Find<Digging>() is null, 3);
        Enter(robot).See<SaoleiDialog>(20);
    }
}
