namespace Game;

/// <summary>What the failure screen says after a lost contest, and which choices it offers.</summary>
/// <param name="Headline">Says what happened.</param>
/// <param name="RetryLabel">Label of the button for another try.</param>
/// <param name="KeepsCase">True if the case stays as it is when the player gives up; otherwise it starts over.</param>
public sealed record Failure(string Headline, string RetryLabel, bool KeepsCase = false)
{
    /// <summary>The explanation below the headline.</summary>
    public string Text { get; init; } = "";

    /// <summary>Label of the button that gives up while the case is kept.</summary>
    public string GiveUpLabel { get; init; } = "^mission_faild_later";

    /// <summary>The question before giving up while the case is kept.</summary>
    public string GiveUpQuestion { get; init; } = "^mission_faild_laterask";
}

/// <summary>
/// An event that the player wins or loses, such as a break-in or the hunt. <see cref="Play"/> is its
/// whole course in one routine: when the routine ends, the contest is won. It opens windows and waits
/// for what the player does in them; the windows don't know the contest, and close together with it.
/// </summary>
public abstract class Contest : Component
{
    readonly List<SceneObject> windows = [];
    Consequence[]? consequences;     // of winning; null until the win is saved
    bool isRunning;        // false once the contest is lost or ended
    bool IsWinSaved => consequences is not null;

    /// <summary>How the contest takes over the desktop. By default it only holds back calls.</summary>
    protected Takeover Desk { get; private set; } = null!;

    /// <summary>The running contest of this type.</summary>
    public static T? Find<T>() where T : Contest => UnderWay.OfType<T>().LastOrDefault();

    /// <summary>Key of the warning that says what starts over if the player quits now; "" if nothing does.</summary>
    internal static string RestartNotice =>
        UnderWay.LastOrDefault(contest => contest.isRunning && !contest.IsWinSaved)?.OwnRestartNotice ?? "";

    /// <summary>Key of this contest's warning; "" if nothing starts over. By default the whole contest does.</summary>
    internal virtual string OwnRestartNotice => "^leave_contest";

    /// <summary>Ends all contests because the case is closed.</summary>
    public static void EndAll()
    {
        foreach (var contest in UnderWay.ToArray()) contest.End();
    }

    static IEnumerable<Contest> UnderWay
    {
        get
        {
            var onDesktop = gameManager.homeScene?.Object.Children ?? [];
            return onDesktop.Select(o => o.Get<Contest>()).OfType<Contest>().Where(contest => contest.Alive);
        }
    }

    /// <summary>True if the contest starts again by itself in the next session when the player quits before winning.</summary>
    internal virtual bool SurvivesLeaving => false;

    /// <summary>Name of this contest in content; null if content can't start it.</summary>
    protected abstract ContestKind? Kind { get; }

    Consequence AsConsequence => new(ConsequenceKind.Contest, $"{Kind}");

    /// <summary>Starts the contest of this name, unless it needs a free desktop and something else has taken it over.</summary>
    public static void Start(string name)
    {
        if (Create(name) is { } contest) contest.Start();
        else Log.Write($"there is no contest \"{name}\"");
    }

    /// <summary>Creates the contest of this name; null if only a newer version of the game knows it.</summary>
    internal static Contest? Create(string name)
    {
        if (!Enum.TryParse<ContestKind>(name, out var kind)) return null;
        return kind switch
        {
            ContestKind.Attack => new Attack(),
            ContestKind.Digging => new Digging(),
            ContestKind.Duel => new Duel(),
            ContestKind.Hunt => new Hunt(),
            ContestKind.Opinion => new Opinion(),
            ContestKind.Stream => new LiveStream(),
        };
    }

    public virtual void Start()
    {
        if (!NeedsFreeDesk || IsDeskFree) Begin();
    }

    /// <summary>True if nothing has taken over the desktop and no break-in is under way.</summary>
    internal static bool IsDeskFree => gameManager.homeScene?.IsTakenOver != true && Intrusion.Current is null;

    /// <summary>True if the contest doesn't start while something else has taken over the desktop.</summary>
    protected virtual bool NeedsFreeDesk => false;

    /// <summary>Starts the contest, also for another try.</summary>
    public void Begin()
    {
        if (Object.Parent is null) Home.Object.Add(this);
        CloseWindows();
        ResetTakeover();
        isRunning = true;
        consequences = null;
        if (SurvivesLeaving) RememberToResume();        // in the next session, if the player quits
        Run(PlayAndWin());
    }

    protected abstract Routine Play();

    /// <summary>
    /// Saves that the contest has to start again by itself in the next session, if the player quits
    /// from now on. With <see cref="SurvivesLeaving"/> that happens at the beginning of the contest.
    /// </summary>
    protected void RememberToResume() => Home.PendingConsequences.SaveForLater([AsConsequence]);

    /// <summary>
    /// Saves what follows from the win in the chapter's rules, so that quitting doesn't lose it. It
    /// happens when the contest's windows have closed. <see cref="Play"/> can call this before it ends.
    /// </summary>
    protected void SaveWin()
    {
        var afterWin = Consequences.For(StoryEvent.Won, $"{Kind}");
        consequences = Home.PendingConsequences.SaveForLater(afterWin, insteadOf: AsConsequence);
    }

    /// <summary>Runs after the contest is won and its consequences have happened.</summary>
    protected virtual void AfterWin() { }

    /// <summary>Runs before the failure screen: takes back what was found, and plays the comment on the failure.</summary>
    protected virtual Routine Lost() { yield break; }

    /// <summary>The failure screen; null if the contest starts over without one.</summary>
    protected virtual Failure? Failure => null;

    /// <summary>Called when the player chooses another try.</summary>
    protected virtual void Retry() => Begin();

    /// <summary>Loses the contest; windows may call it, too. <see cref="Play"/> has to return right after calling it.</summary>
    public void Lose()
    {
        if (!isRunning) return;
        isRunning = false;
        StopRoutines();
        ResetTakeover();        // unlocks the dock and ends the contest's music; calls are still held back
        DismissTalks();
        Run(ShowFailure());
    }

    /// <summary>Clears the desktop for the failure screen: interrupts calls, and answers open questions with "no".</summary>
    static void DismissTalks()
    {
        string[] waitingComments = ["chat", "phone"];       // on a chat or a telephone call that went wrong
        foreach (var comment in waitingComments) Home.PendingConsequences.Cancel(comment);
        foreach (var question in Home.Object.GetBelow<DeleteWindow>().ToArray())
            question.Object.Get<QuestionKeys>()?.EscapeAnswer?.Press();
        Conversation.Interrupt();
    }

    /// <summary>Ends the contest without a win or a loss. <see cref="Play"/> has to return right after calling it.</summary>
    public void End()
    {
        isRunning = false;
        StopRoutines();
        CloseWindows();
        Object.Destroy();
    }

    Routine PlayAndWin()
    {
        yield return Play();        // if it calls Lose or End, this routine is stopped here
        if (!IsWinSaved) SaveWin();     // Play can have saved the win itself, before a last call
        End();
        Home.PendingConsequences.LetHappen(consequences!);
        AfterWin();
    }

    Routine ShowFailure()
    {
        yield return Lost();
        if (Failure is { } failure) TaskFailed.Show(failure, Retry); else Retry();
    }

    /// <summary>Resets how the contest takes over the desktop: only calls are held back.</summary>
    void ResetTakeover()
    {
        Desk?.Object.Destroy();
        Desk = new Takeover { DelaysCalls = true };
        Object.Add(Desk);
    }

    void CloseWindows()
    {
        foreach (var window in windows)
        {
            if (window.Get<CustomDialog>() is { } dialog) dialog.Hide();
            else window.Destroy();
        }
        windows.Clear();
    }

    // --- steps of a contest ------------------------------------------------------------------------------------

    protected T Open<T>(Action<T>? prepare = null) where T : Component
    {
        var window = Windows.Open(prepare);
        windows.Add(window);
        return window;
    }

    protected T Open<T>(T window) where T : Component
    {
        windows.Add(window);
        return Windows.Open(window);
    }

    /// <summary>Opens a screen behind all windows, so that the tools can be used in front of it.</summary>
    protected T OpenBehindWindows<T>() where T : Component
    {
        var screen = Templates.Create<T>(Home.contestLayer);
        windows.Add(screen);
        return screen;
    }

    /// <summary>Starts a call and waits until it is over.</summary>
    /// <param name="call">Name of its file in content/talks, or its number in the table of calls.</param>
    protected static Routine Ring(string call) => Ring(call, Talks.Find(call));

    /// <summary>Starts a call that is queued, and waits until it is over.</summary>
    protected static Routine Ring(Consequence call) => Ring(call.Value, Talks.For(call), call);

    /// <summary>Lets Rir comment on the failure.</summary>
    /// <param name="kind">What the player failed at; her comment depends on how often.</param>
    protected static Routine RingAboutFailure(string kind) => Ring(kind, Talks.CountFailureAndComment(kind, playerdata));

    /// <summary>Starts a call that the contest has adapted, and waits until it is over.</summary>
    /// <param name="due">The consequence that repeats the call in the next session if the player quits during it.</param>
    protected static Routine Ring(string name, Talk? talk, Consequence? due = null)
    {
        yield return Until(() => !Home.IsCallOpen);
        Home.Ring(talk, name, due);
        yield return Until(() => !Home.IsCallOpen);
    }
}
