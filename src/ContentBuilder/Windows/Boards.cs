using Data;

namespace ContentBuilder;

/// <summary>Reads deduction boards: content/boards/4001.yaml and so on. Must run after the tables are read, because the evidence is copied from their texts.</summary>
public sealed class Boards(Story story)
{
    public Board Read(Node node, string id)
    {
        if (node["ID"]?.Scalar != id) story.ReportError(node, $"a board needs its number, and its file the same name: ID: {id}");
        if (node["after"] is null) story.ReportError(node, "a board needs the call that follows: after");
        var goal = story.Id(node, "goal", "goals");
        var clip = node.Number("voice", -1);
        var clues = RequiredList(node, "clues").Select((clue, i) => Clue(clue, $"^board_{id}_clue{i}")).ToArray();
        var pages = RequiredList(node, "pages").Select((page, i) => QuestionPage(page, $"^board_{id}_page{i}")).ToArray();
        var board = new Board(id, clues, pages)
        {
            Goal = goal,
            Title = story.Find("goals", goal)?.Get("title") ?? "",
            Before = story.Id(node, "before", "calls"),
            After = story.Id(node, "after", "calls"),
            // Instead of After, if the player has never rung the contact.
            AfterUncalled = story.Id(node, "uncalled", "calls"),
            Contact = story.Id(node, "contact", "phonebook"),
            Wrong = Text(node, "wrong", $"^board_{id}_wrong"),
            Solved = Text(node, "solved", $"^board_{id}_solved"),
            WrongClip = clip,
            SolvedClip = clip < 0 ? -1 : clip + 1,
            Picture = node["picture"]?.Scalar ?? story.ReportAndReplace(node, "a board ends with a picture: picture: event01/c1_board_result"),
            About = PeopleAskedAbout(node, $"^board_{id}_about"),
            People = Pieces(node["people"], $"^board_{id}_person"),
        };
        CheckGoal(node, id, goal);
        CheckClues(node, goal);
        CheckFound(node, pages);
        return board;
    }

    /// <summary>The people in `about`. They are pieces that also name a clue.</summary>
    BoardPiece[] PeopleAskedAbout(Node board, string key)
    {
        var people = Pieces(board["about"], key);
        var clues = board.List("about").Select(person => story.Id(person, "clue", "clues"));
        return [.. people.Zip(clues, (person, clue) => person with { Clue = clue })];
    }

    /// <summary>Checks that the question of the case names this board, and that the board's voices are those of its chapter.</summary>
    void CheckGoal(Node node, string id, string goal)
    {
        var bank = node["bank"]?.Scalar ?? "";
        if (story.Find("goals", goal) is not { } row) return;
        if (node["voice"] is not null && Voices.ChapterOf(bank) != row.Chapter)
            story.ReportError(node, $"its voices lie in the bank of its chapter: bank: {Voices.BankName(row.Chapter)}");
        if (row.Node["renwu"]?.Scalar != id) story.ReportError(node, $"goal {goal} must name this board: renwu: {id}");
    }

    /// <summary>A page with `found` waits for a click when it is solved. If only some pages did, the player could click once too often, on the next question.</summary>
    void CheckFound(Node node, BoardPage[] pages)
    {
        var onlySomeSayFound = pages.SkipLast(1).Select(page => page.Found != "").Distinct().Count() > 1;
        if (onlySomeSayFound) story.ReportError(node["pages"]!, "all pages but the last say what was `found`, or none does");
    }

    /// <summary>Checks that a board has exactly the clues of its question: then it opens when the player has all of them, and they are enough to solve it.</summary>
    void CheckClues(Node node, string goal)
    {
        var neededIds = story.Rows("clues").Where(clue => clue.Node.List("goals").Any(share => share["goal"]?.Scalar == goal)).Select(clue => clue.Id).ToArray();
        var boardClues = node.List("clues").Select(piece => piece["clue"]).OfType<Node>().ToArray();
        foreach (var clue in boardClues.Where(clue => !neededIds.Contains(clue.Scalar)))
            story.ReportError(clue, $"clue {clue.Scalar} isn't one of goal {goal}, so the board could open without it. In its row: goals: [{{ goal: {goal}, percent: 10 }}]");
        foreach (var id in neededIds.Except(boardClues.Select(clue => clue.Scalar)))
            story.ReportError(node["clues"] ?? node, $"goal {goal} asks for clue {id}, and its board doesn't: clues: - clue: {id}");
    }

    IEnumerable<Node> RequiredList(Node node, string name)
    {
        if (node[name] is null) story.ReportError(node, $"a board needs its {name}");
        return node.List(name);
    }

    string Text(Node node, string name, string key) =>
        node[name] is { } text ? story.Texts.Add(text, key) : story.ReportAndReplace(node, $"there is no {name}");

    // --- questions ---------------------------------------------------------------------------------------------

    BoardPage QuestionPage(Node node, string key)
    {
        var (task, question) = FindTask(node);
        var pieces = Pieces(node["pieces"], key + "_piece");
        var word = node["word"]?.Scalar ?? "";
        var text = question is null ? "" : story.Texts.Add(question, key);
        var page = new BoardPage(task, text, pieces)
        {
            Places = [.. node.List("places").Select((place, i) => story.Texts.Add(place, $"{key}_place{i}"))],
            Talks = [.. node.List("talks").Select((talk, i) => new BoardTalk(Text(talk, "who", $"{key}_who{i}"), Text(talk, "said", $"{key}_said{i}"), Text(talk, "answer", $"{key}_answer{i}")))],
            Mistake = story.Kind<BoardMistake>(node, "mistake", BoardMistake.Stays),
            Wrong = node["wrong"] is { } wrong ? story.Texts.Add(wrong, key + "_wrong") : "",
            Found = node["found"] is { } found ? story.Texts.Add(found, key + "_found") : "",
            Overlay = [.. node.List("overlay").Select(picture => picture.Scalar ?? "")],
            Sides = Pieces(node["sides"], key + "_side"),
            Word = word,
            Letters = string.Concat((word + node["spare"]?.Scalar).Order()),    // sorted, so that they don't spell the word
            Uncovers = [.. node.List("uncovers").Select((part, i) => Detail(part, $"{key}_uncovers{i}"))],
        };
        if (node["mistake"] is { } mistake && node["choose"] is null)
            story.ReportError(mistake, "only a page to `choose` says what its mistake does");
        if (question is not null) CheckAnswer(node, page);
        return page;
    }

    /// <summary>What the player does on a page, and its question. The question's entry is named after the task: `choose: { en: ..., cn: ... }`.</summary>
    (BoardTask Task, Node? Question) FindTask(Node page)
    {
        foreach (var task in Enum.GetValues<BoardTask>())
            if (page[NameOf(task)] is { } question) return (task, question);
        story.ReportError(page, $"a page begins with what the player does, and its question: {string.Join(", ", Enum.GetValues<BoardTask>().Select(NameOf))}");
        return default;

        static string NameOf(BoardTask task) => $"{task}".ToLowerInvariant();
    }

    /// <summary>Checks that a page can be solved, and that the player sees what is needed for it.</summary>
    void CheckAnswer(Node node, BoardPage page)
    {
        var whyUnsolvable = WhyUnsolvable(page);
        if (whyUnsolvable != "") story.ReportError(node, "nobody could solve this page: " + whyUnsolvable);
        var unseen = page.Task switch
        {
            BoardTask.Order when page.Sides is [] && page.Pieces.Any(piece => piece is { Picture: "", Face: "" }) => "each piece has a `picture` or a `face` on its back, or the page two `sides`",
            BoardTask.Turn when page.Pieces.Any(piece => piece.Picture == "") => "each card shows something: picture: event05/c5_window",
            BoardTask.Trace when page.Overlay.Length != 2 => "the arrows lay one picture on another: overlay: [event04/a, event04/b]",
            _ => "",
        };
        if (unseen != "") story.ReportError(node, unseen);
    }

    /// <summary>The reason why a page can't be solved, such as a place without a piece; "" if it can.</summary>
    static string WhyUnsolvable(BoardPage page)
    {
        // `Place` is where a piece belongs, for a wheel the right number, and on a page to slide the piece's row.
        return page.Task switch
        {
            BoardTask.Spell or BoardTask.Write => page.Word == "" ? "which word is right? word: gull" : "",
            BoardTask.Set => CheckWheels(),
            BoardTask.Slide => CheckRows(),
            BoardTask.Match => CheckPlaces(page.Talks.Length),
            BoardTask.Order or BoardTask.Trace => CheckPlaces(page.Pieces.Length),
            BoardTask.Connect or BoardTask.Place when page.Places.Length > 0 => CheckPlaces(page.Places.Length),
            _ => page.Pieces.Any(piece => piece.Right) ? "" : "no piece is right: right: 1",
        };

        string CheckWheels()
        {
            var stuck = page.Pieces.FirstOrDefault(wheel => wheel.Place < 1 || wheel.Place > wheel.MaxNumber);
            return stuck is null ? "" : $"a wheel from 1 to {stuck.MaxNumber} never shows {stuck.Place}";
        }

        string CheckRows()
        {
            var rows = page.Pieces.Select(piece => piece.Place).Where(row => row >= 0);
            var solvableRows = page.Pieces.Where(piece => piece.Right).Select(piece => piece.Place);
            return rows.Except(solvableRows).ToArray() is [var row, ..] ? $"no piece is right in row {row}: right: 1" : "";
        }

        // Every place has a piece, and every piece a place.
        string CheckPlaces(int count)
        {
            if (count == 0) return "there is nothing on it";
            var filled = page.Pieces.Select(piece => piece.Place).Where(place => place >= 0).ToArray();
            if (Enumerable.Range(0, count).Except(filled).ToArray() is [var empty, ..])
                return $"no piece belongs to place {empty}: at: {empty}";
            return filled.Max() >= count ? $"a piece is at {filled.Max()}, and the last place is {count - 1}" : "";
        }
    }

    BoardDetail Detail(Node node, string key)
    {
        var (left, top, width, height) = CloseUps.ReadArea(story, node);
        return new(story.Texts.Add(node, key), node["picture"]?.Scalar ?? story.ReportAndReplace(node, "which picture is it a part of? picture: Image/c3_room"), left, top, width, height);
    }

    BoardPiece[] Pieces(Node? list, string key) =>
        [.. (list?.Items ?? []).Select((piece, i) => new BoardPiece(story.Texts.Add(piece, key + i),
        Right: piece.Flag("right"), Place: piece.Number("at", -1), Picture: piece["picture"]?.Scalar ?? "", Face: piece["face"]?.Scalar ?? "",
        MaxNumber: piece.Number("of", fallback: 12, min: 2, max: 99), CardLabel: piece["letter"]?.Scalar ?? "", Turned: piece.Flag("turned")))];

    // --- evidence ----------------------------------------------------------------------------------------------

    BoardClue Clue(Node node, string key)
    {
        var clue = story.Id(node, "clue", "clues");
        var source = Papers(node.List("source"), clue);
        if (source.Length == 0) story.ReportError(node, "the player must be able to read it again: source: { mail: 1500002 }");
        return new(clue, Text(node, "label", key), source);
    }

    /// <summary>Each part of a source gets its own paper; one with only a name and texts continues the paper before.</summary>
    ProofPaper[] Papers(IEnumerable<Node> parts, string clue)
    {
        var papers = new List<ProofPaper>();
        foreach (var part in parts)
        {
            var (kind, lines) = (PaperKindOf(part), SourceLines(part, clue).ToArray());
            if (kind is null && papers is [.., var previous])
            {
                papers[^1] = previous with { Lines = [.. previous.Lines, .. lines] };
                continue;
            }
            if (kind is null) story.ReportError(part, $"on which paper is it printed? paper: {EnumText.ListNames<PaperKind>()}");
            papers.Add(new(kind ?? default, lines));
        }
        return [.. papers];
    }

    PaperKind? PaperKindOf(Node part)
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

    IEnumerable<ProofLine> SourceLines(Node node, string clue)
    {
        foreach (var (kind, value) in node.Entries)
        {
            // The row whose id is the entry's value.
            Row? FindRow(string table)
            {
                var id = value.Scalar ?? "";
                story.AddLink(value, table, id);
                return story.Find(table, id);
            }
            var lines = kind switch
            {
                "mail" => FindRow("mails") is { } mail ? Mail(mail, clue) : [],
                // A person's page, which belongs to an account.
                "page" => FindRow("accounts") is { } page ? Page(page, clue) : [],
                "post" => FindRow("posts") is { } post ? Post(post, clue) : [],
                "chat" => FindRow("contacts") is { } chat ? Chat(chat, clue) : [],
                "news" => FindRow("news") is { } news ? News(news, clue) : [],
                "telephone" => FindRow("phonebook") is { } contact ? [new(ProofKind.Title, contact.Get("name"), contact.Get("phone"), Face: contact.Get("head"))] : [],
                "said" => value.Items.SelectMany(line => PhoneLine(line, clue)),
                "picture" => [new(ProofKind.Picture, value.Scalar ?? "")],
                "searched" => [new(ProofKind.Searched, value.Scalar ?? "")],
                // The date is printed beside the name, or beside the title if there is no name.
                "title" => [node["name"] is null ? HeadingWithDate(ProofKind.Title, node, value) : new(ProofKind.Title, SourceText(value))],
                "name" => [HeadingWithDate(ProofKind.Name, node, value)],
                "texts" => value.Items.Select(text => new ProofLine(ProofKind.Text, SourceText(text), Mark: story.PhraseOf(clue), IsByOwner: node.Flag("mine"))),
                "paper" or "date" or "face" or "mine" => [],       // read with the other entries
                _ => [new(ProofKind.Text, story.ReportAndReplace(value, $"a source is a mail, page, post, chat, news, picture, searched picture, telephone, or texts with a title, not {kind}"))],
            };
            foreach (var line in lines) yield return line;
        }
    }

    /// <summary>The heading of a source beside which its date and face are printed: the name, or the title if there is no name.</summary>
    ProofLine HeadingWithDate(ProofKind kind, Node source, Node heading)
    {
        var text = SourceText(heading);
        var date = source["date"] is { } given ? SourceText(given) : "";
        return new(kind, text, date, Face: source["face"]?.Scalar ?? "");
    }

    /// <summary>The key of a text in a source, which is either used elsewhere, too, or written in place.</summary>
    string SourceText(Node node) =>
        node.Scalar is ['^', ..] key ? story.Texts.Add(node, key) : story.Texts.Add(node, "^source_" + node.Location.Replace('/', '_'));

    IEnumerable<ProofLine> Mail(Row mail, string clue) =>
    [
        new(ProofKind.Title, mail.Get("title")), new(ProofKind.Name, mail.Get("sender"), mail.Get("sendTime")),
        .. PassageLines(Passage.Of((DATA15)mail.Record), clue, "Email/"),
    ];

    IEnumerable<ProofLine> News(Row news, string clue)
    {
        yield return new(ProofKind.Title, news.Get("title"), news.Get("newsTime"));
        if (PictureOf(news, "picname") is { } picture) yield return new(ProofKind.Picture, "News/" + picture);
        foreach (var line in PassageLines(Passage.Of((DATA13)news.Record), clue)) yield return line;
    }

    /// <summary>The picture that a row names, such as "#c1_harbour"; null for none, which is "", "0" or "#0".</summary>
    static string? PictureOf(Row row, string field)
    {
        var name = row.Get(field).TrimStart('#');
        return name is "" or "0" ? null : name;
    }

    IEnumerable<ProofLine> Page(Row page, string clue) =>
        LinkedRows(page, "posts", "discussid").SelectMany(post => Post(post, clue)).Prepend(new(ProofKind.Title, page.Get("nickname"), Face: page.Get("avatar")));

    IEnumerable<ProofLine> Post(Row post, string clue)
    {
        yield return new(ProofKind.Name, post.Get("nickname"), post.Get("date"), Face: post.Get("avatar"));
        foreach (var line in PassageLines(Passage.Of((DATA16)post.Record), clue)) yield return line;
        if (PictureOf(post, "image") is { } picture) yield return new(ProofKind.Picture, "Social/" + picture);
        var commentsAndReplies = LinkedRows(post, "comments", "discussid").SelectMany(comment => LinkedRows(comment, "comments", "discussid").Prepend(comment));
        foreach (var comment in commentsAndReplies)
        {
            yield return new(ProofKind.Name, comment.Get("nickname"), comment.Get("date"), Face: comment.Get("avatar"));
            var said = Passage.Of((DATA17)comment.Record);
            foreach (var line in PassageLines([said], clue)) yield return line;
        }
    }

    IEnumerable<ProofLine> Chat(Row chat, string clue)
    {
        yield return new(ProofKind.Title, chat.Get("personnikename"), Face: chat.Get("personavatar"));
        foreach (var message in LinkedRows(chat, "messages", "person"))
        {
            var isNotice = message.Get("type") == "3";
            if (isNotice)
            {
                yield return new(ProofKind.Notice, message.Get("title"));
                continue;
            }
            var isByOwner = message.Get("chatType") == "0";
            foreach (var line in PassageLines(Passage.Read(message.Get("content"), message.Get("chatTask"), message.Get("highlight")), clue))
                yield return line with { IsByOwner = isByOwner };
        }
    }

    /// <summary>A line on the telephone, said by the contact or by the player.</summary>
    IEnumerable<ProofLine> PhoneLine(Node node, string clue)
    {
        var id = node.Scalar ?? "";
        story.AddLink(node, "phonelines", id);
        if (story.Find("phonelines", id) is not { } line) return [];
        var isByPlayer = line.Get("frdreply") == "";
        var text = line.Get(isByPlayer ? "content" : "frdreply");
        return PassageLines(Passage.Read(text, line.Get("collectID"), line.Get("highlight")), clue).Select(said => said with { IsByOwner = isByPlayer });
    }

    static IEnumerable<Row> LinkedRows(Row row, string table, string field) =>
        row.Node.List(field).Select(item => row.Story.Find(table, item.Scalar)).OfType<Row>();

    IEnumerable<ProofLine> PassageLines(IEnumerable<Passage> passages, string clue, string pictureFolder = "")
    {
        foreach (var passage in passages)
            if (passage.Kind == PassageKind.Picture) yield return new(ProofKind.Picture, pictureFolder + passage.Text);
            else if (passage.Kind == PassageKind.Words && passage.Text != "")
                yield return new(ProofKind.Text, passage.Text, Mark: passage.Clues.Contains(clue) ? PhraseIn(passage) : "");

        string PhraseIn(Passage passage) => passage.Phrase != "" ? passage.Phrase : story.PhraseOf(clue);
    }
}
