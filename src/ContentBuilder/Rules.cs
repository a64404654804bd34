using System.Globalization;
using System.Text.RegularExpressions;
using Data;

namespace ContentBuilder;

/// <summary>Reads the rules of a chapter, which say what follows from what: chapters/110001/rules.yaml and so on.</summary>
public sealed class Rules(Story story)
{
    /// <summary>The table of the row that an event names; "" if it concerns the whole case.</summary>
    static string TableOf(StoryEvent what) => what switch
    {
        // Instead: on social pages, another clue takes the place of this one.
        StoryEvent.Clue or StoryEvent.Instead => "clues",
        StoryEvent.Page => "pages",
        StoryEvent.Visit or StoryEvent.Login or StoryEvent.Reset => "accounts",
        StoryEvent.Opened or StoryEvent.Code => "mails",
        StoryEvent.Dialled or StoryEvent.Rung or StoryEvent.Cut => "phonebook",
        StoryEvent.Won or StoryEvent.Ready or StoryEvent.HandIn or StoryEvent.AllRead or StoryEvent.Lamp => "",
    };

    static readonly Regex RulePattern = new(@"^(?<when>\w+( \w+)?)( after (?<after>\w+ \d+))?( before (?<before>\w+ \d+))?$");

    /// <summary>Row names as content writes them: "last word" for LastWord.</summary>
    static readonly Dictionary<string, RowName> namesByWords = Enum.GetValues<RowName>().ToDictionary(name => Regex.Replace($"{name}", "(?<!^)[A-Z]", " $0").ToLowerInvariant());

    readonly Dictionary<string, Rule[]> rulesByChapter = [];
    readonly List<(Node Node, string Chapter, Rule Rule)> readRules = [];
    readonly List<(Node Node, Fact Fact)> usedFacts = [];
    readonly HashSet<string> sentLetters = [];                     // letters that a rule or a call sends to the player
    readonly List<(string Contest, Node Where)> startedContests = [];
    readonly Dictionary<RowName, string[]> idsByName = [];
    Node? namesNode;        // place for errors about missing names: where the last ones were read

    /// <summary>Rows to which the game's code refers by a name, such as `clues 10060`.</summary>
    public List<string> NamedRows { get; } = [];

    /// <summary>Rows that the player must have before a rule runs.</summary>
    public static IEnumerable<string> Prerequisites(Rule rule)
    {
        if (TableOf(rule.When) is { Length: > 0 } table) yield return $"{table} {rule.Id}";
        if (rule.After is { } after) yield return $"{Fact.TableOf(after.Kind)} {after.Id}";
    }

    public RuleBook Book => new(rulesByChapter, idsByName);

    public string[] FindIds(RowName name) => idsByName.GetValueOrDefault(name, []);

    public bool HasRule(string chapter, StoryEvent when, Consequence what) =>
        rulesByChapter.GetValueOrDefault(chapter, []).Any(rule => rule.When == when && rule.Then.Contains(what));

    /// <summary>Reads the rules of a chapter, and the names that it gives to rows.</summary>
    public void Read(Node node, string chapter)
    {
        if (node["names"] is { } names) ReadNames(names);
        foreach (var (key, then) in node.Entries.Where(entry => entry.Key != "names")) readRules.Add((then, chapter, ReadRule(key, then)));
        rulesByChapter[chapter] = [.. readRules.Where(read => read.Chapter == chapter).Select(read => read.Rule)];
    }

    /// <summary>Reads the rows to which the game's code refers by a name: `lesson page: { accounts: 1400080 }`.</summary>
    void ReadNames(Node node)
    {
        namesNode = node;
        foreach (var (words, tables) in node.Entries)
        {
            if (!namesByWords.TryGetValue(words, out var name))
            {
                story.ReportError(tables, $"the game knows no row called {words}: {string.Join(", ", namesByWords.Keys)}");
                continue;
            }
            string[] ids = [.. tables.Entries.SelectMany(table => table.Value.Items.Select(id => AddNamedRow(id, table.Key, id.Scalar ?? "")))];
            if (!idsByName.TryAdd(name, ids))
                story.ReportError(tables, $"\"{words}\" is already the name of {string.Join(", ", idsByName[name])}");
        }
    }

    /// <summary>Reports names that the game needs and no rules define, rules that never run, and letters that are never opened.</summary>
    public void Check()
    {
        if (namesNode is not null && !story.IsUnfinished(namesNode))
            foreach (var (words, name) in namesByWords)
                if (!idsByName.ContainsKey(name))
                    story.ReportError(namesNode, $"no row is called {words}, and the game needs it");
        foreach (var (node, chapter, rule) in readRules.Where(read => !story.IsUnfinished(read.Node)))
            if (WhyImpossible(rule, chapter) is { Length: > 0 } why) story.ReportError(node, $"this never happens: {why}");
        foreach (var (node, fact) in usedFacts.Where(used => !story.IsUnfinished(used.Node)))
            if (fact.Kind == FactKind.Opened && !IsSentToPlayer(fact.Id))
                story.ReportError(node, $"letter {fact.Id} never comes to the player's own mailbox, so it is never opened there");
    }

    /// <summary>The reason why a rule never runs in this chapter; "" if it can.</summary>
    string WhyImpossible(Rule rule, string chapter)
    {
        var row = TableOf(rule.When) is { Length: > 0 } table ? story.Find(table, rule.Id) : null;
        var isElsewhere = row is not null && row.Chapter != RuleBook.Everywhere && !IsIn(row.Chapter);
        // A clue of an earlier chapter can also be found or replaced in a later one.
        var canComeAgain = rule.When is StoryEvent.Clue or StoryEvent.Instead;
        if (isElsewhere && !canComeAgain) return $"{rule.Id} belongs to chapter {row!.Chapter}";
        return rule.When switch
        {
            StoryEvent.Won => CanBegin(rule.Id, chapter) ? "" : $"nothing in this chapter begins {rule.Id}",
            StoryEvent.AllRead => story.All<Backstage>().Any(backstage => IsIn(backstage.Content.Bank)) ? "" : "the reports lie in another chapter",
            StoryEvent.Lamp => FindIds(RowName.Listener).Any(clue => IsIn(story.Find("clues", clue)?.Chapter)) ? "" : "nothing listens in the lamp in this chapter",
            StoryEvent.Code => row is null || Story.HasLock(row) ? "" : $"letter {rule.Id} has no lock: open: 1",
            StoryEvent.Reset => row is null || row.Node["findpassword"] is not null ? "" : $"nobody can give {rule.Id} a new password: findpassword",
            StoryEvent.Cut => row is null || IsCutOffAfter(row.Node["reply"]?.Scalar, visited: []) ? "" : $"no talk with {rule.Id} ends with EndType: 4",
            StoryEvent.Clue or StoryEvent.Instead or StoryEvent.Page or StoryEvent.Visit or StoryEvent.Login or StoryEvent.Opened or StoryEvent.Dialled or StoryEvent.Rung
                or StoryEvent.Ready or StoryEvent.HandIn => "",
        };

        bool IsIn(string? other) => chapter == RuleBook.Everywhere || other == chapter;
    }

    /// <summary>True if another caller cuts in after this line on the telephone, or after one that can follow it.</summary>
    /// <param name="visited">Lines that were checked already, because a talk can lead back to an earlier line.</param>
    bool IsCutOffAfter(string? line, HashSet<string> visited)
    {
        if (line is null) return false;
        if (!visited.Add(line)) return false;
        if (story.Find("phonelines", line)?.Node is not { } said) return false;
        var isCutOff = said["EndType"]?.Scalar == "4";
        return isCutOff || said.List("replyBtn").Any(next => IsCutOffAfter(next.Scalar, visited));
    }

    /// <summary>True if a rule or a call begins the contest in this chapter, or if it has an entrance on the desktop there.</summary>
    bool CanBegin(string contest, string chapter)
    {
        if (chapter == RuleBook.Everywhere) return true;
        if (!Enum.TryParse<ContestKind>(contest, out var kind)) return true;       // an unknown name has its own error
        return kind switch
        {
            // This and the next have an entrance on the desktop.
            ContestKind.Opinion => story.Rows("opinion").Any(card => card.Chapter == chapter),
            // The file of a show is named after its chapter.
            ContestKind.Stream => story.AllNamed<Show>().Any(show => show.Name == chapter),
            ContestKind.Attack => true,         // begun by the chapter's code
            ContestKind.Digging or ContestKind.Duel or ContestKind.Hunt => startedContests.Any(started => started.Contest == contest && story.ChapterOf(started.Where) == chapter),
        };
    }

    /// <summary>True if a rule, the hunt, or a field of a clue, a call or a chapter sends this letter to the player's own mailbox.</summary>
    bool IsSentToPlayer(string letter)
    {
        var isSentByHunt = story.All<HuntPlan>().Any(hunt => hunt.Content.Stages.Any(stage => stage.Letter == letter));
        return isSentByHunt || sentLetters.Contains(letter) || FindIds(RowName.LastLetter).Contains(letter)
            || IsNamedIn("clues", "newemail") || IsNamedIn("calls", "emailid") || IsNamedIn("chapter", "taskmail");

        bool IsNamedIn(string table, string field) =>
            story.Rows(table).Any(row => row.Node.List(field).Any(sent => sent.Scalar == letter));
    }

    Rule ReadRule(string key, Node then)
    {
        var parts = RulePattern.Match(key);
        if (!parts.Success) story.ReportError(then, $"\"{key}\" is no rule; one reads \"code 1500045 before clue 10231\"");
        var (when, id) = ReadKind<StoryEvent>(then, parts.Groups["when"].Value, TableOf);
        CheckEvent(then, when, id);
        Consequence[] follows = [.. then.Items.Select(ReadConsequence)];
        var hasSilence = follows.Any(one => one.Kind == ConsequenceKind.Silence);
        if (hasSilence && when != StoryEvent.Dialled)
            story.ReportError(then, "only whoever is rung can keep silence: dialled 3700012: silence ^key");
        var (after, before) = (ReadFact(then, parts.Groups["after"].Value), ReadFact(then, parts.Groups["before"].Value));
        return new(when, id, follows, after, before);
    }

    /// <summary>Checks what stands behind an event: a contest behind `won`, a row that <see cref="ReadKind"/> has checked, or nothing.</summary>
    void CheckEvent(Node node, StoryEvent when, string id)
    {
        if (when == StoryEvent.Won)
        {
            CheckContest(node, id);
            return;
        }
        var takesNoId = TableOf(when) == "";
        if (takesNoId && id != "")
            story.ReportError(node, $"nothing stands behind \"{EnumText.Format(when)}\", so this never happens: leave out \"{id}\"");
    }

    /// <summary>Splits words such as "clue 10231", and reports an unknown kind. The row must exist, too, which is checked when everything has been read.</summary>
    (T Kind, string Id) ReadKind<T>(Node node, string words, Func<T, string> tableOf) where T : struct, Enum
    {
        if (EnumText.Parse<T>(words) is not { } parsed)
        {
            story.ReportError(node, $"nothing is called \"{words.Split(' ')[0]}\"; there is {EnumText.ListNames<T>()}");
            return default;
        }
        var (kind, id) = parsed;
        if (tableOf(kind) is { Length: > 0 } table) story.AddMention(node, table, id);
        return (kind, id);
    }

    /// <summary>Reads a fact, which can be tested later, such as "rung 3700012".</summary>
    public Fact ReadFact(Node node) => ReadFact(node, node.Scalar ?? "")!;

    Fact? ReadFact(Node node, string words)
    {
        if (words == "") return null;
        var (kind, id) = ReadKind<FactKind>(node, words, Fact.TableOf);
        usedFacts.Add((node, new(kind, id)));
        return new(kind, id);
    }

    /// <summary>Reads a consequence. One that works only during a call is an error.</summary>
    public Consequence ReadConsequence(Node node)
    {
        var follows = ReadCallConsequence(node);
        if (follows.NeedsCall) story.ReportError(node, $"only a call can \"{follows}\": write it there");
        return follows;
    }

    /// <summary>Reads a consequence of a call or of a line in it, and checks the rows and names in it.</summary>
    public Consequence ReadCallConsequence(Node node)
    {
        Consequence follows = node.Scalar ?? "";        // a string converts to the consequence that it names
        CheckValue(node, follows);
        var ids = follows.Value.Split(';');
        if (follows.Table != "")
            foreach (var id in ids)
                if (follows.MakesReachable) story.AddLink(node, follows.Table, id);
                else story.AddMention(node, follows.Table, id);
        if (follows.Kind == ConsequenceKind.Mail) sentLetters.UnionWith(ids);
        if (follows.Kind == ConsequenceKind.Contest) startedContests.Add((follows.Value, node));
        if (follows.Kind == ConsequenceKind.Clues) foreach (var id in ids) story.AddClueSource(node, id);
        return follows;
    }

    /// <summary>Checks what stands behind the first word of a consequence, unless it is the id of a row.</summary>
    void CheckValue(Node node, Consequence follows)
    {
        var value = follows.Value;
        switch (follows.Kind)
        {
            case ConsequenceKind.Unknown: story.ReportError(node, $"nobody knows how to \"{value.Split(' ')[0]}\"; what can follow is {EnumText.ListNames<ConsequenceKind>()}"); break;
            case ConsequenceKind.Clock when !DateTime.TryParse(value, CultureInfo.InvariantCulture, out _): story.ReportError(node, "the clock is set like this: clock 2021-11-19 18:00"); break;
            case ConsequenceKind.Talk when !story.HasFile("talks", value): story.ReportError(node, $"there is no talks/{value}.yaml"); break;
            case ConsequenceKind.Window or ConsequenceKind.Film: story.CheckName(node, "window", value, typeof(WindowName)); break;
            case ConsequenceKind.Silence: story.Texts.RequireKey(node, value); break;
            case ConsequenceKind.Achievement: story.CheckName(node, "achievement", value, typeof(AchievementName)); break;
            case ConsequenceKind.Contest: CheckContest(node, value); break;
            case ConsequenceKind.Tell when !IsCue(value): story.ReportError(node, $"nobody listens for \"{value}\"; there is {EnumText.ListNames<Cue>()}, and a number for some"); break;
            case ConsequenceKind.Music when !story.HasMusic(value): story.ReportError(node, $"there is no sound/Music/{value}.ogg"); break;
            case ConsequenceKind.Tool when !Table.Tools.Contains(value): story.ReportError(node, $"there is no tool {value}: {string.Join(", ", Table.Tools)}"); break;
            case ConsequenceKind.Desktop or ConsequenceKind.Started or ConsequenceKind.Later or ConsequenceKind.LastWord or ConsequenceKind.HandIn or ConsequenceKind.Result or ConsequenceKind.Played or ConsequenceKind.Task or ConsequenceKind.Log when value != "":
                story.ReportError(node, $"nothing stands behind \"{EnumText.Format(follows.Kind)}\": leave out \"{value}\"");
                break;
            case ConsequenceKind.Comment or ConsequenceKind.Failed when value is not ("chat" or "phone" or "invade"): story.ReportError(node, "one fails at chat, phone or invade"); break;
        }

        // Such as "pulse" or "dark 40".
        static bool IsCue(string words) =>
            EnumText.Parse<Cue>(words) is { } parsed && (parsed.Value == "" || int.TryParse(parsed.Value, out _));
    }

    void CheckContest(Node node, string name)
    {
        if (!Enum.GetNames<ContestKind>().Contains(name))
            story.ReportError(node, $"there is no contest {name}: {string.Join(", ", Enum.GetNames<ContestKind>())}");
    }

    /// <summary>Records a row that has a name, and returns its id.</summary>
    string AddNamedRow(Node node, string table, string id)
    {
        story.AddLink(node, table, id);
        NamedRows.Add($"{table} {id}");
        return id;
    }
}
