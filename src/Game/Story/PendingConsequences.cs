namespace Game;

/// <summary>
/// The queue of consequences that can't happen yet: a call while someone else speaks, or a letter that arrives in five
/// seconds. It is part of the save. An entry is removed in the same frame in which it happens, so that quitting at any
/// moment neither loses nor repeats one. Most entries are ready: the desktop starts them as soon as it can. Entries of
/// the last session first wait for their turn, and held ones until other code calls <see cref="LetHappen"/>.
/// </summary>
sealed class PendingConsequences(HomeScene home)
{
    /// <summary>Seconds on a new desktop before entries of the last session can happen.</summary>
    const float RestoreDelay = 1;

    /// <summary>Entries that the desktop mustn't start by itself: other code does that later, or has done it already.</summary>
    readonly HashSet<Consequence> held = [];

    /// <summary>Entries of the last session that the desktop mustn't start before their turn, in order.</summary>
    readonly List<Consequence> awaitingTurn = [];

    /// <summary>All entries, oldest first. Empty once the case is closed.</summary>
    static List<Consequence> Queue => playerdata.due ?? [];

    /// <summary>True from when the case is closed until its result was left.</summary>
    internal static bool IsResultPending => Queue.Contains(new(ConsequenceKind.Result));

    /// <summary>True if any call is queued.</summary>
    public bool HasCalls => Queue.Exists(entry => entry.IsCall);

    /// <summary>The entries that the desktop starts as soon as it can, oldest first.</summary>
    public Consequence[] Ready => [.. Queue.Except(held).Except(awaitingTurn)];

    // --- continuing the last session ---------------------------------------------------------------------------

    /// <summary>Continues with the saved queue on a new desktop. Letters arrive at once, all else one after the other.</summary>
    public void Restore()
    {
        playerdata.due = EntriesToContinue();
        LetHappen(Queue.Where(entry => entry.Kind == ConsequenceKind.Mail));        // letters leave the queue when they arrive
        // Calls that wait until the player is idle come last, because they would delay all others.
        awaitingTurn.AddRange(Queue.OrderBy(HomeScene.NeedsIdlePlayer));
        gameManager.saveManager.SavePlayerData();
        home.Run(ContinueOneByOne());
    }

    /// <summary>
    /// The saved queue and what older saves lack in it, without entries that
    /// needn't be kept. Of a closed case only the result remains.
    /// </summary>
    static List<Consequence> EntriesToContinue()
    {
        if (Chapter.Current.IsClosed) return [new(ConsequenceKind.Result)];
        Consequence[] pending = [.. Queue, .. OlderSave.Owed(), .. OlderSave.FromLastContest()];
        return [.. pending.Distinct().Where(IsKept)];
    }

    /// <summary>
    /// True if an entry is kept when the player quits and comes back. Comments
    /// and hints are dropped, because they only made sense at the time.
    /// </summary>
    internal static bool IsKept(Consequence entry)
    {
        if (entry.Kind is ConsequenceKind.Comment or ConsequenceKind.Failed or ConsequenceKind.Unknown) return false;
        return !Talks.IsHeard(entry) && !Talks.IsHint(entry);
    }

    /// <summary>Gives the entries of the last session their turn, one by one; a call only when the player is idle.</summary>
    Routine ContinueOneByOne()
    {
        yield return RestoreDelay;
        while (awaitingTurn.Count > 0)
        {
            var next = awaitingTurn[0];
            if (next.IsCall) yield return Component.Until(() => home.CanTakeCall || !awaitingTurn.Contains(next));
            GiveTurn(next);     // removes it from the list, unless other code has done so during the wait
        }
    }

    /// <summary>Lets the desktop start an entry of the last session from now on. Does nothing for all other entries.</summary>
    void GiveTurn(Consequence entry) => awaitingTurn.Remove(entry);

    /// <summary>Gives all entries of the last session their turn at once, instead of one after the other.</summary>
    /// <returns>True if one of them takes over the desktop, such as a film, a contest or the result.</returns>
    public bool ContinueLastSession()
    {
        var entries = awaitingTurn.ToArray();
        foreach (var entry in entries) GiveTurn(entry);
        return Array.Exists(entries, TakesOverDesktop);

        static bool TakesOverDesktop(Consequence entry) =>
            entry.Kind is ConsequenceKind.Film or ConsequenceKind.Contest or ConsequenceKind.HandIn or ConsequenceKind.Result;
    }

    // --- adding entries ----------------------------------------------------------------------------------------

    /// <summary>Queues an entry that happens as soon as possible.</summary>
    public void Add(Consequence entry)
    {
        GiveTurn(entry);        // the same entry may be waiting since the last session: it needn't any longer
        if (Queue.Contains(entry)) return;
        Queue.Add(entry);
        gameManager.saveManager.SavePlayerData();
    }

    /// <summary>
    /// Queues entries that don't happen by themselves. The caller passes them to
    /// <see cref="LetHappen"/> when it is time, or to <see cref="Remove"/> when they are over.
    /// </summary>
    /// <param name="insteadOf">An entry that has happened: it is removed, and the new ones take its place in the queue.</param>
    /// <returns>The same entries.</returns>
    public Consequence[] SaveForLater(IEnumerable<Consequence> entries, Consequence? insteadOf = null)
    {
        Consequence[] saved = [.. entries];
        var place = Queue.Count;        // at the end
        if (insteadOf is not null && Queue.Contains(insteadOf))
        {
            place = Queue.IndexOf(insteadOf);
            Remove(insteadOf);
        }
        var notYetQueued = saved.Except(Queue).ToArray();
        Queue.InsertRange(place, notYetQueued);
        foreach (var entry in saved) Hold(entry);       // the desktop mustn't start them, even if they were queued already
        gameManager.saveManager.SavePlayerData();
        return saved;
    }

    /// <summary>Gives a clue when the window that presents it is closed. Quitting before that doesn't lose the clue.</summary>
    public void GiveWhenClosed(string clue, Component presenter)
    {
        if (Clue.IsOwned(clue)) return;
        var gift = SaveForLater([new(ConsequenceKind.Clues, clue)]);
        home.Run(GiveAfterwards());

        Routine GiveAfterwards()
        {
            yield return Component.Until(() => !presenter.IsEnabled);
            LetHappen(gift);
        }
    }

    /// <summary>Lets entries happen after a number of seconds. Quitting before that doesn't lose them.</summary>
    public void Schedule(float seconds, IEnumerable<Consequence> entries)
    {
        var scheduled = SaveForLater(entries);
        home.Delay(seconds, () => LetHappen(scheduled));
    }

    // --- letting entries happen --------------------------------------------------------------------------------

    /// <summary>
    /// Lets entries happen that were saved for later, except those that were removed meanwhile.
    /// Calls begin as soon as the player has time for them, everything else happens at once.
    /// </summary>
    public void LetHappen(params IEnumerable<Consequence> entries)
    {
        var stillQueued = entries.Where(Queue.Contains).ToArray();
        foreach (var entry in stillQueued)
        {
            if (entry.IsCall) MakeReady(entry);
            else Do(entry);
        }
    }

    /// <summary>Lets the desktop start this entry as soon as it can.</summary>
    void MakeReady(Consequence entry)
    {
        held.Remove(entry);
        GiveTurn(entry);
    }

    /// <summary>
    /// Carries out an entry, which usually leaves the queue first. One that lasts, such as a
    /// film, stays in the queue until it is over, and is held so that it doesn't begin twice.
    /// </summary>
    void Do(Consequence entry)
    {
        if (StaysInQueueUntilOver(entry)) Hold(entry);
        else Remove(entry);
        Consequences.Do(entry);
    }

    /// <summary>Keeps the desktop from starting this entry, because other code starts it, or because it has begun.</summary>
    public void Hold(Consequence entry) => held.Add(entry);

    /// <summary>True for an entry that has to begin again if the player quits before it is over.</summary>
    static bool StaysInQueueUntilOver(Consequence entry)
    {
        if (entry.Kind == ConsequenceKind.Contest) return Contest.Create(entry.Value)?.SurvivesLeaving == true;
        return entry.Kind is ConsequenceKind.Film or ConsequenceKind.HandIn or ConsequenceKind.Result;
    }

    /// <summary>Gives the player all queued clues, such as downloads.</summary>
    public void DeliverClues() => LetHappen(QueuedClues);

    /// <summary>True if a queued entry will give the player this clue.</summary>
    internal static bool IsBringing(string clue) => QueuedClues.Exists(entry => entry.Value.Split(';').Contains(clue));

    /// <summary>The entries that give the player clues. The value of each is a list of ids.</summary>
    static List<Consequence> QueuedClues => Queue.FindAll(entry => entry.Kind == ConsequenceKind.Clues);

    // --- removing entries --------------------------------------------------------------------------------------

    /// <summary>Removes a call from the queue because it was just heard, or because its subject no longer exists.</summary>
    public void Cancel(string call)
    {
        var cancelled = Queue.FindAll(entry => entry.IsCall && entry.Value == call);
        foreach (var entry in cancelled) Remove(entry);
    }

    /// <summary>
    /// Removes clues from the queue because the player owns them by now, or loses them
    /// again. An entry with several clues stays until all of them are cancelled.
    /// </summary>
    public void CancelClues(Func<string, bool> isClueCancelled)
    {
        foreach (var entry in QueuedClues)
            if (entry.Value.Split(';').All(isClueCancelled)) Remove(entry);
    }

    /// <summary>Removes an entry that has happened or is cancelled.</summary>
    public void Remove(Consequence entry)
    {
        held.Remove(entry);
        if (Queue.Remove(entry)) gameManager.saveManager.SavePlayerData();
    }
}
