using Data;
using Engine;

namespace Game;

/// <summary>
/// The queue of consequences that can't happen yet: a call while someone else speaks, or a letter that arrives in five seconds. It is part of the
/// save. An entry is removed in the same frame in which it happens, so that quitting at any moment neither loses nor repeats one. By default an
/// entry happens as soon as possible (<see cref="Add"/>). A managed entry waits for a time (<see cref="Schedule"/>), for the end of an animation (<see
/// cref="GiveAfter"/>), or until the code that added it (<see cref="AddManaged"/>) calls <see cref="Release"/>.
/// </summary>
sealed class PendingConsequences(HomeScene home)
{
    /// <summary>Seconds on a new desktop before entries carried over from the last one can happen.</summary>
    const float RestoreDelay = 1;

    /// <summary>Managed entries: code on this desktop decides when they happen, such as the current call or a contest. All others happen as soon as possible.</summary>
    readonly HashSet<Consequence> managed = [];

    readonly HashSet<Consequence> carriedOver = [];        // entries of the last desktop that are still managed

    /// <summary>All entries, oldest first. Empty once the case is closed.</summary>
    static List<Consequence> All => playerdata.due ?? [];

    /// <summary>True if any call is queued.</summary>
    public bool HasCalls => All.Exists(follows => follows.IsCall);

    /// <summary>Entries that aren't managed, oldest first. They happen as soon as they can.</summary>
    public Consequence[] Ready => [.. All.Where(follows => !managed.Contains(follows))];

    /// <summary>Restores the queue on a new desktop. Drops entries that only made sense at the time; of a closed case only the result remains. Letters arrive at once, everything else after a moment.</summary>
    public void Restore()
    {
        IEnumerable<Consequence> pending = playerdata.due is { } queue ? [.. queue, .. OlderSave.Owed()] : [.. OlderSave.Owed(), .. OlderSave.FromLastContest()];
        playerdata.due = Chapter.Current.IsClosed ? [new(ConsequenceKind.Result)] : [.. pending.Distinct().Where(IsKept)];
        Release(All.Where(follows => follows.Kind == ConsequenceKind.Mail));
        carriedOver.UnionWith(AddManaged(All.ToArray()));
        Consequence[] callsLast = [.. All.OrderBy(one => one.Kind == ConsequenceKind.Call)];
        home.Run(ReleaseInOrder(callsLast));
    }

    /// <summary>Releases the carried-over entries one by one. Each call, even an interrupted one, waits until the player is idle.</summary>
    Routine ReleaseInOrder(Consequence[] all)
    {
        yield return RestoreDelay;
        foreach (var one in all)
        {
            if (one.IsCall) yield return Component.Until(() => home.CanTakeCall || !carriedOver.Contains(one));
            StopManagingIfCarriedOver(one);
        }
    }

    void StopManagingIfCarriedOver(Consequence one)
    {
        if (carriedOver.Remove(one)) managed.Remove(one);
    }

    /// <summary>True if an entry is kept when the player quits and comes back.</summary>
    internal static bool IsKept(Consequence follows) =>
        follows.Kind is not (ConsequenceKind.Comment or ConsequenceKind.Failed or ConsequenceKind.Unknown) && !Talks.IsHeard(follows) && !Talks.IsHint(follows);

    /// <summary>Releases all carried-over entries at once.</summary>
    /// <returns>True if a film, a contest or the result is among them, and takes over the desktop.</returns>
    public bool ReleaseCarriedOver()
    {
        var released = carriedOver.ToArray();
        foreach (var one in released) StopManagingIfCarriedOver(one);
        return Array.Exists(released, one => one.Kind is ConsequenceKind.Film or ConsequenceKind.Contest or ConsequenceKind.HandIn or ConsequenceKind.Result);
    }

    /// <summary>True if a queued entry will give the player this clue.</summary>
    internal static bool IsBringing(string clue) => All.Exists(follows => follows.Kind == ConsequenceKind.Clues && follows.Value.Split(';').Contains(clue));

    /// <summary>Queues an entry that happens as soon as possible. Also releases it if it was carried over.</summary>
    public void Add(Consequence follows)
    {
        StopManagingIfCarriedOver(follows);
        if (All.Contains(follows)) return;
        All.Add(follows);
        gameManager.saveManager.SavePlayerData();
    }

    /// <summary>Queues managed entries. The caller passes them to <see cref="Release"/> when it is time, or to <see cref="Remove"/> when they are over.</summary>
    /// <param name="insteadOf">An entry that has happened: it is removed, and the new ones take its place in the queue.</param>
    public Consequence[] AddManaged(IEnumerable<Consequence> all, Consequence? insteadOf = null)
    {
        Consequence[] follows = [.. all];
        var place = insteadOf is null ? -1 : All.IndexOf(insteadOf);
        if (place >= 0) Remove(insteadOf!);
        else place = All.Count;
        All.InsertRange(place, follows.Except(All).ToArray());
        managed.UnionWith(follows);
        gameManager.saveManager.SavePlayerData();
        return follows;
    }

    /// <summary>Gives the player a clue when the component that presents it is closed. Quitting before that doesn't lose the clue.</summary>
    public void GiveAfter(string clue, Component show)
    {
        if (Clue.IsOwned(clue)) return;
        var follows = AddManaged([new(ConsequenceKind.Clues, clue)]);
        home.Run(Give());

        Routine Give()
        {
            yield return Component.Until(() => !show.IsEnabled);
            Release(follows);
        }
    }

    /// <summary>Lets these happen after a number of seconds.</summary>
    public void Schedule(float seconds, IEnumerable<Consequence> all)
    {
        var follows = AddManaged(all);
        if (follows.Length > 0) home.Delay(seconds, () => Release(follows));
    }

    /// <summary>Lets managed entries happen now, except those that were removed meanwhile. A call becomes an ordinary entry instead, and waits for the player.</summary>
    public void Release(params IEnumerable<Consequence> all)
    {
        foreach (var follows in all.Where(All.Contains).ToArray())
        {
            managed.Remove(follows);
            if (follows.IsCall) continue;        // waits until the player has time
            if (StaysUntilDone(follows)) managed.Add(follows); else Remove(follows);    // managed, so that it doesn't begin twice
            Consequences.Do(follows);
        }
    }

    /// <summary>Gives the player all queued clues, such as downloads.</summary>
    public void DeliverClues() => Release(All.Where(follows => follows.Kind == ConsequenceKind.Clues));

    /// <summary>True if an entry stays in the queue while it happens, so that it happens again if the player quits during that.</summary>
    static bool StaysUntilDone(Consequence follows) => follows.Kind switch
    {
        ConsequenceKind.Film or ConsequenceKind.HandIn or ConsequenceKind.Result => true,
        ConsequenceKind.Contest => Contest.Create(follows.Value) is { SurvivesLeaving: true },
        _ => false,
    };

    /// <summary>Removes a call from the queue because it was just heard, or because its subject no longer exists.</summary>
    public void Cancel(string call)
    {
        foreach (var follows in All.Where(follows => follows.IsCall && follows.Value == call).ToArray()) Remove(follows);
    }

    /// <summary>Removes the entries whose clues are all cancelled, because the player owns them by now or loses them again.</summary>
    public void Cancel(Func<string, bool> isClueCancelled)
    {
        foreach (var follows in All.Where(follows => follows.Kind == ConsequenceKind.Clues && follows.Value.Split(';').All(isClueCancelled)).ToArray()) Remove(follows);
    }

    /// <summary>Removes an entry that has happened.</summary>
    public void Remove(Consequence follows)
    {
        managed.Remove(follows);
        if (All.Remove(follows)) gameManager.saveManager.SavePlayerData();
    }
}
