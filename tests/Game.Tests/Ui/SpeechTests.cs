using System.Numerics;
using Engine;

namespace Game.Tests;

public sealed class SpeechTests : IDisposable
{
    readonly Robot robot = new();

    public SpeechTests() => GameManager.Ready();

    public void Dispose() => robot.Dispose();

    [Theory]
    [InlineData("en")]
    [InlineData("cn")]
    public void One_reply_is_picked_once(string language)
    {
        I18N.instance.setLanguage(language.ToUpperInvariant());
        var group = Kit.Replies();
        robot.Stage.Scene.Add(group);
        var picked = new List<int>();
        group.SetSelect(["^btn_yes", "^btn_no", "^btn_cancel"], picked.Add);
        robot.Wait(0.5);
        var second = robot.See("reply1");
        robot.Hover(second).Shot("replies-" + language).Press(Key.Space);       // one has to choose
        robot.Click(I18N.instance.getValue("^btn_no")).ClickAt(Robot.Middle(second)).Click("reply2");
        Assert.Equal([1], picked);
        Assert.DoesNotContain(group.Object, robot.Wait(1.1).OnScreen);

        group.SetSelect(["^btn_ok"], picked.Add);
        robot.Wait(0.5).Click("reply0");
        Assert.Equal([1, 0], picked);
        group.SetSelect(["^btn_ok"], picked.Add);
        robot.Wait(0.5).Press(Key.Space);       // meant for the line before
        Assert.Equal([1, 0], picked);
        robot.Wait(1).Press(Key.Space).Press(Key.Space);
        Assert.Equal([1, 0, 0], picked);
    }

    /// <summary>The replies come up under a hand that clicks a talk on, and is never quite still. It sees that its clicks are felt, and that they choose nothing until it has rested.</summary>
    [Theory]
    [InlineData(0.25), InlineData(0.7), InlineData(1.1), InlineData(1.5)]
    public void Whoever_only_clicks_on_chooses_nothing(double pace)
    {
        var group = Kit.Replies();
        robot.Stage.Scene.Add(group);
        var (picked, at) = (new List<int>(), new Vector2(960, 570));
        robot.ClickAt(at);
        group.SetSelect(["^btn_yes", "^btn_no", "^btn_cancel"], picked.Add);
        robot.Wait(0.3);
        Assert.Contains(robot.Stage.Input.HitAll(at), o => o.Name.StartsWith("reply", StringComparison.Ordinal));
        for (var i = 0; i < 12; i++)
        {
            robot.ClickAt(at + new Vector2(i % 3, i % 2));
            if (i == 0) robot.Wait(0.2).Shot("replies-wait");
            robot.Wait(pace);
        }
        Assert.Empty(picked);
        robot.Wait(1.9 - pace).ClickAt(at);
        Assert.Single(picked);
    }

    [Fact]
    public void Whoever_scrolls_what_has_come_up_under_the_hand_reads_on()
    {
        var view = Kit.Scroll(new SceneObject("long").At(0, 0, 600, 3000));
        robot.Stage.Scene.Add(view.Object.At(0, 0, 600, 600));
        robot.Hover(view.Object);
        var before = view.Content!.Y;
        Echo.Over(robot.Stage.Scene);
        robot.Scroll(view.Object, -3);
        Assert.NotEqual(before, view.Content.Y);
    }

    [Fact]
    public void A_text_is_typed_at_its_pace_finished_early_and_taken_back()
    {
        var label = Kit.Label("", wrap: false).At(0, 0, 600, 40);
        var type = new TypewriterEffect { charsPerSecond = 0.5f, issound = true };     // more than the slowest
        robot.Stage.Scene.Add(label.Object.With(type));
        var typed = 0;
        type.Typed += () => typed++;

        type.StartEffect("<b>lantern</b>", "The ");
        robot.Wait(0.35);
        Assert.Equal("The lan".Length, label.Shown);
        type.StartDeleteEffect();       // not while it types
        robot.Wait(0.1);
        type.Finish();
        Assert.True(label.Shown >= "The lantern".Length);
        robot.Wait(1);
        Assert.Equal(1, typed);

        type.StartDeleteEffect();
        robot.Wait(1.3);
        Assert.Equal("", label.Content);

        type.StartSlowEffect("ab", 2);
        robot.Wait(1.5);
        Assert.Equal(1, label.Shown);
    }
}
