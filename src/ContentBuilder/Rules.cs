using System.Globalization;
using System.Text.RegularExpressions;
using Data;

namespace ContentBuilder;

/// <summary>What follows from what in a chapter: chapters/110001/rules.yaml and so on.</summary>
public sealed class Rules(Story story)
{
    /// <summary>What can happen, and the table of its row; "" for what happens to the whole case.</summary>
    static readonly Dictionary<string, string> occasions = new()
    {
        ["clue"] = "clues", ["instead"] = "clues", ["page"] = "pages", ["visit"] = "accounts", ["login"] = "accounts", ["reset"] = "accounts",
        ["opened"] = "mails", ["code"] = "mails", ["dialled"] = "phonebook", ["rung"] = "phonebook", ["cut"] = "phonebook", ["won"] = "", ["ready"] = "", ["handin"] = "", ["hungup"] = "", ["allread"] = "", ["lamp"] = "",
    };

    /// <summary>What can be asked later: has it happened?</summary>
    static readonly Dictionary<string, string> facts = new() { ["clue"] = "clues", ["call"] = "calls", ["rung"] = "phonebook", ["opened"] = "mails" };

    static readonly Regex Form = new(@"^(?<when>\w+( \w+)?)( after (?<after>\w+ \d+))?( before (?<before>\w+ \d+))?$");

    /// <summary>What can follow, and the table of the rows that it names.</summary>
    public static readonly Dictionary<string, string> Actions = new()
    {
        ["mail"] = "mails", ["read"] = "mails", ["news"] = "news", ["clues"] = "clues", ["goals"] = "goals", ["call"] = "calls", ["ring"] = "calls", ["talk"] = "",
        ["window"] = "", ["tool"] = "", ["achievement"] = "", ["desktop"] = "", ["started"] = "", ["result"] = "", ["failed"] = "", ["clock"] = "", ["later"] = "", ["contest"] = "", ["silence"] = "", ["epilogue"] = "",
        ["lastword"] = "", ["dial"] = "targets", ["enter"] = "targets",
        ["played"] = "", ["task"] = "", ["log"] = "", ["tell"] = "", ["music"] = "",       // of calls only
    };

    readonly Dictionary<string, Rule[]> rules = [];
    readonly Dictionary<string, string[]> names = [];

    public RuleBook Book => new(rules, names);

    public string[] Named(string name) => names.GetValueOrDefault(name, []);

    public bool Follows(string chapter, string happening, string action) => rules.GetValueOrDefault(chapter, []).Any(rule => rule.When == happening && rule.Then.Contains(action));

    public void Read(Node node, string chapter)
    {
        foreach (var (name, ids) in node["names"]?.Entries ?? [])
            if (!names.TryAdd(name, [.. ids.Entries.SelectMany(table => table.Value.Items.Select(id => Id(id, table.Key, id.Word ?? "")))]))
                story.Fail(ids, $"\"{name}\" is the name of something else");
            else if (!story.Code.HasName(name)) story.Fail(ids, $"the game calls nothing \"{name}\"; there is {string.Join(", ", story.Code.RowNames)}");
        rules[chapter] = [.. node.Entries.Where(entry => entry.Key != "names").Select(entry => Rule(entry.Key, entry.Value))];
    }

    Rule Rule(string key, Node then)
    {
        var said = Form.Match(key);
        if (!said.Success) story.Fail(then, $"\"{key}\" is no rule; one reads \"code 1500045 before clue 10231\"");
        Check(then, said.Groups["when"].Value, occasions);
        foreach (var condition in new[] { said.Groups["after"].Value, said.Groups["before"].Value })
            if (condition != "") Check(then, condition, facts);
        return new(said.Groups["when"].Value, [.. then.Items.Select(Action)], said.Groups["after"].Value, said.Groups["before"].Value);
    }

    void Check(Node node, string happening, Dictionary<string, string> known)
    {
        var (what, id) = Split(happening);
        if (!known.TryGetValue(what, out var table)) story.Fail(node, $"nothing is called \"{what}\"; there is {string.Join(", ", known.Keys)}");
        else if (table != "") Id(node, table, id);
    }

    static (string, string) Split(string words) => words.Split(' ', 2) is [var first, var rest] ? (first, rest) : (words, "");

    /// <summary>Something that can be asked later, as it is written.</summary>
    public string Fact(Node node)
    {
        Check(node, node.Word ?? "", facts);
        return node.Word ?? "";
    }

    /// <summary>Something that follows, as it is written; its rows must exist.</summary>
    public string Action(Node node)
    {
        var (name, ids) = Split(node.Word ?? "");
        if (name == "clock" && !DateTime.TryParse(ids, CultureInfo.InvariantCulture, out _)) story.Fail(node, "the clock is set like this: clock 2021-11-19 18:00");
        if (!Actions.TryGetValue(name, out var table)) story.Fail(node, $"nobody knows how to \"{name}\"; what can follow is {string.Join(", ", Actions.Keys)}");
        else if (name == "talk" && !story.HasFile("talks", ids)) story.Fail(node, $"there is no talks/{ids}.yaml");
        else if (name == "window" && !story.Code.HasWindow(ids)) story.Fail(node, $"there is no window {ids}");
        else if (name == "contest" && !story.Code.HasContest(ids)) story.Fail(node, $"there is no contest {ids}");
        else if (name == "tool" && !Table.Tools.Contains(ids)) story.Fail(node, $"there is no tool {ids}: {string.Join(", ", Table.Tools)}");
        else if (name == "failed" && ids is not ("chat" or "phone" or "invade")) story.Fail(node, "one fails at chat, phone or invade");
        else if (table != "")
            foreach (var id in ids.Split(';'))
            {
                Id(node, table, id);
                if (table == "clues") story.Found.Add(id);
            }
        return node.Word ?? "";
    }

    string Id(Node node, string table, string id)
    {
        story.Refer(node, table, id);
        return id;
    }
}
