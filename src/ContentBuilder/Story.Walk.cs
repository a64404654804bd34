using Data;

namespace ContentBuilder;

// Checks whether each case can be finished: starts with what is open, and adds what can be reached from there until nothing is left to add.
partial class Story
{
    /// <summary>A player who has all of <paramref name="Needs"/> reaches <paramref name="Target"/>, from that chapter on. All are written as table and id: `clues 10001`, `boards 4001`.</summary>
    sealed record Unlock(string[] Needs, string Target, string Chapter = "");

    /// <summary>Fields that close an entry until the player has these clues, or has solved that board.</summary>
    static readonly string[] conditionFields = ["condition", "camcondition", "itemids"];

    readonly List<Unlock> unlocks = [];

    /// <summary>Checks that the player can reach all clues, accounts and boards of a case with what is in it and in earlier ones. What has no unlock is open from the beginning, or the game's code gives it.</summary>
    void CheckReachability()
    {
        FindRowUnlocks();
        FindPasswordUnlocks();
        FindBoardUnlocks();
        FindTypedUnlocks();
        FindRuleUnlocks();
        var closed = unlocks.Select(unlock => unlock.Target).ToHashSet();
        var known = new List<Unlock>();
        foreach (var chapter in Rows("chapter").Where(chapter => !IsUnfinished(chapter.Node)).Select(chapter => chapter.Id).Order())
        {
            // What can be reached in this chapter or an earlier one
            known = [.. unlocks.Where(unlock => string.CompareOrdinal(unlock.Chapter, chapter) <= 0)];
            while (FindOpenTargets() is { Length: > 0 } reached) closed.ExceptWith(reached);
            var cluesAndAccounts = Rows("clues").Concat(Rows("accounts")).Where(row => row.Chapter == chapter).Select(FullId);
            var boards = Rows("goals").Where(goal => goal.Chapter == chapter).Select(goal => "boards " + goal.Node["renwu"]?.Scalar);
            var missed = cluesAndAccounts.Concat(boards).Where(closed.Contains).ToArray();
            foreach (var sameCycle in missed.GroupBy(id => string.Join(", ", FindCycle(id).Order())))
                Report(FindCycle(sameCycle.First()), sameCycle);
            closed.ExceptWith(missed);      // reported once
        }

        // What is still closed, but needs nothing closed any more.
        string[] FindOpenTargets() =>
            [.. known.Where(unlock => closed.Contains(unlock.Target) && !unlock.Needs.Any(closed.Contains)).Select(unlock => unlock.Target)];

        // Reported at the row with the most conditions, which is the easiest to change.
        void Report(List<string> cycle, IEnumerable<string> missed)
        {
            var nodes = cycle.Select(id => id.Split(' ')).Select(id => Find(id[0], id[1])?.Node).OfType<Node>();
            var place = nodes.MaxBy(node => Prerequisites(node).Count()) ?? Rows("chapter")[0].Node;
            var reason = cycle.Count == 1 ? $"nothing in this case or before it leads to {cycle[0]}, except what needs it first" : DescribeCycle(cycle);
            Problems.Error(place, $"{reason}. Never reached: {string.Join(", ", missed)}");
        }

        // The message lists the facts that need each other: "clues 10231 needs mails 1500045, which needs clues 10231".
        static string DescribeCycle(List<string> cycle)
        {
            // Each id needs the next one, and the last needs the first.
            var needs = cycle.Skip(1).Append(cycle[0]).ToArray();
            var shownNeeds = needs.Where((id, i) => i == 0 || i == needs.Length - 1 || !ContinuesTable(i));
            return $"nobody gets past this: {cycle[0]} needs {string.Join(", which needs ", shownNeeds)}. One of them must be found without the others";

            // True for the further lines of a long conversation, which the message leaves out.
            bool ContinuesTable(int i) => needs[i].Split(' ')[0] == needs[i - 1].Split(' ')[0];
        }

        // Follows something closed to what it needs, which is also closed, until an id repeats.
        List<string> FindCycle(string id)
        {
            var needed = new List<string>();
            while (!needed.Contains(id))
            {
                needed.Add(id);
                if (known.Find(unlock => unlock.Target == id) is not { } unlock) break;
                id = unlock.Needs.First(closed.Contains);       // there is one, or the id would have been reached
            }
            return needed[needed.IndexOf(id)..];
        }
    }

    /// <summary>True if a player who has only these rows can reach the target. All are written as table and id: `clues 10001`.</summary>
    public bool CanReach(IEnumerable<string> owned, string target) =>
        unlocks.Exists(unlock => unlock.Target == target && unlock.Needs.All(owned.Contains));

    /// <summary>The chapter to which content belongs; "" if it is there from the beginning.</summary>
    public string ChapterOf(Node node)
    {
        if (Rows("chapter").FirstOrDefault(chapter => node.Location.Contains(chapter.Id)) is { } chapter) return chapter.Id;
        var bank = node["bank"] ?? talks.Find(call => node.Location.StartsWith($"talks/{call.TalkFile}.yaml"))?.Node["bank"];
        return bank?.Scalar is { } name ? Voices.ChapterOf(name) : "";
    }

    /// <summary>Table and id of a row, such as `clues 10001`; `talks` and the file's name for a call without a number.</summary>
    static string FullId(Row row) => row.Id == row.TalkFile ? "talks " + row.TalkFile : $"{row.Table.Name} {row.Id}";

    /// <summary>The clues and boards that the condition fields of a row name.</summary>
    static IEnumerable<string> Prerequisites(Node? node)
    {
        if (node is null) return [];
        return conditionFields.SelectMany(node.List).Select(need => need.Scalar).OfType<string>().Where(id => id != "0").Select(id => IsBoard(id) ? "boards " + id : "clues " + id);

        static bool IsBoard(string id) => id.Length == 4;    // such as 4001; clues have five digits
    }

    /// <summary>True for a mailbox or a chat with a password.</summary>
    static bool IsLocked(Row account) => (IsMailbox(account) || IsChat(account)) && account.Node["password"] is not null;

    internal static bool IsMailbox(Row account) => account.Node["type"]?.Scalar == "2";

    static bool IsChat(Row account) => account.Node["type"]?.Scalar == "3";

    /// <summary>Adds what rows and windows lead to: all that they name, and the clues in their texts.</summary>
    void FindRowUnlocks()
    {
        var targets = FindTargets();
        var placesOfClues = Rows("clues").Select(clue => clue.Node["found"]).ToHashSet();
        var cluesInText = Rows("clues").Where(clue => clue.Node["found"]?.Scalar is ['^', ..]).ToLookup(clue => clue.Node["found"]!.Scalar!, FullId);
        var visited = new HashSet<Node>();
        var shownTexts = new HashSet<string>();

        foreach (var row in Table.All.SelectMany(table => rows[table]).Concat(talks))
            if (visited.Add(row.Node)) Follow(row.Node, FullId(row), needs: [FullId(row)], ChapterOf(row.Node));
        // The evidence on a board was found before.
        foreach (var (node, name, content) in windowFiles.Where(window => window.Content is not Board))
        {
            if (!visited.Add(node)) continue;
            var table = content switch { Machine => "targets", Data.Route => "tracking", _ => "windows" };
            var ownId = $"{table} {name}";
            Follow(node, ownId, needs: [ownId, .. Prerequisites(Find(table, name)?.Node)], ChapterOf(node));
        }
        foreach (var clue in Rows("clues").Where(IsFoundElsewhere)) unlocks.Add(new([], FullId(clue)));

        // Adds what a node and all below it lead to, for a player who has `needs`. The node is a part of the row or window `ownId`.
        void Follow(Node node, string ownId, string[] needs, string chapter)
        {
            if (placesOfClues.Contains(node)) return;       // a clue doesn't lead to the place where it is found
            needs = [.. needs, .. Prerequisites(node)];
            if (node.Scalar is ['^', ..] text) shownTexts.Add(text);
            var reached = targets[node].Concat(cluesInText[node.Scalar ?? ""]);
            // A consequence with the name of a file in talks/.
            if (node.Scalar?.Split(' ') is ["talk", var call]) reached = reached.Append("talks " + call);
            foreach (var target in reached)
                if (target != ownId && !IsLockedAccount(target)) unlocks.Add(new(needs, target, chapter));
            foreach (var child in node.Children) Follow(child, ownId, needs, chapter);
        }

        // True for a clue in a text that no row or window shows, such as one on a site, or in a picture or a window that the game's code opens.
        bool IsFoundElsewhere(Row clue) => clue.Node["found"] is { Scalar: var place } && !shownTexts.Contains(place!);

        bool IsLockedAccount(string target) =>
            target.Split(' ') is ["accounts", var id] && Find("accounts", id) is { } account && IsLocked(account);
    }

    /// <summary>The rows and clues to which single nodes lead, written as table and id.</summary>
    ILookup<Node, string> FindTargets()
    {
        // One clue doesn't lead to the password: see FindPasswordUnlocks.
        var passwordNodes = Rows("clues").Select(clue => clue.Node["passwordID"]).ToHashSet();
        var rowLinks = links.Where(link => link.Table != "clues").Select(link => (link.Node, Target: $"{link.Table} {link.Id}"));
        var clueLinks = clueSources.Where(source => !passwordNodes.Contains(source.Node)).Select(source => (source.Node, Target: "clues " + source.Clue));
        return rowLinks.Concat(clueLinks).ToLookup(link => link.Node, link => link.Target);
    }

    /// <summary>Adds the passwords that the cracker finds from several clues about a person.</summary>
    void FindPasswordUnlocks()
    {
        foreach (var clues in Rows("clues").Where(clue => clue.Node["percent"] is not null).GroupBy(clue => clue.Node["passwordID"]?.Scalar))
        {
            // Clues without which the others don't add up to 100 %
            var needed = clues.Where(clue => clues.Except([clue]).Sum(other => other.Node.Number("percent", 0)) < 100);
            unlocks.Add(new([.. needed.Select(FullId)], "clues " + clues.Key));
        }
    }

    /// <summary>Adds the boards, which their clues open, and the calls around them.</summary>
    void FindBoardUnlocks()
    {
        foreach (var (_, board) in All<Board>())
        {
            unlocks.Add(new([.. board.Clues.Select(clue => "clues " + clue.Clue)], "boards " + board.Id));
            unlocks.Add(new([], "calls " + board.Before));
            // The second comes instead if the player has never rung the contact.
            string[] callsAfter = [board.After, board.AfterUncalled];
            unlocks.AddRange(callsAfter.Select(call => new Unlock(["boards " + board.Id], "calls " + call)));
        }
    }

    /// <summary>Adds the pages and accounts that the player opens by typing a clue's phrase, as a search word or as a password, and the sites behind these pages.</summary>
    void FindTypedUnlocks()
    {
        foreach (var page in Rows("pages").Where(page => !IsOnlyInImageSearch(page)))
        {
            if (page.Node["Jump"]?.Scalar is { } site && windowFiles.Exists(window => window.Name == site))
                unlocks.Add(new([FullId(page)], "windows " + site));
            if (SearchWord(page) is { } word)
                AddClues(page, phrase => phrase.En.Contains(word.En, StringComparison.OrdinalIgnoreCase));
        }
        foreach (var account in Rows("accounts").Where(IsLocked))
            AddClues(account, phrase => phrase.En == account.Node["password"]!.Scalar);

        // A clue leads to the row if its phrase fits.
        void AddClues(Row row, Func<LocalizedText, bool> fits)
        {
            foreach (var clue in Rows("clues"))
                if (Texts[clue.Get("message")] is { } phrase && fits(phrase))
                    unlocks.Add(new([FullId(clue), .. Prerequisites(row.Node)], FullId(row), ChapterOf(row.Node)));
        }
    }

    /// <summary>Adds what the chapters' rules give, and the rows to which the game's code leads.</summary>
    void FindRuleUnlocks()
    {
        foreach (var rule in Rules.Book.Rules.Values.SelectMany(rules => rules))
            foreach (var consequence in rule.Then.Where(consequence => consequence.MakesReachable))
            {
                var table = consequence.Kind == ConsequenceKind.Talk ? "talks" : consequence.Table;
                foreach (var id in consequence.Value.Split(';'))
                    unlocks.Add(new([.. Rules.Prerequisites(rule)], $"{table} {id}"));
            }
        foreach (var row in Rules.NamedRows) unlocks.Add(new([], row));
    }
}
