namespace Game;

/// <summary>
/// The clock of a contest, in the contest's colours. A short one waits two seconds before it starts or continues.
/// It is paused during calls, while the player is in another program, and while a window stops all clocks.
/// </summary>
public sealed class CountDown : Component
{
    const int FinalSeconds = 10;

    readonly Text clockFace;
    readonly Panel background;
    readonly Func<int, string> format;

    /// <summary>Seconds until the first tick; all others follow each other by one second.</summary>
    readonly float firstTickDelay;

    /// <summary>The clock blinks when this many seconds or fewer are left; twice as fast in the last 10 if it is more.</summary>
    public int WarningSeconds { get; set; } = FinalSeconds - 1;

    /// <summary>True if the clock blinks twice as fast in the last seconds, because it began to blink earlier.</summary>
    bool HasFastPhase => WarningSeconds > FinalSeconds;

    /// <summary>Seconds left.</summary>
    public int SecondsLeft { get; private set; }

    internal string TimeText => format(SecondsLeft);

    /// <summary>True while the clock blinks because time is short.</summary>
    internal bool IsLow => SecondsLeft <= WarningSeconds;

    /// <summary>True while the clock is started, even if all clocks are paused.</summary>
    internal bool IsRunning { get; private set; }

    internal Palette Brand { get; }

    /// <summary>Raised after each second.</summary>
    public event Action? Ticked;

    public event Action? TimeUp;

    /// <summary>A clock for several minutes, which shows only seconds and doesn't wait before it starts.</summary>
    public static CountDown MakeLong(Palette brand, string unit = "s", float size = 58) =>
        new(brand, size, left => left + unit, firstTickDelay: 1);

    /// <param name="withHours">Shows hours, too, as servers do.</param>
    public static CountDown Make(Palette brand, bool withHours = false) =>
        withHours ? new(brand, size: 48, FormatHours, firstTickDelay: 2) : new(brand, size: 58, FormatMinutes, firstTickDelay: 2);

    static string FormatMinutes(int left) => $"{left / 60:00}:{left % 60:00}";
    static string FormatHours(int left) => $"{left / 3600:00}:{left / 60 % 60:00}:{left % 60:00}";

    CountDown(Palette brand, float size, Func<int, string> format, float firstTickDelay)
    {
        Brand = brand;
        this.format = format;
        this.firstTickDelay = firstTickDelay;
        clockFace = OneLine("", size, brand.Accent, TextAlign.Center, bold: true, font: "mono");
        background = new Panel { Color = brand.Sheet, Border = brand.Line, Radius = 12, TakesPointer = false };
        this.WithChildren(background.Fill(), clockFace.Fill());
    }

    /// <summary>Sets the time left, without starting or stopping the clock.</summary>
    public void SetTime(int seconds)
    {
        SecondsLeft = seconds;
        Refresh();
    }

    public void PauseTime()
    {
        StopTimers(Tick);
        IsRunning = false;
    }

    /// <summary>Stops the clock for good: the time left stays visible in this colour, without any warning.</summary>
    public void StopAndDim(SkiaSharp.SKColor color)
    {
        PauseTime();
        background.Object.Active = false;
        clockFace.Color = color;
    }

    /// <summary>Pauses the clock for some seconds, counted from the latest call.</summary>
    public void PauseFor(float seconds)
    {
        PauseTime();
        StopTimers(RestartTime);
        Delay(seconds, RestartTime);
    }

    public void RestartTime()
    {
        PauseTime();
        Repeat(first: firstTickDelay, every: 1, Tick);
        IsRunning = true;
    }

    void Tick()
    {
        if (Home.ClocksArePaused) return;
        if (SecondsLeft <= 0)        // 0 has been visible for a second
        {
            PauseTime();
            TimeUp?.Invoke();
            return;
        }
        SecondsLeft--;
        Refresh();
        Ticked?.Invoke();
        if (IsLow) Warn();
    }

    /// <summary>Blinks once, or twice in the last seconds of a long warning.</summary>
    void Warn()
    {
        var isFast = HasFastPhase && SecondsLeft <= FinalSeconds;
        Blink(isFast ? 0.4f : 0.8f);
        if (isFast) Delay(0.5f, () => Blink(0.4f));     // a second time before the next tick
    }

    void Blink(float seconds)
    {
        background.Color = Theme.Danger.Mix(Brand.Sheet, 0.3f);
        background.ColorTo(Theme.Danger.Mix(Brand.Sheet, 0.8f), seconds);
    }

    void Refresh()
    {
        clockFace.Content = TimeText;
        clockFace.Color = IsLow ? SkiaSharp.SKColors.White : Brand.Accent;
        background.Border = IsLow ? Theme.Danger : Brand.Line;
        if (!IsLow) background.Color = Brand.Sheet;       // removes the red of the last warning
    }

    public int count_down => SecondsLeft;      // old name
}
