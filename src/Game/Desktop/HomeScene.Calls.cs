namespace Game;

// The call queue: one call at a time, with pauses between them, and none during a conversation.
// Calls without consequences are remarks, which are spoken while the player works.
partial class HomeScene
{
    /// <summary>Seconds without a press after which the player is idle, and a call can start.</summary>
    const float IdleTime = 3;

    /// <summary>Most seconds that an open letter or a busy player can delay a call.</summary>
    const float LongestWait = 30;

    /// <summary>True while a call is pending and nothing else is audible.</summary>
    bool IsCallWaiting => PendingConsequences.HasCalls && !IsPlayerBusy && Remark is null;

    double CallWaitingTime => Clock.Now - callWaitingSince;
    double callWaitingSince = Clock.Now;

    /// <summary>True while a call is on the screen.</summary>
    internal bool IsCallOpen => call is { Alive: true };
    public bool isshowvideo => IsCallOpen;
    VideoDialog? call;

    /// <summary>The remark that is being said, or waits for a free corner; null once its last line is over.</summary>
    internal Remark? Remark { get => field is { Alive: true, IsSpeaking: true } ? field : null; set; }

    /// <summary>True while something else is audible or needs attention: a call, a talk, a tape, a board, a contest.</summary>
    internal bool IsPlayerBusy => IsTakenOver || WindowHoldsCalls || DockIsLocked;

    /// <summary>True while a window delays the story's calls because the player talks or listens in it.</summary>
    public bool WindowHoldsCalls => Windows.DelayingCalls.Any();

    /// <summary>True while a letter is open in front: calls about it wait until the player has closed it.</summary>
    internal bool IsReadingMail =>
        browserMail is { IsReading: true } client && client == Windows.Front && CallWaitingTime < LongestWait;

    /// <summary>Consequences that can't happen yet, such as calls.</summary>
    internal PendingConsequences PendingConsequences { get; private set; } = null!;

    /// <summary>Pending calls, oldest first.</summary>
    internal Consequence[] PendingCalls => Array.FindAll(PendingConsequences.Ready, consequence => consequence.IsCall);
    internal Consequence[] needshowvideolist => PendingCalls;

    /// <summary>Plays a call as soon as the screen is free. Each call is heard once.</summary>
    public void ShowVideoTip(string id) => Enqueue(new(ConsequenceKind.Ring, id));

    /// <summary>Plays a call as soon as the player is idle.</summary>
    public void CallSoon(string call) => Enqueue(new(ConsequenceKind.Call, call));

    /// <summary>Plays a call that has a name instead of a number, such as `talk videoDialog110000last` in content.</summary>
    public void StartVideoDialog(string name) => Enqueue(new(ConsequenceKind.Talk, name));

    /// <summary>Adds a consequence to the queue. It happens at once, unless something is in the way.</summary>
    internal void Enqueue(Consequence consequence)
    {
        PendingConsequences.Add(consequence);
        if (!Clock.IsPaused && !NeedsIdlePlayer(consequence)) StartPending();
    }

    /// <summary>
    /// Lets the consequences in the queue happen one after the other, until a call
    /// takes over the desktop. Those for which the player has no time yet stay in the queue.
    /// </summary>
    void StartPending()
    {
        while (!IsTakenOver && FindNext() is { } next)
        {
            if (next.IsCall) StartCall(next, isRemark: IsRemark(next));
            else PendingConsequences.LetHappen(next);
        }

        Consequence? FindNext()
        {
            var patientOnesLast = PendingConsequences.Ready.OrderBy(NeedsIdlePlayer);
            return patientOnesLast.FirstOrDefault(CanStart);
        }
    }
    public void ShowNextVideo() => StartPending();

    /// <summary>True for a call that comes only when the player is idle, see <see cref="CallSoon"/>.</summary>
    internal static bool NeedsIdlePlayer(Consequence next) => next.Kind == ConsequenceKind.Call;

    /// <summary>True if the player has time for this call. All other consequences can start at any time.</summary>
    bool CanStart(Consequence next)
    {
        if (next.Kind == ConsequenceKind.Ring) return !WindowHoldsCalls;        // doesn't interrupt a conversation
        if (!NeedsIdlePlayer(next)) return true;
        if (CallWaitingTime <= IdleTime) return false;      // a pause after the last call
        return IsRemark(next) ? CanHearRemark : CanTakeCall;
    }

    /// <summary>
    /// True if the call comes unasked and nothing follows from it: it
    /// is then said while the player works, and nothing waits for it.
    /// </summary>
    internal static bool IsRemark(Consequence call) =>
        call.Kind == ConsequenceKind.Call && Talks.Find(call.Value) is { } talk && IsRemark(talk);

    /// <summary>True if the desktop can be used during the call, and the call leads only to entries in save and log.</summary>
    internal static bool IsRemark(Talk talk)
    {
        var leavesDeskUsable = talk is { IsInCorner: true, KeepsDeskLit: true };
        var isOnlyRecorded = talk is { Begin: null, After: [] } && talk.End?.All(IsRecording) == true;
        return leavesDeskUsable && isOnlyRecorded;

        static bool IsRecording(Consequence follows) => follows.Kind is ConsequenceKind.Played or ConsequenceKind.Log;
    }

    /// <summary>
    /// Starts a call from the queue, or drops it if it was heard or is outdated. The call stays
    /// in the queue until it is over: if the player quits before, it comes again.
    /// </summary>
    void StartCall(Consequence call, bool isRemark = false)
    {
        PendingConsequences.Hold(call);     // so that it doesn't start twice
        var talk = Talks.IsHeard(call) ? null : Talks.For(call);
        if (talk is null || Remark.IsOutdated(talk)) PendingConsequences.Remove(call);
        else if (isRemark) Say(talk, call);
        else Ring(talk, WindowNameOf(call), call);
    }

    /// <summary>Starts a remark, which is said while the player works.</summary>
    void Say(Talk talk, Consequence pendingCall)
    {
        var remark = new Remark(talk, pendingCall);
        Remark = remark;
        Object.Add(remark);
    }

    /// <summary>Name of a call's window. If the call has a number, the queue has only the number, not the whole name.</summary>
    static string WindowNameOf(Consequence call)
    {
        var hasNumber = call.Kind is ConsequenceKind.Ring or ConsequenceKind.Call;
        return hasNumber ? "videoDialog" + call.Value : call.Value;
    }

    /// <summary>Opens a call at once, whatever is on the desktop.</summary>
    /// <param name="talk">What is said; null if the content has no such call, which is only logged.</param>
    /// <param name="name">Name of the call's window.</param>
    /// <param name="pendingCall">The call's entry in the queue, which is removed when the call is over.</param>
    internal void Ring(Talk? talk, string name, Consequence? pendingCall = null)
    {
        if (talk is null) Log.Write($"call {name} does not exist");
        else call = VideoDialog.Open(talk, name, WindowLayer, pendingCall);
    }

    /// <summary>Ends a call whose advice the player has followed, or removes it from the queue if it hasn't begun.</summary>
    internal void EndCall(string id)
    {
        var isInCall = IsCallOpen && call!.talk.Id == id;
        if (isInCall) call!.SkipKnown();
        else PendingConsequences.Cancel(id);
    }

    /// <summary>True if no other remark is spoken, and the player neither reads a letter nor holds or files something.</summary>
    bool CanHearRemark
    {
        get
        {
            var isReading = IsReadingMail || LetterNotice.IsSwitching;       // or the letter is just opening
            var isHandling = Input.AnyHeld || Evidence.IsFiling;
            return Remark is null && !isReading && !isHandling;
        }
    }

    /// <summary>True if the player hasn't pressed anything for a moment.</summary>
    internal bool IsPlayerIdle => Clock.Now - Input.LastPressed > IdleTime;

    /// <summary>True if a remark could be heard, and either the player is idle or the call has waited long enough.</summary>
    internal bool CanTakeCall
    {
        get
        {
            var hasWaitedLongEnough = CallWaitingTime > LongestWait;
            return CanHearRemark && (IsPlayerIdle || hasWaitedLongEnough);
        }
    }

    /// <summary>
    /// Plays all pending calls without a pause, before the case is closed.
    /// Ends early if one of them leads to a film or a contest.
    /// </summary>
    /// <param name="isQuestionNext">True if a question to the player follows. Calls
    /// that are only said while the player works (remarks) then wait for the answer.</param>
    internal Routine PlayPendingCalls(bool isQuestionNext = false)
    {
        PendingConsequences.ContinueLastSession();     // its calls come now, too
        if (isQuestionNext) return PlayAll(call => !IsRemark(call));
        // Now the case is handed in. The calls that follow from that would wait for a remark or a conversation.
        Remark?.Interrupt();
        CloseConversations();
        return PlayAll(_ => true);
    }

    /// <summary>Plays the pending calls that fulfil this condition, until none is left or a film or a contest begins.</summary>
    Routine PlayAll(Predicate<Consequence> mustBeHeard)
    {
        while (true)
        {
            var next = Array.Find(PendingCalls, mustBeHeard);
            var isAllHeard = next is null && IsPreviousCallOver();
            var hasFilmOrContestBegun = IsTakenOver && IsPreviousCallOver();        // nothing else takes over the desktop then
            if (isAllHeard || hasFilmOrContestBegun) yield break;
            if (next is not null)
            {
                CloseConversations();       // the player may have begun one during the previous call
                if (IsPreviousCallOver()) StartCall(next);
            }
            yield return null;      // looks again in the next frame
        }

        bool IsPreviousCallOver() => !IsCallOpen && !Evidence.IsFiling;       // its clues are filed before the next one
    }

    static void CloseConversations()
    {
        foreach (var window in Windows.DelayingCalls.ToArray()) window.Close();
    }
}
