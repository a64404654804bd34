using ProtoBuf;

namespace Data;

/// <summary>A person as whom the player can write, and the chat that belongs to them.</summary>
[ProtoContract]
public sealed class DATA3 : Extensible
{
    [ProtoMember(1, IsRequired = true)] public uint ID;
    [ProtoMember(2)] public int eventid;
    [ProtoMember(3)] public string describe = "";
    [ProtoMember(4)] public string name = "";
    [ProtoMember(5)] public string head = "";
    [ProtoMember(6)] public string reply = ""; // id of the first line
    [ProtoMember(7)] public string log = ""; // chat account
    [ProtoMember(8)] public string missionID = "";
    [ProtoMember(9)] public int record;
    [ProtoMember(10)] public string condition = "";
    [ProtoMember(11)] public string target = "";
    [ProtoMember(12)] public string targetAvatar = "";
}

[ProtoContract]
public sealed class DATA3_ARRAY : Extensible, ITable<DATA3>
{
    [ProtoMember(1)] public List<DATA3> items { get; } = [];
}

/// <summary>No table yet.</summary>
[ProtoContract]
public sealed class DATA32 : Extensible
{
    [ProtoMember(1, IsRequired = true)] public uint ID;
    [ProtoMember(2)] public int eventid;
    [ProtoMember(3)] public int optional;
    [ProtoMember(4)] public string information = "";
    [ProtoMember(5)] public string contentID = "";
}

[ProtoContract]
public sealed class DATA32_ARRAY : Extensible, ITable<DATA32>
{
    [ProtoMember(1)] public List<DATA32> items { get; } = [];
}

/// <summary>A target of the phishing tool: a server or a phone.</summary>
[ProtoContract]
public sealed class DATA33 : Extensible
{
    [ProtoMember(1, IsRequired = true)] public uint ID;
    [ProtoMember(2)] public int eventid;
    [ProtoMember(3)] public string avatar = "";
    [ProtoMember(4)] public string name = "";
    [ProtoMember(5)] public string method = ""; // "#0" phone, "#1" server, empty: not listed
    [ProtoMember(6)] public string condition = "";
    [ProtoMember(7)] public string sqlname = "";
    [ProtoMember(8)] public string logo = "";
    [ProtoMember(9)] public string ip = "";
    [ProtoMember(10)] public string port = "";
    [ProtoMember(11)] public string url = "";
    [ProtoMember(12)] public string file = "";
    [ProtoMember(13)] public string collect = "";
    [ProtoMember(14)] public int type; // 1: the target asks for a voice
    [ProtoMember(15)] public string imgselect = ""; // "picture:1" is the right one
    [ProtoMember(16)] public string mission = ""; // clues that belong to this break-in
}

[ProtoContract]
public sealed class DATA33_ARRAY : Extensible, ITable<DATA33>
{
    [ProtoMember(1)] public List<DATA33> items { get; } = [];
}

/// <summary>A phishing link.</summary>
[ProtoContract]
public sealed class DATA34 : Extensible
{
    [ProtoMember(1, IsRequired = true)] public uint ID;
    [ProtoMember(2)] public int eventid;
    [ProtoMember(3)] public string title = "";
    [ProtoMember(4)] public string img = "";
    [ProtoMember(5)] public string link = "";
    [ProtoMember(6)] public int pish;
    [ProtoMember(7)] public string file = "";
    [ProtoMember(8)] public int type;
}

[ProtoContract]
public sealed class DATA34_ARRAY : Extensible, ITable<DATA34>
{
    [ProtoMember(1)] public List<DATA34> items { get; } = [];
}

/// <summary>An app or a file on an intruded phone or computer.</summary>
[ProtoContract]
public sealed class DATA35 : Extensible
{
    [ProtoMember(1, IsRequired = true)] public uint ID;
    [ProtoMember(2)] public int eventid;
    [ProtoMember(3)] public int filetype; // 0 folder, 2 document, 3 pictures, 5 calls, 6 notebook, 7 browser history
    [ProtoMember(4)] public string fileinfo = "";
    [ProtoMember(5)] public string icon = "";
    [ProtoMember(6)] public string avatar = "";
    [ProtoMember(7)] public string phone = "";
    [ProtoMember(8)] public string time = "";
    [ProtoMember(9)] public string filename = "";
    [ProtoMember(10)] public string highlight = "";
}

[ProtoContract]
public sealed class DATA35_ARRAY : Extensible, ITable<DATA35>
{
    [ProtoMember(1)] public List<DATA35> items { get; } = [];
}

/// <summary>A person to trace with the tracking tool.</summary>
[ProtoContract]
public sealed class DATA36 : Extensible
{
    [ProtoMember(1, IsRequired = true)] public uint ID;
    [ProtoMember(2)] public int eventid;
    [ProtoMember(3)] public string rolename = "";
    [ProtoMember(4)] public string itemids = ""; // any of these clues unlocks the target
    [ProtoMember(5)] public string searchcontent = ""; // places along the route
    [ProtoMember(6)] public string getitemids = "";
    [ProtoMember(7)] public string postcode = "";
    [ProtoMember(8)] public string country = "";
    [ProtoMember(9)] public string city = "";
}

[ProtoContract]
public sealed class DATA36_ARRAY : Extensible, ITable<DATA36>
{
    [ProtoMember(1)] public List<DATA36> items { get; } = [];
}

/// <summary>A contact of the phone tool.</summary>
[ProtoContract]
public sealed class DATA37 : Extensible
{
    [ProtoMember(1, IsRequired = true)] public uint ID;
    [ProtoMember(2)] public int eventid;
    [ProtoMember(3)] public string name = "";
    [ProtoMember(4)] public string head = "";
    [ProtoMember(5)] public string phone = "";
    [ProtoMember(6)] public string reply = "";
    [ProtoMember(7)] public string condition = ""; // clues, or "#" and a deduction board; empty: never listed
    [ProtoMember(8)] public string failcondition = "";
    [ProtoMember(9)] public string empty = ""; // "1": the contact never answers
    [ProtoMember(10)] public string video = ""; // calls, of which one is needed before the contact answers
    [ProtoMember(11)] public string secondcall = ""; // contact whose conversation is continued here
}

[ProtoContract]
public sealed class DATA37_ARRAY : Extensible, ITable<DATA37>
{
    [ProtoMember(1)] public List<DATA37> items { get; } = [];
}

/// <summary>A line of a conversation on the telephone, and what can follow it.</summary>
[ProtoContract]
public sealed class DATA38 : Extensible
{
    [ProtoMember(1, IsRequired = true)] public uint ID;
    [ProtoMember(2)] public int eventid;
    [ProtoMember(3)] public string frdreply = "";
    [ProtoMember(4)] public string title = "";
    [ProtoMember(5)] public string content = "";
    [ProtoMember(6)] public int replyType; // what follows: 0 the player chooses, 1 the contact speaks, 2 the end, 3 the next line
    [ProtoMember(7)] public string replyBtn = "";
    [ProtoMember(8)] public string highlight = "";
    [ProtoMember(9)] public string collectID = "";
    [ProtoMember(10)] public int EndType; // 0 done, 1 failed, 2 done and passed on, 4 done, and contact 3700077 takes over
    [ProtoMember(11)] public string sound = "";
}

[ProtoContract]
public sealed class DATA38_ARRAY : Extensible, ITable<DATA38>
{
    [ProtoMember(1)] public List<DATA38> items { get; } = [];
}

/// <summary>No table yet.</summary>
[ProtoContract]
public sealed class DATA40 : Extensible
{
    [ProtoMember(1, IsRequired = true)] public uint id;
    [ProtoMember(2)] public int @event;
    [ProtoMember(3)] public string name = "";
    [ProtoMember(4)] public string avatar = "";
    [ProtoMember(5)] public string option = "";
    [ProtoMember(6)] public string content = "";
    [ProtoMember(7)] public string voice = "";
    [ProtoMember(8)] public uint type;
    [ProtoMember(9)] public string extra = "";
}

[ProtoContract]
public sealed class DATA40_ARRAY : Extensible, ITable<DATA40>
{
    [ProtoMember(1)] public List<DATA40> items { get; } = [];
}

/// <summary>A server; its table is loaded but nothing uses it.</summary>
[ProtoContract]
public sealed class DATA41 : Extensible
{
    [ProtoMember(1, IsRequired = true)] public uint ID;
    [ProtoMember(2)] public int eventid;
    [ProtoMember(3)] public string name = "";
    [ProtoMember(4)] public string logo = "";
    [ProtoMember(5)] public string url = "";
    [ProtoMember(6)] public string ip = "";
    [ProtoMember(7)] public string port = "";
    [ProtoMember(8)] public string file = "";
    [ProtoMember(9)] public string collect = "";
}

[ProtoContract]
public sealed class DATA41_ARRAY : Extensible, ITable<DATA41>
{
    [ProtoMember(1)] public List<DATA41> items { get; } = [];
}

/// <summary>A folder or file of an intruded server.</summary>
[ProtoContract]
public sealed class DATA42 : Extensible
{
    [ProtoMember(1, IsRequired = true)] public uint ID;
    [ProtoMember(2)] public int eventid;
    [ProtoMember(3)] public string name = "";
    [ProtoMember(4)] public string files = "";
    [ProtoMember(5)] public string open = ""; // "#1" locked
    [ProtoMember(6)] public string type = ""; // "#0" folder, "#1" file
    [ProtoMember(7)] public string secure = "";
    [ProtoMember(8)] public string size = "";
    [ProtoMember(9)] public string time = "";
    [ProtoMember(10)] public string del = ""; // "#" and the clue that deletes the file
    [ProtoMember(11)] public string searchfile = "";
}

[ProtoContract]
public sealed class DATA42_ARRAY : Extensible, ITable<DATA42>
{
    [ProtoMember(1)] public List<DATA42> items { get; } = [];
}

/// <summary>A news item of the public-opinion game.</summary>
[ProtoContract]
public sealed class DATA43 : Extensible
{
    [ProtoMember(1, IsRequired = true)] public uint ID;
    [ProtoMember(2)] public int eventid;
    [ProtoMember(3)] public string type = ""; // news source
    [ProtoMember(4)] public string name = "";
    [ProtoMember(5)] public float newslv; // required opinion level
    [ProtoMember(6)] public string up = ""; // next news when it is spread
    [ProtoMember(7)] public string down = ""; // next news when it is hushed up
    [ProtoMember(8)] public string city = "";
    [ProtoMember(9)] public string info = "";
    [ProtoMember(10)] public string uprst = "";
    [ProtoMember(11)] public string downrst = "";
    [ProtoMember(12)] public int penzitype;
    [ProtoMember(13)] public int chufa;
    [ProtoMember(14)] public string danmu = "";
}

[ProtoContract]
public sealed class DATA43_ARRAY : Extensible, ITable<DATA43>
{
    [ProtoMember(1)] public List<DATA43> items { get; } = [];
}

/// <summary>A person of the Civil Register.</summary>
[ProtoContract]
public sealed class DATA44 : Extensible
{
    [ProtoMember(1, IsRequired = true)] public int id;
    [ProtoMember(2)] public string @event = "";
    [ProtoMember(3)] public string name0 = "";
    [ProtoMember(4)] public string idnumber0 = "";
    [ProtoMember(5)] public string email0 = "";
    [ProtoMember(6)] public string gender = "";
    [ProtoMember(7)] public string birth = "";
    [ProtoMember(8)] public string birth_en = "";
    [ProtoMember(9)] public string position = "";
    [ProtoMember(10)] public string addnum = "";
    [ProtoMember(11)] public string address = "";
    [ProtoMember(12)] public string hitalkid = "";
    [ProtoMember(13)] public string tel = "";
    [ProtoMember(14)] public string itemid = ""; // clues of the row in the results
    [ProtoMember(15)] public string idlist = ""; // clues for the cracker
    [ProtoMember(16)] public string marriage = "";
    [ProtoMember(17)] public string fingerPrint = "";
    [ProtoMember(18)] public string crime = "";
}

[ProtoContract]
public sealed class DATA44_ARRAY : Extensible, ITable<DATA44>
{
    [ProtoMember(1)] public List<DATA44> items { get; } = [];
}
