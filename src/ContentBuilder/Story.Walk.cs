using Data;

namespace ContentBuilder;

// Checks whether each case can be finished.
partial class Story
{
    /// <summary>Fields that close an entry until the player has these clues, or has solved that board.</summary>
    static readonly string[] conditionFields = ["condition", "camcondition", "itemids"];

    readonly List<Unlock> unlocks = [];

    /// <summary>Checks that the player can reach all of a case with what is in it and in earlier ones.</summary>
    void CheckReachability()
    {
        FindRowUnlocks();
        FindPasswordUnlocks();
        FindBoardUnlocks();
        FindTypedUnlocks();
        FindRuleUnlocks();
        var walk = new Walk(unlocks);
        foreach (var chapter in FinishedRows("chapter").Select(chapter => chapter.Id).Order())
        {
            walk.PlayChapter(chapter);
            var missed = FindRequiredIds(chapter).Where(walk.IsClosed).ToArray();
            foreach (var sameCycle in missed.GroupBy(id => string.Join(", ", walk.FindCycle(id).Order())))
                ReportCycle(walk.FindCycle(sameCycle.First()), sameCycle);
            walk.Open(missed);
        }
    }

    /// <summary>Returns what the player has to reach in a chapter: its clues, accounts and boards.</summary>
    IEnumerable<string> FindRequiredIds(string chapter)
    {
        var cluesAndAccounts = Rows("clues").Concat(Rows("accounts")).Where(row => row.Chapter == chapter);
        var questions = Rows("goals").Where(goal => goal.Chapter == chapter);
        return cluesAndAccounts.Select(FullId).Concat(questions.Select(goal => "boards " + goal.Node["renwu"]?.Scalar));
    }

    /// <summary>Reports rows that need each other, at the row with the most conditions, which is the easiest to change.</summary>
    void ReportCycle(List<string> cycle, IEnumerable<string> missed)
    {
        var nodes = cycle.Select(id => id.Split(' ')).Select(id => Find(id[0], id[1])?.Node).OfType<Node>();
        var place = nodes.MaxBy(node => Prerequisites(node).Count()) ?? Rows("chapter")[0].Node;
        Problems.Error(place, $"{DescribeCycle(cycle)}. Never reached: {string.Join(", ", missed)}");
    }

    /// <summary>Says which rows need each other, such as "clues 10231 needs mails 1500045, which needs clues 10231".</summary>
    static string DescribeCycle(List<string> cycle)
    {
        if (cycle.Count == 1) return $"nothing in this case or before it leads to {cycle[0]}, except what needs it first";
        // Each id needs the next one, and the last needs the first.
        var needs = cycle.Skip(1).Append(cycle[0]).ToArray();
        var shownNeeds = needs.Where((_, i) => i == 0 || i == needs.Length - 1 || !ContinuesTable(i));
        return $"nobody gets past this: {cycle[0]} needs {string.Join(", which needs ", shownNeeds)}. "
            + "One of them must be found without the others";

        // True for the further lines of a long conversation, which the message leaves out.
        bool ContinuesTable(int i) => needs[i].Split(' ')[0] == needs[i - 1].Split(' ')[0];
    }

    /// <summary>Returns true if a player who has only these rows, such as `clues 10001`, can reach the target.</summary>
    public bool CanReach(IEnumerable<string> owned, string target) =>
        unlocks.Exists(unlock => unlock.Target == target && unlock.Needs.All(owned.Contains));

    /// <summary>Returns the chapter to which content belongs; "" if it is there from the beginning.</summary>
    public string ChapterOf(Node node)
    {
        var chapterInPath = Rows("chapter").FirstOrDefault(chapter => node.Location.Contains(chapter.Id));
        if (chapterInPath is not null) return chapterInPath.Id;
        var call = talks.Find(call => node.Location.StartsWith($"talks/{call.TalkFile}.yaml"));
        var bank = node["bank"] ?? call?.Node["bank"];
        return bank?.Scalar is { } name ? Voices.ChapterOf(name) : "";
    }

    /// <summary>Returns table and id of a row, such as `clues 10001`, or `talks` and the file of a call without one.</summary>
    static string FullId(Row row)
    {
        var hasNoNumber = row.Id == row.TalkFile;
        return hasNoNumber ? "talks " + row.TalkFile : $"{row.Table.Name} {row.Id}";
    }

    /// <summary>Returns the clues and boards that the condition fields of a row name.</summary>
    static IEnumerable<string> Prerequisites(Node? node)
    {
        if (node is null) yield break;
        foreach (var id in conditionFields.SelectMany(node.List).Select(need => need.Scalar))
        {
            if (id is null or "0") continue;
            var isBoard = id.Length == 4;    // such as 4001; clues have five digits
            yield return isBoard ? "boards " + id : "clues " + id;
        }
    }

    /// <summary>Returns true for a mailbox or a chat with a password.</summary>
    static bool IsLocked(Row account) => (IsMailbox(account) || IsChat(account)) && account.Node["password"] is not null;

    internal static bool IsMailbox(Row account) => account.Node["type"]?.Scalar == "2";

    static bool IsChat(Row account) => account.Node["type"]?.Scalar == "3";

    /// <summary>Adds what rows and windows lead to: all that they name, and the clues in their texts.</summary>
    void FindRowUnlocks()
    {
        var sources = FindSources().DistinctBy(source => source.Node).ToArray();
        var contentLinks = new ContentLinks(this);
        foreach (var source in sources)
            unlocks.AddRange(contentLinks.FindUnlocks(source.Node, source.Id, source.Needs, ChapterOf(source.Node)));

        // Other clues are in a text on a site, or in a picture or window that the game's code opens.
        var shownTexts = sources.SelectMany(source => contentLinks.FindTexts(source.Node)).ToHashSet();
        foreach (var clue in Rows("clues"))
            if (clue.Node["found"] is { } place && !shownTexts.Contains(place.Scalar!))
                unlocks.Add(new([], FullId(clue)));
    }

    /// <summary>Returns all rows and windows, and what the player needs to open each.</summary>
    IEnumerable<(Node Node, string Id, string[] Needs)> FindSources()
    {
        foreach (var row in Table.All.SelectMany(table => rows[table]).Concat(talks))
            yield return (row.Node, FullId(row), [FullId(row)]);
        // The evidence on a board was found before.
        foreach (var (node, name, content) in windowFiles.Where(window => window.Content is not Board))
        {
            var table = content switch { Machine => "targets", Data.Route => "tracking", _ => "windows" };
            var id = $"{table} {name}";
            yield return (node, id, [id, .. Prerequisites(Find(table, name)?.Node)]);
        }
    }

    /// <summary>Follows the entries of rows and windows to the rows that they name, and to the clues in their texts.</summary>
    sealed class ContentLinks(Story story)
    {
        readonly ILookup<Node, string> targets = story.FindTargets();
        // A clue doesn't lead to the place where it is found.
        readonly HashSet<Node?> placesOfClues = [.. story.Rows("clues").Select(clue => clue.Node["found"])];
        readonly ILookup<string?, string> cluesByPlace =
            story.Rows("clues").ToLookup(clue => clue.Node["found"]?.Scalar, FullId);

        /// <summary>Returns what a node and all below it lead to.</summary>
        /// <param name="sourceId">The row or window to which the node belongs.</param>
        /// <param name="needs">What the player needs to see the node.</param>
        public IEnumerable<Unlock> FindUnlocks(Node node, string sourceId, string[] needs, string chapter)
        {
            if (placesOfClues.Contains(node)) yield break;
            string[] allNeeds = [.. needs, .. Prerequisites(node)];
            foreach (var target in FindTargets(node))
                if (target != sourceId && !IsLockedAccount(target)) yield return new(allNeeds, target, chapter);
            foreach (var unlock in node.Children.SelectMany(child => FindUnlocks(child, sourceId, allNeeds, chapter)))
                yield return unlock;
        }

        IEnumerable<string> FindTargets(Node node)
        {
            foreach (var target in targets[node]) yield return target;
            if (node.IsTextKey)
                foreach (var clue in cluesByPlace[node.Scalar]) yield return clue;
            // A consequence such as "talk videoDialog110001".
            if (node.Scalar?.Split(' ') is ["talk", var call]) yield return "talks " + call;
        }

        bool IsLockedAccount(string target)
        {
            if (target.Split(' ') is not ["accounts", var id]) return false;
            return story.Find("accounts", id) is { } account && IsLocked(account);
        }

        /// <summary>Returns the keys of all texts in a node and below it.</summary>
        public IEnumerable<string> FindTexts(Node node)
        {
            if (placesOfClues.Contains(node)) return [];
            var textsBelow = node.Children.SelectMany(FindTexts);
            return node.IsTextKey ? textsBelow.Append(node.Scalar!) : textsBelow;
        }
    }

    /// <summary>Returns the rows and clues to which single nodes lead, written as table and id.</summary>
    ILookup<Node, string> FindTargets()
    {
        // One clue doesn't lead to the password: see FindPasswordUnlocks.
        var passwordNodes = Rows("clues").Select(clue => clue.Node["passwordID"]).ToHashSet();
        var rowLinks = links.Where(link => link.Table != "clues");
        var clueLinks = clueSources.Where(source => !passwordNodes.Contains(source.Node));
        var allLinks = rowLinks.Concat(clueLinks.Select(source => new Reference(source.Node, "clues", source.Clue)));
        return allLinks.ToLookup(link => link.Node, link => $"{link.Table} {link.Id}");
    }

    /// <summary>Adds the passwords that the cracker finds from several clues about a person.</summary>
    void FindPasswordUnlocks()
    {
        var facts = Rows("clues").Where(clue => clue.Node["percent"] is not null);
        foreach (var sameForPassword in facts.GroupBy(clue => clue.Node["passwordID"]?.Scalar))
        {
            var total = sameForPassword.Sum(Percent);
            var neededFacts = sameForPassword.Where(clue => total - Percent(clue) < 100);
            unlocks.Add(new([.. neededFacts.Select(FullId)], "clues " + sameForPassword.Key));
        }

        static int Percent(Row clue) => clue.Node.Number("percent", 0);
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

    /// <summary>Adds the pages and accounts that the player opens by typing a clue's phrase.</summary>
    void FindTypedUnlocks()
    {
        foreach (var page in Rows("pages").Where(page => !IsOnlyInImageSearch(page)))
        {
            if (page.Node["Jump"]?.Scalar is { } site && windowFiles.Exists(window => window.Name == site))
                unlocks.Add(new([FullId(page)], "windows " + site));
            if (SearchWord(page) is { } word)
                AddTypedUnlocks(page, phrase => phrase.En.Contains(word.En, StringComparison.OrdinalIgnoreCase));
        }
        foreach (var account in Rows("accounts").Where(IsLocked))
            AddTypedUnlocks(account, phrase => phrase.En == account.Node["password"]!.Scalar);
    }

    /// <summary>Adds that each clue with a fitting phrase leads to the row.</summary>
    void AddTypedUnlocks(Row row, Func<LocalizedText, bool> fits)
    {
        foreach (var clue in Rows("clues"))
            if (Texts[clue.Get("message")] is { } phrase && fits(phrase))
                unlocks.Add(new([FullId(clue), .. Prerequisites(row.Node)], FullId(row), ChapterOf(row.Node)));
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
