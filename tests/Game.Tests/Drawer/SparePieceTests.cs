/*
 * Plays with one template of spare pieces, built anew for each test, and checks how its slots,
 * hour questions and input field judge an answer. xUnit makes a new instance per test, so the
 * constructor gives each one its own robot and scene, and Dispose ends them.
 */
using Engine;

namespace Game.Tests;

public sealed class SparePieceTests : IDisposable
{
    readonly Robot robot = new();

    public SparePieceTests()
    {
        GameManager.EnsureLoaded();
        Templates.Create("kit-spare-pieces", robot.Stage.Scene);
    }

    public void Dispose() => robot.Dispose();

    [Fact]
    public void A_word_fills_every_slot_it_passes_over()
    {
        var left = robot.See("slot0").Get<SelectItem>()!;
        var right = robot.See("slot1").Get<SelectItem>()!;
        var word = robot.See("label1");
        var home = word.Position;
        // The path goes on past both slots to (1300, 900), so they take the word in passing and
        // not from the drop. Word 1 is right for slot1 only, hence (1, 1, false, true).
        robot.DragAlong(Robot.Middle(word), Robot.Middle(left), Robot.Middle(right), new(1300, 900)).Wait(0.5);
        Assert.Equal((1, 1, false, true), (left.answerid, right.answerid, left.IsRight(), right.IsRight()));
        Assert.Equal(home, word.Position);
    }

    [Fact]
    public void Each_hour_wants_its_answer_and_then_the_next_one_begins()
    {
        var hours = robot.Stage.Scene.GetBelow<QuestionPanel>().ToArray();
        void Lay(int answer, int hour) => robot.Drag(robot.See("answer" + answer), hours[hour]);
        Lay(0, 0);                      // too early: answers aren't accepted yet
        robot.Wait(3);
        Assert.Equal((false, true), (hours[0].isok, hours[0].iscanclick));
        // Hour 0 accepts answers by now but wants answer 0, so answer 1 must leave it unsolved.
        Lay(1, 0);
        robot.Wait(1);
        Assert.False(hours[0].isok);
        for (var i = 0; i < 3; i++)
        {
            // Checked before each answer: the last step may appear only after the third.
            Assert.Null(robot.Find("laststep"));
            Lay(i, i);
            robot.Wait(3);
            Assert.True(hours[i].isok);
        }
        robot.See("laststep", 0.1);
        Assert.Null(robot.Find("answer2"));
    }

    [Fact]
    public void A_question_tells_what_follows_from_the_right_choice()
    {
        robot.Click("inputField").Wait(0.5).Click("^spare_word1").Wait(1.5);
        Assert.Null(robot.Find("^spare_result"));
        robot.Click("inputField").Wait(0.5).Click("^spare_word2").Wait(1.5).See("^spare_result", 0.1);
        Assert.True(robot.See<ProcessItem>().IsRight());
    }
}
