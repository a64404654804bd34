using static Game.LiveBroadcastingDialog2;

namespace Game;

/// <summary>An answer that the player has sent to ORZ.</summary>
/// <param name="Clip">Number of the voice clip in which he reads it out.</param>
sealed record SentAnswer(string Text, int Clip);

/// <summary>A wish that was lost by a wrong answer, or by none in time.</summary>
/// <param name="Answer">The wrong answer; null if time was up.</param>
sealed record LostWish(Wish Wish, SentAnswer? Answer);

/// <summary>
/// The contest in ORZ's live show: the player finds the answers to three wishes of viewers, and then to a
/// question from Van. One wrong answer loses it. Its state is saved in PlayerData, and the show resumes there.
/// </summary>
sealed partial class LiveStream : Contest
{
    const int LastWishId = 10, AchievementSeconds = 600, SaveSeconds = 10;
    const float LookSeconds = 2, ReadSeconds = 3, BeforeLastSeconds = 6;

    LiveBroadcastingDialog2 stage = null!;

    /// <summary>The answer that ORZ will read out; null until the player has sent one.</summary>
    SentAnswer? sentAnswer;

    // Set by the chat.
    bool isBackOnAir;       // ORZ goes back on air
    bool isLastClockDue;    // the clock of the last question starts
    bool isTalkOver;        // the last talk is over

    /// <summary>True once the player has rung ORZ. From then on the chat opens at once.</summary>
    bool hasRungOrz;

    public static LiveStream? OnAir => Find<LiveStream>();

    public Show Show { get; } = WindowFile.Read<Show>(Resources.Root, Chapter.Current.Code);
    public Wish Wish => Show.Wish(WishId);

    Wish LastWish => Show.Wishes[^1];
    FanTalk Fan => Wish.Fan;
    LiveBroadTimePanel Panel => stage.TimePanel;

    protected override ContestKind? Kind => ContestKind.Stream;
    protected override bool NeedsFreeDesk => true;
    internal override string OwnRestartNotice => "";

    // --- called by the chat ------------------------------------------------------------------------------------

    public void GoBackOnAir() => isBackOnAir = true;

    public void StartLastClock() => isLastClockDue = true;

    /// <summary>Lets ORZ read out an answer on the stage.</summary>
    /// <param name="index">Index of the answer among the known answers to the wish.</param>
    public void ReadOut(string answer, int index) => sentAnswer = new(answer, Wish.Clip + index);

    public void EndShow() => isTalkOver = true;

    /// <summary>Opens the chat with ORZ. The first time, a window with a ringing phone comes before it.</summary>
    public void OpenChat()
    {
        CustomDialog? open = Windows.Find<LiveBroadingChatBox>();
        open ??= Windows.Find<LiveBroadingChatLogin>();
        if (open is not null) CustomDialog.BringToFront(open.Object);
        else if (hasRungOrz) Open<LiveBroadingChatBox>();
        else Open<LiveBroadingChatLogin>();
        hasRungOrz = true;
    }

    static void CloseChat() => Windows.Find<LiveBroadingChatBox>()?.Hide();

    // --- the show ----------------------------------------------------------------------------------------------

    protected override Routine Play()
    {
        ResetRequests();
        TakeOverDesk();
        OpenStage();
        if (IsFinished)     // won earlier: there is nothing left to play
        {
            stage.GoOffAir();
            yield return LookSeconds;
            End();
            yield break;
        }

        if (!IsRecordValid) ResetShow(ShowStep.NotBegun);
        if (Step == ShowStep.NotBegun) yield return Opening();
        else Resume();
        // Parts that were played before the player left the show are skipped.
        while (Step == ShowStep.Wishes) yield return NextWish();
        if (!IsGranted(LastWishId)) yield return PlayLastWish();
        yield return Closing();
    }

    /// <summary>Forgets what the chat has asked for in the try before.</summary>
    void ResetRequests()
    {
        LostWish = null;
        sentAnswer = null;
        isBackOnAir = false;
        isLastClockDue = false;
        isTalkOver = false;
    }

    void OpenStage()
    {
        stage = OpenBehindWindows<LiveBroadcastingDialog2>();
        Panel.TimeLeft.Ticked += Tick;
        Tension.Add(Panel.TimeLeft, Desk);      // speeds up the music in the last seconds of the clock
        BarClock.Add(Panel.TimeLeft, "microphone", "^live_title");
    }

    /// <summary>False if a damaged save contains an impossible state; then the show starts over.</summary>
    bool IsRecordValid
    {
        get
        {
            var isStepValid = Step switch
            {
                ShowStep.NotBegun => true,
                ShowStep.Wishes => WishNumber is >= -1 and < LastWishNumber && IsKnown(WishId) && ArePoolsValid(),
                ShowStep.LastDrawn or ShowStep.Searching or ShowStep.Asked => WishNumber == LastWishNumber && IsLastWish,
                _ => false,
            };
            var areGrantedKnown = JudgedWishes.All(judged => Show.Wishes.Any(wish => judged == GrantedRecord(wish.Id)));
            return isStepValid && SecondsLeft >= 0 && areGrantedKnown;

            // Each wish that is still to be drawn has a pool with known wishes.
            bool ArePoolsValid() => Pools[(WishNumber + 1)..].All(pool => pool.Count > 0 && pool.All(IsKnown));
        }
    }

    bool IsKnown(int wish) => Show.Wishes.Any(known => known.Id == wish);

    void TakeOverDesk()
    {
        Desk.Music = Tracks.OnAir;
        Desk.HidesDesk = true;
    }

    /// <summary>Lets the player greet ORZ in the chat, who goes back on air then, and plays the beginning of the show.</summary>
    Routine Opening()
    {
        ResetShow(ShowStep.NotBegun);
        yield return LookSeconds;
        if (!isBackOnAir)       // the player may have found the chat already
        {
            stage.ShowSmall();      // while the chat opens
            OpenChat();
            yield return Until(() => isBackOnAir);
        }
        yield return stage.PlayOpening();
        SetStep(ShowStep.Wishes);
    }

    /// <summary>Shows the stage again when the player comes back to an unfinished show.</summary>
    void Resume()
    {
        var isOnlyTalkMissing = IsGranted(LastWishId) && Step == ShowStep.LastTalk;     // ORZ's good night in the chat
        if (isOnlyTalkMissing)
        {
            stage.GoOffAir();
            return;
        }
        stage.GoOnAir();
        stage.ShowOrz(Idle);
        stage.CommentList = "between";
        hasRungOrz = true;        // ORZ has answered the phone earlier
    }

    /// <summary>Plays the next wish, or continues the one to which the player has returned.</summary>
    Routine NextWish()
    {
        var isNew = WishNumber < 0 || IsGranted(Wish.Id);
        if (isNew) DrawWish();
        if (Step == ShowStep.LastDrawn) yield break;        // PlayLastWish asks the last question
        yield return PresentWish(isNew);
        if (!IsClockRunning) OpenChat();        // otherwise the player has read there where to look
        yield return AwaitAnswer(startsClock: () => Clue.IsOwned(Wish.Clue));
    }

    /// <summary>Draws the next wish at random from its pool. After the third, the last question follows.</summary>
    static void DrawWish()
    {
        SecondsLeft = 0;
        WishNumber++;
        if (WishNumber == LastWishNumber)
        {
            WishId = LastWishId;
            Step = ShowStep.LastDrawn;
        }
        else
        {
            var pool = Pools[WishNumber];
            WishId = pool[RandomSource.Shared.Next(pool.Count)];
            pool.Remove(WishId);
        }
        Save();
    }

    /// <summary>Lets the fan ask for the wish, and shows it in the panel.</summary>
    /// <param name="isNew">False if the player comes back to the wish.</param>
    Routine PresentWish(bool isNew)
    {
        if (isNew) yield return stage.ShowLarge();
        yield return ShowFanMessages(isNew);
        var wasClockStarted = SecondsLeft > 0;
        if (wasClockStarted) ShowEarlierUrges();
        yield return WaitOrClick(isNew ? ReadSeconds : LookSeconds);
        Panel.ShowWish(Wish, GrantedCount);
        Panel.TimeLeft.SetTime(wasClockStarted ? SecondsLeft : Fan.Seconds);
        yield return stage.ShowSmall();
    }

    /// <summary>Shows the fan's messages one by one; a click skips to the next. After a return, all are there at once.</summary>
    Routine ShowFanMessages(bool isNew)
    {
        var atOnce = !isNew;
        var pause = isNew ? 1 : 0;
        foreach (var line in Fan.First)
        {
            stage.AddFansItem(Wish, line, atOnce);
            yield return WaitOrClick(pause);
        }
        stage.AddFansItem(Wish, Wish.Why, atOnce);
        yield return WaitOrClick(2 * pause);
        stage.AddQuestion(Wish, atOnce);
        yield return WaitOrClick(2 * pause);
        stage.AddFansItem(Wish, Fan.Last, atOnce);
    }

    /// <summary>Shows what the fan had written to urge the player on, before the player left the show.</summary>
    void ShowEarlierUrges()
    {
        foreach (var urge in Fan.Urges)
            if (SecondsLeft <= urge.SecondsLeft) stage.AddFansItem(Wish, urge.Text, atOnce: true);
    }

    /// <summary>Runs the clock until the player has sent an answer, and judges the answer.</summary>
    /// <param name="startsClock">Tells when the clock starts. It runs at once if the player has left the show meanwhile.</param>
    Routine AwaitAnswer(Func<bool> startsClock)
    {
        yield return Until(() => sentAnswer is not null || IsClockDue());
        if (sentAnswer is null) yield return RunClock();
        Panel.TimeLeft.PauseTime();
        CloseChat();

        var answer = sentAnswer;     // null if time is up
        sentAnswer = null;
        if (answer is null || !IsRight(Wish, answer.Text)) LoseWish(Wish, answer);
        else yield return GrantWish(Wish, answer);

        bool IsClockDue()
        {
            var wasClockStarted = SecondsLeft > 0;      // before the player left the show and came back
            return wasClockStarted || startsClock();
        }
    }

    /// <param name="answer">The wrong answer; null if time was up.</param>
    void LoseWish(Wish wish, SentAnswer? answer)
    {
        ResetForRetry();
        LostWish = new(wish, answer);
        Lose();
    }

    /// <summary>Saves the wish as granted, then plays the scene on the stage, so that quitting doesn't undo it.</summary>
    Routine GrantWish(Wish wish, SentAnswer answer)
    {
        RecordGranted(wish.Id);
        var isWonInTime = wish == LastWish && SecondsPlayed <= AchievementSeconds;
        if (isWonInTime) gameManager.UnlockAchievements(AchievementName.WishesInTime);
        Save();
        yield return stage.ReadAnswer(wish, answer);
        yield return ThankForAnswer(wish);
    }

    static bool IsRight(Wish wish, string answer) => I18N.instance.Matches(Clue.Row(wish.RightAnswer)!.message, answer);

    /// <summary>Runs the clock of the search until the player has sent an answer or time is up.</summary>
    Routine RunClock()
    {
        if (SecondsLeft == 0) SecondsLeft = Fan.Seconds;
        Save();
        CloseChat();
        stage.CommentList = Wish == LastWish ? "last clock" : "clock";
        Panel.TimeLeft.SetTime(SecondsLeft);
        Panel.TimeLeft.RestartTime();       // runs down from there
        yield return Until(() => sentAnswer is not null || Panel.TimeLeft.SecondsLeft == 0);
    }

    void Tick()
    {
        SecondsLeft = Panel.TimeLeft.SecondsLeft;
        SecondsPlayed++;
        if (SecondsLeft % SaveSeconds == 0) Save();
        var dueUrge = Array.Find(Fan.Urges, urge => urge.SecondsLeft == SecondsLeft);
        if (dueUrge is not null) stage.AddFansItem(Wish, dueUrge.Text);
    }

    Routine ThankForAnswer(Wish wish)
    {
        stage.ShowOrz(wish == LastWish ? Caught : Happy);
        Panel.ShowWish(wish, GrantedCount);
        stage.AddFansItem(wish, wish.Fan.Right);      // the fan's thanks for the right answer
        yield return LookSeconds;
        yield return stage.ClearMessages();
        stage.ShowOrz(Idle);
        if (wish == LastWish) yield break;
        stage.CommentList = "between";
        yield return LookSeconds;
    }

    /// <summary>Plays the last question, which comes from Van, from the saved step on.</summary>
    Routine PlayLastWish()
    {
        if (Step == ShowStep.LastDrawn)
        {
            yield return stage.ShowLastQuestion();
            SetStep(ShowStep.Searching);
        }
        var isNew = Step == ShowStep.Searching;
        if (isNew) yield return LetPlayerSearch();
        yield return PresentWish(isNew);
        SetStep(ShowStep.Asked);
        if (!IsClockRunning) OpenChat();        // the player's reply there starts the clock
        yield return AwaitAnswer(startsClock: () => isLastClockDue);
    }

    /// <summary>Says in the panel what has to be found before the last question is asked, until nothing is missing.</summary>
    Routine LetPlayerSearch()
    {
        Panel.ShowSearchHint();
        stage.ShowSmall();
        OpenChat();
        while (SearchHint != "")
        {
            var shownHint = SearchHint;
            yield return Until(() => SearchHint != shownHint);
            Panel.ShowSearchHint();
        }
        yield return BeforeLastSeconds;
        yield return Until(() => Home.IsPlayerIdle);        // the player may still be taking notes
        CloseChat();
    }

    Routine Closing()
    {
        if (Step == ShowStep.Asked)
        {
            yield return stage.ShowLastAnswer();
            SetStep(ShowStep.LastTalk);
        }
        yield return stage.ShowSmall();
        Panel.Object.Active = false;
        OpenChat();     // ORZ says good night there
        yield return Until(() => isTalkOver);
    }

    /// <summary>Marks the show as finished for good, and its goals as reached.</summary>
    protected override void AfterWin()
    {
        IsFinished = true;
        RemoveShowNotes();
        var goals = FindIds(RowName.LiveStream);
        foreach (var goal in goals) Home.QuestionPanel.AddPercent(goal, 100);
        Save();
    }

    static void SetStep(ShowStep step)
    {
        Step = step;
        Save();
    }

    static void Save() => gameManager.saveManager.SavePlayerData();

    // --- failing -----------------------------------------------------------------------------------------------

    /// <summary>The wish that was lost in this try; null if none was. The chat opens for ORZ's comment on it.</summary>
    internal LostWish? LostWish { get; private set; }

    protected override Failure Failure => new(Headline: "^mission_faild06_4", RetryLabel: "^mission_faild07_4")
    {
        Text = Step == ShowStep.Wishes ? "^live_lost" : "^live_lost_last",
    };

    /// <summary>Resets the save for another try: to the last question if that was lost, otherwise to the first wish.</summary>
    void ResetForRetry()
    {
        if (Wish == LastWish) ResetLastWish();
        else ResetShow(ShowStep.Wishes);
        playerdata.livebroadingchatstep = LiveBroadingChatBox.RulesTold;
        Save();
    }

    void ResetLastWish()
    {
        Home.LiveEvidence!.TakeBackCluesOfBoss();      // takes back the clues to the last question
        Step = ShowStep.Searching;
        SecondsLeft = 0;        // the clock starts with its full time
        var lostAnswers = SentAnswers.Count - GrantedCount;
        if (lostAnswers > 0) SentAnswers.RemoveRange(GrantedCount, lostAnswers);
    }

    /// <summary>Removes the notes of the show from the evidence box, which needs the space for the hunt.</summary>
    internal static void RemoveShowNotes()
    {
        Home.LiveEvidence!.TakeBackCluesOfWishes();
        Home.LiveEvidence.TakeBackCluesOfBoss();
    }

    /// <summary>Resets the saved state, so that the show continues at this step with no wish granted.</summary>
    static void ResetShow(ShowStep step)
    {
        RemoveShowNotes();
        playerdata.ResetLiveBroading((int)step, isclearjiaocheng: true);
        Save();
    }

    protected override Routine Lost()
    {
        TakeOverDesk();
        var (wish, answer) = LostWish!;
        if (answer is not null) yield return stage.ReadAnswer(wish, answer);
        else yield return stage.ShowLarge();        // as reading out an answer does
        stage.ShowOrz(Flustered);
        stage.AddFansItem(wish, wish.Fan.Wrong);
        stage.CommentList = wish == LastWish ? "last wrong" : "wrong";
        yield return LookSeconds;
        yield return stage.ClearMessages();
        yield return stage.ShowSmall();
        var chat = Open<LiveBroadingChatBox>();
        yield return Until(() => !chat.Alive);
        yield return stage.ShowLarge();
        yield return stage.ShowFailure();
        stage.Object.Destroy();
    }

    // --- samples -----------------------------------------------------------------------------------------------

    [Sample("Livebroadcasting/LiveBroadcastingDialog:call", Chapter = "110005", After = 30)]
    static void CallSample()
    {
        var show = new LiveStream();
        show.Begin();
        Samples.Wait(1);
        show.GoBackOnAir();
    }

    [Sample("Livebroadcasting/LiveBroadcastingDialog:wish", Chapter = "110005", After = 12)]
    static void WishSample()
    {
        playerdata.ResetLiveBroading((int)ShowStep.Wishes, isclearjiaocheng: true);
        new LiveStream().Begin();
    }

    [Sample("Livebroadcasting/LiveBroadcastingDialog:question", Chapter = "110005", After = 12)]
    static void QuestionSample()
    {
        SkipTo(ShowStep.LastDrawn, LastWishNumber, LastWishId);
        new LiveStream().Begin();
    }

    /// <summary>Before Van's question: three wishes are granted, and the player has to find out where to look.</summary>
    [Sample("Livebroadcasting/LiveBroadcastingDialog:before", Chapter = "110005", After = 16)]
    static void BeforeSample()
    {
        SkipTo(ShowStep.Searching, LastWishNumber, LastWishId);
        playerdata.livebroadingchatstep = LiveBroadingChatBox.RulesTold;
        foreach (var wish in WindowFile.Read<Show>(Resources.Root, "110005").Wishes[..3])
        {
            RecordGranted(wish.Id);
            SentAnswers.Add(Clue.Text(Clue.Row(wish.RightAnswer)!));
        }
        Clue.OwnedInLiveRoom.Clear();       // so that there is something to find
        new LiveStream().Begin();
    }

    /// <summary>Continues the show at this step and wish, whose clock hasn't been started.</summary>
    internal static void SkipTo(ShowStep step, int wishNumber, int wishId)
    {
        Step = step;
        WishNumber = wishNumber;
        WishId = wishId;
        SecondsLeft = 0;
    }
}
