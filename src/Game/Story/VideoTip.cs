using Data;
using Engine;

namespace Game;

/// <summary>The notice of an incoming call. It rings until the player answers.</summary>
public sealed partial class VideoTip : Component
{
    public const string Caller = "Vididu Rovuvuv";

    /// <summary>Names of the calls by type. Only one rings so: the opening of a case, whose chapter's code follows.</summary>
    static readonly string[] videodialogstring = ["videoDialog"];

    /// <summary>Whoever lets the telephone ring for so many seconds on the first evening gets an achievement.</summary>
    const float AchievementDelay = 1800;

    const float LargeScale = 1.8f, SmallScale = 1.7f, PulseSeconds = 1.5f;

    public Button btn_call = null!;

    int videodialogtype;
    Tween? pulse;

    /// <summary>Begins to ring.</summary>
    public void SetTip(string name, string img_avatar, int type)
    {
        videodialogtype = type;
        Object.ToFront();
        Object.Scale = new(LargeScale);
        Object.MoveXTo(0, 0.2f);
        Object.FadeTo(1, 0.2f).Then(() => pulse = Object.ScaleTo(SmallScale, PulseSeconds).With(Eases.InOutQuad).Loop(backAndForth: true));
        gameManager.homeScene!.noClick.Active = true;
        gameManager.soundManager.PlaySoundLoop(Sounds.CallRings);
        Show(name, img_avatar);
        btn_call.ClearActions();
        Delay(0.2f, () => btn_call.Clicked += Answer);
        if (GameManager.IsInTutorial) Delay(AchievementDelay, UnlockKeepsHerWaiting);
    }

    static void UnlockKeepsHerWaiting() => gameManager.UnlockAchievements(AchievementName.KeepsHerWaiting);

    void Answer()
    {
        StopTimers(UnlockKeepsHerWaiting);
        var home = gameManager.homeScene!;
        var name = videodialogstring[videodialogtype] + (videodialogtype == 0 ? Chapter.Current.Code : "");
        btn_call.ClearActions();        // one answer is enough
        gameManager.soundManager.Stop();
        home.Ring(Talks.Named(name), name);
        pulse?.Kill();
        Object.MoveYTo(600, 0.2f);
        Object.FadeTo(0, 0.2f).Then(() => Object.Active = false);
        home.noClick.Active = false;
    }
}
