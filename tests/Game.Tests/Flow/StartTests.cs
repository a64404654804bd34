using Engine;
using Game;
using Game.Tests;

/// <summary>From the icon to a chapter, as a player goes.</summary>
public sealed class StartTests
{
    /// <summary>Starts the game as the program does; the language is the one kept in the settings.</summary>
    static Robot Start(string? home = null, string language = "en", int width = 1920, int height = 1080)
    {
        var robot = new Robot(language, width, height, home);
        if (home is null) Preferences.Set("language", language switch { "cn" => 0, "tc" => 2, _ => 1 });
        robot.Stage.Load("splash");
        return robot;
    }

    static Robot ToTitle(Robot robot)
    {
        robot.Until(() => robot.Stage.SceneName == "start");
        robot.See<WarningCanvas>();
        robot.Wait(2).Shot("warning");
        robot.Until(() => robot.Find("^prologue_start") is { Alpha: > 0.9f }).Shot("title");
        return robot.Press(Key.Space).Until(() => robot.Stage.SceneName == "home").Until(() => robot.Find("floatBox") is null);
    }

    [Fact]
    public void A_new_player_reaches_the_tutorial_and_continues_there_after_a_restart()
    {
        var robot = Start();
        robot.Click("^consent_agree");
        ToTitle(robot);
        Assert.Null(robot.Find("^menu_continue"));
        robot.Click("^menu_new").Type("Mara").Click("^newplayer_create").Click("^btn_yes");
        robot.Until(() => robot.Stage.SceneName == "homecourse").PassCard().See<HomeScene>();
        robot.Dispose();

        using var again = Start(robot.Home);
        ToTitle(again);
        again.Click("^menu_continue").Until(() => again.Stage.SceneName == "homecourse").PassCard().See<HomeScene>();
        Assert.Equal("Mara", GameManager.Instance.player.playerdata.nickname);
    }
}
