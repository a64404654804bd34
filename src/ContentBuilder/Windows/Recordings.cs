using Data;

namespace ContentBuilder;

/// <summary>
/// Reads recorded conversations: content/recordings/jury.yaml and so on. Must run after the tables are read, because clues name
/// the lines in which they are found.
/// </summary>
public static class Recordings
{
    public static Recording Read(Story story, Node node, string name)
    {
        var bank = story.VoiceChapter(node);
        if (!int.TryParse(node["voice"]?.Scalar, out var clip)) story.ReportError(node, "`voice` is the number of its clip");
        var names = node.List("names").Select((person, i) => story.Texts.Add(person, $"^recording_{name}_name{i}")).ToArray();
        if (names.Length != 2) story.ReportError(node, "a recording has two `names`; the first begins");
        // Only the script that records the voices reads their names.
        var speakerCount = node.List("cast").Count();
        if (speakerCount != 2)
            story.ReportError(node, "who speaks them? cast: [jury, chair7], from sound/production/cast.yaml");
        var lines = node.List("lines").Select((line, i) => ReadLine(story, line, $"^recording_{name}_{i + 1:00}"));
        return new(bank, clip, names, [.. lines]);
    }

    static RecordedLine ReadLine(Story story, Node line, string key)
    {
        var text = story.Texts.Add(line, key);
        return new(text, story.ClueFoundIn(text));
    }
}
