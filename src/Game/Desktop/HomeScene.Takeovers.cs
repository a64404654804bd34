namespace Game;

// Takeovers of the desktop. In every step the desktop adapts to the topmost one.
partial class HomeScene
{
    readonly List<Takeover> takeovers = [];
    int? currentTrack;
    float darkness;

    internal void AddTakeover(Takeover takeover) => takeovers.Add(takeover);

    /// <summary>The topmost takeover that fulfils the condition. Hidden ones don't count.</summary>
    Takeover? FindTop(Predicate<Takeover> wish) =>
        takeovers.FindLast(takeover => takeover is { Alive: true, IsEnabled: true } && wish(takeover));
    bool Any(Predicate<Takeover> wish) => FindTop(wish) is not null;

    /// <summary>True while a takeover holds back calls.</summary>
    internal bool IsTakenOver => Any(takeover => takeover.DelaysCalls);

    /// <summary>True while a takeover other than the current call holds back calls.</summary>
    internal bool IsTakenOverExceptByCall => Any(takeover => takeover.DelaysCalls && takeover.Object != call?.Object);

    /// <summary>True while the clocks of contests are paused: by a takeover, or while another program is in front.</summary>
    internal bool ClocksArePaused => Input.IsAway || Any(takeover => takeover.PausesClocks);

    /// <summary>The takeover that hides or darkens the desktop.</summary>
    internal Takeover? TopHidingTakeover => FindTop(takeover => takeover.HidesDesk || takeover.Darkness > 0);

    internal bool DockIsLocked => Any(takeover => takeover.LocksDock);

    /// <summary>Adapts music, light, panels and dock to the takeovers, and starts pending calls when it is time.</summary>
    protected override void Frame()
    {
        takeovers.RemoveAll(takeover => !takeover.Alive);
        PlayMusic();
        Darken();
        var hidesPanels = Any(takeover => takeover.HidesDesk);
        if (hidesPanels && !ArePanelsHidden) HideAll();
        if (!hidesPanels && ArePanelsHidden) ResumeAll();
        Dock.ShowLock();
        QuestionPanel.ShowLock(DockIsLocked);
        if (!IsCallWaiting) callWaitingSince = Clock.Now;
        if (!IsCallOpen) StartPending();
    }

    /// <summary>Plays the music of the topmost takeover that has its own, or else that of the desktop.</summary>
    void PlayMusic()
    {
        var manager = gameManager.musicManager;
        var topWithMusic = FindTop(takeover => takeover.Music is not null);
        var track = topWithMusic?.Music ?? Tracks.Desktop;
        manager.audiosource.Pitch = topWithMusic?.Pitch ?? 1;
        if (track == currentTrack) return;
        currentTrack = track;
        manager.PlayMusicLoop(track, startsDucked: manager.IsDucked);     // the music stays low while a voice speaks
    }

    /// <summary>Makes the desktop as dark as the topmost takeover wants it.</summary>
    void Darken()
    {
        var wantedDarkness = FindTop(takeover => takeover.Darkness > 0)?.Darkness ?? 0;
        if (wantedDarkness == darkness) return;
        darkness = wantedDarkness;
        darkOverlay.KillTweens();
        darkOverlay.FadeTo(darkness, 1);
    }

    /// <summary>Hides the panels and the evidence box while a contest or the result needs the whole desktop.</summary>
    void HideAll()
    {
        ArePanelsHidden = true;
        newsPanel.SlideOut();
        logPanel.Hide();
        QuestionPanel.HidePanel();
        CaseEvidence.HideAll();
    }

    /// <summary>Shows the panels again. The live show's evidence box closes, because the dock now opens the usual one.</summary>
    void ResumeAll()
    {
        newsPanel.SlideIn();
        logPanel.Show();
        QuestionPanel.ShowPanel();
        ArePanelsHidden = false;
        LiveEvidence?.HideAll();
    }
}
