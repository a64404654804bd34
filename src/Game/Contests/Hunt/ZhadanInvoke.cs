using Engine;
using static Game.NewZhadanDialog;

namespace Game;

/// <summary>The clock of the current lamp. It hangs from the top bar, above all windows.</summary>
sealed class ZhadanInvoke : Component
{
    const float Breadth = 480, Height = 76, SafeSeconds = 5, TextLeft = 152;

    readonly Text txtTip = OneLine("^hunt_clock", Theme.Small, Brand.Soft);
    readonly Panel panel = new() { Color = Brand.Ground, Border = Brand.Accent.WithAlpha(150), Radius = 14, Shadow = 16, TakesPointer = false };
    readonly SceneObject invadeBox, successBox;

    public CountDown TimeLeft { get; } = CountDown.MakeLong(new(Theme.Clear, Theme.Clear, Theme.Clear, Brand.Ink, Brand.Soft, Brand.Accent), size: 44);

    /// <summary>True while the lamp's clock is in use, even if it is paused.</summary>
    public bool IsArmed { get; private set; }

    /// <summary>Share of the time left; 1 while no clock runs.</summary>
    public float ShareLeft => IsArmed ? TimeLeft.count_down / (float)totalTime : 1;
    int totalTime = 1;

    /// <summary>Raised when the clock is paused; then no line can be dialled.</summary>
    public event Action? Stopped;

    /// <summary>Raised when the message that the lamp is harmless has been shown long enough.</summary>
    public event Action? Fresh;

    public ZhadanInvoke()
    {
        invadeBox = Group("invadeBox", TimeLeft.Pin(0, 0.5f).At(12, 0, 130, 62), txtTip.Fill(TextLeft, 10, 12, 34)).Fill();
        successBox = Group("successBox", Icon("lamp", 40, Theme.Lamp).Pin(0, 0.5f).At(56, 0), OneLine("^hunt_won", Theme.Body, Theme.Lamp).Fill(TextLeft, 10, 12, 34)).Fill();
        Object.Layer = ZOrder.Clock;
        TimeLeft.Ticked += () => playerdata.boomLastTime = TimeLeft.count_down;
        this.WithChildren(panel.Fill(0, -14), invadeBox, successBox, new HuntLamps().Pin(0, 0).At(TextLeft, 10, 200, 24));
        this.Pin(0.5f, 1).At(HomeScene.Dock / 2, 0, Breadth, Height);
        FreshType();
    }

    /// <summary>Starts the clock with this number of seconds.</summary>
    public void Init(int seconds, Takeover desk)
    {
        Arm();
        totalTime = seconds;
        TimeLeft.SetTime(seconds);
        playerdata.boomLastTime = seconds;
        TimeLeft.RestartTime();
        if (TimeLeft.Object.Get<Tension>() is null) Tension.Add(TimeLeft, desk, seconds);
        Object.Y = Height;
        Object.MoveYTo(0, 0.4f).With(Eases.OutBack);
    }

    void Arm()
    {
        FreshType();
        IsArmed = Object.Active = true;
    }

    public void StopInterval()
    {
        TimeLeft.PauseTime();
        Stopped?.Invoke();
    }

    public void ResetInterval() => TimeLeft.RestartTime();

    /// <summary>Shows that the lamp is harmless, for some seconds.</summary>
    public void CrackSucc()
    {
        StopInterval();
        IsArmed = invadeBox.Active = false;
        Object.Active = successBox.Active = true;
        panel.Border = Theme.Lamp;
        Delay(SafeSeconds, RaiseFresh);
    }

    void RaiseFresh() => Fresh?.Invoke();

    /// <summary>Runs the time left down to 0 within a few seconds, because the lamp goes off early.</summary>
    public Routine Failed()
    {
        StopInterval();
        var left = TimeLeft.count_down;
        yield return Tween.Value(Object, left, 0, Math.Clamp(left / 10, 1, 4), now => TimeLeft.SetTime((int)now)).With(Eases.Linear);
    }

    /// <summary>Hides the clock, because no lamp is armed.</summary>
    public void FreshType()
    {
        StopTimers(RaiseFresh);
        TimeLeft.PauseTime();
        TimeLeft.Object.Get<Tension>()?.Reset();
        IsArmed = Object.Active = successBox.Active = false;
        invadeBox.Active = true;
        panel.Border = Brand.Accent.WithAlpha(150);
    }
}
