using Data;
using Engine;
using static Game.Intrusion;

namespace Game;

/// <summary>
/// Somebody's telephone, open for a few minutes. Each application is scanned first; some are locked, some never open.
/// </summary>
public sealed partial class InvadePhoneDialog : BreakInDialog
{
    const int Scans = 7;

    readonly HashSet<PhoneApp> isChecked = [], isUnlock = [];

    /// <summary>What the player has opened in its applications.</summary>
    internal HashSet<PhoneEntry> Read { get; } = [];

    Running? scan;

    /// <summary>It has joined a network: what is kept there comes in.</summary>
    internal bool isWifi, isSynchronised;

    Playback? song;

    /// <summary>Made once for the whole telephone: the music goes on when the screen shows something else.</summary>
    internal Playback Song(PhoneApp app)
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
        GoInside();
        Run(SetInMuma());
    }

    /// <summary>Something small goes in behind the picture; then the time begins.</summary>
    Routine SetInMuma()
    {
        Status("^invadephone05", true);
        yield return ShowUpload();
        countDown.RestartTime();
    }

    private protected override void TimeOver()
    {
        scan?.Stop();
        Status("^invadephone11", false);
    }

    // --- applications ------------------------------------------------------------------------------------------

    void AppClick(PhoneApp app)
    {
        scan?.Stop();
        if (isChecked.Contains(app) && app.Lock == PhoneLock.Never) { Status("^invadephone08", false); return; }
        Status("^invadephone06", true);
        if (isUnlock.Contains(app)) { InitScucess(app); return; }
        if (isChecked.Contains(app)) { ShowLock(app); return; }
        scan = Run(InitNull(app));
    }

    /// <summary>Seven small steps lead to the door of an application; the last one fails when it is locked.</summary>
    Routine InitNull(PhoneApp app)
    {
        codeRun.Run();
        var list = ShowScan(app);
        yield return 0.2f;
        for (var i = 1; i <= Scans; i++)
        {
            var fails = i == Scans && app.Lock != PhoneLock.None;
            AddScan(list, "^invadephoneapp0" + i, fails);
            yield return 0.5f;
        }
        yield return 0.2f;
        isChecked.Add(app);
        if (app.Lock == PhoneLock.None) { InitScucess(app); yield break; }
        codeRun.Run(0, "failed", Alarm);
        gameManager.soundManager.PlaySound(Sounds.LockStaysShut);
        Status(app.Lock == PhoneLock.Never ? "^invadephone08" : "^invadephone07", false);
        yield return 1;
        if (app.Lock != PhoneLock.Never) { ShowLock(app); yield break; }
        apps.Find("app-" + app.Kind)!.Alpha = 0.4f;
        ShowHome();
    }

    /// <summary>The application is open from now on.</summary>
    void InitScucess(PhoneApp app)
    {
        if (isUnlock.Add(app)) Sound("right");
        Status("^invadephone09", true);
        codeRun.Run(12, "ok");
        Open(PhonePage.Of(this, app));
    }
}
