using System.Numerics;
using System.Reflection;
using System.Text.Json;
using System.Text.Json.Serialization;
using Data;

namespace Game;

/// <summary>
/// The whole saved state of one player. What the game is to remember is a field here, and nothing else: a new one stands behind the
/// others, since their order is that of the save file, and is as new in every chapter unless it is <see cref="KeptAttribute">[Kept]</see>.
/// The dictionaries keep the order in which entries came in. What removes an entry and adds it again moves it to the end.
/// Fields that nothing reads any more stand here for the saves that have them.
/// </summary>
public sealed class PlayerData
{
    // Logins typed last
    public string lastMailName = "", lastMailPwd = "", lastChatName = "", lastChatPwd = "";

    // Identity and time
    [Kept] public float[]? resultDayVal, resultHourVal;
    [Kept] public string nickname = "Guest";
    [Kept] public int eventid = 1;    // progress: a key of DATA0, which knows the chapter
    [Kept] public string eventno = "";
    [Kept] public long startTime;     // date in the story when the chapter starts, Unix milliseconds
    public long endTime;              // time gone by in the chapter, milliseconds
    [Kept] public long accountTime;   // seconds played
    public bool getMask;              // the chapter's desktop has been reached
    [Kept] public bool getSql;        // the register has been explained
    [Kept] public int danger;
    [Kept] public float newsHotVal;

    public OrderedDictionary<string, string> missionlist = [];                      // goal → "0" open, "1" complete
    public string chatLoginID = "1400016";
    public OrderedDictionary<string, List<OrderedDictionary<string, int>>> maillist = []; // mailbox → its first element: mail → 0 new, 1 read, 2 old
    public OrderedDictionary<string, string> loginedMail = [];                      // mailbox → password
    [Kept] public OrderedDictionary<string, OrderedDictionary<string, int>> weizhuang = []; // disguises by person
    public bool isovertask;           // the case may be handed in
    public int notoversubmitcount = -1;
    public OrderedDictionary<string, int> sendMess = [];                            // accounts that were sent a new password

    // Tutorial steps seen, 0 or 1
    [Kept] public int isCourseOver;
    [Kept] public int isCourse00, isCourse01, isCourse02, isCourse03, isCourse04, isCourse05, isCourse06, isCourse07, isCourse08;
    [Kept] public int isCourse09, isCourse10, isCourse11, isCourse12, isCourse13, isCourse14, isCourse15, isCourse16;
    [Kept] public int isTuli01, isTuli02, isTuli03, isTuli04, isTuli05, isTuli06, isTuli07;
    public int isYulunCourse01, isYulunCourse04;
    public int isstartgetemailitem;   // the first notes have been filed, and the story has gone on

    // Tools, chats, phone, cameras
    public int weizhuangpos;          // disguise chosen last, -1 none
    public OrderedDictionary<string, bool> delSec = [];                             // intruded server → task done
    public OrderedDictionary<string, List<string>> camChatInfo = [];                // partner → lines shown
    [Kept] public OrderedDictionary<string, List<string>> mainChatInfo = [];
    public OrderedDictionary<string, int> fishLink = [];                            // target → 1 taken over
    [Kept] public OrderedDictionary<string, List<Vector2>> surveillancelist = [];
    public List<string> phoneCall = [];                                             // contacts whose talk is over
    public OrderedDictionary<string, List<string>> phoneRecord = [];                // contact → what was said
    public OrderedDictionary<string, List<string>> calledStep = [];                 // contacts who ring one after the other
    public List<string> canweizhuangcondition = [];                                 // boards for which a disguise or a contact waits

    // Story
    public List<string> videotiplist = [];                                          // calls played
    public List<string> itemlist = [];                                              // clues owned
    public bool isstarttask;          // the chapter's opening call is over
    public List<string> newsidlist = [];
    public List<string> loglist = [];
    public List<string> reasoninglist = [];                                         // boards solved
    public OrderedDictionary<string, List<Vector2>> surveillanceRecord = [];        // as surveillancelist, for the map of this chapter
    [Kept] public long savetime;      // Unix seconds
    [Kept] public bool lookupnews;    // the film of the very beginning was seen
    public OrderedDictionary<string, int> camFailedTime = [];
    public OrderedDictionary<string, string> logRealName = [];
    [Kept] public OrderedDictionary<int, string> alllevelinfo = [];                 // progress → most clues, progress + 1000 → fewest minutes
    public bool islast4;              // the story has been finished

    // Backstage system
    public bool ishasciovoice, ishastomblancovoice, isvoiceopen, isenterhoutai, isopenreport;
    public bool isopenfolder2, isopenfolder3, isopenfolder4;
    public bool isCanPlayYulun, isYulunGameOver;
    public int twodriveVanType;       // 1: the archive is downloaded
    [Kept] public OrderedDictionary<string, int> cioAnwser = [];                    // question → answer chosen
    public bool isshowhoutaizimu0, isshowhoutaizimu1, isshowhoutaizimu2, isshowhoutaizimu3, isshowhoutaizimu4;
    public int isreport1open, isreport2open, isreport3open, isreport4open, isreport5open, isreport6open, isreport7open;
    public int isreport8open, isreport9open, isreport10open, isreport11open, isreport12open, isreport13open, isreport14open;
    public bool isstartselectnored, isfixredline;                                   // the player wanted no underlining; has had it since

    // Bomb hunt
    public bool isTriggerBoom;
    public float boomLastTime;        // seconds left
    public string[] boomList = AllBombs; // a slot holds "0" once its bomb is done
    public bool canPlayHideGame;      // the porter was rung
    public List<string> OpenedMail = [], OpenMail = [];                             // letters of the hunt: whose lamps are out; that are being worked on
    [Kept] public bool completeHideGame;
    public bool zhadanhide, isZhadanStart;                                          // its clock stands; it is under way
    public float zhadantime;          // seconds spent

    // Live stream and duel
    public List<string> temporaryhopelist = [];                                     // clues of the live stream and the hunt
    public List<int> hopelist = [];
    public int livebroadingstep, livebroadingcurrenthopeid = -1, hopestep = -1;     // see LiveStream
    public List<int> leftshowspecials = [];
    public int livebroadinglefttime;
    public bool islivecourse;
    public List<int> leftshowspecials0102 = [], leftshowspecials0304 = [], leftshowspecials05 = [];
    public List<string> compeletehopelist = [], livebroadinganswerrecords = [];
    public int livebroadingchatstep;
    public bool islookcio2300087, islookcio2300088, islookcio2300089;
    public bool isDelVan;             // the hunt is won, and the duel still to come
    public int livebroadingfailedcount;
    public bool livesqlbtncourse, iszhiboover, isDeledVan;                          // the hospital's archive was opened; the stream is over; the duel is won
    public int livebroadtotaltime;

    public OrderedDictionary<string, int> boardpages = [];                          // board → pages solved

    public YulunState? yulun;         // the opinion game, while it is played
    public OrderedDictionary<string, List<string>> heard = [];                      // a call's line in the log → what was said
    public List<string> opened = [];                                                // pages, folders and shelves that a password has opened, and what a contest has reached for good
    public OrderedDictionary<string, List<int>> found = [];                         // picture → the places in it that a close look has shown
    public List<string> asked = [];                                                 // the name and the fact that the register has found somebody by, if that was the last question

    public List<string> told = [];                                                  // lessons of the first evening that were read
    public List<Consequence>? due;                                                  // see Due; null: the next desktop works it out
    public HashSet<string> seen = [], sought = [];                                  // clues that have stood before the player's eyes, taken or not, what was asked and heard in calls; clues that are highlighted
    public List<string> unread = [];                                                // calls among those heard, said while the player did something else
    [Kept] public OrderedDictionary<string, string> arrivals = [];                  // letter that came during play → when, by the story's clock

    static string[] AllBombs => ["3300007", "3300008", "3300009", "3300010", "3300011"];

    /// <summary>What this version of the game doesn't know.</summary>
    [JsonExtensionData, Kept] public Dictionary<string, JsonElement>? unknown;

    /// <summary>The save comes from a newer version; playing on with this one would lose a part of it.</summary>
    [JsonIgnore] public bool IsNewer => unknown?.Count > 0 || due?.Exists(follows => follows.Kind == Outcome.Unknown) == true || eventid > GameManager.maxChapter;

    /// <summary>Of the text that was read or written last; none when that was damaged.</summary>
    [JsonIgnore] public string Digest { get; set; } = "";

    /// <summary>Something in the file was wrong. Whatever could be read of it is here.</summary>
    [JsonIgnore] public bool IsDamaged => Digest == "";

    /// <summary>Somebody has played, and would miss it.</summary>
    [JsonIgnore] public bool HasStory => isstarttask || eventid > 1;

    /// <summary>A new player starts from a blank record; nothing of the last player stays.</summary>
    public static PlayerData CreateNewPlayerData(string nickname)
    {
        var player = new PlayerData { nickname = nickname };
        player.ClearEvent0();
        return player;
    }

    static readonly FieldInfo[] chapterFields = [.. typeof(PlayerData).GetFields(BindingFlags.Public | BindingFlags.Instance).Where(field => !field.IsDefined(typeof(KeptAttribute)))];

    /// <summary>Chapter reset: what belongs to one chapter only is as new.</summary>
    public void ClearEvent0()
    {
        var blank = new PlayerData();
        foreach (var field in chapterFields) field.SetValue(this, field.GetValue(blank));
        ResetLiveBroading(0, false);
    }

    /// <summary>Back to the start of the tutorial.</summary>
    public void ClearCourse()
    {
        eventid = 1;
        SetCourse(0);
        ClearEvent0();
    }

    public void GoToEventID(int eventid, bool isclear)
    {
        this.eventid = eventid;
        SetCourse(1);
        if (isclear) ClearEvent0();
    }

    /// <summary>Marks the tutorial as not seen (0) or seen (1).</summary>
    public void SetCourse(int status)
    {
        isCourseOver = status;
        isCourse00 = isCourse01 = isCourse02 = isCourse03 = isCourse04 = isCourse05 = isCourse06 = isCourse07 = status;
        isCourse08 = isCourse09 = isCourse10 = isCourse11 = isCourse12 = isCourse13 = isCourse14 = isCourse15 = status;
        isTuli01 = isTuli02 = isTuli03 = isTuli04 = isTuli05 = isTuli06 = isTuli07 = status;
    }

    /// <summary>The stream begins again. Its notes are the evidence box's to take back: others lie beside them.</summary>
    public void ResetLiveBroading(int start, bool isclearjiaocheng)
    {
        livesqlbtncourse = false;
        hopelist.Clear();
        compeletehopelist.Clear();
        livebroadinganswerrecords.Clear();
        livebroadingstep = start;
        livebroadingcurrenthopeid = 0;
        hopestep = -1;
        leftshowspecials = [0, 1, 2, 3, 4, 5, 6, 7, 8, 9];
        leftshowspecials0102 = [0, 1];
        leftshowspecials0304 = [2, 4];
        leftshowspecials05 = [5, 8];
        livebroadinglefttime = livebroadtotaltime = livebroadingchatstep = livebroadingfailedcount = 0;
        islivecourse = !isclearjiaocheng;
    }

    public void OpenReport(int id)
    {
        if (id is >= 1 and <= 14) ReportFlag(id) = 1;
    }

    public bool IsReportOpen(int id) => ReportFlag(id) == 1;

    [JsonIgnore] public int ReportsRead => Enumerable.Range(1, 14).Count(IsReportOpen);

    public bool Isallreportopen() => ReportsRead == 14;

    ref int ReportFlag(int id)
    {
        switch (id)
        {
            case 1: return ref isreport1open;
            case 2: return ref isreport2open;
            case 3: return ref isreport3open;
            case 4: return ref isreport4open;
            case 5: return ref isreport5open;
            case 6: return ref isreport6open;
            case 7: return ref isreport7open;
            case 8: return ref isreport8open;
            case 9: return ref isreport9open;
            case 10: return ref isreport10open;
            case 11: return ref isreport11open;
            case 12: return ref isreport12open;
            case 13: return ref isreport13open;
            case 14: return ref isreport14open;
            default: throw new ArgumentOutOfRangeException(nameof(id));
        }
    }

    public bool ContainItemList(string[] itemids) => itemids.All(itemlist.Contains);

    public void InitMissionList(List<DATA20> lists)
    {
        foreach (var goal in lists) missionlist.TryAdd(goal.ID.ToString(), "0");
    }

    public string GetMissionItemStatus(string misid) => missionlist[misid];

    public void CompleteMissionItem(string misid)
    {
        if (missionlist.ContainsKey(misid)) missionlist[misid] = "1";
    }

    public List<string> MailNamelist() => [.. loginedMail.Keys];

    /// <summary>The mails of a mailbox, oldest first. An unknown mailbox is opened empty.</summary>
    public List<string> MailKeylist(string name)
    {
        if (Mailbox(name) is null) maillist[name] = [[]];
        return [.. Mailbox(name)!.Keys];
    }

    public int NoReadMail(string name) => Mailbox(name)?.Values.Count(state => state == 0) ?? 0;

    public bool MailReadType(string name, string mailid) => Mailbox(name)![mailid] == 1;

    /// <summary>The mails of a mailbox with their states; none when there is no such mailbox.</summary>
    public OrderedDictionary<string, int>? Mailbox(string name) => maillist.GetValueOrDefault(name)?.FirstOrDefault();

    public void AddHaveLogedMail(string mailName, string pw) => loginedMail.TryAdd(mailName, pw);

    public void AddCamChatInfo(string userID, List<string> chatID) => camChatInfo[userID] = chatID;
}

/// <summary>It outlives the chapter.</summary>
[AttributeUsage(AttributeTargets.Field)]
sealed class KeptAttribute : Attribute;
