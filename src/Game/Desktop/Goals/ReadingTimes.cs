namespace Game;

/// <summary>
/// Measures for how long the player has had each clue in front, and highlights those that the player has
/// asked about, once there was time to read the page down to them. Time before the question counts, too.
/// </summary>
sealed class ReadingTimes : Component
{
    const float Interval = 0.5f, LongestTime = 30;

    /// <summary>Seconds for which a clue has been in front, by its id.</summary>
    readonly Dictionary<string, float> secondsInFront = [];

    /// <summary>Ids of the clues about which the player has asked.</summary>
    readonly HashSet<string> askedAbout = [];

    protected override void Created() => Repeat(Interval, Interval, CountTimeInFront);

    internal void HighlightWhenRead(string[] clues) => askedAbout.UnionWith(clues);

    /// <summary>
    /// Adds to the time of each clue in front. A clue that the player has asked about
    /// is highlighted after its reading time, because the player has then overlooked it.
    /// </summary>
    void CountTimeInFront()
    {
        var unread = playerdata.seen.Union(askedAbout).Where(IsUnread);
        foreach (var clue in unread.ToArray())
        {
            if (Advice.MarkInFront([clue]) is not { } mark) continue;
            var seconds = secondsInFront.GetValueOrDefault(clue) + Interval;
            secondsInFront[clue] = seconds;
            var timeToRead = MathF.Min(Clue.ReadingTimeTo(mark), LongestTime);
            var isRead = seconds >= timeToRead;
            if (isRead && askedAbout.Contains(clue)) Clue.Highlight(clue);
        }
    }

    /// <summary>True if the clue may still have to be highlighted, or hasn't been in front for long enough.</summary>
    bool IsUnread(string clue)
    {
        if (!Clue.IsUntaken(clue) || Clue.IsHighlighted(clue)) return false;
        return askedAbout.Contains(clue) || secondsInFront.GetValueOrDefault(clue) < LongestTime;
    }
}
