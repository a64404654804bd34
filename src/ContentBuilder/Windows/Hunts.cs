using Data;

namespace ContentBuilder;

/// <summary>Reads the hunt for the lamps of a chapter: content/hunts/110005.yaml and so on.</summary>
public sealed class Hunts(Story story)
{
    /// <summary>The number of comments that the hunt needs.</summary>
    const int CommentCount = 15;

    public HuntPlan Read(Node node)
    {
        var comments = node.List("comments").Select((comment, i) => new HuntComment(story.Texts.Add(comment, $"^hunt_comment{i}"), IsHelp: comment.Flag("seeks"))).ToArray();
        if (comments.Length != CommentCount)
            story.ReportError(node, $"there are {CommentCount} `comments`: three each for much time, less, and so on");
        var huntCalls = new HuntCalls(Call("dark"), Call("silence"), Call("pulse"), Call("minute"), Call("minutesealed"), Call("minuteover"));
        return new(huntCalls, [.. node.List("stages").Select(Stage)], [.. node.List("vans").Select(VanWithLamp)], [.. node.List("points").Select(Point)], comments);

        string Call(string name) => node["calls"] is { } calls ? story.Id(calls, name, "calls") : "";
    }

    HuntStage Stage(Node node)
    {
        var servers = Ids(node, "servers", "targets");
        var hidden = story.Id(node, "hidden", "targets");       // a server that the player needn't find
        var isOptional = servers.SkipLast(1).Contains(hidden);      // finding the last one ends the stage
        if (hidden != "" && !isOptional) story.ReportError(node, "the `hidden` one is one of the `servers`, and not the last");
        var sentAt = story.Find("mails", node["letter"]?.Scalar)?.Node["sendTime"]?.Scalar ?? "";
        // `beside` are the hints about the hidden server: they stand beside the main hint.
        return new(Letter: story.Id(node, "letter", "mails"), Time: sentAt, Seconds: node.Number("seconds", 0, Machines.MinSeconds), servers, hidden,
            Lines: [.. node.List("lines").Select(Line)], Hints: Hints(node, "hints"), HiddenHints: hidden == "" ? [] : Hints(node, "beside"),
            Clues: TakenBack("clues", "clues"), Talks: TakenBack("talks", "contacts"), Calls: TakenBack("calls", "calls"), Traces: TakenBack("traces", "tracking"),
            Room: node["room"]?.Scalar ?? "");

        // What the player loses when the stage restarts.
        string[] TakenBack(string name, string table) => Ids(node, name, table, isLink: false);
    }

    Hint[] Hints(Node stage, string name)
    {
        var hints = stage.List(name).Select((hint, i) => new Hint(story.Text(hint, "say", $"hunt_{stage["letter"]?.Scalar}_{name}{i}"), [.. hint.List("until").Select(known => MentionedId(known, "clues"))], [])).ToArray();
        if (hints is not [.., { Gives.Length: 0 }])
            story.ReportError(stage, $"what is there to do in it? {name}: [{{ say: ..., until: [<clues, servers>] }}], and the last one has no `until`");
        return hints;
    }

    /// <summary>The id of a server, or else of a row in <paramref name="table"/>, that is only named.</summary>
    string MentionedId(Node node, string table)
    {
        story.AddMention(node, story.Find("targets", node.Scalar) is null ? table : "targets", node.Scalar ?? "");
        return node.Scalar ?? "";
    }

    HuntLine Line(Node node) =>
        new(node["name"] is { } name ? story.Texts.Add(name, "") : story.ReportAndReplace(node, "what is typed? name: ^key"),
        story.Id(node, "call", "calls"), [.. node.List("then").Select(story.Rules.ReadConsequence)], ReadFact(node, "after"), ReadFact(node, "before"));

    HuntVan VanWithLamp(Node node)
    {
        var lamp = node["lamp"]?.Scalar ?? "";
        var table = story.Find("mails", lamp) is null ? "targets" : "mails";
        return new(story.Id(node, "lamp", table), City(node["city"] ?? node), story.Text(node, "spared", $"hunt_spared{lamp}"));
    }

    HuntPoint Point(Node node) =>
        new(story.Id(node, "clue", "clues"), City(node["city"] ?? node), Ids(node, "hides", "clues", isLink: false), [.. node.List("road").Select(City)]);

    string City(Node node)
    {
        var cities = story.All<Land>().SelectMany(land => land.Content.Cities.Keys);
        return cities.FirstOrDefault(city => city.Equals(node.Scalar, StringComparison.OrdinalIgnoreCase)) ?? story.ReportAndReplace(node, $"there is no city {node.Scalar}");
    }

    Fact? ReadFact(Node node, string name) => node[name] is { } fact ? story.Rules.ReadFact(fact) : null;

    string[] Ids(Node node, string name, string table, bool isLink = true) => [.. node.List(name).Select(id =>
    {
        // With a link the player can get to the row from here; otherwise it is only named.
        if (isLink) story.AddLink(id, table, id.Scalar ?? ""); else story.AddMention(id, table, id.Scalar ?? "");
        return id.Scalar ?? "";
    })];
}
