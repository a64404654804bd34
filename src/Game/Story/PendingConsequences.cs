using Data;
using Engine;

namespace Game;

/// <summary>
/// The queue of consequences that can't happen yet: a call while someone else speaks, or a letter that arrives in five
/// seconds. It is part of the save. An entry is removed in the same frame in which it happens, so that quitting at any
/// moment neither loses nor repeats one. By default an entry happens as soon as possible (<see cref="Add"/>). A held
/// entry waits for a time (<see cref="Schedule"/>), for the end of an animation (<see cref="GiveWhenClosed"/>), or
/// until the code that added it (<see cref="AddHeld"/>) calls <see cref="Release"/>.
/// </summary>
sealed class PendingConsequences(HomeScene home)
{
    /// <summary>Seconds on a new desktop before restored entries can happen.</summary>
    const float RestoreDelay = 1;

    /// <summary>
    /// Held entries: code on this desktop decides when they happen, such as
    /// the current call or a contest. All others happen as soon as possible.
    /// </summary>
    readonly HashSet<Consequence> held = [];

    /// <summary>
    /// Those of the held entries that come from the last desktop. They are freed one by one, see <see cref="Restore"/>.
    /// </summary>
    readonly HashSet<Consequence> restored = [];

    /// <summary>All entries, oldest first. Empty once the case is closed.</summary>
    static List<Consequence> Queue => playerdata.due ?? [];

    /// <summary>True from when the case is closed until its result was left.</summary>
    internal static bool IsResultPending => Queue.Contains(new(ConsequenceKind.Result));

    /// <summary>True if any call is queued.</summary>
    public bool HasCalls => Queue.Exists(follows => follows.IsCall);

    /// <summary>Entries that aren't held, oldest first. They happen as soon as they can.</summary>
    public Consequence[] Ready => [.. Queue.Where(follows => !held.Contains(follows))];

    /// <summary>
    /// Restores the queue on a new desktop. Drops entries that only made sense at the time; of a
    /// closed case only the result remains. Letters arrive at once, everything else after a moment.
    /// </summary>
    public void Restore()
    {
        var isClosed = Chapter.Current.IsClosed;
        playerdata.due = isClosed ? [new(ConsequenceKind.Result)] : [.. PendingInSave().Distinct().Where(IsKept)];
        Release(Queue.Where(follows => follows.Kind == ConsequenceKind.Mail));
        // All others wait for FreeInTurn.
        held.UnionWith(Queue);
        restored.UnionWith(Queue);
        gameManager.saveManager.SavePlayerData();
        Consequence[] callsLast = [.. Queue.OrderBy(one => one.Kind == ConsequenceKind.Call)];
        home.Run(FreeInTurn(callsLast));
    }

    /// <summary>The saved queue, and what older saves lack in it.</summary>
    static List<Consequence> PendingInSave()
    {
        var isOldestSave = playerdata.due is null;      // from before there was a queue
        List<Consequence> pending = [.. playerdata.due ?? [], .. OlderSave.Owed()];
        if (isOldestSave) pending.AddRange(OlderSave.FromLastContest());
        return pending;
    }

    /// <summary>
    /// Frees the restored entries, one by one. Each call, even an interrupted one, waits until the player is idle.
    /// </summary>
    Routine FreeInTurn(Consequence[] entries)
    {
        yield return RestoreDelay;
        foreach (var one in entries)
        {
            if (one.IsCall) yield return Component.Until(() => home.CanTakeCall || IsFree(one));
            FreeIfRestored(one);
        }

        // While a call waits here, Add or FreeRestored can already free it.
        bool IsFree(Consequence one) => !restored.Contains(one);
    }

    /// <summary>
    /// Frees an entry that was restored: it is no longer held, and happens as soon
    /// as possible. All other held entries stay with the code that holds them.
    /// </summary>
    void FreeIfRestored(Consequence one)
    {
        if (restored.Remove(one)) held.Remove(one);
    }

    /// <summary>True if an entry is kept when the player quits and comes back.</summary>
    internal static bool IsKept(Consequence follows)
    {
        if (follows.Kind is ConsequenceKind.Comment or ConsequenceKind.Failed or ConsequenceKind.Unknown) return false;
        return !Talks.IsHeard(follows) && !Talks.IsHint(follows);
    }

    /// <summary>Frees all restored entries at once, so that they happen as soon as possible.</summary>
    /// <returns>True if a film, a contest or the result is among them, and takes over the desktop.</returns>
    public bool FreeRestored()
    {
        var entries = restored.ToArray();
        foreach (var one in entries) FreeIfRestored(one);
        return Array.Exists(entries, TakesOverDesktop);

        static bool TakesOverDesktop(Consequence one) =>
            one.Kind is ConsequenceKind.Film or ConsequenceKind.Contest or ConsequenceKind.HandIn or ConsequenceKind.Result;
    }

    /// <summary>True if a queued entry will give the player this clue.</summary>
    internal static bool IsBringing(string clue) => Queue.Exists(follows => CluesOf(follows).Contains(clue));

    /// <summary>Returns the clues that an entry gives; none if it gives something else.</summary>
    static string[] CluesOf(Consequence follows) => follows.Kind == ConsequenceKind.Clues ? follows.Value.Split(';') : [];

    /// <summary>
    /// Queues an entry that happens as soon as possible. If it is in the queue
    /// already, restored from the last desktop, it needn't wait any longer.
    /// </summary>
    public void Add(Consequence follows)
    {
        FreeIfRestored(follows);
        if (Queue.Contains(follows)) return;
        Queue.Add(follows);
        gameManager.saveManager.SavePlayerData();
    }

    /// <summary>
    /// Queues entries and holds them. The caller passes them to <see cref="Release"/>
    /// when it is time, or to <see cref="Remove"/> when they are over.
    /// </summary>
    /// <param name="insteadOf">An entry that has happened: it is removed, and the new ones take its place in the queue.</param>
    public Consequence[] AddHeld(IEnumerable<Consequence> entries, Consequence? insteadOf = null)
    {
        Consequence[] follows = [.. entries];
        var place = insteadOf is null ? -1 : Queue.IndexOf(insteadOf);
        if (place >= 0) Remove(insteadOf!);
        else place = Queue.Count;       // at the end
        Queue.InsertRange(place, follows.Except(Queue).ToArray());
        held.UnionWith(follows);
        gameManager.saveManager.SavePlayerData();
        return follows;
    }

    /// <summary>
    /// Gives the player a clue when the component that presents it is closed. Quitting before that doesn't lose the clue.
    /// </summary>
    public void GiveWhenClosed(string clue, Component show)
    {
        if (Clue.IsOwned(clue)) return;
        var follows = AddHeld([new(ConsequenceKind.Clues, clue)]);
        home.Run(Give());

        Routine Give()
        {
            yield return Component.Until(() => !show.IsEnabled);
            Release(follows);
        }
    }

    /// <summary>Lets these happen after a number of seconds.</summary>
    public void Schedule(float seconds, IEnumerable<Consequence> entries)
    {
        var follows = AddHeld(entries);
        if (follows.Length > 0) home.Delay(seconds, () => Release(follows));
    }

    /// <summary>
    /// Lets held entries happen now, except those that were removed meanwhile.
    /// A call is only let go: it still waits until the player has time.
    /// </summary>
    public void Release(params IEnumerable<Consequence> entries)
    {
        foreach (var follows in entries.Where(Queue.Contains).ToArray())
        {
            if (follows.IsCall)
            {
                held.Remove(follows);
                continue;
            }
            if (StaysUntilDone(follows)) held.Add(follows);        // happens now, and can't begin again while it is held
            else Remove(follows);
            Consequences.Do(follows);
        }
    }

    /// <summary>Gives the player all queued clues, such as downloads.</summary>
    public void DeliverClues() => Release(Queue.Where(follows => follows.Kind == ConsequenceKind.Clues));

    /// <summary>
    /// True if an entry stays in the queue while it happens, so that it happens again if the player quits during that.
    /// </summary>
    static bool StaysUntilDone(Consequence follows) => follows.Kind switch
    {
        ConsequenceKind.Film or ConsequenceKind.HandIn or ConsequenceKind.Result => true,
        ConsequenceKind.Contest => Contest.Create(follows.Value) is { SurvivesLeaving: true },
        _ => false,
    };

    /// <summary>Removes a call from the queue because it was just heard, or because its subject no longer exists.</summary>
    public void Cancel(string call)
    {
        var cancelled = Queue.Where(follows => follows.IsCall && follows.Value == call);
        foreach (var follows in cancelled.ToArray()) Remove(follows);
    }

    /// <summary>
    /// Removes the entries whose clues are all cancelled, because the player owns them by now or loses them again.
    /// </summary>
    public void CancelClues(Func<string, bool> isClueCancelled)
    {
        var cancelled = Queue.Where(follows => CluesOf(follows) is [_, ..] clues && clues.All(isClueCancelled));
        foreach (var follows in cancelled.ToArray()) Remove(follows);
    }

    /// <summary>Removes an entry that has happened.</summary>
    public void Remove(Consequence follows)
    {
        held.Remove(follows);
        if (Queue.Remove(follows)) gameManager.saveManager.SavePlayerData();
    }
}
