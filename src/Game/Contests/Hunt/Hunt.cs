using Data;

namespace Game;

/// <summary>
/// Five vans drive through the night, each with one lamp too many. Van's letters say where, in riddles; the player works with all tools,
/// over the map, while the clock runs. Whoever loses loses one letter's part of it, never the evening.
/// </summary>
sealed class Hunt : Contest, IListens
{
    /// <summary>Whoever hunts for no more minutes than these gets an achievement.</summary>
    const int AchievementMinutes = 12;

    /// <summary>Until the map lies there and the letter comes.</summary>
    const float OpeningSeconds = 0.9f;

    /// <summary>Until somebody says that one lamp isn't done yet.</summary>
    const float CallDelay = 2;

    /// <summary>The map has leant to the lamp that is safe, and back.</summary>
    const float LetterDelay = 2.5f;

    /// <summary>All five lamps shine, for as long as one breathes out.</summary>
    const float ClosingSeconds = 4;

    NewZhadanDialog map = null!;
    string lossCall = "";       // the call that says why
    bool isWon;

    static HuntCalls Calls => HuntState.Plan.Calls;

    protected override ContestKind? Kind => ContestKind.Hunt;
    protected override Failure Failure => new("^hunt_over", "^btn_retry", KeepsCase: true)
    {
        Text = RestartText, Later = "^menu_main", LaterAsk = "^menu_main_ask",
    };

    internal override string Anew => HuntState.IsLastMinute ? RestartText : HuntState.StartedStage is null ? "" : "^leave_hunt";

    /// <summary>What begins again. Where the clock only runs on, that is told, too.</summary>
    static string RestartText => HuntState.IsLastMinute ? "^hunt_over_minute"
        : HuntState.CurrentStage is { Seconds: 0 } stage ? I18N.Say("^hunt_over_clock", $"{HuntState.SecondsFor(stage):0}") : "^hunt_over_text";

    protected override Routine Play()
    {
        (Desk.HoldsCalls, Desk.HidesDesk, Desk.Music) = (false, true, Tracks.FiveVans);
        (playerdata.isZhadanStart, playerdata.zhadanhide) = (true, false);
        NoteLastWord();
        CloseTools();       // the map is to be seen
        map = Lay<NewZhadanDialog>();
        map.LineFound += line => Run(FollowLine(line));
        map.StageOver += FinishStage;
        map.zhadanInvoke.TimeLeft.callBak += () => Run(HandleTimeUp());
        StopTimers(RecordTime);
        Repeat(1, 1, RecordTime);
        yield return OpeningSeconds;

        if (HuntState.IsLastMinute) Run(StartLastMinute());
        else if (HuntState.StartedStage is { } stage) ArmLamp(stage, HuntState.SecondsAfterReturn);
        else SendNextLetter();
        yield return Until(() => isWon || HuntState.CurrentStage is null);
        if (!isWon) RecordWin();
        yield return Until(() => Windows.Find<ZhadanInvade1>() is null);
        Desk.Music = null;
        yield return ClosingSeconds;
        CloseTools();
    }

    internal override bool Lasts => true;

    /// <summary>Whoever had left in the middle of it is on the map again.</summary>
    public override void Start()
    {
        if (playerdata.isZhadanStart) HuntState.Resume();
        base.Start();
    }

    /// <summary>Somebody cut in on the player's last talk. What was heard of it can be read.</summary>
    internal static void NoteLastWord()
    {
        if (Named(RowName.LastWord) is not [var contact, var line] || playerdata.phoneCall.Contains(contact)) return;
        playerdata.phoneCall.Add(contact);
        playerdata.phoneRecord[contact] = [line];
    }

    /// <summary>How long the player has hunted. In the lighthouse no time passes.</summary>
    void RecordTime()
    {
        if (playerdata.OpenMail.Count > 0 && !playerdata.zhadanhide && !Home.ClocksStand) playerdata.zhadantime++;
    }

    // --- letters and lamps -------------------------------------------------------------------------------------

    /// <summary>The next letter comes, and it is as late as it says: the hunt has little time, however quick its player is.</summary>
    static void SendLetter()
    {
        if (HuntState.CurrentStage is not { } stage) return;
        Consequences.Do("clock " + stage.Time);
        Home.SendMail(stage.Letter);
    }

    /// <summary>One of Van's letters is read: its lamp begins to warm up.</summary>
    public void CrackBoom(string letter)
    {
        if (HuntState.CurrentStage is not { } stage || stage.Letter != letter || HuntState.IsLastMinute) return;
        if (!playerdata.OpenMail.Contains(letter)) playerdata.OpenMail.Add(letter);
        Clue.Seek([.. Passage.Of(gameManager.dataManager.dic15[letter]).SelectMany(passage => passage.Clues)]);        // a clock runs: what leads on shines at once
        if (map.zhadanInvoke.IsArmed) return;       // the clock runs on
        HuntState.ResetLamps(stage);       // and whatever was found early is kept
        playerdata.seen.ExceptWith(stage.Clues);      // but what was only passed over has to be found now
        ArmLamp(stage, HuntState.SecondsFor(stage));
    }

    /// <summary>From now on its clock runs; on the map stands what is known by then.</summary>
    void ArmLamp(HuntStage stage, float seconds)
    {
        playerdata.isTriggerBoom = true;
        map.StartGame();
        map.zhadanInvoke.Init((int)seconds, Desk);
        map.ShowFoundVans(stage);
    }

    /// <summary>The stage is over, and the next letter comes, unless somebody brings it who calls first.</summary>
    void FinishStage(HuntStage stage, bool isLetterDue)
    {
        HuntState.FinishStage(stage);
        ShowMap();
        if (isLetterDue) Delay(LetterDelay, SendLetter);
    }

    /// <summary>The player decides about the lamp that must not hear a silence. It is seen when the call is over.</summary>
    void IListens.Hear(Cue cue, int number)
    {
        if (cue == Cue.Sealed) HuntState.SealHiddenLamp();        // whoever leaves then needn't come back to the lighthouse
        if (HuntState.StartedStage is not { Servers.Length: 0 } stage) return;
        if (cue == Cue.Pulse) Run(SendPulse(stage));
        if (cue == Cue.Silence) Run(LoseToSilence());
    }

    /// <summary>The player has decided for the pulse, and still watches what it does.</summary>
    internal bool IsPulsing { get; private set; }

    Routine SendPulse(HuntStage stage)
    {
        IsPulsing = true;
        HuntState.FinishStage(stage);
        foreach (var call in stage.Calls) Home.due.Forget(call);        // nobody is asked again who leaves before its last word
        gameManager.saveManager.SavePlayerData();
        yield return Until(() => !Home.isshowvideo);
        map.zhadanInvoke.StopInterval();
        var box = Open<ZhadanCode>();
        yield return Until(() => box.IsOver);
        IsPulsing = false;
        map.ZhadanSuccess(stage);
        SendNextLetter();
    }

    /// <summary>Sends the next letter. After the pulse there is a remark about its lamp, too, also if the player has left meanwhile.</summary>
    void SendNextLetter()
    {
        if (!HuntState.IsPulseSent) { SendLetter(); return; }
        Home.CallSoon(Calls.Pulse);
        Delay(LetterDelay, SendLetter);
    }

    Routine LoseToSilence()
    {
        yield return Until(() => !Home.isshowvideo);
        HuntState.RestartStage();      // it is decided, whoever leaves now
        map.SayDriverSleeps();
        yield return map.zhadanInvoke.Failed();
        Lose(Calls.Silence);
    }

    /// <summary>What a line leads to that the player has typed.</summary>
    Routine FollowLine(HuntLine line)
    {
        Home.Evidence.HideAll();        // the lamp, or the caller, needs the room
        if (line.Call != "") yield return Ring(line.Call);
        Consequences.Do(line.Then);
    }

    // --- the end -----------------------------------------------------------------------------------------------

    /// <summary>All lamps are found, and the last one is still hot: it has sixty seconds. Whoever stands before it stays there.</summary>
    public Routine StartLastMinute()
    {
        map.FreshType();
        yield return CallDelay;
        yield return Ring(playerdata.completeHideGame ? Calls.MinuteSealed : Calls.Minute);
        Home.due.Forget(Calls.Pulse);       // too late for it
        ShowMap();
        Consequences.Do("window zhadan/zhadaninvade1");
    }

    /// <summary>The clock has run out. If all sparks of a wiring are on their way, they decide.</summary>
    Routine HandleTimeUp()
    {
        if (Windows.Find<ZhadanInvade>() is { IsDeciding: true } server)
        {
            yield return Until(() => !server.IsDeciding);
            if (HuntState.IsPutOut(server.userid)) yield break;
        }
        Lose(Calls.Dark);
    }

    public void LoseLastMinute() => Lose(Calls.MinuteOver);

    /// <summary>The hunt is won, whoever leaves now. What is seen of it comes after.</summary>
    public void RecordWin()
    {
        if (HuntState.CurrentStage is { } last) HuntState.FinishStage(last);
        (playerdata.isZhadanStart, playerdata.isDelVan, isWon) = (false, true, true);
        if (playerdata.zhadantime / 60 <= AchievementMinutes) gameManager.UnlockAchievements(AchievementName.FiveLampsInTime);
        Win();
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
        CloseTools();       // an open letter would miss what is taken back
        HuntState.RestartStage();      // before she says so: it is lost for whoever leaves meanwhile, too
        yield return Ring(lossCall, HuntState.CurrentStage is { Room: not "" and var room } ? Talks.Find(lossCall)! with { Room = room } : Talks.Find(lossCall));
        HuntState.RestartStage();      // also what a hand was just taking
    }

    /// <summary>Nobody stands before a server any more.</summary>
    static void CloseServers()
    {
        foreach (var window in new[] { "zhadan/zhadanInvade", "zhadan/zhadaninvade1", "zhadan/newzhadanlogin" }) Windows.Find(window)?.Destroy();
    }

    static void CloseTools()
    {
        CloseServers();
        foreach (var window in OpenDialogs) window.Hide();
    }

    /// <summary>Another lamp shines on it. What was found in the browser stays there.</summary>
    static void ShowMap()
    {
        foreach (var window in OpenDialogs)
            if (window is NewBrowserDialog browser) browser.Minimize(); else window.Hide();
        Home.Evidence.HideAll();
    }

    static CustomDialog[] OpenDialogs => [.. Windows.All.Select(window => window.Get<CustomDialog>()).OfType<CustomDialog>()];
}
