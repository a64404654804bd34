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
        var page = Templates.Create("kit-clues", robot.Stage.Scene);
        robot.Wait(0.2).Shot($"clue-{language}-0");
        robot.Host.Inject(new InputEvent(InputKind.Move, robot.PlaceOf(phrase).X, robot.PlaceOf(phrase).Y));
        robot.Wait(0.3).Shot($"clue-{language}-1-hover");
        robot.ClickPhrase(phrase).Wait(0.4).Shot($"clue-{language}-2-offer");
        robot.Click("btn_add").Wait(0.5).Shot($"clue-{language}-3-taken");
    }
}
