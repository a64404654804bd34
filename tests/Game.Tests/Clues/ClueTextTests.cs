using Engine;
using Game;
using Game.Tests;

public sealed class ClueTextTests
{
    [Theory]
    [InlineData("en", "Kapil Modi")]
    [InlineData("cn", "埃德温·斯奈德")]
    [InlineData("tc", "埃德溫·斯奈德")]
    public void Pressed_phrase_is_taken(string language, string phrase)
    {
        using var robot = new Robot(language);
        GameManager.Ready().player.playerdata.eventid = 2;
        GameManager.Ready().player.playerdata.isstarttask = true;
        robot.Stage.Load("homego");
        robot.Wait(1);
        var home = GameManager.Instance.homeScene!;
        home.StartTask2();
        var page = Templates.Create("kit-clues", home.middle);
        robot.Wait(1).Shot($"clue-{language}-0");
        robot.Host.Inject(new InputEvent(InputKind.Move, robot.PlaceOf(phrase).X, robot.PlaceOf(phrase).Y));
        robot.Wait(0.3).Shot($"clue-{language}-1-hover");
        robot.ClickPhrase(phrase).Wait(0.4).Shot($"clue-{language}-2-offer");
        robot.Click("btn_add");
        for (var i = 0; i < 16; i++) robot.Shot($"clue-{language}-3-{i * 0.2:0.0}").Wait(0.2);
    }
}
