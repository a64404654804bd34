using Engine;

namespace Game.Tests;

/// <summary>After the last call: nine pages, a song, the player's own figures, a save, and a café for whoever stays.</summary>
public sealed class EpilogueTests
{
    static Robot Begin(bool isSealed, string language = "en", int width = 1920, int height = 1080)
    {
        var robot = Desk.Open("110005", language, player => (player.isstarttask, player.getMask, player.completeHideGame) = (true, true, isSealed), width, height).Wait(2);
        Consequences.Do("epilogue");
        robot.See<Jiewei>();
        return robot;
    }

    static Robot Skip(Robot robot, double after) => robot.Wait(after).ClickAt(new(400, 400)).Click("jumpPass");

    /// <summary>From the result to the café.</summary>
    static void KeepNoSave(Robot robot)
    {
        robot.See<MissionResult>(30);
        robot.Click("^result_go").See<Interval>();
        robot.Wait(2).Click("btn_back").See<CaiDan>();
    }

    [Theory]
    [InlineData(true, "en"), InlineData(false, "cn")]
    public void Whoever_stays_sees_all_of_it_and_is_at_the_title(bool isSealed, string language)
    {
        using var robot = Begin(isSealed, language);
        for (var page = 1; robot.Find<EndPanel>() is null; page++) robot.Wait(page == 1 ? 4 : 6.15).Shot($"epilogue-{language}-{page}");
        var song = gameManager.musicManager.audiosource;
        for (var line = 0; line < ThemeSong.Lines; line += 3)
        {
            robot.Until(() => song.Clip is not null && song.Position > ThemeSong.Begins(line) + 1, 120, "the song");
            robot.See(ThemeSong.Words(line), 0.1);
            robot.Shot($"credits-{language}-{line}");
        }
        KeepNoSave(robot);
        robot.See(isSealed ? "^cafe_good1" : "^cafe_bad1");
        robot.See("^cafe_answer");
        robot.Until(() => robot.Stage.SceneName == "mainScene", 30);
        Assert.False(gameManager.soundManager.audiosourceloop.IsPlaying);
    }
}
