/*
 * Plays the end of a lost game in two stages. LoseDialog01 runs a fast clock and a delayed warning
 * side by side; when the clock reaches zero, ShowBlue sets isShuttingDown, which the warning
 * checks, and ShutDown covers the screen in black, then blue, counts down and opens TaskOver
 * before it destroys itself. TaskOver builds a news report with two buttons and sends either
 * choice through Leave, which locks the buttons and runs the choice behind a curtain.
 */
using static Game.Theme;

namespace Game;

/// <summary>Shuts down the player's machine: a clock races, then a blue screen counts down to <see cref="TaskOver"/>.</summary>
sealed class LoseDialog01 : Component
{
    /// <summary>Seconds on the clock for each second of real time.</summary>
    const float ClockSpeed = 60;
    const int RestartSeconds = 5;

    static readonly SKColor blue = new(0xFF17418F);

    readonly Text clockLabel = OneLine("", 150, Danger, TextAlign.Center, bold: true, font: "mono");
    readonly Text countdownLabel = Label("", Title, SKColors.White);
    readonly SceneObject timePanel, warningPanel;
    readonly Panel blackPanel = new() { Color = SKColors.Black };
    readonly Panel bluePanel = new() { Color = blue };
    bool isShuttingDown;

    /// <summary>Seconds on the clock at the start.</summary>
    readonly float clockSeconds;

    [Template("Dialog/loseDialog01"), Sample(Chapter = "110003", After = 5)]
    static SceneObject Look() => new LoseDialog01(clockSeconds: 600);

    LoseDialog01(float clockSeconds)
    {
        this.clockSeconds = clockSeconds;
        timePanel = Group("timePanel", clockLabel.Fill());
        warningPanel = MakeWarning();
        // Both grow when they appear.
        timePanel.Scale = default;
        warningPanel.Scale = default;
        var sadFace = OneLine(":(", 150, SKColors.White);
        bluePanel.WithChildren(
            sadFace.Pin(0, 0.5f).At(200, 170, 300, 212),
            countdownLabel.Pin(0, 0.5f).At(200, -40, 1000, 120));
        Object.Layer = ZOrder.Attack;
        this.Fill().WithChildren(
            new Panel { Color = new(0xFF2A070B) }.Fill(),
            timePanel.At(0, 90, 1000, 212),
            warningPanel.At(0, -110, 780, 130),
            blackPanel.Fill().Hide(),
            bluePanel.Fill().Hide());
    }

    static SceneObject MakeWarning() => Group("warningPanel",
        Icon("warning", 56, Danger).FromLeft(32),
        Label("^lose_warning", Title, Ink).Fill(left: 116, right: 32))
        .With(new Panel { Color = Danger.WithAlpha(50), Border = Danger, Radius = Corner });

    protected override void Started()
    {
        Object.With(new Takeover { Music = Tracks.Tense, HidesDesk = true, DelaysCalls = true, PausesClocks = true });
        Run(ShowWarning());
        // The duration is the clock time divided by ClockSpeed, so 600 seconds on the clock run
        // out in 10 real seconds. Linear easing keeps the clock's pace even, and its end starts
        // the shutdown.
        Tween.Value(clockLabel, clockSeconds, 0, clockSeconds / ClockSpeed, ShowTime).With(Eases.Linear).Then(ShowBlue);
    }

    /// <summary>
    /// Fractions are cut off before the split into minutes and seconds: 599.4 becomes 599 and shows
    /// as 00:09:59. The hours are fixed text, so the start value has to stay below 3600.
    /// </summary>
    void ShowTime(float left) => clockLabel.Content = $"00:{(int)left / 60:00}:{(int)left % 60:00}";

    Routine ShowWarning()
    {
        yield return 2;
        // A short clock can run out during the two seconds above; the panels must not grow once
        // the shutdown has begun.
        if (isShuttingDown) yield break;
        timePanel.ScaleTo(1, 0.3f);
        yield return 0.5f;
        warningPanel.ScaleTo(1, 0.3f);
    }

    public void ShowBlue()
    {
        // Lets the shutdown run only once, even if this is called both from outside and by the end
        // of the clock.
        if (isShuttingDown) return;
        isShuttingDown = true;
        Run(ShutDown());
    }

    /// <summary>Hides the clock and the warning, then counts down to the restart on a blue screen.</summary>
    Routine ShutDown()
    {
        timePanel.ScaleTo(0, 0.3f);
        yield return 0.2f;
        warningPanel.ScaleTo(0, 0.3f);
        yield return 0.3f;
        blackPanel.Object.Active = true;
        yield return 1;
        bluePanel.Object.Active = true;
        // Zero is shown too, so the count from 5 takes six steps of one second each.
        for (var left = RestartSeconds; left >= 0; left--)
        {
            countdownLabel.SetText("^lose_second", left.ToString());
            yield return 1;
        }
        Windows.Open<TaskOver>();
        Object.Destroy();
    }

    /// <summary>
    /// A clock of one second ends after 1/60 of a real second, so the blue screen comes without the
    /// warning.
    /// </summary>
    [Sample(":blue", Chapter = "110003", After = 6)]
    static void Blue() => Windows.Open(new LoseDialog01(clockSeconds: 1));
}

/// <summary>The report after the player has lost, from which the player returns to the title or starts over.</summary>
sealed class TaskOver : Broadcast
{
    /// <summary>True if the report ends with what the case has revealed.</summary>
    readonly bool showSettle;

    [Template("Dialog/taskOver"), Sample(Chapter = "110003", After = 6)]
    static SceneObject Look() => new TaskOver(showSettle: true);

    internal TaskOver(bool showSettle)
    {
        this.showSettle = showSettle;
        Build();
        SetNews("^over_title", "^over_text", "News/c1_news_fraud");
        var startOverButton = Button("^chapter_again", () => Leave(StartOver));
        var titleButton = MainButton("^menu_main", () => Leave(() => Stage.Current.Load("mainScene"))).PressedByKeys();
        endButtons.WithChildren(
            startOverButton.Name("btn_replay").At(0, 0, 300, 56),
            titleButton.Name("btn_backtohome").At(0, 0, 300, 56));
    }

    protected override void NewsEnd()
    {
        if (showSettle) ShowFindings();
    }

    void Leave(Action next)
    {
        // Locked before the curtain starts, so that a second press can't queue another way out.
        endButtons.Interactable = false;
        gameManager.BehindCurtain(this, next);
    }

    void StartOver()
    {
        var hasStarted = Chapter.StartOver();
        // Leave has locked the buttons; if the chapter didn't start over, they are unlocked so
        // that the player can choose again.
        endButtons.Interactable = !hasStarted;
    }

    [Sample(":over", Chapter = "110003", After = 2)]
    static void Over()
    {
        Windows.Open<TaskOver>();
        Samples.Wait(40);
    }
}
