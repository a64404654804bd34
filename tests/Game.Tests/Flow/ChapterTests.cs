using Engine;

namespace Game.Tests;

public sealed class ChapterTests
{
    static Robot Open(Action change)
    {
        var robot = new Robot();
        GameManager.Ready();
        playerdata.GoToEventID(2, true);
        change();
        robot.Stage.Load("homego");
        return robot.Wait(0.1);
    }

    [Fact]
    public void The_card_waits_until_it_is_typed_and_then_for_a_press()
    {
        using var robot = Open(() => playerdata.startTime = 1);
        robot.Wait(5).Press(Key.Space).Wait(2);
        Assert.Null(gameManager.homeScene);
        Assert.Equal((false, 1), (playerdata.getMask, playerdata.startTime));
        robot.See("img_mouse");
        robot.Wait(30).Press(Key.Space).Press(Key.Space).Wait(1);
        Assert.Single(robot.OnScreen, o => o.Get<HomeScene>() is not null);
        Assert.Equal((true, "2021-04-15 20:15"), (playerdata.getMask, $"{DateTimeOffset.FromUnixTimeMilliseconds(playerdata.startTime):yyyy-MM-dd HH:mm}"));
        Assert.DoesNotContain(robot.Stage.Filters, filter => filter.On);
    }

    [Fact]
    public void Whoever_comes_back_goes_straight_to_the_desktop()
    {
        using var robot = Open(() => (playerdata.isstarttask, playerdata.getMask, playerdata.startTime) = (true, true, 1));
        Assert.NotNull(gameManager.homeScene);
        Assert.Equal(1, playerdata.startTime);
        Assert.Null(robot.Find("Nine O'Clock"));
    }
}
