using Data;
using Engine;

namespace Game;

/// <summary>
/// ORZ's live show: three people out there wish for something, then somebody on the line does. One wrong answer ends it.
/// How far it is stands in the player's record, and whoever has left goes on there.
/// </summary>
sealed partial class LiveStream : Contest
{
    // PlayerData.livebroadingstep
    const int NotBegun = 0, Wishes = 1, LastDrawn = 2, Searching = 3, Asked = 4;

    const int LastWishId = 10, AchievementSeconds = 600, SaveSeconds = 10;
    const float LookSeconds = 2, ReadSeconds = 3, BeforeLastSeconds = 6;

    LiveBroadcastingDialog2 stage = null!;
    (string Text, int Clip)? sentAnswer;
    bool isBackOnAir, isSearching, isTalkOver, isloginzhibochat;

    /// <summary>The one that is under way.</summary>
    public static LiveStream? OnAir => Find<LiveStream>();

    public Show Show { get; } = WindowFile.Read<Show>(Resources.Root, Chapter.Current.Code);

    /// <summary>What is wished for just now.</summary>
    public Wish Wish => Show.Wish(playerdata.livebroadingcurrenthopeid);

    Wish LastWish => Show.Wishes[^1];
    FanTalk Fan => Wish.Fan;
    LiveBroadTimePanel Panel => stage.liveBroadTimePanel;

    /// <summary>What may still be wished for, first, second and third.</summary>
    static List<int>[] Pools => [playerdata.leftshowspecials0102, playerdata.leftshowspecials0304, playerdata.leftshowspecials05];

    static int GrantedCount => playerdata.compeletehopelist.Count;
    static bool IsGranted(int wish) => playerdata.compeletehopelist.Contains($"{wish};1");

    protected override ContestKind? Kind => ContestKind.Stream;
    protected override bool IsPatient => true;
    internal override string Anew => "";

    // --- what the chat tells -----------------------------------------------------------------------------------

    /// <summary>ORZ goes back on air.</summary>
    public void StartVan() => isBackOnAir = true;

    /// <summary>The player goes to look for the last answer: its clock starts.</summary>
    public void StartTime() => isSearching = true;

    /// <summary>An answer for ORZ to read out.</summary>
    /// <param name="place">Which of the wish's answers it is.</param>
    public void OrzReadQuestion(string answer, int place) => sentAnswer = (answer, Wish.Clip + place);

    /// <summary>All is said.</summary>
    public void EndTalk() => isTalkOver = true;

    /// <summary>The chat with ORZ. The first time he has to be reached.</summary>
    public void ShowHiTalk()
    {
        if ((Windows.Find<LiveBroadingChatBox>() ?? (Component?)Windows.Find<LiveBroadingChatLogin>()) is { } open) CustomDialog.BringToFront(open.Object);
        else if (isloginzhibochat) Open<LiveBroadingChatBox>(); else Open<LiveBroadingChatLogin>();
        isloginzhibochat = true;
    }

    static void CloseChat() => Windows.Find<LiveBroadingChatBox>()?.Hide();

    // --- the show ----------------------------------------------------------------------------------------------

    protected override Routine Play()
    {
        (sentAnswer, isBackOnAir, isSearching, isTalkOver) = (null, false, false, false);
        TakeOverDesk();
        stage = Lay<LiveBroadcastingDialog2>();
        stage.Show = Show;
        Panel.TimeLeft.Ticked += Tick;
        Tension.Add(Panel.TimeLeft, Desk);
        BarClock.Add(Panel.TimeLeft, "microphone", "^live_title");
        if (playerdata.iszhiboover)
        {
            stage.GoOffAir();
            yield return LookSeconds;
            Leave();
            yield break;
        }

        if (!IsRecordValid) ResetShow();
        if (playerdata.livebroadingstep == NotBegun) yield return Opening();
        else if (!IsGranted(LastWishId) || playerdata.livebroadingstep == Asked) Resume();
        else stage.GoOffAir();
        while (playerdata.livebroadingstep == Wishes) yield return NextWish();
        if (!IsGranted(LastWishId)) yield return PlayLastWish();
        yield return Closing();
    }

    /// <summary>The record leads on. One that a damaged save has spoilt doesn't, and the show begins anew.</summary>
    bool IsRecordValid => playerdata.livebroadingstep switch
    {
        NotBegun => true,
        Wishes => playerdata.hopestep is >= -1 and < 3 && IsKnown(playerdata.livebroadingcurrenthopeid) && Pools[(playerdata.hopestep + 1)..].All(pool => pool.Count > 0 && pool.All(IsKnown)),
        LastDrawn or Searching or Asked => playerdata.hopestep == 3 && IsLastWish,
        _ => false,
    } && playerdata.livebroadinglefttime >= 0 && playerdata.compeletehopelist.All(granted => Show.Wishes.Any(wish => granted == $"{wish.Id};1"));

    bool IsKnown(int wish) => Show.Wishes.Any(known => known.Id == wish);

    void TakeOverDesk() => (Desk.Music, Desk.HidesDesk) = (Tracks.OnAir, true);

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

    /// <summary>The player comes back in the middle of it.</summary>
    void Resume()
    {
        stage.GoOnAir();
        stage.PlayOrzAnimation(LiveBroadcastingDialog2.Idle);
        stage.Mood = "between";
        isloginzhibochat = true;        // ORZ is still on the line
    }

    Routine NextWish()
    {
        var isNew = playerdata.hopestep < 0 || IsGranted(Wish.Id);
        if (isNew) SelectHope();
        if (playerdata.livebroadingstep != Wishes) yield break;
        yield return PresentWish(isNew);
        if (!IsClockRunning) ShowHiTalk();
        yield return AwaitAnswer(() => Clue.Owned(Wish.Clue));
    }

    /// <summary>Draws the next wish: one of two, and after the third the last.</summary>
    static void SelectHope()
    {
        playerdata.livebroadinglefttime = 0;
        playerdata.hopestep++;
        if (playerdata.hopestep == 3) (playerdata.livebroadingcurrenthopeid, playerdata.livebroadingstep) = (LastWishId, LastDrawn);
        else
        {
            var pool = Pools[playerdata.hopestep];
            playerdata.livebroadingcurrenthopeid = pool[Random.Shared.Next(pool.Count)];
            pool.Remove(playerdata.livebroadingcurrenthopeid);
        }
        Save();
    }

    /// <summary>Whoever wishes says so beside the stage, line by line; a click brings the next. Coming back, the player finds it written there.</summary>
    Routine PresentWish(bool isNew)
    {
        var wait = isNew ? 1 : 0;
        if (isNew) yield return stage.Grow();
        foreach (var line in Fan.First)
        {
            stage.AddFansItem(line, !isNew);
            yield return LiveBroadcastingDialog2.WaitOrClick(wait);
        }
        stage.AddFansItem(Wish.Why, !isNew);
        yield return LiveBroadcastingDialog2.WaitOrClick(2 * wait);
        stage.AddQuestion(Wish, !isNew);
        yield return LiveBroadcastingDialog2.WaitOrClick(2 * wait);
        stage.AddFansItem(Fan.Last, !isNew);
        foreach (var urge in Fan.Urges)
            if (playerdata.livebroadinglefttime > 0 && playerdata.livebroadinglefttime <= urge.Left) stage.AddFansItem(urge.Text, true);
        yield return LiveBroadcastingDialog2.WaitOrClick(isNew ? ReadSeconds : LookSeconds);
        Panel.RefreshLevel(Wish, GrantedCount);
        Panel.TimeLeft.SetTime(playerdata.livebroadinglefttime > 0 ? playerdata.livebroadinglefttime : Fan.Seconds);
        yield return stage.Shrink();
    }

    /// <summary>The clock runs from when the player has begun to look until an answer is read out.</summary>
    Routine AwaitAnswer(Func<bool> hasBegun)
    {
        yield return Until(() => sentAnswer is not null || playerdata.livebroadinglefttime > 0 || hasBegun());
        if (sentAnswer is null) yield return RunClock();
        Panel.TimeLeft.PauseTime();
        CloseChat();

        var (wish, given) = (Wish, sentAnswer);
        sentAnswer = null;
        // Saved before it is told on stage: whoever leaves meanwhile changes nothing.
        if (given is not { } answer || !I18N.instance.IsText(Clue.Row(wish.RightAnswer)!.message, answer.Text))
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
        if (Array.Find(Fan.Urges, urge => urge.Left == playerdata.livebroadinglefttime) is { } urge) stage.AddFansItem(urge.Text);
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

    /// <summary>Van asks what nobody has asked ORZ. First one has to find out where to look.</summary>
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
            for (var before = SearchHint; before != ""; before = SearchHint)
            {
                yield return Until(() => SearchHint != before);
                Panel.ShowSearchHint(GrantedCount);
            }
            yield return BeforeLastSeconds;
            CloseChat();
        }
        yield return PresentWish(isNew);
        SetStep(Asked);
        if (!IsClockRunning) ShowHiTalk();
        yield return AwaitAnswer(() => isSearching);
    }

    Routine Closing()
    {
        if (playerdata.livebroadingstep == Asked)
        {
            yield return stage.ShowLastAnswer();
            SetStep(Searching);
        }
        yield return stage.Shrink();
        Panel.Object.Active = false;
        ShowHiTalk();
        yield return Until(() => isTalkOver);
    }

    /// <summary>A finished stream stays as it ended.</summary>
    protected override void Won()
    {
        playerdata.iszhiboover = true;
        ForgetNotes();
        foreach (var goal in Named(RowName.LiveStream)) Home.goalDialog.CompletePercentItem(goal, 100);
        Save();
    }

    static void SetStep(int step)
    {
        playerdata.livebroadingstep = step;
        Save();
    }

    static void Save() => gameManager.saveManager.SavePlayerData();

    // --- failing -----------------------------------------------------------------------------------------------

    (Wish Wish, (string Text, int Clip)? Answer) lostWish;

    protected override Failure Failure => new("^mission_faild06_4", "^mission_faild07_4") { Text = playerdata.livebroadingstep == NotBegun ? "^live_lost" : "^live_lost_last" };

    /// <summary>The player's record says at once how it begins again: after the last wish there, else from the beginning.</summary>
    void RevertRecord()
    {
        if (Wish != LastWish) { ResetShow(); return; }
        Home.zhibojiannotebook!.DeleteBossHopePanel();
        (playerdata.livebroadingstep, playerdata.livebroadingchatstep, playerdata.livebroadinglefttime) = (Searching, 3, 0);
        var records = playerdata.livebroadinganswerrecords;
        if (records.Count > GrantedCount) records.RemoveRange(GrantedCount, records.Count - GrantedCount);
        Save();
    }

    /// <summary>What was found for the show leaves the evidence box: the hunt has need of the room.</summary>
    internal static void ForgetNotes()
    {
        Home.zhibojiannotebook!.DeleteHopePanel();
        Home.zhibojiannotebook.DeleteBossHopePanel();
    }

    static void ResetShow()
    {
        ForgetNotes();
        playerdata.ResetLiveBroading(NotBegun, true);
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
        playerdata.ResetLiveBroading(Wishes, true);
        new LiveStream().Begin();
    }

    [Sample("Livebroadcasting/LiveBroadcastingDialog:question", Chapter = "110005", After = 12)]
    static void QuestionSample()
    {
        (playerdata.livebroadingstep, playerdata.hopestep, playerdata.livebroadingcurrenthopeid) = (LastDrawn, 3, LastWishId);
        new LiveStream().Begin();
    }

    [Sample("Livebroadcasting/LiveBroadcastingDialog:before", Chapter = "110005", After = 16)]
    static void BeforeSample()
    {
        (playerdata.livebroadingstep, playerdata.hopestep, playerdata.livebroadingcurrenthopeid, playerdata.livebroadingchatstep) = (Searching, 3, LastWishId, 3);
        foreach (var wish in WindowFile.Read<Show>(Resources.Root, "110005").Wishes[..3])
        {
            playerdata.compeletehopelist.Add($"{wish.Id};1");
            playerdata.livebroadinganswerrecords.Add(Clue.Text(Clue.Row(wish.RightAnswer)!));
        }
        playerdata.temporaryhopelist.Clear();
        new LiveStream().Begin();
    }
}
