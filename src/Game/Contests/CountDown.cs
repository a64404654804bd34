using Engine;
using static Game.Intrusion;

namespace Game;

/// <summary>The clock of a break-in. It can be held; whenever it starts or goes on there are two seconds of grace.</summary>
public sealed class CountDown : Component
{
    const float Grace = 2;
    const int Warning = 9;

    Text txt_time = null!;
    Panel bk = null!;

    /// <summary>Feels every second.</summary>
    internal Tension? Tension { get; set; }

    /// <summary>Seconds left.</summary>
    public int count_down { get; private set; }

    /// <summary>The time has run out.</summary>
    public event Action? callBak;

    internal static CountDown Make()
    {
        var clock = new CountDown { txt_time = Words("", 58, Brand.Accent, TextAlign.Center, bold: true, font: "mono") };
        clock.bk = new Panel { Color = Brand.Sheet, Border = Brand.Line, Radius = 12, TakesPointer = false };
        return clock.Holds(clock.bk.Fill(), clock.txt_time.Fill());
    }

    /// <summary>Shows the time and holds it.</summary>
    public void SetTime(int seconds)
    {
        count_down = seconds;
        Show();
    }

    public void PauseTime() => CancelCalls(Tick);

    /// <summary>Holds it for some seconds, anew if it is held already.</summary>
    public void Hold(float seconds)
    {
        PauseTime();
        CancelCalls(RestartTime);
        Delay(seconds, RestartTime);
    }

    public void RestartTime()
    {
        PauseTime();
        Repeat(Grace, 1, Tick);
    }

    void Tick()
    {
        // A menu is open, or a deduction board hides the desk.
        if (gameManager.setting.Active || gameManager.panels.Children.Count > 0 || gameManager.reasoningManager?.open is not null) return;
        if (count_down <= 0)
        {
            PauseTime();
            callBak?.Invoke();
            return;
        }
        count_down--;
        Tension?.Tick(count_down);
        Show();
        if (count_down > Warning) return;
        bk.Color = Alarm.Mix(Brand.Sheet, 0.3f);
        bk.ColorTo(Alarm.Mix(Brand.Sheet, 0.8f), 0.8f);
    }

    void Show()
    {
        txt_time.Content = $"{count_down / 60:00}:{count_down % 60:00}";
        txt_time.Color = count_down > Warning ? Brand.Accent : SkiaSharp.SKColors.White;
        bk.Border = count_down > Warning ? Brand.Line : Alarm;
    }
}
