using Data;
using Engine;

namespace Game.Tests;

/// <summary>Plays ORZ's live show: finds the answers to his listeners' wishes.</summary>
static class StreamPlayer
{
    // The page with the answer to each wish.
    static readonly Dictionary<int, string> pages = new() { [0] = "20350", [1] = "20352", [2] = "20353", [4] = "20355", [5] = "20356", [8] = "20357", [10] = "20358" };

    /// <summary>The clue with the telephone number of the man who knows the answer that is on no page.</summary>
    public const string NumberClue = "10648";

    public static LiveStream Stream => LiveStream.OnAir!;
    public static LiveBroadingChatBox Chat(this Detective me) => me.Robot.See<LiveBroadingChatBox>(60);

    /// <summary>Opens the show with the evidence that leads to it.</summary>
    /// <param name="wishes">The wishes that will come; without any, the show starts at its beginning.</param>
    /// <param name="granted">Number of wishes that have been granted already.</param>
    public static Detective Open(string language, string story, int[]? wishes = null, int width = 1920, int height = 1080, int granted = 0)
    {
        var me = new Detective(language, "110005", story, width, height);
        (playerdata.isstarttask, playerdata.getMask) = (true, true);
        playerdata.itemlist = ["10456", "10457", "10458", "10460"];
        playerdata.videotiplist = [.. Desk.CallsOf("110005")];
        if (wishes is not null)
        {
            playerdata.ResetLiveBroading(1, false);
            (playerdata.livebroadingchatstep, playerdata.leftshowspecials0102, playerdata.leftshowspecials0304, playerdata.leftshowspecials05) = (2, [wishes[0]], [wishes[1]], [wishes[2]]);
            if (granted > 0)
                (playerdata.livebroadingchatstep, playerdata.hopestep, playerdata.livebroadingcurrenthopeid) = (3, granted - 1, wishes[granted - 1]);
            foreach (var wish in wishes[..granted])
            {
                playerdata.compeletehopelist.Add($"{wish};1");
                playerdata.livebroadinganswerrecords.Add("...");
            }
        }
        gameManager.saveManager.SavePlayerData();
        me.Restart();
        me.Robot.Click(me.Robot.ShowNote("10460").Object.GetBelow<Button>().First().Object).Wait(0.5);
        return me;
    }

    /// <summary>The button on the desktop that opens the chat or brings it to the front.</summary>
    const string ChatButton = "liveBroadingchatEnterBtn";

    /// <summary>True if a click would reach this object.</summary>
    internal static bool CanClick(this Detective me, SceneObject o) =>
        me.Robot.Stage.Input.Hit(Robot.Middle(o)) is { } hit && (hit.IsIn(o) || o.IsIn(hit));

    /// <summary>Reads what ORZ writes, and gives the only reply there is, until the condition holds.</summary>
    public static void ChatUntil(this Detective me, Func<bool> until, string look)
    {
        for (var t = 0.0; !until(); t += 0.5)
        {
            Assert.True(t < 90, "the talk doesn't end:\n" + me.Robot.Words);
            if (me.Robot.Find("reply0") is { Alpha: 1 } hidden && !me.CanClick(hidden)) me.Robot.Click(ChatButton);
            else if (me.Robot.Find("reply0") is { Alpha: 1 } reply) { me.Look(look); me.Robot.Click(reply); }
            me.Robot.Wait(0.5);
        }
    }

    /// <summary>Waits for a wish in the chat, and takes its marked words as a clue.</summary>
    public static void TakeWish(this Detective me, string clue)
    {
        for (var t = 0; t < 60 && me.IsResuming && me.Robot.Find<LiveBroadingChatBox>() is null; t++, me.Robot.Wait(1))
            if (me.Robot.Find(ChatButton) is { } way && me.CanClick(way)) me.Robot.Click(way);
        me.Chat();
        me.ChatUntil(() => me.Robot.Stage.Root.GetBelow<MultiplyTextRedImage>().Any(mark => mark.Object.ActiveInTree && mark.itemid == clue), "chat");
        me.Robot.Wait(2);
        me.Look("wish");
        me.Take(clue);
    }

    /// <summary>Searches the web for the wish, and takes these clues as possible answers.</summary>
    public static void FindAnswer(this Detective me, Wish wish, params string[] answers)
    {
        me.Robot.Until(() => me.CanClick(me.Robot.See("tool2")));
        me.Search(wish.Id == 10 ? "10597" : wish.Clue, pages[wish.Id]);
        var isSaid = answers[0] == "10598";
        if (isSaid)
        {
            me.Take(NumberClue);
            me.Ring("3700008", "^phonelines_3800201_content", "^phonelines_3800205_content");
        }
        me.Take(answers);
        if (isSaid) me.HangUp();
    }

    public static void SendAnswer(this Detective me, string answer)
    {
        if (me.Robot.Find<LiveBroadingChatBox>() is not { } chat || !me.CanClick(chat.Object.Find("btn_send")!))
            me.Robot.Click(ChatButton).Wait(1);
        me.DragNote(answer, me.Chat().Object.Find("answer")!);
        me.Robot.Click("btn_send").Wait(0.5);
    }

    /// <summary>Plays the whole show, whatever the wishes are, from the player's note of it to ORZ's good night.</summary>
    public static void PlayShow(this Detective me)
    {
        me.Robot.Click(me.Robot.ShowNote("10460").Object.GetBelow<Button>().First().Object).Wait(0.5);
        for (var granted = playerdata.compeletehopelist.Count + 1; granted <= 3; granted++)
        {
            me.ChatUntil(() => Stream.NeedsAnswer, "hello");
            var wish = Stream.Wish;
            me.TakeWish(wish.Clue);
            me.FindAnswer(wish, wish.RightAnswer);
            me.SendAnswer(wish.RightAnswer);
            me.Robot.Until(() => playerdata.compeletehopelist.Count == granted, 20).Wait(6);
        }
        if (!Clue.IsOwned(Stream.Show.Wishes[^1].Clue))       // this clue comes with Van's question, once the answers are found
        {
            me.TakeWish("10597");
            me.FindAnswer(Stream.Wish, "10564", "10565", "10559");
        }
        if (!Stream.IsWon)
        {
            me.ChatUntil(() => Stream.IsLastClockRunning, "question");
            me.CompareSamples("10564", "10565");
            me.SendAnswer(Stream.Wish.RightAnswer);
        }
        me.ChatUntil(() => playerdata.iszhiboover, "closing");
    }

    /// <summary>Compares two people's samples in the hospital's archive.</summary>
    public static void CompareSamples(this Detective me, params string[] facts)
    {
        me.Robot.Until(() => me.Robot.Find("liveBroadingEnterBtn")?.Get<Button>() is { CanClick: true }, 10).Wait(0.5).Click("liveBroadingEnterBtn").Wait(0.7).Click("toggle_blood").Click("toggle_hair");
        foreach (var (fact, field) in facts.Zip(me.Robot.See<DNADialog>().Object.GetBelow<DragInputField>().Select(field => field.Object).ToArray())) me.DragNote(fact, field);
        me.Look("samples").Click("btn_start").Until(() => me.Robot.Find("^dna_compare") is not null, 10).Wait(0.5).Click("btn_start").Until(() => Clue.IsOwned("10592") && Windows.Find<DNADialog>() is null, 20).Wait(1);
    }
}
