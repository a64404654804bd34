namespace Game.Tests;

/// <summary>Plays the duel: takes the points of a network, and says good night.</summary>
static class DuelPlayer
{
    public static RedPoint[] RedPoints(this Robot robot) =>
        [.. robot.See<DuikangDialog>().Object.GetBelow<RedPoint>().Where(point => point is { isblue: false, Object.ActiveInTree: true })];

    /// <summary>Holds a point, and releases it when the needle is on the mark, or next to it for a miss.</summary>
    public static void TakePoint(this Robot robot, RedPoint point, bool misses = false)
    {
        var at = Robot.Middle(point.Object);
        robot.Hold(at);
        var (from, to) = point.Mark;
        robot.Until(() => misses ? point.Needle < from - 5 || point.Needle > to + 5 : point.Needle > from + 5 && point.Needle < to - 5, 5, "the needle on the mark");
        robot.Release(at).Wait(0.1);
        Assert.Equal(!misses, point.isblue);
    }

    public static void FindTheComputer(this Robot robot)
    {
        while (!robot.See<DuikangDialog>().IsComputerFound) robot.TakePoint(robot.RedPoints().Last());
    }

    /// <summary>From the found computer to the end of the duel.</summary>
    public static void FinishDuel(this Robot robot)
    {
        if (robot.Find<DuikangDialog>() is not null) robot.Wait(45).Click("btnPoint");
        robot.Click(robot.See("^duel_delete", 40)).Click(robot.See("reply0", 90));
        robot.See("lastPage", 40);
        robot.Wait(2).Click("lastPage").Wait(5).Click(robot.See("reply0", 90)).Until(() => playerdata.isDeledVan, 90, "the end").Wait(2);
    }
}
