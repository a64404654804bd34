using System.Globalization;
using Data;
using static ContentBuilder.Converters;
using static ContentBuilder.Paragraphs;

namespace ContentBuilder;

// Converters and fields that only some of the tables need.
partial record Table
{
    /// <summary>A field with one of a few numbers.</summary>
    static Field Choice(string name, params string[] numbers) => One(name, OneOf(name, numbers), fallback: "0");

    /// <summary>A field for yes (1) or no (0, or left out).</summary>
    static Field Flag(string name, string yes = "1") => new(name, (row, _) =>
    {
        if (row.Node.Flag(name)) row.Set(name, yes);
    });

    /// <summary>A field that keeps its value if the entry is left out.</summary>
    static Field IfGiven(string name, Action<Row, Node> fill) => new(name, (row, node) =>
    {
        if (node is not null) fill(row, node);
    });

    static Converter Percent => Between(1, 100);
    static Converter Count => Between(0, int.MaxValue);

    static Converter Between(int least, int greatest) => cell =>
    {
        var isNumber = int.TryParse(Scalar(cell), out var number);
        if (isNumber && number >= least && number <= greatest) return number.ToString();
        return cell.Story.ReportAndReplace(cell.Node, $"{cell.Node.Scalar} is no number from {least} to {greatest}");
    };

    /// <summary>Converts the number of an enum value.</summary>
    static Converter EnumNumber<T>() where T : struct, Enum => cell =>
    {
        var number = Scalar(cell);
        var isNumber = number is [>= '0' and <= '9', ..];     // ToEnum also accepts names, which the tables can't hold
        if (isNumber && number.ToEnum<T>() is not null) return number;
        var allowed = Enum.GetValues<T>().Select(kind => $"{kind:D} {kind.ToString().ToLowerInvariant()}");
        return cell.Story.ReportAndReplace(cell.Node, $"{number} is none of {string.Join(", ", allowed)}");
    };

    static string Tool(Cell cell) => OneOf("tool", Tools)(cell);

    // Boards, and what the player needs before something is offered

    static string Board(Cell cell)
    {
        var board = Scalar(cell);
        if (!cell.Story.HasFile("boards", board) && !cell.Story.IsUnfinished(cell.Node))
            cell.Story.ReportError(cell.Node, $"there is no boards/{board}.yaml");
        return board;
    }

    static string ClueOrBoard(Cell cell) => BoardOrMentionedId(cell, "clues");
    static string CallOrBoard(Cell cell) => BoardOrMentionedId(cell, "calls");

    /// <summary>Returns the id of a board, which has four digits, or else of a row that is only named here.</summary>
    static string BoardOrMentionedId(Cell cell, string table)
    {
        var isBoard = cell.Node.Scalar is ['4', _, _, _];
        if (isBoard) return Board(cell);
        var id = Scalar(cell);
        cell.Story.AddMention(cell.Node, table, id);
        return id;
    }

    // Clues

    static void SetPageOfClue(Row clue, Node page)
    {
        clue.Set("link", "1");
        clue.Set("image", "#" + ReadId(new(clue, page), "pages"));
    }

    /// <summary>
    /// Reads where a clue is found if no paragraph names it: in a window that gives it by itself, in the text that contains its
    /// phrase, or in its own picture. Whatever shows that text or picture marks the clue.
    /// </summary>
    static void SetPlaceOfClue(Row clue, Node place)
    {
        clue.Story.ObtainableClues.Add(clue.Id);
        var isOwnPicture = place.Scalar == clue.Node["image"]?.Scalar;
        if (isOwnPicture || place.IsTextKey) clue.Set("sources", place.Scalar!);
        if (place.IsTextKey) clue.Story.RequirePhrase(place, place.Scalar!, clue.Get("message"));
    }

    // Pages and accounts

    /// <summary>Returns what a page of the browser shows: an account, an article or a site.</summary>
    static string PageContent(Cell cell) => cell.Row.Node["type"]?.Scalar switch
    {
        "1" => ReadId(cell, "accounts"),
        "2" => ReadId(cell, "news"),
        _ => Scalar(cell),
    };

    static void SetAccountType(Row account, Node? type)
    {
        if (type is null) account.Story.ReportError(account.Node, "what is this? type: 1 social page, 2 mailbox, 3 chat");
        else One("type", OneOf("type", "1", "2", "3")).Fill(account, type);
    }

    /// <summary>Converts the id of an account of one type.</summary>
    /// <param name="what">What such an account has, for the error message.</param>
    static Converter Account(string type, string what) => cell =>
    {
        var id = ReadId(cell, "accounts");
        var account = cell.Story.Find("accounts", id);
        if (account is null || account.Node["type"]?.Scalar == type) return id;
        return cell.Story.ReportAndReplace(cell.Node, $"{id} has no {what}: it needs an account of type {type}");
    };

    /// <summary>Converts an id in one of three tables, for a social page, a mailbox or a chat.</summary>
    static Converter IdByAccountType(string ofSocialPage, string ofMailbox, string ofChat) => cell =>
    {
        var table = cell.Row.Node["type"]?.Scalar switch { "2" => ofMailbox, "3" => ofChat, _ => ofSocialPage };
        return ReadId(cell, table);
    };

    // Chapters and their goals

    static void SetDate(Row chapter, Node? node)
    {
        if (!DateTime.TryParse(node?.Scalar, CultureInfo.InvariantCulture, out var date))
        {
            chapter.Story.ReportError(node ?? chapter.Node, "a chapter needs its date, like 2021-04-15 20:15");
            return;
        }
        var milliseconds = new DateTimeOffset(date, TimeSpan.Zero).ToUnixTimeMilliseconds();
        chapter.Set("date", milliseconds.ToString());
    }

    static void ReadContestGoal(Row goal, Node? _)
    {
        if (goal.Node.Flag("contest")) goal.Story.ContestGoals.Add(goal.Id);
    }

    // Targets of break-ins

    static string TargetAddress(Cell cell)
    {
        var isTelephone = cell.Row.Node["method"]?.Scalar == "0";
        return isTelephone ? Text(cell) : Scalar(cell);
    }

    /// <summary>Sets the files on a server; for a lamp of the hunt the name of the game behind it.</summary>
    static void SetServerContent(Row target, Node? node)
    {
        var isGame = node?.Scalar is [var first, ..] && !char.IsDigit(first);
        var field = isGame ? One("file", Scalar) : PrefixedList("file", Id("serverfiles"));
        field.Fill(target, node);
    }

    /// <summary>Sets what a file shows, or the files in a folder.</summary>
    static void SetFileContent(Row file, Node? node)
    {
        var isFile = file.Node["type"]?.Scalar == "1";
        var field = isFile ? One("files", Scalar) : PrefixedList("files", Id("serverfiles"), fallback: "");
        field.Fill(file, node);
    }

    // Cards of the opinion game. The player puts each into one of two boxes: to spread the news, or to hush it up.

    static void SetBoxes(Row card, Node? calms)
    {
        if (calms is null)
        {
            card.Story.ReportError(card.Node, "a card calms in one of the boxes: calms");
            return;
        }
        var calmingBox = OneOf("box", "spread", "hush", "neither")(new(card, calms));
        card.Set("up", DescribeBox(card, "spread", calmingBox));
        card.Set("down", DescribeBox(card, "hush", calmingBox));
    }

    /// <summary>Returns the card that follows from a box, and whether the box calms, such as "4300002;1".</summary>
    static string DescribeBox(Row card, string box, string calmingBox)
    {
        var next = card.Node["next"];       // the same for both boxes, or a map with both
        var nextId = next is null ? None : ReadId(new(card, next[box] ?? next), "opinion");
        var calms = box == calmingBox ? 1 : 0;
        return $"{nextId};{calms}";
    }

    static void SetWokenGroup(Row card, Node? wakes)
    {
        var group = wakes?["group"];
        card.Set("penzitype", group is null ? "-1" : Between(0, 5)(new(card, group)));
        if (wakes?["box"] is not { } node) return;
        var box = OneOf("box", "spread", "hush")(new(card, node));
        card.Set("chufa", box == "spread" ? "1" : "-1");
    }

    // Conversations

    /// <summary>
    /// The fields of a line in a chat or on the telephone. With `frdreply` the contact says it, with `content` the player.
    /// `replyBtn` lists the lines that can follow.
    /// </summary>
    static Field[] ConversationFields(string table) =>
    [
        new("frdreply", SetLineOfContact),
        IfGiven("content", SetLineOfPlayer),
        IfGiven("title", One("title", Text).Fill),
        PrefixedList("replyBtn", Id(table)),
        new("replyType", SetReplyType),
    ];

    static void SetLineOfContact(Row line, Node? said)
    {
        line.Set("collectID", "#0");       // no clue, unless the line has one
        if (said is not null) SetLine(line, said, "frdreply");
    }

    static void SetLineOfPlayer(Row line, Node said)
    {
        SetLine(line, said, "content");
        var hasLabel = line.Node["title"] is not null;      // on the button with which the player chooses the line
        if (!hasLabel) line.Set("title", line.Get("content"));
    }

    /// <summary>Sets a text with its clue, or the name of a picture, sticker or card.</summary>
    static void SetLine(Row line, Node said, string name)
    {
        var isText = line.Node["infoType"]?.Scalar is null or "0.0";     // the number of a LineKind, always written with ".0"
        var field = isText ? OneParagraph(name, "collectID", "highlight") : One(name, Scalar);
        field.Fill(line, said);
    }

    static void SetReplyType(Row line, Node? given) =>
        One("replyType", OneOf("replyType", "0", "1", "2", "3"), fallback: DefaultReplyType(line)).Fill(line, given);

    /// <summary>Returns how a conversation goes on, which follows from the lines after this one.</summary>
    static string DefaultReplyType(Row line)
    {
        const string playerChooses = "0", contactContinues = "1", talkEnds = "2", playerHasOneLine = "3";
        var nextLines = line.Node.List("replyBtn").ToArray();
        if (nextLines.Length == 0) return talkEnds;
        if (nextLines.Length > 1) return playerChooses;
        var nextLine = line.Story.Find(line.Table.Name, nextLines[0].Scalar);
        var isByContact = nextLine?.Node["frdreply"] is not null;
        return isByContact ? contactContinues : playerHasOneLine;
    }

    /// <summary>Sets the content of an earlier message in a chat.</summary>
    static void SetMessageContent(Row message, Node? node)
    {
        var isPicture = message.Node["type"]?.Scalar is "1" or "2";     // a photograph or a sticker
        var field = isPicture ? One("content", Scalar) : OneParagraph("content", "chatTask", "highlight");
        field.Fill(message, node);
    }

    static void SetChatWindow(Row line, Node window)
    {
        line.Story.CheckName(window, "window", "Chat/" + window.Scalar, typeof(WindowName));
        line.Set("yuzhijianname", Scalar(new(line, window)));
    }

    static string SecondCall(Cell cell) => cell.Node.Scalar == "1" ? "1" : ReadId(cell, "phonebook");
}
