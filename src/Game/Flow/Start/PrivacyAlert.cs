using Engine;

namespace Game;

/// <summary>Asks once, before the first game, whether the player agrees to what is kept on this computer.</summary>
public sealed partial class PrivacyAlert : Component
{
    const float Time = 0.1f;

    protected override void Started()
    {
        if (Preferences.Text("version") == "") Run(Show());
        else Begin();
    }

    Routine Show()
    {
        window.Alpha = 0;
        window.Active = true;
        window.Scale = new(0.92f);
        window.ScaleTo(1, 0.25f);
        yield return window.FadeTo(1, 0.25f);
    }

    void ShowDetail(bool shown)
    {
        var (from, to) = shown ? (shortPanel, detailPanel) : (detailPanel, shortPanel);
        from.Interactable = false;
        from.FadeTo(0, Time).Then(() => from.Active = false);
        to.Active = true;
        window.SizeTo(shown ? 940 : 680, shown ? 585 : 462, Time).With(Eases.Linear);
        to.FadeTo(1, Time).With(Eases.Linear).Then(() => to.Interactable = true);
    }

    void Agree()
    {
        Preferences.Set("version", "1");
        window.Interactable = false;
        window.FadeTo(0, 0.25f).Then(() => window.Active = false);
        Begin();
    }

    void Begin()
    {
        waiting.FadeTo(1, 0.4f).Then(() => Run(NightCity.Prepare()));
        gameManager.BeginGame();
    }
}
