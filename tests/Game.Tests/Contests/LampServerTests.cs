/*
 * Drives a robot player over the lamp servers and the last pipe board, and checks which moves
 * solve a board and what a failed one leaves behind. Enter brings up a desk, clears the mail
 * notice and enters the server as a game consequence, without a walk through the desktop; the test
 * then plays the board through RunSparks, TurnPipes or single clicks. Results are read from the
 * windows on screen, from the wires of the board and from the server's entry in
 * playerdata.boomList, which Slot looks up.
 */
using Data;
using Engine;

namespace Game.Tests;

/// <summary>The puzzles behind the lamps of the hunt: sparks, gates, bars, pairs and pipes.</summary>
public class LampServerTests
{
    /// <summary>
    /// The IDs must stay consecutive with Relay the lowest, because Slot uses the distance from
    /// Relay as an index: Grid gives 3300011 - 3300007 = 4, the fifth entry of boomList.
    /// </summary>
    const string Relay = "3300007", Pier = "3300008", Tower = "3300009", Lighthouse = "3300010", Grid = "3300011";

    static Robot Enter(string server, string language = "en", int width = 1920, int height = 1080)
    {
        var robot = Desk.Open("110005", language, player => player.isstarttask = player.getMask = true, width, height);
        robot.See("mailNotice");
        Home.mailTip.HideMail();
        Consequences.Do("enter " + server);
        return robot;
    }

    static string Slot(string server) => playerdata.boomList[int.Parse(server) - int.Parse(Relay)];

    [Theory]
    [InlineData("en", 1920, 1080)]
    [InlineData("cn", 1440, 1080)]
    public void The_relay_house_needs_the_sparks_in_the_right_order(string language, int width, int height)
    {
        using var robot = Enter(Relay, language, width, height);
        robot.See<ZhadanDialog>(5);
        Assert.NotNull(robot.Find("hand"));
        robot.Wait(0.5).Shot($"servers-{language}-1-relay").RunSparks(1);
        Assert.Null(robot.Find("hand"));
        // With spark 1 already gone, the full order is 1, 3, 0, 2, 4. Beginning with 4 fails on
        // this board, as the theory about wiring that is put back shows.
        robot.RunSparks(3, 0, 2, 4).See<ZhadanSucceLoad>();
        robot.Wait(2).Shot($"servers-{language}-2-loading").LeaveLamp();
    }

    [Fact]
    public void The_lamp_on_the_pier_is_only_a_lamp()
    {
        using var robot = Enter(Pier);
        robot.See("^servers_decoy");
        robot.Wait(0.5).Shot("servers-en-3-pier").LeaveLamp();
        Assert.Equal("0", Slot(Pier));
    }

    [Fact]
    public void The_tower_clock_is_too_hot_then_it_is_cooled_and_its_gates_are_passed()
    {
        using var robot = Enter(Tower);
        Assert.NotNull(robot.See("btngoon", 20));
        Assert.Equal("0", Slot(Pier));          // solved, so no longer needed
        robot.Wait(0.3).Shot("servers-en-4-hot").Click("btngoon").Wait(0.5).Shot("servers-en-5-pipes").TurnPipes();
        var pipe = robot.Find<WaterpipeItem>()!;
        var r = pipe.Turns;
        robot.Click(pipe.Object);
        Assert.Equal(r, pipe.Turns);                // the puzzle is over: pipes no longer turn
        robot.Wait(1).Shot("servers-en-5-water");
        robot.See<ZhadanDialog>(5);
        Assert.NotNull(robot.See("^zhadan_label18"));
        robot.Wait(0.5).Shot("servers-en-6-gates").RunSparks(LampServerPlayer.Orders["zhadan03"]);
        Assert.Null(robot.Find("^zhadan_label18"));
        robot.See("^hunt_won");
        robot.Shot("servers-en-6-won").LeaveLamp();
    }

    [Fact]
    public void In_the_lighthouse_a_bar_stops_each_spark_once_and_a_call_comes_before_the_door_opens()
    {
        using var robot = Enter(Lighthouse);
        var map = robot.See<ZhadanDialog>(5);
        Assert.True(playerdata.zhadanhide);     // the clock is hidden there
        // Spark 2 gets through and can't start again, while 3 is stopped by a bar and is back at
        // its start. That is why the whole solution has seven runs for five sparks: 2, 3, 4, 0, 0,
        // 1, 3, with 0 and 3 run twice.
        robot.RunSparks(2, 3);
        var stopped = map.wires[3];
        Assert.True(stopped.CanStart);
        Assert.NotEqual(map.wires[2].CanStart, stopped.CanStart);
        robot.Shot("servers-en-7-bars").RunSparks(4, 0, 0, 1, 3).Until(() => Home.isshowvideo, 15, "his call");
        var half = robot.See<ZhadanLoad1>().Object.GetBelow<Text>().First(text => text.Content.EndsWith('%')).Content;
        Assert.Equal("50%", half);
        // The window must outlast five seconds at 50%, since hearing the call is what lets it go
        // on.
        robot.Wait(5);
        Assert.NotNull(robot.Find<ZhadanLoad1>());      // the progress bar waits for an answer
        robot.HearCall().See("^zhadan_label10");
        Assert.Null(robot.Find("^zhadan_label26"));     // nothing goes round and round any more
        robot.Wait(0.6).Shot("servers-en-8-sealed").LeaveLamp();
        Assert.Equal("0", Slot(Lighthouse));
    }

    [Fact]
    public void At_the_north_grid_two_start_at_a_time()
    {
        using var robot = Enter(Grid);
        var map = robot.See<ZhadanDialog>(5);
        // Clicks the spark itself to catch both in motion: wire 0 alone is clicked, and wire 1
        // moves with it.
        robot.Wait(0.5).Shot("servers-en-9-pairs").Click(map.wires[0].Spark.Object);
        Assert.True(map.wires[0].IsSparkMoving && map.wires[1].IsSparkMoving);
        robot.Until(() => !map.wires.Any(group => group.IsSparkMoving), 20).RunSparks(5, 4, 2, 3);
        Assert.True(map.IsOver);
        Assert.Equal(("0", "0"), (Slot(Lighthouse), Slot(Grid)));
    }

    [Theory]
    [InlineData(Relay, new[] { 4 })]                // another spark is in its way
    [InlineData(Grid, new[] { 4 })]                 // another spark is in its partner's way
    [InlineData(Lighthouse, new[] { 2, 4, 1 })]     // the gate was open, and has been closed
    public void Whatever_a_spark_runs_into_the_wiring_is_put_back_as_it_was(string server, int[] order)
    {
        using var robot = Enter(server);
        var map = robot.See<ZhadanDialog>(5);
        robot.RunSparks(order).Shot($"servers-en-failed-{server}");
        Assert.NotNull(robot.Find("^zhadan_label12"));
        // A failed board is replaced, not reset, so the wires have to be read from a newly found
        // dialog; map is the dead one.
        robot.Until(() => !map.Alive, 5, "a fresh board");
        Assert.All(robot.See<ZhadanDialog>().wires, group => Assert.True(group.CanStart));
        // White must be gone before the click, or its return couldn't prove that playAgain started
        // yet another board.
        robot.Until(() => robot.Find("white") is null, 3).Click("playAgain").Until(() => robot.Find("white") is not null, 1).Wait(2);
        Assert.False(robot.See<ZhadanDialog>().IsOver);
    }

    [Fact]
    public void The_last_pipes_take_twenty_turns_at_most_and_sixty_seconds_are_sixty()
    {
        using var robot = Desk.Open("110005", state: player => player.isstarttask = player.getMask = true).Wait(1);
        Consequences.Do("window zhadan/zhadaninvade1");
        robot.See<WaterpipeManager>();
        robot.Wait(1).Shot("servers-en-last");
        // At least one turn shows that the board didn't come up solved.
        Assert.InRange(robot.TurnPipes(), 1, 20);
        robot.Until(() => robot.Find<ZhadanInvade1>() is null, 4);

        Consequences.Do("window zhadan/zhadaninvade1");
        // Leaves the pipes one turn short, so the window has to end by its clock: still there
        // after 50 seconds, over within 11 more.
        robot.Wait(50).TurnPipes(left: 1);
        Assert.NotNull(robot.Find<ZhadanInvade1>());
        robot.Until(() => robot.Find("zhedang") is not null, 11, "the end of the minute");
    }

    /// <summary>
    /// Fails for a wiring file without an entry in Orders as well as for an entry without a file.
    /// </summary>
    [Fact]
    public void No_wiring_is_there_that_the_robot_has_not_played() =>
        Assert.Equal(LampServerPlayer.Orders.Keys, WindowFile.Names(Resources.Root, typeof(Circuit)));
}
