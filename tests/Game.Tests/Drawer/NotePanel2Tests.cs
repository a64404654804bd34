/*
 * Fills the panel with a note for wish 0 and two for the bomb, number 11, then completes and
 * removes them. What is on the panel and what `playerdata.hopelist` remembers are checked apart.
 */
namespace Game.Tests;

public sealed class NotePanel2Tests
{
    [Fact]
    public void A_wish_comes_true_once_and_the_bomb_keeps_its_notes()
    {
        using var robot = Open("110005");
        var panel = Windows.Open<NotePanel2>();
        panel.AddItem(0, "10531");
        panel.AddItem(11, "10530");
        panel.AddItem(11, "10534");
        robot.Wait(0.2).See("note10531");

        panel.CompeleteHope(0);
        panel.CompeleteHope(0);
        robot.Wait(2).See("^Select_Chapter02");
        Assert.Null(robot.Find("note10531"));
        Assert.Single(robot.OnScreen, o => o.Name == "noteitem_over");
        // Completing twice leaves one sign and one entry.
        Assert.Equal([0], playerdata.hopelist);

        panel.DestroyAllHopeItem();
        robot.Wait(0.1);
        Assert.Null(robot.Find("noteitem_over"));
        // Removing the signs does not make the wish open again.
        Assert.Equal([0], playerdata.hopelist);

        panel.DestroyBoomItem("10530");
        // The bomb's heading stays while one of its notes is left.
        robot.Wait(0.1).See(I18N.Say("^hope_bomb"));
        panel.DestroyBoomItem("10534");
        robot.Wait(0.1);
        Assert.DoesNotContain(I18N.Say("^hope_bomb"), robot.Words);
    }
}
