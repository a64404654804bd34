using Data;
using Engine;

namespace Game;

/// <summary>
/// The map of the hunt, below all tools: where the vans are, as far as the player's clues show it, and the field for the name of a lamp's line.
/// </summary>
sealed partial class NewZhadanDialog : Component
{
    /// <summary>Somebody lives at the end of the line that was typed.</summary>
    internal event Action<HuntLine>? LineFound;

    /// <summary>All lamps of a stage are only lamps now; its next letter comes, or somebody calls first.</summary>
    internal event Action<HuntStage, bool>? StageOver;

    /// <summary>The clock of the lamp that is warming up.</summary>
    public ZhadanInvoke zhadanInvoke { get; } = new();

    static HomeScene home => gameManager.homeScene!;
    static ItemBox EvidenceBox => home.zhibojiannotebook ?? home.notebook;

    protected override void Created()
    {
        home.Object.Add(zhadanInvoke);
        home.computerButtonBox.Lend(ComputerButtonBox.Tracking, true);
        EvidenceBox.Filed += ShowZhadan;
        zhadanInvoke.Stopped += () => isSearchHeld = true;
        zhadanInvoke.Fresh += FreshType;
        zhadanMap.StartTremors(() => zhadanInvoke.ShareLeft);
        FreshType();
    }

    protected override void Destroyed()
    {
        if (gameManager.homeScene is null) return;      // the whole desktop goes
        zhadanInvoke.Object.Destroy();
        home.computerButtonBox.Lend(ComputerButtonBox.Tracking, Windows.Find<NewZhadanDialog>() is not null);      // another try has its own map
        EvidenceBox.Filed -= ShowZhadan;
    }

    // --- searching ---------------------------------------------------------------------------------------------

    /// <summary>The clock is held, and so is the search.</summary>
    bool isSearchHeld;

    /// <summary>One lamp after the other: whoever stands before one, or has but a minute left, dials no other. Before its letter is read nobody dials, nor while somebody calls.</summary>
    protected override void Frame()
    {
        ShowHint();
        UpdateHelp();
        btnSearch.Interactable = !isSearchHeld && HuntState.StartedStage is not null && !HuntState.IsLastMinute && !home.isshowvideo && !IsAtLamp;
    }

    /// <summary>The player has dialled a lamp, or is behind it.</summary>
    static bool IsAtLamp => Windows.Find<NewZhadanLogin>() is { IsRefused: false } || Windows.Find<ZhadanInvade>() is not null || HuntState.IsLampBeingPutOut;

    /// <summary>Seconds without anything new, after which somebody is stuck.</summary>
    const float StuckSeconds = 60;

    int knownClues;          // how much of what leads on the player has found
    double lastProgress = Clock.Now;        // when that was, or when somebody was last busy with a lamp, a talk or a face in the crowd
    string help = "";   // for whoever looks for a line and gets no further; it stands there until something new is found

    void UpdateHelp()
    {
        var found = HuntState.StartedStage?.Clues.Count(IsKnown) ?? 0;
        if (found != knownClues) help = "";
        if (found != knownClues || IsAtLamp || Conversation.IsUnderWay || home.isshowvideo || Windows.Find<ShenzhuizongPanel>() is not null) (knownClues, lastProgress) = (found, Clock.Now);
        else if (help == "" && HuntState.StartedStage is { Lines.Length: > 0 } && Clock.Now - lastProgress > StuckSeconds) help = hintLine.TakeHelp();
    }

    /// <summary>Somebody lives at the end of a line that is typed letter by letter, or nobody does.</summary>
    public void RunGame()
    {
        var typed = input.Text.Plain();
        if (!btnSearch.Interactable) return;
        btnSearch.Interactable = false;     // until the next step says otherwise: nobody dials twice
        if (HuntState.FindLine(typed) is { } line)
        {
            input.Text = "";
            ShowMessage(I18N.Say("^hunt_answers", I18N.Say(line.Name)));
            LineFound?.Invoke(line);
            return;
        }
        input.Refuse();
        NewZhadanLogin.Dial("", HuntState.RefusalReason(typed));
    }

    string shownHint = "", shownSecondHint = "";
    bool isLost;        // and nothing is left to do

    /// <summary>What to do next, from what the player has done and seen. Nothing while that is under way.</summary>
    string CurrentHint => IsAtLamp || isLost ? "" : HuntState.CurrentStage is null ? "^hunt_last" : HuntState.IsLastMinute ? "^hunt_minute" : HuntState.StartedStage is { } stage ? FirstOpen(stage.Hints).Text : HasLetter ? "^hunt_letter" : "";

    static bool HasLetter => playerdata.Mailbox(HomeScene.OwnMailbox)?.ContainsKey(HuntState.CurrentStage!.Letter) == true;

    /// <summary>Whoever is sent after the last lamp hears of the hidden one as long as it can be found, and that it is out when it is.</summary>
    string SecondHint => IsAtLamp || isLost || HuntState.IsLastMinute ? ""
        : HuntState.StartedStage is { Beside: [_, ..] } stage && !FirstOpen(stage.Hints).Until.Contains(stage.Hidden) ? FirstOpen(stage.Beside).Text : help;

    Hint FirstOpen(Hint[] hints) => hints.First(hint => !hint.Until.Any(IsKnown));

    /// <summary>True if the player has found that clue or lamp. Words count once they have been seen, but a picture for the tracking tool has to be taken.</summary>
    static bool IsKnown(string id) => Clue.Owned(id) || HuntState.IsPutOut(id) || !IsForTracking(id) && playerdata.seen.Contains(id);

    static bool IsForTracking(string clue) => Clue.Row(clue)?.label.Ids().Contains(ComputerButtonBox.Tracking.ToString()) == true;

    void ShowHint()
    {
        if ((CurrentHint, SecondHint) == (shownHint, shownSecondHint)) return;
        (shownHint, shownSecondHint) = (CurrentHint, SecondHint);
        hintLine.Init(shownHint, shownSecondHint);
        if (shownHint != "" || HuntState.StartedStage is null) zhadanMap.ShowNotice(shownHint);
    }

    /// <summary>Something else is said until there is something new to do.</summary>
    void ShowMessage(string message)
    {
        ShowHint();
        hintLine.Init(message);
    }

    /// <summary>The driver of the shy one was left to talk, and is falling asleep.</summary>
    public void SayDriverSleeps() => ShowMessage("^hunt_yawns");

    /// <summary>A lamp is warming up.</summary>
    public void StartGame()
    {
        FreshType();
        ZhadanZimu.AllowHelpAgain();
        help = "";
        zhadanCode.Start();
        isSearchHeld = false;
    }

    /// <summary>No lamp is alight, and no van is found.</summary>
    public void FreshType()
    {
        zhadanInvoke.FreshType();
        zhadanMap.FreshType();
        zhadanCode.TaskOver();
        shownHint = "";
        ShowHint();
    }

    /// <summary>A new clue may show where a van is.</summary>
    public void ShowZhadan(string clue)
    {
        zhadanMap.HaveBoom();
        if (HuntState.Plan.Points.FirstOrDefault(point => point.Clue == clue) is { } point) zhadanMap.ShowVan(point);
    }

    /// <summary>Too late.</summary>
    public void GoDark()
    {
        zhadanInvoke.FreshType();
        (isLost, isSearchHeld, btnSearch.Interactable) = (true, true, false);
        zhadanCode.TaskOver();
        zhadanMap.GoDark();
    }

    // --- what comes of it --------------------------------------------------------------------------------------

    /// <summary>A lamp is only a lamp now, and the player has seen it.</summary>
    /// <param name="zhadanid">Its server; "" for the one that must not hear silence, which has none.</param>
    public void ZhadanSuccess(HuntStage stage, string zhadanid = "")
    {
        var isEMP = zhadanid == "";
        HuntState.PutOut(zhadanid);
        if (!isEMP && zhadanid == stage.Hidden) playerdata.zhadanhide = false;
        var isOver = isEMP || stage != HuntState.Plan.Stages[^1] && zhadanid == stage.Servers[^1];
        if (isOver) StageOver?.Invoke(stage, !isEMP);
        // Where the next letter has no time of its own, the clock runs on, with what is left or a little more.
        if (isOver && (isEMP || HuntState.CurrentStage?.Seconds > 0)) zhadanInvoke.CrackSucc();
        else if (zhadanInvoke.IsArmed)
        {
            if (isOver && HuntState.CurrentStage is { } next) zhadanInvoke.TimeLeft.SetTime((int)HuntState.SecondsFor(next));
            ResumeSearch();
        }
        MarkSafeVans();
        zhadanCode.TaskOver();
        gameManager.saveManager.SavePlayerData();
    }

    /// <summary>Nobody has to go to this lamp any more, and whoever hasn't been there is told why.</summary>
    public void ExplainSpared(string server)
    {
        if (HuntState.Plan.Vans.FirstOrDefault(van => van.Lamp == server) is { Spared: not "" } van) ShowMessage(van.Spared);
    }

    /// <summary>The player comes back: on the map stands what was found before.</summary>
    public void ShowFoundVans(HuntStage stage)
    {
        foreach (var point in HuntState.Plan.Points.Where(point => stage.Clues.Contains(point.Clue) && Clue.Owned(point.Clue))) ShowZhadan(point.Clue);
        MarkSafeVans();
    }

    void MarkSafeVans()
    {
        foreach (var pin in zhadanMap.ShowList.Where(pin => HuntState.Plan.Vans.Any(van => van.City == pin.Point.City && HuntState.IsSafe(van)))) pin.PojieSucc();
    }

    void ResumeSearch()
    {
        zhadanInvoke.ResetInterval();
        isSearchHeld = false;
    }
}
