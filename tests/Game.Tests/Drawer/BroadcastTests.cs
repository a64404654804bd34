/*
 * Drives the crash window and the two news windows with a robot that waits, clicks and looks at
 * the screen. Each test opens a desk of its own and disposes of it at the end. A news window keeps
 * `play` true while it runs, so the tests wait for it to fall before they look for result items or
 * replay the report.
 */
using Engine;

namespace Game.Tests;

/// <summary>The machine crashes, and the news reports it.</summary>
public class BroadcastTests
{
    [Fact]
    public void The_clock_races_through_ten_minutes_and_the_news_follows()
    {
        using var robot = Desk.Open();
        var crash = Windows.Open<LoseDialog01>();
        robot.Wait(5).See("00:05:00", 0.1);
        robot.Wait(4.8).See("00:00:1", 0.1);
        robot.Wait(2.2).See("5 seconds", 0.1);
        crash.ShowBlue();       // the screen is blue already
        robot.Wait(5.2);
        // Counted from ShowBlue, there is no news after 5.2 seconds and exactly one after 5.8. The
        // extra call on a blue screen must therefore not open a second one.
        Assert.Null(Windows.Find<TaskOver>());
        robot.Wait(0.6);
        Assert.Single(Windows.All, window => window.Get<TaskOver>() is not null);
        Assert.False(crash.Alive);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_report_ends_and_can_be_seen_again(bool showSettle)
    {
        using var robot = Desk.Open();
        var report = Windows.Open(new TaskOver(showSettle));
        robot.Until(() => !report.play, 60).Click("play_again").Wait(0.2);
        Assert.Equal((true, showSettle), (report.play, robot.Find("resultitem") is not null));
        robot.Until(() => !report.play, 60).Wait(0.5);
        Assert.Equal(showSettle ? 3 : 0, robot.OnScreen.Count(o => o.Name == "resultitem"));
        // Set before going home, so that the last assertion can tell whether leaving resets it.
        playerdata.isstarttask = true;
        robot.Click("btn_backtohome").Until(() => robot.Stage.SceneName == "mainScene", 5);
        Assert.True(playerdata.isstarttask);        // the case hasn't changed
    }

    [Fact]
    public void Half_of_the_clues_are_worth_some_two_thousand_shares()
    {
        // Twenty calls, because a single result inside the range would not show that a varying one
        // stays there.
        for (var i = 0; i < 20; i++) Assert.InRange(MissionResult1.SharesFor(50, 110003), 2020, 2220);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Holding_the_pointer_ends_the_news_at_once_and_otherwise_its_end_waits_for_a_key(bool holds)
    {
        using var robot = Desk.Open("110003");
        var screen = Windows.Open<MissionResult1>();
        robot.Wait(1);
        if (holds) robot.Hold(new(400, 300)).Wait(0.5).Release(new(400, 300)).Wait(0.2);
        Assert.True(screen.play);       // half a second is not enough
        if (holds) robot.Hold(new(400, 300)).Wait(1.2).Release(new(400, 300));
        else
        {
            robot.Until(() => !screen.play, 90).See("^news_key", 0.2);
            // Without the long hold, the result items stay away until Space is pressed.
            Assert.Null(robot.Find("resultitem"));
            robot.Press(Key.Space);
        }
        robot.Wait(0.5).See("resultitem", 0.1);
        Assert.False(screen.isend);
    }
}
