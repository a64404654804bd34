using Data;

namespace Game;

// The state of the show, for its chat and the desktop.
partial class LiveStream
{
    /// <summary>True once the first wish has been drawn.</summary>
    public bool HasWish => playerdata.livebroadingstep >= Wishes && playerdata.hopestep >= 0;

    /// <summary>True while the current wish waits for an answer. The last wish does so only after Van has asked for the answer.</summary>
    public bool NeedsAnswer
    {
        get
        {
            var isAsked = !IsLastWish || playerdata.livebroadingstep == Asked;
            return HasWish && isAsked && !IsJudged(playerdata.livebroadingcurrenthopeid);
        }
    }

    /// <summary>True while the player has to find where to look before Van asks the last question.</summary>
    public bool WillVanAsk => playerdata.livebroadingstep == Searching && !IsWon;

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
    public bool IsClockRunning => NeedsAnswer && playerdata.livebroadinglefttime > 0;

    /// <summary>True while the clock of the last question has been started.</summary>
    public bool IsLastClockRunning => IsLastWish && IsClockRunning;

    /// <summary>True while the last question of this show, or of the earlier version of it, waits for an answer.</summary>
    public static bool IsArchiveOpen => OnAir is { IsLastClockRunning: true } || Windows.Find<LiveBroadcastingDialog>() is { IsLastWishOpen: true };

    public bool IsWon => IsGranted(LastWishId);

    internal static bool IsLastWish => playerdata.livebroadingcurrenthopeid == LastWishId;
    /// <summary>True if an answer to the wish has been accepted or rejected.</summary>
    static bool IsJudged(int wish) => playerdata.compeletehopelist.Any(judged => judged.StartsWith(wish + ";"));

    /// <summary>Samples that are ticked in the archive's form. They are kept when the window closes.</summary>
    internal HashSet<string> TickedSamples { get; } = [];

    /// <summary>Opens the hospital's archive, and closes the chat.</summary>
    public static void OpenArchive()
    {
        if (Windows.Find<DNADialog>() is { } open) CustomDialog.BringToFront(open.Object);
        else if (OnAir is { } show) show.Open<DNADialog>();
        else Windows.Open<DNADialog>();
        CloseChat();
        gameManager.homeScene!.Evidence.Show();     // the archive's form accepts only notes
    }
}
