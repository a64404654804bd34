using Data;

namespace ContentBuilder;

/// <summary>Reads the live show of a chapter: content/shows/110005.yaml.</summary>
public sealed class Shows(Story story, string chapter)
{
    /// <summary>Voice bank of the lines on stage.</summary>
    public const string Bank = "sean&van";

    /// <summary>Voice bank in which the host reads out the wishes.</summary>
    public const string WishBank = "seanreadquestion";

    /// <summary>Scenes that the show plays, and how many lines each needs at least.</summary>
    static readonly Dictionary<string, int> minLines = new() { ["call"] = 3, ["question"] = 1, ["answer"] = 5, ["lost"] = 1 };

    /// <summary>Ids of the wishes from which the show picks some at random.</summary>
    static readonly int[] randomWishes = [0, 1, 2, 4, 5, 8];

    public Show Read(Node node)
    {
        var comments = new Dictionary<string, ViewerComment[]>();
        foreach (var (mood, list) in node["comments"]?.Entries ?? []) comments[mood] = ReadComments(list, mood);
        var scenes = new Dictionary<string, ShowScene>();
        foreach (var (name, scene) in node["scenes"]?.Entries ?? []) scenes[name] = ReadScene(scene, name, moods: comments.Keys);
        CheckScenes(node, scenes);
        CheckWishes(node);
        var wishes = node.List("wishes").Select(ReadWish).ToArray();
        var chat = node["chat"] ?? node;        // if it is missing, ReadChat finds none of its texts here, and reports them
        return new(wishes, scenes, comments, ReadChat(chat));
    }

    void CheckScenes(Node node, Dictionary<string, ShowScene> scenes)
    {
        foreach (var (name, count) in minLines)
        {
            var lines = scenes.GetValueOrDefault(name)?.Lines ?? [];
            if (lines.Length < count)
                story.ReportError(node["scenes"] ?? node, $"the scene `{name}` has at least {count} lines");
        }
    }

    void CheckWishes(Node node)
    {
        // The last wish isn't picked at random: the show ends with it.
        var idsBeforeLast = node.List("wishes").SkipLast(1).Select(wish => wish.Number("ID", -1));
        var missingIds = randomWishes.Except(idsBeforeLast).ToArray();
        if (missingIds.Length > 0)
            story.ReportError(node["wishes"] ?? node,
                $"some `wishes` are missing: {string.Join(", ", missingIds)}, and behind all of them the last one");
    }

    /// <summary>Reads comments of the audience. They are picked at random, so one with more `times` comes more often.</summary>
    ViewerComment[] ReadComments(Node list, string mood)
    {
        var comments = new List<ViewerComment>();
        foreach (var (i, node) in list.Items.Index())
        {
            var comment = new ViewerComment(AddText(node, $"{mood}{i}"), IsBurst: node.Flag("burst"));
            comments.AddRange(Enumerable.Repeat(comment, node.Number("times", 1, 1, 100)));
        }
        return [.. comments];
    }

    // Scenes

    ShowScene ReadScene(Node scene, string name, ICollection<string> moods)
    {
        return new([.. scene.List("lines").Select((line, i) => ReadLine(line, $"{name}{i}", ClipAt(i), moods))]);

        int ClipAt(int index) => scene["voice"] is null ? -1 : scene.Number("voice", 0) + index;
    }

    ShowLine ReadLine(Node node, string key, int clip, ICollection<string> moods)
    {
        var text = AddText(node, key);
        return new(text, IsByHost(node), ReadMood(node, moods), story.Voices.PickNumber(Bank, clip, text));
    }

    /// <summary>Returns true if the host says the line, false if the caller does.</summary>
    bool IsByHost(Node line)
    {
        if (line["by"] is not { } speaker) return false;
        if (speaker.Scalar == "host") return true;
        story.ReportError(speaker, "only the host is named: by: host; whoever is on the line says all else");
        return false;
    }

    /// <summary>Returns the name of the `comments` that the audience writes during a line, or "".</summary>
    string ReadMood(Node line, ICollection<string> moods)
    {
        var mood = line.Word("comments");
        if (mood == "" || moods.Contains(mood)) return mood;
        return story.ReportAndReplace(line, $"there are no comments called {mood}");
    }

    // Wishes

    Wish ReadWish(Node node, int place)
    {
        var id = node.Number("ID", 0);
        var key = $"wish{id}";
        var answers = story.IdList(node, "answers", "clues");
        if (answers is [])
            story.ReportError(node, "which clues answer this? The right one comes first: answers: [10531, 10532]");
        var person = story.Id(node, "person", "persons");
        var clue = story.Id(node, "clue", "clues");
        var reason = ReadText(node, "why", key);
        var question = ReadText(node, "question", key);
        var reading = ReadText(node, "reading", key);
        var firstClip = 3 * place;      // a clip for each of its three answers
        var talk = ReadChatLines(node, "talk", key);
        var fan = node["fan"] ?? node;      // if it is missing, ReadFan finds none of its texts here, and reports them
        return new(id, person, clue, answers, reason, question, reading, firstClip, talk, ReadFan(fan, key));
    }

    FanTalk ReadFan(Node node, string key)
    {
        var seconds = node.Number("seconds", 300, Machines.MinSeconds);
        var first = ReadTexts(node, "first", key);
        var last = ReadText(node, "last", key);
        var urges = node.List("urges").Select((urge, i) => ReadUrge(urge, $"{key}_urge{i}", seconds)).ToArray();
        return new(seconds, first, last, urges, ReadText(node, "right", key), ReadText(node, "wrong", key));
    }

    FanUrge ReadUrge(Node node, string key, int seconds) => new(node.Number("left", 0, 1, seconds), AddText(node, key));

    // Chats

    ShowChat ReadChat(Node node)
    {
        const string key = "chat";
        return new(
            Hello: ReadChatLines(node, "hello", key),
            Rules: ReadChatLines(node, "rules", key),
            Right: ReadTexts(node, "right", key),
            Wrong: ReadText(node, "wrong", key),
            Near: ReadText(node, "near", key),
            Elsewhere: ReadTexts(node, "elsewhere", key),
            Third: ReadChatLines(node, "third", key),
            Over: ReadChatLines(node, "over", key));
    }

    ChatLine[] ReadChatLines(Node node, string name, string key) =>
        [.. node.List(name).Select((line, i) => ReadChatLine(line, $"{key}_{name}{i}"))];

    /// <summary>Reads a line of a chat. The player says those with `mine: 1`; the phrase of a `clue` is marked.</summary>
    ChatLine ReadChatLine(Node node, string key)
    {
        var text = AddText(node, key);
        var clue = story.Id(node, "clue", "clues");
        if (clue == "") return new(text, IsMine: node.Flag("mine"), clue);
        story.AddClueSource(node["clue"]!, clue);
        var phrase = story.PhraseOf(clue);
        if (phrase != "") story.RequirePhrase(node, text, phrase);
        return new(text, IsMine: false, clue);
    }

    // Texts

    /// <summary>Returns the key of a required text.</summary>
    string ReadText(Node node, string name, string key)
    {
        if (node[name] is not { } text) return story.ReportAndReplace(node, $"{name} is missing");
        return AddText(text, $"{key}_{name}");
    }

    string[] ReadTexts(Node node, string name, string key) => story.TextList(node, name, $"show_{chapter}_{key}");

    string AddText(Node node, string key) => story.Texts.Add(node, $"^show_{chapter}_{key}");
}
