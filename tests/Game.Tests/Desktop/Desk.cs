namespace Game.Tests;

/// <summary>Opens the desktop of a chapter for a test.</summary>
static class Desk
{
    public static HomeScene Home => gameManager.homeScene!;

    /// <param name="state">Changes the player's state before the desktop opens.</param>
    public static Robot Open(string chapter = "110001", string language = "en", Action<PlayerData>? state = null, int width = 1920, int height = 1080)
    {
        var robot = new Robot(language, width, height);
        var player = GameManager.Ready().player.playerdata;
        Chapter.GoTo(chapter);
        state?.Invoke(player);
        robot.Open(chapter == "110000" ? "homecourse" : "homego");
        robot.Wait(0.1);
        return robot;
    }
}
