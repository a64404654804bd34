using Data;
using Engine;

namespace Game;

/// <summary>
/// What has followed and can't happen yet: a call while somebody else speaks, a letter that is five seconds on its way. It stands with the player, in its
/// order, is saved with what it follows from, and is struck off in the step in which it happens. So whoever leaves, at whatever moment, finds the rest on the next desktop.
/// What nobody has to see to is <see cref="Add">added</see>, and comes as soon as it can. What waits for something comes <see cref="In">in so many seconds</see>, or when
/// <see cref="Keep">what shows it</see> has gone; whoever knows better when its time has come <see cref="Hold">holds</see> it, and lets it <see cref="Happen"/>.
/// </summary>
sealed class Due(HomeScene home)
{
    /// <summary>Seconds that what was left from the last desktop waits on the new one.</summary>
    const float RestoreDelay = 1;

    /// <summary>Somebody on this desktop sees to these: whoever speaks just now, a contest, a letter on its way. All others come by themselves, as soon as they can.</summary>
    readonly HashSet<Consequence> held = [];

    readonly HashSet<Consequence> left = [];        // from the last desktop, and still held

    /// <summary>All that is due, oldest first; nothing once the case has been closed.</summary>
    static List<Consequence> All => playerdata.due ?? [];

    /// <summary>Somebody wants to speak, now or in a moment.</summary>
    public bool HasCalls => All.Exists(follows => follows.IsCall);

    /// <summary>What comes by itself, oldest first.</summary>
    public Consequence[] Waiting => [.. All.Where(follows => !held.Contains(follows))];

    /// <summary>The player comes back. What only belonged to the moment is forgotten; of a closed case only the result is due.</summary>
    public void GoOn()
    {
        IEnumerable<Consequence> pending = playerdata.due is { } queue ? [.. queue, .. OlderSave.Owed()] : [.. OlderSave.Owed(), .. OlderSave.FromLastContest()];
        playerdata.due = Chapter.Current.IsClosed ? [new(Outcome.Result)] : [.. pending.Distinct().Where(Outlives)];
        Happen(All.Where(follows => follows.Kind == Outcome.Mail));
        left.UnionWith(Hold(All.ToArray()));
        home.Run(LetAllCome([.. All.OrderBy(one => one.Kind == Outcome.Call)]));
    }

    /// <summary>The player has just come back and looks around: somebody who was cut off waits for the hands, too.</summary>
    Routine LetAllCome(Consequence[] all)
    {
        yield return RestoreDelay;
        foreach (var one in all)
        {
            if (one.IsCall) yield return Component.Until(() => home.HasTime || !left.Contains(one));
            LetCome(one);
        }
    }

    void LetCome(Consequence one)
    {
        if (left.Remove(one)) held.Remove(one);
    }

    /// <summary>It comes also to somebody who leaves now and comes back.</summary>
    internal static bool Outlives(Consequence follows) =>
        follows.Kind is not (Outcome.Comment or Outcome.Failed or Outcome.Unknown) && !Talks.IsHeard(follows) && !Talks.IsHint(follows);

    /// <summary>What was left from the last desktop may come at once.</summary>
    /// <returns>A film, a contest or the result is among it, and has the desk now.</returns>
    public bool Hurry()
    {
        var now = left.ToArray();
        foreach (var one in now) LetCome(one);
        return Array.Exists(now, one => one.Kind is Outcome.Film or Outcome.Contest or Outcome.HandIn or Outcome.Result);
    }

    /// <summary>The clue is on its way to the player.</summary>
    internal static bool Brings(string clue) => All.Exists(follows => follows.Kind == Outcome.Clues && follows.Value.Split(';').Contains(clue));

    /// <summary>It comes as soon as it can, also if it was left from the last desktop.</summary>
    public void Add(Consequence follows)
    {
        LetCome(follows);
        if (All.Contains(follows)) return;
        All.Add(follows);
        gameManager.saveManager.SavePlayerData();
    }

    /// <summary>These follow, and somebody sees to them: in a moment they <see cref="Happen"/>, or they last until they are <see cref="Strike">struck off</see>.</summary>
    /// <param name="insteadOf">This has happened; they take its place.</param>
    public Consequence[] Hold(IEnumerable<Consequence> all, Consequence? insteadOf = null)
    {
        Consequence[] follows = [.. all];
        var place = insteadOf is null ? -1 : All.IndexOf(insteadOf);
        if (place >= 0) Strike(insteadOf!);
        All.InsertRange(place < 0 ? All.Count : place, follows.Except(All).ToArray());
        held.UnionWith(follows);
        gameManager.saveManager.SavePlayerData();
        return follows;
    }

    /// <summary>The player has earned this clue, and something still shows how: whoever ends that, or leaves, gets it all the same.</summary>
    public void Keep(string clue, Component show)
    {
        if (Clue.Owned(clue)) return;
        var follows = Hold([new(Outcome.Clues, clue)]);
        home.Run(Give());

        Routine Give()
        {
            yield return Component.Until(() => !show.IsEnabled);
            Happen(follows);
        }
    }

    /// <summary>These follow in so many seconds.</summary>
    public void In(float seconds, IEnumerable<Consequence> all)
    {
        var follows = Hold(all);
        if (follows.Length > 0) home.Delay(seconds, () => Happen(follows));
    }

    /// <summary>Their time has come. What has been struck off meanwhile doesn't happen.</summary>
    public void Happen(params IEnumerable<Consequence> all)
    {
        foreach (var follows in all.Where(All.Contains).ToArray())
        {
            held.Remove(follows);
            if (follows.IsCall) continue;        // until the player has time for it
            if (Lasts(follows)) held.Add(follows); else Strike(follows);
            Consequences.Do(follows);
        }
    }

    /// <summary>Gives the player all clues that are still on their way, such as downloads.</summary>
    public void DeliverClues() => Happen(All.Where(follows => follows.Kind == Outcome.Clues));

    static bool Lasts(Consequence follows) => follows.Kind is Outcome.Film or Outcome.HandIn or Outcome.Result || follows.Kind == Outcome.Contest && Contest.Make(follows.Value) is { Lasts: true };

    /// <summary>What the call would speak of is gone again.</summary>
    public void Forget(string call)
    {
        foreach (var follows in All.Where(follows => follows.IsCall && follows.Value == call).ToArray()) Strike(follows);
    }

    /// <summary>These clues are the player's by now, or are taken back: they don't come any more.</summary>
    public void Forget(Func<string, bool> clues)
    {
        foreach (var follows in All.Where(follows => follows.Kind == Outcome.Clues && follows.Value.Split(';').All(clues)).ToArray()) Strike(follows);
    }

    /// <summary>It has happened.</summary>
    public void Strike(Consequence follows)
    {
        held.Remove(follows);
        if (All.Remove(follows)) gameManager.saveManager.SavePlayerData();
    }
}
