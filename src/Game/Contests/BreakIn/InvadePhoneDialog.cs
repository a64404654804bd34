using Data;
using Engine;
using static Game.Intrusion;

namespace Game;

/// <summary>
/// Somebody's telephone, open for a few minutes. Each application is scanned first; some are locked, some never open.
/// </summary>
public sealed partial class InvadePhoneDialog : BreakInDialog
{
    const int ScanSteps = 7;

    readonly HashSet<PhoneApp> scanned = [], unlocked = [];

    /// <summary>What the player has opened in its applications.</summary>
    internal HashSet<PhoneEntry> ReadEntries { get; } = [];

    Running? scanning;

    /// <summary>It has joined a network: what is kept there comes in.</summary>
    internal bool isWifi, isSynchronised;

    Playback? song;

    /// <summary>Made once for the whole telephone: the music goes on when the screen shows something else.</summary>
    internal Playback SongOf(PhoneApp app)
    {
        if (song is not null) return song;
        song = Playback.OfMusic(app.Track);
        Object.With(song);
        return song;
    }

    /// <summary>It leads to the page before.</summary>
    internal override bool WantsEscape => !gameManager.homeScene!.isshowvideo && Object.GetBelow<EscapeKey>().Any(key => key.Object.Get<Button>()!.CanClick);

    protected override void Started()
    {
        base.Started();
        ShowOwner();
    }

    protected override void AfterShowSize()
    {
        base.AfterShowSize();
        EnterMachine();
        Run(InstallTrojan());
    }

    /// <summary>Something small goes in behind the picture; then the time begins.</summary>
    Routine InstallTrojan()
    {
        SetStatus("^invadephone05", true);
        yield return ShowUpload();
        countDown.RestartTime();
    }

    private protected override void TimeOver()
    {
        scanning?.Stop();
        SetStatus("^invadephone11", false);
    }

    // --- applications ------------------------------------------------------------------------------------------

    void AppClick(PhoneApp app)
    {
        scanning?.Stop();
        if (scanned.Contains(app) && app.Lock == PhoneLock.Never) { SetStatus("^invadephone08", false); return; }
        SetStatus("^invadephone06", true);
        if (unlocked.Contains(app)) { InitScucess(app); return; }
        if (scanned.Contains(app)) { ShowLock(app); return; }
        scanning = Run(ScanApp(app));
    }

    /// <summary>Seven small steps lead to the door of an application; the last one fails when it is locked.</summary>
    Routine ScanApp(PhoneApp app)
    {
        codeRun.Run();
        var list = ShowScan(app);
        yield return 0.2f;
        for (var i = 1; i <= ScanSteps; i++)
        {
            var fails = i == ScanSteps && app.Lock != PhoneLock.None;
            AddScanLine(list, "^invadephoneapp0" + i, fails);
            yield return 0.5f;
        }
        yield return 0.2f;
        scanned.Add(app);
        if (app.Lock == PhoneLock.None) { InitScucess(app); yield break; }
        codeRun.Run(0, "failed", Alarm);
        gameManager.soundManager.PlaySound(Sounds.LockStaysShut);
        SetStatus(app.Lock == PhoneLock.Never ? "^invadephone08" : "^invadephone07", false);
        yield return 1;
        if (app.Lock != PhoneLock.Never) { ShowLock(app); yield break; }
        apps.Find("app-" + app.Kind)!.Alpha = 0.4f;
        ShowHome();
    }

    /// <summary>The application is open from now on.</summary>
    void InitScucess(PhoneApp app)
    {
        if (unlocked.Add(app)) Sound("right");
        SetStatus("^invadephone09", true);
        codeRun.Run(12, "ok");
        ShowPage(PhonePage.For(this, app));
    }
}
