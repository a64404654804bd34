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
    static ItemBox Box => home.zhibojiannotebook ?? home.notebook;

    protected override void Created()
    {
        home.Object.Add(zhadanInvoke);
        home.computerButtonBox.Lend(ComputerButtonBox.Tracking, true);
        Box.Filed += ShowZhadan;
        zhadanInvoke.Stopped += () => isHeld = true;
        zhadanInvoke.Fresh += FreshType;
        zhadanMap.Tremble(() => zhadanInvoke.Share);
        FreshType();
    }

    protected override void Destroyed()
    {
        if (gameManager.homeScene is null) return;      // the whole desktop goes
        zhadanInvoke.Object.Destroy();
        home.computerButtonBox.Lend(ComputerButtonBox.Tracking, Windows.Find<NewZhadanDialog>() is not null);      // another try has its own map
        Box.Filed -= ShowZhadan;
    }

    // --- searching ---------------------------------------------------------------------------------------------

    /// <summary>The clock is held, and so is the search.</summary>
    bool isHeld;

    /// <summary>One lamp after the other: whoever stands before one, or has but a minute left, dials no other. Before its letter is read nobody dials, nor while somebody calls.</summary>
    protected override void Frame()
    {
        ShowHint();
        NoteNews();
        btnSearch.Interactable = !isHeld && HuntState.UnderWay is not null && !HuntState.IsLastMinute && !home.isshowvideo && !IsInside;
    }

    /// <summary>The player has dialled a lamp, or is behind it.</summary>
    static bool IsInside => Windows.Find<NewZhadanLogin>() is { IsRefused: false } || Windows.Find<ZhadanInvade>() is not null || HuntState.IsWatched;

    /// <summary>Seconds without anything new, after which somebody is stuck.</summary>
    const float Patience = 60;

    int known;          // how much of what leads on the player has found
    double news = Clock.Now;        // when that was, or when somebody was last busy with a lamp, a talk or a face in the crowd
    string help = "";   // for whoever looks for a line and gets no further; it stands there until something new is found

    void NoteNews()
    {
        var found = HuntState.UnderWay?.Clues.Count(IsKnown) ?? 0;
        if (found != known) help = "";
        if (found != known || IsInside || Conversation.IsUnderWay || home.isshowvideo || Windows.Find<ShenzhuizongPanel>() is not null) (known, news) = (found, Clock.Now);
        else if (help == "" && HuntState.UnderWay is { Lines.Length: > 0 } && Clock.Now - news > Patience) help = advice.Help();
    }

    /// <summary>Somebody lives at the end of a line that is typed letter by letter, or nobody does.</summary>
    public void RunGame()
    {
        var typed = input.Text.Plain();
        if (!btnSearch.Interactable) return;
        btnSearch.Interactable = false;     // until the next step says otherwise: nobody dials twice
        if (HuntState.LineOf(typed) is { } line)
        {
            input.Text = "";
            Say(I18N.Say("^hunt_answers", I18N.Say(line.Name)));
            LineFound?.Invoke(line);
            return;
        }
        input.Refuse();
        NewZhadanLogin.Dial("", HuntState.WhyNot(typed));
    }

    string hint = "", beside = "";
    bool isDark;        // and nothing is left to do

    /// <summary>What to do next, from what the player has done and seen. Nothing while that is under way.</summary>
    string Hint => IsInside || isDark ? "" : HuntState.Current is null ? "^hunt_last" : HuntState.IsLastMinute ? "^hunt_minute" : HuntState.UnderWay is { } stage ? Next(stage.Hints).Text : HasLetter ? "^hunt_letter" : "";

    static bool HasLetter => playerdata.Mailbox(HomeScene.OwnMailbox)?.ContainsKey(HuntState.Current!.Letter) == true;

    /// <summary>Whoever is sent after the last lamp hears of the hidden one as long as it can be found, and that it is out when it is.</summary>
    string Beside => IsInside || isDark || HuntState.IsLastMinute ? ""
        : HuntState.UnderWay is { Beside: [_, ..] } stage && !Next(stage.Hints).Until.Contains(stage.Hidden) ? Next(stage.Beside).Text : help;

    Hint Next(Hint[] hints) => hints.First(hint => !hint.Until.Any(IsKnown));

    /// <summary>True if the player has found that clue or lamp. Words count once they have been seen, but a picture for the tracking tool has to be taken.</summary>
    static bool IsKnown(string id) => Clue.Owned(id) || HuntState.IsOut(id) || !IsForTracking(id) && playerdata.seen.Contains(id);

    static bool IsForTracking(string clue) => Clue.Row(clue)?.label.Ids().Contains(ComputerButtonBox.Tracking.ToString()) == true;

    void ShowHint()
    {
        if ((Hint, Beside) == (hint, beside)) return;
        (hint, beside) = (Hint, Beside);
        advice.Init(hint, beside);
        if (hint != "" || HuntState.UnderWay is null) zhadanMap.Ask(hint);
    }

    /// <summary>Something else is said until there is something new to do.</summary>
    void Say(string news)
    {
        ShowHint();
        advice.Init(news);
    }

    /// <summary>The driver of the shy one was left to talk, and is falling asleep.</summary>
    public void Yawn() => Say("^hunt_yawns");

    /// <summary>A lamp is warming up.</summary>
    public void StartGame()
    {
        FreshType();
        ZhadanZimu.Forget();
        help = "";
        zhadanCode.Start();
        isHeld = false;
    }

    /// <summary>No lamp is alight, and no van is found.</summary>
    public void FreshType()
    {
        zhadanInvoke.FreshType();
        zhadanMap.FreshType();
        zhadanCode.TaskOver();
        hint = "";
        ShowHint();
    }

    /// <summary>A new clue may show where a van is.</summary>
    public void ShowZhadan(string clue)
    {
        zhadanMap.HaveBoom();
        if (HuntState.Plan.Points.FirstOrDefault(point => point.Clue == clue) is { } point) zhadanMap.Show(point);
    }

    /// <summary>Too late.</summary>
    public void GoDark()
    {
        zhadanInvoke.FreshType();
        (isDark, isHeld, btnSearch.Interactable) = (true, true, false);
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
        if (isOver && (isEMP || HuntState.Current?.Seconds > 0)) zhadanInvoke.CrackSucc();
        else if (zhadanInvoke.IsArmed)
        {
            if (isOver && HuntState.Current is { } next) zhadanInvoke.TimeLeft.SetTime((int)HuntState.SecondsOf(next));
            GoOn();
        }
        MarkSafe();
        zhadanCode.TaskOver();
        gameManager.saveManager.SavePlayerData();
    }

    /// <summary>Nobody has to go to this lamp any more, and whoever hasn't been there is told why.</summary>
    public void Spare(string server)
    {
        if (HuntState.Plan.Vans.FirstOrDefault(van => van.Lamp == server) is { Spared: not "" } van) Say(van.Spared);
    }

    /// <summary>The player comes back: on the map stands what was found before.</summary>
    public void ShowKnown(HuntStage stage)
    {
        foreach (var point in HuntState.Plan.Points.Where(point => stage.Clues.Contains(point.Clue) && Clue.Owned(point.Clue))) ShowZhadan(point.Clue);
        MarkSafe();
    }

    void MarkSafe()
    {
        foreach (var pin in zhadanMap.ShowList.Where(pin => HuntState.Plan.Vans.Any(van => van.City == pin.Point.City && HuntState.IsSafe(van)))) pin.PojieSucc();
    }

    void GoOn()
    {
        zhadanInvoke.ResetInterval();
        isHeld = false;
    }
}
