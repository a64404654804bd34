using Data;

namespace ContentBuilder;

/// <summary>Reads the hints of a case: content/guides/110001.yaml and so on.</summary>
public sealed class Guides(Story story)
{
    /// <summary>Tables whose rows a hint can lead to.</summary>
    static readonly string[] hintTables = ["clues", "goals", "calls", "mails", "phonebook"];

    public Guide Read(Node node, string chapter)
    {
        if (story.Find("chapter", chapter) is null) story.ReportError(node, $"there is no chapter {chapter}");
        return new([.. node.Items.Select((hint, i) => ReadHint(hint, $"guide_{chapter}_{i}"))]);
    }

    Hint ReadHint(Node node, string key)
    {
        var text = node["say"];
        if (text is null || text.IsPlainWord) story.ReportError(node, "where does one look? say: { en: ..., cn: ... }");
        var until = node.List("until").Select(ReadMentionedId).ToArray();
        if (until is []) story.ReportError(node, "what is found there? until: [<clues>]");
        var after = node.List("after").Select(ReadFact).ToArray();
        return new(story.Text(node, "say", key), until, after, ReadPlace(node["at"]));
    }

    /// <summary>Returns the id of a row in one of the <see cref="hintTables"/>.</summary>
    string ReadMentionedId(Node node)
    {
        var id = node.Scalar ?? "";
        var table = Array.Find(hintTables, table => story.Find(table, id) is not null);
        // An unknown id counts as a clue, so that a later check reports it.
        story.AddMention(node, table ?? "clues", id);
        return id;
    }

    /// <summary>Reads a fact; a number alone is a clue.</summary>
    Fact ReadFact(Node node)
    {
        var isClue = uint.TryParse(node.Scalar, out _);
        if (!isClue) return story.Rules.ReadFact(node);
        story.AddMention(node, "clues", node.Scalar!);
        return new(FactKind.Clue, node.Scalar!);
    }

    /// <summary>Reads the place to which a hint leads back, such as "mail 1500010"; "" if there is none.</summary>
    string ReadPlace(Node? node)
    {
        if (node is null) return "";
        var parsed = EnumText.Parse<Place>(node.Scalar ?? "");
        if (parsed is null)
            return story.ReportAndReplace(node, $"a hint leads back to a place: {EnumText.ListNames<Place>()}, and its number");
        var (place, id) = parsed.Value;
        if (place == Place.Tool) CheckTool(node, id);
        else story.AddMention(node, table: EnumText.Format(place) + "s", id);       // pages, mails or boards
        return node.Scalar!;
    }

    void CheckTool(Node node, string tool)
    {
        if (!Table.Tools.Contains(tool))
            story.ReportError(node, $"there is no tool {tool}: {string.Join(", ", Table.Tools)}");
    }

    /// <summary>Checks that there is a hint for each clue of a chapter, and for what has to be done before.</summary>
    public void Check(Row chapter)
    {
        var (_, node, guide) = story.AllNamed<Guide>().FirstOrDefault(guide => guide.Name == chapter.Id);
        if (guide is null)
        {
            story.Problems.Warning(chapter.Node,
                $"whoever asks what is missing is told nothing: it needs guides/{chapter.Id}.yaml");
            return;
        }
        var explainedIds = FindExplainedIds(guide);
        var countedClues = story.Rows("clues").Where(clue => clue.Chapter == chapter.Id && !story.IsUncounted(clue));
        foreach (var clue in countedClues.Where(clue => !explainedIds.Contains(clue.Id)))
            story.ReportError(node, $"nobody is told where clue {clue.Id} is: some hint has it as its `until`");
        foreach (var hint in guide.Hints)
        {
            CheckLetter(node, chapter, guide, hint);
            CheckConditions(node, hint, explainedIds);
            CheckVisibility(node, guide, hint);
        }
    }

    /// <summary>Returns the ids that hints lead to, and the clues that the calls after boards give without a hint.</summary>
    HashSet<string> FindExplainedIds(Guide guide)
    {
        var idsInHints = guide.Hints.SelectMany(hint => hint.Gives);
        var cluesAfterBoards = story.All<Board>().SelectMany(board => story.CluesFromCall(board.Content.After));
        return [.. idsInHints, .. cluesAfterBoards];
    }

    /// <summary>Checks that the player has the letter to which a hint leads, or that another hint gives the same clue.</summary>
    void CheckLetter(Node node, Row chapter, Guide guide, Hint hint)
    {
        if (EnumText.Parse<Place>(hint.At) is not (Place.Mail, var letter)) return;
        var hasAlternative = guide.Hints.Any(other => other.At != hint.At && other.Gives.Intersect(hint.Gives).Any());
        if (!hasAlternative && !HasCome(letter, chapter, hint))
            story.ReportError(node, $"\"{story.Texts[hint.Text]?.En}\" leads to letter {letter}, and nobody has it then: "
                + "`after` is what brings it, or another hint says how it comes");
    }

    /// <summary>Returns true if the player has a letter from the task, a mailbox, or what the hint requires.</summary>
    bool HasCome(string letter, Row chapter, Hint hint)
    {
        var isOpened = hint.After.Contains(new(FactKind.Opened, letter));
        if (isOpened || IsListed(chapter, "taskmail")) return true;
        var mailboxes = story.Rows("accounts").Where(Story.IsMailbox);
        if (mailboxes.Any(mailbox => IsListed(mailbox, "discussid"))) return true;
        var requiredIds = hint.After.Select(fact => $"{Fact.TableOf(fact.Kind)} {fact.Id}");
        return story.CanReach(requiredIds, "mails " + letter);

        bool IsListed(Row row, string entry) => row.Node.List(entry).Any(listed => listed.Scalar == letter);
    }

    /// <summary>Checks that a hint can appear: of several for the same clue, the first possible one is shown.</summary>
    void CheckVisibility(Node node, Guide guide, Hint hint)
    {
        var earlierHints = guide.Hints.TakeWhile(other => !ReferenceEquals(other, hint)).ToArray();
        var isHidden = hint.Gives.All(id => earlierHints.Any(other => other.Gives.Contains(id) && HidesAlways(other, hint)));
        if (isHidden)
            story.ReportError(node, $"\"{story.Texts[hint.Text]?.En}\" never appears: an earlier hint for the same "
                + "can be followed whenever this one can, so this one belongs before it");
    }

    /// <summary>True if the player can follow the earlier hint whenever the later one could be shown.</summary>
    static bool HidesAlways(Hint earlier, Hint later)
    {
        // A hint that leads to a letter is passed over until the letter has arrived.
        var isPlaceReachable = earlier.At == later.At || EnumText.Parse<Place>(earlier.At) is not (Place.Mail, _);
        return isPlaceReachable && earlier.After.All(later.After.Contains);
    }

    /// <summary>Checks that other hints tell how to get to what this one requires.</summary>
    void CheckConditions(Node node, Hint hint, HashSet<string> explainedIds)
    {
        foreach (var fact in hint.After)
        {
            // A board needs no hint: the desktop shows its question.
            var isExplained = fact.Kind == FactKind.Solved || explainedIds.Contains(fact.Id);
            if (isExplained) continue;
            var condition = EnumText.Format(fact.Kind, fact.Id);
            story.ReportError(node, $"\"{story.Texts[hint.Text]?.En}\" comes after \"{condition}\", "
                + $"and nobody is told how to come to that: some hint has {fact.Id} as its `until`");
        }
    }
}
