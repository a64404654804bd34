using Engine;

namespace Game;

/// <summary>
/// The clock of a contest, in its colours. Whenever it starts or goes on there are two seconds of grace, if it isn't a long one;
/// it stands while somebody calls, while the player is in another program, and under whatever else needs all attention.
/// </summary>
public sealed class CountDown : Component
{
    const float Grace = 2;
    const int FinalSeconds = 10;

    float grace = Grace;
    Func<int, string> format = left => $"{left / 60:00}:{left % 60:00}";
    Text txt_time = null!;
    Panel background = null!;

    /// <summary>With so many seconds left it begins to blink; one that begins early blinks twice as fast in the last ten.</summary>
    public int Warning { get; set; } = FinalSeconds - 1;

    /// <summary>Seconds left.</summary>
    public int count_down { get; private set; }

    /// <summary>The same in its words.</summary>
    internal string TimeText => format(count_down);

    /// <summary>It warns.</summary>
    internal bool IsLow => count_down <= Warning;

    /// <summary>It counts, unless all clocks stand.</summary>
    internal bool IsRunning { get; private set; }

    internal Palette Brand { get; private init; } = null!;

    /// <summary>A second has passed.</summary>
    public event Action? Ticked;

    /// <summary>The time has run out.</summary>
    public event Action? callBak;

    /// <summary>It counts for minutes, in seconds alone, and nobody needs grace.</summary>
    public static CountDown Long(Palette brand, string unit = "s", float size = 58)
    {
        var clock = Make(brand);
        (clock.grace, clock.format) = (1, left => left + unit);
        clock.txt_time.Style = clock.txt_time.Style with { Size = size };
        return clock;
    }

    /// <param name="withHours">As servers count.</param>
    public static CountDown Make(Palette brand, bool withHours = false)
    {
        var clock = new CountDown { Brand = brand, txt_time = Words("", 58, brand.Accent, TextAlign.Center, bold: true, font: "mono") };
        clock.background = new Panel { Color = brand.Sheet, Border = brand.Line, Radius = 12, TakesPointer = false };
        if (withHours)
        {
            clock.format = left => $"{left / 3600:00}:{left / 60 % 60:00}:{left % 60:00}";
            clock.txt_time.Style = clock.txt_time.Style with { Size = 48 };
        }
        return clock.Holds(clock.background.Fill(), clock.txt_time.Fill());
    }

    /// <summary>So many seconds are left. Whether it runs or is held stays as it is.</summary>
    public void SetTime(int seconds)
    {
        count_down = seconds;
        Refresh();
    }

    public void PauseTime()
    {
        StopTimers(Tick);
        IsRunning = false;
    }

    /// <summary>It has served: the time that was left stands there, and nothing of it warns any more.</summary>
    public void StopAndDim(SkiaSharp.SKColor color)
    {
        PauseTime();
        background.Object.Active = false;
        txt_time.Color = color;
    }

    /// <summary>Holds it for some seconds, anew if it is held already.</summary>
    public void PauseFor(float seconds)
    {
        PauseTime();
        StopTimers(RestartTime);
        Delay(seconds, RestartTime);
    }

    public void RestartTime()
    {
        PauseTime();
        Repeat(grace, 1, Tick);
        IsRunning = true;
    }

    void Tick()
    {
        if (gameManager.homeScene!.ClocksStand) return;
        if (count_down <= 0)
        {
            PauseTime();
            callBak?.Invoke();
            return;
        }
        count_down--;
        Refresh();
        Ticked?.Invoke();
        if (!IsLow) return;
        var fast = Warning > FinalSeconds && count_down <= FinalSeconds;
        Blink(fast ? 0.4f : 0.8f);
        if (fast) Delay(0.5f, () => Blink(0.4f));
    }

    void Blink(float time)
    {
        background.Color = Theme.Danger.Mix(Brand.Sheet, 0.3f);
        background.ColorTo(Theme.Danger.Mix(Brand.Sheet, 0.8f), time);
    }

    void Refresh()
    {
        txt_time.Content = TimeText;
        txt_time.Color = IsLow ? SkiaSharp.SKColors.White : Brand.Accent;
        background.Border = IsLow ? Theme.Danger : Brand.Line;
        if (!IsLow) background.Color = Brand.Sheet;       // it has been red, and begins anew
    }
}
