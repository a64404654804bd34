
/*
 * Plays the last video dialog of chapter 110002, clicks one reply to each of four questions and
 * checks what the player data keeps.
 */
namespace Game.Tests;

public class ClosingCallTests
{
    [Fact]
    public void Her_four_questions_are_asked_and_the_answers_kept()
    {
        using var robot = Desk.Open("110002", "en", player => player.isstarttask = true);
        Home.StartVideoDialog("videoDialog110002last");
        robot.Wait(2);
        foreach (var answer in new[] { "^c2_last01c", "^c2_last02b", "^c2_last03c", "^c2_last04a" })
        {
            for (var clicks = 0; robot.Find(answer) is null && clicks < 8; clicks++) robot.ClickAt(new(960, 600)).Wait(1);
            robot.Click(answer).Wait(1);
        }
        // The number kept is the zero-based place of the reply: c gives 2, b gives 1, a gives 0.
        Assert.Equal([("^c2_last01", 2), ("^c2_last02", 1), ("^c2_last03", 2), ("^c2_last04", 0)],
            gameManager.player.playerdata.cioAnwser.Select(answer => (answer.Key, answer.Value)));
    }
}
