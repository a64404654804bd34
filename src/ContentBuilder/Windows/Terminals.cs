using Data;

namespace ContentBuilder;

/// <summary>Reads old machines that talk: content/terminals/110005.yaml, named after its chapter.</summary>
public static class Terminals
{
    public static Terminal Read(Story story, Node node, string name)
    {
        var bank = story.VoiceChapter(node);
        // Only the script that records the voices reads the speaker's name.
        if (node["speaker"] is null) story.ReportError(node, "who speaks here? speaker: van");
        var (begins, answers, ends) = (Lines("begins"), Lines("answers"), Lines("ends"));
        var (replies, says) = (Texts("replies"), Texts("says"));
        if (begins.Length == 0)
            story.ReportError(node, "what does it print at first? `begins`: with the last of these lines it wakes");
        var hasOnePicture = answers.Count(line => line.Picture != "") == 1;
        var onlyLastHasSeconds = answers.Count(line => line.Seconds > 0) == 1 && answers[^1].Seconds > 0;
        if (!hasOnePicture || !onlyLastHasSeconds)
            story.ReportError(node, "among the `answers` is one `picture`, and the last one has `seconds`: without them it never ends");
        if (says.Length != 12)
            story.ReportError(node, "`says` are twelve lines: one to wake, seven while it is deleted, four at the end");
        if (ends.Length != 2) story.ReportError(node, "`ends` are two lines: one as it closes the book, one when it is asleep");
        if (replies.Length != 2) story.ReportError(node, "there are two `replies`");
        return new(bank, node.Number("voice", -1), begins, answers, ends, replies, says);

        TerminalLine[] Lines(string part) => [.. node.List(part).Select((line, i) => new TerminalLine(
            line["picture"] is not null ? "" : Text(line, $"{part}{i}"), line["picture"]?.Scalar ?? "", line.Number("seconds", 0)))];
        string[] Texts(string part) => [.. node.List(part).Select((line, i) => Text(line, $"{part}{i}"))];

        // A plain word is the same in all languages; `^key` and { en: ..., cn: ... } are texts.
        string Text(Node line, string key) =>
            line.Scalar is { } word and not ['^', ..] ? word : story.Texts.Add(line, $"^terminal_{name}_{key}");
    }
}
