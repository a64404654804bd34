using Engine;

namespace Game.Tests;

/// <summary>Gets through what lies behind the lamps of the hunt, by clicks.</summary>
static class Electrician
{
    /// <summary>Orders in which the sparks of each wiring get through.</summary>
    public static readonly Dictionary<string, int[]> Orders = new()
    {
        ["zhadan01"] = [1, 3, 0, 2, 4], ["zhadan02"] = [2, 3, 4, 0, 0, 1, 3], ["zhadan03"] = [4, 1, 3, 2, 0], ["zhadan04"] = [0, 5, 4, 2, 3],
    };

    /// <summary>Clicks one spark after the other, each when all others rest.</summary>
    public static Robot RunSparks(this Robot robot, params int[] order)
    {
        var map = robot.See<ZhadanDialog>(20);
        robot.Until(() => robot.Find("white") is null, 5);
        foreach (var i in order)
            robot.Click(map.groups[i].leader.Object).Until(() => map.isGameOver || !map.groups.Any(group => group.IsWalking), 20, $"the end of spark {i}");
        return robot;
    }

    /// <summary>Turns every pipe until it lies right, and counts the clicks.</summary>
    /// <param name="left">So many stay as they lie.</param>
    public static int TurnPipes(this Robot robot, int left = 0)
    {
        var pipes = robot.See<WaterpipeManager>(20);
        var (all, clicks) = (pipes.Object.GetBelow<WaterpipeItem>().ToArray(), 0);
        Assert.Contains(all, pipe => !pipe.isgreen);        // or there would be nothing to do
        foreach (var pipe in all.Where(pipe => pipe.Openings != pipe.UnturnedOpenings).SkipLast(left).ToArray())
            for (; pipe.Openings != pipe.UnturnedOpenings; clicks++) robot.Click(pipe.Object);
        return clicks;
    }

    /// <summary>Takes the way out, once it is there.</summary>
    public static Robot LeaveLamp(this Robot robot)
    {
        var button = robot.See("btnOver");
        return robot.Until(() => button.Get<Button>()!.CanClick, 2).Click(button).Until(() => robot.Find<ZhadanInvade>() is null && !Desk.Home.Evidence.IsSliding, 3, "the way out");
    }
}
