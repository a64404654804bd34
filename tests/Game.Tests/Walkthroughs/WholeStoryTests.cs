using Engine;

namespace Game.Tests;

/// <summary>One player, one save, six nights: from the first lesson to the title after the café.</summary>
public sealed class WholeStoryTests
{
    [Fact]
    public void Played_from_the_first_evening_to_the_last()
    {
        using var me = new Detective(ThreeNightsTests.Play("en"), "en", "whole");
        Play(me, NineOClockTests.Night);
        GoOn(me).PassCard();
        Play(me, QuietRoomTests.Night);
        GoOn(me).PassCard();
        Play(me, QuietHoursTests.Night);
        GoOn(me);
        Play(me, PublicCalmTests.Week);
        me.Robot.PassCard();
        Play(me, LampNightTests.Night);
        Assert.True(playerdata.islast4);
    }

    static void Play(Detective me, Action<Detective>[] night)
    {
        me.Heard.Clear();
        foreach (var step in night) step(me);
    }

    static Robot GoOn(Detective me)
    {
        me.Robot.Click("^result_go").Wait(2).Click("^save_next");
        return me.Robot.Until(() => me.Robot.Find<MissionResult>() is null && me.Robot.Stage.SceneName == "homego", 10).Wait(1);
    }
}
