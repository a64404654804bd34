/*
 * Plays a live show as its viewer would: wait for a wish, search for the answer in time, send it,
 * then go on to the question of the show and the last wish. In playerdata, livebroadingstep is 1
 * during the three wishes, 2 while the question is asked, 3 while its clues are gathered and 4 for
 * the last wish; hopestep is -1 before the first wish. Grant and GrantLast move the show on and
 * wait through Watch, which also gives the replies. Again restarts the game in between, and Fail
 * checks a lost show.
 */
using Data;
using Engine;

namespace Game.Tests;

/// <summary>
/// ORZ's live show from the first call to the last good night, with wrong answers, missed deadlines and restarts.
/// </summary>
public sealed class LiveStreamTests
{
    /// <summary>
    /// First is the clue of wish 0. Date, Hospital and Born are taken together from one page, Tie
    /// answers the last wish and Strangers is a wrong answer to it; Letter is a key in the mailbox,
    /// not a clue.
    /// </summary>
    const string First = "10530", Born = "10559", Date = "10564", Hospital = "10565", Tie = "10592", Strangers = "10562", Letter = "1500107";

    static LiveStream Show => StreamPlayer.Stream;

    [Theory]
    [InlineData("en", 1920, 1080, 0, 2, 5)]
    [InlineData("cn", 1600, 1200, 1, 4, 8)]
    public void Three_wishes_and_one_more_are_granted(string language, int width, int height, params int[] wishes)
    {
        using var me = StreamPlayer.Open(language, "on-air", null, width, height);
        // Draw runs again at every half-second pass until the first wish begins, so the chosen
        // wishes replace whatever the introduction has put in the lists.
        Watch(me, () => playerdata.hopestep == 0, 90, "call", () => Draw(wishes));
        foreach (var id in wishes) Grant(me, id);
        GrantLast(me);
        Watch(me, () => playerdata.iszhiboover, 120, "answer");

        me.Robot.Wait(2);
        me.Look("desk");
        // Wishes 0, 2 and 5 give 0;1, 2;1, 5;1 and then 10;1, where 10 is the ID of the last wish.
        Assert.Equal([.. wishes.Select(id => id + ";1"), "10;1"], playerdata.compeletehopelist);
        Assert.Contains(Letter, playerdata.Mailbox(HomeScene.OwnMailbox)!.Keys);
        Assert.Null(LiveStream.OnAir);
        Assert.False(Home.IsTakenOver);
        Assert.Empty(playerdata.temporaryhopelist);
        Assert.Empty(Home.zhibojiannotebook!.alltablist);       // the hunt begins with an empty evidence box of its own

        // After coming back the stage is dark, and everything is kept.
        Reopen(me);
        me.Robot.See("^live_over");
        me.Robot.Until(() => LiveStream.OnAir is null, 4);
        Assert.Equal(4, playerdata.compeletehopelist.Count);
    }

    [Fact]
    public void His_page_is_the_door_and_an_old_save_loses_what_was_for_the_show()
    {
        using var me = new Detective("cn", "110005", "door");
        (playerdata.isstarttask, playerdata.getMask) = (true, true);
        playerdata.itemlist = ["10456", "10457", "10458"];
        playerdata.videotiplist = [.. Desk.CallsOf("110005")];
        gameManager.saveManager.SavePlayerData();
        me.Restart();
        me.Search("10457", "20340");
        me.Look("page").Click("btn_live").See<LiveBroadingChatBox>();
        Assert.True(Clue.IsOwned("10460"));

        (playerdata.iszhiboover, playerdata.due) = (true, null);
        // First and Born belong to the show and are gone after the restart; 10602 does not and
        // stays.
        playerdata.temporaryhopelist = [First, Born, "10602"];
        gameManager.saveManager.SavePlayerData();
        me.Restart();
        me.Robot.Wait(2);
        Assert.Equal(["10602"], playerdata.temporaryhopelist);
        Assert.Single(Home.zhibojiannotebook!.alltablist);
        Home.OpenPage("20358", asOwner: false);
        me.Robot.Wait(3);
        // Makes sure the phrase for Born is on the page, as the next check would also pass on a
        // page without it.
        Assert.Contains(me.Robot.Stage.Root.GetBelow<MultiplyTextRedImage>(), phrase => phrase.itemid == Born);
        Assert.DoesNotContain(me.Robot.Stage.Root.GetBelow<MultiplyTextRedImage>(), phrase => phrase.IsUntaken && phrase.itemid is Born or Date or Hospital);
    }

    [Fact]
    public void After_a_wrong_answer_the_first_wish_comes_at_once()
    {
        using var me = StreamPlayer.Open("en", "wrong", [0, 2, 5]);
        Grant(me, 0);
        var wish = Await(me, 2);
        me.TakeWish(wish.Clue);
        me.FindAnswer(wish, wish.Answers[1]);
        me.SendAnswer(wish.Answers[1]);
        me.Robot.See(wish.Fan.Wrong, 20);
        var avatars = me.Robot.Stage.Root.GetBelow<FansItem>().Select(message => message.Object.GetBelow<Image>().First().Sprite);
        Assert.Single(avatars.Distinct());      // all messages are from the same fan
        Fail(me);

        me.Robot.Click("readgame").Until(() => Show.NeedsAnswer, 5, "the first wish");
        // The failure at wish 2 also undoes wish 0, which had been granted: the three wishes count
        // as one stretch and begin again with the first.
        Assert.Equal(0, playerdata.hopestep);
        Assert.Empty(playerdata.compeletehopelist);
        Assert.False(Clue.IsOwned(First));
        Assert.Single(playerdata.leftshowspecials0102);

        // ORZ has explained the rules earlier, so he writes only about the wish.
        me.Robot.Until(() => me.Robot.Stage.Root.GetBelow<MultiplyTextRedImage>().Any(mark => mark.itemid == Show.Wish.Clue), 15, "his words");
    }

    /// <summary>A player who starts the case over has heard it already.</summary>
    [Fact]
    public void An_introduction_that_was_heard_can_be_clicked_through_quickly()
    {
        using var me = StreamPlayer.Open("en", "clicked");
        me.ChatUntil(() => playerdata.livebroadingchatstep == 2, "hello");
        var clicks = 0;
        for (; playerdata.hopestep < 0 || me.Robot.Find<LiveBroadingChatBox>() is null; clicks++)
            me.Robot.ClickAt(new(960, 1000)).Wait(0.3);
        // 45 clicks with 0.3 seconds each are about 13.5 seconds of waiting; the lower bound shows
        // that the introduction isn't skipped as a whole.
        Assert.InRange(clicks, 10, 45);
    }

    [Fact]
    public void A_player_who_is_too_late_can_leave_and_begin_anew_another_day()
    {
        using var me = StreamPlayer.Open("en", "late", [1, 2, 5]);
        var wish = Await(me, 1);
        me.Robot.Wait(20);
        Assert.Equal(0, playerdata.livebroadinglefttime);       // the clock starts when the player begins to search
        me.TakeWish(wish.Clue);
        var fans = Show.Wish.Fan;
        me.Robot.Until(() => playerdata.livebroadinglefttime == 60, 250).Wait(1);
        me.Robot.See(fans.Urges[1].Text);
        me.Look("urged");
        me.Robot.Until(() => playerdata.livebroadinglefttime == 8, 60).Wait(0.2);
        // Only then does calling Tom ask for confirmation.
        playerdata.itemlist.AddRange([.. Clue.Missing.Select(clue => clue.ID.ToString())]);
        // An open question would cover what follows.
        me.Look("hurry").Click("tool15").Wait(1).Click("callBtn").See<DeleteWindow>();
        // The time runs out while the confirmation is open, and Fail checks that this window has
        // gone as well.
        Fail(me);

        Again(me);
        me.Robot.See<LiveBroadingChatBox>(20);
        Assert.Equal((1, 0), (playerdata.livebroadingstep, playerdata.hopestep));
        Assert.False(Clue.IsOwned(wish.Clue));
    }

    /// <summary>The player leaves wherever it is possible, and finds the show at the same point.</summary>
    [Fact]
    public void A_player_who_leaves_goes_on_where_the_show_was()
    {
        using var me = StreamPlayer.Open("en", "left", [0, 2, 5]);

        // wished for, but the search hasn't begun
        var wish = Await(me, 0);
        Again(me);
        wish = Await(me, 0);
        me.Robot.Wait(3);
        Assert.Equal(0, playerdata.livebroadinglefttime);

        // the clock runs
        me.TakeWish(wish.Clue);
        me.Robot.Wait(130).Until(() => playerdata.livebroadinglefttime < 170, 10);
        var left = playerdata.livebroadinglefttime;
        Again(me);
        me.Robot.Until(() => playerdata.livebroadinglefttime < left, 25, "the clock");
        // The clock may have lost five seconds at most: with left at 169, 164 passes and 163
        // fails.
        Assert.InRange(playerdata.livebroadinglefttime, left - 5, left + 10);

        // the answer is read out, before the next wish
        me.FindAnswer(wish, wish.RightAnswer);
        me.SendAnswer(wish.RightAnswer);
        me.Robot.Until(() => playerdata.compeletehopelist.Count == 1, 10).Wait(1);
        Again(me);
        Grant(me, 2);
        Grant(me, 5);

        // the question of the show is being asked
        me.Robot.Until(() => playerdata.livebroadingstep == 2, 20).Wait(5);
        Again(me);
        Watch(me, () => playerdata.livebroadingstep == 3, 90, "question");
        Again(me);
        Find(me);
        Again(me);
        Watch(me, () => playerdata.livebroadingstep == 4, 60, "wish");

        // a wrong answer costs only this wish
        Compare(me);
        me.Search("10597", "20358");
        me.Take(Strangers);
        me.SendAnswer(Strangers);
        Fail(me);
        // The step falls back from 4 to 3 while hopestep stays at 3, so the granted wishes
        // survive. Born is taken away, which is why GrantLast goes through the search for the
        // clues again.
        Assert.Equal((3, 3), (playerdata.livebroadingstep, playerdata.hopestep));
        Again(me);
        Assert.Equal(3, playerdata.compeletehopelist.Count);
        Assert.False(Clue.IsOwned(Born));
        GrantLast(me);

        // answered, but ORZ still has something to say
        me.Robot.Wait(5);
        Again(me);
        // Replies are off, so that the restart comes with reply0 still unanswered. The step is 3
        // again by now, after having been 4 for the last wish.
        Watch(me, () => playerdata.livebroadingstep == 3 && me.Robot.Find("reply0") is not null, 90, "answer", answers: false);
        Again(me);
        Watch(me, () => playerdata.iszhiboover, 90, "over");
    }

    [Fact]
    public void The_last_question_waits_until_the_player_has_taken_all_notes_of_the_page()
    {
        using var me = StreamPlayer.Open("en", "notes", [0, 2, 5], granted: 3);
        Watch(me, () => playerdata.livebroadingstep == 3, 90, "question");
        Home.LiveEvidence!.AddNewItem(Born);
        for (var press = 0; press < 20; press++)
        {
            // A key every 1.5 seconds for 30 seconds finds the show still at step 3 and its window
            // not maximised. Once the presses stop, Watch sees step 4 within 60 seconds, although
            // no further clue was added.
            me.Robot.Wait(1.5).Press(Key.F1);
            Assert.Equal((3, false), (playerdata.livebroadingstep, me.Robot.See<LiveBroadcastingDialog2>().ismax));
        }
        Watch(me, () => playerdata.livebroadingstep == 4, 60, "wish");
    }

    [Fact]
    public void A_show_whose_record_is_damaged_begins_anew()
    {
        using var me = StreamPlayer.Open("en", "damaged", [0, 2, 5]);
        Await(me, 0);
        // One wish list emptied in mid-show is enough to make the record unusable: the show starts
        // from its first state, 0 and -1, and not from the wish it had reached.
        playerdata.leftshowspecials0304.Clear();
        gameManager.saveManager.SavePlayerData();
        Again(me);
        me.Robot.See<LiveBroadingChatBox>();
        Assert.Equal((0, -1), (playerdata.livebroadingstep, playerdata.hopestep));
    }

    // --- steps -------------------------------------------------------------------------------------------------

    static void Draw(int[] wishes) =>
        (playerdata.leftshowspecials0102, playerdata.leftshowspecials0304, playerdata.leftshowspecials05) = ([wishes[0]], [wishes[1]], [wishes[2]]);

    static void Reopen(Detective me) =>
        me.Robot.Click(me.Robot.ShowNote("10460").Object.GetBelow<Button>().First().Object).Wait(0.5);

    /// <summary>Restarts the game, and returns to the show by the button on the desktop.</summary>
    static void Again(Detective me)
    {
        me.Restart();
        // The pattern rejects a missing button as well as one that can't be clicked yet.
        me.Robot.Until(() => me.Robot.Find("liveBroadingchatEnterBtn")?.Get<Button>() is { CanClick: true }, 10, "the way back").Click("liveBroadingchatEnterBtn").Wait(0.5);
    }

    /// <summary>
    /// Leaves the player on the failed screen with readgame unclicked, so the caller has to go on
    /// from there by clicking it or through Again.
    /// </summary>
    static void Fail(Detective me)
    {
        me.Robot.See(I18N.Say(Show.Show.Chat.Wrong), 60);
        me.Look("lost");
        me.Robot.See("readgame");
        me.Robot.Wait(1);
        me.Look("failed");
        Assert.Null(me.Robot.Find<LiveBroadcastingDialog2>());
        Assert.Null(me.Robot.Find<DeleteWindow>());
    }

    static Wish Await(Detective me, int id)
    {
        Watch(me, () => playerdata.livebroadingcurrenthopeid == id && me.Robot.Find<LiveBroadingChatBox>() is not null, 60, "wish");
        return Show.Show.Wish(id);
    }

    /// <summary>
    /// Returns once an entry such as 2;1 is in the list, which can be before the show has moved on
    /// to the next wish; the Await of the next call covers that gap.
    /// </summary>
    static void Grant(Detective me, int id)
    {
        var wish = Await(me, id);
        me.TakeWish(wish.Clue);
        me.FindAnswer(wish, wish.RightAnswer);
        me.SendAnswer(wish.RightAnswer);
        Watch(me, () => playerdata.compeletehopelist.Contains($"{id};1"), 10, "sent");
    }

    static void GrantLast(Detective me)
    {
        // Returns at once if the show is already at step 3, so this also works right after a
        // failed last wish.
        Watch(me, () => playerdata.livebroadingstep == 3, 90, "question");
        Find(me);
        Watch(me, () => playerdata.livebroadingstep == 4, 60, "last");
        Compare(me);
        me.SendAnswer(Tie);
        Watch(me, () => playerdata.compeletehopelist.Contains("10;1"), 10, "sent");
    }

    /// <summary>Takes the clues about the night in which he was born.</summary>
    static void Find(Detective me)
    {
        me.TakeWish("10597");
        me.Search("10597", "20358");
        me.Take(Date, Hospital, Born);
    }

    /// <summary>Compares two samples in the hospital's archive.</summary>
    static void Compare(Detective me)
    {
        Watch(me, () => playerdata.livebroadinglefttime > 0, 60, "last");
        me.CompareSamples(Date, Hospital);
    }

    /// <summary>Watches the show, and gives the only reply there is.</summary>
    static void Watch(Detective me, Func<bool> until, double atMost, string what, Action? meanwhile = null, bool answers = true)
    {
        // The condition is tested before the limit, so one that already holds costs no time. Only
        // the waits are counted, 0.5 per pass: 90 allows 180 passes, and the time taken by
        // pictures and clicks comes on top.
        for (var t = 0.0; !until(); t += 0.5)
        {
            Assert.True(t < atMost, $"{what} takes too long:\n" + me.Robot.Words);
            meanwhile?.Invoke();
            // Takes a picture at 2, 6, 10 and so on. Steps of 0.5 are exact in a double, so the
            // comparison with 2 can be relied on.
            if (t % 4 == 2) me.Look(what);
            // A reply whose Alpha isn't 1 yet is left for a later pass.
            if (answers && me.Robot.Find("reply0") is { Alpha: 1 } reply) me.Robot.Click(reply);
            me.Robot.Wait(0.5);
        }
    }

    [Fact]
    public void On_a_wide_screen_the_question_stands_between_browser_and_evidence()
    {
        using var me = StreamPlayer.Open("en", "wide", [0, 4, 8], 2560, 1080);
        me.TakeWish(First);
        me.Search(First, "20350");
        Home.Evidence.Show();
        me.Robot.Wait(1);
        me.Look("all");
        Assert.False(me.Robot.See<NewBrowserDialog>().ScreenArea.IntersectsWith(me.Robot.See<LiveBroadTimePanel>().Object.ScreenRect));
    }

    /// <summary>Only lines shouted by a crowd are repeated.</summary>
    [Fact]
    public void Nobody_in_the_audience_says_anything_three_times()
    {
        using var me = StreamPlayer.Open("en", "audience", [0, 4, 8]);
        var stage = me.Robot.Until(() => me.Robot.Find<LiveBroadcastingDialog2>() is not null, 10, "the stage").See<LiveBroadcastingDialog2>();
        // Keyed by scene object, so a line counts once however many of the 200 looks find it,
        // while the same text on a new object counts again.
        Dictionary<SceneObject, string> written = [];
        for (var t = 0; t < 200; t++, me.Robot.Wait(1))
            foreach (var line in stage.Object.GetBelow<I18NText>().Where(text => text.Object.Name == "livebroadcastzimu"))
                written.TryAdd(line.Object, line.Key);
        // A text listed more than once, over all moods together, counts as a crowd's and may be
        // repeated freely.
        var crowd = Show.Show.Comments.Values.SelectMany(mood => mood).GroupBy(comment => comment.Text).Where(comment => comment.Count() > 1).Select(comment => comment.Key).ToArray();
        Assert.All(written.Values.Except(crowd), key => Assert.InRange(written.Values.Count(other => other == key), 1, 2));
        // Without a crowd line on stage the exception above would go untested.
        Assert.Contains(written.Values, crowd.Contains);
    }
}
