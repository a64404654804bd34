namespace Game;

/// <summary>
/// The hunt for five vans with a bomb disguised as a lamp in each. Van's letters hint at their places in riddles; the player
/// follows the hints with all tools, on top of the map, while a clock runs. Losing repeats only the stage of the current letter.
/// </summary>
sealed class Hunt : Contest, ICueListener
{
    /// <summary>Longest hunt, in minutes, that earns the achievement.</summary>
    const int AchievementMinutes = 12;

    /// <summary>Time for the map to appear before the first letter comes.</summary>
    const float OpeningSeconds = 0.9f;

    /// <summary>Pause before the call about the last minute.</summary>
    const float CallDelay = 2;

    /// <summary>Time for the map to zoom to the harmless lamp and back before the next letter comes.</summary>
    const float LetterDelay = 2.5f;

    /// <summary>How long all five harmless lamps are shown at the end.</summary>
    const float ClosingSeconds = 4;

    NewZhadanDialog map = null!;        // since the beginning of Play
    string lossCall = "";       // the call that explains the loss
    bool isWon;

    static HuntCalls Calls => HuntState.Plan.Calls;

    protected override ContestKind? Kind => ContestKind.Hunt;
    protected override Failure Failure => new("^hunt_over", "^btn_retry", KeepsCase: true)
    {
        Text = RestartText,
        GiveUpLabel = "^menu_main",
        GiveUpQuestion = "^menu_main_ask",
    };

    internal override string OwnRestartNotice
    {
        get
        {
            if (HuntState.IsLastMinute) return RestartText;
            var isLetterOpened = HuntState.StartedStage is not null;        // otherwise there is nothing to start over
            return isLetterOpened ? "^leave_hunt" : "";
        }
    }

    /// <summary>The text that says what starts over after a loss or after quitting, and with how much time.</summary>
    static string RestartText
    {
        get
        {
            if (HuntState.IsLastMinute) return "^hunt_over_minute";
            // A stage without a time of its own starts over with the seconds that were left before it.
            if (HuntState.CurrentStage is { Seconds: <= 0 } stage)
                return I18N.Say("^hunt_over_clock", $"{HuntState.SecondsFor(stage):0}");
            return "^hunt_over_text";
        }
    }

    protected override Routine Play()
    {
        Desk.DelaysCalls = false;
        Desk.HidesDesk = true;
        Desk.Music = Tracks.FiveVans;
        HuntState.IsUnderWay = true;
        HuntState.IsInLighthouse = false;       // the hunt always continues on the map
        LogInterruptedCall();
        OpenMap();
        StopTimers(RecordTime);     // may still run from the try before
        Repeat(first: 1, every: 1, RecordTime);
        yield return OpeningSeconds;

        if (HuntState.IsLastMinute) Run(StartLastMinute());
        else if (HuntState.StartedStage is { } stage) ArmLamp(stage, HuntState.SecondsAfterReturn);     // after a return
        else SendNextLetter();
        yield return Until(() => isWon || HuntState.CurrentStage is null);
        if (!isWon) RecordWin();        // every stage was finished already when the hunt was opened
        yield return Until(() => Windows.Find<ZhadanInvade1>() is null);        // the server of the last minute closes by itself
        Desk.Music = null;
        yield return ClosingSeconds;
        CloseTools();
    }

    void OpenMap()
    {
        CloseTools();       // they would cover the map
        map = OpenBehindWindows<NewZhadanDialog>();
        map.LineFound += line => Run(FollowLine(line));
        map.StageOver += FinishStage;
        map.LampClock.TimeLeft.TimeUp += () => Run(HandleTimeUp());
    }

    internal override bool SurvivesLeaving => true;

    /// <summary>Restores the current stage if the player had quit during the hunt.</summary>
    public override void Start()
    {
        if (HuntState.IsUnderWay) HuntState.Resume();
        base.Start();
    }

    /// <summary>Adds the phone call that was cut off before the hunt to the call records.</summary>
    internal static void LogInterruptedCall()
    {
        if (FindIds(RowName.LastWord) is not [var contact, var line]) return;
        if (playerdata.phoneCall.Contains(contact)) return;
        playerdata.phoneCall.Add(contact);
        playerdata.phoneRecord[contact] = [line];
    }

    /// <summary>Counts the seconds of the hunt for the achievement; paused in the lighthouse.</summary>
    void RecordTime()
    {
        var hasBegun = HuntState.OpenedLetters.Count > 0;
        if (hasBegun && !HuntState.IsInLighthouse && !Home.ClocksArePaused) playerdata.zhadantime++;
    }

    // --- letters and lamps -------------------------------------------------------------------------------------

    /// <summary>Sends the letter of the current stage, and sets the time on the desktop to the letter's.</summary>
    static void SendLetter()
    {
        if (HuntState.CurrentStage is not { } stage) return;
        Consequences.Do("clock " + stage.Time);
        Home.SendMail(stage.Letter);
    }

    /// <summary>Called when the player opens one of Van's letters: starts the clock of its lamp, unless one still runs.</summary>
    public void OnLetterOpened(string letter)
    {
        if (HuntState.IsLastMinute || HuntState.CurrentStage is not { } stage) return;
        if (stage.Letter != letter) return;     // an old letter
        if (!HuntState.OpenedLetters.Contains(letter)) HuntState.OpenedLetters.Add(letter);
        var cluesInLetter = Passage.Of(Tables.Letters[letter]).SelectMany(passage => passage.Clues);
        Clue.Highlight([.. cluesInLetter]);     // the player has no time to look for them
        if (map.LampClock.IsArmed) return;      // runs since the lamp before, or since the letter was first opened
        HuntState.PrepareStage(stage);
        ArmLamp(stage, HuntState.SecondsFor(stage));
    }

    /// <summary>Starts the lamp's clock, and shows on the map which vans the player has already located.</summary>
    void ArmLamp(HuntStage stage, float seconds)
    {
        playerdata.isTriggerBoom = true;        // read by nothing, but part of the save's format
        map.StartSearch();
        map.LampClock.Arm((int)seconds, Desk);
        map.ShowFoundVans(stage);
    }

    /// <summary>Ends the stage, shows the map, and sends the next letter.</summary>
    void FinishStage(HuntStage stage)
    {
        HuntState.FinishStage(stage);
        ShowMap();
        Delay(LetterDelay, SendLetter);
    }

    /// <summary>Handles what the player decides about a lamp in a call.</summary>
    void ICueListener.OnCue(Cue cue, int number)
    {
        if (cue == Cue.Sealed) HuntState.SealHiddenLamp();      // in the lighthouse
        // The other decisions are about the lamp without a server.
        if (HuntState.StartedStage is not { Servers.Length: 0 } stage) return;
        if (cue == Cue.Pulse) Run(SendPulse(stage));        // puts out the lamp
        if (cue == Cue.Silence) Run(LoseToSilence());       // triggers the lamp
    }

    /// <summary>True while the effect of the pulse is shown, although the stage already counts as finished.</summary>
    internal bool IsPulsing { get; private set; }

    /// <summary>Called when the player chooses the pulse, during a call: saves that at once, and shows the pulse later.</summary>
    Routine SendPulse(HuntStage stage)
    {
        IsPulsing = true;
        HuntState.FinishStage(stage);
        // The call is still saved as unfinished. If the player quit now, it would ring
        // again in the next session and ask a question that the player has answered.
        foreach (var call in stage.Calls) Home.PendingConsequences.Cancel(call);
        gameManager.saveManager.SavePlayerData();
        yield return Until(() => !Home.IsCallOpen);
        map.LampClock.Pause();
        var box = Open<ZhadanCode>();
        yield return Until(() => box.IsOver);
        IsPulsing = false;
        ShowMap();
        map.ShowPulsedLamp();
        SendNextLetter();
    }

    /// <summary>Sends the next letter. If the pulse has put out a lamp, a remark about that comes first.</summary>
    void SendNextLetter()
    {
        if (HuntState.IsPulseSent)
        {
            Home.CallSoon(Calls.Pulse);
            Delay(LetterDelay, SendLetter);
        }
        else SendLetter();
    }

    /// <summary>Called when the player lets the driver talk on: he falls asleep, and the silence triggers his lamp.</summary>
    Routine LoseToSilence()
    {
        yield return Until(() => !Home.IsCallOpen);
        HuntState.RestartStage();      // before the loss is shown, so that quitting doesn't undo the decision
        map.SayDriverSleeps();
        yield return map.LampClock.RunDown();
        Lose(Calls.Silence);
    }

    /// <summary>Runs what follows from the typed line: its call, if it has one, and then the consequences.</summary>
    Routine FollowLine(HuntLine line)
    {
        Home.Evidence.HideAll();        // makes room for the lamp or the caller
        if (line.Call != "") yield return Ring(line.Call);
        Consequences.Do(line.Then);
    }

    // --- the end -----------------------------------------------------------------------------------------------

    /// <summary>Starts the last minute: the player gets sixty seconds for the last lamp, which is still hot.</summary>
    public Routine StartLastMinute()
    {
        map.HideClockAndVans();
        yield return CallDelay;
        yield return Ring(HuntState.IsHiddenLampSealed ? Calls.MinuteSealed : Calls.Minute);
        Home.PendingConsequences.Cancel(Calls.Pulse);       // the remark would come too late
        ShowMap();      // closes the open server window, too
        Consequences.Do("window zhadan/zhadaninvade1");     // the server of the last lamp, with a clock of its own
    }

    /// <summary>Loses the stage when time is up, unless the last sparks of a wiring are running: their result decides.</summary>
    Routine HandleTimeUp()
    {
        if (Windows.Find<ZhadanInvade>() is { IsDeciding: true } server)
        {
            yield return Until(() => !server.IsDeciding);
            if (HuntState.IsPutOut(server.ServerId)) yield break;
        }
        Lose(Calls.Dark);
    }

    public void FailLastMinute() => Lose(Calls.MinuteOver);

    /// <summary>Records the win before it is shown, so that quitting doesn't lose it.</summary>
    public void RecordWin()
    {
        if (HuntState.CurrentStage is { } last) HuntState.FinishStage(last);
        HuntState.IsUnderWay = false;
        playerdata.IsDuelAhead = true;
        isWon = true;
        var minutes = playerdata.zhadantime / 60;
        if (minutes <= AchievementMinutes) gameManager.UnlockAchievements(AchievementName.FiveLampsInTime);
        SaveWin();
    }

    void Lose(string call)
    {
        lossCall = call;
        Lose();
    }

    protected override Routine Lost()
    {
        Desk.HidesDesk = true;
        map.GoDark();
        CloseTools();       // an open letter wouldn't show that its clues are taken back
        HuntState.RestartStage();      // before the call, so that quitting during it doesn't undo the loss
        var talk = Talks.Find(lossCall);
        var callersRoom = HuntState.CurrentStage?.Room ?? "";       // where Vididu is by now; "" for her usual place
        if (callersRoom != "") talk = talk! with { Room = callersRoom };
        yield return Ring(lossCall, talk);
        HuntState.RestartStage();      // takes back clues that were taken during the call
    }

    static void CloseTools()
    {
        // Whatever belongs to a lamp disappears at once, all other windows with an animation.
        Windows.Find<ZhadanInvade>()?.Object.Destroy();
        Windows.Find<ZhadanInvade1>()?.Object.Destroy();
        Windows.Find<NewZhadanLogin>()?.Object.Destroy();
        foreach (var window in OpenDialogs) window.Hide();
    }

    /// <summary>Uncovers the map. The browser is only minimised, so that its pages stay open.</summary>
    static void ShowMap()
    {
        foreach (var window in OpenDialogs)
        {
            if (window is NewBrowserDialog browser) browser.Minimize();
            else window.Hide();
        }
        Home.Evidence.HideAll();
    }

    static CustomDialog[] OpenDialogs =>
        [.. Windows.All.Select(window => window.Get<CustomDialog>()).OfType<CustomDialog>()];
}
