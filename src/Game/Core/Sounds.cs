namespace Game;

/// <summary>Numbers of the sound effects. `content/sound/production/effects.py` generates the files.</summary>
public static class Sounds
{
    public const int
        ComputerStarts = 1, CallRings = 2, ClueArrives = 3, PictureIsAnalysed = 4, MailArrives = 5, DrawerSlides = 7,
        WindowCloses = 8, CricketChirps = 9, MessageGoes = 10, ToolOpens = 11, TabOpens = 14, NightAir = 15,
        MenuClick = 16, Title = 18, NextLine = 20, ClueIntoLock = 21, ResultAppears = 22, ReplyChosen = 23,
        ClueTaken = 24, BoxesAppear = 25, LockClicks = 26, ShipHorn = 29, LockStaysShut = 30, Caption = 31,
        LastCaption = 32, CardDropped = 33, ValueChanges = 34, TurnIsCounted = 35, CityAnswered = 36,
        ControlButton = 37, AllReportsRead = 38, CallRingsOnStream = 39, LanternFalls = 40, SaveErased = 40,
        VanVanishes = 41, StreamerWrites = 42, Lighter = 43, NightCafe = 44, GoingHome = 45;
}

/// <summary>Effects of the attack, for <see cref="SoundManager.PlayHackerSound"/>.</summary>
public static class HackerSounds
{
    public const int LineBreaks = 2, Crash = 4, Alarm = 7, RepairBegins = 8;
}

/// <summary>Numbers of the music tracks.</summary>
public static class Tracks
{
    /// <summary>Desktop and Tense are replaced by the tracks of the current <see cref="Chapter"/>.</summary>
    public const int
        Prologue = 0, SideBySide = 1, QuietHours = 2, Desktop = 3, Tense = 4, Marigold = 5, NightPorter = 6, Windows = 7,
        Title = 8, Song = 9, VanTalks = 10, SongInEnglish = 11, Backstage = 12, LampNight = 13, LampNightTense = 14, OnAir = 15,
        FiveVans = 16, GoodNight = 17, BreakIn = 18, NineOClock = 20, QuietRoom = 21, PublicCalm = 22, NumberEleven = 23,
        NineLamps = 24;

    /// <summary>Sounds of films, for <see cref="MusicManager.PlayAnimationSound"/>.</summary>
    public const int FilmOfTelephone = 0, FilmOfLaundry = 1, FilmOfFire = 2, FilmOfTrains = 3;

    /// <summary>The song with lyrics in the player's language.</summary>
    public static int SongInPlayersLanguage => I18N.IsChinese ? Song : SongInEnglish;
}
