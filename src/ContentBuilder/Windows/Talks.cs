using System.Globalization;
using Data;

namespace ContentBuilder;

/// <summary>
/// Reads a call: its lines with faces and voices, and how it runs. A call with a file in talks/ has its lines there, with
/// replies, answers and effects. The plain lines of all other calls are in the table.
/// </summary>
public sealed class Talks(Row call)
{
    /// <summary>The longest time before the first line (`first`), or for a line without a voice (`pace`).</summary>
    const int MaxSeconds = 60;

    /// <summary>Settings of a call for which its table has no fields.</summary>
    public static readonly string[] Settings =
        ["bank", "speaker", "caller", "room", "first", "pace", "press", "still", "until", "begin", "end", "after"];

    /// <summary>Fills three parallel lists in the row of a call: texts, faces and voice clips.</summary>
    public static readonly Field Lines = new("content", SetLines);

    readonly Story story = call.Story;
    readonly Node node = call.Node;
    readonly string chapter = call.HasOwnFile ? call.Story.VoiceChapter(call.Node) : call.Chapter;
    readonly Node[] lines = call.HasOwnFile ? [.. call.Node.List("content")] : [];
    int answerCount;        // of the answers that were read so far

    static void SetLines(Row call, Node? content)
    {
        var lines = content?.Items.ToArray() ?? [];
        if (!call.HasOwnFile) CheckPlainLines(call.Story, lines);
        var texts = lines.Select((line, i) => call.Story.Texts.Add(line, call.TextKey("line") + i)).ToArray();
        var faces = lines.Select(line => ReadFace(call.Story, line));
        call.Set("content", string.Join(';', texts));
        call.Set("look", "#" + string.Join(';', faces));
        CheckEnd(call);
        SetClips(call, texts);
    }

    /// <summary>Checks that the lines of a call in the table have nothing but a text and a face.</summary>
    static void CheckPlainLines(Story story, Node[] lines)
    {
        string[] plainEntries = ["en", "cn", "tc", "text", "look"];
        foreach (var (name, entry) in lines.SelectMany(line => line.Entries))
            if (!plainEntries.Contains(name))
                story.ReportError(entry, $"a call whose lines have a {name} needs a file of its own in talks/");
    }

    /// <summary>Checks that a call has what its end needs: the letter that it hands over, and a summary for the log.</summary>
    static void CheckEnd(Row call)
    {
        var (story, node) = (call.Story, call.Node);
        string?[] defaultEnd = call.HasOwnFile ? [] : ["log"];
        var end = node["end"]?.Items.Select(action => action.Scalar).ToArray() ?? defaultEnd;
        var isLogged = end.Contains("log");
        if (end.Contains("task") && node["emailid"] is null)
            story.ReportError(node, "`task` hands over a letter: which one? emailid: 1500002");
        if (isLogged && node["summary"] is null)
            story.ReportError(node, "`log` notes the call's `summary`, and it has none");
        if (!call.HasOwnFile) return;

        if (!isLogged && node["summary"] is { } summary)
            story.ReportError(summary, "only a call that is logged has a `summary`: end: [played, log]");
        if (node["itemid"] is { } clues)
        {
            var ids = string.Join(';', clues.Items.Select(clue => clue.Scalar));
            story.ReportError(clues, $"a call with its own window gives its clues at the end: end: [clues {ids}]");
        }
    }

    static void SetClips(Row call, string[] texts)
    {
        var firstClip = call.Node.Number("voice", -1);
        if (firstClip < 0) return;
        var bank = call.HasOwnFile ? call.Node.Word("bank") : Voices.BankName(call.Chapter);
        var clips = texts.Select((text, i) => call.Story.Voices.PickNumber(bank, firstClip + i, text));
        // The table's format; only the clip has a meaning.
        call.Set("videoid", string.Join(';', clips.Select(clip => $"0:{clip}")));
    }

    /// <summary>Reads how the call runs, and its lines if it has a file of its own.</summary>
    public Talk Read()
    {
        if (!call.HasOwnFile && ReadSeconds("first") < 0)
            story.ReportError(node,
                "only a call with its own window waits for a click; this one would never begin: first: 0 or more");
        var texts = call.Get("content").Split(';');
        return new(chapter, [.. lines.Select((line, i) => ReadLine(line, texts[i], ClipAt(i)))])
        {
            Id = node.Word("ID"),
            Summary = call.Get("summary"),
            Mail = node.Word("emailid"),
            Speaker = node.Word("speaker"),
            Caller = node["caller"] is { } caller ? story.Texts.Add(caller, call.TextKey("caller")) : "",
            Room = node.Word("room"),
            FirstLineDelay = node["first"] is null ? null : ReadSeconds("first"),
            SilentLineSeconds = ReadSeconds("pace"),
            AdvancesOnPress = node.Flag("press"),
            HoldsFace = node.Flag("still"),
            Until = story.Rules.ReadFact(node, "until"),
            Begin = ReadConsequences("begin"),
            End = ReadConsequences("end"),
            After = ReadConsequences("after"),
        };
    }

    /// <summary>Returns the number of a clip, counted from the first one of the call; -1 if the call has no voice.</summary>
    int ClipAt(int index) => node["voice"] is null ? -1 : node.Number("voice", -1) + index;

    TalkLine ReadLine(Node line, string text, int defaultClip)
    {
        var face = ReadFace(story, line);
        var clip = story.Voices.PickNumber(Voices.BankName(chapter), preferred: line.Number("voice", defaultClip), text);
        var replies = line.List("replies").Select((reply, i) => ReadReply(reply, text, i)).ToArray();
        var effect = ReadEffect(line);
        var speaker = line.Word("speaker");
        var after = story.Rules.ReadFact(line, "after");
        var before = story.Rules.ReadFact(line, "before");
        return new(text, face, clip, replies, effect, speaker, after, before, UsesConsole(line), line.Word("shows"));
    }

    TalkReply ReadReply(Node reply, string lineText, int index)
    {
        var text = story.Texts.Add(reply, $"{lineText}_reply{index}");
        var answerKey = $"{lineText}_answer{index}";
        var answer = reply.List("answer").Select((line, i) => ReadAnswer(line, i == 0 ? answerKey : $"{answerKey}_{i}"));
        return new(text, [.. answer], ReadEffect(reply));
    }

    /// <summary>Reads a line that answers the player. Its clip follows those of the lines and of earlier answers.</summary>
    TalkLine ReadAnswer(Node answer, string key)
    {
        var text = story.Texts.Add(answer, key);
        var clip = ClipAt(lines.Length + answerCount);
        answerCount++;
        return ReadLine(answer, text, clip);
    }

    /// <summary>Reads a number of seconds. `first: -1` means that the first line waits for a click.</summary>
    float ReadSeconds(string setting)
    {
        if (node[setting] is not { } given) return 0;
        var isNumber = float.TryParse(given.Scalar, CultureInfo.InvariantCulture, out var number);
        var waitsForClick = setting == "first" && number == -1;
        if (isNumber && (number is >= 0 and <= MaxSeconds || waitsForClick)) return number;
        story.ReportError(given, $"{setting} is a number of seconds, {MaxSeconds} at most");
        return 0;
    }

    /// <summary>Returns true if the player chooses the reply in Van's console.</summary>
    bool UsesConsole(Node line)
    {
        var usesConsole = line.Flag("console");
        if (usesConsole && line.List("replies").Count() != 2)
            story.ReportError(line, "the console asks for one of two `replies`");
        return usesConsole;
    }

    Consequence[]? ReadConsequences(string setting) =>
        node[setting]?.Items.Select(story.Rules.ReadCallConsequence).ToArray();

    Consequence? ReadEffect(Node said) => said["effect"] is { } effect ? story.Rules.ReadCallConsequence(effect) : null;

    /// <summary>Returns the number of the face in `look`; 1, which speaks, if it is left out.</summary>
    static int ReadFace(Story story, Node line)
    {
        var isNumber = int.TryParse(line["look"]?.Scalar ?? "1", out var face);
        if (!isNumber || face is < 0 or > 7) story.ReportError(line, "look is a face from 0 to 7; 1 speaks");
        return face;
    }
}
