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
        return new([.. node.Items.Select((hint, i) => Hint(hint, $"guide_{chapter}_{i}"))]);
    }

    Hint Hint(Node node, string key)
    {
        var hasText = node["say"] is { Scalar: null or ['^', ..] };     // { en: ..., cn: ... } or ^key, but no plain word
        if (!hasText) story.ReportError(node, "where does one look? say: { en: ..., cn: ... }");
        var until = node.List("until").Select(found => MentionedId(found)).ToArray();
        if (until is []) story.ReportError(node, "what is found there? until: [<clues>]");
        return new(story.Text(node, "say", key), until, [.. node.List("after").Select(ReadFact)], ReadPlace(node["at"]));
    }

    /// <summary>The id of a row in one of the <see cref="hintTables"/>.</summary>
    string MentionedId(Node node)
    {
        var id = node.Scalar ?? "";
        // An unknown id counts as a clue, so that a later check reports it.
        var table = hintTables.FirstOrDefault(table => story.Find(table, id) is not null) ?? hintTables[0];
        story.AddMention(node, table, id);
        return id;
    }

    /// <summary>Reads a fact; a number alone is a clue.</summary>
    Fact ReadFact(Node node)
    {
        if (!uint.TryParse(node.Scalar, out _)) return story.Rules.ReadFact(node);
        story.AddMention(node, "clues", node.Scalar!);
        return new(FactKind.Clue, node.Scalar!);
    }

    /// <summary>Reads the place to which a hint leads back, such as "mail 1500010"; "" if there is none.</summary>
    string ReadPlace(Node? node)
    {
        if (node is null) return "";
        if (EnumText.Parse<Place>(node.Scalar ?? "") is not { } parsed)
            return story.ReportAndReplace(node, $"a hint leads back to a place: {EnumText.ListNames<Place>()}, and its number");
        var (place, id) = parsed;
        var table = EnumText.Format(place) + "s";       // pages, mails or boards
        if (place != Place.Tool) story.AddMention(node, table, id);
        else if (!Table.Tools.Contains(id)) story.ReportError(node, $"there is no tool {id}: {string.Join(", ", Table.Tools)}");
        return node.Scalar!;
    }

    /// <summary>Checks that there is a hint for each clue of a chapter, and for what has to be done before.</summary>
    public static void Check(Story story, Row chapter)
    {
        var (_, node, guide) = story.AllNamed<Guide>().FirstOrDefault(guide => guide.Name == chapter.Id);
        if (guide is null)
        {
            story.Problems.Warning(chapter.Node, $"whoever asks what is missing is told nothing: it needs guides/{chapter.Id}.yaml");
            return;
        }
        var cluesAfterBoards = story.All<Board>().SelectMany(board => story.CluesFromCall(board.Content.After));
        // Ids that are the `until` of a hint, so that the player is told how to get there, and clues that need no hint, because the call after a board gives them
        var told = guide.Hints.SelectMany(hint => hint.Gives).Concat(cluesAfterBoards).ToHashSet();
        foreach (var clue in story.Rows("clues").Where(clue => clue.Chapter == chapter.Id && !story.IsUncounted(clue) && !told.Contains(clue.Id)))
            story.Problems.Error(node, $"nobody is told where clue {clue.Id} is: some hint has it as its `until`");
        foreach (var hint in guide.Hints)
        {
            CheckLetter(hint);
            CheckConditions(hint);
        }

        // If a hint leads to a letter, the player has it by then, or another hint tells how to get the same clue.
        void CheckLetter(Hint hint)
        {
            if (EnumText.Parse<Place>(hint.At) is not (Place.Mail, var letter)) return;
            if (HasCome(letter, hint) || HasAlternative(hint)) return;
            story.Problems.Error(node, $"\"{story.Texts[hint.Text]?.En}\" leads to letter {letter}, and nobody has it then: `after` is what brings it, or another hint says how it comes");
        }

        // Other hints tell how to get to what this one requires. A board needs no hint: the desktop shows its question.
        void CheckConditions(Hint hint)
        {
            foreach (var fact in hint.After.Where(fact => fact.Kind != FactKind.Solved && !told.Contains(fact.Id)))
                story.Problems.Error(node, $"\"{story.Texts[hint.Text]?.En}\" comes after \"{EnumText.Format(fact.Kind, fact.Id)}\", and nobody is told how to come to that: some hint has {fact.Id} as its `until`");
        }

        bool HasAlternative(Hint hint) =>
            guide.Hints.Any(other => other.At != hint.At && other.Gives.Intersect(hint.Gives).Any());

        // True if the player has the letter when the hint is given: it is in a mailbox, or comes with the task or with what the hint requires.
        bool HasCome(string letter, Hint hint)
        {
            if (chapter.Node.List("taskmail").Any(task => task.Scalar == letter) || hint.After.Contains(new(FactKind.Opened, letter)))
                return true;
            var mailboxes = story.Rows("accounts").Where(Story.IsMailbox);
            if (mailboxes.Any(mailbox => mailbox.Node.List("discussid").Any(mail => mail.Scalar == letter))) return true;
            var required = hint.After.Select(fact => $"{Fact.TableOf(fact.Kind)} {fact.Id}");
            return story.CanReach(required, "mails " + letter);
        }
    }
}
