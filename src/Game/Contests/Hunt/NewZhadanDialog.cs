namespace Game;

/// <summary>The screen of the hunt, behind all tools: a map with the located vans, and a field for a lamp's line.</summary>
sealed partial class NewZhadanDialog : Component
{
    /// <summary>Raised when the player has typed the name of a line that can be dialled.</summary>
    internal event Action<HuntLine>? LineFound;

    /// <summary>Raised when the lamp of a stage's last server has been put out; not for the last stage.</summary>
    internal event Action<HuntStage>? StageOver;

    public ZhadanInvoke LampClock { get; } = new();

    protected override void Created()
    {
        Home.Object.Add(LampClock);
        // Adds the tool to the dock, where the player has it only during the hunt.
        Home.Dock.SetLent(ComputerButtonBox.Tracking, isLent: true);
        HuntState.EvidenceBox.ClueFiled += ShowVan;
        LampClock.Paused += () => isDiallingBlocked = true;      // until the clock runs again
        LampClock.SafeShown += HideClockAndVans;        // until the next lamp
        countryMap.StartTremors(() => LampClock.ShareOfTimeLeft);
        HideClockAndVans();
    }

    protected override void Destroyed()
    {
        if (gameManager.homeScene is null) return;      // the whole desktop is being closed
        LampClock.Object.Destroy();
        var hasNewMap = Windows.Find<NewZhadanDialog>() is not null;        // the map of another try, which still needs the tool
        Home.Dock.SetLent(ComputerButtonBox.Tracking, isLent: hasNewMap);
        HuntState.EvidenceBox.ClueFiled -= ShowVan;
    }

    protected override void Frame()
    {
        ShowHint();
        UpdateHelp();
        ResizeFoot();
        searchButton.Interactable = CanDial;
    }

    // --- searching ---------------------------------------------------------------------------------------------

    /// <summary>True while the clock is paused, and once the hunt is lost.</summary>
    bool isDiallingBlocked;

    /// <summary>True while a line can be dialled: with an open letter, outside of calls, lamps and the last minute.</summary>
    bool CanDial
    {
        get
        {
            var hasLamp = HuntState.StartedStage is not null && !HuntState.IsLastMinute;
            return hasLamp && !isDiallingBlocked && !Home.IsCallOpen && !IsAtLamp;
        }
    }

    /// <summary>True while the player dials a lamp or is in its server.</summary>
    static bool IsAtLamp
    {
        get
        {
            var isDialling = Windows.Find<NewZhadanLogin>() is { IsRefused: false };
            return isDialling || Windows.Find<ZhadanInvade>() is not null || HuntState.IsLampBeingPutOut;
        }
    }

    /// <summary>Dials the line that the player has typed, or says why that isn't possible.</summary>
    public void DialTypedLine()
    {
        if (!searchButton.Interactable) return;
        searchButton.Interactable = false;     // until the next frame, so that a line isn't dialled twice
        var typed = input.Text.NormalizeInput();
        if (HuntState.FindLine(typed) is not { } line)
        {
            input.MarkWrong();
            NewZhadanLogin.Refuse(HuntState.RefusalReason(typed));
            return;
        }
        input.Text = "";
        ShowMessage(I18N.Say("^hunt_answers", I18N.Say(line.Name)));
        LineFound?.Invoke(line);        // the hunt dials it
    }

    // --- help for a player who is stuck ------------------------------------------------------------------------

    /// <summary>After this time without progress the player gets help.</summary>
    const float StuckSeconds = 60;

    /// <summary>How many clues of the stage the player has found.</summary>
    int knownClues;

    /// <summary>When the last clue was found, or the player was last busy with a lamp, a talk or the tracking tool.</summary>
    double idleSince = Clock.Now;

    /// <summary>The help that is shown until the next clue is found; "" if there is none.</summary>
    string help = "";

    /// <summary>Offers help if the player hasn't found a clue for a while.</summary>
    void UpdateHelp()
    {
        var stage = HuntState.StartedStage;
        var clueCount = stage?.Clues.Count(IsKnown) ?? 0;
        if (clueCount != knownClues)
        {
            knownClues = clueCount;
            idleSince = Clock.Now;
            help = "";
        }
        if (IsBusy) idleSince = Clock.Now;

        var isHelpShown = help != "";
        var hasLineToFind = stage is { Lines.Length: > 0 };        // the help is about finding a line
        if (isHelpShown || !hasLineToFind) return;
        var idleSeconds = Clock.Now - idleSince;
        if (idleSeconds > StuckSeconds) help = hintLine.TakeHelp();
    }

    static bool IsBusy => Windows.Find<ShenzhuizongPanel>() is not null || IsAtLamp || Conversation.IsActive || Home.IsCallOpen;

    /// <summary>Hides the help, and lets all of it appear again.</summary>
    void ForgetHelp()
    {
        help = "";
        ZhadanZimu.AllowHelpAgain();
    }

    // --- hints -------------------------------------------------------------------------------------------------

    /// <summary>The hint to read the letter. It stands on the map, not in the bar below.</summary>
    const string LetterHint = "^hunt_letter";

    string shownHint = "";
    string shownSecondHint = "";
    bool isLost;        // then there are no more hints

    /// <summary>The hint for the next step, from what the player has found; "" while that step is under way.</summary>
    string CurrentHint
    {
        get
        {
            if (IsAtLamp || isLost) return "";
            if (HuntState.CurrentStage is not { } current) return "^hunt_last";
            if (HuntState.IsLastMinute) return "^hunt_minute";
            if (HuntState.StartedStage is { } stage) return FirstOpen(stage.Hints).Text;
            var hasLetter = playerdata.Mailbox(HomeScene.OwnMailbox)?.ContainsKey(current.Letter) == true;
            return hasLetter ? LetterHint : "";
        }
    }

    /// <summary>The smaller line below the hint: a hint about the hidden lamp, or help for a player who is stuck.</summary>
    string SecondHint
    {
        get
        {
            if (IsAtLamp || isLost || HuntState.IsLastMinute) return "";
            var stage = HuntState.StartedStage;
            if (stage is null || stage.HiddenHints.Length == 0) return help;
            var isMainHintAboutHidden = FirstOpen(stage.Hints).Gives.Contains(stage.Hidden);
            return isMainHintAboutHidden ? help : FirstOpen(stage.HiddenHints).Text;
        }
    }

    /// <summary>The first hint that leads to something the player hasn't found.</summary>
    static Hint FirstOpen(Hint[] hints) => hints.First(hint => !hint.Gives.Any(IsKnown));

    /// <summary>True if the player has put out the lamp or seen the clue. Pictures for tracking have to be taken.</summary>
    static bool IsKnown(string id)
    {
        if (Clue.IsOwned(id) || HuntState.IsPutOut(id)) return true;
        return playerdata.seen.Contains(id) && !IsForTracking(id);
    }

    static bool IsForTracking(string clue)
    {
        var tools = Clue.Row(clue)?.label.Ids() ?? [];
        return tools.Contains($"{ComputerButtonBox.Tracking}");
    }

    void ShowHint()
    {
        var hint = CurrentHint;
        var secondHint = SecondHint;
        if (hint == shownHint && secondHint == shownSecondHint) return;
        shownHint = hint;
        shownSecondHint = secondHint;

        var isOnMap = hint == LetterHint;       // all other hints stand in the bar below the map
        hintLine.ShowHint(isOnMap ? "" : hint, secondHint);
        countryMap.SetNotice(hint);
        if (isOnMap) countryMap.ShowNotice();
    }

    /// <summary>Shows a message in place of the hint until the hint changes.</summary>
    void ShowMessage(string message)
    {
        ShowHint();     // first, or a hint that is due would replace the message in the next frame
        hintLine.ShowHint(message);
    }

    /// <summary>Says that the driver, who was left to talk, is falling asleep. His lamp must not hear silence.</summary>
    public void SayDriverSleeps() => ShowMessage("^hunt_yawns");

    /// <summary>Tells the player why a skipped lamp is harmless.</summary>
    public void ExplainSpared(string server)
    {
        var skipped = Array.Find(HuntState.Plan.Vans, van => van.Lamp == server);
        if (skipped is { Spared: not "" }) ShowMessage(skipped.Spared);
    }

    // --- a new lamp --------------------------------------------------------------------------------------------

    /// <summary>Resets the screen for a new lamp: the code runs and lines can be dialled.</summary>
    public void StartSearch()
    {
        HideClockAndVans();     // those of the lamp before
        ForgetHelp();
        scrollingCode.Start();
        isDiallingBlocked = false;
    }

    /// <summary>Hides the clock and the vans, and stops the scrolling code.</summary>
    public void HideClockAndVans()
    {
        LampClock.Disarm();
        countryMap.RemoveVans();
        scrollingCode.Stop();
        shownHint = "";     // so that the same hint is shown again, also in the notice
        ShowHint();
    }

    /// <summary>Called for each new clue: shows the van on the map if the clue reveals its place.</summary>
    public void ShowVan(string clue)
    {
        countryMap.HideNotice();
        if (Array.Find(HuntState.Plan.Points, point => point.Clue == clue) is { } point) countryMap.ShowVan(point);
    }

    /// <summary>Shows the vans that the player had located before returning to the hunt.</summary>
    public void ShowFoundVans(HuntStage stage)
    {
        foreach (var point in HuntState.Plan.Points)
            if (stage.Clues.Contains(point.Clue) && Clue.IsOwned(point.Clue)) ShowVan(point.Clue);
        MarkSafeVans();
    }

    // --- results -----------------------------------------------------------------------------------------------

    /// <summary>Records that a server's lamp has been put out, and ends the stage if it was the last one.</summary>
    public void FinishLamp(HuntStage stage, string server)
    {
        HuntState.PutOutLamp(server);
        if (server == stage.Hidden) HuntState.IsInLighthouse = false;

        var isLastStage = stage == HuntState.Plan.Stages[^1];       // the last minute follows, so the stage isn't over yet
        var isOver = !isLastStage && server == stage.Servers[^1];
        if (isOver) StageOver?.Invoke(stage);

        var nextStage = isOver ? HuntState.CurrentStage : null;     // StageOver has moved on to it
        UpdateClock(nextStage);
        ShowProgress();
    }

    /// <summary>Lets the clock run on after a lamp, or ends it if the next stage has a clock of its own.</summary>
    /// <param name="nextStage">The stage that begins now; null while the same one continues.</param>
    void UpdateClock(HuntStage? nextStage)
    {
        var hasOwnClock = nextStage?.Seconds > 0;
        if (hasOwnClock)
        {
            LampClock.ShowSafe();       // ends the clock, too
            return;
        }
        if (!LampClock.IsArmed) return;
        // The seconds left, or a minimum if they are too few.
        if (nextStage is not null) LampClock.TimeLeft.SetTime((int)HuntState.SecondsFor(nextStage));
        LampClock.Continue();
        isDiallingBlocked = false;
    }

    /// <summary>Shows that the lamp without a server is harmless, which the pulse has put out.</summary>
    public void ShowPulsedLamp()
    {
        LampClock.ShowSafe();
        ShowProgress();
    }

    void ShowProgress()
    {
        MarkSafeVans();
        scrollingCode.Stop();
        gameManager.saveManager.SavePlayerData();
    }

    void MarkSafeVans()
    {
        var safeCities = HuntState.Plan.Vans.Where(HuntState.IsSafe).Select(van => van.City).ToHashSet();
        foreach (var pin in countryMap.Vans)
            if (safeCities.Contains(pin.Point.City)) pin.ShowSafe();
    }

    /// <summary>Shows that the hunt is lost: the clock stops and the lights on the map go out.</summary>
    public void GoDark()
    {
        LampClock.Disarm();       // hides the clock
        isLost = true;
        isDiallingBlocked = true;
        searchButton.Interactable = false;
        scrollingCode.Stop();
        countryMap.GoDark();
    }

    // Old names.
    public void StartGame() => StartSearch();
    public void FreshType() => HideClockAndVans();
    public void ShowZhadan(string clue) => ShowVan(clue);
    public void RunGame() => DialTypedLine();
    public void ZhadanSuccess(HuntStage stage, string server) => FinishLamp(stage, server);
}
