using Data;
using Engine;

namespace Game;

/// <summary>
/// The queue of consequences that can't happen yet: a call while someone else speaks, or a letter that arrives in five
/// seconds. It is part of the save. An entry is removed in the same frame in which it happens, so that quitting at any
/// moment neither loses nor repeats one. By default an entry happens as soon as possible (<see cref="Add"/>). Others
/// are held: they wait for a time (<see cref="Schedule"/>), for the end of an animation (<see cref="GiveWhenClosed"/>),
/// or until the code that added them (<see cref="SaveForLater"/>) calls <see cref="LetHappen"/>.
/// </summary>
sealed class PendingConsequences(HomeScene home)
{
    /// <summary>Seconds on a new desktop before entries of the last session can happen.</summary>
    const float RestoreDelay = 1;

    /// <summary>
    /// Held entries: code on this desktop decides when they happen, such as
    /// the current call or a contest. All others happen as soon as possible.
    /// </summary>
    readonly HashSet<Consequence> held = [];

    /// <summary>Those of the held entries that are left from the last session, and wait for their turn on this desktop.</summary>
    readonly HashSet<Consequence> leftFromLastSession = [];

    /// <summary>All entries, oldest first. Empty once the case is closed.</summary>
    static List<Consequence> Queue => playerdata.due ?? [];

    /// <summary>True from when the case is closed until its result was left.</summary>
    internal static bool IsResultPending => Queue.Contains(new(ConsequenceKind.Result));

    /// <summary>True if any call is queued.</summary>
    public bool HasCalls => Queue.Exists(entry => entry.IsCall);

    /// <summary>Entries that aren't held, oldest first. They happen as soon as they can.</summary>
    public Consequence[] Ready => [.. Queue.Where(entry => !held.Contains(entry))];

    // --- continuing the last session ---------------------------------------------------------------------------

    /// <summary>
    /// Restores the queue on a new desktop. Drops entries that only made sense at the time; of a
    /// closed case only the result remains. Letters arrive at once, everything else after a moment.
    /// </summary>
    public void Restore()
    {
        playerdata.due = EntriesToContinue();
        LetHappen(Queue.Where(entry => entry.Kind == ConsequenceKind.Mail));
        // All others wait for their turn in ContinueOneByOne.
        held.UnionWith(Queue);
        leftFromLastSession.UnionWith(Queue);
        gameManager.saveManager.SavePlayerData();
        Consequence[] callsLast = [.. Queue.OrderBy(entry => entry.Kind == ConsequenceKind.Call)];
        home.Run(ContinueOneByOne(callsLast));
    }

    static List<Consequence> EntriesToContinue()
    {
        if (Chapter.Current.IsClosed) return [new(ConsequenceKind.Result)];
        var pending = PendingInSave().Distinct();
        return [.. pending.Where(IsKept)];
    }

    /// <summary>The saved queue, and what older saves lack in it.</summary>
    static List<Consequence> PendingInSave()
    {
        var isOldestSave = playerdata.due is null;      // from before there was a queue
        List<Consequence> pending = [.. playerdata.due ?? [], .. OlderSave.Owed()];
        if (isOldestSave) pending.AddRange(OlderSave.FromLastContest());
        return pending;
    }

    /// <summary>True if an entry is kept when the player quits and comes back.</summary>
    internal static bool IsKept(Consequence entry)
    {
        if (entry.Kind is ConsequenceKind.Comment or ConsequenceKind.Failed or ConsequenceKind.Unknown) return false;
        return !Talks.IsHeard(entry) && !Talks.IsHint(entry);
    }

    /// <summary>
    /// Lets the entries of the last session happen, one after the other.
    /// Before each call, even an interrupted one, waits until the player is idle.
    /// </summary>
    Routine ContinueOneByOne(Consequence[] entries)
    {
        yield return RestoreDelay;
        foreach (var entry in entries)
        {
            if (entry.IsCall) yield return Component.Until(() => home.CanTakeCall || IsReleased(entry));
            Release(entry);
        }

        // Other code can release a call before its turn. The entries after it then needn't wait until the player is idle.
        bool IsReleased(Consequence entry) => !leftFromLastSession.Contains(entry);
    }

    /// <summary>
    /// Lets an entry happen as soon as possible if it is left from the last session. Does
    /// nothing with any other entry, because only the code that holds it may let it happen.
    /// </summary>
    void Release(Consequence entry)
    {
        if (leftFromLastSession.Remove(entry)) held.Remove(entry);
    }

    /// <summary>Lets all entries of the last session happen as soon as possible, instead of one after the other.</summary>
    /// <returns>True if one of them takes over the desktop, such as a film, a contest or the result.</returns>
    public bool ContinueLastSession()
    {
        var entries = leftFromLastSession.ToArray();
        foreach (var entry in entries) Release(entry);
        return Array.Exists(entries, TakesOverDesktop);

        static bool TakesOverDesktop(Consequence entry) =>
            entry.Kind is ConsequenceKind.Film or ConsequenceKind.Contest or ConsequenceKind.HandIn or ConsequenceKind.Result;
    }

    // --- adding entries ----------------------------------------------------------------------------------------

    /// <summary>
    /// Queues an entry that happens as soon as possible. If the same entry
    /// is left from the last session, it needn't wait for its turn any longer.
    /// </summary>
    public void Add(Consequence entry)
    {
        Release(entry);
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
        Consequence[] added = [.. entries];
        var place = Queue.Count;        // at the end
        if (insteadOf is not null && Queue.Contains(insteadOf))
        {
            place = Queue.IndexOf(insteadOf);
            Remove(insteadOf);
        }
        var notYetQueued = added.Except(Queue).ToArray();
        Queue.InsertRange(place, notYetQueued);
        held.UnionWith(added);
        gameManager.saveManager.SavePlayerData();
        return added;
    }

    /// <summary>
    /// Gives the player a clue when the component that presents it is closed. Quitting before that doesn't lose the clue.
    /// </summary>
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

    /// <summary>Lets these happen after a number of seconds.</summary>
    public void Schedule(float seconds, IEnumerable<Consequence> entries)
    {
        var scheduled = SaveForLater(entries);
        if (scheduled.Length > 0) home.Delay(seconds, () => LetHappen(scheduled));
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
            if (entry.IsCall) held.Remove(entry);       // the desktop looks for calls that aren't held
            else Do(entry);
        }
    }

    /// <summary>
    /// Carries out an entry. It usually leaves the queue first. An entry that lasts, such as
    /// a film, stays in the queue until it is over, and is held so that it can't begin twice.
    /// </summary>
    void Do(Consequence entry)
    {
        if (StaysInQueueUntilOver(entry)) Hold(entry);
        else Remove(entry);
        Consequences.Do(entry);
    }

    /// <summary>Keeps an entry that begins now from beginning again while it lasts.</summary>
    public void Hold(Consequence entry) => held.Add(entry);

    /// <summary>True for an entry that has to begin again if the player quits before it is over.</summary>
    static bool StaysInQueueUntilOver(Consequence entry) => entry.Kind switch
    {
        ConsequenceKind.Film or ConsequenceKind.HandIn or ConsequenceKind.Result => true,
        ConsequenceKind.Contest => Contest.Create(entry.Value) is { SurvivesLeaving: true },
        _ => false,
    };

    /// <summary>Gives the player all queued clues, such as downloads.</summary>
    public void DeliverClues() => LetHappen(Queue.Where(entry => entry.Kind == ConsequenceKind.Clues));

    /// <summary>True if a queued entry will give the player this clue.</summary>
    internal static bool IsBringing(string clue) => Queue.Exists(entry => CluesOf(entry).Contains(clue));

    /// <summary>Returns the clues that an entry gives; none if it gives something else.</summary>
    static string[] CluesOf(Consequence entry) => entry.Kind == ConsequenceKind.Clues ? entry.Value.Split(';') : [];

    // --- removing entries --------------------------------------------------------------------------------------

    /// <summary>Removes a call from the queue because it was just heard, or because its subject no longer exists.</summary>
    public void Cancel(string call)
    {
        var cancelled = Queue.Where(entry => entry.IsCall && entry.Value == call);
        foreach (var entry in cancelled.ToArray()) Remove(entry);
    }

    /// <summary>
    /// Removes the entries whose clues are all cancelled, because the player owns them by now or loses them again.
    /// </summary>
    public void CancelClues(Func<string, bool> isClueCancelled)
    {
        foreach (var entry in Queue.ToArray())
        {
            var clues = CluesOf(entry);
            var isCancelled = clues.Length > 0 && clues.All(isClueCancelled);
            if (isCancelled) Remove(entry);
        }
    }

    /// <summary>Removes an entry that has happened.</summary>
    public void Remove(Consequence entry)
    {
        held.Remove(entry);
        if (Queue.Remove(entry)) gameManager.saveManager.SavePlayerData();
    }
}
