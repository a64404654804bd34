namespace Game.Tests;

/// <summary>One player and one save: from the first night through all six cases to the title after the café.</summary>
public sealed class WholeStoryTests
{
    internal static void Play(Detective me)
    {
        foreach (var night in new[] { ThreeNightsTests.Night, NineOClockTests.Night, QuietRoomTests.Night, QuietHoursTests.Night })
        {
            me.Play(night, [BeginTheNext]);
            me.Heard.Clear();
        }
        me.Play(PublicCalmTests.Night, [SeeTheCard], LampNightTests.Night);
    }

    internal static void BeginTheNext(Detective me) => me.Robot.GoToNextCase();
    internal static void SeeTheCard(Detective me) => me.Robot.SkipTitleCard();

    [Fact]
    public void Played_from_the_first_night_to_the_last()
    {
        using var me = new Detective("en", "whole");
        me.Robot.WatchesFilms = me.Robot.InterruptsInput = true;
        Play(me);
        Assert.Equal("mainScene", me.Robot.Stage.SceneName);
        Assert.True(playerdata.islast4);
        // The save has all six cases.
        Assert.All(Enumerable.Range(1, 6), level => Assert.NotEqual("0", playerdata.alllevelinfo[level]));
    }
}
