/*
 * Checks messages, questions and other things that react to a click, above all when they may first
 * be pressed and when they go away. Most of it is timing: the robot lets game time pass between
 * clicks, and the checks tell a press that came too early from one that counts. Tests of single
 * parts put them on a bare stage, while those of the save message and the enlarged picture open
 * the whole desk, with a robot of their own in place of the shared one.
 */
using Engine;

namespace Game.Tests;

public sealed class NoticeTests : IDisposable
{
    readonly Robot robot = new();

    public void Dispose() => robot.Dispose();

    [Fact]
    public void A_question_takes_one_answer_and_can_be_asked_again()
    {
        var ask = Kit.Confirm();
        robot.Stage.Scene.Add(ask);
        // The place of the yes button is kept from one round to the next, so that the second round
        // can click there before the pointer has moved.
        var (answers, yes) = (0, System.Numerics.Vector2.Zero);
        // The callback hides the question itself, which the check for an inactive object relies
        // on.
        ask.confirmCallback = () => { answers++; ask.Hide(); };
        for (var round = 1; round <= 2; round++)
        {
            ask.Show("Really?");
            robot.Wait(0.3).See("Really?");
            if (round == 2)     // the pointer is still there from the last answer, and clicks on
            {
                // Nine clicks, half a second apart, go on for more than four seconds. However long
                // this lasts, clicks from a pointer that hasn't moved since the last answer must
                // not answer the new question.
                for (var click = 0; click < 9; click++) robot.ClickAt(yes).Wait(0.5);
                Assert.Equal(1, answers);
            }
            yes = Robot.Middle(ask.okButton);
            if (round == 1)     // a press just as the question appears
            {
                robot.ClickAt(yes);
                Assert.Equal(0, answers);
            }
            // The second click falls on the same place while the question goes away, and must not
            // count as another answer.
            robot.Click(ask.okButton).ClickAt(Robot.Middle(ask.okButton)).Wait(0.3);
            Assert.Equal(round, answers);
            Assert.False(ask.Object.Active);
        }
    }

    [Fact]
    public void Yes_looks_disabled_while_it_is_and_soon_takes_a_press()
    {
        var ask = Kit.Confirm();
        robot.Stage.Scene.Add(ask);
        var answers = 0;
        ask.confirmCallback = () => answers++;
        ask.Show("Really?");
        robot.Wait(0.3);
        Assert.Equal(ButtonState.Disabled, ask.okButton.State);
        // At 0.3 s the button is still disabled and this click is lost. A tenth of a second later
        // it is enabled, and the same click counts.
        robot.ClickAt(Robot.Middle(ask.okButton)).Wait(0.1);
        Assert.Equal((0, true), (answers, ask.okButton.State != ButtonState.Disabled));
        robot.ClickAt(Robot.Middle(ask.okButton));
        Assert.Equal(1, answers);
    }

    /// <summary>Also an object that lets the pointer through by default, such as a block of colour.</summary>
    [Fact]
    public void Whatever_is_given_a_click_hears_it()
    {
        var clicks = 0;
        robot.Stage.Scene.Add(Kit.Block(Theme.Accent).At(0, 0, 100, 100).Object.OnClick(() => clicks++));
        // The scene's origin lies in the middle of the screen, here at pixel 960, 540, and so does
        // the block.
        robot.Wait(0.1).ClickAt(new(960, 540));
        Assert.Equal(1, clicks);
    }

    [Theory, InlineData("en", 1920, 1080), InlineData("en", 1280, 1024), InlineData("cn", 1366, 768)]
    public void The_message_that_nothing_was_saved_stays_until_it_is_pressed_or_outdated(string language, int width, int height)
    {
        using var robot = Desk.Open("110001", language, player => player.isstarttask = true, width, height);
        // The bar's position tells whether the message is out: Y is below zero while it shows.
        bool IsTold() => robot.Stage.Persistent.GetBelow<Tippanel>().Single().Object.Find("bar")!.Y < 0;
        // Two ways to end the message: a press on it, or a save that succeeds. The nickname is
        // changed before the save.
        foreach (var way in new Action[] { () => robot.Click("^error_save_failed"), () => { playerdata.nickname += "!"; gameManager.saveManager.SavePlayerData(); } })
        {
            Tippanel.Show("^error_save_failed");
            // A full minute passes, to show that the message doesn't go by itself.
            robot.Wait(60).Shot($"save-failed-{language}-{width}");
            Assert.True(IsTold());
            Assert.True(robot.See("^error_save_failed").Parent!.ScreenRect.Bottom <= HomeScene.BarHeight * Stage.Current.Zoom);
            way();
            robot.Wait(2);
            Assert.False(IsTold());
        }
    }

    [Theory]
    [InlineData(0, 37.5f, 19, "36.00%")]
    [InlineData(0, 100, 50, "100.00%")]
    [InlineData(90, 120, 50, "100.00%")]
    [InlineData(80, 20, 10, "20.00%")]
    [InlineData(40, 0, 0, "0.00%")]
    public void The_cell_meter_runs_up_and_down(float from, float to, int lit, string label)
    {
        // A lit cell stands for two percent: 20 lights 10 cells and 100 lights 50. A value of 37.5
        // falls between 18 and 19 cells, so 19 are lit while the label says 36.00%. Values above
        // 100 end at 100.
        var meter = Kit.CellMeter();
        robot.Stage.Scene.Add(meter);
        meter.Restart(from);
        meter.FreshAcc(to);
        // The meter is still running towards the first value and ignores this one; otherwise each
        // row would end near 99.
        meter.FreshAcc(99);     // too early
        robot.Wait(1.5);
        Assert.Equal(lit, meter.Object.GetBelow<Panel>().Count(cell => cell.Color == Theme.Accent));
        Assert.Equal(label, meter.Object.GetBelow<Text>().Single().Layout.Plain);
    }

    [Fact]
    public void A_double_click_opens_a_picture_and_another_one_closes_it()
    {
        using var robot = Desk.OpenWithTask().Wait(2);
        Home.middle.Add(new SceneObject("thumbnail").Fill().OnClick(() => EnlargeImg.Show(Sprite.Load("Canvas/halo"))));
        foreach (var shown in new[] { true, false })
        {
            // A single click already opens the picture, so the second falls on what has just
            // appeared and must not close it. In the next round the first click closes it, and the
            // second must not open it again from the thumbnail beneath.
            robot.ClickAt(new(960, 540)).Wait(0.1).ClickAt(new(960, 540)).Wait(1);
            Assert.Equal(shown, robot.Find<EnlargeImg>() is not null);
        }
    }
}
