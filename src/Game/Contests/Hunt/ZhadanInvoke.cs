using Engine;
using static Game.NewZhadanDialog;

namespace Game;

/// <summary>The clock of the lamp that is warming up. It hangs from the bar, before all windows: nobody has to look for it.</summary>
sealed class ZhadanInvoke : Component
{
    const float Breadth = 480, Height = 76, SafeSeconds = 5, TextLeft = 152;

    readonly Text txtTip = Words("^hunt_clock", Theme.Small, Brand.Soft);
    readonly Panel panel = new() { Color = Brand.Ground, Border = Brand.Accent.WithAlpha(150), Radius = 14, Shadow = 16, TakesPointer = false };
    readonly SceneObject invadeBox, successBox;

    public CountDown TimeLeft { get; } = CountDown.Long(new(Theme.Clear, Theme.Clear, Theme.Clear, Brand.Ink, Brand.Soft, Brand.Accent), size: 44);

    /// <summary>A lamp is warming up, even while the clock is held.</summary>
    public bool IsArmed { get; private set; }

    /// <summary>Seconds left, as a share of those that there were.</summary>
    public float ShareLeft => IsArmed ? TimeLeft.count_down / (float)totalTime : 1;
    int totalTime = 1;

    /// <summary>Nothing can be typed while it is held.</summary>
    public event Action? Stopped;

    /// <summary>It has said for long enough that all is well.</summary>
    public event Action? Fresh;

    public ZhadanInvoke()
    {
        invadeBox = Group("invadeBox", TimeLeft.Pin(0, 0.5f).At(12, 0, 130, 62), txtTip.Fill(TextLeft, 10, 12, 34)).Fill();
        successBox = Group("successBox", Icon("lamp", 40, Theme.Lamp).Pin(0, 0.5f).At(56, 0), Words("^hunt_won", Theme.Body, Theme.Lamp).Fill(TextLeft, 10, 12, 34)).Fill();
        Object.Layer = Above.Clock;
        TimeLeft.Ticked += () => playerdata.boomLastTime = TimeLeft.count_down;
        this.Holds(panel.Fill(0, -14), invadeBox, successBox, new HuntLamps().Pin(0, 0).At(TextLeft, 10, 200, 24)).Pin(0.5f, 1).At(HomeScene.Dock / 2, 0, Breadth, Height);
        FreshType();
    }

    /// <summary>A lamp goes off in so many seconds.</summary>
    public void Init(int seconds, Takeover desk)
    {
        Arm();
        TimeLeft.SetTime(totalTime = seconds);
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

    /// <summary>The lamp is only a lamp now.</summary>
    public void CrackSucc()
    {
        StopInterval();
        IsArmed = false;
        (invadeBox.Active, successBox.Active, panel.Border) = (false, true, Theme.Lamp);
        Object.Active = true;
        Delay(SafeSeconds, RaiseFresh);
    }

    void RaiseFresh() => Fresh?.Invoke();

    /// <summary>It goes off at once: what was left runs out in a moment.</summary>
    public Routine Failed()
    {
        StopInterval();
        var left = TimeLeft.count_down;
        yield return Tween.Value(Object, left, 0, Math.Clamp(left / 10, 1, 4), now => TimeLeft.SetTime((int)now)).With(Eases.Linear);
    }

    /// <summary>No lamp is alight.</summary>
    public void FreshType()
    {
        StopTimers(RaiseFresh);
        TimeLeft.PauseTime();
        TimeLeft.Object.Get<Tension>()?.Relax();
        (IsArmed, Object.Active, invadeBox.Active, successBox.Active, panel.Border) = (false, false, true, false, Brand.Accent.WithAlpha(150));
    }
}
