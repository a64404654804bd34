using Data;
using Engine;
using SkiaSharp;
using static Game.Intrusion;

namespace Game;

/// <summary>
/// The server window of the last lamp, in the last minute of the hunt: the player has sixty seconds to solve its pipes.
/// </summary>
sealed class ZhadanInvade1 : CustomDialog
{
    const float TotalSeconds = 60, WarningSeconds = 10;

    readonly InvadeCodeRun codeRunBox = new(18);
    readonly Meter timeBar = Meter(12, Brand, Theme.Lamp);
    readonly Text timeText = OneLine(FormatSeconds(TotalSeconds), Theme.Title, Theme.Lamp, TextAlign.Right, bold: true, font: "mono");
    readonly Panel cover = new() { Color = SKColors.Black.WithAlpha(200) };
    float secondsLeft = TotalSeconds;

    /// <summary>Formats the time like the clock of the other lamps.</summary>
    static string FormatSeconds(float left) => $"{MathF.Ceiling(left)}s";

    /// <summary>True once the minute is won or lost; then the clock is stopped.</summary>
    bool isOver;

    [Sample(Chapter = "110005")]
    static void Sample() => Windows.Open<ZhadanInvade1>();

    [Template("zhadan/zhadaninvade1")]
    static SceneObject Look()
    {
        var window = new ZhadanInvade1();
        window.timeBar.Level = 1;
        var content = Group("zhadanBox",
            WaterpipeManager.Make("zhadaninvade1", window.Solved),
            window.timeBar.AlongBottom(bottom: 50, height: 12, left: 150, right: 250),
            window.timeText.FromBottomRight(150, 34, 90, 44));
        return ServerLook.Frame(window, window.codeRunBox, Picture("Tools/Servers/" + LastLamp, Framing.Cover), content, window.cover.Name("zhedang").Fill().Hide());
    }

    static string LastLamp => FindIds(RowName.LastLamp)[0];

    protected override void AfterShowSize()
    {
        var server = Tables.Targets[LastLamp];
        BarClock.Add(timeText.Object, Brand with { Accent = Theme.Lamp }, "lamp", server.sqlname, () => isOver ? null : FormatSeconds(secondsLeft), () => secondsLeft <= WarningSeconds);
        // The server is open already: only its pipes are left.
        codeRunBox.Init(server);
        codeRunBox.Complete(success: true);
        codeRunBox.HideServerBox();     // despite its name, shows a notice that the server is open
    }

    protected override void Frame()
    {
        if (isOver || Home.ClocksArePaused) return;
        secondsLeft = MathF.Max(0, secondsLeft - (float)Clock.Step);
        timeBar.Level = secondsLeft / TotalSeconds;
        timeText.Content = FormatSeconds(secondsLeft);
        if (secondsLeft <= WarningSeconds) timeText.Color = timeBar.Bar.Color = Theme.Danger;
        if (secondsLeft > 0) return;
        isOver = cover.Object.Active = true;
        codeRunBox.TaskOver();
        Contest.Find<Hunt>()?.FailLastMinute();
    }

    /// <summary>Wins the hunt, and stops the clock at once so that it can't be lost any more.</summary>
    void Solved()
    {
        isOver = true;      // stops the clock
        codeRunBox.TaskOver();
        Contest.Find<Hunt>()?.RecordWin();
        Delay(2, Hide);
    }
}
