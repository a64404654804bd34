/*
 * Maps each content table, such as clues, mails or chats, to its data types and to the fields that
 * fill its rows. A field pairs the name of an entry with a delegate that writes one or more
 * columns of the row, so the two names can differ: the `condition` entry of a page fills the
 * column `point`. Building the list converts nothing, since the converters run later, when a row
 * is filled. Ids refer to other tables by their `Name`, so renaming a table means changing each
 * `Id("...")` that points to it. Fields can depend on each other: `found` of a clue reads the
 * column that `message` has set, so it is listed after it.
 */
using Data;
using static ContentBuilder.Converters;
using static ContentBuilder.Paragraphs;

namespace ContentBuilder;

/// <summary>
/// Describes how a file in YAML becomes a table. It lists the entries that are more than a plain word or number; all others are
/// copied as they are.
/// </summary>
public sealed partial record Table(string Name, string DataName, Type Record, Type Array, params Field[] Fields)
{
    /// <summary>Numbers of the tools in the dock.</summary>
    public static readonly string[] Tools = ["0", "1", "2", "4", "5", "6", "8", "9", "10", "11", "12", "13", "15"];

    /// <summary>The `eventid` of a page that can be found in every chapter.</summary>
    public const string EveryChapter = "111111";

    /// <summary>
    /// Searches `All` from the start and compares names exactly, including case. The key is the
    /// name of the content, not that of the data: "clues" returns the table with the `DataName`
    /// "data1", while "data1" itself matches nothing. An unknown name throws an
    /// InvalidOperationException instead of returning null, so callers need no null check, but a
    /// name that comes from input has to be checked before. `All` is still null while its own
    /// initializer runs, so a field may call this only inside a delegate that runs later, not while
    /// the list is being built.
    /// </summary>
    public static Table Get(string file) => All.First(table => table.Name == file);

    /// <summary>
    /// Takes the record and its array as type arguments, so a misspelled type fails to compile, and
    /// stores them as `Type` values, which lets tables of different types share one array. Nothing
    /// checks that the two belong together or that `data` matches them: a new table has to name the
    /// same number three times, as in `Of&lt;DATA13, DATA13_ARRAY&gt;("news", "data13", ...)`. The
    /// fields can be given one by one, as a collection expression when shared ones are spread into
    /// it, as for "chats", or not at all. Without fields, as for "servers", the array is empty
    /// rather than null, and every entry counts as a plain word or number.
    /// </summary>
    static Table Of<TRecord, TArray>(string file, string data, params Field[] fields) =>
        new(file, data, typeof(TRecord), typeof(TArray), fields);

    /// <summary>All tables. The clues come first, because the phrases of all other texts are looked up in them.</summary>
    public static readonly Table[] All =
    [
        Of<DATA1, DATA1_ARRAY>("clues", "data1",
            One("title", Text), One("message", Text),
            Choice("sign", "0", "1", "2", "3", "4", "5", "6", "7"),
            Choice("form", "0", "3", "4", "5", "8", "9"),
            Prefixed("role", Id("persons")),
            PrefixedList("label", Tool, fallback: ""),
            ParallelLists("goals", new("missionID", "goal", Id("goals"), "#"), new("aimspercent", "percent", Percent, "#")),
            Prefixed("percent", Percent),
            Prefixed("passwordID", Clue),
            Choice("passwordnumber", "1", "2", "3", "4", "5", "6", "7"),
            One("image", TextOrLiteral),
            IfGiven("page", SetPageOfClue),
            Prefixed("track", Id("tracking")),
            PrefixedList("needotherid", Id("clues")),
            Prefixed("videoid", Id("calls")),
            Prefixed("newsid", Id("news")),
            PrefixedList("newemail", Id("mails"), fallback: ""),
            IfGiven("found", SetPlaceOfClue),
            Flag("changename"), Flag("changeavatar"), Flag("dieavatar")),

        Of<DATA2, DATA2_ARRAY>("pages", "data2",
            One("title", Text), One("URL", Text), One("word", Text), One("method", Text),
            One("tab", TextOrLiteral),
            Choice("type", "0", "1", "2"),
            IfGiven("eventid", One("eventid", OneOf("chapter", EveryChapter)).Fill),
            Prefixed("Jump", PageContent),
            PrefixedList("missionID", Id("goals"), fallback: ""),
            Prefixed("pic", Scalar, fallback: ""),
            PrefixedList("point", Id("clues"), fallback: "") with { Name = "condition" }),

        Of<DATA3, DATA3_ARRAY>("disguises", "data3",
            One("describe", Text), One("name", Text),
            Prefixed("reply", Id("chats")),
            Prefixed("log", Account("3", "chats")),
            PrefixedList("missionID", Id("goals")),
            Prefixed("condition", Id("clues"))),

        Of<DATA11, DATA11_ARRAY>("chapter", "data11",
            new("date", SetDate),
            One("event_title", Text), One("event_date", Text),
            ParallelLists("disguise",
                new("name", "name", Text),
                new("photo", "photo", Scalar),
                new("lyingchat", "lyingchat", Id("disguises"), "#"),
                new("camcondition", "camcondition", ClueOrBoard, "#"),
                new("camdes", "camdes", Text)),
            PrefixedList("tbnum", Account("1", "social page"), fallback: ""),
            PrefixedList("newsid2", Id("news")),
            ParallelLists("results",
                new("lastresult", "clues", clues => JoinItems(clues, '*', Id("clues")), "#"),
                new("lastresultcontent", "", Text)),
            PrefixedList("need_reason", Board),
            One("number", Between(1, 999), fallback: "0"),
            Prefixed("taskmail", Id("mails"), fallback: ""),
            PrefixedList("app", Tool, fallback: "")),

        Of<DATA13, DATA13_ARRAY>("news", "data13",
            One("title", Text),
            Prefixed("picname", Scalar),
            One("newsTime", Text),
            ParagraphList("arrowid", "arrowidhighlight", "highlight"),
            PrefixedList("unlock", Clue)),

        Of<DATA14, DATA14_ARRAY>("accounts", "data14",
            new("type", SetAccountType),
            Flag("lock"),
            Prefixed("clueID", Clue),
            One("nickname", Text),
            Prefixed("nick_clueID", Clue),
            One("sign", Text), One("hobby", Text), One("profession", Text), One("address", Text),
            One("email", TextOrLiteral),
            PrefixedList("missionID", Id("goals"), fallback: ""),
            PrefixedList("discussid", IdByAccountType("posts", "mails", "contacts"), fallback: ""),
            PrefixedList("inbox", IdByAccountType("posts", "mails", "mails"), fallback: ""),
            Prefixed("findpassword", Id("mails")),
            ParallelLists("related",
                new("related_nickname", "nickname", Text),
                new("related_avatar", "avatar", Scalar),
                new("related_introduce", "introduce", Text)),
            List("likes", Text),
            List("like", Text, fallback: "#0"),
            Prefixed("newsid", Id("news")),
            One("data2ID", Id("pages"), fallback: "0"),
            IfGiven("disguise", Prefixed("user", Id("disguises")).Fill)),

        Of<DATA15, DATA15_ARRAY>("mails", "data15",
            One("sender", Text), One("geter", Text), One("sendTime", Text), One("title", Text),
            Choice("type", "0", "1", "2", "3", "4"),
            MailBody("info", "highlight", "clue", "Jump"),
            Flag("open"),
            Prefixed("reasoningID", Id("clues")),
            Flag("draft")),

        Of<DATA16, DATA16_ARRAY>("posts", "data16",
            One("nickname", Text),
            ParagraphList("content", "contenthighlight", "highlight"),
            One("date", TextOrLiteral),
            Prefixed("datehighlight", Clue),
            Prefixed("image", Scalar),
            One("imagehighlight", PictureClue, fallback: "0"),
            Flag("isimagelock"),
            Prefixed("hotcount", Count),
            List("discusscount", Count, fallback: "0;0"),
            PrefixedList("discussid", Id("comments"), fallback: ""),
            Prefixed("read", Count)),

        Of<DATA17, DATA17_ARRAY>("comments", "data17",
            One("nickname", Text), One("Replyname", Text),
            Prefixed("toothbook", Id("accounts")),
            One("disscuss", Scalar, fallback: "#0"),
            Prefixed("avatar", Scalar),
            One("date", TextOrLiteral),
            OneParagraph("content", "contentid", "highlight"),
            PrefixedList("discussid", Id("comments"), fallback: "")),

        Of<DATA20, DATA20_ARRAY>("goals", "data20",
            Choice("last", "0", "1", "2"),
            One("period", Text), One("title", Text),
            One("content", Scalar) with { Name = "picture" },
            Prefixed("percent", Scalar),
            Prefixed("renwu", Board),
            ParagraphList("info", "clue", "highlight", cluePrefix: ""),
            new("contest", ReadContestGoal)),

        Of<DATA21, DATA21_ARRAY>("results", "data21",
            One("title", Text), One("content", Text), One("imgTitle", Text),
            List("commentName", Text), List("commentInfo", Text)),

        Of<DATA22, DATA22_ARRAY>("messages", "data22",
            Choice("type", "0", "1", "2", "3"),
            Choice("chatType", "0", "1"),
            One("person", Text),
            One("title", TextOrLiteral),
            new("content", SetMessageContent)),

        Of<DATA23, DATA23_ARRAY>("contacts", "data23",
            PrefixedList("person", Id("messages"), fallback: ""),
            One("personnikename", Text),
            Choice("sexuality", "0", "1", "2"),
            Prefixed("screen", Clue, fallback: "")),

        Of<DATA24, DATA24_ARRAY>("chats", "data24",
        [
            .. ConversationFields("chats"),
            Choice("EndType", "0", "1", "2"),
            Choice("TrustType", "0", "1"),
            One("infoType", EnumNumber<LineKind>(), fallback: "0.0"),
            One("judeg", Text),
            IfGiven("yuzhijianname", SetChatWindow),
        ]),

        Of<DATA31, DATA31_ARRAY>("persons", "data31",
            One("name", Text),
            Flag("fakephoto"),
            PrefixedList("sign", Between(0, 7)), PrefixedList("signs", Between(0, 7))),

        Of<DATA33, DATA33_ARRAY>("targets", "data33",
            One("name", Text),
            Prefixed("method", EnumNumber<TargetKind>(), fallback: ""),
            Flag("type"),
            PrefixedList("condition", Id("clues")),
            One("sqlname", Text),
            Prefixed("ip", Scalar), Prefixed("port", Scalar),
            One("url", TargetAddress),
            new("file", SetServerContent),
            PrefixedList("collect", Clue),
            List("imgselect", Scalar),
            PrefixedList("mission", Id("clues"))),

        Of<DATA34, DATA34_ARRAY>("links", "data34", One("title", Text), One("link", Text)),

        Of<DATA35, DATA35_ARRAY>("phonefiles", "data35",
            List("fileinfo", TextOrLiteral),
            One("time", TextOrLiteral),
            One("filename", Text),
            Prefixed("highlight", Clue)),

        Of<DATA36, DATA36_ARRAY>("tracking", "data36",
            One("rolename", Text),
            PrefixedList("itemids", Id("clues")),
            List("searchcontent", Text),
            PrefixedList("getitemids", Clue),
            One("postcode", Text), One("country", Text), One("city", Text)),

        Of<DATA37, DATA37_ARRAY>("phonebook", "data37",
            One("name", Text),
            Flag("empty"),
            Prefixed("reply", Id("phonelines")),
            PrefixedList("condition", ClueOrBoard, fallback: ""),
            Prefixed("failcondition", Board, fallback: ""),
            Prefixed("video", calls => JoinItems(calls, '*', CallOrBoard), fallback: ""),
            Prefixed("secondcall", SecondCall, fallback: "")),

        Of<DATA38, DATA38_ARRAY>("phonelines", "data38",
        [
            .. ConversationFields("phonelines"),
            Choice("EndType", "0", "1", "2", "4"),
            One("sound", clip => "0:" + Between(0, 9999)(clip)),
        ]),

        Of<DATA39, DATA39_ARRAY>("calls", "data39",
            Talks.Lines,
            PrefixedList("itemid", Clue),
            One("summary", Text),
            Prefixed("emailid", Id("mails")),
            Flag("needbk")),

        Of<DATA41, DATA41_ARRAY>("servers", "data41"),

        Of<DATA42, DATA42_ARRAY>("serverfiles", "data42",
            One("name", Text),
            new("files", SetFileContent),
            Flag("open", "#1"),
            Prefixed("type", EnumNumber<ServerFileKind>()),
            Flag("secure"),
            One("size", TextOrLiteral), One("time", TextOrLiteral),
            Prefixed("del", Clue, fallback: ""),
            List("searchfile", Scalar)),

        Of<DATA43, DATA43_ARRAY>("opinion", "data43",
            One("type", EnumNumber<NewsSource>(), fallback: "0"),
            One("newslv", Between(1, 6), fallback: "0"),
            One("name", Text), One("info", Text), One("uprst", Text), One("downrst", Text),
            List("danmu", Text),
            new("calms", SetBoxes),
            new("next", (_, _) => { }),         // read with `calms`
            new("wakes", SetWokenGroup)),

        Of<DATA44, DATA44_ARRAY>("register", "data44",
            One("name0", Text),
            One("gender", TextOrLiteral), One("position", TextOrLiteral),
            One("address", Text),
            List("itemid", Clue, fallback: "0"),
            PrefixedList("idlist", Id("clues"))),
    ];
}
