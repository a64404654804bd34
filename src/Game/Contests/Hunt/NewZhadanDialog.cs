using Data;
using Engine;

namespace Game;

/// <summary>
/// The screen of the hunt, behind all tools: a map with the vans that
/// the player has located, and a field for the name of a lamp's line.
/// </summary>
sealed partial class NewZhadanDialog : Component
{
    /// <summary>Raised when the player has typed the name of a line that can be dialled.</summary>
    internal event Action<HuntLine>? LineFound;

    /// <summary>
    /// Raised when the lamp of a stage's last server has been put out; not for the last stage, which ends with the last minute.
    /// </summary>
    internal event Action<HuntStage>? StageOver;

    /// <summary>The clock of the current lamp.</summary>
    public ZhadanInvoke LampClock { get; } = new();

    protected override void Created()
    {
        Home.Object.Add(LampClock);
        // The player has this tool only for the hunt.
        Home.computerButtonBox.SetLent(ComputerButtonBox.Tracking, isLent: true);
        HuntState.EvidenceBox.ClueFiled += ShowZhadan;      // shows the van whose place the clue reveals
        LampClock.Paused += () => isSearchHeld = true;      // no line can be dialled until the clock runs again
        LampClock.Fresh += FreshType;       // hides the clock and the vans until the next lamp
        countryMap.StartTremors(() => LampClock.ShareOfTimeLeft);
        FreshType();
    }

    protected override void Destroyed()
    {
        if (gameManager.homeScene is null) return;      // the whole desktop is being closed
        LampClock.Object.Destroy();
        var hasNewMap = Windows.Find<NewZhadanDialog>() is not null;        // the map of another try, which still needs the tool
        Home.computerButtonBox.SetLent(ComputerButtonBox.Tracking, isLent: hasNewMap);
        HuntState.EvidenceBox.ClueFiled -= ShowZhadan;
    }

    // --- searching ---------------------------------------------------------------------------------------------

    /// <summary>True while the clock is paused or the hunt is lost: then no line can be dialled.</summary>
    bool isSearchHeld;

    /// <summary>
    /// Updates the hints, and enables the search button while a line can be dialled: not
    /// before the letter is opened, during a call, at a lamp, or in the last minute.
    /// </summary>
    protected override void Frame()
    {
        ShowHint();
        UpdateHelp();
        foot.AlongBottom(height: MathF.Max(FooterHeight, hintLine.NeededHeight));
        searchButton.Interactable = !isSearchHeld && HuntState.StartedStage is not null && !HuntState.IsLastMinute && !Home.IsCallOpen && !IsAtLamp;
    }

    /// <summary>True while the player dials a lamp or is in its server.</summary>
    static bool IsAtLamp =>
        Windows.Find<NewZhadanLogin>() is { IsRefused: false } || Windows.Find<ZhadanInvade>() is not null || HuntState.IsLampBeingPutOut;

    /// <summary>After this time without progress the player gets help.</summary>
    const float StuckSeconds = 60;

    int knownClues;          // how many clues of the stage the player has found
    // When the last clue was found, or the player was last busy with a lamp, a talk or the tracking tool.
    double idleSince = Clock.Now;
    string help = "";   // help for a player who is stuck; shown until the next clue is found

    /// <summary>Offers help if the player hasn't found a clue for a while.</summary>
    void UpdateHelp()
    {
        var found = HuntState.StartedStage?.Clues.Count(IsKnown) ?? 0;
        var hasNewClue = found != knownClues;
        knownClues = found;
        if (hasNewClue) help = "";
        var isTracking = Windows.Find<ShenzhuizongPanel>() is not null;
        var isBusy = IsAtLamp || Conversation.IsActive || Home.IsCallOpen || isTracking;
        if (hasNewClue || isBusy) idleSince = Clock.Now;
        var hasLineToFind = HuntState.StartedStage is { Lines.Length: > 0 };        // the help is about that
        var isStuck = hasLineToFind && Clock.Now - idleSince > StuckSeconds;
        if (isStuck && help == "") help = hintLine.TakeHelp();
    }

    /// <summary>Dials the line that the player has typed, or says why that isn't possible.</summary>
    public void RunGame()
    {
        var typed = input.Text.NormalizeInput();
        if (!searchButton.Interactable) return;
        searchButton.Interactable = false;     // until the next frame, so that a line isn't dialled twice
        if (HuntState.FindLine(typed) is { } line)
        {
            input.Text = "";
            ShowMessage(I18N.Say("^hunt_answers", I18N.Say(line.Name)));
            LineFound?.Invoke(line);        // the hunt dials it
            return;
        }
        input.MarkWrong();
        NewZhadanLogin.Refuse(HuntState.RefusalReason(typed));
    }

    string shownHint = "", shownSecondHint = "";
    bool isLost;        // then there are no more hints

    /// <summary>The hint for the next step, from what the player has found; "" while that step is under way.</summary>
    string CurrentHint
    {
        get
        {
            if (IsAtLamp || isLost) return "";
            if (HuntState.CurrentStage is null) return "^hunt_last";
            if (HuntState.IsLastMinute) return "^hunt_minute";
            if (HuntState.StartedStage is { } stage) return FirstOpen(stage.Hints).Text;
            return HasLetter ? LetterHint : "";
        }
    }

    const string LetterHint = "^hunt_letter";

    static bool HasLetter => playerdata.Mailbox(HomeScene.OwnMailbox)?.ContainsKey(HuntState.CurrentStage!.Letter) == true;

    /// <summary>
    /// The smaller line below the hint: a hint about the hidden lamp while the
    /// main hint is about another one, otherwise help for a player who is stuck.
    /// </summary>
    string SecondHint
    {
        get
        {
            if (IsAtLamp || isLost || HuntState.IsLastMinute) return "";
            if (HuntState.StartedStage is not { HiddenHints: [_, ..] } stage) return help;
            var isAboutHidden = FirstOpen(stage.Hints).Gives.Contains(stage.Hidden);
            return isAboutHidden ? help : FirstOpen(stage.HiddenHints).Text;
        }
    }

    Hint FirstOpen(Hint[] hints) => hints.First(hint => !hint.Gives.Any(IsKnown));

    /// <summary>
    /// True if the player has found the clue or put out the lamp. A clue counts once it
    /// has been seen, except a picture for the tracking tool, which has to be taken.
    /// </summary>
    static bool IsKnown(string id)
    {
        if (Clue.IsOwned(id) || HuntState.IsPutOut(id)) return true;
        return playerdata.seen.Contains(id) && !IsForTracking(id);
    }

    static bool IsForTracking(string clue) => Clue.Row(clue)?.label.Ids().Contains(ComputerButtonBox.Tracking.ToString()) == true;

    void ShowHint()
    {
        if ((CurrentHint, SecondHint) == (shownHint, shownSecondHint)) return;
        (shownHint, shownSecondHint) = (CurrentHint, SecondHint);
        var isOnNotice = shownHint == LetterHint;
        hintLine.Init(isOnNotice ? "" : shownHint, shownSecondHint);
        var isLetterUnopened = HuntState.StartedStage is null;      // then the notice has a text of its own, even without a hint
        if (shownHint != "" || isLetterUnopened) countryMap.SetNotice(shownHint);
        if (isOnNotice) countryMap.ShowNotice();
    }

    /// <summary>Shows a message in place of the hint until the hint changes.</summary>
    void ShowMessage(string message)
    {
        ShowHint();     // first, or a hint that is due would replace the message in the next frame
        hintLine.Init(message);
    }

    /// <summary>Says that the driver, who was left to talk, is falling asleep. His lamp must not hear silence.</summary>
    public void SayDriverSleeps() => ShowMessage("^hunt_yawns");

    /// <summary>Resets the screen for a new lamp: the code runs and lines can be dialled.</summary>
    public void StartGame()
    {
        FreshType();        // hides the clock and the vans of the lamp before
        ForgetHelp();
        scrollingCode.Start();
        isSearchHeld = false;
    }

    /// <summary>Hides the help for a player who is stuck, and lets all of it appear again.</summary>
    void ForgetHelp()
    {
        help = "";
        ZhadanZimu.AllowHelpAgain();
    }

    /// <summary>Resets the screen: no clock, and no vans on the map.</summary>
    public void FreshType()
    {
        LampClock.Disarm();
        countryMap.FreshType();      // removes the vans
        scrollingCode.TaskOver();      // stops the scrolling code
        shownHint = "";     // so that the same hint is shown again, also in the notice
        ShowHint();
    }

    /// <summary>Called for each new clue: shows the van on the map if the clue reveals its place.</summary>
    public void ShowZhadan(string clue)
    {
        countryMap.HaveBoom();       // hides the notice that nothing is found
        if (HuntState.Plan.Points.FirstOrDefault(point => point.Clue == clue) is { } point) countryMap.ShowVan(point);
    }

    /// <summary>Shows that the hunt is lost: the clock stops and the lights on the map go out.</summary>
    public void GoDark()
    {
        LampClock.Disarm();       // hides the clock
        isLost = isSearchHeld = true;
        searchButton.Interactable = false;
        scrollingCode.TaskOver();
        countryMap.GoDark();
    }

    // --- results -----------------------------------------------------------------------------------------------

    /// <summary>
    /// Records that a server's lamp has been put out, after the player has seen it, and ends the stage if it was the last one.
    /// </summary>
    public void ZhadanSuccess(HuntStage stage, string server)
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

    /// <summary>
    /// Lets the clock run on after a lamp has been put out, or ends it if the next stage has a clock of its own.
    /// </summary>
    /// <param name="nextStage">The stage that begins now; null while the same one continues.</param>
    void UpdateClock(HuntStage? nextStage)
    {
        var hasOwnClock = nextStage?.Seconds > 0;
        if (hasOwnClock)
        {
            LampClock.CrackSucc();      // ends the clock, and shows that the lamp is harmless
            return;
        }
        if (!LampClock.IsArmed) return;
        // The seconds left, or a minimum if they are too few.
        if (nextStage is not null) LampClock.TimeLeft.SetTime((int)HuntState.SecondsFor(nextStage));
        LampClock.ResetInterval();      // despite its name: lets the clock run on
        isSearchHeld = false;
    }

    /// <summary>Shows that the lamp without a server is harmless, which the pulse has put out.</summary>
    public void ShowPulsedLamp()
    {
        LampClock.CrackSucc();
        ShowProgress();
    }

    void ShowProgress()
    {
        MarkSafeVans();
        scrollingCode.TaskOver();      // stops the scrolling code
        gameManager.saveManager.SavePlayerData();
    }

    /// <summary>Tells the player why a skipped lamp is harmless.</summary>
    public void ExplainSpared(string server)
    {
        if (HuntState.Plan.Vans.FirstOrDefault(van => van.Lamp == server) is { Spared: not "" } van) ShowMessage(van.Spared);
    }

    /// <summary>Shows the vans that the player had located before returning to the hunt.</summary>
    public void ShowFoundVans(HuntStage stage)
    {
        foreach (var point in HuntState.Plan.Points)
            if (stage.Clues.Contains(point.Clue) && Clue.IsOwned(point.Clue)) ShowZhadan(point.Clue);
        MarkSafeVans();
    }

    void MarkSafeVans()
    {
        var safeCities = HuntState.Plan.Vans.Where(HuntState.IsSafe).Select(van => van.City).ToHashSet();
        foreach (var pin in countryMap.Vans)
            if (safeCities.Contains(pin.Point.City)) pin.PojieSucc();
    }
}
