/*
 * Tries out widgets one at a time, each test with a robot of its own, by letting time pass and
 * looking at what is on the screen before and after. The effects come from a template added to the
 * scene; the notices, the toolbar and the attachments need an open desktop.
 */
using Engine;

namespace Game.Tests;

/// <summary>Small widgets that no screen uses: effects, notices, a toolbar, attachments.</summary>
public sealed class SpareWidgetTests
{
    [Fact]
    public void Effects_end_where_they_should()
    {
        using var robot = new Robot();
        GameManager.EnsureLoaded();
        Templates.Create("kit-spare-effects", robot.Stage.Scene);
        robot.Wait(0.5);
        // The title is late on purpose: absent after 0.5 seconds, there after 2.5.
        Assert.DoesNotContain(I18N.Say("^game_title"), robot.Words);
        robot.Wait(2).See("^game_title");
        // By now the card must have come to rest on the last of its points.
        var card = robot.See<CardSpawn>();
        Assert.True((card.points[^1].Position - card.Object.Position).Length() < 0.01f);

        var drifts = robot.See<EffectMove>().Object;
        var from = drifts.X;
        robot.Wait(1);
        Assert.True(drifts.X < from);
        robot.Wait(13);
        Assert.False(drifts.Alive || card.Alive);
        Assert.Null(robot.Find<ImgRip>());
    }

    [Fact]
    public void An_interface_comes_nearer_unless_the_player_wants_it_still()
    {
        using var robot = new Robot();
        GameManager.EnsureLoaded();
        Templates.Create("kit-spare-effects", robot.Stage.Scene);
        var near = robot.See<CameraMove>().Object;
        robot.Click(near).Wait(1);
        Assert.Equal(1.3f, near.Scale.X);
        robot.Click(near).Wait(1);
        Assert.Equal(1, near.Scale.X);
        // With this preference at 0 a click leaves the scale at 1, where the first click above
        // made it 1.3.
        Preferences.Set("cameramove", 0);
        robot.Click(near).Wait(1);
        Assert.Equal(1, near.Scale.X);
        Preferences.Delete("cameramove");
    }

    [Fact]
    public void One_place_says_one_thing_at_a_time()
    {
        using var robot = Open();
        var place = Home.middle;
        AlertBox.Say(place, "^getitem");
        AlertBox.Say(place, "^download02");
        // Only the first of the three is shown. The others are dropped and not queued: the third
        // is still absent 3.7 seconds later, and the place takes a new notice after 4.2.
        ErrorDialog.Say(place, "^analy_faile");
        robot.Wait(0.1).See("^getitem");
        Assert.Null(robot.Find("^download02"));
        robot.Wait(3.6);
        Assert.Null(robot.Find("^analy_faile"));
        robot.Wait(0.5);
        AlertBox.Say(place, "^download02");
        robot.See("^download02");
    }

    [Fact]
    public void The_bar_of_tools_opens_what_the_dock_has()
    {
        using var robot = Open(state: player => player.isstarttask = true);
        Windows.Open("Dialog/buttonBox");
        robot.Wait(0.5).Click("btn" + ComputerButtonBox.Persons).Wait(0.5);
        Assert.NotNull(Windows.Find<SqlDialog>());
    }

    [Fact]
    public void An_attachment_is_fetched_once_and_filed()
    {
        using var robot = Open(state: player => player.isstarttask = true);
        Attachments.Open("10001", "10002");
        robot.Wait(0.5);
        // Looks the button up at each call, so the last check reads its state after the fetch.
        Button Get(string clue) => robot.See("item" + clue).Find("btn_get")!.Get<Button>()!;
        robot.Click(Get("10001").Object).Click(Get("10002").Object).Wait(2.5);
        // Fetching takes between 2.5 and 6.5 seconds. The second click falls into that time and
        // files nothing, so 10001 stays alone in the list.
        Assert.Empty(playerdata.itemlist);
        robot.Wait(4);
        Assert.Equal(["10001"], playerdata.itemlist);
        Assert.False(Get("10001").Interactable);
    }
}
