using System.Reflection;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Game;

/// <summary>
/// The saved state of a player, and everything that the game remembers. A new field goes to the end, because the fields
/// have the same order in the file. Each chapter resets it, unless it is <see cref="KeptAttribute">[Kept]</see>. The
/// dictionaries keep the order in which entries were added; an entry that is removed and added again moves to the end.
/// Fields that are called unused exist only because they belong to the format of the saves.
/// </summary>
public sealed class PlayerData
{
    // The last logins that were typed
    public string lastMailName = "", lastMailPwd = "", lastChatName = "", lastChatPwd = "";

    // Identity and time
    [Kept] public float[]? resultDayVal, resultHourVal;     // unused
    [Kept] public string nickname = "Guest";
    [Kept] public int eventid = 1;    // number of the current chapter: a key of DATA0
    [Kept] public string eventno = "";      // code of the chapter, such as "110001", in an older list of questions
    [Kept] public long startTime;     // date in the story at the start of the chapter, Unix milliseconds
    public long endTime;              // time in the story since the start of the chapter, milliseconds
    [Kept] public long accountTime;   // total play time, seconds
    public bool getMask;              // true once the chapter's desktop was opened, see Chapter.Reached
    [Kept] public bool getSql;        // true once the Civil Register was explained
    [Kept] public int danger;         // unused
    [Kept] public float newsHotVal;   // unused

    public OrderedDictionary<string, string> missionlist = [];                      // question → "0" open, "1" complete
    public string chatLoginID = "1400016";                                          // account of the last login to the chats
    // Mailbox → its first element: mail → 0 new, 1 read, 2 old.
    public OrderedDictionary<string, List<OrderedDictionary<string, int>>> maillist = [];
    public OrderedDictionary<string, string> loginedMail = [];                      // mailbox → password
    // Partner of a disguised chat → number of the disguise → 1 once they have talked.
    [Kept] public OrderedDictionary<string, OrderedDictionary<string, int>> weizhuang = [];
    public bool isovertask;           // true if the case can be handed in
    public int notoversubmitcount = -1;     // unused
    public OrderedDictionary<string, int> sendMess = [];                            // accounts to which a new password was sent

    // Steps of the tutorial: 1 if done. Step 01 is done when the player searches in the browser, 02 when a profile is
    // opened, and 16 when a question has explained its board. The others change only together, see SetCourse.
    [Kept] public int isCourseOver;
    [Kept] public int isCourse00, isCourse01, isCourse02, isCourse03, isCourse04, isCourse05, isCourse06, isCourse07, isCourse08;
    [Kept] public int isCourse09, isCourse10, isCourse11, isCourse12, isCourse13, isCourse14, isCourse15, isCourse16;
    [Kept] public int isTuli01, isTuli02, isTuli03, isTuli04, isTuli05, isTuli06, isTuli07;      // its picture guides, unused
    public int isYulunCourse01, isYulunCourse04;      // 1 once the opinion game was explained, and its cards
    public int isstartgetemailitem;   // 1 once the first notes were filed, after which the story continues

    // Tools, chats, phone, cameras
    public int weizhuangpos;          // index of the person to whom the player last wrote in a disguise
    public OrderedDictionary<string, bool> delSec = [];                             // unused: finished break-in → true
    public OrderedDictionary<string, List<string>> camChatInfo = [];                // chat in a disguise → lines shown
    [Kept] public OrderedDictionary<string, List<string>> mainChatInfo = [];        // chat under the own name → lines shown
    public OrderedDictionary<string, int> fishLink = [];                            // target of a break-in → 1 once finished
    [Kept] public OrderedDictionary<string, List<Vector2>> surveillancelist = [];   // tracked person → stops found on the map
    public List<string> phoneCall = [];                                             // contacts whose phone talk is finished
    public OrderedDictionary<string, List<string>> phoneRecord = [];                // contact → what was said
    // Chain of contacts who can only be called one after the other → these contacts, in this order.
    public OrderedDictionary<string, List<string>> calledStep = [];
    public List<string> canweizhuangcondition = [];                 // solved boards that lead to disguises and phone contacts

    // Story
    public List<string> videotiplist = [];                                          // ids of calls that were played
    public List<string> itemlist = [];                                              // ids of clues owned
    public bool isstarttask;          // true once the chapter's opening call is over
    public List<string> newsidlist = [];                                            // ids of articles on the news ticker
    public List<string> loglist = [];                                               // lines of the log
    public List<string> reasoninglist = [];                                         // ids of boards solved
    public OrderedDictionary<string, List<Vector2>> surveillanceRecord = [];        // like surveillancelist, for this chapter
    [Kept] public long savetime;      // Unix seconds
    [Kept] public bool lookupnews;    // true once the opening film was seen
    public OrderedDictionary<string, int> camFailedTime = [];                       // kind of failure → number of failures
    public OrderedDictionary<string, string> logRealName = [];                      // person → real name, "0" until it is known
    [Kept] public OrderedDictionary<int, string> alllevelinfo = [];     // chapter → most clues, chapter + 1000 → fewest minutes
    public bool islast4;              // true once the last case is closed

    // Backstage system: voices that were put together, whether one has opened the development rooms, whether the player
    // has been in the system and has read a report, and the folders that were unlocked
    public bool ishasciovoice, ishastomblancovoice, isvoiceopen, isenterhoutai, isopenreport;
    public bool isopenfolder2, isopenfolder3, isopenfolder4;
    public bool isCanPlayYulun, isYulunGameOver;      // the first is unused; the second is true once the opinion game is won
    public int twodriveVanType;       // 1 once the archive is downloaded
    [Kept] public OrderedDictionary<string, int> cioAnwser = [];                    // question → answer chosen
    // True once the system has spoken: its greeting, and its comment on each folder.
    public bool isshowhoutaizimu0, isshowhoutaizimu1, isshowhoutaizimu2, isshowhoutaizimu3, isshowhoutaizimu4;
    // 1 for each report that was read.
    public int isreport1open, isreport2open, isreport3open, isreport4open, isreport5open, isreport6open, isreport7open;
    public int isreport8open, isreport9open, isreport10open, isreport11open, isreport12open, isreport13open, isreport14open;
    public bool isstartselectnored;   // true if the player declined underlining at the start of the chapter
    public bool isfixredline;         // true if underlining was switched on at some time in the chapter

    // Bomb hunt
    public bool isTriggerBoom;        // unused: true once a lamp's clock was started
    public float boomLastTime;        // seconds left
    public string[] boomList = AllBombs; // "0" in the place of each bomb that is defused
    public bool canPlayHideGame;      // true once the porter was called
    public List<string> OpenedMail = [];                                            // letters of the hunt whose lamps are out
    public List<string> OpenMail = [];                                              // all letters of the hunt that were opened
    [Kept] public bool completeHideGame;   // true once the hidden lamp of the hunt is out
    public bool zhadanhide;           // true while the hunt's clock is paused
    public bool isZhadanStart;        // true during the hunt
    public float zhadantime;          // seconds spent

    // Live stream and duel
    public List<string> temporaryhopelist = [];                                     // clues of the live show and the hunt
    public List<int> hopelist = [];                                                 // granted wishes in an older show
    // The step of the show, and the id and the number of the wish that is drawn, see LiveStream.
    public int livebroadingstep, livebroadingcurrenthopeid = -1, hopestep = -1;
    public List<int> leftshowspecials = [];                                         // wishes that are left in an older show
    public int livebroadinglefttime;  // seconds left for the answer
    public bool islivecourse;         // unused
    // Ids of the wishes that can still be drawn in the first, the second and the third round.
    public List<int> leftshowspecials0102 = [], leftshowspecials0304 = [], leftshowspecials05 = [];
    public List<string> compeletehopelist = [], livebroadinganswerrecords = [];     // wishes that were answered, and the answers
    public int livebroadingchatstep;  // step of the chat behind the show, see LiveBroadingChatBox
    public bool islookcio2300087, islookcio2300088, islookcio2300089;               // unused
    public bool isDelVan;             // see IsDuelAhead
    public int livebroadingfailedcount;     // unused
    public bool livesqlbtncourse;     // true once the hospital's archive was opened
    public bool iszhiboover;          // true once the live show is over
    public bool isDeledVan;           // see IsDuelWon
    public int livebroadtotaltime;    // seconds spent in the show

    public OrderedDictionary<string, int> boardpages = [];                          // board → number of pages solved

    public YulunState? yulun;         // state of the opinion game while it is played
    public OrderedDictionary<string, List<string>> heard = [];                      // summary of a call in the log → its lines
    public List<string> opened = [];              // pages and folders opened with a password, and steps reached in contests
    public OrderedDictionary<string, List<int>> found = [];     // picture → indexes of the places found by looking closely
    public List<string> asked = [];               // the two terms of the last search in the Civil Register that found a person

    public List<string> told = [];                                                  // lessons of the tutorial that were read
    // Consequences that haven't happened yet, see PendingConsequences; null in old saves, where the next desktop works them out.
    public List<Consequence>? due;
    public HashSet<string> seen = [];             // clues that were on screen, taken or not, and lines heard in calls
    public HashSet<string> sought = [];           // clues that are highlighted
    public List<string> unread = [];              // remarks in `heard` of which the player has missed a part
    [Kept] public OrderedDictionary<string, string> arrivals = [];      // letter that arrived during play → when, in story time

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

    /// <summary>True once the chapter's opening call is over.</summary>
    [JsonIgnore] public bool HasTask { get => isstarttask; set => isstarttask = value; }

    /// <summary>True once the first clue of the chapter has been filed.</summary>
    [JsonIgnore] public bool HasFiledClue { get => isstartgetemailitem != 0; set => isstartgetemailitem = value ? 1 : 0; }

    /// <summary>True once the lesson about the board of a question has been shown.</summary>
    [JsonIgnore] public bool HasHadBoardLesson { get => isCourse16 != 0; set => isCourse16 = value ? 1 : 0; }

    /// <summary>Ids of the calls that were played.</summary>
    [JsonIgnore] public List<string> PlayedCalls => videotiplist;

    /// <summary>Ids of the articles on the news ticker.</summary>
    [JsonIgnore] public List<string> News => newsidlist;

    [JsonIgnore] public bool CanHandIn { get => isovertask; set => isovertask = value; }

    /// <summary>True if there is progress that the player would miss.</summary>
    [JsonIgnore] public bool HasProgress => eventid > 1 || Chapter.ReachedBy(this) == StoryPoint.Case;

    /// <summary>Creates the state of a new player.</summary>
    public static PlayerData CreateNewPlayerData(string nickname)
    {
        var player = new PlayerData { nickname = nickname };
        player.ResetChapter();      // fills in the wishes of the live show
        return player;
    }

    /// <summary>The fields that belong to a single chapter.</summary>
    static readonly FieldInfo[] chapterFields =
        [.. typeof(PlayerData).GetFields().Where(field => !field.IsStatic && !field.IsDefined(typeof(KeptAttribute)))];

    /// <summary>The same as <see cref="ResetChapter"/>.</summary>
    public void ClearEvent0() => ResetChapter();

    /// <summary>Resets all fields that belong to a single chapter to the values of a new player.</summary>
    internal void ResetChapter()
    {
        var blank = new PlayerData();
        foreach (var field in chapterFields) field.SetValue(this, field.GetValue(blank));
        ResetLiveBroading(start: 0, isclearjiaocheng: false);       // the live show, which doesn't begin with the default values
    }

    /// <summary>Resets the player to the start of the tutorial, which is the first chapter.</summary>
    public void ClearCourse()
    {
        eventid = 1;
        SetCourse(status: 0);
        ResetChapter();
    }

    /// <summary>Goes to a chapter after the tutorial, so that all steps of the tutorial count as seen.</summary>
    /// <param name="isclear">True to reset all fields that belong to a single chapter.</param>
    public void GoToEventID(int eventid, bool isclear)
    {
        this.eventid = eventid;
        SetCourse(status: 1);
        if (isclear) ResetChapter();
    }

    /// <summary>Marks all steps of the tutorial, and its picture guides (isTuli), as not seen (0) or seen (1).</summary>
    public void SetCourse(int status)
    {
        isCourseOver = status;
        isCourse00 = isCourse01 = isCourse02 = isCourse03 = isCourse04 = isCourse05 = isCourse06 = isCourse07 = status;
        isCourse08 = isCourse09 = isCourse10 = isCourse11 = isCourse12 = isCourse13 = isCourse14 = isCourse15 = status;
        isTuli01 = isTuli02 = isTuli03 = isTuli04 = isTuli05 = isTuli06 = isTuli07 = status;
    }

    /// <summary>Resets the live show, in which viewers make wishes. Its clues stay until the evidence box removes them.</summary>
    /// <param name="start">The step at which the show begins, a value of ShowStep.</param>
    /// <param name="isclearjiaocheng">Without effect in the game: it only changes islivecourse, an unused field.</param>
    public void ResetLiveBroading(int start, bool isclearjiaocheng)
    {
        livebroadingstep = start;
        livebroadingchatstep = 0;       // of the chat behind the show
        livesqlbtncourse = false;       // the hospital's archive is closed
        livebroadinglefttime = livebroadtotaltime = livebroadingfailedcount = 0;
        // No wish is drawn or answered yet.
        livebroadingcurrenthopeid = 0;
        hopestep = -1;
        hopelist.Clear();
        compeletehopelist.Clear();
        livebroadinganswerrecords.Clear();
        // The ids of the wishes from which one is drawn in the first, the second and the third round
        leftshowspecials0102 = [0, 1];
        leftshowspecials0304 = [2, 4];
        leftshowspecials05 = [5, 8];
        leftshowspecials = [0, 1, 2, 3, 4, 5, 6, 7, 8, 9];      // the same in an older version of the show, without rounds
        islivecourse = !isclearjiaocheng;
    }

    /// <summary>Despite its name: only marks a report as read.</summary>
    public void OpenReport(int id)
    {
        if (id is >= 1 and <= ReportCount) ReportField(id).SetValue(this, 1);
    }

    /// <summary>True if the player has read the report.</summary>
    public bool IsReportOpen(int id) => ReportField(id).GetValue(this) is 1;

    [JsonIgnore] public int ReportsRead => Enumerable.Range(1, ReportCount).Count(IsReportOpen);

    public bool Isallreportopen() => ReportsRead == ReportCount;

    const int ReportCount = 14;

    /// <summary>The saved field of a report, such as isreport7open. It is 1 once the report was read.</summary>
    static FieldInfo ReportField(int id) => typeof(PlayerData).GetField($"isreport{id}open")!;

    /// <summary>True if the player owns all these clues.</summary>
    public bool ContainItemList(string[] itemids) => itemids.All(itemlist.Contains);

    /// <summary>Adds the questions of the case as open ones. Those that are in the list keep their state.</summary>
    public void InitMissionList(List<QuestionRow> lists)
    {
        foreach (var question in lists) missionlist.TryAdd(question.ID.ToString(), "0");
    }

    /// <summary>"0" for an open question of the case, "1" for a complete one.</summary>
    public string GetMissionItemStatus(string misid) => missionlist[misid];

    public bool IsMissionComplete(string misid) => missionlist.GetValueOrDefault(misid) == "1";

    public void CompleteMissionItem(string misid)
    {
        if (missionlist.ContainsKey(misid)) missionlist[misid] = "1";
    }

    /// <summary>The mailboxes into which the player has logged in.</summary>
    public List<string> MailNamelist() => [.. loginedMail.Keys];

    /// <summary>Ids of the letters in a mailbox, oldest first. Creates the mailbox if it doesn't exist.</summary>
    public List<string> MailKeylist(string name)
    {
        if (Mailbox(name) is null) maillist[name] = [[]];       // a list whose only element has the letters
        return [.. Mailbox(name)!.Keys];
    }

    /// <summary>The number of new letters in a mailbox.</summary>
    public int NoReadMail(string name) => Mailbox(name)?.Values.Count(state => state == LetterState.Unread) ?? 0;

    /// <summary>True if the letter has been read.</summary>
    public bool MailReadType(string name, string mailid) => Mailbox(name)![mailid] == LetterState.Read;

    /// <summary>The letters of a mailbox with their states, or null if there is no such mailbox.</summary>
    public OrderedDictionary<string, int>? Mailbox(string name) => maillist.GetValueOrDefault(name)?.FirstOrDefault();

    internal void RememberPassword(string mailbox, string password) => loginedMail.TryAdd(mailbox, password);
    public void AddHaveLogedMail(string mailName, string pw) => RememberPassword(mailName, pw);

    public void AddCamChatInfo(string userID, List<string> chatID) => camChatInfo[userID] = chatID;
}

/// <summary>Marks a field of <see cref="PlayerData"/> that isn't reset at the end of a chapter.</summary>
[AttributeUsage(AttributeTargets.Field)]
sealed class KeptAttribute : Attribute;
