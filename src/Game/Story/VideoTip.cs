using Data;
using Engine;

namespace Game;

/// <summary>The notice of an incoming call. It rings until the player answers.</summary>
public sealed partial class VideoTip : Component
{
    public const string Caller = "Vididu Rovuvuv";

    /// <summary>The only type of call: the opening call of the current chapter.</summary>
    const int OpeningCall = 0;

    /// <summary>How the files of calls begin, by type.</summary>
    static readonly string[] fileNames = ["videoDialog"];

    /// <summary>Seconds in the tutorial after which a player who doesn't answer gets an achievement.</summary>
    const float AchievementDelay = 1800;

    const float LargeScale = 1.8f, SmallScale = 1.7f, PulseSeconds = 1.5f;

    public Button btn_call = null!;

    int callType;
    Tween? pulse;

    /// <summary>Announces a call: shows who it is, and rings until the player answers.</summary>
    /// <param name="type">The type of call that begins when the player
    /// answers. There is only one: <see cref="OpeningCall"/>.</param>
    public void SetTip(string name, string img_avatar, int type)
    {
        callType = type;
        Object.ToFront();
        Object.Scale = new(LargeScale);
        Object.MoveXTo(0, 0.2f);
        Object.FadeTo(1, 0.2f).Then(() => pulse = Object.ScaleTo(SmallScale, PulseSeconds).With(Eases.InOutQuad).Loop(backAndForth: true));
        Home.noClick.Active = true;
        gameManager.soundManager.PlaySoundLoop(Sounds.CallRings);
        Show(name, img_avatar);
        btn_call.ClearActions();
        Delay(0.2f, () => btn_call.Clicked += Answer);    // a click meant for something behind the notice doesn't answer
        if (GameManager.IsInTutorial) Delay(AchievementDelay, AwardPatience);
    }

    /// <summary>Unlocks the achievement for a player who lets the first call ring for half an hour.</summary>
    static void AwardPatience() => gameManager.UnlockAchievements(AchievementName.KeepsHerWaiting);

    void Answer()
    {
        StopTimers(AwardPatience);      // the timer that SetTip has started
        var chapter = callType == OpeningCall ? Chapter.Current.Code : "";
        var file = fileNames[callType] + chapter;       // such as "videoDialog110001"
        btn_call.ClearActions();        // prevents a second answer
        gameManager.soundManager.Stop();
        Home.Ring(Talks.FindByFile(file), name: file);
        pulse?.Kill();
        Object.MoveYTo(600, 0.2f);
        Object.FadeTo(0, 0.2f).Then(() => Object.Active = false);
        Home.noClick.Active = false;
    }
}
