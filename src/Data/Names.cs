namespace Data;

// Names of the game that content can use. The code uses these constants, so the compiler reports a name that was removed.

/// <summary>Contests that can be won or lost. `contest Hunt` begins one, `won Hunt` says what follows.</summary>
public enum ContestKind { Attack, Digging, Duel, Hunt, Opinion, Stream }

/// <summary>Signals that a call sends to the contest or window that is open, with a line: `effect: tell pulse`.</summary>
public enum Cue
{
    // The attack on the desktop: the torn face appears; useless windows cover the screen; its glass breaks.
    Tear, Please, Break,
    Dark,                               // how much darker it gets outside, in percent: "tell dark 40"
    Pulse, Silence, Sealed,             // the hunt: a pulse is sent; the lamp has heard silence; the hidden lamp is sealed
    Open,                               // the server behind a lamp is cracked
    Stay,                               // a bad end: Van stays and erases the saves
    Picture, Away,                      // the news show the picture with this number; they remove all pictures
}

/// <summary>
/// Rows that the game's code needs. They are defined in `names` in a chapter's rules: `last word: { phonebook: 3700011 }`.
/// </summary>
public enum RowName
{
    LessonPage, LessonNickname, LessonName, LessonLoaf, LessonBirthday, LessonAnswerer,
    LessonAddress, LessonPassword, LessonLamp, LessonLeader, LessonAccount, LessonPlace,
    OpinionCall, Correction, OpinionGame, BehindTheLamp, LastLetter, Backstage, Listener,
    LiveStream, WayOnAir, Wishes, Boss, Hunt, NightBook, BloodTie,
    OneFact, TrueFace, LastWord, LastLamp, Porter, OldLight, BesideTheMachine,
}

/// <summary>
/// Windows that content can open, by their template paths: `window Dialog/codeDialog`.
/// Those below Chat/ and Email/ are opened by a chat card and a letter.
/// </summary>
public static class WindowName
{
    public const string
        BadEnd = "Dialog/badend/badendvan",
        Browser = "Dialog/browserBox",
        Code = "Dialog/codeDialog",
        DrawnWay = "Chat/drawnWay",
        DeskIsShut = "Dialog/systemclosedialog",
        Epilogue = "Dialog/jiewei/jiewei",
        FirstMachine = "Dialog/firstMachine",
        NineMinutes = "Email/nineMinutes",
        Surveillance = "Dialog/surveillanceDialog";
}

/// <summary>Puzzles behind a lamp of the hunt that have a window of their own instead of a circuit: `file: zhadanload`.</summary>
public static class PanelName
{
    public const string Decoy = "zhadanvan", Hot = "zhadanload";
}

/// <summary>Sites of the fictional web whose pages are in the code: `Jump: campus`. The others are files of content.</summary>
public static class SiteName
{
    public const string
        Campus = "campus",
        Company = "company",
        Concert = "concert",
        Defoss = "defoss",
        Gatherstone = "gatherstone",
        HarbourOffice = "harbouroffice",
        Hospital = "hospital",
        Hotel = "hotel",
        MeetAgain = "imeethome",
        Mirror = "anwang",
        NightRoutes = "nightroutes",
        OldLight = "oldlight",
        OldMill = "oldmill",
        QuietHouse = "quiethouse",
        RodaZorez = "rodazorez",
        Setlist = "setlist",
        TwoDriveVan = "twoDriveVan",
        Vurodev = "vurodev",
        Wellnigh = "wellnigh",
        WishingLoop = "wishingloop",
        WorksSeven = "worksseven";
}

/// <summary>
/// Achievements that content can give: `achievement zuvedov`. Each chapter also has one for finding all its clues.
/// </summary>
public static class AchievementName
{
    public const string
        FiveLampsInTime = "aahdefuse",
        StaysOnTheLine = "artificial",
        LeavesTheLamps = "badinternet",
        LampIsClean = "clearvirus",
        ReadsWithoutLines = "disappearredline4",
        HelensPage = "event4helen",
        WishesInTime = "livebroading",
        EveryYear = "manyyearrecord",
        Zuvedov = "zuvedov",
        BadReviews = "negativeratings",
        KeepsHerWaiting = "nowork",
        WholeSong = "song",
        ColdRoom = "strangedeath",
        TwelveChairs = "swindlinggang",
        QuickHands = "vanhack",
        ArchiveIsOut = "vanplus",
        TwoPeopleAndACat = "vorlastudio",
        AllReports = "whoami";
}
