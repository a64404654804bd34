using Data;

namespace ContentBuilder;

/// <summary>Reads pages of sites: content/drives, meetagain, grumbly and forum, with a file for each chapter, in which the pages are listed by name.</summary>
public sealed class Sites(Story story)
{
    public Drive Drive(Node node, string page)
    {
        var recording = Scalar(node, "recording");
        if (!story.HasFile("recordings", recording)) story.ReportError(node, $"there is no recordings/{recording}.yaml");
        // A number is the clue whose text is the password; anything else is the password itself.
        var password = uint.TryParse(Scalar(node, "word"), out _) ? story.Id(node, "word", "clues") : story.Text(node, "word", page);
        if (password == "") story.ReportError(node, "nobody could open this: say its `word`, a clue or a text");
        var title = story.Text(node, "title", page);
        var passwordLabel = story.Text(node, "door", page);
        return new(title, passwordLabel, password, recording, Texts(node, "files", page), [.. node.List("after").Select(story.Rules.ReadConsequence)]);
    }

    public Reunion Reunion(Node node, string page, string chapter) =>
        new(chapter, Scalar(node, "name"), Scalar(node, "id"), Scalar(node, "picture"), story.Text(node, "since", page), Texts(node, "lines", page));

    public GrumblyPage Grumbly(Node node, string page)
    {
        // `hidden: 18` stands for 18 hidden posts in a row.
        static int Count(Node post) => Math.Max(1, post.Number("hidden", 0));
        var lastIndex = node.List("grumbles").Sum(Count) - 1;
        return new(story.Text(node, "title", page), story.Text(node, "line", page), Scalar(node, "picture"), node.Number("perpage", 5, 1),
            [.. node.List("grumbles").SelectMany((post, i) => Enumerable.Repeat(ReadPost(post, page + i), Count(post)))]);

        Grumble ReadPost(Node post, string key) =>
            new(story.Text(post, "user", key), story.Text(post, "time", key), JoinedText(post, key),
            post.Number("stars", 0, 0, 5), post.Number("quotes", -1, 0, lastIndex), story.Text(post, "answer", key), post.Number("hidden", 0) > 0, Scalar(post, "paint"));
    }

    public Forum Forum(Node node, string page) =>
        new(story.Text(node, "word", page), Open: Entries(node, "open", page), Protected: Entries(node, "behind", page), Deleted: Entries(node, "kept", page));

    /// <summary>The browser's tab in which a link opens its page: that of TwoDrive.</summary>
    const string DefaultTab = "twoDriveNews";

    ForumEntry[] Entries(Node node, string listName, string page) => [.. node.List(listName).Select((entry, i) =>
    {
        var key = $"{page}_{listName}{i}";
        return new ForumEntry(story.Text(entry, "title", key), story.Text(entry, "user", key), Scalar(entry, "time"), JoinedText(entry, key),
            [.. entry.List("answers").Select((answer, k) => new ForumAnswer(story.Text(answer, "user", $"{key}_{k}"), JoinedText(answer, $"{key}_{k}")))],
            Link: story.Text(entry, "link", key), Page: Scalar(entry, "page"), Tab: entry["tab"]?.Scalar ?? DefaultTab);
    })];

    /// <summary>Joins lines and pictures: `text: [^a_line, { picture: c1_roster }]` becomes "^a_line;Pc1_roster", which Passage.Read takes apart in the game. A single line needs no list.</summary>
    string JoinedText(Node node, string key) => string.Join(';', node.List("text").Select((line, i) =>
        line["picture"] is { Scalar: { } picture } ? "P" + picture : story.Texts.Add(line, $"^{key}_line{i}")));

    static string Scalar(Node node, string name) => node[name]?.Scalar ?? "";
    string[] Texts(Node node, string name, string key) =>
        [.. node.List(name).Select((text, i) => story.Texts.Add(text, $"^{key}_{name}{i}"))];
}
