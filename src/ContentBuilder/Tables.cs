using System.Globalization;
using Data;
using static ContentBuilder.Converters;

namespace ContentBuilder;

/// <summary>Describes how a file in YAML becomes a table. It lists the fields that are more than a plain word or number; all others are copied as they are.</summary>
public sealed record Table(string Name, string DataName, Type Record, Type Array, params Field[] Fields)
{
    static Table Of<TRecord, TArray>(string file, string data, params Field[] fields) =>
        new(file, data, typeof(TRecord), typeof(TArray), fields);

    /// <summary>Numbers of the tools in the dock.</summary>
    public static readonly string[] Tools = ["0", "1", "2", "4", "5", "6", "8", "9", "10", "11", "12", "13", "15"];
    static readonly Converter Tool = OneOf("tool", Tools);
    static readonly Converter Board = (row, node, key) =>
    {
        var board = Scalar(row, node, key);
        if (!row.Story.HasFile("boards", board) && !row.Story.IsUnfinished(node))
            row.Story.ReportError(node, $"there is no boards/{board}.yaml");
        return board;
    };

    /// <summary>A field with one of a few numbers.</summary>
    static Field Choice(string name, params string[] numbers) => One(name, OneOf(name, numbers), fallback: "0");

    /// <summary>The number of an enum value.</summary>
    static Converter EnumNumber<T>() where T : struct, Enum => (row, node, key) =>
    {
        var number = Scalar(row, node, key);
        var isNumber = number is [>= '0' and <= '9', ..];     // ToEnum also accepts names, which the tables can't hold
        if (isNumber && number.ToEnum<T>() is not null) return number;
        var allowed = Enum.GetValues<T>().Select(kind => $"{kind:D} {kind.ToString().ToLowerInvariant()}");
        return row.Story.ReportAndReplace(node, $"{number} is none of {string.Join(", ", allowed)}");
    };

    /// <summary>A whole number within limits.</summary>
    static Converter Between(int least, int greatest) =>
        (row, node, key) => int.TryParse(Scalar(row, node, key), out var number) && number >= least && number <= greatest ? $"{number}"
        : row.Story.ReportAndReplace(node, $"{node.Scalar} is no number from {least} to {greatest}");
    static readonly Converter Percent = Between(1, 100), Count = Between(0, int.MaxValue);

    /// <summary>A field for yes (1) or no (0, or left out).</summary>
    static Field Flag(string name, string yes = "1") => new(name, (row, _) => { if (row.Node.Flag(name)) row.Set(name, yes); });

    /// <summary>The id of an account of one type.</summary>
    static Converter Account(string type, string what) => (row, node, key) =>
    {
        var id = Id("accounts")(row, node, key);
        if (row.Story.Find("accounts", id) is not { } account || account.Node["type"]?.Scalar == type) return id;
        return row.Story.ReportAndReplace(node, $"{id} has no {what}: it needs an account of type {type}");
    };

    /// <summary>The `eventid` of a page that can be found in every chapter.</summary>
    public const string EveryChapter = "111111";

    /// <summary>Where a card of the opinion game is put: 1 to spread it, -1 to hush it up.</summary>
    static readonly Converter Box = (row, node, key) => OneOf("box", "spread", "hush")(row, node, key) == "spread" ? "1" : "-1";

    // What the player needs before something is offered
    static readonly Converter ClueOrBoard = BoardOrRow("clues"), CallOrBoard = BoardOrRow("calls");

    /// <summary>The id of a board, which has four digits, or else of a row in a table.</summary>
    static Converter BoardOrRow(string table) => (row, node, key) =>
    {
        var isBoard = node.Scalar is ['4', _, _, _];
        return isBoard ? Board(row, node, key) : Id(table, isLink: false)(row, node, key);
    };

    /// <summary>All tables. The clues come first, because the phrases of all other texts are looked up in them.</summary>
    public static readonly Table[] All =
    [
        Of<DATA1, DATA1_ARRAY>("clues", "data1",
            One("title", Text), One("message", Text), Choice("sign", "0", "1", "2", "3", "4", "5", "6", "7"), Choice("form", "0", "3", "4", "5", "8", "9"),
            Prefixed("role", Id("persons")), PrefixedList("label", Tool, fallback: ""),
            ParallelLists("goals", new("missionID", "goal", Id("goals"), "#"), new("aimspercent", "percent", Percent, "#")),
            Prefixed("percent", Percent), Prefixed("passwordID", Clue), Choice("passwordnumber", "1", "2", "3", "4", "5", "6", "7"),
            One("image", TextOrLiteral), new("page", (row, node) =>
            {
                if (node is null) return;
                row.Set("link", "1");
                row.Set("image", "#" + Id("pages")(row, node, NoKey));
            }),
            Prefixed("track", Id("tracking")), PrefixedList("needotherid", Id("clues")),
            Prefixed("videoid", Id("calls")), Prefixed("newsid", Id("news")), PrefixedList("newemail", Id("mails"), fallback: ""),
            new("found", (row, node) =>
            {
                // Names a window that gives the clue by itself, the text that holds its phrase, or its own picture. Whatever shows that text or picture marks it.
                if (node is null) return;
                row.Story.ObtainableClues.Add(row.Id);
                if (node.Scalar == row.Node["image"]?.Scalar) row.Set("sources", node.Scalar!);
                if (node.Scalar is not ['^', ..] text) return;
                row.Set("sources", text);
                row.Story.RequirePhrase(node, text, row.Get("message"));
            }),
            Flag("changename"), Flag("changeavatar"), Flag("dieavatar")),

        Of<DATA2, DATA2_ARRAY>("pages", "data2",
            One("title", Text), One("URL", Text), One("word", Text), One("method", Text), One("tab", TextOrLiteral), Choice("type", "0", "1", "2"),
            new("eventid", (row, node) => { if (node is not null)
                One("eventid", OneOf("chapter", EveryChapter)).Fill(row, node); }),
            Prefixed("Jump", (row, node, key) => row.Node["type"]?.Scalar switch
            {
                "1" => Id("accounts")(row, node, key),
                "2" => Id("news")(row, node, key),
                _ => Scalar(row, node, key),
            }),
            PrefixedList("missionID", Id("goals"), fallback: ""), Prefixed("pic", Scalar, fallback: ""),
            new("condition", (row, node) => PrefixedList("point", Id("clues"), fallback: "").Fill(row, node))),

        Of<DATA3, DATA3_ARRAY>("disguises", "data3",
            One("describe", Text), One("name", Text), Prefixed("reply", Id("chats")), Prefixed("log", Account("3", "chats")),
            PrefixedList("missionID", Id("goals")), Prefixed("condition", Id("clues"))),

        Of<DATA11, DATA11_ARRAY>("chapter", "data11",
            new("date", (row, node) => row.Set("date", node?.Scalar is { } word && DateTime.TryParse(word, CultureInfo.InvariantCulture, out var date)
                ? new DateTimeOffset(date, TimeSpan.Zero).ToUnixTimeMilliseconds().ToString()
                : row.Story.ReportAndReplace(node ?? row.Node, "a chapter needs its date, like 2021-04-15 20:15"))),
            One("event_title", Text), One("event_date", Text),
            ParallelLists("disguise",
                new("name", "name", Text), new("photo", "photo", Scalar), new("lyingchat", "lyingchat", Id("disguises"), "#"),
                new("camcondition", "camcondition", ClueOrBoard, "#"), new("camdes", "camdes", Text)),
            PrefixedList("tbnum", Account("1", "social page"), fallback: ""), PrefixedList("newsid2", Id("news")),
            ParallelLists("results",
                new("lastresult", "clues", (row, node, key) => string.Join('*', node.Items.Select(clue => Id("clues")(row, clue, key))), "#"),
                new("lastresultcontent", "", Text)),
            PrefixedList("need_reason", Board), One("number", Between(1, 999), fallback: "0"), Prefixed("taskmail", Id("mails"), fallback: ""), PrefixedList("app", Tool, fallback: "")),

        Of<DATA13, DATA13_ARRAY>("news", "data13",
            One("title", Text), Prefixed("picname", Scalar), One("newsTime", Text),
            Paragraphs("arrowid", "arrowidhighlight", "highlight"), PrefixedList("unlock", Clue)),

        Of<DATA14, DATA14_ARRAY>("accounts", "data14",
            new("type", (row, node) =>
            {
                if (node is null) row.Story.ReportError(row.Node, "what is this? type: 1 social page, 2 mailbox, 3 chat");
                else One("type", OneOf("type", "1", "2", "3")).Fill(row, node);
            }),
            Flag("lock"), Prefixed("clueID", Clue), One("nickname", Text), Prefixed("nick_clueID", Clue),
            One("sign", Text), One("hobby", Text), One("profession", Text), One("address", Text), One("email", TextOrLiteral),
            PrefixedList("missionID", Id("goals"), fallback: ""),
            PrefixedList("discussid", IdByAccountType("posts", "mails", "contacts"), fallback: ""), PrefixedList("inbox", IdByAccountType("posts", "mails", "mails"), fallback: ""),
            Prefixed("findpassword", Id("mails")),
            ParallelLists("related", new("related_nickname", "nickname", Text), new("related_avatar", "avatar", Scalar), new("related_introduce", "introduce", Text)),
            List("likes", Text), List("like", Text, fallback: "#0"), Prefixed("newsid", Id("news")), One("data2ID", Id("pages"), fallback: "0"),
            new("disguise", (row, node) => { if (node is not null) row.Set("user", "#" + Id("disguises")(row, node, NoKey)); })),

        Of<DATA15, DATA15_ARRAY>("mails", "data15",
            One("sender", Text), One("geter", Text), One("sendTime", Text), One("title", Text),
            Choice("type", "0", "1", "2", "3", "4"), MailBody("info", "highlight", "clue", "Jump"), Flag("open"), Prefixed("reasoningID", Id("clues")), Flag("draft")),

        Of<DATA16, DATA16_ARRAY>("posts", "data16",
            One("nickname", Text), Paragraphs("content", "contenthighlight", "highlight"), One("date", TextOrLiteral), Prefixed("datehighlight", Clue),
            Prefixed("image", Scalar), One("imagehighlight", PictureClue, fallback: "0"), Flag("isimagelock"), Prefixed("hotcount", Count), List("discusscount", Count, fallback: "0;0"),
            PrefixedList("discussid", Id("comments"), fallback: ""), Prefixed("read", Count)),

        Of<DATA17, DATA17_ARRAY>("comments", "data17",
            One("nickname", Text), One("Replyname", Text), Prefixed("toothbook", Id("accounts")), One("disscuss", Scalar, fallback: "#0"),
            Prefixed("avatar", Scalar), One("date", TextOrLiteral), Paragraph("content", "contentid", "highlight"),
            PrefixedList("discussid", Id("comments"), fallback: "")),

        Of<DATA20, DATA20_ARRAY>("goals", "data20",
            Choice("last", "0", "1", "2"), One("period", Text), One("title", Text), new("picture", (row, node) => row.Set("content", node?.Scalar ?? "")), Prefixed("percent", Scalar), Prefixed("renwu", Board),
            Paragraphs("info", "clue", "highlight", cluePrefix: ""), new("contest", (row, _) => { if (row.Node.Flag("contest"))
                row.Story.ContestGoals.Add(row.Id); })),

        Of<DATA21, DATA21_ARRAY>("results", "data21",
            One("title", Text), One("content", Text), One("imgTitle", Text), List("commentName", Text), List("commentInfo", Text)),

        Of<DATA22, DATA22_ARRAY>("messages", "data22",
            Choice("type", "0", "1", "2", "3"), Choice("chatType", "0", "1"), One("person", Text), One("title", TextOrLiteral),
            new("content", (row, node) =>
            {
                var isPicture = row.Node["type"]?.Scalar is "1" or "2";     // a photograph or a sticker
                if (isPicture) row.Set("content", Scalar(row, node!, NoKey));
                else Paragraph("content", "chatTask", "highlight").Fill(row, node);
            })),

        Of<DATA23, DATA23_ARRAY>("contacts", "data23",
            PrefixedList("person", Id("messages"), fallback: ""), One("personnikename", Text), Choice("sexuality", "0", "1", "2"), Prefixed("screen", Clue, fallback: "")),

        Of<DATA24, DATA24_ARRAY>("chats", "data24", [.. ConversationFields("chats", "collectID"), Choice("EndType", "0", "1", "2"), Choice("TrustType", "0", "1"), One("infoType", EnumNumber<LineKind>(), fallback: "0.0"), One("judeg", Text),
            new("yuzhijianname", (row, node) =>
            {
                if (node is null) return;
                row.Story.CheckName(node, "window", "Chat/" + node.Scalar, typeof(WindowName));
                row.Set("yuzhijianname", Scalar(row, node, NoKey));
            })]),

        Of<DATA31, DATA31_ARRAY>("persons", "data31",
            One("name", Text), Flag("fakephoto"), PrefixedList("sign", Between(0, 7)), PrefixedList("signs", Between(0, 7))),

        Of<DATA33, DATA33_ARRAY>("targets", "data33",
            One("name", Text), Prefixed("method", EnumNumber<TargetKind>(), fallback: ""), Flag("type"), PrefixedList("condition", Id("clues")), One("sqlname", Text),
            Prefixed("ip", Scalar), Prefixed("port", Scalar), One("url", (row, node, key) => (row.Node["method"]?.Scalar == "0" ? Text : Scalar)(row, node, key)), new("file", (row, node) =>
            {
                // The files on a server; for a lamp of the hunt the name of the game behind it.
                if (node?.Scalar is [var first, ..] game && !char.IsDigit(first)) row.Set("file", game);
                else PrefixedList("file", Id("serverfiles")).Fill(row, node);
            }), PrefixedList("collect", Clue),
            List("imgselect", Scalar), PrefixedList("mission", Id("clues"))),

        Of<DATA34, DATA34_ARRAY>("links", "data34", One("title", Text), One("link", Text)),

        Of<DATA35, DATA35_ARRAY>("phonefiles", "data35",
            List("fileinfo", TextOrLiteral), One("time", TextOrLiteral), One("filename", Text), Prefixed("highlight", Clue)),

        Of<DATA36, DATA36_ARRAY>("tracking", "data36",
            One("rolename", Text), PrefixedList("itemids", Id("clues")), List("searchcontent", Text), PrefixedList("getitemids", Clue),
            One("postcode", Text), One("country", Text), One("city", Text)),

        Of<DATA37, DATA37_ARRAY>("phonebook", "data37",
            One("name", Text), Flag("empty"), Prefixed("reply", Id("phonelines")),
            PrefixedList("condition", ClueOrBoard, fallback: ""),
            Prefixed("failcondition", Board, fallback: ""),
            new("video", (row, node) => row.Set("video", node is null ? "" : "#" + string.Join('*', node.Items.Select(call => CallOrBoard(row, call, NoKey))))),
            Prefixed("secondcall", (row, node, key) => node.Scalar == "1" ? "1" : Id("phonebook")(row, node, key), fallback: "")),

        Of<DATA38, DATA38_ARRAY>("phonelines", "data38",
            [.. ConversationFields("phonelines", "collectID"), Choice("EndType", "0", "1", "2", "4"), new("sound", (row, node) => row.Set("sound", node is null ? "" : "0:" + Between(0, 9999)(row, node, NoKey)))]),

        Of<DATA39, DATA39_ARRAY>("calls", "data39", Talks.Lines,
            PrefixedList("itemid", Clue), One("summary", Text), Prefixed("emailid", Id("mails")), Flag("needbk")),

        Of<DATA41, DATA41_ARRAY>("servers", "data41"),

        Of<DATA42, DATA42_ARRAY>("serverfiles", "data42",
            One("name", Text),
            new("files", (row, node) =>
            {
                var isFile = row.Node["type"]?.Scalar == "1";
                if (isFile) One("files", Scalar).Fill(row, node);
                else PrefixedList("files", Id("serverfiles"), fallback: "").Fill(row, node);
            }),
            Flag("open", "#1"), Prefixed("type", EnumNumber<ServerFileKind>()), Flag("secure"), One("size", TextOrLiteral), One("time", TextOrLiteral), Prefixed("del", Clue, fallback: ""), List("searchfile", Scalar)),

        Of<DATA43, DATA43_ARRAY>("opinion", "data43",
            One("type", EnumNumber<NewsSource>(), fallback: "0"), One("newslv", Between(1, 6), fallback: "0"), One("name", Text), One("info", Text), One("uprst", Text), One("downrst", Text), List("danmu", Text),
            new("calms", (row, node) =>
            {
                if (node is null) { row.Story.ReportError(row.Node, "a card calms in one of the boxes: calms"); return; }
                var calms = OneOf("box", "spread", "hush", "neither")(row, node, NoKey);
                foreach (var (field, box) in new[] { ("up", "spread"), ("down", "hush") })
                {
                    var next = row.Node["next"] is { } id ? Id("opinion")(row, id[box] ?? id, NoKey) : "0";
                    // "4300002;1": the card that follows, and whether this box calms.
                    row.Set(field, $"{next};{(calms == box ? 1 : 0)}");
                }
            }),
            new("next", (_, _) => { }),         // read with `calms`
            new("wakes", (row, node) =>
            {
                row.Set("penzitype", node?["group"] is { } group ? Between(0, 5)(row, group, NoKey) : "-1");
                if (node?["box"] is { } box) row.Set("chufa", Box(row, box, NoKey));
            })),

        Of<DATA44, DATA44_ARRAY>("register", "data44",
            One("name0", Text), One("gender", TextOrLiteral), One("position", TextOrLiteral), One("address", Text),
            List("itemid", Clue, fallback: "0"), PrefixedList("idlist", Id("clues"))),
    ];

    public static Table Get(string file) => All.First(table => table.Name == file);

    /// <summary>Ids in one of three tables, for a social page, a mailbox or a chat.</summary>
    static Converter IdByAccountType(string ofSocialPage, string ofMailbox, string ofChat) => (row, node, key) =>
    {
        var table = row.Node["type"]?.Scalar switch { "2" => ofMailbox, "3" => ofChat, _ => ofSocialPage };
        return Id(table)(row, node, key);
    };

    /// <summary>The content of a message: a text with its clue, or the name of a picture, sticker or card.</summary>
    static Field MessageContent(string name, string clueField) => new(name, (row, node) =>
    {
        var isText = row.Node["infoType"]?.Scalar is null or "0.0";     // the number of a LineKind, always written with ".0"
        if (isText) Paragraph(name, clueField, "highlight").Fill(row, node);
        else row.Set(name, Scalar(row, node!, NoKey));
    });

    /// <summary>The fields of a line in a conversation. With `frdreply` the contact says it, otherwise the player; `replyBtn` lists the lines that can follow.</summary>
    static Field[] ConversationFields(string table, string clueField) =>
    [
        new("frdreply", (row, node) =>
        {
            row.Set(clueField, "#0");       // no clue, unless the message has one
            if (node is not null) MessageContent("frdreply", clueField).Fill(row, node);
        }),
        new("content", (row, node) =>
        {
            if (node is null) return;
            MessageContent("content", clueField).Fill(row, node);
            // The label of the reply that the player chooses.
            if (row.Node["title"] is null) row.Set("title", row.Get("content"));
        }),
        new("title", (row, node) => { if (node is not null) row.Set("title", Text(row, node, row.TextKey("title"))); }),
        PrefixedList("replyBtn", Id(table)),
        new("replyType", (row, node) =>
        {
            var next = row.Node["replyBtn"]?.Items.Select(line => line.Scalar).ToList() ?? [];
            // 0: the player chooses a line, 1: the contact continues, 2: the talk ends, 3: the player has only one line.
            var fallback = next.Count switch
            {
                0 => "2",
                1 => row.Story.Find(table, next[0])?.Node["frdreply"] is not null ? "1" : "3",
                _ => "0",
            };
            var given = OneOf("replyType", "0", "1", "2", "3");
            row.Set("replyType", node is null ? fallback : given(row, node, NoKey), node);
        }),
    ];
}
