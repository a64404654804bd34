namespace Game.Tests;

/// <summary>The first steps of the game, as a player does them: call, task, letter, clues, questions.</summary>
public class FirstLoopTests
{
    static readonly string[] clues = ["10001", "10002", "10004", "10003"];

    static float Percent(string goal) => Home.goalDialog.goalitemlist[goal].percent;

    [Theory]
    [InlineData("en")]
    [InlineData("cn")]
    public void First_loop(string language)
    {
        var robot = new Robot(language);
        var game = GameManager.EnsureLoaded();
        game.saveManager.CreateNewPlayer("Wren");
        playerdata.GoToEventID(2, true);        // the tutorial is done
        game.saveManager.SavePlayerData();
        robot.ContinueFromTitle().AnswerCall();
        var task = game.dataManager.dic15["1500002"];
        robot.Wait(1).Shot($"loop-{language}-1-mail");
        Assert.Equal(0, playerdata.Mailbox(HomeScene.OwnMailbox)!["1500002"]);
        robot.Click("mailNotice").Wait(0.5).Click(I18N.instance.getValue(task.title)).Wait(0.5);
        foreach (var clue in clues)
        {
            MultiplyTextRedImage? Phrase(string id) =>
                robot.OnScreen.Select(o => o.Get<MultiplyTextRedImage>()).LastOrDefault(mark => mark?.itemid == id);
            if (Phrase(clue) is null || clue == "10003") robot.Scroll(Phrase("10002")!.Object.Children[0], -10);
            var phrase = Phrase(clue)!;
            robot.Click(phrase.Object.Children[0]).Wait(0.4).Click("btn_add").WaitForNote(clue);
            robot.Wait(0.5).Shot($"loop-{language}-2-{clue}").Wait(2);
        }
        void AllIsThere()
        {
            Assert.Equal(clues, playerdata.itemlist);
            Assert.Equal(1, playerdata.Mailbox(HomeScene.OwnMailbox)!["1500002"]);
            Assert.Equal((15, 10), (Percent("2000001"), Percent("2000002")));
            Assert.NotNull(robot.Find("15%"));
            Assert.NotNull(robot.Find("10%"));
        }
        AllIsThere();
        robot.Click("btn_close").Wait(1).Shot($"loop-{language}-3-goals");
        robot.Dispose();

        using var again = robot = new Robot(language, home: robot.Home);
        GameManager.EnsureLoaded();
        again.ContinueFromTitle().Wait(3).Shot($"loop-{language}-4-again");
        AllIsThere();
        Assert.Null(again.Find("mailNotice"));      // no letter arrives twice
        Assert.Equal("Wren", playerdata.nickname);
    }
}
