/*
 * Checks that what the story owes the player (calls, letters, clues, contests, films) survives a
 * restart and does not come twice. Most tests open a desktop, trigger or store a consequence, go
 * through Leave to restart on the same user folder, and then look at the new desktop. What is
 * still owed stands in playerdata.due as lines such as "mail 1500012", and a call that was heard
 * stands in videotiplist. Home and playerdata are reached statically, so after Leave they mean the
 * restarted game.
 */
using Data;
using Engine;

namespace Game.Tests;

/// <summary>Each consequence comes exactly once, whenever the game is left or killed.</summary>
public class PendingConsequencesTests
{
    /// <summary>Leaves the game, and starts it again. After a kill there is only what was saved by then.</summary>
    static Robot Leave(Robot robot, bool isKilled)
    {
        var save = SaveManager.AutoPath;
        // Taken before the robot is disposed, because leaving in the normal way may save once
        // more. A kill is imitated by putting these bytes back.
        var saved = File.ReadAllBytes(save);
        robot.Dispose();
        if (isKilled) File.WriteAllBytes(save, saved);
        // The same home folder lets the new robot find the save. The old robot is disposed by now,
        // so callers must go on with the returned one and dispose it.
        var again = new Robot(home: robot.Home);
        GameManager.EnsureLoaded();
        return again.ContinueFromTitle();
    }

    static Robot Open()
    {
        var robot = Desk.OpenWithTask("110001").Wait(6);
        // Leave reads the autosave file, so one with the started task has to be on disk first. The
        // second of waiting gives the save time to be written.
        gameManager.saveManager.SavePlayerData();
        return robot.Wait(1);
    }

    /// <summary>A password can be reset only once, so nothing else would trigger this call.</summary>
    [Theory]
    [InlineData(false, false), InlineData(true, false), InlineData(false, true), InlineData(true, true)]
    public void A_player_who_leaves_before_a_call_or_in_it_hears_it_next_time_and_never_again(bool isKilled, bool speaks)
    {
        var robot = Open();
        // The takeover holds the call back, so the game is left while the call is only owed. It
        // hangs on this desktop's object and is gone after the restart.
        if (!speaks) Home.Object.With(new Takeover { DelaysCalls = true });
        Consequences.Trigger(StoryEvent.Reset, "1400001");
        robot.Wait(4);
        Assert.Equal(speaks, Home.Remark is not null);

        robot = Leave(robot, isKilled).HearRemark("3700009", within: 10).Wait(1);
        // Without a second argument Single demands that the list has one entry altogether, so a
        // call logged twice would fail here.
        Assert.Equal("3700009", Assert.Single(playerdata.videotiplist));
        Assert.Empty(playerdata.due!);
        // The second restart goes the same way as the first. Twelve quiet seconds are more than
        // the ten within which the call had to come before.
        using var last = Leave(robot, isKilled);
        last.Wait(12);
        Assert.Equal((null, 1), (Home.Remark, playerdata.videotiplist.Count));
    }

    /// <summary>If the game is killed then, nothing else has been saved.</summary>
    [Fact]
    public void An_answer_and_news_are_saved_at_once()
    {
        using var robot = Open();
        Consequences.Do("goals 2000002");
        robot.Wait(1);
        // Read back from the file, since playerdata would show the answer even if nothing had been
        // written.
        Assert.True(SaveFile.Read(SaveManager.AutoPath)!.IsMissionComplete("2000002"));
        Consequences.Do("news 1300043");
        robot.Wait(1);
        Assert.Contains("1300043", SaveFile.Read(SaveManager.AutoPath)!.newsidlist);
    }

    /// <summary>The save is older than the letter: when the clue was taken it didn't bring one yet.</summary>
    [Fact]
    public void A_letter_that_an_update_adds_to_a_clue_comes_to_a_save_that_has_the_clue()
    {
        var robot = Open();
        // Adding the clue straight to the list bypasses its consequences, so nothing is owed and
        // the save looks like one made before the letter existed.
        playerdata.itemlist.Add("10013");
        gameManager.saveManager.SavePlayerData();
        Assert.Empty(playerdata.due!);
        using var again = Leave(robot.Wait(1), isKilled: false);
        again.Until(() => playerdata.Mailbox(HomeScene.OwnMailbox)!.ContainsKey("1500012"), 10, "the letter");
    }

    [Theory]
    [InlineData(false), InlineData(true)]
    public void Consequences_of_a_call_come_once_even_after_hanging_up_and_leaving(bool isKilled)
    {
        var robot = Open();
        Home.ShowVideoTip("3700102");
        robot = Leave(robot.Wait(3), isKilled).Until(() => Home.isshowvideo, 10, "the same call");
        while (!playerdata.videotiplist.Contains("3700102")) robot.Press(Key.Space).Wait(0.1);
        // The loop stops as soon as the call counts as heard, and its clue has not come yet.
        // Leaving at this very point shows that the clue is owed separately from the call.
        Assert.False(Clue.IsOwned("10023"));
        using var last = Leave(robot, isKilled);
        last.Until(() => Clue.IsOwned("10023"), 10).Wait(12);
        Assert.False(Home.isshowvideo);
        // With a value given, Single counts only that value, so other calls in the list don't
        // matter.
        Assert.Single(playerdata.videotiplist, "3700102");
    }

    [Fact]
    public void A_call_after_a_restart_does_not_interrupt_a_player_who_works_at_once()
    {
        var robot = Open();
        Home.ShowVideoTip("3700102");
        using var again = Leave(robot.Wait(1), isKilled: false);
        // While the curtain covers the middle of the screen, a hit test there finds "floatBox",
        // and clicks on the dock would not arrive.
        again.Until(() => again.Stage.Input.Hit(new(960, 500)) is not { Name: "floatBox" }, 5, "the curtain opens");
        for (var i = 0; i < 10; i++)
        {
            var tool = i % 2 == 0 ? "tool9" : "tool2";
            again.Click(tool).Wait(0.6);
            // The number after "tool" is also the number of the window: "tool9"[4..] gives 9. Ten
            // clicks 0.6 s apart keep the player busy for six seconds, in which the windows must
            // open and the call must stay away.
            Assert.Equal((false, true), (Home.isshowvideo, Home.computerButtonBox.WindowOf(int.Parse(tool[4..])) is not null));
        }
        again.Until(() => Home.isshowvideo, 4, "the same call");
    }

    [Fact]
    public void A_call_after_a_restart_comes_within_a_minute_even_if_the_player_never_rests()
    {
        var robot = Open();
        Home.ShowVideoTip("3700102");
        using var again = Leave(robot.Wait(1), isKilled: false);
        // A click every 2.5 s leaves no longer rest. The loop ends with the call or after 60 s of
        // game time, and the See without waiting time then fails if there is no call.
        for (var back = Clock.Now; !Home.isshowvideo && Clock.Now < back + 60;)
            again.ClickAt(Robot.Middle(Home.hB3Top)).Wait(2.5);
        again.See<VideoDialog>(0);
    }

    /// <summary>The contest begins by itself only after its call; nothing else is saved on that desktop.</summary>
    [Fact]
    public void What_has_begun_after_a_call_does_not_begin_again_on_every_desktop()
    {
        var robot = Open();
        // Stores the line as owed without starting it, as if the game had been left between the
        // call and the contest.
        Home.PendingConsequences.SaveForLater(["contest Digging"]);
        robot = Leave(robot.Wait(1), isKilled: false).Until(() => Contest.Find<Digging>() is not null, 10);
        using var last = Leave(robot.Wait(5), isKilled: false);
        last.Wait(5);
        Assert.Null(Contest.Find<Digging>());
    }

    /// <summary>The desktop would stay quiet for a moment first.</summary>
    [Fact]
    public void Handing_in_the_case_right_after_a_restart_first_brings_the_waiting_call()
    {
        var robot = Open();
        Home.Object.With(new Takeover { DelaysCalls = true });
        Home.CallSoon("3700102");
        using var again = Leave(robot.Wait(1), isKilled: false);
        // Handing in runs this routine. A tenth of a second later the call must be there, long
        // before it would come by itself.
        Home.Run(Home.PlayPendingCalls());
        again.Wait(0.1);
        Assert.Equal("3700102", again.See<VideoDialog>().talk.Id);
    }

    /// <summary>The call that is waiting is only a remark.</summary>
    [Fact]
    public void Handing_in_the_case_right_after_a_restart_does_not_wait_for_a_remark()
    {
        var robot = Desk.Open("110001", state: player =>
        {
            player.isstarttask = player.getMask = player.isovertask = true;
            // Every clue, the reasoning and all calls but 3700006 are given, so the case can be
            // handed in and that remark is all that is left to be said.
            player.itemlist = [.. gameManager.dataManager.GetAllItems("110001").Select(clue => clue.ID.ToString())];
            player.reasoninglist = ["4001"];
            player.videotiplist = [.. Desk.CallsOf("110001").Where(call => call != "3700006")];
        }).Wait(6);
        Home.CallSoon("3700006");
        robot.Until(() => Home.Remark is not null, 10);
        using var again = Leave(robot.Wait(1), isKilled: true);
        // The question has to come within a second, so the waiting remark may not hold it up.
        // After cancelling, the remark is still heard.
        again.MarkLettersRead().Click(again.See("btn_handin", 5)).Until(() => again.Find<DeleteWindow>() is not null, 1, "the question");
        again.Wait(1).Click(again.See<DeleteWindow>().cancelButton).HearRemark("3700006");
    }

    /// <summary>
    /// The button to hand in the case can be used before a film, a contest or the call that leads to it continues.
    /// </summary>
    [Theory]
    [InlineData("110004", "film Dialog/systemclosedialog"), InlineData("110004", "ring 3700062"), InlineData("110003", "contest Attack")]
    public void Handing_in_the_case_right_after_a_restart_first_continues_what_was_interrupted(string chapter, string due)
    {
        var robot = Desk.Open(chapter, state: player =>
        {
            player.isstarttask = player.getMask = player.isovertask = true;
            player.itemlist = [.. gameManager.dataManager.GetAllItems(chapter).Select(clue => clue.ID.ToString())];
            player.reasoninglist = [.. Chapter.Current.Row.need_reason.Ids()];
            // Only the call named in the owed line is left unheard: "ring 3700062" ends with
            // 3700062. A film or contest line ends with no call, so there all calls count as
            // heard.
            player.videotiplist = [.. Desk.CallsOf(chapter).Where(call => !due.EndsWith(call))];
            player.opened.Add("Dialog/Hacker/startpc");     // the attack is over except for the last call
        }).Wait(8);
        Home.PendingConsequences.SaveForLater([due]);
        using var again = Leave(robot, isKilled: false);
        again.Until(() => Home.notebook.CanSubmit, 1, "the button");
        Home.notebook.ShowTishiAlert();
        again.Wait(2);
        if (Home.isshowvideo) again.HearCall().Wait(2);
        // Either the closing dialog or the attack must be there, once in total, and no result of
        // the mission. In the "ring" case it follows only after the call has been heard.
        Assert.Equal((1, 0), (Home.Object.GetBelow<SystemCloseDialog>().Count() + Home.Object.GetBelow<Attack>().Count(), Home.Object.GetBelow<MissionResult>().Count()));
        Assert.Null(again.Find<DeleteWindow>());
    }

    [Fact]
    public void A_case_that_begins_anew_owes_nothing()
    {
        using var robot = Open();
        // Keeps the call waiting, so it is still owed at the moment the chapter starts over.
        Home.Object.With(new Takeover { DelaysCalls = true });
        Home.ShowVideoTip("3700102");
        Chapter.GoTo("110001");
        playerdata.isstarttask = playerdata.getMask = true;
        robot.Open("homego").Wait(10);
        Assert.Empty(playerdata.due!);
        Assert.False(Home.isshowvideo);
    }

    [Fact]
    public void A_save_from_when_letters_opened_by_themselves_goes_on()
    {
        using var robot = Open();
        playerdata.due = ["mail 1500012", "read 1500048", "call 3700102"];
        var path = Path.Combine(UserFolder.Path, "older.es3");
        SaveFile.Write(path, playerdata);
        var saved = SaveFile.Read(path)!;
        // The "read" line is dropped while the other two keep their order. Being known, it does
        // not mark the save as a newer one.
        Assert.Equal((false, "mail 1500012 | call 3700102"), (saved.IsFromNewerVersion, string.Join(" | ", saved.due!)));
    }

    /// <summary>This version doesn't know the consequence that a newer one has saved.</summary>
    [Fact]
    public void A_save_that_owes_something_unknown_is_a_newer_one_and_keeps_it()
    {
        using var robot = Open();
        playerdata.due = ["mail 1500012", "dance till morning"];
        var path = Path.Combine(UserFolder.Path, "newer.es3");
        SaveFile.Write(path, playerdata);
        var saved = SaveFile.Read(path)!;
        // Unlike a "read" line, an unknown one is kept word for word and sets IsFromNewerVersion.
        Assert.Equal((true, "mail 1500012 | dance till morning"), (saved.IsFromNewerVersion, string.Join(" | ", saved.due!)));
    }
}
