/*
 * Enlarges a post, an article, a letter and a chat, and checks that a clue can be taken there and
 * how the enlarged view closes. Each test opens its text and clicks btn_zoom. Take then needs an
 * open ScalePanel, adds the clue through the notebook and leaves the panel closed.
 */
using Engine;

namespace Game.Tests;

/// <summary>Posts, articles, letters and chats can be enlarged, and clues taken there.</summary>
public class ZoomTests
{
    /// <summary>Clicks twice on the edge of the enlarged text, where there is no clue.</summary>
    static void DoublePress(Robot robot, double pause)
    {
        // The point lies 8 pixels inside the left edge, at half of a screen height of 1080.
        var shown = robot.See<ScalePanel>().Object.GetBelow<ScrollView>().First().Object.ScreenRect;
        var edge = new System.Numerics.Vector2(shown.Left + 8, 540);
        robot.ClickAt(edge).Wait(pause).ClickAt(edge).Wait(0.1);
    }

    static void Take(Robot robot, string clue)
    {
        var panel = robot.See<ScalePanel>().Object;
        var mark = panel.GetBelow<MultiplyTextRedImage>().First(mark => mark.itemid == clue);
        // The mark's first child is what gets clicked, so it is scrolled into view first.
        mark.Object.GetAbove<ScrollView>()!.BringIntoView(mark.Object.Children[0]);
        robot.Wait(0.2).Click(mark.Object.Children[0]).Wait(0.5).Shot("zoom-" + clue).Click("btn_add").Wait(1).Shot($"zoom-{clue}-taken").Wait(2);
        Assert.Contains(clue, playerdata.itemlist);
        // The notebook goes first, so that the next clicks reach the panel.
        Home.notebook.Hide();
        robot.Wait(0.5);
        // Two clicks 0.3 s apart are no double click and leave the panel open, while 0.05 s closes
        // it. The wait between the pairs keeps the last slow click from counting with the first
        // quick one.
        DoublePress(robot, 0.3);
        Assert.NotNull(robot.Find<ScalePanel>());
        robot.Wait(0.3);
        DoublePress(robot, 0.05);
        robot.Wait(0.5);
        Assert.Null(robot.Find<ScalePanel>());
    }

    [Fact]
    public void A_post_and_an_article()
    {
        using var robot = BrowserTests.Open();
        Home.OpenPage("20114", asOwner: false);
        robot.Wait(2).Click(robot.ScrollTo(robot.Stage.Root.Walk().Last(o => o.Name == "socialitem1").Find("btn_zoom")!)).Wait(0.5);
        Take(robot, "10021");
        Home.OpenPage("20117", asOwner: false);
        robot.Wait(2).Click("btn_zoom").Wait(0.5).Shot("zoom-article").Press(Key.Escape).Wait(0.5);
        Assert.Null(robot.Find<ScalePanel>());
        // A single click beside the text closes the panel too, and the article stays open below.
        robot.Click("btn_zoom").Wait(0.5).ClickAt(new(40, 540)).Wait(0.5);
        Assert.Null(robot.Find<ScalePanel>());
        Assert.NotNull(robot.Find("txt_title"));
    }

    [Fact]
    public void A_letter()
    {
        using var robot = Desk.Open(state: player => player.isstarttask = true);
        robot.Wait(2).Click("mailNotice").Wait(1).Click("My father").Wait(0.5).Click("btn_zoom").Wait(0.5);
        Take(robot, "10002");
        // Closing the enlarged text must lead back to the letter, not to the list.
        Assert.NotNull(robot.Find("backButton"));
    }

    [Fact]
    public void A_chat()
    {
        using var robot = Desk.Open(state: player => player.isstarttask = true);
        robot.Wait(1).Click("tool1").Wait(0.5);
        // The order in the tree matters: the first field takes the account and the second the
        // password.
        var fields = robot.See<ChatLogin>().Object.GetBelow<DragInputField>().ToArray();
        fields[0].SetContent("tb500311", true);
        fields[1].SetContent("Nine1950", true);
        robot.Click("loginBtn").Wait(2.2);
        robot.Click(robot.OnScreen.First(o => o.Get<ChatList>() is not null)).Wait(1).Click("btn_zoom").Wait(0.5).Shot("zoom-chat");
        Take(robot, "10017");
    }
}
