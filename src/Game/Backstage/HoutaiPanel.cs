using Data;
using Engine;

namespace Game;

/// <summary>
/// Wellnigh's own system, behind its back door. It takes whoever comes in for Ms Rovuvuv, greets her, and lets her read.
/// The <see cref="TotalPanel"/> is its corridor; behind each door lies a room.
/// </summary>
public sealed partial class HoutaiPanel : Component
{
    public const string Path = "Houtai/HoutaiPanel";

    const float LogoAfter = 1.5f, OpensAfter = 3, RingsAfter = 2.6f, Time = 0.2f, Ducked = 0.15f, Stays = 5;

    Running? speaking;

    internal Backstage House { get; } = WindowFile.Read<Backstage>(Resources.Root, "wellnigh");

    /// <summary>False while somebody is about to ring because of what was read: nobody leaves then.</summary>
    public bool iscanhoutaiclose { get; set; } = true;

    /// <summary>Some folder asks who wants to open it; the others wait.</summary>
    public bool showPasswordPanel { get; set; }

    protected override void Created()
    {
        Object.With(new Takeover { Music = Tracks.Backstage, LocksDock = true });
        gameManager.DelDrag();
    }

    protected override void Started() => Run(Open());

    Routine Open()
    {
        yield return LogoAfter;
        Showlogo();
        var pictures = Run(Image.Prepare(middlepanel));
        yield return OpensAfter - LogoAfter;
        yield return pictures;
        middlepanel.ScaleTo(1, Time);
        yield return middlepanel.FadeTo(1, Time);
        img_start.Destroy();
    }

    void Showlogo() => logo.FadeTo(1, 0.5f);

    // --- the house speaks --------------------------------------------------------------------------------------

    /// <summary>Says something, in place of whatever it is just saying.</summary>
    internal void ShowZimu(HouseLine line, float waittime)
    {
        Stop();
        speaking = Run(Speak());

        Routine Speak()
        {
            yield return waittime;
            gameManager.musicManager.LowerVol(Ducked);
            gameManager.soundManager.Stop();
            yield return 0.5f;
            var voice = gameManager.soundManager.PlayEventFinished(House.Bank, line.Clip, true);
            var time = voice > 0 ? voice : I18N.SpeakingTime(line.Text);
            subtitle.Say(line.Text);
            subtitleBar.Active = true;
            subtitle.Type(time);
            yield return time + Stays;
            subtitleBar.Active = false;
            speaking = null;
            gameManager.musicManager.ResumeVol();
        }
    }

    /// <summary>The house is silent. The music stays as soft as it was: somebody else speaks now.</summary>
    public void Stop()
    {
        speaking?.Stop();
        speaking = null;
        subtitleBar.Active = false;
    }

    protected override void Frame()
    {
        if (speaking is not null && gameManager.homeScene!.isshowvideo) Stop();
    }

    // --- all is read -------------------------------------------------------------------------------------------

    /// <summary>The last report is laid down. Nobody leaves until somebody has rung.</summary>
    internal void AllRead()
    {
        gameManager.UnlockAchievements(AchievementName.AllReports);
        if (Consequences.Of(Occasion.AllRead).All(Talks.IsHeard)) return;
        iscanhoutaiclose = false;
        Stage.Current.Input.Off(this);
        gameManager.soundManager.PlaySound(Sounds.AllReportsRead);
        gameManager.homeScene!.due.In(RingsAfter, Consequences.Of(Occasion.AllRead));
        Delay(RingsAfter + 1, () => Stage.Current.Input.On = iscanhoutaiclose = true);
    }

    // --- leaving -----------------------------------------------------------------------------------------------

    public void ClosePanel()
    {
        if (!iscanhoutaiclose || !Object.Interactable) return;
        Object.Interactable = false;
        if (speaking is not null) gameManager.musicManager.ResumeVol();
        Stop();
        Object.FadeTo(0, Time);
        Object.ScaleTo(0, Time).Then(Object.Destroy);
    }
}
