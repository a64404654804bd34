/*
 * Runs a countdown of 300 seconds beside the terminal, with a bar that shrinks along with it.
 * Started sets the time, subscribes Tick to the countdown and only then starts it; from there each
 * tick moves the bar. StopTime ends this phase: it pauses the countdown, clears the running
 * animations and hands over to TurnGreen, which blinks the texts and then recolours everything.
 */
using static Game.Theme;

namespace Game;

/// <summary>The clock of the repair, above the terminal. When it is stopped, it takes the terminal's green colours.</summary>
sealed class HackerCountDown : Component
{
    /// <summary>Total time. It is generous, because a player who loses has to read everything again.</summary>
    const int TotalSeconds = 300;
    const int BlinkFrom = 30;

    static readonly Palette runningColors = new(
        Ground: new(0xFF150709), Sheet: Clear, Line: Clear,
        Ink: new(0xFFF0DADA), Soft: new(0xFFC99A9C), Accent: new(0xFFF2B84B));

    static readonly SKColor edgeColor = new(0xFF5A2328);

    readonly Panel panel = new() { Color = runningColors.Ground, Border = edgeColor, Radius = Corner };
    /// <summary>
    /// The line colour is replaced because the running palette has a clear one.
    /// </summary>
    readonly Meter timeBar = Meter(6, runningColors with { Line = edgeColor }, Danger);
    readonly Text title = OneLine("^hacker26", Title, runningColors.Ink, bold: true);
    readonly Text note = OneLine("^hacker27", Body, runningColors.Soft, TextAlign.Right);

    public CountDown TimeLeft { get; } = CountDown.Make(runningColors);

    [Sample("Dialog/Hacker/hackcountdown:safe", Chapter = "110003", After = 4)]
    static void StoppedInTime()
    {
        HackerBk.OpenDark();
        var clock = Windows.Open<HackerCountDown>();
        // Started sets the full 300 seconds, so the 7 must be set after it to remain.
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
        timeBar.Level = 1;
        Object.Layer = ZOrder.Attack;
        Object.ClipChildren(cornerRadius: Corner);
        Object.With(panel);
        // The centre lies at -425 - 12 = -437, so the panel spans -483 to -391, 11 units from the
        // terminal's edge at 45 - 425 = -380.
        this.At(0, -HackerDialog.Height / 2 - 12, HackerDialog.Width, 92).WithChildren(
            title.Pin(0, 0.5f).At(32, 6, 520, 44),
            TimeLeft.At(0, 8, 220, 62),
            note.Pin(1, 0.5f).At(-32, 6, 520, 40),
            timeBar.AlongBottom(height: 6));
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
        // Without the cast this would be an integer division, giving 0 for anything below 300; 150
        // seconds give 0.5.
        var shareLeft = TimeLeft.SecondsLeft / (float)TotalSeconds;
        timeBar.AnimateTo(shareLeft, 1).With(Eases.Linear);
        // Compares for equality, so that later ticks don't stack more endless blinks on the first.
        if (TimeLeft.SecondsLeft == BlinkFrom) TimeLeft.Object.FadeTo(0.2f, 0.2f).Loop(backAndForth: true);
    }

    /// <summary>Stops the clock, because the terminal's puzzle is solved: the clock blinks and then turns green.</summary>
    public void StopTime()
    {
        TimeLeft.PauseTime();
        // Ends the endless blink, which may stop at any alpha from 0.2 to 1; hence the reset
        // below.
        TimeLeft.Object.KillTweens();
        TimeLeft.Object.Alpha = 1;
        timeBar.Bar.Object.KillTweens();
        title.SetText("^hacker28");
        Run(TurnGreen());
    }

    Routine TurnGreen()
    {
        // The panel itself stays opaque, or the windows behind it would show through.
        SceneObject[] blinking = [title, note, TimeLeft];
        // Even steps dim and odd ones restore, so an even count ends opaque, after 6 × 0.2 = 1.2
        // seconds.
        for (var i = 0; i < 6; i++)
        {
            var alpha = i % 2 == 0 ? 0.3f : 1;
            foreach (var part in blinking) part.FadeTo(alpha, 0.2f);
            yield return 0.2f;
        }
        panel.Color = HackerDialog.Glass;
        panel.Border = HackerDialog.Wire;
        timeBar.Color = HackerDialog.Wire;
        timeBar.Bar.Color = HackerDialog.Dim;
        title.Color = Ink;
        note.Color = Ink;
        TimeLeft.StopAndDim(Ink);
    }
}
