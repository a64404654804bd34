using System.Globalization;
using Data;
using static ContentBuilder.Forms;

namespace ContentBuilder;

/// <summary>Spoken lines with their faces and voices.</summary>
public static class Talks
{
    /// <summary>The lines of a call as three parallel lists of its row: texts, faces, voice clips.</summary>
    public static readonly Field Lines = new("content", (row, node) =>
    {
        var lines = node?.Items.ToList() ?? [];
        if (row.Name == "")
            foreach (var (name, more) in lines.SelectMany(line => line.Entries))
                if (name is not ("en" or "cn" or "tc" or "text" or "look")) row.Story.Fail(more, $"a call whose lines have a {name} needs a file of its own in talks/");
        var texts = lines.Select((line, i) => Text(row, line, row.Key("line") + i)).ToArray();
        row.Set("content", string.Join(';', texts));
        row.Set("look", "#" + string.Join(';', lines.Select(line => Face(row, line))));
        var end = row.Node["end"] is { } said ? said.Items.Select(action => action.Word) : row.Name == "" ? ["log"] : [];
        if (end.Contains("task") && row.Node["emailid"] is null) row.Story.Fail(row.Node, "`task` hands over a letter: which one? emailid: 1500002");
        if (end.Contains("log") && row.Node["summary"] is null) row.Story.Fail(row.Node, "`log` notes the call's `summary`, and it has none");
        if (row.Name != "" && row.Node["summary"] is { } noted && !end.Contains("log")) row.Story.Fail(noted, "only a call that is logged has a `summary`: end: [played, log]");
        if (row.Name != "" && row.Node["itemid"] is { } clues) row.Story.Fail(clues, $"a call with its own window gives its clues at the end: end: [clues {string.Join(';', clues.Items.Select(clue => clue.Word))}]");
        if (row.Node.Number("voice", -1) is >= 0 and var clip)
            row.Set("videoid", string.Join(';', lines.Select((_, i) => $"0:{row.Story.Voices.Number(row.Name == "" ? Voices.Bank(row.Chapter) : row.Node["bank"]?.Word ?? "", clip + i, texts[i])}")));
    });

    /// <summary>Seconds that somebody would wait for a line.</summary>
    const int Longest = 60;

    /// <summary>What a call may say of itself that no table has room for.</summary>
    public static readonly string[] Settings = ["bank", "speaker", "caller", "room", "first", "pace", "press", "still", "begin", "end", "after"];

    /// <summary>How a call runs; and if it has a window of its own, its lines with replies, their answers and effects. Those of a row stand in the table.</summary>
    public static Talk Read(Row row)
    {
        var node = row.Node;
        var isRow = row.Name == "";
        var bank = isRow ? row.Chapter : row.Story.Bank(node);
        var lines = isRow ? [] : node["content"]?.Items.ToList() ?? [];
        var texts = row.Get("content").Split(';');
        var (first, speaks) = (node.Number("voice", -1), node["voice"] is not null);
        var answers = first + lines.Count;

        if (isRow && Number("first") < 0) row.Story.Fail(node, "only a call with its own window waits for a click; this one would never begin: first: 0 or more");

        TalkLine Line(Node line, string text, int clip) => new(text, Face(row, line), row.Story.Voices.Number(Voices.Bank(bank), line.Number("voice", speaks ? clip : -1), text),
            [.. line.List("replies").Select((reply, i) => new TalkReply(Text(row, reply, $"{text}_reply{i}"),
                [.. reply.List("answer").Select((answer, k) => Line(answer, Text(row, answer, $"{text}_answer{i}" + (k == 0 ? "" : $"_{k}")), answers++))], Effect(reply)))],
            Effect(line), line["speaker"]?.Word ?? "", Fact(line, "after"), Fact(line, "before"), Console(line), line["shows"]?.Word ?? "");

        return new(bank, [.. lines.Select((line, i) => Line(line, texts[i], first + i))])
        {
            Id = node["ID"]?.Word ?? "",
            Summary = row.Get("summary"),
            Mail = node["emailid"]?.Word ?? "",
            Speaker = node["speaker"]?.Word ?? "",
            Caller = node["caller"] is { } caller ? Text(row, caller, row.Key("caller")) : "",
            Room = node["room"]?.Word ?? "",
            First = node["first"] is null ? null : Number("first"),
            Pace = Number("pace"),
            Press = node.Says("press"),
            Still = node.Says("still"),
            Begin = Actions("begin"),
            End = Actions("end"),
            After = Actions("after"),
        };

        float Number(string setting) => node[setting] is not { } given ? 0
            : float.TryParse(given.Word, CultureInfo.InvariantCulture, out var number) && number is >= 0 and <= Longest || setting == "first" && number == -1 ? number
            : float.Parse(row.Story.Fail(given, $"{setting} is a number of seconds, {Longest} at most"));
        bool Console(Node line)
        {
            var asks = line.Says("console");
            if (asks && line.List("replies").Count() != 2) row.Story.Fail(line, "the console asks for one of two `replies`");
            return asks;
        }
        Consequence[]? Actions(string setting) => node[setting]?.Items.Select(row.Story.Rules.ActionOfCall).ToArray();
        Fact? Fact(Node line, string when) => line[when] is { } fact ? row.Story.Rules.Fact(fact) : null;
        Consequence? Effect(Node said) => said["effect"] is { } effect ? row.Story.Rules.ActionOfCall(effect) : null;
    }

    static int Face(Row row, Node line)
    {
        if (!int.TryParse(line["look"]?.Word ?? "1", out var face) || face is < 0 or > 7)
            row.Story.Fail(line, "look is a face from 0 to 7; 1 speaks");
        return face;
    }
}
