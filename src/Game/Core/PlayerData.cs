using System.Numerics;
using System.Reflection;
using System.Text.Json;
using System.Text.Json.Serialization;
using Data;

namespace Game;

/// <summary>
/// The saved state of a player, and everything that the game remembers. A new field goes to the end, because the fields
/// have the same order in the file. Each chapter resets it, unless it is <see cref="KeptAttribute">[Kept]</see>. The
/// dictionaries keep the order in which entries were added; an entry that is removed and added again moves to the end.
/// Some fields are no longer used and exist only so that old saves can be read.
/// </summary>
public sealed class PlayerData
{
    // The last logins that were typed
    public string lastMailName = "", lastMailPwd = "", lastChatName = "", lastChatPwd = "";

    // Identity and time
    [Kept] public float[]? resultDayVal, resultHourVal;
    [Kept] public string nickname = "Guest";
    [Kept] public int eventid = 1;    // number of the current chapter: a key of DATA0
    [Kept] public string eventno = "";
    [Kept] public long startTime;     // date in the story at the start of the chapter, Unix milliseconds
    public long endTime;              // time in the story since the start of the chapter, milliseconds
    [Kept] public long accountTime;   // total play time, seconds
    public bool getMask;              // true once the chapter's desktop was opened
    [Kept] public bool getSql;        // true once the Civil Register was explained
    [Kept] public int danger;
    [Kept] public float newsHotVal;

    public OrderedDictionary<string, string> missionlist = [];                      // question → "0" open, "1" complete
    public string chatLoginID = "1400016";
    // Mailbox → its first element: mail → 0 new, 1 read, 2 old.
    public OrderedDictionary<string, List<OrderedDictionary<string, int>>> maillist = [];
    public OrderedDictionary<string, string> loginedMail = [];                      // mailbox → password
    [Kept] public OrderedDictionary<string, OrderedDictionary<string, int>> weizhuang = []; // disguises, by person
    public bool isovertask;           // true if the case can be handed in
    public int notoversubmitcount = -1;
    public OrderedDictionary<string, int> sendMess = [];                            // accounts to which a new password was sent

    // Steps of the tutorial: 1 if seen
    [Kept] public int isCourseOver;
    [Kept] public int isCourse00, isCourse01, isCourse02, isCourse03, isCourse04, isCourse05, isCourse06, isCourse07, isCourse08;
    [Kept] public int isCourse09, isCourse10, isCourse11, isCourse12, isCourse13, isCourse14, isCourse15, isCourse16;
    [Kept] public int isTuli01, isTuli02, isTuli03, isTuli04, isTuli05, isTuli06, isTuli07;      // its picture guides
    public int isYulunCourse01, isYulunCourse04;
    public int isstartgetemailitem;   // 1 once the first notes were filed, after which the story continues

    // Tools, chats, phone, cameras
    public int weizhuangpos;          // the last disguise, or -1
    public OrderedDictionary<string, bool> delSec = [];                             // server that was broken into → task done
    public OrderedDictionary<string, List<string>> camChatInfo = [];                // chat partner → lines shown
    [Kept] public OrderedDictionary<string, List<string>> mainChatInfo = [];
    public OrderedDictionary<string, int> fishLink = [];                            // break-in target → 1 if taken over
    [Kept] public OrderedDictionary<string, List<Vector2>> surveillancelist = [];
    public List<string> phoneCall = [];                                             // contacts whose phone talk is finished
    public OrderedDictionary<string, List<string>> phoneRecord = [];                // contact → what was said
    // Key of a chain → its contacts, in the order in which the player calls them.
    public OrderedDictionary<string, List<string>> calledStep = [];
    // Solved boards, as conditions for disguises and phone contacts.
    public List<string> canweizhuangcondition = [];

    // Story
    public List<string> videotiplist = [];                                          // ids of calls that were played
    public List<string> itemlist = [];                                              // ids of clues owned
    public bool isstarttask;          // true once the chapter's opening call is over
    public List<string> newsidlist = [];
    public List<string> loglist = [];
    public List<string> reasoninglist = [];                                         // ids of boards solved
    // Like surveillancelist, for the map of the current chapter.
    public OrderedDictionary<string, List<Vector2>> surveillanceRecord = [];
    [Kept] public long savetime;      // Unix seconds
    [Kept] public bool lookupnews;    // true once the opening film was seen
    public OrderedDictionary<string, int> camFailedTime = [];
    public OrderedDictionary<string, string> logRealName = [];
    // Chapter → most clues, chapter + 1000 → fewest minutes.
    [Kept] public OrderedDictionary<int, string> alllevelinfo = [];
    public bool islast4;              // true once the last case is closed

    // Backstage system
    public bool ishasciovoice, ishastomblancovoice, isvoiceopen, isenterhoutai, isopenreport;
    public bool isopenfolder2, isopenfolder3, isopenfolder4;
    public bool isCanPlayYulun, isYulunGameOver;
    public int twodriveVanType;       // 1 once the archive is downloaded
    [Kept] public OrderedDictionary<string, int> cioAnwser = [];                    // question → answer chosen
    public bool isshowhoutaizimu0, isshowhoutaizimu1, isshowhoutaizimu2, isshowhoutaizimu3, isshowhoutaizimu4;
    public int isreport1open, isreport2open, isreport3open, isreport4open, isreport5open, isreport6open, isreport7open;
    public int isreport8open, isreport9open, isreport10open, isreport11open, isreport12open, isreport13open, isreport14open;
    public bool isstartselectnored;   // true if the player declined underlining at the start of the chapter
    public bool isfixredline;         // true if underlining was switched on at some time in the chapter

    // Bomb hunt
    public bool isTriggerBoom;
    public float boomLastTime;        // seconds left
    public string[] boomList = AllBombs; // "0" in the place of each bomb that is defused
    public bool canPlayHideGame;      // true once the porter was called
    public List<string> OpenedMail = [];                                            // letters of the hunt whose lamps are out
    // Letters of the hunt whose lamps the player is working on.
    public List<string> OpenMail = [];
    [Kept] public bool completeHideGame;   // true once the hidden lamp of the hunt is out
    public bool zhadanhide;           // true while the hunt's clock is paused
    public bool isZhadanStart;        // true during the hunt
    public float zhadantime;          // seconds spent

    // Live stream and duel
    public List<string> temporaryhopelist = [];                                     // clues of the live show and the hunt
    public List<int> hopelist = [];
    public int livebroadingstep, livebroadingcurrenthopeid = -1, hopestep = -1;     // see LiveStream
    public List<int> leftshowspecials = [];
    public int livebroadinglefttime;
    public bool islivecourse;
    public List<int> leftshowspecials0102 = [], leftshowspecials0304 = [], leftshowspecials05 = [];
    public List<string> compeletehopelist = [], livebroadinganswerrecords = [];
    public int livebroadingchatstep;
    public bool islookcio2300087, islookcio2300088, islookcio2300089;
    public bool isDelVan;             // see IsDuelAhead
    public int livebroadingfailedcount;
    public bool livesqlbtncourse;     // true once the hospital's archive was opened
    public bool iszhiboover;          // true once the live show is over
    public bool isDeledVan;           // see IsDuelWon
    public int livebroadtotaltime;

    public OrderedDictionary<string, int> boardpages = [];                          // board → number of pages solved

    public YulunState? yulun;         // state of the opinion game while it is played
    public OrderedDictionary<string, List<string>> heard = [];                      // summary of a call in the log → its lines
    // pages, folders and shelves opened with a password, and steps reached in contests.
    public List<string> opened = [];
    // Picture → indexes of the places found by looking closely.
    public OrderedDictionary<string, List<int>> found = [];
    // The two terms of the last search in the Civil Register, if it found a person.
    public List<string> asked = [];

    public List<string> told = [];                                                  // lessons of the tutorial that were read
    // Consequences that haven't happened yet, see PendingConsequences; null in old saves, where the next desktop works them out.
    public List<Consequence>? due;
    // Clues that were on screen, taken or not, and lines heard in calls.
    public HashSet<string> seen = [];
    public HashSet<string> sought = [];                                             // clues that are highlighted
    // Remarks in `heard` of which the player has missed a part.
    public List<string> unread = [];
    // Letter that arrived during play → when, in story time.
    [Kept] public OrderedDictionary<string, string> arrivals = [];

    static string[] AllBombs => ["3300007", "3300008", "3300009", "3300010", "3300011"];

    /// <summary>Fields that this version of the game doesn't know.</summary>
    [JsonExtensionData, Kept] public Dictionary<string, JsonElement>? unknown;

    /// <summary>True if the save comes from a newer version of the game, so that this version would lose a part of it.</summary>
    [JsonIgnore] public bool IsFromNewerVersion
    {
        get
        {
            var hasUnknownField = unknown?.Count > 0;
            var hasUnknownConsequence = due?.Exists(follows => follows.Kind == ConsequenceKind.Unknown) == true;
            var isInUnknownChapter = eventid > GameManager.maxChapter;
            return hasUnknownField || hasUnknownConsequence || isInUnknownChapter;
        }
    }

    /// <summary>Digest of the JSON text that was last read or written; "" if that text was damaged.</summary>
    [JsonIgnore] public string Digest { get; set; } = "";

    /// <summary>True if the file was damaged. This object then has everything that could still be read.</summary>
    [JsonIgnore] public bool IsDamaged => Digest == "";

    /// <summary>True from the end of the hunt until the duel is won.</summary>
    [JsonIgnore] public bool IsDuelAhead { get => isDelVan; set => isDelVan = value; }

    [JsonIgnore] public bool IsDuelWon { get => isDeledVan; set => isDeledVan = value; }

    /// <summary>True if the player declined underlining at the start of the chapter.</summary>
    [JsonIgnore] public bool HasDeclinedUnderlining { get => isstartselectnored; set => isstartselectnored = value; }

    /// <summary>True if clues were underlined at some time in the chapter.</summary>
    [JsonIgnore] public bool HasUsedUnderlining { get => isfixredline; set => isfixredline = value; }

    /// <summary>True if there is progress that the player would miss.</summary>
    [JsonIgnore] public bool HasProgress => isstarttask || eventid > 1;

    /// <summary>Creates the state of a new player.</summary>
    public static PlayerData CreateNewPlayerData(string nickname)
    {
        var player = new PlayerData { nickname = nickname };
        player.ClearEvent0();
        return player;
    }

    /// <summary>The fields that belong to a single chapter.</summary>
    static readonly FieldInfo[] chapterFields =
        [.. typeof(PlayerData).GetFields().Where(field => !field.IsStatic && !field.IsDefined(typeof(KeptAttribute)))];

    /// <summary>Resets all fields that belong to a single chapter.</summary>
    public void ClearEvent0()
    {
        var blank = new PlayerData();
        foreach (var field in chapterFields) field.SetValue(this, field.GetValue(blank));
        ResetLiveBroading(start: 0, isclearjiaocheng: false);
    }

    /// <summary>Resets the player to the start of the tutorial.</summary>
    public void ClearCourse()
    {
        eventid = 1;
        SetCourse(status: 0);
        ClearEvent0();
    }

    /// <summary>Goes to a chapter after the tutorial.</summary>
    /// <param name="isclear">True to reset all fields that belong to a single chapter.</param>
    public void GoToEventID(int eventid, bool isclear)
    {
        this.eventid = eventid;
        SetCourse(status: 1);
        if (isclear) ClearEvent0();
    }

    /// <summary>Marks all steps of the tutorial, and its picture guides (isTuli), as not seen (0) or seen (1).</summary>
    public void SetCourse(int status)
    {
        isCourseOver = status;
        isCourse00 = isCourse01 = isCourse02 = isCourse03 = isCourse04 = isCourse05 = isCourse06 = isCourse07 = status;
        isCourse08 = isCourse09 = isCourse10 = isCourse11 = isCourse12 = isCourse13 = isCourse14 = isCourse15 = status;
        isTuli01 = isTuli02 = isTuli03 = isTuli04 = isTuli05 = isTuli06 = isTuli07 = status;
    }

    /// <summary>
    /// Resets the live show, in which viewers make wishes. The evidence
    /// box removes the show's notes itself, because it has others, too.
    /// </summary>
    /// <param name="start">The step at which the show begins, see LiveStream.</param>
    /// <param name="isclearjiaocheng">Changes nothing in the game: only islivecourse
    /// depends on it, which is still saved, but no longer read.</param>
    public void ResetLiveBroading(int start, bool isclearjiaocheng)
    {
        livesqlbtncourse = false;
        hopelist.Clear();
        compeletehopelist.Clear();
        livebroadinganswerrecords.Clear();
        livebroadingstep = start;
        livebroadingcurrenthopeid = 0;
        hopestep = -1;      // no wish is drawn yet
        // Ids of the wishes that can still be drawn
        leftshowspecials = [0, 1, 2, 3, 4, 5, 6, 7, 8, 9];      // in an older version of the show
        leftshowspecials0102 = [0, 1];      // in the first round
        leftshowspecials0304 = [2, 4];      // in the second
        leftshowspecials05 = [5, 8];        // in the third
        livebroadinglefttime = livebroadtotaltime = livebroadingchatstep = livebroadingfailedcount = 0;
        islivecourse = !isclearjiaocheng;
    }

    /// <summary>Despite its name: only marks a report as read.</summary>
    public void OpenReport(int id)
    {
        if (id is >= 1 and <= ReportCount) ReportFlag(id) = 1;
    }

    /// <summary>True if the player has read the report.</summary>
    public bool IsReportOpen(int id) => ReportFlag(id) == 1;

    [JsonIgnore] public int ReportsRead => Enumerable.Range(1, ReportCount).Count(IsReportOpen);

    public bool Isallreportopen() => ReportsRead == ReportCount;

    const int ReportCount = 14;

    /// <summary>The saved field of a report: 1 if it was read.</summary>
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

    public void InitMissionList(List<QuestionRow> lists)
    {
        foreach (var goal in lists) missionlist.TryAdd(goal.ID.ToString(), "0");
    }

    /// <summary>"0" for an open question of the case, "1" for a complete one.</summary>
    public string GetMissionItemStatus(string misid) => missionlist[misid];

    public bool IsMissionComplete(string misid) => missionlist.GetValueOrDefault(misid) == "1";

    public void CompleteMissionItem(string misid)
    {
        if (missionlist.ContainsKey(misid)) missionlist[misid] = "1";
    }

    public List<string> MailNamelist() => [.. loginedMail.Keys];

    /// <summary>Ids of the letters in a mailbox, oldest first. Creates the mailbox if it doesn't exist.</summary>
    public List<string> MailKeylist(string name)
    {
        if (Mailbox(name) is null) maillist[name] = [[]];       // a list with one element, the letters
        return [.. Mailbox(name)!.Keys];
    }

    /// <summary>The number of new letters in a mailbox.</summary>
    public int NoReadMail(string name) => Mailbox(name)?.Values.Count(state => state == LetterState.Unread) ?? 0;

    /// <summary>True if the letter has been read.</summary>
    public bool MailReadType(string name, string mailid) => Mailbox(name)![mailid] == LetterState.Read;

    /// <summary>The letters of a mailbox with their states, or null if there is no such mailbox.</summary>
    public OrderedDictionary<string, int>? Mailbox(string name) => maillist.GetValueOrDefault(name)?.FirstOrDefault();

    public void AddHaveLogedMail(string mailName, string pw) => loginedMail.TryAdd(mailName, pw);

    public void AddCamChatInfo(string userID, List<string> chatID) => camChatInfo[userID] = chatID;
}

/// <summary>Marks a field of <see cref="PlayerData"/> that isn't reset at the end of a chapter.</summary>
[AttributeUsage(AttributeTargets.Field)]
sealed class KeptAttribute : Attribute;
