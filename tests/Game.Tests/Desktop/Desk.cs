namespace Game.Tests;

/// <summary>Opens the desktop of a chapter for a test.</summary>
static class Desk
{
    /// <summary>The ids of all calls of a chapter, for a player who has heard them.</summary>
    public static IEnumerable<string> CallsOf(string chapter) => Tables.Calls.Values
        .Where(call => call.eventid.ToString() == chapter || Talks.FindByFile("videoDialog" + call.ID)?.Bank == chapter).Select(call => call.ID.ToString());

    /// <param name="state">Changes the player's state before the desktop opens.</param>
    public static Robot Open(string chapter = "110001", string language = "en", Action<PlayerData>? state = null, int width = 1920, int height = 1080)
    {
        var robot = new Robot(language, width, height);
        var player = GameManager.EnsureLoaded().player.playerdata;
        Chapter.GoTo(chapter);
        state?.Invoke(player);
        robot.Open(chapter == "110000" ? "homecourse" : "homego");
        robot.Wait(0.1);
        return robot;
    }

    /// <summary>The same with the task given, so that no call comes.</summary>
    public static Robot OpenWithTask(string chapter = "110001") =>
        Open(chapter, state: player => player.isstarttask = player.getMask = true);
}
