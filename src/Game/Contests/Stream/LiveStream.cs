using Data;
using Engine;

namespace Game;

/// <summary>The contest in ORZ's live show: the player finds the answers to three wishes of viewers, and then to a question from Van. One wrong answer loses it. Its state is saved in PlayerData, and the show resumes there.</summary>
sealed partial class LiveStream : Contest
{
    // values of PlayerData.livebroadingstep
    internal const int NotBegun = 0, Wishes = 1, LastDrawn = 2, Searching = 3, Asked = 4;

    /// <summary>Value of PlayerData.hopestep for the last wish. The wishes before it are drawn, one from each pool.</summary>
    internal const int LastWishStep = 3;
    const int LastWishId = 10, AchievementSeconds = 600, SaveSeconds = 10;
    const float LookSeconds = 2, ReadSeconds = 3, BeforeLastSeconds = 6;

    LiveBroadcastingDialog2 stage = null!;

    /// <summary>The answer that ORZ will read out, and the number of its voice clip; null until the player has sent one.</summary>
    (string Text, int Clip)? sentAnswer;

    // set by the chat: ORZ goes on air, the last clock starts, and the last talk is over
    bool isBackOnAir, isLastClockDue, isTalkOver;

    /// <summary>True once ORZ has answered the phone, so that the chat opens at once.</summary>
    bool isloginzhibochat;

    /// <summary>The running show; null if there is none.</summary>
    public static LiveStream? OnAir => Find<LiveStream>();

    public Show Show { get; } = WindowFile.Read<Show>(Resources.Root, Chapter.Current.Code);

    /// <summary>The current wish.</summary>
    public Wish Wish => Show.Wish(playerdata.livebroadingcurrenthopeid);

    Wish LastWish => Show.Wishes[^1];
    FanTalk Fan => Wish.Fan;
    LiveBroadTimePanel Panel => stage.liveBroadTimePanel;

    /// <summary>IDs of the wishes that can still be drawn, for the first, second and third round.</summary>
    static List<int>[] Pools => [playerdata.leftshowspecials0102, playerdata.leftshowspecials0304, playerdata.leftshowspecials05];

    static int GrantedCount => playerdata.compeletehopelist.Count;

    /// <summary>Judged wishes are saved as "4;1": the wish's id, and 1 for a right answer.</summary>
    static bool IsGranted(int wish) => playerdata.compeletehopelist.Contains($"{wish};1");

    /// <summary>The granted wishes, in the order in which they were granted.</summary>
    internal Wish[] GrantedWishes => [.. playerdata.compeletehopelist.Select(granted => Show.Wish(int.Parse(granted.Split(';')[0])))];

    protected override ContestKind? Kind => ContestKind.Stream;
    protected override bool NeedsFreeDesk => true;
    internal override string OwnRestartNotice => "";

    // --- called by the chat ------------------------------------------------------------------------------------

    /// <summary>Lets ORZ go back on air.</summary>
    public void StartVan() => isBackOnAir = true;

    /// <summary>Starts the clock of the last question.</summary>
    public void StartTime() => isLastClockDue = true;

    /// <summary>Lets ORZ read out an answer on the stage.</summary>
    /// <param name="index">Index of the answer among the known answers to the wish.</param>
    public void OrzReadQuestion(string answer, int index) => sentAnswer = (answer, Wish.Clip + index);

    /// <summary>Ends the contest after the last talk.</summary>
    public void EndTalk() => isTalkOver = true;

    /// <summary>Opens the chat with ORZ, the first time through a phone call.</summary>
    public void ShowHiTalk()
    {
        CustomDialog? open = Windows.Find<LiveBroadingChatBox>();
        open ??= Windows.Find<LiveBroadingChatLogin>();
        if (open is not null) CustomDialog.BringToFront(open.Object);
        else if (isloginzhibochat) Open<LiveBroadingChatBox>();
        else Open<LiveBroadingChatLogin>();
        isloginzhibochat = true;
    }

    static void CloseChat() => Windows.Find<LiveBroadingChatBox>()?.Hide();

    // --- the show ----------------------------------------------------------------------------------------------

    protected override Routine Play()
    {
        sentAnswer = null;
        isBackOnAir = isLastClockDue = isTalkOver = false;
        TakeOverDesk();
        stage = OpenBehindWindows<LiveBroadcastingDialog2>();
        stage.Show = Show;
        Panel.TimeLeft.Ticked += Tick;
        Tension.Add(Panel.TimeLeft, Desk);
        BarClock.Add(Panel.TimeLeft, "microphone", "^live_title");
        if (playerdata.iszhiboover)     // won earlier: there is nothing left to play
        {
            stage.GoOffAir();
            yield return LookSeconds;
            End();
            yield break;
        }

        if (!IsRecordValid) ResetShow();
        if (playerdata.livebroadingstep == NotBegun) yield return Opening();
        else if (!IsGranted(LastWishId) || playerdata.livebroadingstep == Asked) Resume();
        else stage.GoOffAir();      // only the last talk is missing
        while (playerdata.livebroadingstep == Wishes) yield return NextWish();
        if (!IsGranted(LastWishId)) yield return PlayLastWish();
        yield return Closing();
    }

    /// <summary>False if a damaged save contains an impossible state; then the show starts over.</summary>
    bool IsRecordValid
    {
        get
        {
            var isStepValid = playerdata.livebroadingstep switch
            {
                NotBegun => true,
                Wishes => playerdata.hopestep is >= -1 and < LastWishStep && IsKnown(playerdata.livebroadingcurrenthopeid) && ArePoolsValid(),
                LastDrawn or Searching or Asked => playerdata.hopestep == LastWishStep && IsLastWish,
                _ => false,
            };
            var areGrantedKnown = playerdata.compeletehopelist.All(granted => Show.Wishes.Any(wish => granted == $"{wish.Id};1"));
            return isStepValid && playerdata.livebroadinglefttime >= 0 && areGrantedKnown;

            bool ArePoolsValid() => Pools[(playerdata.hopestep + 1)..].All(pool => pool.Count > 0 && pool.All(IsKnown));
        }
    }

    bool IsKnown(int wish) => Show.Wishes.Any(known => known.Id == wish);

    void TakeOverDesk()
    {
        Desk.Music = Tracks.OnAir;
        Desk.HidesDesk = true;
    }

    Routine Opening()
    {
        ResetShow();
        yield return LookSeconds;
        if (!isBackOnAir)
        {
            stage.Shrink();
            ShowHiTalk();
            yield return Until(() => isBackOnAir);
        }
        yield return stage.StartVan();
        SetStep(Wishes);
    }

    /// <summary>Shows the stage again when the player comes back to an unfinished show.</summary>
    void Resume()
    {
        stage.GoOnAir();
        stage.PlayOrzAnimation(LiveBroadcastingDialog2.Idle);
        stage.Mood = "between";
        isloginzhibochat = true;        // ORZ has answered the phone earlier
    }

    Routine NextWish()
    {
        var isNew = playerdata.hopestep < 0 || IsGranted(Wish.Id);
        if (isNew) SelectHope();
        if (playerdata.livebroadingstep != Wishes) yield break;     // the last question was drawn, which PlayLastWish asks
        yield return PresentWish(isNew);
        if (!IsClockRunning) ShowHiTalk();
        yield return AwaitAnswer(() => Clue.IsOwned(Wish.Clue));
    }

    /// <summary>Draws the next wish at random from its pool. After the third, the last question follows.</summary>
    static void SelectHope()
    {
        playerdata.livebroadinglefttime = 0;
        playerdata.hopestep++;
        var isLast = playerdata.hopestep == LastWishStep;
        if (isLast)
        {
            playerdata.livebroadingcurrenthopeid = LastWishId;
            playerdata.livebroadingstep = LastDrawn;
        }
        else
        {
            var pool = Pools[playerdata.hopestep];
            playerdata.livebroadingcurrenthopeid = pool[Random.Shared.Next(pool.Count)];
            pool.Remove(playerdata.livebroadingcurrenthopeid);
        }
        Save();
    }

    /// <summary>Shows the fan's messages beside the stage one by one; a click skips to the next. If the player comes back to a wish, all of them are there at once.</summary>
    Routine PresentWish(bool isNew)
    {
        var waitSeconds = isNew ? 1 : 0;
        if (isNew) yield return stage.Grow();
        foreach (var line in Fan.First)
        {
            stage.AddFansItem(line, atOnce: !isNew);
            yield return LiveBroadcastingDialog2.WaitOrClick(waitSeconds);
        }
        stage.AddFansItem(Wish.Why, atOnce: !isNew);
        yield return LiveBroadcastingDialog2.WaitOrClick(2 * waitSeconds);
        stage.AddQuestion(Wish, atOnce: !isNew);
        yield return LiveBroadcastingDialog2.WaitOrClick(2 * waitSeconds);
        stage.AddFansItem(Fan.Last, atOnce: !isNew);
        foreach (var urge in Fan.Urges)
            if (playerdata.livebroadinglefttime > 0 && playerdata.livebroadinglefttime <= urge.SecondsLeft) stage.AddFansItem(urge.Text, atOnce: true);
        yield return LiveBroadcastingDialog2.WaitOrClick(isNew ? ReadSeconds : LookSeconds);
        Panel.RefreshLevel(Wish, GrantedCount);
        Panel.TimeLeft.SetTime(playerdata.livebroadinglefttime > 0 ? playerdata.livebroadinglefttime : Fan.Seconds);
        yield return stage.Shrink();
    }

    /// <summary>Waits until the player begins to search, runs the clock until an answer is read out or time is up, and judges the answer.</summary>
    Routine AwaitAnswer(Func<bool> hasBegun)
    {
        yield return Until(() => sentAnswer is not null || playerdata.livebroadinglefttime > 0 || hasBegun());
        if (sentAnswer is null) yield return RunClock();
        Panel.TimeLeft.PauseTime();
        CloseChat();

        var (wish, given) = (Wish, sentAnswer);
        sentAnswer = null;
        // Saved before the scene on stage, so that quitting during it doesn't change the result.
        var isRight = given is { } answer && I18N.instance.Matches(Clue.Row(wish.RightAnswer)!.message, answer.Text);
        if (!isRight)
        {
            RevertRecord();
            lostWish = (wish, given);
            Lose();
            yield break;
        }
        playerdata.compeletehopelist.Add($"{wish.Id};1");
        if (wish == LastWish && playerdata.livebroadtotaltime <= AchievementSeconds) gameManager.UnlockAchievements(AchievementName.WishesInTime);
        Save();

        yield return stage.OrzReadQuestion(wish, given!.Value.Text, given.Value.Clip);
        yield return Bingo(wish);
    }

    Routine RunClock()
    {
        if (playerdata.livebroadinglefttime == 0) playerdata.livebroadinglefttime = Fan.Seconds;
        Save();
        CloseChat();
        stage.Mood = Wish == LastWish ? "last clock" : "clock";
        Panel.TimeLeft.SetTime(playerdata.livebroadinglefttime);
        Panel.TimeLeft.RestartTime();
        yield return Until(() => sentAnswer is not null || Panel.TimeLeft.count_down == 0);
    }

    void Tick()
    {
        playerdata.livebroadinglefttime = Panel.TimeLeft.count_down;
        playerdata.livebroadtotaltime++;
        if (playerdata.livebroadinglefttime % SaveSeconds == 0) Save();
        if (Array.Find(Fan.Urges, urge => urge.SecondsLeft == playerdata.livebroadinglefttime) is { } urge) stage.AddFansItem(urge.Text);
    }

    Routine Bingo(Wish wish)
    {
        stage.PlayOrzAnimation(wish == LastWish ? LiveBroadcastingDialog2.Caught : LiveBroadcastingDialog2.Happy);
        Panel.RefreshLevel(wish, GrantedCount);
        stage.AddFansItem(wish.Fan.Right);
        yield return LookSeconds;
        yield return stage.ClearFans();
        stage.PlayOrzAnimation(LiveBroadcastingDialog2.Idle);
        if (wish == LastWish) yield break;
        stage.Mood = "between";
        yield return LookSeconds;
    }

    /// <summary>Plays the last question, which comes from Van. First the player has to find out where to look.</summary>
    Routine PlayLastWish()
    {
        if (playerdata.livebroadingstep == LastDrawn)
        {
            yield return stage.ShowLastQuestion();
            SetStep(Searching);
        }
        var isNew = playerdata.livebroadingstep == Searching;
        if (isNew)
        {
            Panel.ShowSearchHint(GrantedCount);
            stage.Shrink();
            ShowHiTalk();
            while (SearchHint != "")
            {
                var shownHint = SearchHint;
                yield return Until(() => SearchHint != shownHint);
                Panel.ShowSearchHint(GrantedCount);
            }
            yield return BeforeLastSeconds;
            CloseChat();
        }
        yield return PresentWish(isNew);
        SetStep(Asked);
        if (!IsClockRunning) ShowHiTalk();
        yield return AwaitAnswer(() => isLastClockDue);
    }

    Routine Closing()
    {
        if (playerdata.livebroadingstep == Asked)
        {
            yield return stage.ShowLastAnswer();
            SetStep(Searching);     // with the last wish granted, this means that only the last talk is missing
        }
        yield return stage.Shrink();
        Panel.Object.Active = false;
        ShowHiTalk();
        yield return Until(() => isTalkOver);
    }

    /// <summary>Marks the show as finished for good.</summary>
    protected override void AfterWin()
    {
        playerdata.iszhiboover = true;
        RemoveNotes();
        foreach (var goal in FindIds(RowName.LiveStream)) Home.goalDialog.CompletePercentItem(goal, 100);
        Save();
    }

    static void SetStep(int step)
    {
        playerdata.livebroadingstep = step;
        Save();
    }

    static void Save() => gameManager.saveManager.SavePlayerData();

    // --- failing -----------------------------------------------------------------------------------------------

    /// <summary>The wish that was lost, and the wrong answer, which is null if time was up.</summary>
    (Wish Wish, (string Text, int Clip)? Answer) lostWish;

    protected override Failure Failure => new("^mission_faild06_4", "^mission_faild07_4") { Text = playerdata.livebroadingstep == NotBegun ? "^live_lost" : "^live_lost_last" };

    /// <summary>Resets the saved state for another try: after a lost last question to the point before it, otherwise to the beginning.</summary>
    void RevertRecord()
    {
        if (Wish != LastWish)
        {
            ResetShow();
            return;
        }
        Home.zhibojiannotebook!.DeleteBossHopePanel();
        playerdata.livebroadingstep = Searching;
        playerdata.livebroadingchatstep = LiveBroadingChatBox.Wishes;
        playerdata.livebroadinglefttime = 0;
        var records = playerdata.livebroadinganswerrecords;
        if (records.Count > GrantedCount) records.RemoveRange(GrantedCount, records.Count - GrantedCount);
        Save();
    }

    /// <summary>Removes the notes of the show from the evidence box, which needs the space for the hunt.</summary>
    internal static void RemoveNotes()
    {
        Home.zhibojiannotebook!.DeleteHopePanel();
        Home.zhibojiannotebook.DeleteBossHopePanel();
    }

    static void ResetShow()
    {
        RemoveNotes();
        playerdata.ResetLiveBroading(NotBegun, isclearjiaocheng: true);
        Save();
    }

    protected override Routine Lost()
    {
        TakeOverDesk();
        var (wish, answer) = lostWish;
        if (answer is { } given) yield return stage.OrzReadQuestion(wish, given.Text, given.Clip);
        else yield return stage.Grow();
        stage.PlayOrzAnimation(LiveBroadcastingDialog2.Flustered);
        stage.AddFansItem(wish.Fan.Wrong);
        stage.Mood = wish == LastWish ? "last wrong" : "wrong";
        yield return LookSeconds;
        yield return stage.ClearFans();
        yield return stage.Shrink();
        var chat = Open<LiveBroadingChatBox>(chat => chat.lostWish = (wish, answer?.Text));
        yield return Until(() => !chat.Alive);
        yield return stage.Grow();
        yield return stage.ShowFailure();
        stage.Object.Destroy();
    }

    // --- samples -----------------------------------------------------------------------------------------------

    [Sample("Livebroadcasting/LiveBroadcastingDialog", Chapter = "110005", After = 3)]
    static void OffAirSample() => new LiveStream().Begin();

    [Sample("Livebroadcasting/LiveBroadcastingDialog:call", Chapter = "110005", After = 30)]
    static void CallSample()
    {
        var show = new LiveStream();
        show.Begin();
        Samples.Wait(1);
        show.StartVan();
    }

    [Sample("Livebroadcasting/LiveBroadcastingDialog:wish", Chapter = "110005", After = 12)]
    static void WishSample()
    {
        playerdata.ResetLiveBroading(Wishes, isclearjiaocheng: true);
        new LiveStream().Begin();
    }

    [Sample("Livebroadcasting/LiveBroadcastingDialog:question", Chapter = "110005", After = 12)]
    static void QuestionSample()
    {
        SetLastWish(LastDrawn);
        new LiveStream().Begin();
    }

    [Sample("Livebroadcasting/LiveBroadcastingDialog:before", Chapter = "110005", After = 16)]
    static void BeforeSample()
    {
        SetLastWish(Searching);
        playerdata.livebroadingchatstep = 3;
        foreach (var wish in WindowFile.Read<Show>(Resources.Root, "110005").Wishes[..3])
        {
            playerdata.compeletehopelist.Add($"{wish.Id};1");
            playerdata.livebroadinganswerrecords.Add(Clue.Text(Clue.Row(wish.RightAnswer)!));
        }
        playerdata.temporaryhopelist.Clear();
        new LiveStream().Begin();
    }

    static void SetLastWish(int step)
    {
        playerdata.livebroadingstep = step;
        playerdata.hopestep = LastWishStep;
        playerdata.livebroadingcurrenthopeid = LastWishId;
    }
}
