using Data;
using Engine;

namespace Game;

/// <summary>What is said when something has gone wrong, and what can be done then.</summary>
/// <param name="Headline">What happened.</param>
/// <param name="Again">What another try is called.</param>
/// <param name="KeepsCase">Whoever gives up finds the case as it is; else it starts over.</param>
public sealed record Failure(string Headline, string Again, bool KeepsCase = false)
{
    /// <summary>What it means for the player, below the headline.</summary>
    public string Text { get; init; } = "";

    /// <summary>What giving up is called, when the case is kept.</summary>
    public string Later { get; init; } = "^mission_faild_later";
    public string LaterAsk { get; init; } = "^mission_faild_laterask";
}

/// <summary>
/// Something that is won or lost. <see cref="Play"/> tells it from its beginning to its end, and whoever comes to the end has won.
/// It opens windows and waits for what the player does there; they know nothing of it, and go when it does.
/// </summary>
public abstract class Contest : Component
{
    readonly List<SceneObject> windows = [];
    Consequence[]? consequences;     // from its end; null until it is won
    bool isUndecided;        // neither won nor lost yet

    protected static HomeScene Home => gameManager.homeScene!;

    /// <summary>How it has the desk. At first it only keeps others from ringing.</summary>
    protected Takeover Desk { get; private set; } = null!;

    /// <summary>The contest of that kind that is under way.</summary>
    public static T? Find<T>() where T : Contest => UnderWay.OfType<T>().LastOrDefault();

    /// <summary>Key of what begins again for whoever leaves the game now; "" when nothing does.</summary>
    internal static string AnewAfterLeaving => UnderWay.LastOrDefault(contest => contest is { isUndecided: true, consequences: null })?.Anew ?? "";

    /// <summary>The same for this one. Most begin from their beginning.</summary>
    internal virtual string Anew => "^leave_contest";

    /// <summary>The case is closed: nothing can be won or lost in it any more.</summary>
    public static void LeaveAll()
    {
        foreach (var contest in UnderWay.ToArray()) contest.Leave();
    }

    static IEnumerable<Contest> UnderWay => (gameManager.homeScene?.Object.Children ?? []).Select(o => o.Get<Contest>()).OfType<Contest>().Where(contest => contest.Alive);

    /// <summary>Whoever leaves in the middle of it finds it on the next desktop, until it is won.</summary>
    internal virtual bool Lasts => false;

    /// <summary>What content calls it; null for one that it can't begin.</summary>
    protected abstract ContestKind? Kind { get; }

    Consequence AsConsequence => new(Outcome.Contest, $"{Kind}");

    /// <summary>Begins the contest of that name, if it can have the desk.</summary>
    public static void Start(string name)
    {
        if (Make(name) is { } contest) contest.Start();
        else Log.Write($"there is no contest \"{name}\"");
    }

    /// <summary>Null for one that only a newer version knows.</summary>
    internal static Contest? Make(string name) => !Enum.TryParse<ContestKind>(name, out var kind) ? null : kind switch
    {
        ContestKind.Attack => new Attack(),
        ContestKind.Digging => new Digging(),
        ContestKind.Duel => new Duel(),
        ContestKind.Hunt => new Hunt(),
        ContestKind.Opinion => new Opinion(),
        ContestKind.Stream => new LiveStream(),
    };

    public virtual void Start()
    {
        if (!IsPatient || DeskIsFree) Begin();
    }

    /// <summary>Nothing that wants the player's whole attention is under way.</summary>
    internal static bool DeskIsFree => gameManager.homeScene?.IsTaken != true && Intrusion.Open is null;

    /// <summary>Never takes the desk from anybody else: the player asks for it again.</summary>
    protected virtual bool IsPatient => false;

    /// <summary>Begins it, also for another try.</summary>
    public void Begin()
    {
        if (Object.Parent is null) Home.Object.Add(this);
        CloseWindows();
        RenewTakeover();
        (isUndecided, consequences) = (true, null);
        if (Lasts) ResumeIfLeft();
        Run(PlayAndWin());
    }

    protected abstract Routine Play();

    /// <summary>Whoever leaves from here on finds it on the next desktop; see <see cref="Lasts"/>.</summary>
    protected void ResumeIfLeft() => Home.due.Hold([AsConsequence]);

    /// <summary>From here on it is won, whoever leaves, and not only at the end of <see cref="Play"/>. What follows by the chapter's rules comes when its windows have gone.</summary>
    protected void Win() => consequences = Home.due.Hold(Consequences.Of(Occasion.Won, $"{Kind}"), insteadOf: AsConsequence);

    /// <summary>What else follows from it.</summary>
    protected virtual void Won() { }

    /// <summary>What is taken back, and what somebody has to say about it, before the player is asked for another try.</summary>
    protected virtual Routine Lost() { yield break; }

    /// <summary>Null: nobody fails for good, the windows let the player try again by themselves.</summary>
    protected virtual Failure? Failure => null;

    /// <summary>The player wants to try again.</summary>
    protected virtual void Retry() => Begin();

    /// <summary>It is lost, whoever says so. <see cref="Play"/> ends where it stands; it says "yield return Lose()" itself.</summary>
    public object? Lose()
    {
        if (!isUndecided) return null;
        isUndecided = false;
        StopRoutines();
        RenewTakeover();
        DismissTalks();
        Run(ShowFailure());
        return null;
    }

    /// <summary>Nothing lies over what comes now: whoever talks is cut off, and what a window has asked is answered with no. A chat or phone talk that has just failed isn't mentioned any more.</summary>
    static void DismissTalks()
    {
        foreach (var talk in new[] { "chat", "phone" }) Home.due.Forget(talk);
        foreach (var question in Home.Object.GetBelow<DeleteWindow>().ToArray()) question.Object.Get<Answers>()?.Escape?.Press();
        Conversation.CutOff();
    }

    /// <summary>It ends in the same way, and nothing follows.</summary>
    public object? Leave()
    {
        isUndecided = false;
        StopRoutines();
        CloseWindows();
        Object.Destroy();
        return null;
    }

    Routine PlayAndWin()
    {
        yield return Play();
        if (consequences is null) Win();
        Leave();
        Home.due.Happen(consequences!);
        Won();
    }

    Routine ShowFailure()
    {
        yield return Lost();
        if (Failure is { } failure) TaskFailed.Show(failure, Retry); else Retry();
    }

    /// <summary>The desk is as it was before, but for calls.</summary>
    void RenewTakeover()
    {
        Desk?.Object.Destroy();
        Object.Add(Desk = new Takeover { HoldsCalls = true });
    }

    void CloseWindows()
    {
        foreach (var window in windows)
            if (window.Get<CustomDialog>() is { } dialog) dialog.Hide(); else window.Destroy();
        windows.Clear();
    }

    // --- steps of a contest ------------------------------------------------------------------------------------

    protected T Open<T>(Action<T>? prepare = null) where T : Component
    {
        var window = Windows.Open(prepare);
        windows.Add(window);
        return window;
    }

    /// <summary>A screen that lies below all windows: the tools are needed over it.</summary>
    protected T Lay<T>() where T : Component
    {
        var screen = Templates.Create<T>(Home.ground);
        windows.Add(screen);
        return screen;
    }

    /// <summary>Somebody calls, and is heard to the end.</summary>
    /// <param name="call">Its file in content/talks, or its number in the table of calls.</param>
    protected static Routine Ring(string call) => Ring(call, Talks.Find(call));

    /// <summary>Rir has something to say about the failure.</summary>
    /// <param name="kind">She counts how often the player has failed at the same.</param>
    protected static Routine RingAboutFailure(string kind) => Ring(kind, Talks.Failed(kind, playerdata));

    /// <summary>The same with a call that the contest has changed.</summary>
    /// <param name="due">It comes also to somebody who leaves before it is over.</param>
    protected static Routine Ring(string name, Talk? talk, Consequence? due = null)
    {
        yield return Until(() => !Home.isshowvideo);
        Home.Ring(talk, name, due);
        yield return Until(() => !Home.isshowvideo);
    }
}
