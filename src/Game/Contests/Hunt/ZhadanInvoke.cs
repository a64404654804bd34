using static Game.NewZhadanDialog;

namespace Game;

/// <summary>The clock of the current lamp. It hangs from the top bar, above all windows.</summary>
sealed class ZhadanInvoke : Component
{
    const float Breadth = 500, Height = 76, TextLeft = 152, SafeSeconds = 5;

    static readonly SKColor armedBorder = Brand.Accent.WithAlpha(150);

    /// <summary>The clock needs no background of its own.</summary>
    static readonly Palette clockColors =
        Brand with { Ground = Theme.Clear, Sheet = Theme.Clear, Line = Theme.Clear };

    readonly Panel panel = new() { Color = Brand.Ground, Radius = 14, Shadow = 16, TakesPointer = false };
    readonly SceneObject runningBox = Group("invadeBox");
    readonly SceneObject safeBox = Group("successBox");
    int totalTime = 1;

    public CountDown TimeLeft { get; } = CountDown.MakeLong(clockColors, size: 44);

    /// <summary>True while the lamp's clock is in use, even if it is paused.</summary>
    public bool IsArmed { get; private set; }

    /// <summary>Share of the time left; 1 while no clock runs.</summary>
    public float ShareOfTimeLeft => IsArmed ? TimeLeft.SecondsLeft / (float)totalTime : 1;

    /// <summary>Raised when the clock is paused; then no line can be dialled.</summary>
    public event Action? Paused;

    /// <summary>Raised when the message that the lamp is harmless has been shown long enough.</summary>
    public event Action? SafeShown;

    public ZhadanInvoke()
    {
        TimeLeft.Ticked += () => HuntState.SecondsLeft = TimeLeft.SecondsLeft;
        runningBox.WithChildren(
            TimeLeft.FromLeft(12, 130, 62),
            OneLine("^hunt_clock", Theme.Small, Brand.Soft).Fill(left: TextLeft, top: 10, right: 12, bottom: 34));
        var safeMessage = OneLine("^hunt_won", Theme.Body, Theme.Lamp);
        safeBox.WithChildren(
            Icon("lamp", 40, Theme.Lamp).FromLeft(56),
            safeMessage.Fill(left: TextLeft, top: 10, right: 12, bottom: 34));

        Object.Layer = ZOrder.Clock;
        this.Pin(0.5f, 1).At(HomeScene.DockWidth / 2, 0, Breadth, Height).WithChildren(
            panel.Fill(top: -14),
            runningBox.Fill(),
            safeBox.Fill(),
            new HuntLamps().FromBottomLeft(TextLeft, 10, 200, 24));
        Disarm();
    }

    /// <summary>Starts the clock with this number of seconds.</summary>
    public void Arm(int seconds, Takeover desk)
    {
        Disarm();       // hides the message about the lamp before
        IsArmed = true;
        Object.Active = true;
        totalTime = seconds;
        HuntState.SecondsLeft = seconds;
        TimeLeft.SetTime(seconds);
        TimeLeft.RestartTime();     // runs down from there
        var hasTension = TimeLeft.Object.Get<Tension>() is not null;        // the first lamp adds it for all
        if (!hasTension) Tension.Add(TimeLeft, desk, seconds);
        Object.Y = Height;
        Object.MoveYTo(0, 0.4f).With(Eases.OutBack);
    }

    public void Pause()
    {
        TimeLeft.PauseTime();
        Paused?.Invoke();
    }

    public void Continue() => TimeLeft.RestartTime();

    /// <summary>Shows that the lamp is harmless, for some seconds.</summary>
    public void ShowSafe()
    {
        Pause();
        IsArmed = false;
        Object.Active = true;
        runningBox.Active = false;
        safeBox.Active = true;
        panel.Border = Theme.Lamp;
        Delay(SafeSeconds, RaiseSafeShown);
    }

    void RaiseSafeShown() => SafeShown?.Invoke();

    /// <summary>Runs the time left down to 0 within a few seconds, because the lamp is triggered early.</summary>
    public Routine RunDown()
    {
        Pause();
        var left = TimeLeft.SecondsLeft;
        var duration = Math.Clamp(left / 10, 1, 4);
        yield return Tween.Value(Object, left, 0, duration, now => TimeLeft.SetTime((int)now)).With(Eases.Linear);
    }

    /// <summary>Hides the clock, because no lamp is armed.</summary>
    public void Disarm()
    {
        StopTimers(RaiseSafeShown);
        TimeLeft.PauseTime();
        TimeLeft.Object.Get<Tension>()?.Reset();
        IsArmed = false;
        Object.Active = false;
        safeBox.Active = false;
        runningBox.Active = true;       // for the next lamp; the clock itself is hidden
        panel.Border = armedBorder;
    }

    // Old names.
    public void Init(int seconds, Takeover desk) => Arm(seconds, desk);
    public event Action? Fresh { add => SafeShown += value; remove => SafeShown -= value; }
    public void StopInterval() => Pause();
    public void ResetInterval() => Continue();
    public void CrackSucc() => ShowSafe();
    public Routine Failed() => RunDown();
}
