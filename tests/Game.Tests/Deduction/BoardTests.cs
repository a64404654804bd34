using Engine;

namespace Game.Tests;

public class BoardTests
{
    [Theory]
    [InlineData("4001", "en")]
    [InlineData("4001", "cn")]
    public void Wrong_answers_do_no_harm_and_the_right_ones_end_in_the_verdict_and_its_call(string id, string language)
    {
        var board = BoardPlayer.Read(id);
        using var robot = BoardPlayer.Open(id, language);
        robot.Shot($"board-{id}-{language}-desk");
        robot.Click(Home.goalDialog.goalitemlist[board.Goal]).Wait(3).Shot($"board-{id}-{language}-dealt");
        robot.Begin();
        robot.Solve(id, wrongFirst: true, shots: true);
        Assert.Contains(id, playerdata.reasoninglist);
        Assert.Contains(id, playerdata.canweizhuangcondition);
        robot.Shot($"board-{id}-{language}-verdict");
        robot.ClickAt(new(960, 500)).Wait(5);
        Assert.True(Home.goalDialog.goalitemlist[board.Goal].IsComplete);
        Assert.True(Home.isshowvideo);
        Assert.Null(gameManager.reasoningManager!.open);
    }
}
