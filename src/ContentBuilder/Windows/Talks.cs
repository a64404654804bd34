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
        row.Set("content", string.Join(';', lines.Select((line, i) => Text(row, line, row.Key("line") + i))));
        row.Set("look", "#" + string.Join(';', lines.Select(line => Face(row, line))));
        if (row.Node["voice"]?.Word is { } first && int.TryParse(first, out var clip))
            row.Set("videoid", string.Join(';', lines.Select((_, i) => $"0:{clip + i}")));
    });

    /// <summary>What else the source of a call with its own window may say.</summary>
    public static readonly string[] Settings = ["bank", "speaker", "first", "pace", "press", "hint", "still", "end", "after"];

    /// <summary>The lines with all that a window of its own needs: replies, their answers, effects.</summary>
    public static Talk Read(Row row)
    {
        var node = row.Node;
        var bank = node["bank"]?.Word ?? row.Story.Fail(node, "a call with its own window needs its voice `bank`");
        var lines = node["content"]?.Items.ToList() ?? [];
        var texts = row.Get("content").Split(';');
        _ = int.TryParse(node["voice"]?.Word, out var first);
        var answers = first + lines.Count;

        TalkLine Line(Node line, string text, int clip) => new(text, Face(row, line), clip,
            [.. line.List("replies").Select((reply, i) => new TalkReply(Text(row, reply, $"{text}_reply{i}"),
                reply["answer"] is { } answer ? Line(answer, Text(row, answer, $"{text}_answer{i}"), answers++) : null, Effect(reply)))],
            Effect(line));

        return new(Media.ChapterOf(bank), [.. lines.Select((line, i) => Line(line, texts[i], first + i))])
        {
            Id = node["ID"]?.Word ?? "",
            Summary = row.Get("summary"),
            Mail = node["emailid"]?.Word ?? "",
            Speaker = node["speaker"]?.Word ?? "Rir",
            First = node["first"] is null ? null : Number("first"),
            Pace = Number("pace"),
            Press = node["press"] is not null,
            Hint = node["hint"] is not null,
            Still = node["still"] is not null,
            End = Actions("end"),
            After = Actions("after"),
        };

        float Number(string setting) => node[setting] is not { } given ? 0
            : float.TryParse(given.Word, CultureInfo.InvariantCulture, out var number) ? number
            : float.Parse(row.Story.Fail(given, $"{setting} is a number of seconds"));
        string[]? Actions(string setting) => node[setting]?.Items.Select(row.Story.Rules.Action).ToArray();
        string Effect(Node said) => said["effect"] is { } effect ? row.Story.Rules.Action(effect) : "";
    }

    static int Face(Row row, Node line)
    {
        if (!int.TryParse(line["look"]?.Word ?? "1", out var face) || face is < 0 or > 7)
            row.Story.Fail(line, "look is a face from 0 to 7; 1 speaks");
        return face;
    }
}
