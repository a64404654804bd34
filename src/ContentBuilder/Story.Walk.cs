using Data;

namespace ContentBuilder;

// Can a case be finished? What a player can have grows, from what is there at first, until nothing more can be reached.
partial class Story
{
    /// <summary>Whoever has all of the first comes to the second, from that chapter on. Things are called by their table: `clues 10001`, `boards 4001`.</summary>
    sealed record Way(string[] Needs, string To, string Chapter = "");

    /// <summary>A map with one of these leads nowhere until those clues are owned, or that board is solved.</summary>
    static readonly string[] conditions = ["condition", "camcondition", "itemids"];

    readonly List<Way> ways = [];

    /// <summary>Each case is finished with what lies in it and in those before. What no way leads to is there at first, or the game's code brings it.</summary>
    void CheckWays()
    {
        FindRowWays();
        FindOtherWays();
        var closed = ways.Select(way => way.To).ToHashSet();
        var open = new List<Way>();
        foreach (var chapter in Rows("chapter").Where(chapter => !IsUnwritten(chapter.Node)).Select(chapter => chapter.Id).Order())
        {
            open = [.. ways.Where(way => string.CompareOrdinal(way.Chapter, chapter) <= 0)];
            while (open.Where(way => closed.Contains(way.To) && !way.Needs.Any(closed.Contains)).Select(way => way.To).ToArray() is { Length: > 0 } reached)
                closed.ExceptWith(reached);
            var missed = Rows("clues").Concat(Rows("accounts")).Where(row => row.Chapter == chapter).Select(Key)
                .Concat(Rows("goals").Where(goal => goal.Chapter == chapter).Select(goal => "boards " + goal.Node["renwu"]?.Word)).Where(closed.Contains);
            foreach (var behind in missed.GroupBy(thing => string.Join(", ", Circle(thing).Order())).ToArray())
                Report(Circle(behind.First()), behind);
            closed.ExceptWith(missed.ToArray());      // said once
        }

        void Report(List<string> circle, IEnumerable<string> missed)
        {
            var place = circle.Select(thing => thing.Split(' ')).Select(thing => Find(thing[0], thing[1])?.Node).OfType<Node>().MaxBy(node => Conditions(node).Count()) ?? Rows("chapter")[0].Node;
            // Of a long talk its last line is enough.
            var needs = circle.Skip(1).Append(circle[0]).Where((thing, i) => i == 0 || i == circle.Count - 1 || thing.Split(' ')[0] != circle[i].Split(' ')[0]);
            Problems.Error(place, (circle.Count == 1 ? $"nothing in this case or before it leads to {circle[0]}, except what needs it first" : $"nobody gets past this: {circle[0]} needs {string.Join(", which needs ", needs)}. One of them must be found without the others")
                + $". Never reached: {string.Join(", ", missed)}");
        }

        // Whatever is closed needs something that is closed, and so on, until it comes round.
        List<string> Circle(string thing)
        {
            var needed = new List<string>();
            while (!needed.Contains(thing))
            {
                needed.Add(thing);
                if (open.Find(way => way.To == thing) is not { } way) break;
                thing = way.Needs.First(closed.Contains);
            }
            return needed[needed.IndexOf(thing)..];
        }
    }

    /// <summary>Whoever has all of these comes to that, and needs nothing else.</summary>
    public bool Leads(IEnumerable<string> have, string to) => ways.Exists(way => way.To == to && way.Needs.All(have.Contains));

    /// <summary>The chapter in which something stands; "" when it is there from the beginning.</summary>
    public string ChapterOf(Node node) => Rows("chapter").Select(chapter => chapter.Id).FirstOrDefault(node.Place.Contains) ?? ((node["bank"] ?? calls.Find(call => node.Place.StartsWith($"talks/{call.Name}.yaml"))?.Node["bank"])?.Word is { } bank ? Voices.ChapterOf(bank) : "");

    static string Key(Row row) => row.Id == row.Name ? "talks " + row.Name : $"{row.Table.File} {row.Id}";

    static IEnumerable<string> Conditions(Node? node) =>
        node is null ? [] : conditions.SelectMany(node.List).Select(need => need.Word).Where(id => id is not (null or "0")).Select(id => (id!.Length == 4 ? "boards " : "clues ") + id);

    /// <summary>A mailbox or a chat opens only to whoever has its password.</summary>
    static bool IsLocked(Row account) => account.Node["type"]?.Word is "2" or "3" && account.Node["password"] is not null;

    /// <summary>A row or a window leads to all that it names, and to the clues in its texts.</summary>
    void FindRowWays()
    {
        var (passwords, founds) = (Rows("clues").Select(clue => clue.Node["passwordID"]).ToHashSet(), Rows("clues").Select(clue => clue.Node["found"]).ToHashSet());
        var leads = references.Where(link => link.Table != "clues").Select(link => (link.Node, To: $"{link.Table} {link.Id}"))
            .Concat(gifts.Where(gift => !passwords.Contains(gift.Node)).Select(gift => (gift.Node, To: "clues " + gift.Clue))).ToLookup(link => link.Node, link => link.To);
        var marked = Rows("clues").Where(clue => clue.Node["found"]?.Word is ['^', ..]).ToLookup(clue => clue.Node["found"]!.Word!, Key);
        var (read, shown) = (new HashSet<Node>(), new HashSet<string>());

        foreach (var row in Table.All.SelectMany(table => rows[table]).Concat(calls))
            if (read.Add(row.Node)) Follow(row.Node, [Key(row)], ChapterOf(row.Node));
        foreach (var (node, name, content) in windows.Where(window => window.Content is not Board))      // a board's evidence was found before
            if (read.Add(node) && (content switch { Machine => "targets", Data.Route => "tracking", _ => "windows" }) is var kind)
                Follow(node, [$"{kind} {name}", .. Conditions(Find(kind, name)?.Node)], ChapterOf(node));
        foreach (var clue in Rows("clues").Where(clue => clue.Node["found"] is { Word: var place } && !shown.Contains(place!))) ways.Add(new([], Key(clue)));      // on a site

        void Follow(Node node, string[] needs, string chapter)
        {
            if (founds.Contains(node)) return;
            needs = [.. needs, .. Conditions(node)];
            if (node.Word is ['^', ..] text) shown.Add(text);
            foreach (var to in leads[node].Concat(marked[node.Word ?? ""]).Concat(node.Word is ['t', 'a', 'l', 'k', ' ', .. var call] ? ["talks " + call] : []))
                if (to != needs[0] && !(to.Split(' ') is ["accounts", var id] && Find("accounts", id) is { } account && IsLocked(account))) ways.Add(new(needs, to, chapter));
            foreach (var part in node.Parts) Follow(part, needs, chapter);
        }
    }

    /// <summary>Words that are searched for or typed, passwords, boards and rules.</summary>
    void FindOtherWays()
    {
        foreach (var facts in Rows("clues").Where(clue => clue.Node["percent"] is not null).GroupBy(clue => clue.Node["passwordID"]?.Word))
            ways.Add(new([.. facts.Where(fact => facts.Except([fact]).Sum(other => other.Node.Number("percent", 0)) < 100).Select(Key)], "clues " + facts.Key));
        foreach (var (_, board) in Of<Board>())
        {
            ways.Add(new([.. board.Clues.Select(clue => "clues " + clue.Clue)], "boards " + board.Id));
            ways.AddRange([new([], "calls " + board.Before), new(["boards " + board.Id], "calls " + board.After), new(["boards " + board.Id], "calls " + board.AfterUncalled)]);
        }
        foreach (var page in Rows("pages").Where(page => page.Node["pic"] is null))
        {
            if (page.Node["Jump"]?.Word is { } site && windows.Exists(window => window.Name == site)) ways.Add(new([Key(page)], "windows " + site));
            if (Texts[page.Get("method")] is { } word) Say(page, said => said.En.Contains(word.En, StringComparison.OrdinalIgnoreCase));
        }
        foreach (var account in Rows("accounts").Where(IsLocked))
            Say(account, said => said.En == account.Node["password"]!.Word);
        foreach (var rule in Rules.Book.Rules.Values.SelectMany(rules => rules))
            foreach (var then in rule.Then.Where(then => then.Brings))
                foreach (var id in then.Value.Split(';'))
                    ways.Add(new(Rules.Needs(rule), $"{(then.Table == "" ? "talks" : then.Table)} {id}"));
        foreach (var row in Rules.Called) ways.Add(new([], row));

        void Say(Row row, Func<Wording, bool> fits)
        {
            foreach (var clue in Rows("clues"))
                if (Texts[clue.Get("message")] is { } said && fits(said)) ways.Add(new([Key(clue), .. Conditions(row.Node)], Key(row), ChapterOf(row.Node)));
        }
    }
}
