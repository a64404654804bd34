using Data;

namespace ContentBuilder;

/// <summary>Reads the live show of a chapter: content/shows/110005.yaml.</summary>
public sealed class Shows(Story story, string chapter)
{
    public Show Read(Node node)
    {
        var comments = (node["comments"]?.Entries ?? []).ToDictionary(mood => mood.Key, mood => Comments(mood.Key, mood.Value));
        var scenes = (node["scenes"]?.Entries ?? []).ToDictionary(scene => scene.Key, scene => Scene(scene.Key, scene.Value));
        foreach (var (scene, lines) in minLines)
            if (!scenes.TryGetValue(scene, out var found) || found.Lines.Length < lines)
                story.ReportError(node["scenes"] ?? node, $"the scene `{scene}` has at least {lines} lines");
        // The last wish isn't picked at random: the show ends with it.
        var idsBeforeLast = node.List("wishes").SkipLast(1).Select(wish => wish.Number("ID", -1));
        var missingIds = randomWishes.Except(idsBeforeLast).ToArray();
        if (missingIds.Length > 0)
            story.ReportError(node["wishes"] ?? node, $"some `wishes` are missing: {string.Join(", ", missingIds)}, and behind all of them the last one");
        var chat = node["chat"] ?? node;        // if it is missing, Chat finds none of its texts here, and reports them
        return new([.. node.List("wishes").Select(Wish)], scenes, comments, Chat(chat));

        // They are picked at random, so one with more `times` comes more often.
        ViewerComment[] Comments(string mood, Node list) =>
            [.. list.Items.SelectMany((comment, i) => Enumerable.Repeat(new ViewerComment(Text(comment, $"{mood}{i}"), comment.Flag("burst")), comment.Number("times", 1, 1, 100)))];

        ShowScene Scene(string name, Node scene)
        {
            var isSpoken = scene["voice"] is not null;
            return new([.. scene.List("lines").Select((line, i) => Line(line, Text(line, $"{name}{i}"), isSpoken ? scene.Number("voice", 0) + i : -1))]);
        }

        ShowLine Line(Node line, string text, int clip) =>
            new(text, IsByHost(line), Mood(line, comments.Keys), story.Voices.PickNumber(Bank, clip, text));
    }

    /// <summary>Scenes that the show plays, and how many lines each needs at least.</summary>
    static readonly Dictionary<string, int> minLines = new() { ["call"] = 3, ["question"] = 1, ["answer"] = 5, ["lost"] = 1 };

    /// <summary>Ids of the wishes from which the show picks some at random.</summary>
    static readonly int[] randomWishes = [0, 1, 2, 4, 5, 8];

    /// <summary>Voice bank of the lines on stage.</summary>
    public const string Bank = "sean&van";

    /// <summary>Voice bank in which the host reads out the wishes.</summary>
    public const string WishBank = "seanreadquestion";

    Wish Wish(Node node, int place)
    {
        var key = $"wish{node.Number("ID", 0)}";
        var answers = node.List("answers").Select(answer => answer.Scalar ?? "").ToArray();
        foreach (var answer in node.List("answers")) story.AddLink(answer, "clues", answer.Scalar ?? "");
        var firstClip = 3 * place;      // a clip for each of its three answers
        var fan = node["fan"] ?? node;      // if it is missing, Fan finds none of its texts here, and reports them
        if (answers.Length == 0)
            story.ReportError(node, "which clues answer this? The right one comes first: answers: [10531, 10532]");
        return new(node.Number("ID", 0), story.Id(node, "person", "persons"), story.Id(node, "clue", "clues"), answers,
            RequiredText(node, "why", key), RequiredText(node, "question", key), RequiredText(node, "reading", key), firstClip, Lines(node, "talk", key),
            Fan(fan, key));
    }

    FanTalk Fan(Node node, string key)
    {
        var seconds = node.Number("seconds", 300, Machines.MinSeconds);
        return new(seconds, [.. node.List("first").Select((line, i) => Text(line, $"{key}_first{i}"))], RequiredText(node, "last", key),
            [.. node.List("urges").Select((line, i) => new FanUrge(line.Number("left", 0, 1, seconds), Text(line, $"{key}_urge{i}")))], RequiredText(node, "right", key), RequiredText(node, "wrong", key));
    }

    ShowChat Chat(Node node) => new(
        Lines(node, "hello", "chat"), Lines(node, "rules", "chat"), [.. node.List("right").Select((line, i) => Text(line, $"chat_right{i}"))], RequiredText(node, "wrong", "chat"),
        RequiredText(node, "near", "chat"), [.. node.List("elsewhere").Select((line, i) => Text(line, $"chat_elsewhere{i}"))], Lines(node, "third", "chat"), Lines(node, "over", "chat"));

    /// <summary>Reads lines of a chat. The player says those with `mine: 1`; the phrase of a `clue` is marked.</summary>
    ChatLine[] Lines(Node node, string name, string key) => [.. node.List(name).Select((line, i) =>
    {
        var text = Text(line, $"{key}_{name}{i}");
        if (line["clue"] is not { Scalar: { } clue } given) return new ChatLine(text, line.Flag("mine"), "");
        story.AddLink(given, "clues", clue);
        story.AddClueSource(given, clue);
        var phrase = story.PhraseOf(clue);
        if (phrase != "") story.RequirePhrase(line, text, phrase);
        return new ChatLine(text, false, clue);
    })];

    /// <summary>True if the host says the line, false if the caller does.</summary>
    bool IsByHost(Node line)
    {
        if (line["by"] is not { } speaker) return false;
        if (speaker.Scalar == "host") return true;
        story.ReportError(speaker, "only the host is named: by: host; whoever is on the line says all else");
        return false;
    }

    /// <summary>The name of the `comments` that the audience writes during a line, or "".</summary>
    string Mood(Node line, ICollection<string> moods)
    {
        if (line["comments"] is not { Scalar: { } mood }) return "";
        return moods.Contains(mood) ? mood : story.ReportAndReplace(line, $"there are no comments called {mood}");
    }

    string RequiredText(Node node, string name, string key) =>
        node[name] is { } said ? Text(said, $"{key}_{name}") : story.ReportAndReplace(node, $"{name} is missing");
    string Text(Node node, string key) => story.Texts.Add(node, $"^show_{chapter}_{key}");
}
