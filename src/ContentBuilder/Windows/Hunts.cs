using Data;

namespace ContentBuilder;

/// <summary>The hunt for lamps in a chapter: content/hunts/110005.yaml and so on.</summary>
public sealed class Hunts(Story story)
{
    const int Comments = 15;

    public HuntPlan Read(Node node)
    {
        var comments = node.List("comments").Select((comment, i) => new HuntComment(story.Texts.Add(comment, $"^hunt_comment{i}"), comment.Says("seeks"))).ToArray();
        if (comments.Length != Comments) story.Fail(node, $"there are {Comments} `comments`: three each for much time, less, and so on");
        var calls = node["calls"] ?? node;
        string Call(string name) => story.Id(calls, name, "calls");
        return new(new(Call("dark"), Call("silence"), Call("pulse"), Call("minute"), Call("minutesealed"), Call("minuteover")), [.. node.List("stages").Select(Stage)], [.. node.List("vans").Select(Van)], [.. node.List("points").Select(Point)], comments);
    }

    HuntStage Stage(Node node)
    {
        var servers = Ids(node, "servers", "targets");
        var hidden = story.Id(node, "hidden", "targets");
        if (hidden != "" && !servers.SkipLast(1).Contains(hidden)) story.Fail(node, "the `hidden` one is one of the `servers`, and not the last");
        return new(story.Id(node, "letter", "mails"), story.Find("mails", node["letter"]?.Word)?.Node["sendTime"]?.Word ?? "", node.Number("seconds", 0, Machines.Least), servers, hidden, [.. node.List("lines").Select(Line)], Hints(node, "hints"), hidden == "" ? [] : Hints(node, "beside"),
            TakenBack("clues", "clues"), TakenBack("talks", "contacts"), TakenBack("calls", "calls"), TakenBack("traces", "tracking"), node["room"]?.Word ?? "");

        string[] TakenBack(string name, string table) => Ids(node, name, table, leads: false);
    }

    Hint[] Hints(Node stage, string name)
    {
        var hints = stage.List(name).Select((hint, i) => new Hint(story.Text(hint, "say", $"hunt_{stage["letter"]?.Word}_{name}{i}"), [.. hint.List("until").Select(known => Known(known, "clues"))], [])).ToArray();
        if (hints is not [.., { Until.Length: 0 }]) story.Fail(stage, $"what is there to do in it? {name}: [{{ say: ..., until: [<clues, servers>] }}], and the last one has no `until`");
        return hints;
    }

    /// <summary>A server, or a row of another table.</summary>
    string Known(Node node, string table)
    {
        story.Mention(node, story.Find("targets", node.Word) is null ? table : "targets", node.Word ?? "");
        return node.Word ?? "";
    }

    HuntLine Line(Node node) => new(node["name"] is { } name ? story.Texts.Add(name, "") : story.Fail(node, "what is typed? name: ^key"),
        story.Id(node, "call", "calls"), [.. node.List("then").Select(story.Rules.Action)], Fact(node, "after"), Fact(node, "before"));

    HuntVan Van(Node node) => new(story.Id(node, "lamp", story.Find("mails", node["lamp"]?.Word ?? "") is null ? "targets" : "mails"), City(node["city"] ?? node), node["spared"] is null ? "" : story.Text(node, "spared", $"hunt_spared{node["lamp"]?.Word}"));

    HuntPoint Point(Node node) => new(story.Id(node, "clue", "clues"), City(node["city"] ?? node), Ids(node, "hides", "clues", leads: false), [.. node.List("road").Select(City)]);

    string City(Node node) => node.Word is { } city && story.Of<Land>().SelectMany(land => land.Content.Cities.Keys).FirstOrDefault(known => known.Equals(city, StringComparison.OrdinalIgnoreCase)) is { } known ? known : story.Fail(node, $"there is no city {node.Word}");
    Fact? Fact(Node node, string name) => node[name] is { } fact ? story.Rules.Fact(fact) : null;

    string[] Ids(Node node, string name, string table, bool leads = true) => [.. node.List(name).Select(id =>
    {
        if (leads) story.Refer(id, table, id.Word ?? ""); else story.Mention(id, table, id.Word ?? "");
        return id.Word ?? "";
    })];
}
