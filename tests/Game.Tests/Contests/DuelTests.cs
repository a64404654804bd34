/*
 * Drives the duel from Van's call through the network of points, the typed command and the last
 * scene, with the Robot's clicks and keys. Open prepares a save in which the calls that lead in
 * and out are still unheard, Begin starts the contest directly, and the DuelPlayer helpers take
 * points until the computer is found. The later tests load the scene "homego" again to see what
 * playerdata brings back: isDelVan is set before Van is deleted, isDeledVan after.
 */
using Engine;

namespace Game.Tests;

/// <summary>The duel with Van: the player takes the points of a network, and then says good night.</summary>
public class DuelTests
{
    /// <summary>
    /// Open leaves Owed, Board and Closing out of the heard calls, so these can still come. Beside
    /// is the one expected after quitting on the board.
    /// </summary>
    const string Board = "3700079", Owed = "3700078", Closing = "3700083", Beside = "3700084", Cody = "3700012";

    static Robot Open(string language = "en", int width = 1920, int height = 1080, bool cody = true) =>
        Desk.Open("110005", language, player =>
    {
        player.nickname = "Wren";
        player.isstarttask = player.getMask = player.isDelVan = true;
        player.itemlist = [.. gameManager.dataManager.GetAllItems("110005").Select(clue => clue.ID.ToString())];
        player.videotiplist = [.. Desk.CallsOf("110005").Except([Owed, Board, Closing])];
        if (cody) player.phoneCall.Add(Cody);
    }, width, height);

    /// <summary>
    /// Starts without Van's call, and returns when the clock is on screen.
    /// </summary>
    static void Begin(Robot robot)
    {
        Consequences.Do("contest Duel");
        robot.Until(() => Home.isshowvideo, 5, "her call").HearCall().See<CountDown>(30);
    }

    [Theory]
    [InlineData("en", 1920, 1080, 0)]
    [InlineData("cn", 1440, 1080, 1)]
    public void The_old_computer_is_found_and_Van_is_put_to_bed(string language, int width, int height, int answer)
    {
        // Answer 0 is played with Cody in the phone calls, answer 1 without. The number also
        // chooses how the command is sent and how the last scene is ended below.
        using var robot = Open(language, width, height, cody: answer == 0);
        Home.ShowVideoTip(Board);
        robot.Until(() => Home.isshowvideo, 20, "Van").HearCall(answer);
        robot.See<DuikangDialog>(5);
        // The pattern also holds when "zhezhao" is missing, so the wait ends whether it is hidden
        // or removed.
        robot.Until(() => Home.isshowvideo, 5, "her call").HearCall().Until(() => robot.See<DuikangDialog>().Object.Find("zhezhao") is not { ActiveInTree: true }, 30, "the clock");
        robot.Wait(3);
        Assert.Equal(5, robot.RedPoints().Length);
        for (var click = 0; click < 40; click++) robot.ClickAt(Robot.Middle(robot.RedPoints()[0].Object));
        Assert.Equal(5, robot.RedPoints().Length);      // a point is held, not clicked
        robot.TakePoint(robot.RedPoints()[0], misses: true);
        robot.Wait(0.2).Shot($"duel-{language}-0-missed");
        robot.TakePoint(robot.RedPoints()[0]);
        // Taking one of 5 red points turns it blue and brings 2 new ones: 5 - 1 + 2 = 6.
        Assert.Equal(2, robot.RedPoints().Count(point => point.IsNew));
        Assert.Equal(6, robot.RedPoints().Length);
        robot.Shot($"duel-{language}-1-board");
        robot.FindTheComputer();
        robot.Wait(1.5).Shot($"duel-{language}-2-found").Wait(3);
        Assert.DoesNotContain(robot.RedPoints(), point => point.TakesPointer);
        robot.Click("btnPoint").Wait(1).Shot($"duel-{language}-2-read");        // she finishes what she has to say first
        robot.Click("^duel_enter").See<CombatVan>();

        var delete = robot.See("^duel_delete", 30);
        robot.Wait(1).Type("sleep, van").Shot($"duel-{language}-3-typed").Press(Key.Enter).Wait(3);
        robot.See("^duel_delete");      // a greeting isn't accepted as the command
        // Two wordings and both ways to send them: Enter, or the button.
        if (answer == 0) robot.Type("delete van").Press(Key.Enter); else robot.Type("good night").Click(delete);
        Assert.Contains("sudo rm -rf /*", robot.Wait(1).Words);       // whatever was typed
        robot.Wait(7).Shot($"duel-{language}-3-deleted").Click(robot.See("reply0", 60)).Wait(0.1);
        robot.See("lastPage", 20);
        robot.Wait(9).Shot($"duel-{language}-4-page").Wait(60);         // this page has no time limit
        robot.Click("lastPage").Wait(5).Shot($"duel-{language}-5-alone");
        Assert.Null(robot.Find("room"));        // only the words are shown
        robot.See("reply0", 60);
        robot.Wait(0.5).Shot($"duel-{language}-6-asleep-soon").Click("reply0").Wait(4).Shot($"duel-{language}-7-last-words");
        robot.Until(() => playerdata.isDeledVan, 60, "the end").Wait(2).Shot($"duel-{language}-8-lake");
        Assert.False(playerdata.isDelVan);
        robot.Wait(60).Shot($"duel-{language}-9-silence").See<CombatVan>();        // the last scene has no time limit
        Assert.False(Home.isshowvideo);
        robot.Press(Key.Escape).Wait(1).Press(Key.Escape).Wait(3).See<CombatVan>();       // the menu, and back
        // Escape opened and closed the menu without ending the scene. Another key or a click does
        // end it.
        if (answer == 0) robot.Press(Key.Space); else robot.ClickAt(new(300, 300));
        robot.Until(() => Home.isshowvideo, 5, "the closing call");
        Assert.Null(Contest.Find<Duel>());
        Assert.Equal(1, gameManager.soundManager.audiosource.Pitch);
    }

    [Fact]
    public void When_the_locks_are_changed_no_point_answers_and_the_fight_begins_again()
    {
        using var robot = Open();
        Begin(robot);
        // Nobody touches a point for 100 seconds, so the round is lost and "readgame" offers
        // another.
        robot.Wait(100).See("readgame", 20);
        robot.Shot("duel-en-9-lost").Click("readgame").Until(() => Home.isshowvideo, 10, "her call again");
        Assert.Single(robot.See<VideoDialog>().talk.Lines);     // the short version: only what is to be done
        robot.HearCall().Wait(30);
        robot.FindTheComputer();
    }

    /// <summary>She says it once, and so does the last call before the epilogue.</summary>
    [Fact]
    public void No_call_of_hers_is_repeated_after_quitting()
    {
        using var robot = Open();
        Home.ShowVideoTip(Owed);
        robot.HearCall().Until(() => Home.isshowvideo, 10, "Van");
        robot.Stage.Load("homego");
        robot.SkipTitleCard().See<FirstMachine>(5);
        // The call heard here must be Van's. If the first one came again, the board wouldn't
        // follow within 5 seconds.
        robot.Until(() => Home.isshowvideo, 10, "Van").HearCall().See<DuikangDialog>(5);

        (playerdata.isDelVan, playerdata.isDeledVan, playerdata.due) = (false, true, null);        // as in an older save
        robot.Stage.Load("homego");
        robot.SkipTitleCard().Until(() => Home.isshowvideo, 10, "her last call").HearCall().See<Jiewei>(5);
        robot.Stage.Load("homego");
        robot.SkipTitleCard().See<Jiewei>(5);
        Assert.False(Home.isshowvideo);
    }

    [Theory]
    [InlineData(1), InlineData(60)]
    public void A_player_who_has_found_the_old_computer_never_fights_again(double seconds)
    {
        using var robot = Open();
        playerdata.due!.Clear();        // her call before the duel has been heard
        Begin(robot);
        robot.FindTheComputer();
        robot.Wait(seconds);
        // The 60 second case goes on to the delete command and quits just after it; the other
        // quits one second after the find.
        if (seconds > 50) robot.Click("btnPoint").Click(robot.See("^duel_delete", 40)).Wait(1);
        gameManager.saveManager.FinishSaving();
        // Takes opened from the finished autosave, so the reload depends on what reached the file
        // and not on memory.
        playerdata.opened = SaveFile.Read(SaveManager.AutoPath)!.opened;
        robot.Stage.Load("homego");
        robot.SkipTitleCard().See("^duel_delete", 40);
        Assert.Null(robot.Find<DuikangDialog>());
    }

    [Theory]
    [InlineData("on the board", Beside), InlineData("when it sleeps", Closing)]
    public void After_quitting_a_call_leads_back_into_the_night(string when, string call)
    {
        using var robot = Open();
        playerdata.due!.Clear();        // her call before the duel has been heard
        Begin(robot);
        // This case follows the steps of FinishDuel up to isDeledVan, to quit while the last scene
        // is still on.
        if (when == "when it sleeps")
        {
            robot.FindTheComputer();
            robot.Wait(45).Click("btnPoint").Click(robot.See("^duel_delete", 40)).Wait(1);
            robot.Click(robot.See("reply0", 90)).See("lastPage", 40);
            robot.Wait(2).Click("lastPage").Wait(5).Click(robot.See("reply0", 90));
            robot.Until(() => playerdata.isDeledVan, 90, "the end");
        }
        robot.Stage.Load("homego");
        robot.SkipTitleCard().Until(() => Home.isshowvideo, 10, "a call");
        // The call is recognised by its first line, compared with the talk that belongs to the
        // expected number.
        Assert.Equal(Talks.Find(call)!.Lines[0].Text, robot.See<VideoDialog>().talk.Lines[0].Text);
    }
}
