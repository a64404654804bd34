/*
 * Tries the common course of a contest on `Race`, a small contest whose outcome a test decides by
 * setting `Word`. `Begin` starts it, queues a call of the story and hears the contest's own call,
 * after which the ten seconds run. From there the tests win, lose, interrupt or give up, and read
 * from `Told` which steps of the contest were run and in what order.
 */
using Data;
using Engine;

namespace Game.Tests;

/// <summary>What all contests share, tried on a contest that asks only for a word.</summary>
public class ContestTests
{
    sealed class Race(bool keepsCase = true) : Contest
    {
        /// <summary>
        /// Outlives a retry, because the same `Race` is played again; `TimeLeft` is replaced by a
        /// new clock each time.
        /// </summary>
        public readonly List<string> Told = [];
        public CountDown TimeLeft = null!;
        public string Word = "";

        protected override ContestKind? Kind => ContestKind.Digging;      // any kind will do
        protected override Failure Failure => new("^mission_faild03_3", "^mission_faild04_3", keepsCase);

        protected override Routine Play()
        {
            Told.Add("begins");
            (Desk.Music, Desk.HidesDesk, Desk.LocksDock) = (Tracks.LampNight, true, true);
            // The clock is made only after this call, so listening costs no time.
            yield return Ring("3700001");
            Open<NoItemDialog>().Object.Add((TimeLeft = CountDown.Make(Theme.Desk)).At(0, 300, 270, 92));
            TimeLeft.SetTime(10);
            TimeLeft.TimeUp += () => Lose();
            TimeLeft.RestartTime();
            yield return Until(() => Word != "");
            if (Word == "wrong")
            {
                Lose();
                // Leaves before `SaveWin`, since coming to the end of `Play` counts as winning.
                yield break;
            }
            SaveWin();
            Told.Add("ends");
        }

        /// <summary>
        /// Keeps "contest Digging" in `playerdata.due` until `SaveWin`; the last test relies on it.
        /// </summary>
        internal override bool SurvivesLeaving => true;

        protected override void AfterWin() => Told.Add("won");

        protected override Routine Lost()
        {
            Told.Add("lost");
            // Without this, a retry after "wrong" would find the word still set and lose again at
            // once.
            Word = "";
            yield return RingAboutFailure("race");
        }
    }

    static Robot Open() => Desk.Open(state: player => player.isstarttask = true).Wait(1);

    static Robot Begin(Robot robot, Race race)
    {
        race.Begin();
        // Has to come after `race.Begin`, so that the call finds a contest running and is held
        // back.
        Home.ShowVideoTip("3700009");       // a call of the story, which has to wait
        robot.HearCall();
        Assert.False(Home.isshowvideo);
        Assert.False(Home.computerButtonBox.iscanclick);
        return robot;
    }

    [Fact]
    public void A_player_who_comes_to_the_end_has_won_and_the_desk_is_free_again()
    {
        using var robot = Open();
        var race = new Race();
        Begin(robot, race);
        Assert.True(Home.iszhibojian);
        race.Word = "right";
        robot.Wait(0.1);
        Assert.Equal(["begins", "ends", "won"], race.Told);
        Assert.Null(Contest.Find<Race>());
        Assert.Null(Windows.Find<NoItemDialog>());
        Assert.False(Home.iszhibojian);
        Assert.True(Home.isshowvideo);      // the call that had to wait
        robot.HearCall();
        Assert.True(Home.computerButtonBox.iscanclick);
    }

    [Theory]
    [InlineData("wrong")]
    [InlineData("")]        // the time runs out
    public void A_lost_contest_can_be_tried_again_and_no_call_comes_in_between(string word)
    {
        using var robot = Open();
        // Left over from a chat: the player quit before the message was shown.
        TaskFailed.FailedTalk = (new(PaperKind.Chat, [new(ProofKind.Text, "^home01")]), "");
        var race = new Race();
        // Of the ten seconds about eight are left, so in the row without a word the time runs out
        // within the 12 seconds allowed below.
        Begin(robot, race).Wait(2);
        race.Word = word;
        Consequences.Do("comment phone");       // the player's phone call has just failed, too
        robot.Until(() => Home.isshowvideo, 12, "a word about it");
        robot.HearCall();
        var again = robot.See("readgame", 10);
        Assert.Empty(robot.See<TaskFailed>().Object.GetBelow<FitToContent>());
        robot.Click(again).Wait(1);
        Assert.Equal(["begins", "lost", "begins"], race.Told);
        // The story's call is still waiting after the loss and the new beginning.
        Assert.Equal(["ring 3700009"], Home.needshowvideolist);
        robot.HearCall();
        Assert.Equal(10, race.TimeLeft.SecondsLeft);
        Assert.Single(Windows.All, window => window.Get<NoItemDialog>() is not null);
    }

    [Fact]
    public void Its_clock_stands_in_the_menu_during_calls_behind_other_programs_and_while_something_else_needs_all_attention()
    {
        using var robot = Open();
        var race = new Race();
        Begin(robot, race).Wait(3.5);
        var left = race.TimeLeft.SecondsLeft;
        // About 6.5 of the ten seconds should remain.
        Assert.InRange(left, 6, 9);

        gameManager.saveManager.ShowPausePanel();
        robot.Wait(20).Press(Key.Escape).Wait(0.3);
        robot.Host.Inject(new(InputKind.FocusLost));
        robot.Wait(20).Host.Inject(new(InputKind.FocusGained));
        var board = new Takeover { PausesClocks = true };
        Home.Object.Add(board);
        robot.Wait(20);
        board.Object.Destroy();
        Consequences.Do("comment chat");
        Assert.False(Home.isshowvideo);
        // Unlike `ShowVideoTip`, this call comes through during the contest, and the clock has to
        // stand while it lasts.
        Home.Ring(Talks.Find("3700009"), "");
        robot.Wait(20);
        // Four interruptions of 20 seconds have passed, and any one of them would have emptied the
        // clock. One second is allowed for the short moments between them.
        Assert.InRange(race.TimeLeft.SecondsLeft, left - 1, left);
    }

    [Theory]
    [InlineData(true, "10001")]
    [InlineData(false, "")]
    public void Giving_up_leads_to_the_title_and_keeps_the_case_or_not(bool keepsCase, string clue)
    {
        using var robot = Open();
        playerdata.itemlist.Add("10001");
        var race = new Race(keepsCase);
        Begin(robot, race);
        race.Lose();
        robot.Wait(0.5).HearCall();
        robot.Click(robot.See("bakmain", 10)).Wait(0.5).Shot("contest-give-up-" + (keepsCase ? "keep" : "lose")).Click(robot.See<TaskFailed>().Object.GetBelow<DeleteWindow>().Single().okButton);
        robot.Until(() => robot.Stage.SceneName == "home", 3).Wait(1);
        // The clue was found after the desk was opened: it is still there if the contest keeps the
        // case, and the list is empty if not.
        Assert.Equal(clue, string.Join(' ', playerdata.itemlist));
    }

    [Fact]
    public void A_contest_that_goes_on_after_the_player_had_quit_is_due_until_it_is_won()
    {
        using var robot = Open();
        var race = new Race();
        race.Begin();
        robot.HearCall();
        Assert.Contains("contest Digging", playerdata.due!);
        race.Word = "right";
        // Time for `Play` to notice the word and reach `SaveWin`, which takes the entry out.
        robot.Wait(0.2);
        Assert.DoesNotContain("contest Digging", playerdata.due!);
    }
}
