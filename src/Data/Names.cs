namespace Data;

// What content may name of the game itself. The game's own code uses these names, so the compiler knows who has lost one.

/// <summary>Something that is won or lost: `contest Hunt` begins it, `won Hunt` is what follows from it.</summary>
public enum ContestKind { Attack, Digging, Duel, Hunt, Opinion, Stream }

/// <summary>What a call tells whoever listens to it while somebody speaks: `effect: tell pulse`.</summary>
public enum Cue
{
    Tear, Please, Break,
    Dark,                               // how much darker it is outside now, in percent: "tell dark 40"
    Pulse, Silence, Open, Sealed, Stay,
    Picture, Away,                      // of the news: the one with this number comes, and all go
}

/// <summary>Rows that the game must know. `names` in a chapter's rules says which they are: `last word: { phonebook: 3700011 }`.</summary>
public enum RowName
{
    LessonPage, LessonNickname, LessonName, LessonLoaf, LessonBirthday, LessonAnswerer, LessonAddress, LessonPassword, LessonLamp, LessonLeader, LessonAccount, LessonPlace,
    OpinionCall, Correction, OpinionGame, BehindTheLamp, LastLetter, Backstage, Listener,
    LiveStream, WayOnAir, Wishes, Boss, Hunt, NightBook, BloodTie, OneFact, TrueFace, LastWord, LastLamp, Porter, OldLight, BesideTheMachine,
}

/// <summary>Windows that content opens, `window Dialog/codeDialog`, by the paths of their looks; those below Chat/ and Email/ belong to a card and a letter.</summary>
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

/// <summary>What lies behind a lamp of the hunt in the place of a wiring, `file: zhadanload`.</summary>
public static class PanelName
{
    public const string Decoy = "zhadanvan", Hot = "zhadanload";
}

/// <summary>Sites of the fictional web that have a page in the code, `Jump: campus`; the others are files of content.</summary>
public static class SiteName
{
    public const string
        Campus = "campus", Company = "company", Concert = "concert", Defoss = "defoss", Gatherstone = "gatherstone", HarbourOffice = "harbouroffice",
        Hospital = "hospital", Hotel = "hotel", MeetAgain = "imeethome", Mirror = "anwang", NightRoutes = "nightroutes", OldLight = "oldlight", OldMill = "oldmill",
        QuietHouse = "quiethouse", RodaZorez = "rodazorez", Setlist = "setlist", TwoDriveVan = "twoDriveVan", Vurodev = "vurodev",
        Wellnigh = "wellnigh", WishingLoop = "wishingloop", WorksSeven = "worksseven";
}

/// <summary>Achievements, `achievement zuvedov`; each chapter has one of its own for all its clues.</summary>
public static class AchievementName
{
    public const string
        FiveLampsInTime = "aahdefuse", StaysOnTheLine = "artificial", LeavesTheLamps = "badinternet", LampIsClean = "clearvirus",
        ReadsWithoutLines = "disappearredline4", HelensPage = "event4helen", WishesInTime = "livebroading", EveryYear = "manyyearrecord",
        Zuvedov = "zuvedov", BadReviews = "negativeratings", KeepsHerWaiting = "nowork", WholeSong = "song", ColdRoom = "strangedeath",
        TwelveChairs = "swindlinggang", QuickHands = "vanhack", ArchiveIsOut = "vanplus", TwoPeopleAndACat = "vorlastudio", AllReports = "whoami";
}
