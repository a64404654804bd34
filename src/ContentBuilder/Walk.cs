namespace ContentBuilder;

/// <summary>
/// A player who has all of <paramref name="Needs"/> reaches <paramref name="Target"/>, from that chapter on. All are written as
/// table and id: `clues 10001`, `boards 4001`.
/// </summary>
sealed record Unlock(string[] Needs, string Target, string Chapter = "");

/// <summary>
/// Walks through the chapters like a player: starts with what is open, and adds what can be reached from there until nothing is
/// left to add. What has no unlock is open from the beginning, or the game's code gives it.
/// </summary>
sealed class Walk(IReadOnlyCollection<Unlock> unlocks)
{
    readonly HashSet<string> closed = [.. unlocks.Select(unlock => unlock.Target)];
    Unlock[] knownUnlocks = [];         // those of this chapter and of earlier ones

    public bool IsClosed(string id) => closed.Contains(id);

    /// <summary>Opens all that the player can reach in a chapter.</summary>
    public void PlayChapter(string chapter)
    {
        knownUnlocks = [.. unlocks.Where(unlock => string.CompareOrdinal(unlock.Chapter, chapter) <= 0)];
        string[] reached;
        do
        {
            reached = [.. knownUnlocks.Where(IsNewlyReached).Select(unlock => unlock.Target)];
            closed.ExceptWith(reached);
        } while (reached.Length > 0);
    }

    bool IsNewlyReached(Unlock unlock) => IsClosed(unlock.Target) && !unlock.Needs.Any(IsClosed);

    /// <summary>Opens what was never reached, so that later chapters don't report it again.</summary>
    public void Open(IEnumerable<string> ids) => closed.ExceptWith(ids);

    /// <summary>Follows something closed to what it needs, until an id repeats. Returns the ids that need each other.</summary>
    public List<string> FindCycle(string id)
    {
        var path = new List<string>();
        while (!path.Contains(id))
        {
            path.Add(id);
            if (Array.Find(knownUnlocks, unlock => unlock.Target == id) is not { } unlock) break;
            id = unlock.Needs.First(IsClosed);       // there is one, or the id would have been reached
        }
        return path[path.IndexOf(id)..];
    }
}
