using Engine;
using SkiaSharp;
using static Game.Theme;

namespace Game;

/// <summary>The clock of the repair, above the terminal. When it is stopped, it takes the terminal's green colours.</summary>
sealed class HackerCountDown : Component
{
    /// <summary>Total time. It is generous, because a player who loses has to read everything again.</summary>
    const int TotalSeconds = 300;
    const int BlinkFrom = 30;

    static readonly Palette runningColors = new(
        Ground: new(0xFF150709),
        Sheet: Clear,
        Line: Clear,
        Ink: new(0xFFF0DADA),
        Soft: new(0xFFC99A9C),
        Accent: new(0xFFF2B84B));

    static readonly SKColor edgeColor = new(0xFF5A2328);

    readonly Panel img_bk = new() { Color = runningColors.Ground, Border = edgeColor, Radius = Corner };
    readonly Meter img_filled = Meter(6, runningColors with { Line = edgeColor }, Danger);
    readonly Text txt_title = OneLine("^hacker26", Title, runningColors.Ink, bold: true);
    readonly Text txt_content = OneLine("^hacker27", Body, runningColors.Soft, TextAlign.Right);

    public CountDown TimeLeft { get; } = CountDown.Make(runningColors);

    [Sample("Dialog/Hacker/hackcountdown:safe", Chapter = "110003", After = 4)]
    static void StoppedInTime()
    {
        HackerBk.OpenDark();
        var clock = Windows.Open<HackerCountDown>();
        clock.Delay(0.5f, () =>
        {
            clock.TimeLeft.SetTime(7);
            clock.StopTime();
        });
    }

    [Sample(Chapter = "110003")]
    static void Sample()
    {
        HackerBk.OpenDark();
        Windows.Open<HackerCountDown>();
    }

    [Template("Dialog/Hacker/hackcountdown")]
    HackerCountDown()
    {
        img_filled.Level = 1;
        Object.Layer = ZOrder.Attack;
        Object.ClipChildren(cornerRadius: Corner);
        Object.With(img_bk);
        this.At(0, -HackerDialog.Height / 2 - 12, HackerDialog.Width, 92).WithChildren(
            txt_title.Pin(0, 0.5f).At(32, 6, 520, 44),
            TimeLeft.At(0, 8, 220, 62),
            txt_content.Pin(1, 0.5f).At(-32, 6, 520, 40),
            img_filled.AlongBottom(height: 6));
    }

    protected override void Started()
    {
        Object.Scale = new(0.9f);
        Object.Alpha = 0;
        Object.ScaleTo(1, 0.2f);
        Object.FadeTo(1, 0.2f);
        TimeLeft.SetTime(TotalSeconds);
        TimeLeft.Ticked += Tick;
        TimeLeft.RestartTime();
    }

    void Tick()
    {
        var shareLeft = TimeLeft.count_down / (float)TotalSeconds;
        img_filled.AnimateTo(shareLeft, 1).With(Eases.Linear);
        if (TimeLeft.count_down == BlinkFrom) TimeLeft.Object.FadeTo(0.2f, 0.2f).Loop(backAndForth: true);
    }

    /// <summary>Stops the clock, because the terminal's puzzle is solved: the clock blinks and then turns green.</summary>
    public void StopTime()
    {
        TimeLeft.PauseTime();
        TimeLeft.Object.KillTweens();
        TimeLeft.Object.Alpha = 1;
        img_filled.Bar.Object.KillTweens();
        txt_title.SetText("^hacker28");
        Run(TurnGreen());
    }

    Routine TurnGreen()
    {
        // The panel itself stays opaque, or the windows behind it would show through.
        SceneObject[] blinking = [txt_title, txt_content, TimeLeft];
        for (var i = 0; i < 6; i++)
        {
            var alpha = i % 2 == 0 ? 0.3f : 1;
            foreach (var part in blinking) part.FadeTo(alpha, 0.2f);
            yield return 0.2f;
        }
        img_bk.Color = HackerDialog.Glass;
        img_bk.Border = HackerDialog.Wire;
        img_filled.Color = HackerDialog.Wire;
        img_filled.Bar.Color = HackerDialog.Dim;
        txt_title.Color = Ink;
        txt_content.Color = Ink;
        TimeLeft.StopAndDim(Ink);
    }
}
