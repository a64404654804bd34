using Engine;
using Game;
using Game.Tests;

public sealed class EvidenceTests
{
    [Theory]
    [InlineData("en", 1920, 1080)]
    [InlineData("cn", 1280, 800)]
    [InlineData("tc", 2560, 1080)]
    public void Box_with_all_clues(string language, int width, int height)
    {
        using var robot = new Robot(language, width, height);
        var manager = GameManager.Ready();
        manager.player.playerdata.eventid = 2;
        manager.player.playerdata.itemlist.AddRange(manager.dataManager.GetAllItems("110001").Select(c => c.ID.ToString()));
        manager.player.playerdata.isstartgetemailitem = 1;
        manager.player.playerdata.isstarttask = true;
        manager.player.playerdata.videotiplist.AddRange(manager.dataManager.dic39.Keys);
        robot.Stage.Load("homego");
        robot.Wait(3);
        manager.homeScene!.StartTask2();
        robot.Wait(2).Shot($"box-{language}-0");
        manager.homeScene.notebook.Show();
        robot.Wait(1).Shot($"box-{language}-1");
        manager.homeScene.notebook.alltablist[0].Click();
        robot.Wait(1).Shot($"box-{language}-2");
    }
}
