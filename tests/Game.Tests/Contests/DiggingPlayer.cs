namespace Game.Tests;

/// <summary>
/// Solves the minefield in the small lamp. Reasons about one number at a time, and uses only what a player can see.
/// </summary>
static class DiggingPlayer
{
    /// <param name="left">Number of parts to leave unmarked.</param>
    public static Robot SolveMinefield(this Robot robot, int left = 0)
    {
        var lamp = robot.See<SaoleiDialog>(20);
        robot.Until(() => lamp.CanPlay, 5);
        var items = lamp.Object.GetBelow<SaoleiItem>().OrderBy(item => int.Parse(item.Object.Name[4..])).ToArray();
        robot.Click(robot.See("light").Parent!);
        while (items.Count(item => item.isprotect) < LampInside.PartCount - left)
        {
            var done = false;
            for (var place = 0; place < items.Length; place++)
            {
                if (!items[place].IsOpen) continue;
                var around = LampInside.Neighbours[place].Select(i => items[i]).ToArray();
                var shut = around.Where(item => item is { IsOpen: false, isprotect: false }).ToArray();
                var missing = items[place].PartsAround - around.Count(item => item.isprotect);
                if (shut.Length == 0 || missing > 0 && missing < shut.Length) continue;
                done = true;
                if (missing == 0) robot.Click(items[place].Object);
                foreach (var part in missing == 0 ? [] : shut)
                    if (items.Count(item => item.isprotect) < LampInside.PartCount - left)
                        robot.ClickAt(Robot.Middle(part.Object), button: 1);
            }
            Assert.True(done, "one has to guess");
        }
        return robot;
    }
}
