using Engine;

namespace Game.Tests;

/// <summary>A close look at a picture finds more than the eye.</summary>
public class PictureSearchTests
{
    internal static Robot Open(string chapter, string language, int width = 1920, int height = 1080, params string[] clues)
    {
        var robot = new Robot(language, width, height);
        GameManager.Ready();
        Chapter.GoTo(chapter);
        playerdata.isstarttask = true;
        playerdata.itemlist.AddRange(clues);
        return robot.Open("homego").Wait(2);
    }

    internal static void Take(Robot robot, string clue)
    {
        robot.Click(robot.OnScreen.Select(o => o.Get<MultiplyTextRedImage>()).First(mark => mark?.itemid == clue)!.Object.Children[0]).Wait(0.5);
        robot.Click("btn_add").Until(() => playerdata.itemlist.Contains(clue), 4, "clue " + clue).Until(() => robot.Stage.Input.On, 5).Wait(1.5);
    }

    [Theory]
    [InlineData("en", 1920, 1080)]
    [InlineData("cn", 1280, 800)]
    public void The_picture_of_the_last_loaf_tells_a_birthday(string language, int width, int height)
    {
        using var robot = Open("110000", language, width, height, "10058");
        robot.Click("tool6").Wait(1).Click(Home.notebook.noteitemlist["10058"]).Wait(0.3).Click("btn_open").Wait(0.6);
        robot.Click(Home.notebook.Object.Find("btn_close")!).Wait(0.7).Shot($"picture-{language}-0-closed");
        robot.Click("searchInfo").Wait(1.2).Shot($"picture-{language}-2-looking").Wait(3).Shot($"picture-{language}-3-found");
        Take(robot, "10059");
        robot.Shot($"picture-{language}-4-taken").Click("searchSame");
        robot.See(I18N.instance.getValue(gameManager.dataManager.dic2["20105"].title));
        robot.Wait(1).Shot($"picture-{language}-5-elsewhere");
    }
}
