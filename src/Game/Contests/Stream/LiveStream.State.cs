namespace Game;

/// <summary>How far the live show has come. The numbers are saved.</summary>
enum ShowStep
{
    NotBegun,
    Wishes,                 // the fans' wishes are drawn and answered, one after the other
    LastDrawn,              // Van's question is next
    Searching,              // the player finds out where to look before Van's question is asked
    Asked,                  // Van's question is asked, and may be answered
    LastTalk = Searching,   // the same number once the question is answered: only the last talk is missing
}

// The state of the show, for its chat and the desktop.
partial class LiveStream
{
    /// <summary>Number of the last wish. The wishes before it are drawn, one from each pool.</summary>
    internal const int LastWishNumber = 3;

    static ShowStep Step { get => (ShowStep)playerdata.livebroadingstep; set => playerdata.livebroadingstep = (int)value; }

    /// <summary>True once ORZ has introduced the show to the player.</summary>
    internal static bool HasBegun => Step != ShowStep.NotBegun;

    /// <summary>Number of the current wish, from 0 to 3; -1 before the first is drawn.</summary>
    static int WishNumber { get => playerdata.hopestep; set => playerdata.hopestep = value; }

    /// <summary>The id of the current wish in the show's content.</summary>
    static int WishId { get => playerdata.livebroadingcurrenthopeid; set => playerdata.livebroadingcurrenthopeid = value; }

    /// <summary>Seconds left to answer the current wish; 0 until its clock is started.</summary>
    static int SecondsLeft { get => playerdata.livebroadinglefttime; set => playerdata.livebroadinglefttime = value; }

    /// <summary>Seconds on the clocks of all wishes so far, for the achievement.</summary>
    static int SecondsPlayed { get => playerdata.livebroadtotaltime; set => playerdata.livebroadtotaltime = value; }

    /// <summary>IDs of the wishes that can still be drawn, for the first, second and third round.</summary>
    static List<int>[] Pools => [playerdata.leftshowspecials0102, playerdata.leftshowspecials0304, playerdata.leftshowspecials05];

    /// <summary>The wishes that were answered, in this order: each one's id, and 1 for a right answer, such as "4;1".</summary>
    static List<string> JudgedWishes => playerdata.compeletehopelist;

    /// <summary>The texts with which the player has answered them.</summary>
    internal static List<string> SentAnswers => playerdata.livebroadinganswerrecords;

    /// <summary>True once the show has been won and has ended, for good.</summary>
    internal static bool IsFinished { get => playerdata.iszhiboover; private set => playerdata.iszhiboover = value; }

    internal static int GrantedCount => JudgedWishes.Count;

    /// <summary>The granted wishes, in the order in which they were granted.</summary>
    internal Wish[] GrantedWishes => [.. JudgedWishes.Select(judged => Show.Wish(int.Parse(judged.Split(';')[0])))];

    static string GrantedRecord(int wish) => $"{wish};1";
    static bool IsGranted(int wish) => JudgedWishes.Contains(GrantedRecord(wish));

    /// <summary>Records a right answer to the wish.</summary>
    internal static void RecordGranted(int wish) => JudgedWishes.Add(GrantedRecord(wish));

    /// <summary>True if an answer to the wish has been accepted or rejected.</summary>
    static bool IsJudged(int wish) => JudgedWishes.Any(judged => judged.StartsWith(wish + ";"));

    /// <summary>True once the first wish has been drawn.</summary>
    public bool HasWish => Step >= ShowStep.Wishes && WishNumber >= 0;

    /// <summary>True while the wish waits for an answer. The last wish does so only after Van has asked.</summary>
    public bool NeedsAnswer
    {
        get
        {
            var isAsked = !IsLastWish || Step == ShowStep.Asked;
            return HasWish && isAsked && !IsJudged(WishId);
        }
    }

    /// <summary>True while the player has to find where to look before Van asks the last question.</summary>
    public bool WillVanAsk => Step == ShowStep.Searching && !IsWon;

    /// <summary>Key of the reason why no answer is wanted now, or "" while a question waits for one.</summary>
    internal static string NoAnswerReason => OnAir switch
    {
        { NeedsAnswer: true } => "",
        { WillVanAsk: true } show => show.SearchHint,
        _ => "^orz_noquestion",
    };

    /// <summary>The clue in the words that ORZ says after the third wish.</summary>
    internal string SearchClue => Show.Chat.Third.First(line => line.Clue != "").Clue;

    /// <summary>Says what the player has to find before Van asks the last question; "" once the clue for it is taken.</summary>
    public string SearchHint
    {
        get
        {
            if (Clue.IsOwned(Wish.Clue)) return "";
            if (playerdata.seen.Contains(Wish.Clue)) return I18N.Say("^live_line");
            var wordsHint = Clue.IsOwned(SearchClue) ? "" : I18N.Say("^live_words");
            return I18N.JoinSentences(I18N.Say("^live_before"), wordsHint);
        }
    }

    /// <summary>True while the clock of the current wish has been started.</summary>
    public bool IsClockRunning => NeedsAnswer && SecondsLeft > 0;

    /// <summary>True while the clock of the last question has been started.</summary>
    public bool IsLastClockRunning => IsLastWish && IsClockRunning;

    /// <summary>True while the last question of this show, or of the earlier version of it, waits for an answer.</summary>
    public static bool NeedsArchive =>
        OnAir is { IsLastClockRunning: true } || Windows.Find<LiveBroadcastingDialog>() is { IsLastWishOpen: true };

    public bool IsWon => IsGranted(LastWishId);

    internal static bool IsLastWish => WishId == LastWishId;

    /// <summary>Samples that are ticked in the archive's form. They are kept when the window closes.</summary>
    internal HashSet<string> TickedSamples { get; } = [];

    /// <summary>Opens the hospital's archive, and closes the chat.</summary>
    public static void OpenArchive()
    {
        if (Windows.Find<DNADialog>() is { } open) CustomDialog.BringToFront(open.Object);
        else if (OnAir is { } show) show.Open<DNADialog>();     // closes together with the show
        else Windows.Open<DNADialog>();
        CloseChat();
        Home.Evidence.Show();     // the archive's form accepts only notes
    }
}
