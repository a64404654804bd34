/*
 * Turns the sources of one clue, written in YAML, into papers made of printable lines. ReadPapers
 * chooses a kind for each part and passes its entries one by one to ReadLines. An entry is either
 * written in the source itself, and its text is added to the story, or it is an id, whose table
 * row CopyRow finds and hands to the matching copy method. Rows of tables can lead to further
 * rows, such as from an account to its posts and their comments. Mistakes are reported to the
 * story and reading goes on, so the result can be incomplete when problems were reported.
 */
using Data;

namespace ContentBuilder;

/// <summary>Copies the places where a clue was found onto papers, which the player can read again on a board.</summary>
sealed class Evidence(Story story, string clue)
{
    /// <summary>Reads a source. Each part gets its own paper; one with only a name and texts continues the one before.</summary>
    public ProofPaper[] ReadPapers(IEnumerable<Node> parts)
    {
        var papers = new List<ProofPaper>();
        foreach (var part in parts)
        {
            var kind = FindPaperKind(part);
            // The readers are lazy; the array runs them here, once, before it is decided to which
            // paper the lines belong.
            var lines = part.Entries.SelectMany(entry => ReadLines(part, entry.Key, entry.Value)).ToArray();
            if (kind is null && papers.Count > 0)
            {
                // The paper is replaced by a copy with the longer list, so its kind stays that of
                // the part which began it.
                papers[^1] = papers[^1] with { Lines = [.. papers[^1].Lines, .. lines] };
                continue;
            }
            if (kind is null)
                story.ReportError(part, $"on which paper is it printed? paper: {EnumText.ListNames<PaperKind>()}");
            // Without a kind, only the first part gets here. It still makes a paper, so that the
            // parts after it have one to continue.
            papers.Add(new(kind ?? default, lines));
        }
        return [.. papers];
    }

    /// <summary>
    /// Returns null for a part that continues the paper before. An explicit `paper` wins; otherwise
    /// only the first entry counts. A part with `mail` and then `texts` is a letter, but one that
    /// begins with `name` has no kind, even if a `mail` follows.
    /// </summary>
    PaperKind? FindPaperKind(Node part)
    {
        if (part["paper"] is not null) return story.Kind<PaperKind>(part, "paper");
        return part.Entries.Select(entry => entry.Key).FirstOrDefault() switch
        {
            "mail" => PaperKind.Letter,
            "page" or "post" => PaperKind.Page,
            "chat" => PaperKind.Chat,
            "news" => PaperKind.News,
            "picture" or "searched" => PaperKind.Photograph,
            "telephone" => PaperKind.Call,
            _ => null,
        };
    }

    /// <summary>Reads one entry of a part, such as `mail: 1500002`.</summary>
    IEnumerable<ProofLine> ReadLines(Node part, string kind, Node value)
    {
        switch (kind)
        {
            case "mail": return CopyRow(value, "mails", CopyMail);
            case "page": return CopyRow(value, "accounts", CopyPage);       // a person's page belongs to an account
            case "post": return CopyRow(value, "posts", CopyPost);
            case "chat": return CopyRow(value, "contacts", CopyChat);
            case "news": return CopyRow(value, "news", CopyNews);
            case "telephone": return CopyRow(value, "phonebook", CopyContact);
            // Here the value is a list of ids, and the lines keep its order. `said` implies no
            // kind of paper, so a part that begins with it needs `paper` or continues the one
            // before.
            case "said": return value.Items.SelectMany(line => CopyRow(line, "phonelines", CopyPhoneLine));
            case "picture": return [new(ProofKind.Picture, value.Scalar ?? "")];
            case "searched": return [new(ProofKind.Searched, value.Scalar ?? "")];
            case "title": return [ReadTitle(part, value)];
            case "name": return [ReadHeadingWithDate(ProofKind.Name, part, value)];
            case "texts": return value.Items.Select(text => ReadText(part, text));
            case "paper" or "date" or "face" or "mine": return [];       // read with the other entries
            default:
                story.ReportError(value, "a source is a mail, page, post, chat, news, picture, searched picture, telephone, "
                    + $"or texts with a title, not {kind}");
                return [];
        }
    }

    // What is written in the source itself

    /// <summary>Reads a title. The date is printed beside the name, or beside the title if there is no name.</summary>
    ProofLine ReadTitle(Node part, Node title)
    {
        var hasName = part["name"] is not null;
        return hasName ? new(ProofKind.Title, AddText(title)) : ReadHeadingWithDate(ProofKind.Title, part, title);
    }

    /// <summary>
    /// Date and face are printed once in a part: ReadTitle comes here only if there is no `name`,
    /// because otherwise the name carries both.
    /// </summary>
    ProofLine ReadHeadingWithDate(ProofKind kind, Node part, Node heading)
    {
        var text = AddText(heading);
        var date = part["date"] is { } given ? AddText(given) : "";
        return new(kind, text, date, Face: part.Word("face"));
    }

    /// <summary>
    /// A text written in place belongs to the clue by definition, so it gets the clue's phrase
    /// without the test that FindMarkedPhrase makes for copied passages. `mine` holds for all texts
    /// of the part.
    /// </summary>
    ProofLine ReadText(Node part, Node text) =>
        new(ProofKind.Text, AddText(text), Mark: story.PhraseOf(clue), IsByOwner: part.Flag("mine"));

    /// <summary>Returns the key of a text, which is either used elsewhere, too, or written in place.</summary>
    string AddText(Node node) => story.Texts.Add(node, "^source_" + node.Location.Replace('/', '_'));

    // What is copied from tables

    IEnumerable<ProofLine> CopyRow(Node id, string table, Func<Row, IEnumerable<ProofLine>> copy)
    {
        // The link is added before the row is looked up, so an id without a row is linked too,
        // although it prints nothing.
        story.AddLink(id, table, id.Scalar ?? "");
        return story.Find(table, id.Scalar) is { } row ? copy(row) : [];
    }

    /// <summary>
    /// The cast relies on the row being from mails: a row with another type of record would throw.
    /// The same holds for the casts in the other copy methods.
    /// </summary>
    IEnumerable<ProofLine> CopyMail(Row mail) =>
    [
        new(ProofKind.Title, mail.Get("title")),
        new(ProofKind.Name, mail.Get("sender"), mail.Get("sendTime")),
        .. CopyPassages(Passage.Of((DATA15)mail.Record), "Email/"),
    ];

    IEnumerable<ProofLine> CopyNews(Row news) =>
    [
        new(ProofKind.Title, news.Get("title"), news.Get("newsTime")),
        .. CopyPicture(news, "picname", "News/"),
        .. CopyPassages(Passage.Of((DATA13)news.Record)),
    ];

    /// <summary>
    /// The field `discussid` means something else in each table: in an account it lists posts, in a
    /// post comments, and in a comment the replies, which are comments again.
    /// </summary>
    IEnumerable<ProofLine> CopyPage(Row page) =>
    [
        new(ProofKind.Title, page.Get("nickname"), Face: page.Get("avatar")),
        .. FindLinkedRows(page, "posts", "discussid").SelectMany(CopyPost),
    ];

    IEnumerable<ProofLine> CopyPost(Row post) =>
    [
        new(ProofKind.Name, post.Get("nickname"), post.Get("date"), Face: post.Get("avatar")),
        .. CopyPassages(Passage.Of((DATA16)post.Record)),
        .. CopyPicture(post, "image", "Social/"),
        .. FindLinkedRows(post, "comments", "discussid").SelectMany(CopyCommentWithReplies),
    ];

    /// <summary>
    /// The comment comes first, then its replies. CopyComment doesn't look for replies itself, so
    /// this stops after one level and can't run in circles.
    /// </summary>
    IEnumerable<ProofLine> CopyCommentWithReplies(Row comment) =>
        FindLinkedRows(comment, "comments", "discussid").Prepend(comment).SelectMany(CopyComment);

    IEnumerable<ProofLine> CopyComment(Row comment) =>
    [
        new(ProofKind.Name, comment.Get("nickname"), comment.Get("date"), Face: comment.Get("avatar")),
        .. CopyPassages([Passage.Of((DATA17)comment.Record)]),
    ];

    IEnumerable<ProofLine> CopyChat(Row chat) =>
    [
        new(ProofKind.Title, chat.Get("personnikename"), Face: chat.Get("personavatar")),
        .. FindLinkedRows(chat, "messages", "person").SelectMany(CopyMessage),
    ];

    IEnumerable<ProofLine> CopyMessage(Row message)
    {
        // A notice prints only its title. It has no passages, so no phrase is marked in it and it
        // has no owner.
        var isNotice = message.Get("type") == "3";
        if (isNotice) return [new(ProofKind.Notice, message.Get("title"))];
        var isByOwner = message.Get("chatType") == "0";
        var passages = Passage.Read(message.Get("content"), message.Get("chatTask"), message.Get("highlight"));
        return CopyPassages(passages).Select(line => line with { IsByOwner = isByOwner });
    }

    IEnumerable<ProofLine> CopyContact(Row contact) =>
        [new(ProofKind.Title, contact.Get("name"), contact.Get("phone"), Face: contact.Get("head"))];

    /// <summary>Copies a line on the telephone, said by the contact or by the player.</summary>
    IEnumerable<ProofLine> CopyPhoneLine(Row line)
    {
        // One row holds one speaker: if `frdreply` is empty, the player says `content`; otherwise
        // the contact says `frdreply`, and `content` isn't printed.
        var isByPlayer = line.Get("frdreply") == "";
        var text = line.Get(isByPlayer ? "content" : "frdreply");
        var passages = Passage.Read(text, line.Get("collectID"), line.Get("highlight"));
        return CopyPassages(passages).Select(said => said with { IsByOwner = isByPlayer });
    }

    /// <summary>
    /// Both an empty field and "0" mean that there is no picture. With the folder "News/",
    /// "#c1_harbour" becomes "News/c1_harbour".
    /// </summary>
    static IEnumerable<ProofLine> CopyPicture(Row row, string field, string folder)
    {
        var name = row.Get(field).TrimStart('#');       // such as "#c1_harbour"
        var hasPicture = name is not ("" or "0");
        return hasPicture ? [new(ProofKind.Picture, folder + name)] : [];
    }

    /// <summary>
    /// Keeps the order of words and pictures, and drops empty words and passages of other kinds.
    /// Only words can be marked. Without a folder, the name of a picture is used as it stands.
    /// </summary>
    IEnumerable<ProofLine> CopyPassages(IEnumerable<Passage> passages, string pictureFolder = "")
    {
        foreach (var passage in passages)
            if (passage.Kind == PassageKind.Picture)
                yield return new(ProofKind.Picture, pictureFolder + passage.Text);
            else if (passage.Kind == PassageKind.Words && passage.Text != "")
                yield return new(ProofKind.Text, passage.Text, Mark: FindMarkedPhrase(passage));
    }

    /// <summary>
    /// Returns "" if nothing is to be marked, because the passage doesn't give this clue. A phrase
    /// of the passage itself goes before the one that the story has for the clue.
    /// </summary>
    string FindMarkedPhrase(Passage passage)
    {
        if (!passage.Clues.Contains(clue)) return "";
        return passage.Phrase != "" ? passage.Phrase : story.PhraseOf(clue);
    }

    /// <summary>
    /// Returns rows in the order of the ids. Ids without a row give null, which OfType drops, so
    /// they are left out without a report from here.
    /// </summary>
    IEnumerable<Row> FindLinkedRows(Row row, string table, string field) =>
        row.Node.List(field).Select(id => story.Find(table, id.Scalar)).OfType<Row>();
}
