using Engine;

namespace Game.Tests;

/// <summary>Plays the puzzles behind the lamps of the hunt by clicks.</summary>
static class LampServerPlayer
{
    /// <summary>For each wiring, an order in which all sparks get through.</summary>
    public static readonly Dictionary<string, int[]> Orders = new()
    {
        ["zhadan01"] = [1, 3, 0, 2, 4], ["zhadan02"] = [2, 3, 4, 0, 0, 1, 3], ["zhadan03"] = [4, 1, 3, 2, 0], ["zhadan04"] = [0, 5, 4, 2, 3],
    };

    /// <summary>Clicks the sparks in this order, each after the one before has stopped.</summary>
    public static Robot RunSparks(this Robot robot, params int[] order)
    {
        var map = robot.See<ZhadanDialog>(20);
        robot.Until(() => robot.Find("white") is null, 5);
        foreach (var i in order)
            robot.Click(map.wires[i].Spark.Object).Until(() => map.IsOver || !map.wires.Any(group => group.IsSparkMoving), 20, $"the end of spark {i}");
        return robot;
    }

    /// <summary>Turns every pipe into its right position, and returns the number of clicks.</summary>
    /// <param name="left">Number of pipes to leave as they are.</param>
    public static int TurnPipes(this Robot robot, int left = 0)
    {
        var pipes = robot.See<WaterpipeManager>(20);
        var (all, clicks) = (pipes.Object.GetBelow<WaterpipeItem>().ToArray(), 0);
        Assert.Contains(all, pipe => !pipe.HasWater);        // otherwise the puzzle would be solved already
        foreach (var pipe in all.Where(pipe => pipe.Openings != pipe.UnturnedOpenings).SkipLast(left).ToArray())
            for (; pipe.Openings != pipe.UnturnedOpenings; clicks++) robot.Click(pipe.Object);
        return clicks;
    }

    /// <summary>Waits for the exit button, and leaves the lamp.</summary>
    public static Robot LeaveLamp(this Robot robot)
    {
        var button = robot.See("btnOver");
        return robot.Until(() => button.Get<Button>()!.CanClick, 2).Click(button).Until(() => robot.Find<ZhadanInvade>() is null && !Home.Evidence.IsSliding, 3, "the way out");
    }
}
