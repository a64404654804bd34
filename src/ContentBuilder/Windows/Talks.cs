using System.Globalization;
using Data;
using static ContentBuilder.Converters;

namespace ContentBuilder;

/// <summary>Reads calls: their lines with faces and voices, and how they run.</summary>
public static class Talks
{
    /// <summary>Fills three parallel lists in the row of a call: texts, faces and voice clips. Also checks how the call ends.</summary>
    public static readonly Field Lines = new("content", (row, node) =>
    {
        var lines = node?.Items.ToList() ?? [];
        var isInTable = row.TalkFile == "";
        if (isInTable)
            foreach (var (name, entry) in lines.SelectMany(line => line.Entries))
                if (name is not ("en" or "cn" or "tc" or "text" or "look"))
                    row.Story.ReportError(entry, $"a call whose lines have a {name} needs a file of its own in talks/");
        var texts = lines.Select((line, i) => Text(row, line, row.TextKey("line") + i)).ToArray();
        row.Set("content", string.Join(';', texts));
        row.Set("look", "#" + string.Join(';', lines.Select(line => Face(row, line))));
        string?[] defaultEnd = isInTable ? ["log"] : [];
        var end = row.Node["end"]?.Items.Select(action => action.Scalar).ToArray() ?? defaultEnd;
        if (end.Contains("task") && row.Node["emailid"] is null)
            row.Story.ReportError(row.Node, "`task` hands over a letter: which one? emailid: 1500002");
        if (end.Contains("log") && row.Node["summary"] is null)
            row.Story.ReportError(row.Node, "`log` notes the call's `summary`, and it has none");
        if (!isInTable && row.Node["summary"] is { } noted && !end.Contains("log"))
            row.Story.ReportError(noted, "only a call that is logged has a `summary`: end: [played, log]");
        if (!isInTable && row.Node["itemid"] is { } clues)
            row.Story.ReportError(clues, $"a call with its own window gives its clues at the end: end: [clues {string.Join(';', clues.Items.Select(clue => clue.Scalar))}]");
        var firstClip = row.Node.Number("voice", -1);
        if (firstClip < 0) return;
        var bank = isInTable ? Voices.BankName(row.Chapter) : row.Node["bank"]?.Scalar ?? "";
        var clips = lines.Select((_, i) => row.Story.Voices.PickNumber(bank, firstClip + i, texts[i]));
        // The table's format; only the clip has a meaning.
        row.Set("videoid", string.Join(';', clips.Select(clip => $"0:{clip}")));
    });

    /// <summary>The most seconds that a call may set before its first line (<c>first</c>), or for a line without a voice (<c>pace</c>).</summary>
    const int MaxSeconds = 60;

    /// <summary>Settings of a call for which its table has no fields.</summary>
    public static readonly string[] Settings = ["bank", "speaker", "caller", "room", "first", "pace", "press", "still", "until", "begin", "end", "after"];

    /// <summary>Reads how a call runs, and its lines with replies, answers and effects if it has a file of its own; the lines of all others are in the table of calls.</summary>
    public static Talk Read(Row row)
    {
        var node = row.Node;
        var isInTable = row.TalkFile == "";
        var bank = isInTable ? row.Chapter : row.Story.VoiceChapter(node);
        var lines = isInTable ? [] : node["content"]?.Items.ToList() ?? [];
        var texts = row.Get("content").Split(';');
        var answersRead = 0;

        if (isInTable && Seconds("first") < 0)
            row.Story.ReportError(node, "only a call with its own window waits for a click; this one would never begin: first: 0 or more");

        return new(bank, [.. lines.Select((line, i) => Line(line, texts[i], ClipAt(i)))])
        {
            Id = node["ID"]?.Scalar ?? "",
            Summary = row.Get("summary"),
            Mail = node["emailid"]?.Scalar ?? "",
            Speaker = node["speaker"]?.Scalar ?? "",
            Caller = node["caller"] is { } caller ? Text(row, caller, row.TextKey("caller")) : "",
            Room = node["room"]?.Scalar ?? "",
            FirstLineDelay = node["first"] is null ? null : Seconds("first"),
            SilentLineSeconds = Seconds("pace"),
            AdvancesOnPress = node.Flag("press"),
            HoldsFace = node.Flag("still"),
            Until = Fact(node, "until"),
            Begin = Actions("begin"),
            End = Actions("end"),
            After = Actions("after"),
        };

        // The number of a clip from the first one of the call; -1 if the call has no voice.
        int ClipAt(int index) => node["voice"] is null ? -1 : node.Number("voice", -1) + index;

        // The clips of the answers follow those of the lines, in the order in which the answers are read.
        int NextAnswerClip() => ClipAt(lines.Count + answersRead++);

        TalkLine Line(Node line, string text, int defaultClip)
        {
            var face = Face(row, line);
            var clip = row.Story.Voices.PickNumber(Voices.BankName(bank), preferred: line.Number("voice", defaultClip), text);
            TalkReply[] replies = [.. line.List("replies").Select((reply, i) => Reply(reply, text, i))];
            return new(text, face, clip, replies, Effect(line), line["speaker"]?.Scalar ?? "", Fact(line, "after"), Fact(line, "before"), UsesConsole(line), line["shows"]?.Scalar ?? "");
        }

        TalkReply Reply(Node reply, string text, int i)
        {
            var words = Text(row, reply, $"{text}_reply{i}");
            var answer = reply.List("answer").Select((line, k) => Answer(line, k == 0 ? $"{text}_answer{i}" : $"{text}_answer{i}_{k}"));
            return new(words, [.. answer], Effect(reply));
        }

        TalkLine Answer(Node answer, string key)
        {
            var text = Text(row, answer, key);
            return Line(answer, text, NextAnswerClip());
        }

        // `first: -1` means that the first line waits for a click.
        float Seconds(string setting)
        {
            if (node[setting] is not { } given) return 0;
            var isNumber = float.TryParse(given.Scalar, CultureInfo.InvariantCulture, out var number);
            var waitsForClick = setting == "first" && number == -1;
            if (isNumber && (number is >= 0 and <= MaxSeconds || waitsForClick)) return number;
            row.Story.ReportError(given, $"{setting} is a number of seconds, {MaxSeconds} at most");
            return 0;
        }

        // True if the player chooses the reply in Van's console.
        bool UsesConsole(Node line)
        {
            var usesConsole = line.Flag("console");
            if (usesConsole && line.List("replies").Count() != 2)
                row.Story.ReportError(line, "the console asks for one of two `replies`");
            return usesConsole;
        }

        Consequence[]? Actions(string setting) => node[setting]?.Items.Select(row.Story.Rules.ReadCallConsequence).ToArray();
        Fact? Fact(Node line, string when) => line[when] is { } fact ? row.Story.Rules.ReadFact(fact) : null;
        Consequence? Effect(Node said) => said["effect"] is { } effect ? row.Story.Rules.ReadCallConsequence(effect) : null;
    }

    /// <summary>The number of the face in `look`; 1, which speaks, if it is left out.</summary>
    static int Face(Row row, Node line)
    {
        if (!int.TryParse(line["look"]?.Scalar ?? "1", out var face) || face is < 0 or > 7)
            row.Story.ReportError(line, "look is a face from 0 to 7; 1 speaks");
        return face;
    }
}
