using ProtoBuf;

namespace Data;

/// <summary>The chapter that is played at a progress index.</summary>
[ProtoContract]
public sealed class DATA0 : Extensible
{
    [ProtoMember(1, IsRequired = true)] public uint ID;
    [ProtoMember(2)] public int eventid;
}

[ProtoContract]
public sealed class DATA0_ARRAY : Extensible, ITable<DATA0>
{
    [ProtoMember(1)] public List<DATA0> items { get; } = [];
}

/// <summary>A clue: how its note looks, and what follows when the player takes it.</summary>
[ProtoContract]
public sealed class DATA1 : Extensible
{
    [ProtoMember(1, IsRequired = true)] public uint ID;
    [ProtoMember(2)] public string title = "";
    [ProtoMember(3)] public int eventid;
    // What the note opens: 3 picture, 4 picture to scan, 5 map, 8 backstage, 9 stream; otherwise it copies the text.
    [ProtoMember(4)] public int form;
    [ProtoMember(5)] public int link; // 1: the note opens the page named by image ("#id")
    [ProtoMember(6)] public int sign; // section of the person's page in the notebook
    [ProtoMember(7)] public string image = "";
    [ProtoMember(8)] public string message = ""; // the clue's phrase; most checks compare this text
    [ProtoMember(9)] public string point = "";
    [ProtoMember(10)] public string name = ""; // whose password the clue belongs to, in the cracker
    [ProtoMember(11)] public int passwordnumber; // slot in the cracker
    [ProtoMember(12)] public string missionID = ""; // questions of the case that it helps to answer, parallel to aimspercent
    [ProtoMember(13)] public string percent = ""; // share of the password that the clue reveals
    [ProtoMember(14)] public string passwordID = ""; // clue found when the password is complete
    [ProtoMember(15)] public int fx; // 1: the note glows
    [ProtoMember(16)] public string role = ""; // person in the notebook
    [ProtoMember(17)] public string label = ""; // tools shown as icons on the note
    [ProtoMember(18)] public string aimspercent = "";
    [ProtoMember(19)] public int isshowreasoning;
    [ProtoMember(20)] public int changename; // 1: reveals the person's name
    [ProtoMember(21)] public string sources = ""; // text of a site or a machine in which it is found
    [ProtoMember(22)] public string track = ""; // route shown on the map (form 5)
    [ProtoMember(23)] public string needotherid = ""; // clues that are needed, too, before the call comes
    [ProtoMember(24)] public string videoid = ""; // call that the clue brings
    [ProtoMember(25)] public string newsid = "";
    [ProtoMember(26)] public int changeavatar; // 1: reveals the face
    [ProtoMember(27)] public int dieavatar; // 1: the person is dead
    [ProtoMember(28)] public string newemail = ""; // mails that the clue brings
}

[ProtoContract]
public sealed class DATA1_ARRAY : Extensible, ITable<DATA1>
{
    [ProtoMember(1)] public List<DATA1> items { get; } = [];
}

/// <summary>A chapter.</summary>
[ProtoContract]
public sealed class DATA11 : Extensible
{
    [ProtoMember(1, IsRequired = true)] public uint ID;
    [ProtoMember(2)] public string eventid = "";
    [ProtoMember(3)] public string eventno = "";
    [ProtoMember(4)] public string date = ""; // story time in Unix milliseconds
    [ProtoMember(5)] public string passwords1 = "";
    [ProtoMember(6)] public string event_title = "";
    [ProtoMember(7)] public string event_date = "";
    // Persons to whom the player can write; parallel to photo, lyingchat, camcondition, camdes.
    [ProtoMember(8)] public string name = "";
    [ProtoMember(9)] public int method;
    [ProtoMember(10)] public string photo = "";
    [ProtoMember(11)] public string searchchat = "";
    [ProtoMember(12)] public string lyingchat = "";
    [ProtoMember(13)] public string tbnum = ""; // accounts that can be logged into
    [ProtoMember(14)] public string camcondition = "";
    [ProtoMember(15)] public string playerids = "";
    [ProtoMember(16)] public string camdes = "";
    [ProtoMember(17)] public string fakename = "";
    [ProtoMember(18)] public string fakephoto = "";
    [ProtoMember(19)] public string newsid2 = ""; // news when the task starts
    [ProtoMember(20)] public string lastresult = ""; // groups of clues, parallel to lastresultcontent
    [ProtoMember(21)] public string lastresultcontent = "";
    [ProtoMember(22)] public int number; // number of clues
    [ProtoMember(23)] public string need_reason = ""; // deduction boards
    [ProtoMember(24)] public string taskmail = "";
    [ProtoMember(25)] public string app = ""; // tools in the dock
}

[ProtoContract]
public sealed class DATA11_ARRAY : Extensible, ITable<DATA11>
{
    [ProtoMember(1)] public List<DATA11> items { get; } = [];
}

/// <summary>A question of the case. The tables call it a goal.</summary>
[ProtoContract]
public sealed class DATA20 : Extensible
{
    [ProtoMember(1, IsRequired = true)] public uint ID;
    [ProtoMember(2)] public int eventid;
    [ProtoMember(3)] public int pos; // place in the list; 0, 8 and 9 are facts that aren't listed
    [ProtoMember(4)] public string period = "";
    [ProtoMember(5)] public int periodtype;
    [ProtoMember(6)] public string title = "";
    [ProtoMember(7)] public string beizhu1 = "";
    [ProtoMember(8)] public string content = ""; // picture of where the answer was found
    [ProtoMember(9)] public string percent = "";
    [ProtoMember(10)] public int last; // 1: the case can be handed in when it is full; 2: closed with the case
    [ProtoMember(11)] public int completion;
    [ProtoMember(12)] public string renwu = ""; // deduction board
    [ProtoMember(13)] public string info = ""; // lines of the results screen, parallel to highlight and clue
    [ProtoMember(14)] public string highlight = "";
    [ProtoMember(15)] public string clue = "";
}

[ProtoContract]
public sealed class DATA20_ARRAY : Extensible, ITable<DATA20>
{
    [ProtoMember(1)] public List<DATA20> items { get; } = [];
}

/// <summary>A news report on the results screen.</summary>
[ProtoContract]
public sealed class DATA21 : Extensible
{
    [ProtoMember(1, IsRequired = true)] public uint ID;
    [ProtoMember(2)] public int eventid;
    [ProtoMember(3)] public int person; // news anchor
    [ProtoMember(4)] public string title = "";
    [ProtoMember(5)] public string content = "";
    [ProtoMember(6)] public string imgTitle = "";
    [ProtoMember(7)] public string commentName = "";
    [ProtoMember(8)] public string commentInfo = "";
    [ProtoMember(9)] public string newsImg = "";
}

[ProtoContract]
public sealed class DATA21_ARRAY : Extensible, ITable<DATA21>
{
    [ProtoMember(1)] public List<DATA21> items { get; } = [];
}

/// <summary>A person of the notebook, with a tab in the evidence box.</summary>
[ProtoContract]
public sealed class DATA31 : Extensible
{
    [ProtoMember(1, IsRequired = true)] public uint ID;
    [ProtoMember(2)] public int eventid;
    [ProtoMember(3)] public string photo = "";
    [ProtoMember(4)] public int fakephoto; // 1: the face is hidden until a clue reveals it
    [ProtoMember(5)] public string name = "";
    [ProtoMember(6)] public string sign = ""; // sections that are used
    [ProtoMember(7)] public string signs = ""; // the same in 110004; "#0": use sign
}

[ProtoContract]
public sealed class DATA31_ARRAY : Extensible, ITable<DATA31>
{
    [ProtoMember(1)] public List<DATA31> items { get; } = [];
}

/// <summary>A scripted call.</summary>
[ProtoContract]
public sealed class DATA39 : Extensible
{
    [ProtoMember(1, IsRequired = true)] public uint ID;
    [ProtoMember(2)] public int eventid;
    [ProtoMember(3)] public int type; // 0: a row of this table; otherwise a file of its own
    [ProtoMember(4)] public string content = "";
    [ProtoMember(5)] public string itemid = ""; // clues given at the end
    [ProtoMember(6)] public string reply = "";
    [ProtoMember(7)] public string summary = ""; // line in the desktop log
    [ProtoMember(8)] public string videoid = ""; // "x:clip", parallel to content
    [ProtoMember(9)] public string emailid = ""; // mail sent at the end
    [ProtoMember(10)] public string look = ""; // faces, parallel to content
    [ProtoMember(11)] public string needbk = ""; // not empty: darkens the desktop
}

[ProtoContract]
public sealed class DATA39_ARRAY : Extensible, ITable<DATA39>
{
    [ProtoMember(1)] public List<DATA39> items { get; } = [];
}
