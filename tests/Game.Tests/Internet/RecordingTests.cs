using Engine;

namespace Game.Tests;

/// <summary>A recording in a letter can be heard and read along.</summary>
public class RecordingTests
{
    [Theory]
    [InlineData("en", 1920, 1080)]
    [InlineData("cn", 1280, 800)]
    public void The_tape_runs_halts_and_moves(string language, int width, int height)
    {
        using var robot = Desk.Open("110001", language, player => player.isstarttask = true, width, height);
        Windows.Open<BrowserMail>().Login("evenings@defoss.nine", "Quota142");
        robot.Wait(1).Click(I18N.instance.getValue(gameManager.dataManager.dic15["1500010"].title)).Wait(0.5).Shot($"tape-{language}-0-letter");
        robot.Click("btn_play").Wait(8).Shot($"tape-{language}-1-runs");
        var tape = Windows.Find<MailListDialog>()!;
        Assert.InRange(tape.Position, 7, 8);

        robot.Click(tape.Object.Find("btn_play")!).Wait(2);
        Assert.InRange(tape.Position, 7, 9);        // it stands still
        robot.Click(tape.Object.Find("btn_play")!);
        var bar = tape.Object.GetBelow<Slider>().Single().Object.ScreenRect;
        robot.ClickAt(new(bar.Right - 2, bar.MidY)).Wait(2).Shot($"tape-{language}-2-over");
        Assert.Equal(tape.Length, tape.Position);
        Assert.NotNull(tape.Object.Find("line11"));

        tape.Close();
        robot.Wait(1.5);
        Assert.Equal(1, gameManager.musicManager.audiosource.Volume);
    }

    [Fact]
    public void What_is_said_can_be_taken_and_the_call_that_it_brings_waits()
    {
        using var robot = Desk.Open("110001", "cn", player => player.isstarttask = true).Wait(1);
        var tape = MailListDialog.Open("harris");
        robot.Wait(0.5);
        var bar = tape.Object.GetBelow<Slider>().Single().Object.ScreenRect;
        robot.ClickAt(new(bar.Right - 2, bar.MidY)).Wait(2);
        PictureSearchTests.Take(robot, "10048");
        robot.Wait(2).Shot("tape-harris");
        Assert.False(Home.isshowvideo);
        tape.Close();
        robot.Until(() => Home.isshowvideo, 3, "the call that waited");
    }
}
