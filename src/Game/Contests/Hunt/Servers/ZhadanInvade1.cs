using static Game.Intrusion;

namespace Game;

/// <summary>The server of the last lamp, in the last minute of the hunt: the player has sixty seconds for its pipes.</summary>
sealed class ZhadanInvade1 : CustomDialog
{
    const float TotalSeconds = 60, WarningSeconds = 10;

    readonly InvadeCodeRun codeRunBox = new(lineCount: 18);
    readonly Meter timeBar = Meter(12, Brand, Theme.Lamp);
    readonly Text timeText = OneLine("", Theme.Title, Theme.Lamp, TextAlign.Right, bold: true, font: "mono");

    /// <summary>Darkens the window when time is up.</summary>
    readonly SceneObject cover = new Panel { Color = SKColors.Black.WithAlpha(200) };

    float secondsLeft = TotalSeconds;

    /// <summary>True once the minute is won or lost; then the clock is stopped.</summary>
    bool isOver;

    static string LastLamp => FindId(RowName.LastLamp);

    /// <summary>The time left, in the format of the other lamps' clock.</summary>
    string TimeLeftText => $"{MathF.Ceiling(secondsLeft)}s";

    bool IsTimeShort => secondsLeft <= WarningSeconds;

    [Sample(Chapter = "110005")]
    static void Sample() => Windows.Open<ZhadanInvade1>();

    [Template("zhadan/zhadaninvade1")]
    ZhadanInvade1()
    {
        ShowTime();
        var place = Picture("Tools/Servers/" + LastLamp, Framing.Cover);
        var panel = Group("zhadanBox",
            new WaterpipeManager("zhadaninvade1", Solved),
            timeBar.AlongBottom(bottom: 50, height: 12, left: 150, right: 250),
            timeText.FromBottomRight(150, 34, 90, 44));
        ServerLook.BuildFrame(this, codeRunBox, place, panel, cover.Name("zhedang").Fill().Hide());
    }

    protected override void AfterShowSize()
    {
        var server = Tables.Targets[LastLamp];
        var barColors = Brand with { Accent = Theme.Lamp };
        BarClock.Add(timeText.Object, barColors, icon: "lamp", name: server.sqlname, GetTimeLeft, isLow: () => IsTimeShort);
        // The server is open already: only its pipes are left.
        codeRunBox.ShowMachine(server);
        codeRunBox.Complete(success: true);
        codeRunBox.ShowOpen();

        string? GetTimeLeft() => isOver ? null : TimeLeftText;
    }

    protected override void Frame()
    {
        if (isOver || Home.ClocksArePaused) return;
        secondsLeft = MathF.Max(0, secondsLeft - (float)Clock.Step);
        ShowTime();
        if (secondsLeft == 0) Lose();
    }

    void ShowTime()
    {
        timeBar.Level = secondsLeft / TotalSeconds;
        timeText.Content = TimeLeftText;
        if (!IsTimeShort) return;
        timeBar.Bar.Color = Theme.Danger;
        timeText.Color = Theme.Danger;
    }

    void Lose()
    {
        isOver = true;
        cover.Active = true;
        codeRunBox.Stop();
        Contest.Find<Hunt>()?.FailLastMinute();
    }

    /// <summary>Wins the hunt, and stops the clock at once so that it can't be lost any more.</summary>
    void Solved()
    {
        isOver = true;      // stops the clock
        codeRunBox.Stop();
        Contest.Find<Hunt>()?.RecordWin();
        Delay(2, Hide);
    }
}
