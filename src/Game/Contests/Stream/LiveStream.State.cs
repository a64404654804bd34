using Data;

namespace Game;

// How far the show is, for the chat and the desk.
partial class LiveStream
{
    /// <summary>Somebody has wished for something.</summary>
    public bool HasWish => playerdata.livebroadingstep >= Wishes && playerdata.hopestep >= 0;

    /// <summary>What is wished for just now has no answer yet. Van's question counts once it has been asked.</summary>
    public bool NeedsAnswer => HasWish && !IsJudged(playerdata.livebroadingcurrenthopeid) && (!IsLastWish || playerdata.livebroadingstep == Asked);

    /// <summary>Van will ask when the player knows where to look.</summary>
    public bool WillVanAsk => playerdata.livebroadingstep == Searching && !IsWon;

    /// <summary>Returns the key of the reason why no answer is wanted now, or "" while a question waits for one.</summary>
    internal static string NoAnswerReason => OnAir switch { { NeedsAnswer: true } => "", { WillVanAsk: true } show => show.SearchHint, _ => "^orz_noquestion" };

    /// <summary>ORZ says them after the third wish.</summary>
    internal string SearchClue => Show.Chat.Third.First(line => line.Clue != "").Clue;

    /// <summary>What has to be found before Van can ask; nothing any more, once the player has it.</summary>
    public string SearchHint => Clue.Owned(Wish.Clue) ? ""
        : playerdata.seen.Contains(Wish.Clue) ? I18N.Say("^live_line")
        : I18N.Join(I18N.Say("^live_before"), Clue.Owned(SearchClue) ? "" : I18N.Say("^live_words"));

    /// <summary>The clock of this wish has begun.</summary>
    public bool IsClockRunning => NeedsAnswer && playerdata.livebroadinglefttime > 0;

    /// <summary>It is the last one.</summary>
    public bool IsLastClockRunning => IsLastWish && IsClockRunning;

    /// <summary>Van waits for its answer, in this show or in the earlier one: the hospital's archive is open.</summary>
    public static bool IsArchiveOpen => OnAir is { IsLastClockRunning: true } || Windows.Find<LiveBroadcastingDialog>() is { AsksForTheLast: true };

    public bool IsWon => IsGranted(LastWishId);

    internal static bool IsLastWish => playerdata.livebroadingcurrenthopeid == LastWishId;
    static bool IsJudged(int wish) => playerdata.compeletehopelist.Any(judged => judged.StartsWith(wish + ";"));

    /// <summary>Which samples are ticked in the archive's form: they stay when its window is closed.</summary>
    internal HashSet<string> TickedSamples { get; } = [];

    /// <summary>The hospital's samples, instead of the chat.</summary>
    public static void OpenArchive()
    {
        if (Windows.Find<DNADialog>() is { } open) CustomDialog.BringToFront(open.Object);
        else if (OnAir is { } show) show.Open<DNADialog>();
        else Windows.Open<DNADialog>();
        CloseChat();
        gameManager.homeScene!.Evidence.Show();     // its form takes notes only
    }
}
