using Data;

namespace ContentBuilder;

/// <summary>
/// Reads deduction boards: content/boards/4001.yaml and so on. Must run after the tables are read, because the evidence is copied
/// from their texts.
/// </summary>
public sealed class Boards(Story story)
{
    public Board Read(Node node, string id)
    {
        var key = "^board_" + id;
        if (node["ID"]?.Scalar != id) story.ReportError(node, $"a board needs its number, and its file the same name: ID: {id}");
        if (node["after"] is null) story.ReportError(node, "a board needs the call that follows: after");
        var goal = story.Id(node, "goal", "goals");
        var clip = node.Number("voice", -1);
        var clues = ReadRequiredList(node, "clues").Select((clue, i) => ReadClue(clue, $"{key}_clue{i}")).ToArray();
        var pages = ReadRequiredList(node, "pages").Select((page, i) => ReadPage(page, $"{key}_page{i}")).ToArray();
        var board = new Board(id, clues, pages)
        {
            Goal = goal,
            Title = story.Find("goals", goal)?.Get("title") ?? "",
            Before = story.Id(node, "before", "calls"),
            After = story.Id(node, "after", "calls"),
            // Instead of After, if the player has never rung the contact.
            AfterUncalled = story.Id(node, "uncalled", "calls"),
            Contact = story.Id(node, "contact", "phonebook"),
            Wrong = ReadRequiredText(node, "wrong", key + "_wrong"),
            Solved = ReadRequiredText(node, "solved", key + "_solved"),
            WrongClip = clip,
            SolvedClip = clip < 0 ? -1 : clip + 1,
            Picture = node["picture"]?.Scalar
                ?? story.ReportAndReplace(node, "a board ends with a picture: picture: event01/c1_board_result"),
            About = ReadPeopleAskedAbout(node, key + "_about"),
            People = ReadPieces(node, "people", key + "_person"),
        };
        CheckGoal(node, id, goal);
        CheckClues(node, goal);
        CheckFound(node, pages);
        return board;
    }

    /// <summary>Reads the people in `about`. They are pieces that also name a clue.</summary>
    BoardPiece[] ReadPeopleAskedAbout(Node board, string key)
    {
        var people = ReadPieces(board, "about", key);
        var clues = board.List("about").Select(person => story.Id(person, "clue", "clues"));
        return [.. people.Zip(clues, (person, clue) => person with { Clue = clue })];
    }

    BoardClue ReadClue(Node node, string key)
    {
        var clue = story.Id(node, "clue", "clues");
        var papers = new Evidence(story, clue).ReadPapers(node.List("source"));
        if (papers is []) story.ReportError(node, "the player must be able to read it again: source: { mail: 1500002 }");
        return new(clue, ReadRequiredText(node, "label", key), papers);
    }

    IEnumerable<Node> ReadRequiredList(Node node, string name)
    {
        if (node[name] is null) story.ReportError(node, $"a board needs its {name}");
        return node.List(name);
    }

    string ReadRequiredText(Node node, string name, string key)
    {
        if (node[name] is not { } text) return story.ReportAndReplace(node, $"there is no {name}");
        return story.Texts.Add(text, key);
    }

    // Checks of the whole board

    /// <summary>Checks that the question of the case names this board, and that its voices are those of the chapter.</summary>
    void CheckGoal(Node node, string id, string goal)
    {
        if (story.Find("goals", goal) is not { } row) return;
        var hasVoice = node["voice"] is not null;
        if (hasVoice && Voices.ChapterOf(node.Word("bank")) != row.Chapter)
            story.ReportError(node, $"its voices lie in the bank of its chapter: bank: {Voices.BankName(row.Chapter)}");
        if (row.Node["renwu"]?.Scalar != id) story.ReportError(node, $"goal {goal} must name this board: renwu: {id}");
    }

    /// <summary>Checks that a board has exactly the clues of its question, which open it and are enough to solve it.</summary>
    void CheckClues(Node node, string goal)
    {
        var neededClues = story.Rows("clues").Where(IsNeeded).Select(clue => clue.Id).ToArray();
        var boardClues = node.List("clues").Select(clue => clue["clue"]).OfType<Node>().ToArray();
        foreach (var clue in boardClues.Where(clue => !neededClues.Contains(clue.Scalar)))
            story.ReportError(clue, $"clue {clue.Scalar} isn't one of goal {goal}, so the board could open without it. "
                + $"In its row: goals: [{{ goal: {goal}, percent: 10 }}]");
        foreach (var clue in neededClues.Except(boardClues.Select(clue => clue.Scalar)))
            story.ReportError(node["clues"] ?? node,
                $"goal {goal} asks for clue {clue}, and its board doesn't: clues: - clue: {clue}");

        bool IsNeeded(Row clue) => clue.Node.List("goals").Any(share => share["goal"]?.Scalar == goal);
    }

    /// <summary>
    /// Checks that either all pages say what was `found`, or none does. Those that do wait for a click when they are solved, so
    /// the player could click once too often, on the next question.
    /// </summary>
    void CheckFound(Node node, BoardPage[] pages)
    {
        var pagesBeforeLast = pages.SkipLast(1).ToArray();
        var pagesWithFound = pagesBeforeLast.Count(page => page.Found != "");
        if (pagesWithFound > 0 && pagesWithFound < pagesBeforeLast.Length)
            story.ReportError(node["pages"]!, "all pages but the last say what was `found`, or none does");
    }

    // Pages, each with a question

    BoardPage ReadPage(Node node, string key)
    {
        var (task, question) = FindTask(node);
        var pieces = ReadPieces(node, "pieces", key + "_piece");
        var word = node.Word("word");
        var text = question is null ? "" : story.Texts.Add(question, key);
        var page = new BoardPage(task, text, pieces)
        {
            Places = [.. node.List("places").Select((place, i) => story.Texts.Add(place, $"{key}_place{i}"))],
            Talks = [.. node.List("talks").Select((talk, i) => ReadTalk(talk, key, i))],
            Mistake = story.Kind<BoardMistake>(node, "mistake", BoardMistake.Stays),
            Wrong = node["wrong"] is { } wrong ? story.Texts.Add(wrong, key + "_wrong") : "",
            Found = node["found"] is { } found ? story.Texts.Add(found, key + "_found") : "",
            Overlay = [.. node.List("overlay").Select(picture => picture.Scalar ?? "")],
            Sides = ReadPieces(node, "sides", key + "_side"),
            Word = word,
            Letters = string.Concat((word + node.Word("spare")).Order()),    // sorted, so that they don't spell the word
            Uncovers = [.. node.List("uncovers").Select((part, i) => ReadDetail(part, $"{key}_uncovers{i}"))],
        };
        if (node["mistake"] is { } mistake && node["choose"] is null)
            story.ReportError(mistake, "only a page to `choose` says what its mistake does");
        if (question is not null) CheckPage(node, page);
        return page;
    }

    /// <summary>Returns what the player does on a page, and its question, as in `choose: { en: ..., cn: ... }`.</summary>
    (BoardTask Task, Node? Question) FindTask(Node page)
    {
        var tasks = Enum.GetValues<BoardTask>();
        foreach (var task in tasks)
            if (page[NameOf(task)] is { } question) return (task, question);
        var names = string.Join(", ", tasks.Select(NameOf));
        story.ReportError(page, $"a page begins with what the player does, and its question: {names}");
        return default;

        static string NameOf(BoardTask task) => $"{task}".ToLowerInvariant();
    }

    BoardPiece[] ReadPieces(Node node, string name, string key) =>
        [.. node.List(name).Select((piece, i) => ReadPiece(piece, key + i))];

    BoardPiece ReadPiece(Node node, string key) => new(story.Texts.Add(node, key))
    {
        Right = node.Flag("right"),
        Place = node.Number("at", -1),
        Picture = node.Word("picture"),
        Face = node.Word("face"),
        MaxNumber = node.Number("of", fallback: 12, min: 2, max: 99),
        CardLabel = node.Word("letter"),
        Turned = node.Flag("turned"),
    };

    BoardTalk ReadTalk(Node node, string key, int index)
    {
        var person = ReadRequiredText(node, "who", $"{key}_who{index}");
        var said = ReadRequiredText(node, "said", $"{key}_said{index}");
        var answer = ReadRequiredText(node, "answer", $"{key}_answer{index}");
        return new(person, said, answer);
    }

    BoardDetail ReadDetail(Node node, string key)
    {
        var (left, top, width, height) = CloseUps.ReadArea(story, node);
        if (node["picture"] is null) story.ReportError(node, "which picture is it a part of? picture: Image/c3_room");
        return new(story.Texts.Add(node, key), node.Word("picture"), left, top, width, height);
    }

    // Checks of a page

    /// <summary>Checks that a page can be solved, and that the player sees what is needed for it.</summary>
    void CheckPage(Node node, BoardPage page)
    {
        var whyUnsolvable = WhyUnsolvable(page);
        if (whyUnsolvable != "") story.ReportError(node, "nobody could solve this page: " + whyUnsolvable);
        var missingPicture = FindMissingPicture(page);
        if (missingPicture != "") story.ReportError(node, missingPicture);
    }

    static string FindMissingPicture(BoardPage page) => page.Task switch
    {
        BoardTask.Order when page.Sides is [] && page.Pieces.Any(piece => piece is { Picture: "", Face: "" }) =>
            "each piece has a `picture` or a `face` on its back, or the page two `sides`",
        BoardTask.Turn when page.Pieces.Any(piece => piece.Picture == "") =>
            "each card shows something: picture: event05/c5_window",
        BoardTask.Trace when page.Overlay.Length != 2 =>
            "the arrows lay one picture on another: overlay: [event04/a, event04/b]",
        _ => "",
    };

    /// <summary>Returns the reason why a page can't be solved, such as a place without a piece; "" if it can.</summary>
    static string WhyUnsolvable(BoardPage page)
    {
        switch (page.Task)
        {
            case BoardTask.Spell or BoardTask.Write: return page.Word == "" ? "which word is right? word: gull" : "";
            case BoardTask.Set: return FindStuckWheel(page.Pieces);
            case BoardTask.Slide: return FindRowWithoutAnswer(page.Pieces);
            case BoardTask.Match: return FindWrongPlace(page.Pieces, page.Talks.Length);
            case BoardTask.Order or BoardTask.Trace: return FindWrongPlace(page.Pieces, page.Pieces.Length);
            case BoardTask.Connect or BoardTask.Place when page.Places.Length > 0:
                return FindWrongPlace(page.Pieces, page.Places.Length);
            default: return page.Pieces.Any(piece => piece.Right) ? "" : "no piece is right: right: 1";
        }
    }

    /// <summary>Finds a wheel that can't be set to its right number, which is its `Place`.</summary>
    static string FindStuckWheel(BoardPiece[] wheels)
    {
        var stuck = Array.Find(wheels, wheel => wheel.Place < 1 || wheel.Place > wheel.MaxNumber);
        return stuck is null ? "" : $"a wheel from 1 to {stuck.MaxNumber} never shows {stuck.Place}";
    }

    /// <summary>Finds a row without a right piece. On a page to slide, the `Place` of a piece is its row.</summary>
    static string FindRowWithoutAnswer(BoardPiece[] pieces)
    {
        var rows = pieces.Where(piece => piece.Place >= 0).GroupBy(piece => piece.Place);
        var unsolvable = rows.FirstOrDefault(row => !row.Any(piece => piece.Right));
        return unsolvable is null ? "" : $"no piece is right in row {unsolvable.Key}: right: 1";
    }

    /// <summary>Finds a place without a piece, or a piece without a place.</summary>
    static string FindWrongPlace(BoardPiece[] pieces, int placeCount)
    {
        if (placeCount == 0) return "there is nothing on it";
        for (var place = 0; place < placeCount; place++)
            if (pieces.All(piece => piece.Place != place)) return $"no piece belongs to place {place}: at: {place}";
        var lastPlace = pieces.Max(piece => piece.Place);
        return lastPlace >= placeCount ? $"a piece is at {lastPlace}, and the last place is {placeCount - 1}" : "";
    }
}
