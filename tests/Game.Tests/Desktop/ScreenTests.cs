/*
 * Goes from a ringing notice through the call to the desktop at several screen sizes and
 * languages, and checks at each stage that the important parts lie within the screen.
 */
using Engine;
using SkiaSharp;

namespace Game.Tests;

public class ScreenTests
{
    [Theory]
    [InlineData(1280, 800, "en")]
    [InlineData(1280, 800, "cn")]
    [InlineData(2560, 1080, "en")]
    [InlineData(1024, 768, "tc")]
    [InlineData(800, 600, "en")]
    public void Notice_call_and_desktop_fit_the_screen(int width, int height, string language)
    {
        using var robot = Desk.Open("110001", language, width: width, height: height);
        var name = $"{width}x{height}-{language}";
        // Allows one pixel beyond each edge, so that rounding doesn't fail the test. The message
        // names the object and its place.
        void Fits(SceneObject o) =>
            Assert.True(new SKRect(-1, -1, width + 1, height + 1).Contains(o.ScreenRect), $"{o} lies at {o.ScreenRect}");

        var notice = robot.See<VideoTip>(6);
        robot.Wait(1).Shot(name + "-rings");
        Fits(notice);

        robot.Click(notice.btn_call);
        var call = robot.See<VideoDialog>();
        robot.Wait(3.5).Shot(name + "-speaks");
        Fits(call.Object.Find("subtitle")!);
        while (robot.Find<SelectGroup>() is null) robot.ClickAt(new(width / 2f, height - 20)).Wait(0.5);
        robot.Wait(1).Shot(name + "-replies");
        Fits(robot.Find("reply0")!);
        // The call is removed instead of being played to its end, so the task that opens the
        // desktop is given by hand below.
        call.Object.Destroy();

        Home.GetTask("", "");
        robot.Wait(6).Shot(name + "-desktop");
        Fits(robot.See<NewsPanel>());
        Fits(robot.See<LogPanel>());
    }
}
