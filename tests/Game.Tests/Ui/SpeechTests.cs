/*
 * Checks the replies a player picks in a talk, the rule for when a press counts on something new
 * under the pointer, and the effect that types a text letter by letter. The robot's clicks, pauses
 * and small movements stand for a player's hand, and counters or strings record which action ran
 * and in what order. Replies are tested through the group that shows them, the press rule on bare
 * scene objects. Since time decides nearly every result, the waits belong to what is tested and
 * can't be shortened freely.
 */
using System.Numerics;
using Engine;

namespace Game.Tests;

public sealed class SpeechTests : IDisposable
{
    readonly Robot robot = new();

    public SpeechTests() => GameManager.EnsureLoaded();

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
        // Kept so that its place can be clicked again after the choice.
        var second = robot.See("reply1");
        robot.Hover(second).Shot("replies-" + language);
        // True means that the click was used up. With three replies it still picks none, as the
        // list below shows.
        Assert.True(group.TryHandleClick());      // the player has to choose
        // The first click picks reply 1. The clicks that follow, on the same place and on another
        // reply, come too late to add a second pick.
        robot.Click(I18N.instance.getValue("^btn_no")).ClickAt(Robot.Middle(second)).Click("reply2");
        Assert.Equal([1], picked);
        Assert.DoesNotContain(group.Object, robot.Wait(1.1).OnScreen);

        // The same group serves again, and its numbers start at 0.
        group.SetSelect(["^btn_ok"], picked.Add);
        robot.Wait(0.5).Click("reply0");
        Assert.Equal([1, 0], picked);
        group.SetSelect(["^btn_ok"], picked.Add);
        robot.Wait(0.5);
        Assert.True(group.TryHandleClick());      // too soon to have read it
        Assert.Equal([1, 0], picked);
        // At half a second the click was used up without effect; at 0.9 s it picks the one reply
        // there is. After that the group has nothing left to handle and returns false.
        robot.Wait(0.4);
        Assert.True(group.TryHandleClick());      // nothing to choose
        Assert.False(group.TryHandleClick());
        Assert.Equal([1, 0, 0], picked);
    }

    /// <summary>
    /// Replies appear under a pointer that is clicking through a talk, and is never quite still.
    /// Its first clicks only get a visible response; further clicks on the reply choose it.
    /// </summary>
    [Theory]
    [InlineData(0.25), InlineData(0.7), InlineData(1.1), InlineData(1.7)]
    public void A_player_who_clicks_an_answer_again_gets_it_within_two_seconds(double pace)
    {
        var group = Kit.Replies();
        robot.Stage.Scene.Add(group);
        // NaN stands for "not picked yet" and ends up as the seconds from appearing to being
        // picked.
        var (picked, at) = (double.NaN, new Vector2(960, 570));
        // The pointer presses here before the replies exist, so they come up under a hand that is
        // already clicking.
        robot.ClickAt(at);
        var came = Clock.Now;
        group.SetSelect(["^btn_yes", "^btn_no", "^btn_cancel"], _ => picked = Clock.Now - came);
        robot.Wait(0.3);
        // Makes sure that a reply really lies under the point; otherwise the clicks below would
        // prove nothing.
        Assert.Contains(robot.Stage.Input.HitAll(at), o => o.Name.StartsWith("reply", StringComparison.Ordinal));
        // Twelve clicks are enough at the fastest pace too: 12 times 0.25 s is 3 s, more than the
        // 2.25 s allowed.
        for (var i = 0; i < 12 && double.IsNaN(picked); i++)
        {
            // Moves by at most 2 pixels across and 1 down, like a hand that isn't quite still.
            robot.ClickAt(at + new Vector2(i % 3, i % 2));
            if (i == 0) robot.Wait(0.2).Shot("replies-wait");
            robot.Wait(pace);
        }
        // The pace is added because a click may fall just short of two seconds, and the next comes
        // one pace later. If nothing was picked, NaN sorts below 1 and fails as well.
        Assert.InRange(picked, 1, 2 + pace);
    }

    /// <summary>
    /// A press is meant for the object that was there when the pointer came or last pressed
    /// something. A new object accepts presses after a second of rest, or two seconds of pressing.
    /// </summary>
    [Theory]
    [InlineData("rests", false), InlineData("trembles", false), InlineData("moves there", true), InlineData("has gone", false), InlineData("scrolls", true), InlineData("held it", true)]
    public void A_press_counts_only_for_an_object_that_was_there_long_enough(string hand, bool isMeant)
    {
        var pressed = 0;
        SceneObject Button(string name, Action action) => new SceneObject(name).At(0, 0, 300, 300).OnClick(action);
        var (at, elsewhere) = (new Vector2(960, 540), new Vector2(300, 300));
        var below = Button("below", () => pressed++);
        SceneObject above = null!;
        // In the last two kinds of case the upper button removes itself when pressed and uncovers
        // the lower one; in the others it counts the press.
        above = Button("above", () => { if (hand is "has gone" or "held it") above.Destroy(); else pressed++; });
        if (hand is "has gone" or "held it") robot.Stage.Scene.Add(below);
        (hand == "held it" ? below : robot.Stage.Scene).Add(above.Hide());
        // Sets the place of the last press before the button appears: elsewhere for a pointer that
        // moves there later, and right under the button for the rest.
        if (hand == "moves there") robot.ClickAt(elsewhere); else robot.ClickAt(at);
        // The first click may have hit the lower button, which doesn't count here.
        pressed = 0;
        above.Active = true;
        // A tremble is a click one pixel away. Where the upper button has to be pressed first,
        // three seconds of rest let it accept that press.
        if (hand == "trembles") robot.ClickAt(at + Vector2.One); else robot.Wait(hand is "has gone" or "held it" ? 3 : 0.1);
        if (hand == "scrolls") robot.Host.Inject(new(InputKind.Wheel, Amount: 1));
        robot.ClickAt(at);
        // The first of the two clicks removed the upper button, and this one meets the lower. It
        // counts if the lower button held the upper one as its child, not if it merely lay
        // beneath.
        if (hand is "has gone" or "held it") robot.ClickAt(at);
        Assert.Equal(isMeant ? 1 : 0, pressed);
        // After more than a second of rest a press counts in each case, which adds one to the
        // result above.
        robot.Wait(1.1).ClickAt(at);
        Assert.Equal(isMeant ? 2 : 1, pressed);
    }

    /// <summary>Replies appear in a call, and cards in a chat, under a pointer that is clicking through it.</summary>
    [Fact]
    public void What_comes_up_in_something_leaves_it_the_next_press()
    {
        var pressed = "";
        var inner = new SceneObject("inner").At(0, 0, 100, 100).OnClick(() => pressed += "i").Hide();
        robot.Stage.Scene.Add(new SceneObject("outer").At(0, 0, 300, 300).OnClick(() => pressed += "o").WithChildren(inner));
        var at = new Vector2(960, 540);
        robot.ClickAt(at);
        inner.Active = true;
        // The first click met the outer object alone. Half a second after the inner one appears, a
        // click still goes to the outer; after 1.1 s of rest the inner one gets it. Together that
        // is "ooi".
        robot.Wait(0.5).ClickAt(at).Wait(1.1).ClickAt(at);
        Assert.Equal("ooi", pressed);
    }

    [Fact]
    public void A_sign_that_is_made_anew_is_the_same()
    {
        var pressed = 0;
        // Builds an equal sign each time, with the same name, place and picture, but as a new
        // object.
        SceneObject Sign() =>
            new SceneObject("sign").At(0, 0, 100, 100).OnClick(() => pressed++).WithChildren(Kit.Icon("back", 40));
        var sign = Sign();
        robot.Stage.Scene.Add(sign);
        robot.ClickAt(new(960, 540));
        sign.Destroy();
        robot.Stage.Scene.Add(Sign());
        // After 0.2 s a new object would normally refuse the press. This one takes the place of an
        // equal sign that was just pressed, so the press counts.
        robot.Wait(0.2).ClickAt(new(960, 540));
        Assert.Equal(2, pressed);
    }

    [Fact]
    public void A_text_is_typed_at_its_pace_finished_early_and_taken_back()
    {
        var label = Kit.OneLine("").At(0, 0, 600, 40);
        // Slower than the slowest pace, which is used instead.
        var type = new TypewriterEffect { charsPerSecond = 0.5f, issound = true };
        robot.Stage.Scene.Add(label.Object.With(type));
        var typed = 0;
        type.Typed += () => typed++;

        // The second argument comes before the first, and tags aren't counted as characters. At
        // 0.5 characters a second, "The lan" would take 14 s; it is there after 0.35 s.
        type.StartEffect("<b>lantern</b>", "The ");
        robot.Wait(0.35);
        Assert.Equal("The lan".Length, label.VisibleCharacters);
        type.StartDeleteEffect();       // has no effect during typing
        robot.Wait(0.1);
        // Shows the rest at once. Typed is raised once for the whole text, not again when the
        // usual time has passed.
        type.Finish();
        Assert.True(label.VisibleCharacters >= "The lantern".Length);
        robot.Wait(1);
        Assert.Equal(1, typed);

        type.StartDeleteEffect();
        // Time enough to take back the eleven characters one after another.
        robot.Wait(1.3);
        Assert.Equal("", label.Content);

        type.StartSlowEffect("ab", 2);
        robot.Wait(1.5);
        Assert.Equal(1, label.VisibleCharacters);
    }
}
