/*
 * Builds the plan of a hunt from one YAML node: the calls, the timed stages, the vans with lamps,
 * the points on the map and the comments. Read hands each list to its own reader, which looks up
 * ids in the story's tables and city names in its lands, so both must be loaded before. Problems
 * are reported to the story and don't stop the reading, so a plan is returned even from faulty
 * input.
 */
using Data;

namespace ContentBuilder;

/// <summary>Reads the hunt for the lamps of a chapter: content/hunts/110005.yaml and so on.</summary>
public sealed class Hunts(Story story)
{
    /// <summary>The number of comments that the hunt needs.</summary>
    const int CommentCount = 15;

    public HuntPlan Read(Node node)
    {
        var comments = node.List("comments").Select(ReadComment).ToArray();
        // A wrong number is only reported; the array is neither cut nor filled up.
        if (comments.Length != CommentCount)
            story.ReportError(node, $"there are {CommentCount} `comments`: three each for much time, less, and so on");
        var calls = node["calls"] is { } given ? ReadCalls(given) : new("", "", "", "", "", "");
        var stages = node.List("stages").Select(ReadStage).ToArray();
        var vans = node.List("vans").Select(ReadVanWithLamp).ToArray();
        var points = node.List("points").Select(ReadPoint).ToArray();
        return new(calls, stages, vans, points, comments);
    }

    HuntComment ReadComment(Node node, int index) =>
        new(story.Texts.Add(node, $"^hunt_comment{index}"), IsHelp: node.Flag("seeks"));

    HuntCalls ReadCalls(Node node)
    {
        // The arguments are all strings, so the compiler wouldn't notice if two of them changed
        // places.
        return new(Call("dark"), Call("silence"), Call("pulse"), Call("minute"), Call("minutesealed"), Call("minuteover"));

        string Call(string name) => story.Id(node, name, "calls");
    }

    HuntStage ReadStage(Node node)
    {
        var servers = story.IdList(node, "servers", "targets");
        var hidden = story.Id(node, "hidden", "targets");       // a server that the player needn't find
        // With servers A, B and C, the hidden one can be A or B. A stage with a single server
        // can't have a hidden one.
        var isOptional = servers.SkipLast(1).Contains(hidden);      // finding the last one ends the stage
        if (hidden != "" && !isOptional)
            story.ReportError(node, "the `hidden` one is one of the `servers`, and not the last");
        // The time is copied from the row of the letter; it is empty if there is no such mail.
        var sentAt = story.Find("mails", node["letter"]?.Scalar)?.Node.Word("sendTime") ?? "";
        var letter = story.Id(node, "letter", "mails");
        var seconds = node.Number("seconds", 0, Machines.MinSeconds);
        var lines = node.List("lines").Select(ReadLine).ToArray();
        // ReadHints reports a list that is missing, so each stage needs `hints`, but `beside` is
        // read only if there is a hidden server.
        var hints = ReadHints(node, "hints");
        // They stand beside the main hint.
        var hiddenHints = hidden == "" ? [] : ReadHints(node, "beside");
        return new(letter, sentAt, seconds, servers, hidden, lines, hints, hiddenHints,
            // What the player loses when the stage restarts
            Clues: ReadMentionedIds(node, "clues", "clues"),
            Talks: ReadMentionedIds(node, "talks", "contacts"),
            Calls: ReadMentionedIds(node, "calls", "calls"),
            Traces: ReadMentionedIds(node, "traces", "tracking"),
            Room: node.Word("room"));
    }

    /// <summary>
    /// A line without a name is reported but kept, so that its call, consequences and facts are
    /// read as well.
    /// </summary>
    HuntLine ReadLine(Node node)
    {
        if (node["name"] is null) story.ReportError(node, "what is typed? name: ^key");
        var name = node["name"] is { } typed ? story.Texts.Add(typed, "") : "";
        var call = story.Id(node, "call", "calls");
        var consequences = node.List("then").Select(story.Rules.ReadConsequence).ToArray();
        return new(name, call, consequences, story.Rules.ReadFact(node, "after"), story.Rules.ReadFact(node, "before"));
    }

    Hint[] ReadHints(Node stage, string name)
    {
        // Letter, list and position keep the keys apart: the first of the `hints` in the stage of
        // letter 1500010 gets hunt_1500010_hints0.
        var key = $"hunt_{stage["letter"]?.Scalar}_{name}";
        var hints = stage.List(name).Select((hint, i) => ReadHint(hint, key + i)).ToArray();
        // The last hint has to give nothing, so that there is still one to show when everything
        // named by the others is found. An empty list fails this test, too.
        var isLastOpenEnded = hints is [.., var last] && last.Gives is [];
        if (!isLastOpenEnded)
            story.ReportError(stage, $"what is there to do in it? {name}: [{{ say: ..., until: [<clues, servers>] }}], "
                + "and the last one has no `until`");
        return hints;
    }

    /// <summary>
    /// The empty list means that the hint has no conditions, unlike those in Guides, which can have
    /// `after`.
    /// </summary>
    Hint ReadHint(Node node, string key)
    {
        var text = story.Text(node, "say", key);
        var until = node.List("until").Select(ReadServerOrClue).ToArray();
        return new(text, until, []);
    }

    /// <summary>
    /// What isn't a target counts as a clue, so an unknown id is mentioned as a clue.
    /// </summary>
    string ReadServerOrClue(Node node)
    {
        var isServer = story.Find("targets", node.Scalar) is not null;
        return ReadMentionedId(node, isServer ? "targets" : "clues");
    }

    HuntVan ReadVanWithLamp(Node node)
    {
        var lamp = node.Word("lamp");
        // A lamp is the id of a mail or of a target. Mails are tried first, and an id found in
        // neither is looked up as a target.
        var isInLetter = story.Find("mails", lamp) is not null;
        var id = story.Id(node, "lamp", isInLetter ? "mails" : "targets");
        return new(id, ReadCity(node["city"] ?? node), story.Text(node, "spared", $"hunt_spared{lamp}"));
    }

    HuntPoint ReadPoint(Node node)
    {
        var clue = story.Id(node, "clue", "clues");
        // Without a `city`, the point itself is passed on, so that ReadCity has a node at which to
        // report the problem.
        var city = ReadCity(node["city"] ?? node);
        var hiddenClues = ReadMentionedIds(node, "hides", "clues");
        return new(clue, city, hiddenClues, [.. node.List("road").Select(ReadCity)]);
    }

    /// <summary>Returns the name of a city as the map spells it.</summary>
    string ReadCity(Node node)
    {
        // Cities of all lands are searched and case is ignored, but the key of the land is
        // returned, so the plan has the same spelling as the map whatever was typed.
        var cities = story.All<Land>().SelectMany(land => land.Content.Cities.Keys);
        var city = cities.FirstOrDefault(city => city.Equals(node.Scalar, StringComparison.OrdinalIgnoreCase));
        return city ?? story.ReportAndReplace(node, $"there is no city {node.Scalar}");
    }

    string[] ReadMentionedIds(Node node, string name, string table) =>
        [.. node.List(name).Select(id => ReadMentionedId(id, table))];

    /// <summary>
    /// Only notes that the id is mentioned, and returns it unchanged even if no row has it.
    /// </summary>
    string ReadMentionedId(Node node, string table)
    {
        var id = node.Scalar ?? "";
        story.AddMention(node, table, id);
        return id;
    }
}
