/*
 * Takes pictures of the mail client in several screen sizes and languages, for a person to look
 * at, and walks through its states in order: notice, inbox, open letters, sent, dustbin and
 * writing. What is asserted is that the client's frame lies wholly inside the screen; beyond that,
 * a step fails if the robot can't find what it should click.
 */
using SkiaSharp;

namespace Game.Tests;

public class MailScreenTests
{
    [Theory]
    [InlineData(1920, 1080, "en")]
    [InlineData(1920, 1080, "cn")]
    [InlineData(1280, 800, "en")]
    [InlineData(2560, 1080, "tc")]
    [InlineData(800, 600, "en")]
    public void The_client_fits_the_screen_in_all_its_states(int width, int height, string language)
    {
        using var robot = Desk.Open("110001", language, player => player.isstarttask = true, width, height);
        var name = $"mail-{width}x{height}-{language}";
        robot.Wait(1.5).Shot(name + "-0-notice");
        // Both letters have to be delivered before the client opens; 1500012 is clicked by its
        // title below.
        Home.SendMail("1500012");
        Home.SendMail("1500011");
        robot.Wait(1);
        robot.Click("mailNotice").Wait(1).Click("backButton").Wait(0.2);
        var client = robot.See<BrowserMail>();
        Assert.True(new SKRect(0, 0, width, height).Contains(client.bk.ScreenRect));
        robot.Shot(name + "-1-inbox");
        foreach (var title in new[] { "1500002", "1500012", "1500114", "1500115" })
        {
            // The title is looked up in the current language, so the same loop works for all rows.
            // Going back to the list at the end of each round is what makes the next title
            // clickable.
            robot.Click(I18N.instance.getValue(Tables.Letters[title].title)).Wait(0.5).Shot($"{name}-2-{title}");
            robot.Scroll(robot.See("mailInfoBox"), -30).Shot($"{name}-2-{title}-end");
            robot.Click("backButton").Wait(0.2);
        }
        robot.Click("sent").Wait(0.5).Shot(name + "-3-sent");
        robot.Click("dustbin").Wait(0.5).Shot(name + "-4-dustbin");
        robot.Click("edit").Wait(0.5).Shot(name + "-5-write");
    }
}
