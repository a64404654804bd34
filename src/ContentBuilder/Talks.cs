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
            [.. (line["replies"]?.Items ?? []).Select((reply, i) => new TalkReply(Text(row, reply, $"{text}_reply{i}"),
                reply["answer"] is { } answer ? Line(answer, Text(row, answer, $"{text}_answer{i}"), answers++) : null))],
            line["effect"]?.Word ?? "");

        return new(bank, [.. lines.Select((line, i) => Line(line, texts[i], first + i))]);
    }

    static int Face(Row row, Node line)
    {
        if (!int.TryParse(line["look"]?.Word ?? "1", out var face) || face is < 0 or > 7)
            row.Story.Fail(line, "look is a face from 0 to 7; 1 speaks");
        return face;
    }
}
