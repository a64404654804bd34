/*
 * Turns the YAML node of one break-in target into a Machine. Read checks the target and its calls,
 * then builds file pages and apps; both get their lines from Lines, and their fixed words pass
 * through Known. Texts go into the story's Texts under keys built from names and positions, and
 * the Machine holds what Add returns.
 */
using Data;

namespace ContentBuilder;

/// <summary>Servers and telephones that are broken into: content/machines/3300001.yaml and so on, each named after its target. Read after the tables, because clues name the texts in which they are found.</summary>
public static class MachineForms
{
    static readonly string[] locks = ["never", "word", "number", "code", "pattern", "questions"];
    static readonly string[] looks = ["wave", "accounts", "letters"];
    static readonly string[] kinds = ["messages", "diary", "pictures", "music", "calendar", "settings"];

    /// <summary>
    /// A missing section gives an empty collection, and `seconds` that is absent or not a whole
    /// number gives 60.
    /// </summary>
    public static Machine Read(Story story, string target, Node node)
    {
        if (story.Find("targets", target) is null) story.Fail(node, $"{target} is not in targets");
        foreach (var (moment, call) in node["calls"]?.Entries ?? []) story.Refer(call, "calls", call.Word ?? "");
        return new(
            int.TryParse(node["seconds"]?.Word, out var seconds) ? seconds : 60,
            node["start"] is { } start ? story.Texts.Add(start, $"^machine_{target}_start") : "^invade_label29",
            node["calls"]?.Entries.ToDictionary(call => call.Key, call => call.Value.Word ?? "") ?? [],
            node["files"]?.Entries.ToDictionary(file => file.Key, file => new MachinePage(Known(story, file.Value, "look", looks), Lines(story, file.Value, file.Key))) ?? [],
            [.. (node["apps"]?.Items ?? []).Select((app, i) => App(story, app, $"machine_{target}_{i}"))]);
    }

    /// <summary>
    /// The key holds the app's position: entry 2 of the first app of 3300001 is
    /// ^machine_3300001_0_2, its first line ^machine_3300001_0_2_line0. Reordering apps or entries
    /// therefore renames their texts. A missing `lock` becomes "", but an unknown one fails.
    /// </summary>
    static PhoneApp App(Story story, Node node, string key)
    {
        string Text(string name) => node[name] is { } text ? story.Texts.Add(text, $"^{key}_{name}") : "";
        return new(Known(story, node, "app", kinds), Text("name"), node["lock"] is null ? "" : Known(story, node, "lock", locks), Text("password"), Text("hint"),
            [.. (node["entries"]?.Items ?? []).Select((entry, i) => new PhoneEntry(
                entry["name"] is { } name ? story.Texts.Add(name, $"^{key}_{i}") : story.Fail(entry, "what is it called? name: ^c2_phone_diary_title"),
                entry["mine"]?.Word == "1", Lines(story, entry, $"{key}_{i}")))]);
    }

    /// <summary>`lines` are texts, or maps with a `head` above the `text`.</summary>
    static MachineLine[] Lines(Story story, Node node, string key) => [.. (node["lines"]?.Items ?? []).Select((line, i) =>
    {
        // Added first, because ClueIn looks up the clue by the result.
        var text = story.Texts.Add(line, $"^{key}_line{i}");
        return new MachineLine(line["head"] is { } head ? story.Texts.Add(head, $"^{key}_head{i}") : "", text, story.ClueIn(text));
    })];

    /// <summary>
    /// A missing word fails like an unknown one, so optional fields must be tested before the call.
    /// </summary>
    static string Known(Story story, Node node, string name, string[] words) =>
        node[name]?.Word is { } word && words.Contains(word) ? word : story.Fail(node, $"`{name}` is one of {string.Join(", ", words)}");
}
