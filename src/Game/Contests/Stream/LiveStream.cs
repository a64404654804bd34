using Data;
using Engine;

namespace Game;

/// <summary>
/// ORZ's live show: three people out there wish for something, then somebody on the line does. One wrong answer ends it.
/// How far it is stands in the player's record, so that whoever left it goes on there.
/// </summary>
sealed class LiveStream : Contest
{
    // PlayerData.livebroadingstep
    const int Wishes = 1, LastWish = 2, Searching = 3, Asked = 4;
    const int Van = 10, InTime = 600;
    const float BeforeChat = 2, BeforeLastWish = 6;

    LiveBroadcastingDialog2 stage = null!;
    (string Text, int Clip)? sent;
    bool called, looks, said;

    /// <summary>The one that is under way.</summary>
    public static LiveStream? OnAir => Find<LiveStream>();

    public Show Show { get; } = WindowFile.Read<Show>(Resources.Root, Chapter.Current.Code);

    /// <summary>What is wished for just now.</summary>
    public Wish Wish => Show.Wish(playerdata.livebroadingcurrenthopeid);

    FanTalk Fan => Show.Fans[playerdata.hopestep];

    static bool IsGranted(int wish) => playerdata.compeletehopelist.Contains($"{wish};1");

    // --- what the chat tells -----------------------------------------------------------------------------------

    /// <summary>ORZ goes back on air.</summary>
    public void StartVan() => called = true;

    /// <summary>The player goes to look for Van's answer: the last clock starts.</summary>
    public void StartTime() => looks = true;

    /// <summary>An answer for ORZ to read out.</summary>
    /// <param name="place">Which of the wish's answers it is.</param>
    public void OrzReadQuestion(string answer, int place) => sent = (answer, Wish.Clip + place);

    /// <summary>All is said.</summary>
    public void Over() => said = true;

    /// <summary>The chat with ORZ. The first time on a desktop it has to be reached.</summary>
    public void ShowHiTalk() { }

    // --- the show ----------------------------------------------------------------------------------------------

    protected override Routine Play()
    {
        yield break;
    }
}

sealed class LiveBroadcastingDialog2 : Component;
