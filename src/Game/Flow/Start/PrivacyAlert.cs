using Engine;

namespace Game;

/// <summary>Asks once, before the first game, whether the player agrees to what is stored on this computer.</summary>
public sealed partial class PrivacyAlert : Component
{
    const float ChangeTime = 0.1f;
    const string OpenAnimation = "ani_showalertfast", LeaveAnimation = "ani_hidealert";

    protected override void Started()
    {
        var hasAgreed = Preferences.Text("version") != "";
        if (!hasAgreed) Play(OpenAnimation);
        else Begin();
    }

    void ShowDetail(bool shown)
    {
        var (from, to, width, height) = shown ? (shortPanel, detailPanel, 940, 585) : (detailPanel, shortPanel, 680, 462);
        from.Interactable = false;
        from.FadeTo(0, ChangeTime).Then(() => from.Active = false);
        to.Active = true;
        window.SizeTo(width, height, ChangeTime).With(Eases.Linear);
        to.FadeTo(1, ChangeTime).With(Eases.Linear).Then(() => to.Interactable = true);
    }

    void Agree()
    {
        Preferences.Set("version", "1");
        Play(LeaveAnimation);
        Begin();
    }

    void Begin()
    {
        waiting.FadeTo(1, 0.4f).Then(() => Run(NightCity.Prepare()));
        gameManager.BeginGame();
    }
}
