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
        FindOtherUnlocks();
        var closed = unlocks.Select(way => way.Target).ToHashSet();
        var open = new List<Unlock>();
        foreach (var chapter in Rows("chapter").Where(chapter => !IsUnfinished(chapter.Node)).Select(chapter => chapter.Id).Order())
        {
            open = [.. unlocks.Where(way => string.CompareOrdinal(way.Chapter, chapter) <= 0)];
            while (open.Where(way => closed.Contains(way.Target) && !way.Needs.Any(closed.Contains)).Select(way => way.Target).ToArray() is { Length: > 0 } reached)
                closed.ExceptWith(reached);
            var missed = Rows("clues").Concat(Rows("accounts")).Where(row => row.Chapter == chapter).Select(FullId)
                .Concat(Rows("goals").Where(goal => goal.Chapter == chapter).Select(goal => "boards " + goal.Node["renwu"]?.Scalar)).Where(closed.Contains);
            foreach (var behind in missed.GroupBy(thing => string.Join(", ", Circle(thing).Order())).ToArray())
                Report(Circle(behind.First()), behind);
            closed.ExceptWith(missed.ToArray());      // reported once
        }

        void Report(List<string> circle, IEnumerable<string> missed)
        {
            var place = circle.Select(thing => thing.Split(' ')).Select(thing => Find(thing[0], thing[1])?.Node).OfType<Node>().MaxBy(node => Prerequisites(node).Count()) ?? Rows("chapter")[0].Node;
            // Of a long conversation the last line is enough.
            var needs = circle.Skip(1).Append(circle[0]).Where((thing, i) => i == 0 || i == circle.Count - 1 || thing.Split(' ')[0] != circle[i].Split(' ')[0]);
            Problems.Error(place, (circle.Count == 1 ? $"nothing in this case or before it leads to {circle[0]}, except what needs it first" : $"nobody gets past this: {circle[0]} needs {string.Join(", which needs ", needs)}. One of them must be found without the others")
                + $". Never reached: {string.Join(", ", missed)}");
        }

        // Follows what is closed to what it needs, which is also closed, until something repeats.
        List<string> Circle(string thing)
        {
            var needed = new List<string>();
            while (!needed.Contains(thing))
            {
                needed.Add(thing);
                if (open.Find(way => way.Target == thing) is not { } way) break;
                thing = way.Needs.First(closed.Contains);
            }
            return needed[needed.IndexOf(thing)..];
        }
    }

    /// <summary>True if these are enough to reach that.</summary>
    public bool CanReach(IEnumerable<string> have, string to) => unlocks.Exists(way => way.Target == to && way.Needs.All(have.Contains));

    /// <summary>The chapter to which content belongs; "" if it is there from the beginning.</summary>
    public string ChapterOf(Node node) => Rows("chapter").Select(chapter => chapter.Id).FirstOrDefault(node.Location.Contains) ?? ((node["bank"] ?? talks.Find(call => node.Location.StartsWith($"talks/{call.TalkFile}.yaml"))?.Node["bank"])?.Scalar is { } bank ? Voices.ChapterOf(bank) : "");

    static string FullId(Row row) => row.Id == row.TalkFile ? "talks " + row.TalkFile : $"{row.Table.Name} {row.Id}";

    static IEnumerable<string> Prerequisites(Node? node) =>
        node is null ? [] : conditionFields.SelectMany(node.List).Select(need => need.Scalar).Where(id => id is not (null or "0")).Select(id => (id!.Length == 4 ? "boards " : "clues ") + id);

    /// <summary>True for a mailbox or a chat with a password.</summary>
    static bool IsLocked(Row account) => account.Node["type"]?.Scalar is "2" or "3" && account.Node["password"] is not null;

    /// <summary>Adds what rows and windows lead to: all that they name, and the clues in their texts.</summary>
    void FindRowUnlocks()
    {
        var (passwords, founds) = (Rows("clues").Select(clue => clue.Node["passwordID"]).ToHashSet(), Rows("clues").Select(clue => clue.Node["found"]).ToHashSet());
        var leads = links.Where(link => link.Table != "clues").Select(link => (link.Node, To: $"{link.Table} {link.Id}"))
            .Concat(clueSources.Where(gift => !passwords.Contains(gift.Node)).Select(gift => (gift.Node, To: "clues " + gift.Clue))).ToLookup(link => link.Node, link => link.To);
        var marked = Rows("clues").Where(clue => clue.Node["found"]?.Scalar is ['^', ..]).ToLookup(clue => clue.Node["found"]!.Scalar!, FullId);
        var (read, shown) = (new HashSet<Node>(), new HashSet<string>());

        foreach (var row in Table.All.SelectMany(table => rows[table]).Concat(talks))
            if (read.Add(row.Node)) Follow(row.Node, [FullId(row)], ChapterOf(row.Node));
        foreach (var (node, name, content) in windowFiles.Where(window => window.Content is not Board))      // the evidence on a board was found before
            if (read.Add(node) && (content switch { Machine => "targets", Data.Route => "tracking", _ => "windows" }) is var kind)
                Follow(node, [$"{kind} {name}", .. Prerequisites(Find(kind, name)?.Node)], ChapterOf(node));
        foreach (var clue in Rows("clues").Where(clue => clue.Node["found"] is { Scalar: var place } && !shown.Contains(place!))) unlocks.Add(new([], FullId(clue)));      // on a site

        void Follow(Node node, string[] needs, string chapter)
        {
            if (founds.Contains(node)) return;
            needs = [.. needs, .. Prerequisites(node)];
            if (node.Scalar is ['^', ..] text) shown.Add(text);
            foreach (var to in leads[node].Concat(marked[node.Scalar ?? ""]).Concat(node.Scalar is ['t', 'a', 'l', 'k', ' ', .. var call] ? ["talks " + call] : []))
                if (to != needs[0] && !(to.Split(' ') is ["accounts", var id] && Find("accounts", id) is { } account && IsLocked(account))) unlocks.Add(new(needs, to, chapter));
            foreach (var part in node.Children) Follow(part, needs, chapter);
        }
    }

    /// <summary>Adds what the player reaches by search words, passwords, boards and rules.</summary>
    void FindOtherUnlocks()
    {
        foreach (var facts in Rows("clues").Where(clue => clue.Node["percent"] is not null).GroupBy(clue => clue.Node["passwordID"]?.Scalar))
            unlocks.Add(new([.. facts.Where(fact => facts.Except([fact]).Sum(other => other.Node.Number("percent", 0)) < 100).Select(FullId)], "clues " + facts.Key));
        foreach (var (_, board) in All<Board>())
        {
            unlocks.Add(new([.. board.Clues.Select(clue => "clues " + clue.Clue)], "boards " + board.Id));
            unlocks.AddRange([new([], "calls " + board.Before), new(["boards " + board.Id], "calls " + board.After), new(["boards " + board.Id], "calls " + board.AfterUncalled)]);
        }
        foreach (var page in Rows("pages").Where(page => page.Node["pic"] is null))
        {
            if (page.Node["Jump"]?.Scalar is { } site && windowFiles.Exists(window => window.Name == site)) unlocks.Add(new([FullId(page)], "windows " + site));
            if (Texts[page.Get("method")] is { } word) Say(page, said => said.En.Contains(word.En, StringComparison.OrdinalIgnoreCase));
        }
        foreach (var account in Rows("accounts").Where(IsLocked))
            Say(account, said => said.En == account.Node["password"]!.Scalar);
        foreach (var rule in Rules.Book.Rules.Values.SelectMany(rules => rules))
            foreach (var then in rule.Then.Where(then => then.Brings))
                foreach (var id in then.Value.Split(';'))
                    unlocks.Add(new(Rules.Prerequisites(rule), $"{(then.Table == "" ? "talks" : then.Table)} {id}"));
        foreach (var row in Rules.NamedRows) unlocks.Add(new([], row));

        void Say(Row row, Func<LocalizedText, bool> fits)
        {
            foreach (var clue in Rows("clues"))
                if (Texts[clue.Get("message")] is { } said && fits(said)) unlocks.Add(new([FullId(clue), .. Prerequisites(row.Node)], FullId(row), ChapterOf(row.Node)));
        }
    }
}
