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

    /// <summary>A rule is written as "clue 10231", or "code 1500045 after clue 10231 before clue 10232".</summary>
    static readonly Regex RulePattern = new(
        @"^(?<when>\w+( \w+)?)( after (?<after>\w+ \d+))?( before (?<before>\w+ \d+))?$");

    /// <summary>Row names as content writes them: "last word" for LastWord.</summary>
    static readonly Dictionary<string, RowName> namesByWords = Enum.GetValues<RowName>().ToDictionary(SplitWords);

    readonly Dictionary<string, Rule[]> rulesByChapter = [];
    readonly List<(Node Node, string Chapter, Rule Rule)> readRules = [];
    readonly List<(Node Node, Fact Fact)> usedFacts = [];
    readonly HashSet<string> sentLetters = [];                     // letters that a rule or a call sends to the player
    readonly List<(string Contest, Node Where)> startedContests = [];
    readonly Dictionary<RowName, string[]> idsByName = [];
    Node? namesNode;        // place for errors about missing names: where the last ones were read

    /// <summary>Rows to which the game's code refers by a name, such as `clues 10060`.</summary>
    public List<string> NamedRows { get; } = [];

    /// <summary>Returns the rows that the player must have before a rule runs.</summary>
    public static IEnumerable<string> Prerequisites(Rule rule)
    {
        var table = TableOf(rule.When);
        if (table != "") yield return $"{table} {rule.Id}";
        if (rule.After is { } after) yield return $"{Fact.TableOf(after.Kind)} {after.Id}";
    }

    public RuleBook Book => new(rulesByChapter, idsByName);

    public string[] FindIds(RowName name) => idsByName.GetValueOrDefault(name, []);

    public bool HasRule(string chapter, StoryEvent when, Consequence what) =>
        rulesByChapter.GetValueOrDefault(chapter, []).Any(rule => rule.When == when && rule.Then.Contains(what));

    // Reading

    /// <summary>Reads the rules of a chapter, and the names that it gives to rows.</summary>
    public void Read(Node node, string chapter)
    {
        if (node["names"] is { } names) ReadNames(names);
        foreach (var (key, then) in node.Entries.Where(entry => entry.Key != "names"))
            readRules.Add((then, chapter, ReadRule(key, then)));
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
            var ids = ReadNamedRows(tables);
            if (!idsByName.TryAdd(name, ids))
                story.ReportError(tables, $"\"{words}\" is already the name of {string.Join(", ", idsByName[name])}");
        }
    }

    /// <summary>Records the rows that have a name, and returns their ids.</summary>
    string[] ReadNamedRows(Node tables)
    {
        var ids = new List<string>();
        foreach (var (table, rows) in tables.Entries)
            foreach (var row in rows.Items)
            {
                var id = row.Scalar ?? "";
                story.AddLink(row, table, id);
                NamedRows.Add($"{table} {id}");
                ids.Add(id);
            }
        return [.. ids];
    }

    Rule ReadRule(string key, Node then)
    {
        var parts = RulePattern.Match(key);
        if (!parts.Success)
            story.ReportError(then, $"\"{key}\" is no rule; one reads \"code 1500045 before clue 10231\"");
        var (when, id) = ReadKind<StoryEvent>(then, parts.Groups["when"].Value, TableOf);
        CheckEvent(then, when, id);
        var consequences = then.Items.Select(ReadConsequence).ToArray();
        var hasSilence = consequences.Any(consequence => consequence.Kind == ConsequenceKind.Silence);
        if (hasSilence && when != StoryEvent.Dialled)
            story.ReportError(then, "only whoever is rung can keep silence: dialled 3700012: silence ^key");
        var after = ParseFact(then, parts.Groups["after"].Value);
        var before = ParseFact(then, parts.Groups["before"].Value);
        return new(when, id, consequences, after, before);
    }

    /// <summary>Checks what stands behind an event, unless it is a row, which <see cref="ReadKind"/> has checked.</summary>
    void CheckEvent(Node node, StoryEvent when, string id)
    {
        if (when == StoryEvent.Won)
        {
            CheckContest(node, id);
            return;
        }
        var takesNoId = TableOf(when) == "";
        if (takesNoId && id != "")
            story.ReportError(node,
                $"nothing stands behind \"{EnumText.Format(when)}\", so this never happens: leave out \"{id}\"");
    }

    /// <summary>Splits words such as "clue 10231", and reports an unknown kind. The row is checked later.</summary>
    (T Kind, string Id) ReadKind<T>(Node node, string words, Func<T, string> tableOf) where T : struct, Enum
    {
        if (EnumText.Parse<T>(words) is not { } parsed)
        {
            story.ReportError(node, $"nothing is called \"{words.Split(' ')[0]}\"; there is {EnumText.ListNames<T>()}");
            return default;
        }
        var (kind, id) = parsed;
        var table = tableOf(kind);
        if (table != "") story.AddMention(node, table, id);
        return (kind, id);
    }

    /// <summary>Reads the fact in an entry, such as `after: rung 3700012`; null if the entry is left out.</summary>
    public Fact? ReadFact(Node node, string name) => node[name] is { } fact ? ReadFact(fact) : null;

    /// <summary>Reads a fact, which can be tested later, such as "rung 3700012".</summary>
    public Fact ReadFact(Node node) => ParseFact(node, node.Scalar ?? "")!;

    Fact? ParseFact(Node node, string words)
    {
        if (words == "") return null;
        var (kind, id) = ReadKind<FactKind>(node, words, Fact.TableOf);
        var fact = new Fact(kind, id);
        usedFacts.Add((node, fact));
        return fact;
    }

    /// <summary>Reads a consequence. One that works only during a call is an error.</summary>
    public Consequence ReadConsequence(Node node)
    {
        var consequence = ReadCallConsequence(node);
        if (consequence.NeedsCall) story.ReportError(node, $"only a call can \"{consequence}\": write it there");
        return consequence;
    }

    /// <summary>Reads a consequence of a call or of a line in it, and checks the rows and names in it.</summary>
    public Consequence ReadCallConsequence(Node node)
    {
        Consequence consequence = node.Scalar ?? "";        // a string converts to the consequence that it names
        CheckValue(node, consequence);
        var ids = consequence.Value.Split(';');
        if (consequence.Table != "") RecordRows(node, consequence, ids);
        switch (consequence.Kind)
        {
            case ConsequenceKind.Mail: sentLetters.UnionWith(ids); break;
            case ConsequenceKind.Contest: startedContests.Add((consequence.Value, node)); break;
            case ConsequenceKind.Clues: Array.ForEach(ids, id => story.AddClueSource(node, id)); break;
        }
        return consequence;
    }

    void RecordRows(Node node, Consequence consequence, string[] ids)
    {
        foreach (var id in ids)
            if (consequence.MakesReachable) story.AddLink(node, consequence.Table, id);
            else story.AddMention(node, consequence.Table, id);
    }

    /// <summary>Checks what stands behind the first word of a consequence, unless it is the id of a row.</summary>
    void CheckValue(Node node, Consequence consequence)
    {
        var (kind, value) = (consequence.Kind, consequence.Value);
        switch (kind)
        {
            case ConsequenceKind.Window or ConsequenceKind.Film:
                story.CheckName(node, "window", value, typeof(WindowName));
                break;
            case ConsequenceKind.Achievement:
                story.CheckName(node, "achievement", value, typeof(AchievementName));
                break;
            case ConsequenceKind.Silence:
                story.Texts.RequireKey(node, value);
                break;
            case ConsequenceKind.Contest:
                CheckContest(node, value);
                break;
            default:
                var mistake = FindMistake(kind, value);
                if (mistake != "") story.ReportError(node, mistake);
                break;
        }
    }

    /// <summary>Returns what is wrong with the words behind a consequence; "" if they are right.</summary>
    string FindMistake(ConsequenceKind kind, string value) => kind switch
    {
        ConsequenceKind.Unknown =>
            $"nobody knows how to \"{value.Split(' ')[0]}\"; what can follow is {EnumText.ListNames<ConsequenceKind>()}",
        ConsequenceKind.Clock when !DateTime.TryParse(value, CultureInfo.InvariantCulture, out _) =>
            "the clock is set like this: clock 2021-11-19 18:00",
        ConsequenceKind.Talk when !story.HasFile("talks", value) => $"there is no talks/{value}.yaml",
        ConsequenceKind.Tell when !IsCue(value) =>
            $"nobody listens for \"{value}\"; there is {EnumText.ListNames<Cue>()}, and a number for some",
        ConsequenceKind.Music when !story.HasMusic(value) => $"there is no sound/Music/{value}.ogg",
        ConsequenceKind.Tool when !Table.Tools.Contains(value) => $"there is no tool {value}: {string.Join(", ", Table.Tools)}",
        ConsequenceKind.Comment or ConsequenceKind.Failed when value is not ("chat" or "phone" or "invade") =>
            "one fails at chat, phone or invade",
        ConsequenceKind.Desktop or ConsequenceKind.Started or ConsequenceKind.Later or ConsequenceKind.LastWord
            or ConsequenceKind.HandIn or ConsequenceKind.Result or ConsequenceKind.Played or ConsequenceKind.Task
            or ConsequenceKind.Log when value != "" =>
            $"nothing stands behind \"{EnumText.Format(kind)}\": leave out \"{value}\"",
        _ => "",
    };

    /// <summary>Returns true for a cue that the game's code knows, such as "pulse" or "dark 40".</summary>
    static bool IsCue(string words)
    {
        if (EnumText.Parse<Cue>(words) is not { } cue) return false;
        return cue.Value == "" || int.TryParse(cue.Value, out _);
    }

    void CheckContest(Node node, string name)
    {
        var contests = Enum.GetNames<ContestKind>();
        if (!contests.Contains(name)) story.ReportError(node, $"there is no contest {name}: {string.Join(", ", contests)}");
    }

    /// <summary>Returns "last word" for LastWord.</summary>
    static string SplitWords(RowName name) => Regex.Replace($"{name}", "(?<!^)[A-Z]", " $0").ToLowerInvariant();

    // Checks, when everything has been read

    /// <summary>Reports missing names, rules that never run, and letters that are never opened.</summary>
    public void Check()
    {
        CheckNames();
        foreach (var (node, chapter, rule) in readRules.Where(read => !story.IsUnfinished(read.Node)))
        {
            var reason = WhyImpossible(rule, chapter);
            if (reason != "") story.ReportError(node, $"this never happens: {reason}");
        }
        var openedLetters = usedFacts.Where(used => used.Fact.Kind == FactKind.Opened && !story.IsUnfinished(used.Node));
        foreach (var (node, letter) in openedLetters)
            if (!IsSentToPlayer(letter.Id))
                story.ReportError(node,
                    $"letter {letter.Id} never comes to the player's own mailbox, so it is never opened there");
    }

    void CheckNames()
    {
        if (namesNode is null || story.IsUnfinished(namesNode)) return;
        foreach (var (words, name) in namesByWords)
            if (!idsByName.ContainsKey(name))
                story.ReportError(namesNode, $"no row is called {words}, and the game needs it");
    }

    /// <summary>Returns the reason why a rule never runs in this chapter; "" if it can.</summary>
    string WhyImpossible(Rule rule, string chapter)
    {
        if (story.Find(TableOf(rule.When), rule.Id) is not { } row) return WhyImpossible(rule.When, rule.Id, chapter);
        var isElsewhere = row.Chapter != RuleBook.Everywhere && !IsIn(chapter, row.Chapter);
        // A clue of an earlier chapter can also be found or replaced in a later one.
        var canComeLater = rule.When is StoryEvent.Clue or StoryEvent.Instead;
        if (isElsewhere && !canComeLater) return $"{rule.Id} belongs to chapter {row.Chapter}";
        return WhyImpossible(rule.When, row);
    }

    /// <summary>Returns the reason why an event never happens to a row; "" if it can.</summary>
    string WhyImpossible(StoryEvent when, Row row)
    {
        if (when == StoryEvent.Code && !Story.HasLock(row)) return $"letter {row.Id} has no lock: open: 1";
        if (when == StoryEvent.Reset && row.Node["findpassword"] is null)
            return $"nobody can give {row.Id} a new password: findpassword";
        if (when == StoryEvent.Cut && !IsCutOffAfter(row.Node["reply"]?.Scalar, visited: []))
            return $"no talk with {row.Id} ends with EndType: 4";
        return "";
    }

    /// <summary>Returns the reason why an event of the whole case never happens in this chapter; "" if it can.</summary>
    string WhyImpossible(StoryEvent when, string contest, string chapter)
    {
        if (when == StoryEvent.Won && !CanBegin(contest, chapter)) return $"nothing in this chapter begins {contest}";
        var reportChapters = story.All<Backstage>().Select(backstage => backstage.Content.Bank);
        if (when == StoryEvent.AllRead && !reportChapters.Any(IsHere)) return "the reports lie in another chapter";
        var listenerChapters = FindIds(RowName.Listener).Select(clue => story.Find("clues", clue)?.Chapter);
        if (when == StoryEvent.Lamp && !listenerChapters.Any(IsHere)) return "nothing listens in the lamp in this chapter";
        return "";

        bool IsHere(string? other) => IsIn(chapter, other);
    }

    /// <summary>Returns true if content of the other chapter is found in this one, which can stand for all chapters.</summary>
    static bool IsIn(string chapter, string? other) => chapter == RuleBook.Everywhere || other == chapter;

    /// <summary>Returns true if another caller cuts in after this line, or after one that can follow it.</summary>
    /// <param name="visited">Lines that were checked already, because a talk can lead back to an earlier line.</param>
    bool IsCutOffAfter(string? line, HashSet<string> visited)
    {
        if (line is null || !visited.Add(line)) return false;
        if (story.Find("phonelines", line)?.Node is not { } said) return false;
        var isCutOff = said["EndType"]?.Scalar == "4";
        return isCutOff || said.List("replyBtn").Any(next => IsCutOffAfter(next.Scalar, visited));
    }

    /// <summary>Returns true if the contest is begun in this chapter, or has an entrance on the desktop there.</summary>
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
            ContestKind.Digging or ContestKind.Duel or ContestKind.Hunt => IsStarted(contest, chapter),
        };
    }

    bool IsStarted(string contest, string chapter) =>
        startedContests.Any(started => started.Contest == contest && story.ChapterOf(started.Where) == chapter);

    /// <summary>Returns true if anything sends this letter to the player's own mailbox.</summary>
    bool IsSentToPlayer(string letter)
    {
        if (sentLetters.Contains(letter) || FindIds(RowName.LastLetter).Contains(letter)) return true;
        if (IsNamedIn("clues", "newemail") || IsNamedIn("calls", "emailid") || IsNamedIn("chapter", "taskmail")) return true;
        var huntStages = story.All<HuntPlan>().SelectMany(hunt => hunt.Content.Stages);
        return huntStages.Any(stage => stage.Letter == letter);

        bool IsNamedIn(string table, string field) =>
            story.Rows(table).SelectMany(row => row.Node.List(field)).Any(sent => sent.Scalar == letter);
    }
}
