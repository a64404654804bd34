using Data;

namespace Game.Tests;

/// <summary>What comes to the player in each case, in its order: calls that were heard to their end, letters, clues, news, boards and answers.</summary>
sealed class Chronicle
{
    int before;
    List<string> known = [];

    public OrderedDictionary<string, List<string>> Cases { get; } = [];

    /// <summary>The game was killed, and goes on with what lay on the disk: all else hasn't happened.</summary>
    public bool HasForgotten { get; set; }

    /// <summary>Calls that wait until the player has time for them.</summary>
    public static HashSet<string> Patient { get; } = [];

    /// <returns>Something has come just now.</returns>
    public bool Note()
    {
        var player = playerdata;
        foreach (var follows in player.due ?? []) if (follows.Kind == Outcome.Call) Patient.Add(follows.ToString());
        var letters = player.Mailbox(HomeScene.OwnMailbox);
        var now = HashCode.Combine(player, player.videotiplist.Count, player.heard.Count, letters?.Count, player.itemlist.Count, player.newsidlist.Count, player.reasoninglist.Count, player.missionlist.Values.Count(IsSolved));
        if (now == before) return false;
        before = now;

        var old = gameManager.dataManager.dic14.Values.First(account => account.user == HomeScene.OwnMailbox).discussid.Ids();       // they have always lain there
        var optional = player.videotiplist.Where(IsOptional).ToArray();
        List<string> all =
        [
            .. Named("call", player.videotiplist.Where(call => !IsOptional(call))), .. Named("said", player.heard.Keys.Except(optional.Select(call => Talks.Find(call)!.Summary))), .. Named("letter", letters?.Keys.Except(old) ?? []), .. Named("clue", player.itemlist),
            .. Named("news", Chapter.Current.IsTutorial ? [] : player.newsidlist), .. Named("board", player.reasoninglist),
            .. Named("answer", player.missionlist.Where(goal => IsSolved(goal.Value)).Select(goal => goal.Key)),
        ];
        if (all.Count == 0) return false;       // the case has been closed
        if (!Cases.TryGetValue(Chapter.Current.Code, out var story)) Cases[Chapter.Current.Code] = story = [];
        // Another day has news of its own.
        if (HasForgotten) story.RemoveAll(known.Except(all).Where(happened => !happened.StartsWith("news ") || player.newsidlist.Count > 0 && known.Contains($"news {player.newsidlist[0]}")).Contains);
        (known, HasForgotten) = (all, false);
        var news = all.Except(story).ToArray();
        story.AddRange(news);
        return news.Length > 0;
    }

    /// <summary>A remark that is dropped if the player is faster.</summary>
    static bool IsOptional(string call) => call == HuntState.Plan.Calls.Pulse || Talks.Find(call)?.Until is not null;

    static bool IsSolved(string goal) => goal == "1";

    /// <summary>What comes twice isn't the same.</summary>
    static IEnumerable<string> Named(string kind, IEnumerable<string> ids) =>
        ids.GroupBy(id => id).SelectMany(same => same.Select((id, i) => i == 0 ? $"{kind} {id}" : $"{kind} {id}, time {i + 1}"));
}
