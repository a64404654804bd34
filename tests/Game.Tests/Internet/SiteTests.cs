using Engine;
using static Game.Tests.Desk;

namespace Game.Tests;

/// <summary>The sites of the fictional web: each in two languages, and what can be taken from it.</summary>
public class SiteTests
{
    static NewBrowserDialog Browser => Home.newbrowserDialog!;

    static void Visit(Robot robot, string template, string tab = "site")
    {
        Browser.AddNewPanel(template, tab, template + ".nine");
        robot.Wait(1.5);
    }

    [Theory]
    [InlineData("en", 1920, 1080)]
    [InlineData("cn", 1440, 1080)]
    public void Every_site_can_be_read(string language, int width, int height)
    {
        using var robot = BrowserTests.Open("110001", language, width: width, height: height);
        foreach (var page in new[] { "imeethome", "imeet", "imeet_no", "imeet02", "imeet02_no", "imeet03" })
        {
            Visit(robot, page);
            robot.Shot($"site-{page}-{language}");
        }
        Visit(robot, "defoss");
        robot.Shot($"site-defoss-{language}").Click("rightBtn").Wait(0.4).Shot($"site-defoss2-{language}").Click("rightBtn").Wait(0.4).Shot($"site-defoss3-{language}");
        Visit(robot, "vurodev");
        robot.Wait(5).Shot($"site-vurodev-{language}").Wait(5).Shot($"site-vurodev2-{language}");
        robot.Click("entry1").Wait(1.3).Shot($"site-vurodev3-{language}").Click("btn_closewindow").Wait(1);
        robot.See<DragInputField>().SetContent("nine pm", true);
        robot.Wait(0.2).Click("entry0").Wait(2).Shot($"site-vurodev4-{language}");
        Visit(robot, "twoDriveHarris");
        robot.Shot($"site-drive-{language}");
        robot.See<DragInputField>().SetContent(Clue.Text(Clue.Row("10015")!), true);
        robot.Click("runBtn").Wait(0.2).Shot($"site-drive2-{language}").Click("btn_play").Wait(21).Shot($"site-drive3-{language}");
    }
}
