/*
 * Tests the board of goals and the sign that names a way to a clue. CompleteItem takes answer
 * numbers joined by semicolons; the board then shows their words and its progress, and offers the
 * button for handing in when enough are there.
 */
using Engine;

namespace Game.Tests;

public sealed class GoalBoxTests
{
    [Fact]
    public void Answers_fill_the_board_until_the_case_can_be_handed_in()
    {
        using var robot = Open(state: player => (player.isstarttask, player.videotiplist) = (true, [.. CallsOf("110001")]));
        var board = GoalBox.OpenSample();
        robot.See("^mission_content10");
        Assert.DoesNotContain("Nine1950", robot.Words);

        board.CompleteItem("99;0");
        board.CompleteItem("8;1");
        robot.Wait(3).See("Nine1950");
        board.CompleteItem("8");        // counts only once
        robot.Wait(3);
        // Answer 8 already came with "8;1", so giving it again must leave the figure at 50.00.
        Assert.Contains("50.00", robot.Words);
        Assert.Null(robot.Find("btn_sumbit"));

        robot.Click(robot.See("^tab_crack")).Wait(0.5);
        Assert.DoesNotContain("Nine1950", robot.Words);
        // The first press on the tab hides its answers, the second brings them back.
        robot.Click(robot.See("^tab_crack")).Wait(0.5).See("Nine1950");

        board.CompleteItem("3;4");
        robot.See("Seamen's Mission");
        robot.Click("btn_sumbit").Wait(1);
        Assert.NotNull(Windows.Find<MissionResult>());
    }

    [Fact]
    public void An_unknown_way_changes_only_the_words()
    {
        using var robot = Open();
        var way = new ClueMethod("^tab_crack");
        var sign = way.Object.GetBelow<Image>().Single();
        way.Init("by luck");
        // The picture stays as the constructor set it; the words are replaced.
        Assert.Equal(("Icon/tool-password", "by luck"), (sign.Source, way.Object.GetBelow<Text>().Single().Content));
    }
}
