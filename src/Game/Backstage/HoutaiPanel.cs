namespace Game;

/// <summary>
/// Wellnigh's own system, behind its back door. It takes the player for Ms Rovuvuv and greets her. The corridor is a
/// <see cref="TotalPanel"/>, with a room behind each door.
/// </summary>
public sealed partial class HoutaiPanel : Component, IKey
{
    public const string Path = "Houtai/HoutaiPanel";

    const float LogoDelay = 1.5f, OpenDelay = 3, CallDelay = 2.6f, FadeTime = 0.2f;
    const float DuckedVolume = 0.15f, SubtitleSeconds = 5;

    Coroutine? speech;

    internal Backstage Content { get; } = WindowFile.Read<Backstage>(Resources.Root, "wellnigh");

    /// <summary>False after the last report until the call that follows has come: the player can't leave meanwhile.</summary>
    public bool iscanhoutaiclose { get; set; } = true;

    /// <summary>True while a folder asks for its password, so that no other one can.</summary>
    public bool showPasswordPanel { get; set; }

    protected override void Created()
    {
        Object.With(new Takeover { Music = Tracks.Backstage, LocksDock = true });
        gameManager.CancelDrag();
    }

    protected override void Started() => Run(Open());

    Routine Open()
    {
        yield return LogoDelay;
        logo.FadeTo(1, 0.5f);
        var preparation = Run(Image.Prepare(places));      // meanwhile the logo is shown
        yield return OpenDelay - LogoDelay;
        yield return preparation;
        places.ScaleTo(1, FadeTime);
        yield return places.FadeTo(1, FadeTime);
        openingScreen.Object.Destroy();
    }

    // --- voice and subtitles -----------------------------------------------------------------------------------

    /// <summary>Speaks a line with subtitles after a delay, and stops the line before.</summary>
    internal void ShowZimu(BackstageLine line, float waittime)
    {
        Stop();
        speech = Run(Speak(line, waittime));
    }

    Routine Speak(BackstageLine line, float delay)
    {
        yield return delay;
        gameManager.musicManager.LowerVol(DuckedVolume);
        gameManager.soundManager.Stop();
        yield return 0.5f;
        var voiceSeconds = gameManager.soundManager.PlayVoice(Content.Bank, line.Clip);
        var hasVoice = voiceSeconds > 0;
        var seconds = hasVoice ? voiceSeconds : I18N.SpeakingTime(line.Text);
        subtitle.SetText(line.Text);
        subtitleBar.Active = true;
        subtitle.Type(seconds);
        yield return seconds + SubtitleSeconds;
        subtitleBar.Active = false;
        speech = null;
        gameManager.musicManager.ResumeVol();
    }

    /// <summary>Stops the voice. The music stays ducked, because a call follows.</summary>
    public void Stop()
    {
        speech?.Stop();
        speech = null;
        subtitleBar.Active = false;
    }

    protected override void Frame()
    {
        if (speech is not null && Home.IsCallOpen) Stop();
    }

    // --- the last report ---------------------------------------------------------------------------------------

    /// <summary>Starts what follows after the last report, and keeps the player here until the call has come.</summary>
    internal void FinishReports()
    {
        gameManager.UnlockAchievements(AchievementName.AllReports);
        var calls = Consequences.For(StoryEvent.AllRead);
        if (calls.All(Talks.IsHeard)) return;
        KeepPlayerHere();
        gameManager.soundManager.PlaySound(Sounds.AllReportsRead);
        Home.PendingConsequences.Schedule(CallDelay, calls);
        Delay(CallDelay + 1, LetPlayerLeave);
    }

    void KeepPlayerHere()
    {
        iscanhoutaiclose = false;
        Stage.Current.Input.Lock(this);
    }

    void LetPlayerLeave()
    {
        iscanhoutaiclose = true;
        Stage.Current.Input.Unlock(this);
    }

    // --- leaving -----------------------------------------------------------------------------------------------

    /// <summary>The button that leads back from what is in front. Null in the corridor, where Escape opens the menu.</summary>
    Button? BackButton => Windows.FindEscapeButton(Object);

    bool IKey.Takes(Key key) => key == Key.Escape && !Home.IsCallOpen && BackButton is not null;
    void IKey.KeyDown(Key key) => BackButton!.Press();

    public void ClosePanel()
    {
        var isClosing = !Object.Interactable;
        if (isClosing || !iscanhoutaiclose) return;
        Object.Interactable = false;
        if (speech is not null) gameManager.musicManager.ResumeVol();        // Stop leaves the music ducked
        Stop();
        Object.FadeTo(0, FadeTime);
        Object.ScaleTo(0, FadeTime).Then(Object.Destroy);
    }
}
