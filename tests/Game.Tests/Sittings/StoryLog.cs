using Data;

namespace Game.Tests;

/// <summary>
/// Records what comes to the player in each case, in order: calls heard to the end, letters, clues, news, boards and answers.
/// </summary>
sealed class StoryLog
{
    int before;
    List<string> known = [];

    public OrderedDictionary<string, List<string>> Cases { get; } = [];

    /// <summary>Set after the game was killed: whatever wasn't saved by then hasn't happened.</summary>
    public bool WasKilled { get; set; }

    /// <summary>Calls that wait until the player has time for them.</summary>
    public static HashSet<string> CallsThatWait { get; } = [];

    /// <returns>True if something new has come.</returns>
    public bool Update()
    {
        var player = playerdata;
        foreach (var follows in player.due ?? []) if (follows.Kind == ConsequenceKind.Call) CallsThatWait.Add(follows.ToString());
        var letters = player.Mailbox(HomeScene.OwnMailbox);
        var now = HashCode.Combine(player, player.videotiplist.Count, player.heard.Count, letters?.Count, player.itemlist.Count, player.newsidlist.Count, player.reasoninglist.Count, player.missionlist.Values.Count(IsSolved));
        if (now == before) return false;
        before = now;

        // Letters that are there from the start.
        var old = Tables.Accounts.Values.First(account => account.user == HomeScene.OwnMailbox).discussid.Ids();
        var optional = player.videotiplist.Where(IsOptional).ToArray();
        List<string> all =
        [
            .. Named("call", player.videotiplist.Where(call => !IsOptional(call))), .. Named("said", player.heard.Keys.Except(optional.Select(call => Talks.Find(call)!.Summary))), .. Named("letter", letters?.Keys.Except(old) ?? []), .. Named("clue", player.itemlist),
            .. Named("news", Chapter.Current.IsTutorial ? [] : player.newsidlist), .. Named("board", player.reasoninglist),
            .. Named("answer", player.missionlist.Where(goal => IsSolved(goal.Value)).Select(goal => goal.Key)),
        ];
        if (all.Count == 0) return false;       // the case is over
        if (!Cases.TryGetValue(Chapter.Current.Code, out var story)) Cases[Chapter.Current.Code] = story = [];
        // The news is replaced on another day, so it may be missing.
        if (WasKilled)
            story.RemoveAll(known.Except(all).Where(happened => !happened.StartsWith("news ") || player.newsidlist.Count > 0 && known.Contains($"news {player.newsidlist[0]}")).Contains);
        (known, WasKilled) = (all, false);
        var news = all.Except(story).ToArray();
        story.AddRange(news);
        return news.Length > 0;
    }

    /// <summary>True if the remark is dropped when the player is faster.</summary>
    static bool IsOptional(string call) => call == HuntState.Plan.Calls.Pulse || Talks.Find(call)?.Until is not null;

    static bool IsSolved(string goal) => goal == "1";

    /// <summary>Numbers what comes more than once, so that each is counted.</summary>
    static IEnumerable<string> Named(string kind, IEnumerable<string> ids) =>
        ids.GroupBy(id => id).SelectMany(same => same.Select((id, i) => i == 0 ? $"{kind} {id}" : $"{kind} {id}, time {i + 1}"));
}
