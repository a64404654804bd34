using Data;

namespace ContentBuilder;

/// <summary>
/// Reads pages of sites: content/drives, meetagain, grumbly and forum, with a file for each chapter, in which the pages are
/// listed by name.
/// </summary>
public sealed class Sites(Story story)
{
    /// <summary>The browser's tab in which a link opens its page: that of TwoDrive.</summary>
    const string DefaultTab = "twoDriveNews";

    public Drive Drive(Node node, string page)
    {
        var recording = node.Word("recording");
        if (!story.HasFile("recordings", recording)) story.ReportError(node, $"there is no recordings/{recording}.yaml");
        // A number is the clue whose text is the password; anything else is the password itself.
        var isClue = uint.TryParse(node.Word("word"), out _);
        var password = isClue ? story.Id(node, "word", "clues") : story.Text(node, "word", page);
        if (password == "") story.ReportError(node, "nobody could open this: say its `word`, a clue or a text");
        var title = story.Text(node, "title", page);
        var passwordLabel = story.Text(node, "door", page);
        var files = story.TextList(node, "files", page);
        var after = node.List("after").Select(story.Rules.ReadConsequence).ToArray();
        return new(title, passwordLabel, password, recording, files, after);
    }

    public Reunion Reunion(Node node, string page, string chapter)
    {
        var since = story.Text(node, "since", page);
        var lines = story.TextList(node, "lines", page);
        return new(chapter, node.Word("name"), node.Word("id"), node.Word("picture"), since, lines);
    }

    public GrumblyPage Grumbly(Node node, string page)
    {
        var title = story.Text(node, "title", page);
        var line = story.Text(node, "line", page);
        var postsPerPage = node.Number("perpage", 5, 1);
        var lastIndex = node.List("grumbles").Sum(CountPosts) - 1;
        var posts = new List<Grumble>();
        foreach (var (i, post) in node.List("grumbles").Index())
            posts.AddRange(Enumerable.Repeat(ReadGrumble(post, page + i, lastIndex), CountPosts(post)));
        return new(title, line, node.Word("picture"), postsPerPage, [.. posts]);
    }

    /// <summary>Returns for how many posts an entry stands: `hidden: 18` stands for 18 hidden ones in a row.</summary>
    static int CountPosts(Node post) => Math.Max(1, post.Number("hidden", 0));

    Grumble ReadGrumble(Node node, string key, int lastIndex)
    {
        var user = story.Text(node, "user", key);
        var time = story.Text(node, "time", key);
        var text = JoinText(node, key);
        var stars = node.Number("stars", 0, 0, 5);
        var quoted = node.Number("quotes", -1, 0, lastIndex);
        var answer = story.Text(node, "answer", key);
        var isHidden = node.Number("hidden", 0) > 0;
        return new(user, time, text, stars, quoted, answer, isHidden, node.Word("paint"));
    }

    public Forum Forum(Node node, string page)
    {
        var word = story.Text(node, "word", page);
        return new(word, Open: ReadEntries("open"), Protected: ReadEntries("behind"), Deleted: ReadEntries("kept"));

        ForumEntry[] ReadEntries(string name) =>
            [.. node.List(name).Select((entry, i) => ReadForumEntry(entry, $"{page}_{name}{i}"))];
    }

    ForumEntry ReadForumEntry(Node node, string key)
    {
        var title = story.Text(node, "title", key);
        var user = story.Text(node, "user", key);
        var text = JoinText(node, key);
        var answers = node.List("answers").Select((answer, i) => ReadForumAnswer(answer, $"{key}_{i}")).ToArray();
        var link = story.Text(node, "link", key);
        var tab = node["tab"]?.Scalar ?? DefaultTab;
        return new(title, user, node.Word("time"), text, answers, link, node.Word("page"), tab);
    }

    ForumAnswer ReadForumAnswer(Node node, string key) => new(story.Text(node, "user", key), JoinText(node, key));

    /// <summary>Joins lines and pictures, such as "^a_line;Pc1_roster", which Passage.Read takes apart in the game.</summary>
    string JoinText(Node node, string key)
    {
        var parts = node.List("text").Select((part, i) => ReadPart(part, $"^{key}_line{i}"));
        return string.Join(';', parts);
    }

    string ReadPart(Node node, string key) =>
        node["picture"] is { } picture ? Paragraph.PictureMark + picture.Scalar : story.Texts.Add(node, key);
}
