/*
 * Checks two ways of marking a phrase inside a text: a bar of light that fades by itself, and a
 * phrase that can be clicked to take a clue. Both widgets live on one page, which each test opens
 * anew on a running desktop.
 */
using Engine;

namespace Game.Tests;

public sealed class TextHighLightTests : IDisposable
{
    readonly Robot robot = Open(state: player => (player.isstarttask, player.videotiplist) = (true, [.. CallsOf("110001")]));
    /// <summary>
    /// Must stay below robot: fields are set in order, and a window needs the desktop that robot
    /// opens.
    /// </summary>
    readonly SceneObject page = Windows.Open("Dialog/textHighLight")!;

    public void Dispose() => robot.Dispose();

    [Fact]
    public void A_phrase_is_lit_for_a_moment_where_it_stands()
    {
        var light = page.GetBelow<TextHighLight>().Single();
        light.Init("One lamp in the window.", "the window");
        robot.Wait(0.1);
        var bar = light.Object.Children.Single().ScreenRect;
        Assert.True(bar.Contains(robot.PlaceOf("the window").X, robot.PlaceOf("the window").Y));
        robot.Wait(1);
        Assert.Empty(light.Object.Children);
        // A phrase that the text doesn't contain gets no bar, and no error.
        light.Init("One lamp in the window.", "a door");
        Assert.Empty(light.Object.Children);
    }

    [Fact]
    public void A_clicked_phrase_can_be_taken()
    {
        var clue = page.GetBelow<TextMoveHelper>().Single();
        clue.Init("He is at the Mission, and losing.", "the Mission");
        clue.iscanclick = false;
        robot.Wait(0.1).ClickPhrase("the Mission").Wait(1);
        Assert.Null(robot.Find("btn_add"));
        clue.iscanclick = true;
        robot.ClickPhrase("the Mission").Wait(0.1);
        // The button comes with a delay, so it is absent after 0.1 seconds and there within the
        // next one.
        Assert.Null(robot.Find("btn_add"));
        robot.See("btn_add", 1);
        // A click elsewhere puts the button away without taking the clue, and the phrase can be
        // clicked again.
        robot.Wait(0.5).ClickAt(new(300, 900)).Wait(0.5);
        Assert.Null(robot.Find("btn_add"));
        robot.ClickPhrase("the Mission").Wait(1).Click("btn_add").Wait(3);
        Assert.True(Clue.IsOwned("10022"));
        Assert.True(clue.iscanclick);
    }
}
