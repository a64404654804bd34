/*
 * Plays a whole stream in four rounds. The first three offer two neighbouring wishes and the last
 * only one; the robot refuses the first offered, accepts the last, and answers wrongly before it
 * answers rightly. The wishes that remain outlive the window, which is closed and opened again in
 * the second round. The end of the stream must bring its letter to the player's mailbox.
 */
using Data;
using Engine;

namespace Game.Tests;

public class OldStreamTests
{
    [Fact]
    public void Of_two_wishes_one_is_granted_however_often_the_player_is_wrong_until_only_the_last_is_left()
    {
        using var robot = Desk.OpenWithTask("110005");
        playerdata.livebroadtotaltime = 0;
        var stage = Windows.Open<LiveBroadcastingDialog>();
        for (var wish = 0; wish < 4; wish++)
        {
            robot.See("specialdanmu", 40);
            var before = stage.RemainingWishes;
            robot.Wait(0.6);
            var offered = stage.Object.GetBelow<SpecialDanmu>().ToArray();
            if (wish < 3) Assert.Equal(1, Array.IndexOf(before, offered[1].Wish) - Array.IndexOf(before, offered[0].Wish));
            else Assert.Equal(10, offered.Single().Wish.Id);
            // In the last round both indexes mean the same wish, which is thus refused first and
            // accepted afterwards.
            robot.Click(offered[0]).Click("btn_no").Click(offered[^1]).Wait(0.1).Click("btn_ok").Wait(0.2);
            // Neither is offered again. The last question leaves no wish.
            Assert.Equal(wish < 3 ? before.Except(offered.Select(one => one.Wish)) : [], stage.RemainingWishes);
            robot.Until(() => Clue.IsOwned(offered[^1].Wish.Clue), 5);
            if (wish == 1)
            {
                // After leaving, the chosen wish is open again.
                stage.Close();
                robot.Wait(1);
                // From here `stage` is a new window, while `offered` still holds pieces of the
                // closed one; only their wishes are read.
                stage = Windows.Open<LiveBroadcastingDialog>();
                robot.Wait(1).Click("btn_min").Wait(0.5).Shot("old-stream-small").Click("btn_min").Wait(0.5);
            }

            Answer("something else");
            Assert.False(stage.isover);
            if (wish < 3) Assert.False(LiveStream.NeedsArchive);
            else
            {
                robot.Wait(6).Shot("old-stream-archive").Click("liveBroadingEnterBtn").See<DNADialog>(2).Close();
                // The archive took the focus, so the input field is clicked before typing.
                robot.Wait(1).Click(stage.Object.GetBelow<InputField>().Single());
            }
            // Typed in capitals, because letter case must not matter.
            Answer(Clue.Text(Clue.Row(offered[^1].Wish.RightAnswer)!).ToUpperInvariant());
        }
        robot.Until(() => stage.isover, 60).See("^live_over", 0.1);
        stage.Close();
        var afterShow = Consequences.For(StoryEvent.Won, $"{ContestKind.Stream}");
        var letter = afterShow.First(follows => follows.Kind == ConsequenceKind.Mail).Value;
        robot.Until(() => playerdata.Mailbox(HomeScene.OwnMailbox)?.ContainsKey(letter) == true, 10);

        // Waits until sending is possible again, since an answer can block the button for a while.
        void Answer(string words) =>
            robot.Until(() => robot.See("btn_send").Get<Button>()!.Interactable, 10).Type(words).Press(Key.Enter).Wait(1);
    }
}
