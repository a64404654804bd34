using static Game.Intrusion;

namespace Game;

/// <summary>The break-in into a telephone. The first click on an application scans it; some stay locked.</summary>
public sealed partial class InvadePhoneDialog : BreakInDialog
{
    const int ScanSteps = 7;

    const string ConnectedText = "^invadephone05", DisconnectedText = "^invadephone11", ScanningText = "^invadephone06";
    const string LockedText = "^invadephone07", UnbreakableText = "^invadephone08", OpenText = "^invadephone09";

    readonly HashSet<PhoneApp> scanned = [], unlocked = [];

    /// <summary>Entries of the applications that the player has opened, such as chats.</summary>
    internal HashSet<PhoneEntry> ReadEntries { get; } = [];

    Coroutine? scanning;

    /// <summary>True once the telephone has joined a network.</summary>
    internal bool isWifi;

    /// <summary>True once the calendar has loaded its other entries from the network.</summary>
    internal bool isSynchronised;

    Playback? song;

    /// <summary>Returns the telephone's song. It is made only once, so that the music continues on other pages.</summary>
    internal Playback SongOf(PhoneApp app)
    {
        if (song is not null) return song;
        song = Playback.OfMusic(app.Track);
        Object.With(song);
        return song;
    }

    /// <summary>True while Escape can return to the page before: it presses the button for that.</summary>
    internal override bool WantsEscape
    {
        get
        {
            var backButtons = Object.GetBelow<EscapeKey>().Select(key => key.Object.Get<Button>()!);
            return !Home.IsCallOpen && backButtons.Any(button => button.CanClick);
        }
    }

    protected override void AfterShowSize()
    {
        base.AfterShowSize();
        EnterMachine();
        Run(InstallTrojan());
    }

    /// <summary>Installs a trojan, and starts the clock when it is done.</summary>
    Routine InstallTrojan()
    {
        ShowStatus(ConnectedText);
        yield return ShowUpload();
        countDown.RestartTime();
    }

    private protected override void StopWork()
    {
        scanning?.Stop();
        ShowStatus(DisconnectedText, bad: true);
    }

    // --- applications ------------------------------------------------------------------------------------------

    /// <summary>True if the application can't be opened at all.</summary>
    static bool IsUnbreakable(PhoneApp app) => app.Lock == PhoneLock.Never;

    /// <summary>Opens an application, scans it at the first click, or shows its lock.</summary>
    void AppClick(PhoneApp app)
    {
        scanning?.Stop();
        if (unlocked.Contains(app)) OpenApp(app);
        else if (!scanned.Contains(app))
        {
            ShowStatus(ScanningText);
            scanning = Run(ScanApp(app));
        }
        else if (IsUnbreakable(app)) ShowStatus(UnbreakableText, bad: true);
        else ShowLock(app);
    }

    /// <summary>Scans an application, then opens it or shows its lock. The last step fails if it is locked.</summary>
    Routine ScanApp(PhoneApp app)
    {
        var isLocked = app.Lock != PhoneLock.None;
        codeRun.Run();
        var list = ShowScan(app);
        yield return 0.2f;
        for (var step = 1; step <= ScanSteps; step++)
        {
            var fails = isLocked && step == ScanSteps;
            AddScanLine(list, "^invadephoneapp0" + step, fails);
            yield return 0.5f;
        }
        yield return 0.2f;
        scanned.Add(app);
        if (isLocked) yield return RefuseEntry(app);
        else OpenApp(app);
    }

    /// <summary>Says that the application is locked, and shows its lock. One that can't be opened is dimmed.</summary>
    Routine RefuseEntry(PhoneApp app)
    {
        codeRun.Finish("failed", Alarm);
        gameManager.soundManager.PlaySound(Sounds.LockStaysShut);
        ShowStatus(IsUnbreakable(app) ? UnbreakableText : LockedText, bad: true);
        yield return 1;
        if (!IsUnbreakable(app))
        {
            ShowLock(app);
            yield break;
        }
        apps.Find("app-" + app.Kind)!.Alpha = 0.4f;
        ShowHome();
    }

    /// <summary>Opens an application and remembers that it is unlocked.</summary>
    void OpenApp(PhoneApp app)
    {
        var isNew = unlocked.Add(app);
        if (isNew) PlaySound("right");
        ShowStatus(OpenText);
        codeRun.Run(lineCount: 13, result: "ok");
        ShowPage(PhonePage.For(this, app));
    }
}
