using ProtoBuf;

namespace Data;

/// <summary>A search result and the browser page it opens.</summary>
[ProtoContract]
public sealed class DATA2 : Extensible
{
    [ProtoMember(1, IsRequired = true)] public uint ID;
    [ProtoMember(2)] public int eventid; // 111111: in every chapter
    [ProtoMember(3)] public string title = "";
    [ProtoMember(4)] public string point = ""; // clues that the player needs before a search finds it
    [ProtoMember(5)] public string URL = "";
    [ProtoMember(6)] public string word = ""; // excerpt
    [ProtoMember(7)] public string method = ""; // search word
    [ProtoMember(8)] public string Jump = ""; // what opens, see type
    [ProtoMember(9)] public int type; // 0 site template, 1 social page (DATA14), 2 news (DATA13)
    [ProtoMember(10)] public string missionID = "";
    [ProtoMember(11)] public string newsid = "";
    [ProtoMember(12)] public string tab = "";
    [ProtoMember(13)] public string pic = ""; // if set, only the image search finds it

    public PageKind Kind => (PageKind)type;
}

[ProtoContract]
public sealed class DATA2_ARRAY : Extensible, ITable<DATA2>
{
    [ProtoMember(1)] public List<DATA2> items { get; } = [];
}

/// <summary>A news article, on the desktop ticker and as a browser page.</summary>
[ProtoContract]
public sealed class DATA13 : Extensible
{
    [ProtoMember(1, IsRequired = true)] public uint ID;
    [ProtoMember(2)] public int eventid;
    [ProtoMember(3)] public string title = "";
    [ProtoMember(4)] public string picname = "";
    [ProtoMember(5)] public string arrowid = ""; // paragraphs, "L" in front of a link line
    [ProtoMember(6)] public string arrowidhighlight = ""; // clue or page of each paragraph
    [ProtoMember(7)] public string newsTime = "";
    [ProtoMember(8)] public string website = "";
    [ProtoMember(9)] public string unlock = ""; // clues given by opening the article
    [ProtoMember(10)] public int newstype;
    [ProtoMember(11)] public string highlight = ""; // marked phrase of each paragraph

    /// <summary>The article's beginning, for a preview.</summary>
    public string FirstParagraph => arrowid.Split(';')[0];
}

[ProtoContract]
public sealed class DATA13_ARRAY : Extensible, ITable<DATA13>
{
    [ProtoMember(1)] public List<DATA13> items { get; } = [];
}

/// <summary>An account of a fictional person: social page, mailbox or chat login.</summary>
[ProtoContract]
public sealed class DATA14 : Extensible
{
    [ProtoMember(1, IsRequired = true)] public uint ID;
    [ProtoMember(2)] public int eventid; // 0: every chapter
    [ProtoMember(3)] public int type; // 1 social page, 2 mailbox, 3 chat
    [ProtoMember(4)] public string user = "";
    [ProtoMember(5)] public string clueID = "";
    [ProtoMember(6)] public string password = "";
    [ProtoMember(7)] public string passworditemid = "";
    [ProtoMember(8)] public string nickname = "";
    [ProtoMember(9)] public string nick_clueID = "";
    [ProtoMember(10)] public string avatar = "";
    [ProtoMember(11)] public string sign = "";
    [ProtoMember(12)] public string hobby = "";
    [ProtoMember(13)] public string profession = "";
    [ProtoMember(14)] public string birth = "";
    [ProtoMember(15)] public string address = "";
    [ProtoMember(16)] public string addressID = "";
    [ProtoMember(17)] public string missionID = ""; // questions of the case that are answered by a visit and by a login
    [ProtoMember(18)] public string discussid = ""; // ids of posts, mails or contacts, see type
    [ProtoMember(19)] public string inbox = ""; // sent mails; for a social page in 110004 its posts
    [ProtoMember(20)] public string email = "";
    [ProtoMember(21)] public string findpassword = ""; // mail that resets the password
    [ProtoMember(22)] public string related_nickname = "";
    [ProtoMember(23)] public string related_avatar = "";
    [ProtoMember(24)] public string related_introduce = "";
    [ProtoMember(25)] public string likes = "";
    [ProtoMember(26)] public string like = ""; // replaces likes in 110004
    [ProtoMember(27)] public string playerid = "";
    [ProtoMember(28)] public int @lock; // 1: visitors see no posts
    [ProtoMember(29)] public string newsid = "";
    [ProtoMember(30)] public uint data2ID; // page opened after the login
    [ProtoMember(31)] public int logoff;

    public AccountKind Kind => (AccountKind)type;

    /// <summary>The password as the player enters it. The table may store a number such as 1234 as "1234.0".</summary>
    public string EnteredPassword => password.WithoutPointZero();
}

[ProtoContract]
public sealed class DATA14_ARRAY : Extensible, ITable<DATA14>
{
    [ProtoMember(1)] public List<DATA14> items { get; } = [];
}

/// <summary>A mail.</summary>
[ProtoContract]
public sealed class DATA15 : Extensible
{
    [ProtoMember(1, IsRequired = true)] public uint ID;
    [ProtoMember(2)] public int eventid;
    [ProtoMember(3)] public string sender = "";
    [ProtoMember(4)] public string geter = "";
    [ProtoMember(5)] public string sendTime = "";
    [ProtoMember(6)] public string title = "";
    [ProtoMember(7)] public string info = ""; // paragraphs, see Passage.Read
    [ProtoMember(8)] public string highlight = ""; // clue of each paragraph
    [ProtoMember(9)] public string clue = ""; // marked phrase of each paragraph
    [ProtoMember(10)] public string Jump = ""; // page that the links open
    [ProtoMember(11)] public int type; // how links open: 1 and 2 as the owner, 4 as a visitor; 3: info is a template
    [ProtoMember(12)] public string missionID = "";
    [ProtoMember(13)] public int open; // 1: locked, the password is the text of clue reasoningID
    [ProtoMember(14)] public string downloadid = "";
    [ProtoMember(15)] public string reasoningID = "";
    [ProtoMember(16)] public int draft; // 1: a draft, which has no postmark

    public bool HasLock { get => open == 1; init => open = value ? 1 : 0; }
    public bool IsDraft => draft == 1;

    /// <summary>True if the links show their page as its owner sees it.</summary>
    public bool LinksOpenAsOwner => type is 1 or 2;

    /// <summary>The page that all links open, a row of DATA2; "" if they lead nowhere.</summary>
    public string LinkedPage => LinksOpenAsOwner || type == 4 ? Jump.TrimStart('#') : "";
}

[ProtoContract]
public sealed class DATA15_ARRAY : Extensible, ITable<DATA15>
{
    [ProtoMember(1)] public List<DATA15> items { get; } = [];
}

/// <summary>A post on the social site.</summary>
[ProtoContract]
public sealed class DATA16 : Extensible
{
    [ProtoMember(1, IsRequired = true)] public uint ID;
    [ProtoMember(2)] public int eventid;
    [ProtoMember(3)] public string nickname = "";
    [ProtoMember(4)] public string avatar = "";
    [ProtoMember(5)] public string content = ""; // paragraphs, "L" in front of a link line
    [ProtoMember(6)] public string contenthighlight = "";
    [ProtoMember(7)] public string highlight = "";
    [ProtoMember(8)] public string date = "";
    [ProtoMember(9)] public string datehighlight = "";
    [ProtoMember(10)] public int imagetype; // 0 picture, 1 template
    [ProtoMember(11)] public string image = "";
    [ProtoMember(12)] public int imagehighlight;
    [ProtoMember(13)] public int isimagelock; // 1: private
    [ProtoMember(14)] public string hotcount = "";
    [ProtoMember(15)] public string discusscount = "";
    [ProtoMember(16)] public string discussid = "";
    [ProtoMember(17)] public string read = "";
    [ProtoMember(18)] public string location = "";
    [ProtoMember(19)] public string locationhigh = "";

    public bool IsPrivate => isimagelock == 1;

    public bool HasImage => ImageName is not ("" or "0");

    /// <summary>Name of the picture or template. The table may store a number such as 12 as "#12.0".</summary>
    public string ImageName => image.TrimStart('#').WithoutPointZero();
}

[ProtoContract]
public sealed class DATA16_ARRAY : Extensible, ITable<DATA16>
{
    [ProtoMember(1)] public List<DATA16> items { get; } = [];
}

/// <summary>A comment under a post, or a reply under a comment.</summary>
[ProtoContract]
public sealed class DATA17 : Extensible
{
    [ProtoMember(1, IsRequired = true)] public uint ID;
    [ProtoMember(2)] public int eventid;
    [ProtoMember(3)] public string nickname = "";
    [ProtoMember(4)] public string Replyname = "";
    [ProtoMember(5)] public string toothbook = "";
    [ProtoMember(6)] public string disscuss = ""; // a reply shows only with "#0"
    [ProtoMember(7)] public string avatar = "";
    [ProtoMember(8)] public string date = "";
    [ProtoMember(9)] public string content = "";
    [ProtoMember(10)] public string contentid = "";
    [ProtoMember(11)] public string highlight = "";
    [ProtoMember(12)] public string discussid = ""; // ids of replies
}

[ProtoContract]
public sealed class DATA17_ARRAY : Extensible, ITable<DATA17>
{
    [ProtoMember(1)] public List<DATA17> items { get; } = [];
}

/// <summary>A message of a recorded chat.</summary>
[ProtoContract]
public sealed class DATA22 : Extensible
{
    [ProtoMember(1, IsRequired = true)] public uint ID;
    [ProtoMember(2)] public int eventid;
    [ProtoMember(3)] public string person = "";
    [ProtoMember(4)] public string personavatar = "";
    [ProtoMember(5)] public string title = "";
    [ProtoMember(6)] public int type; // 0 text, 1 picture, 2 sticker, 3 notice
    [ProtoMember(7)] public string content = "";
    [ProtoMember(8)] public int chatType; // 0: the owner of the account writes, otherwise the contact
    [ProtoMember(9)] public string highlight = "";
    [ProtoMember(10)] public string chatTask = "";
    [ProtoMember(11)] public string yuzhijianname = "";
    [ProtoMember(12)] public string money = "";
    [ProtoMember(13)] public string is_get = "";
    [ProtoMember(14)] public string is_blacklist = "";

    /// <summary>True for a line without an author, such as a time.</summary>
    public bool IsNotice => type == 3;
}

[ProtoContract]
public sealed class DATA22_ARRAY : Extensible, ITable<DATA22>
{
    [ProtoMember(1)] public List<DATA22> items { get; } = [];
}

/// <summary>A contact in the friend list of the chat application.</summary>
[ProtoContract]
public sealed class DATA23 : Extensible
{
    [ProtoMember(1, IsRequired = true)] public uint ID;
    [ProtoMember(2)] public int eventid;
    [ProtoMember(3)] public string person = ""; // ids of its messages
    [ProtoMember(4)] public string personnikename = "";
    [ProtoMember(5)] public int sexuality; // symbol beside the name; 2: none
    [ProtoMember(6)] public string personavatar = "";
    [ProtoMember(7)] public string screen = ""; // clue given by a screenshot
    [ProtoMember(8)] public int TalkType;
    [ProtoMember(9)] public int value;
}

[ProtoContract]
public sealed class DATA23_ARRAY : Extensible, ITable<DATA23>
{
    [ProtoMember(1)] public List<DATA23> items { get; } = [];
}

/// <summary>A message in a chat with the player, and what can follow it.</summary>
[ProtoContract]
public sealed class DATA24 : Extensible
{
    [ProtoMember(1, IsRequired = true)] public uint ID;
    [ProtoMember(2)] public int eventid;
    [ProtoMember(3)] public string frdreply = ""; // the contact's message; empty if the player writes
    [ProtoMember(4)] public string title = "";
    [ProtoMember(5)] public string content = "";
    // What follows: 0 the player chooses, 1 the contact writes, 2 the end, 3 the player writes.
    [ProtoMember(6)] public int replyType;
    [ProtoMember(7)] public string replyBtn = "";
    [ProtoMember(8)] public string infoType = ""; // "0.0" text, "1.0" picture, "2.0" sticker, "3.0" card that opens yuzhijianname
    [ProtoMember(9)] public string collectID = "";
    [ProtoMember(10)] public string highlight = "";
    [ProtoMember(11)] public int EndType; // 1 offline, 2 blocked (both fail), else done
    [ProtoMember(12)] public int TrustType; // whether trust is won or lost
    [ProtoMember(13)] public string judeg = ""; // feedback
    [ProtoMember(14)] public string personnikename = "";
    [ProtoMember(15)] public string personavatar = "";
    [ProtoMember(16)] public string yuzhijianname = "";
}

[ProtoContract]
public sealed class DATA24_ARRAY : Extensible, ITable<DATA24>
{
    [ProtoMember(1)] public List<DATA24> items { get; } = [];
}

/// <summary>Forum post; no table yet.</summary>
[ProtoContract]
public sealed class DATA27 : Extensible
{
    [ProtoMember(1, IsRequired = true)] public uint ID;
    [ProtoMember(2)] public int eventid;
    [ProtoMember(3)] public string tieimg = "";
    [ProtoMember(4)] public string tietitle = "";
    [ProtoMember(5)] public string tiesender = "";
    [ProtoMember(6)] public int tiemsg;
    [ProtoMember(7)] public string tiemonth = "";
    [ProtoMember(8)] public string tieday = "";
    [ProtoMember(9)] public string tieinfo = "";
}

[ProtoContract]
public sealed class DATA27_ARRAY : Extensible, ITable<DATA27>
{
    [ProtoMember(1)] public List<DATA27> items { get; } = [];
}

/// <summary>Forum post with its author; no table yet.</summary>
[ProtoContract]
public sealed class DATA28 : Extensible
{
    [ProtoMember(1, IsRequired = true)] public uint ID;
    [ProtoMember(2)] public int eventid;
    [ProtoMember(3)] public string tietitle = "";
    [ProtoMember(4)] public string tiemonth = "";
    [ProtoMember(5)] public string tieday = "";
    [ProtoMember(6)] public string tiesender = "";
    [ProtoMember(7)] public string tieinfo = "";
    [ProtoMember(8)] public string tieimg = "";
    [ProtoMember(9)] public string tiemsg = "";
    [ProtoMember(10)] public string tieuserinfo = "";
}

[ProtoContract]
public sealed class DATA28_ARRAY : Extensible, ITable<DATA28>
{
    [ProtoMember(1)] public List<DATA28> items { get; } = [];
}

/// <summary>Forum comment; no table yet.</summary>
[ProtoContract]
public sealed class DATA29 : Extensible
{
    [ProtoMember(1, IsRequired = true)] public uint ID;
    [ProtoMember(2)] public int eventid;
    [ProtoMember(3)] public string name = "";
    [ProtoMember(4)] public string comment = "";
    [ProtoMember(5)] public string bakcomment = "";
    [ProtoMember(6)] public string time = "";
    [ProtoMember(7)] public string tieuserinfo = "";
}

[ProtoContract]
public sealed class DATA29_ARRAY : Extensible, ITable<DATA29>
{
    [ProtoMember(1)] public List<DATA29> items { get; } = [];
}

/// <summary>Forum profile; no table yet.</summary>
[ProtoContract]
public sealed class DATA30 : Extensible
{
    [ProtoMember(1, IsRequired = true)] public uint ID;
    [ProtoMember(2)] public int eventid;
    [ProtoMember(3)] public string photo = "";
    [ProtoMember(4)] public string name = "";
    [ProtoMember(5)] public string birth = "";
    [ProtoMember(6)] public string star = "";
    [ProtoMember(7)] public string intro = "";
    [ProtoMember(8)] public string tiehis = "";
    [ProtoMember(9)] public string tiebak = "";
    [ProtoMember(10)] public string follow = "";
}

[ProtoContract]
public sealed class DATA30_ARRAY : Extensible, ITable<DATA30>
{
    [ProtoMember(1)] public List<DATA30> items { get; } = [];
}
