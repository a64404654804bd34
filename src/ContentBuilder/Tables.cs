using System.Globalization;
using Data;
using static ContentBuilder.Forms;

namespace ContentBuilder;

/// <summary>
/// How writers' files become tables. Each table names its file, and the fields that are more than a plain word or number;
/// all others are copied as they stand.
/// </summary>
public sealed record Table(string File, string Data, Type Record, Type Array, params Field[] Fields)
{
    static Table Of<TRecord, TArray>(string file, string data, params Field[] fields) => new(file, data, typeof(TRecord), typeof(TArray), fields);

    public static readonly string[] Tools = ["0", "1", "2", "4", "5", "6", "8", "9", "10", "11", "12", "13", "15"];
    static readonly Form Tool = OneOf("tool", Tools);
    static readonly Form Board = (row, node, key) =>
    {
        var board = Word(row, node, key);
        if (!row.Story.HasFile("boards", board) && !row.Story.IsUnwritten(node)) row.Story.Fail(node, $"there is no boards/{board}.yaml");
        return board;
    };

    /// <summary>A field that is one of a few numbers.</summary>
    static Field Kind(string name, params string[] numbers) => One(name, OneOf(name, numbers), none: "0");

    /// <summary>One of the numbers that say what a row is.</summary>
    static Form Kind<T>() where T : struct, Enum => (row, node, key) => Word(row, node, key) is var word && word.Kind<T>() is not null && char.IsDigit(word[0]) ? word
        : row.Story.Fail(node, $"{word} is none of {string.Join(", ", Enum.GetValues<T>().Select(kind => $"{kind:D} {kind.ToString().ToLowerInvariant()}"))}");

    /// <summary>A number that the game can do something with.</summary>
    static Form Between(int least, int greatest) => (row, node, key) => int.TryParse(Word(row, node, key), out var number) && number >= least && number <= greatest ? $"{number}"
        : row.Story.Fail(node, $"{node.Word} is no number from {least} to {greatest}");
    static readonly Form Percent = Between(1, 100), Count = Between(0, int.MaxValue);

    /// <summary>A field that says yes with 1, and no with 0 or by being left out.</summary>
    static Field Yes(string name, string yes = "1") => new(name, (row, _) => { if (row.Node.Says(name)) row.Set(name, yes); });

    static Form Account(string type, string what) => (row, node, key) =>
    {
        var id = Id("accounts")(row, node, key);
        return row.Story.Find("accounts", id) is { } account && account.Node["type"]?.Word != type ? row.Story.Fail(node, $"{id} has no {what}: it needs an account of type {type}") : id;
    };

    /// <summary>The `eventid` of a page that is found in all of them.</summary>
    public const string EveryChapter = "111111";

    /// <summary>Where a card of the opinion game is put.</summary>
    static readonly Form Box = (row, node, key) => OneOf("box", "spread", "hush")(row, node, key) == "spread" ? "1" : "-1";

    /// <summary>What must be known before something is offered: a clue or a call, or a solved board.</summary>
    static readonly Form Known = BoardOr("clues"), Held = BoardOr("calls");
    static Form BoardOr(string table) => (row, node, key) => (node.Word is ['4', _, _, _] ? Board : Id(table, leads: false))(row, node, key);

    /// <summary>The clues come first, because the phrases of all other texts are looked up in them.</summary>
    public static readonly Table[] All =
    [
        Of<DATA1, DATA1_ARRAY>("clues", "data1",
            One("title", Text), One("message", Text), Kind("sign", "0", "1", "2", "3", "4", "5", "6", "7"), Kind("form", "0", "3", "4", "5", "8", "9"),
            Marked("role", Id("persons")), MarkedList("label", Tool, none: ""),
            Group("goals", new("missionID", "goal", Id("goals"), "#"), new("aimspercent", "percent", Percent, "#")),
            Marked("percent", Percent), Marked("passwordID", Clue), Kind("passwordnumber", "1", "2", "3", "4", "5", "6", "7"),
            One("image", Shown), new("page", (row, node) =>
            {
                if (node is null) return;
                row.Set("link", "1");
                row.Set("image", "#" + Id("pages")(row, node, ""));
            }),
            Marked("track", Id("tracking")), MarkedList("needotherid", Id("clues")),
            Marked("videoid", Id("calls")), Marked("newsid", Id("news")), MarkedList("newemail", Id("mails"), none: ""),
            new("found", (row, node) =>
            {
                // A window that gives the clue by itself, or the text that holds its phrase, or its own picture: whatever shows that marks it.
                if (node is null) return;
                row.Story.Found.Add(row.Id);
                if (node.Word == row.Node["image"]?.Word) row.Set("sources", node.Word!);
                if (node.Word is not ['^', ..] text) return;
                row.Set("sources", text);
                row.Story.Mark(node, text, row.Get("message"));
            }),
            Yes("changename"), Yes("changeavatar"), Yes("dieavatar")),

        Of<DATA2, DATA2_ARRAY>("pages", "data2",
            One("title", Text), One("URL", Text), One("word", Text), One("method", Text), One("tab", Shown), Kind("type", "0", "1", "2"),
            new("eventid", (row, node) => { if (node is not null) row.Set("eventid", OneOf("chapter", EveryChapter)(row, node, "")); }),
            new("Jump", (row, node) => row.Set("Jump", "#" + (node is null ? "0" : row.Node["type"]?.Word switch
            {
                "1" => Id("accounts")(row, node, ""),
                "2" => Id("news")(row, node, ""),
                _ => Word(row, node, ""),
            }))),
            MarkedList("missionID", Id("goals"), none: ""), Marked("pic", Word, none: ""),
            new("condition", (row, node) => MarkedList("point", Id("clues"), none: "").Read(row, node))),

        Of<DATA3, DATA3_ARRAY>("disguises", "data3",
            One("describe", Text), One("name", Text), Marked("reply", Id("chats")), Marked("log", Account("3", "chats")),
            MarkedList("missionID", Id("goals")), Marked("condition", Id("clues"))),

        Of<DATA11, DATA11_ARRAY>("chapter", "data11",
            new("date", (row, node) => row.Set("date", node?.Word is { } word && DateTime.TryParse(word, CultureInfo.InvariantCulture, out var date)
                ? new DateTimeOffset(date, TimeSpan.Zero).ToUnixTimeMilliseconds().ToString()
                : row.Story.Fail(node ?? row.Node, "a chapter needs its date, like 2021-04-15 20:15"))),
            One("event_title", Text), One("event_date", Text),
            Group("disguise",
                new("name", "name", Text), new("photo", "photo", Word), new("lyingchat", "lyingchat", Id("disguises"), "#"),
                new("camcondition", "camcondition", Known, "#"), new("camdes", "camdes", Text)),
            MarkedList("tbnum", Account("1", "social page"), none: ""), MarkedList("newsid2", Id("news")),
            Group("results",
                new("lastresult", "clues", (row, node, key) => string.Join('*', node.Items.Select(clue => Id("clues")(row, clue, key))), "#"),
                new("lastresultcontent", "", Text)),
            MarkedList("need_reason", Board), One("number", Between(1, 999), none: "0"), Marked("taskmail", Id("mails"), none: ""), MarkedList("app", Tool, none: "")),

        Of<DATA13, DATA13_ARRAY>("news", "data13",
            One("title", Text), Marked("picname", Word), One("newsTime", Text),
            Paragraphs("arrowid", "arrowidhighlight", "highlight"), MarkedList("unlock", Clue)),

        Of<DATA14, DATA14_ARRAY>("accounts", "data14",
            new("type", (row, node) => row.Set("type", node is null ? row.Story.Fail(row.Node, "what is this? type: 1 social page, 2 mailbox, 3 chat") : OneOf("type", "1", "2", "3")(row, node, ""))), Yes("lock"), Marked("clueID", Clue), One("nickname", Text), Marked("nick_clueID", Clue),
            One("sign", Text), One("hobby", Text), One("profession", Text), One("address", Text), One("email", Shown),
            MarkedList("missionID", Id("goals"), none: ""),
            MarkedList("discussid", ByType("posts", "mails", "contacts"), none: ""), MarkedList("inbox", ByType("posts", "mails", "mails"), none: ""),
            Marked("findpassword", Id("mails")),
            Group("related", new("related_nickname", "nickname", Text), new("related_avatar", "avatar", Word), new("related_introduce", "introduce", Text)),
            List("likes", Text), List("like", Text, none: "#0"), Marked("newsid", Id("news")), One("data2ID", Id("pages"), none: "0"),
            new("disguise", (row, node) => { if (node is not null) row.Set("user", "#" + Id("disguises")(row, node, "")); })),

        Of<DATA15, DATA15_ARRAY>("mails", "data15",
            One("sender", Text), One("geter", Text), One("sendTime", Text), One("title", Text),
            Kind("type", "0", "1", "2", "3", "4"), MailBody("info", "highlight", "clue", "Jump"), Yes("open"), Marked("reasoningID", Id("clues")), Yes("draft")),

        Of<DATA16, DATA16_ARRAY>("posts", "data16",
            One("nickname", Text), Paragraphs("content", "contenthighlight", "highlight"), One("date", Shown), Marked("datehighlight", Clue),
            Marked("image", Word), One("imagehighlight", PictureClue, none: "0"), Yes("isimagelock"), Marked("hotcount", Count), List("discusscount", Count, none: "0;0"),
            MarkedList("discussid", Id("comments"), none: ""), Marked("read", Count)),

        Of<DATA17, DATA17_ARRAY>("comments", "data17",
            One("nickname", Text), One("Replyname", Text), Marked("toothbook", Id("accounts")), One("disscuss", Word, none: "#0"),
            Marked("avatar", Word), One("date", Shown), Paragraph("content", "contentid", "highlight"),
            MarkedList("discussid", Id("comments"), none: "")),

        Of<DATA20, DATA20_ARRAY>("goals", "data20",
            Kind("last", "0", "1", "2"), One("period", Text), One("title", Text), new("picture", (row, node) => row.Set("content", node?.Word ?? "")), Marked("percent", Word), Marked("renwu", Board),
            Paragraphs("info", "clue", "highlight", start: ""), new("contest", (row, _) => { if (row.Node.Says("contest")) row.Story.Won.Add(row.Id); })),

        Of<DATA21, DATA21_ARRAY>("results", "data21",
            One("title", Text), One("content", Text), One("imgTitle", Text), List("commentName", Text), List("commentInfo", Text)),

        Of<DATA22, DATA22_ARRAY>("messages", "data22",
            Kind("type", "0", "1", "2", "3"), Kind("chatType", "0", "1"), One("person", Text), One("title", Shown),
            new("content", (row, node) =>
            {
                if (row.Node["type"]?.Word is "1" or "2") row.Set("content", Word(row, node!, ""));
                else Paragraph("content", "chatTask", "highlight").Read(row, node);
            })),

        Of<DATA23, DATA23_ARRAY>("contacts", "data23",
            MarkedList("person", Id("messages"), none: ""), One("personnikename", Text), Kind("sexuality", "0", "1", "2"), Marked("screen", Clue, none: "")),

        Of<DATA24, DATA24_ARRAY>("chats", "data24", [.. Line("chats", "collectID"), Kind("EndType", "0", "1", "2"), Kind("TrustType", "0", "1"), One("infoType", Kind<LineKind>(), none: "0.0"), One("judeg", Text),
            new("yuzhijianname", (row, node) =>
            {
                if (node is null) return;
                row.Story.Expect(node, "window", "Chat/" + node.Word, typeof(WindowName));
                row.Set("yuzhijianname", Word(row, node, ""));
            })]),

        Of<DATA31, DATA31_ARRAY>("persons", "data31",
            One("name", Text), Yes("fakephoto"), MarkedList("sign", Between(0, 7)), MarkedList("signs", Between(0, 7))),

        Of<DATA33, DATA33_ARRAY>("targets", "data33",
            One("name", Text), Marked("method", Kind<TargetKind>(), none: ""), Yes("type"), MarkedList("condition", Id("clues")), One("sqlname", Text),
            Marked("ip", Word), Marked("port", Word), One("url", (row, node, key) => (row.Node["method"]?.Word == "0" ? Text : Word)(row, node, key)), new("file", (row, node) =>
            {
                // What lies on the server; on the machines of the hunt it is the name of a game.
                if (node?.Word is [var first, ..] game && !char.IsDigit(first)) row.Set("file", game);
                else MarkedList("file", Id("serverfiles")).Read(row, node);
            }), MarkedList("collect", Clue),
            List("imgselect", Word), MarkedList("mission", Id("clues"))),

        Of<DATA34, DATA34_ARRAY>("links", "data34", One("title", Text), One("link", Text)),

        Of<DATA35, DATA35_ARRAY>("phonefiles", "data35",
            List("fileinfo", Shown), One("time", Shown), One("filename", Text), Marked("highlight", Clue)),

        Of<DATA36, DATA36_ARRAY>("tracking", "data36",
            One("rolename", Text), MarkedList("itemids", Id("clues")), List("searchcontent", Text), MarkedList("getitemids", Clue),
            One("postcode", Text), One("country", Text), One("city", Text)),

        Of<DATA37, DATA37_ARRAY>("phonebook", "data37",
            One("name", Text), Yes("empty"), Marked("reply", Id("phonelines")),
            MarkedList("condition", Known, none: ""),
            Marked("failcondition", Board, none: ""),
            new("video", (row, node) => row.Set("video", node is null ? "" : "#" + string.Join('*', node.Items.Select(call => Held(row, call, ""))))),
            Marked("secondcall", (row, node, key) => node.Word == "1" ? "1" : Id("phonebook")(row, node, key), none: "")),

        Of<DATA38, DATA38_ARRAY>("phonelines", "data38",
            [.. Line("phonelines", "collectID"), Kind("EndType", "0", "1", "2", "4"), new("sound", (row, node) => row.Set("sound", node is null ? "" : "0:" + Between(0, 9999)(row, node, "")))]),

        Of<DATA39, DATA39_ARRAY>("calls", "data39", Talks.Lines,
            MarkedList("itemid", Clue), One("summary", Text), Marked("emailid", Id("mails")), Yes("needbk")),

        Of<DATA41, DATA41_ARRAY>("servers", "data41"),

        Of<DATA42, DATA42_ARRAY>("serverfiles", "data42",
            One("name", Text),
            new("files", (row, node) => row.Set("files", node is null ? "" : row.Node["type"]?.Word == "1"
                ? Word(row, node, "") : "#" + string.Join(';', node.Items.Select(file => Id("serverfiles")(row, file, ""))))),
            Yes("open", "#1"), Marked("type", Kind<ServerFileKind>()), Yes("secure"), One("size", Shown), One("time", Shown), Marked("del", Clue, none: ""), List("searchfile", Word)),

        Of<DATA43, DATA43_ARRAY>("opinion", "data43",
            One("type", Kind<NewsSource>(), none: "0"), One("newslv", Between(1, 6), none: "0"), One("name", Text), One("info", Text), One("uprst", Text), One("downrst", Text), List("danmu", Text),
            new("calms", (row, node) =>
            {
                if (node is null) { row.Story.Fail(row.Node, "a card calms in one of the boxes: calms"); return; }
                var calms = OneOf("box", "spread", "hush", "neither")(row, node, "");
                foreach (var (field, box) in new[] { ("up", "spread"), ("down", "hush") })
                {
                    var next = row.Node["next"] is { } id ? Id("opinion")(row, id[box] ?? id, "") : "0";
                    row.Set(field, $"{next};{(calms == box ? 1 : 0)}");
                }
            }),
            new("next", (_, _) => { }),         // see above
            new("wakes", (row, node) =>
            {
                row.Set("penzitype", node?["group"] is { } group ? Between(0, 5)(row, group, "") : "-1");
                if (node?["box"] is { } box) row.Set("chufa", Box(row, box, ""));
            })),

        Of<DATA44, DATA44_ARRAY>("register", "data44",
            One("name0", Text), One("gender", Shown), One("position", Shown), One("address", Text),
            List("itemid", Clue, none: "0"), MarkedList("idlist", Id("clues"))),
    ];

    public static Table Named(string file) => All.First(table => table.File == file);

    /// <summary>What a list of an account means depends on whether it is a social page, a mailbox or a chat.</summary>
    static Form ByType(params string[] tables) => (row, node, key) =>
        Id(tables[int.TryParse(row.Node["type"]?.Word, out var type) && type is 2 or 3 ? type - 1 : 0])(row, node, key);

    /// <summary>Words with their clue, or the name of a picture, sticker or card.</summary>
    static Field Said(string name, string gives) => new(name, (row, node) =>
    {
        if (row.Node["infoType"]?.Word is null or "0.0") Paragraph(name, gives, "highlight").Read(row, node);
        else row.Set(name, Word(row, node!, ""));
    });

    /// <summary>A line of a conversation: the other's with `frdreply`, else the player's. What follows is told by the lines in `replyBtn`.</summary>
    static Field[] Line(string table, string gives) =>
    [
        new("frdreply", (row, node) =>
        {
            row.Set(gives, "#0");
            if (node is not null) Said("frdreply", gives).Read(row, node);
        }),
        new("content", (row, node) =>
        {
            if (node is null) return;
            Said("content", gives).Read(row, node);
            if (row.Node["title"] is null) row.Set("title", row.Get("content"));
        }),
        new("title", (row, node) => { if (node is not null) row.Set("title", Text(row, node, row.Key("title"))); }),
        MarkedList("replyBtn", Id(table)),
        new("replyType", (row, node) =>
        {
            var next = row.Node["replyBtn"]?.Items.Select(line => line.Word).ToList() ?? [];
            row.Set("replyType", node is not null ? OneOf("replyType", "0", "1", "2", "3")(row, node, "") : (next.Count switch
            {
                0 => "2",
                1 => row.Story.Find(table, next[0])?.Node["frdreply"] is not null ? "1" : "3",
                _ => "0",
            }));
        }),
    ];
}
