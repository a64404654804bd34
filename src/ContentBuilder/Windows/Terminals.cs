/*
 * Turns the YAML node of one terminal into a Terminal and checks its structure. Read first builds
 * the lines, adding texts to the story under keys made from name, part and position, then passes
 * the result to Check. Mistakes are only reported, so a Terminal comes back even then.
 */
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
        // Asking for an entry also marks it as requested, which keeps Node.ReportUnread from
        // reporting it.
        var terminal = new Terminal(bank, node.Number("voice", -1),
            ReadLines("begins"), ReadLines("answers"), ReadLines("ends"), ReadTexts("replies"), ReadTexts("says"));
        Check(story, node, terminal);
        return terminal;

        // The index counts pictures and plain words too: the third of `begins` in 110005 has the
        // key ^terminal_110005_begins2, and inserting a line before it shifts that.
        TerminalLine[] ReadLines(string part) =>
            [.. node.List(part).Select((line, i) => ReadLine(story, line, $"^terminal_{name}_{part}{i}"))];

        string[] ReadTexts(string part) =>
            [.. node.List(part).Select((line, i) => ReadText(story, line, $"^terminal_{name}_{part}{i}"))];
    }

    static TerminalLine ReadLine(Story story, Node line, string key)
    {
        // With a picture, the line's text stays empty and no key is added.
        var hasPicture = line["picture"] is not null;
        var text = hasPicture ? "" : ReadText(story, line, key);
        return new(text, line.Word("picture"), line.Number("seconds", 0));
    }

    /// <summary>Returns a plain word, which is the same in all languages, or else the key of a text.</summary>
    static string ReadText(Story story, Node line, string key) => line.IsPlainWord ? line.Scalar! : story.Texts.Add(line, key);

    static void Check(Story story, Node node, Terminal terminal)
    {
        if (terminal.Begins is [])
            story.ReportError(node, "what does it print at first? `begins`: with the last of these lines it wakes");
        var hasOnePicture = terminal.Answers.Count(line => line.Picture != "") == 1;
        // Seconds of 0, 4, 5 give index 1, not 2, which is reported. Without any seconds it is -1,
        // which equals the last index only if the list is empty; then the missing picture causes
        // the error.
        var firstWithSeconds = Array.FindIndex(terminal.Answers, line => line.Seconds > 0);
        var onlyLastHasSeconds = firstWithSeconds == terminal.Answers.Length - 1;
        if (!hasOnePicture || !onlyLastHasSeconds)
            story.ReportError(node,
                "among the `answers` is one `picture`, and the last one has `seconds`: without them it never ends");
        if (terminal.Says.Length != 12)
            story.ReportError(node, "`says` are twelve lines: one to wake, seven while it is deleted, four at the end");
        if (terminal.Ends.Length != 2)
            story.ReportError(node, "`ends` are two lines: one as it closes the book, one when it is asleep");
        if (terminal.Replies.Length != 2) story.ReportError(node, "there are two `replies`");
    }
}
