using Data;

namespace Game;

/// <summary>
/// Five vans drive through the night, each with one lamp too many. Van's letters say where, in riddles; the player works with all tools,
/// over the map, while the clock runs. Whoever loses loses one letter's part of it, never the evening.
/// </summary>
sealed class Hunt : Contest, IListens
{
    /// <summary>Whoever hunts for no more minutes than these gets an achievement.</summary>
    const int Quick = 12;

    /// <summary>Until the map lies there and the letter comes.</summary>
    const float Entrance = 0.9f;

    /// <summary>Until somebody says that one lamp isn't done yet.</summary>
    const float Hush = 2;

    /// <summary>The map has leant to the lamp that is safe, and back.</summary>
    const float Lean = 2.5f;

    /// <summary>All five lamps shine, for as long as one breathes out.</summary>
    const float Breath = 4;

    NewZhadanDialog map = null!;
    string lost = "";       // the call that says why
    bool isWon;

    static HuntCalls Calls => HuntState.Plan.Calls;

    protected override ContestKind? Kind => ContestKind.Hunt;
    protected override Failure Failure => new("^hunt_over", "^btn_retry", KeepsCase: true)
    {
        Text = Again, Later = "^menu_main", LaterAsk = "^menu_main_ask",
    };

    internal override string Anew => HuntState.IsLastMinute ? Again : HuntState.UnderWay is null ? "" : "^leave_hunt";

    /// <summary>What begins again. Where the clock only runs on, that is told, too.</summary>
    static string Again => HuntState.IsLastMinute ? "^hunt_over_minute"
        : HuntState.Current is { Seconds: 0 } stage ? I18N.Say("^hunt_over_clock", $"{HuntState.SecondsOf(stage):0}") : "^hunt_over_text";

    protected override Routine Play()
    {
        (Desk.HoldsCalls, Desk.HidesDesk, Desk.Music) = (false, true, Tracks.FiveVans);
        (playerdata.isZhadanStart, playerdata.zhadanhide) = (true, false);
        NoteLastWord();
        CloseTools();       // the map is to be seen
        map = Lay<NewZhadanDialog>();
        map.LineFound += line => Run(Follow(line));
        map.StageOver += Finish;
        map.zhadanInvoke.TimeLeft.callBak += () => Run(TimeIsUp());
        StopTimers(RecordTime);
        Repeat(1, 1, RecordTime);
        yield return Entrance;

        if (HuntState.IsLastMinute) Run(LastMinute());
        else if (HuntState.UnderWay is { } stage) WarmUp(stage, HuntState.SecondsLeft);
        else Next();
        yield return Until(() => isWon || HuntState.Current is null);
        if (!isWon) Defused();
        yield return Until(() => Windows.Find<ZhadanInvade1>() is null);
        Desk.Music = null;
        yield return Breath;
        CloseTools();
    }

    internal override bool Lasts => true;

    /// <summary>Whoever had left in the middle of it is on the map again.</summary>
    public override void Start()
    {
        if (playerdata.isZhadanStart) HuntState.GoOn();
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
        if (HuntState.Current is not { } stage) return;
        Consequences.Do("clock " + stage.Time);
        Home.SendMail(stage.Letter);
    }

    /// <summary>One of Van's letters is read: its lamp begins to warm up.</summary>
    public void CrackBoom(string letter)
    {
        if (HuntState.Current is not { } stage || stage.Letter != letter || HuntState.IsLastMinute) return;
        if (!playerdata.OpenMail.Contains(letter)) playerdata.OpenMail.Add(letter);
        Clue.Seek([.. Passage.Of(gameManager.dataManager.dic15[letter]).SelectMany(passage => passage.Clues)]);        // a clock runs: what leads on shines at once
        if (map.zhadanInvoke.IsArmed) return;       // the clock runs on
        HuntState.SetLamps(stage);       // and whatever was found early is kept
        playerdata.seen.ExceptWith(stage.Clues);      // but what was only passed over has to be found now
        WarmUp(stage, HuntState.SecondsOf(stage));
    }

    /// <summary>From now on its clock runs; on the map stands what is known by then.</summary>
    void WarmUp(HuntStage stage, float seconds)
    {
        playerdata.isTriggerBoom = true;
        map.StartGame();
        map.zhadanInvoke.Init((int)seconds, Desk);
        map.ShowKnown(stage);
    }

    /// <summary>The stage is over, and the next letter comes, unless somebody brings it who calls first.</summary>
    void Finish(HuntStage stage, bool isLetterDue)
    {
        HuntState.Finish(stage);
        ShowMap();
        if (isLetterDue) Delay(Lean, SendLetter);
    }

    /// <summary>The player decides about the lamp that must not hear a silence. It is seen when the call is over.</summary>
    void IListens.Hear(Cue cue, int number)
    {
        if (cue == Cue.Sealed) HuntState.Seal();        // whoever leaves then needn't come back to the lighthouse
        if (HuntState.UnderWay is not { Servers.Length: 0 } stage) return;
        if (cue == Cue.Pulse) Run(Pulse(stage));
        if (cue == Cue.Silence) Run(Silence());
    }

    /// <summary>The player has decided for the pulse, and still watches what it does.</summary>
    internal bool IsPulsing { get; private set; }

    Routine Pulse(HuntStage stage)
    {
        IsPulsing = true;
        HuntState.Finish(stage);
        foreach (var call in stage.Calls) Home.due.Forget(call);        // nobody is asked again who leaves before its last word
        gameManager.saveManager.SavePlayerData();
        yield return Until(() => !Home.isshowvideo);
        map.zhadanInvoke.StopInterval();
        var box = Open<ZhadanCode>();
        yield return Until(() => box.IsOver);
        IsPulsing = false;
        map.ZhadanSuccess(stage);
        Next();
    }

    /// <summary>Sends the next letter. After the pulse there is a remark about its lamp, too, also if the player has left meanwhile.</summary>
    void Next()
    {
        if (!HuntState.IsPulseSent) { SendLetter(); return; }
        Home.CallSoon(Calls.Pulse);
        Delay(Lean, SendLetter);
    }

    Routine Silence()
    {
        yield return Until(() => !Home.isshowvideo);
        HuntState.StartOver();      // it is decided, whoever leaves now
        map.Yawn();
        yield return map.zhadanInvoke.Failed();
        Lose(Calls.Silence);
    }

    /// <summary>What a line leads to that the player has typed.</summary>
    Routine Follow(HuntLine line)
    {
        Home.Evidence.HideAll();        // the lamp, or the caller, needs the room
        if (line.Call != "") yield return Ring(line.Call);
        Consequences.Do(line.Then);
    }

    // --- the end -----------------------------------------------------------------------------------------------

    /// <summary>All lamps are found, and the last one is still hot: it has sixty seconds. Whoever stands before it stays there.</summary>
    public Routine LastMinute()
    {
        map.FreshType();
        yield return Hush;
        yield return Ring(playerdata.completeHideGame ? Calls.MinuteSealed : Calls.Minute);
        Home.due.Forget(Calls.Pulse);       // too late for it
        ShowMap();
        Consequences.Do("window zhadan/zhadaninvade1");
    }

    /// <summary>The clock has run out. If all sparks of a wiring are on their way, they decide.</summary>
    Routine TimeIsUp()
    {
        if (Windows.Find<ZhadanInvade>() is { IsDeciding: true } server)
        {
            yield return Until(() => !server.IsDeciding);
            if (HuntState.IsOut(server.userid)) yield break;
        }
        Lose(Calls.Dark);
    }

    public void MinuteIsOver() => Lose(Calls.MinuteOver);

    /// <summary>The hunt is won, whoever leaves now. What is seen of it comes after.</summary>
    public void Defused()
    {
        if (HuntState.Current is { } last) HuntState.Finish(last);
        (playerdata.isZhadanStart, playerdata.isDelVan, isWon) = (false, true, true);
        if (playerdata.zhadantime / 60 <= Quick) gameManager.UnlockAchievements(AchievementName.FiveLampsInTime);
        Win();
    }

    void Lose(string call)
    {
        lost = call;
        Lose();
    }

    protected override Routine Lost()
    {
        Desk.HidesDesk = true;
        map.GoDark();
        CloseTools();       // an open letter would miss what is taken back
        HuntState.StartOver();      // before she says so: it is lost for whoever leaves meanwhile, too
        yield return Ring(lost, HuntState.Current is { Room: not "" and var room } ? Talks.Find(lost)! with { Room = room } : Talks.Find(lost));
        HuntState.StartOver();      // also what a hand was just taking
    }

    /// <summary>Nobody stands before a server any more.</summary>
    static void CloseServers()
    {
        foreach (var window in new[] { "zhadan/zhadanInvade", "zhadan/zhadaninvade1", "zhadan/newzhadanlogin" }) Windows.Find(window)?.Destroy();
    }

    static void CloseTools()
    {
        CloseServers();
        foreach (var window in Tools) window.Hide();
    }

    /// <summary>Another lamp shines on it. What was found in the browser stays there.</summary>
    static void ShowMap()
    {
        foreach (var window in Tools)
            if (window is NewBrowserDialog browser) browser.Minimize(); else window.Hide();
        Home.Evidence.HideAll();
    }

    static CustomDialog[] Tools => [.. Windows.All.Select(window => window.Get<CustomDialog>()).OfType<CustomDialog>()];
}
