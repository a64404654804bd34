using Engine;
using SkiaSharp;
using static Game.Theme;

namespace Game;

/// <summary>
/// Shows how the player's machine is shut down: a clock races through ten minutes,
/// then a blue screen counts down to a restart. <see cref="TaskOver"/> follows.
/// </summary>
sealed class LoseDialog01 : Component
{
    /// <summary>Seconds on the clock for each second of real time.</summary>
    const float ClockSpeed = 60;
    const int RestartSeconds = 5;

    static readonly SKColor blue = new(0xFF17418F);

    readonly Panel img_red = new() { Color = new(0xFF2A070B) }, blackPanel = new() { Color = SKColors.Black }, bluePanel = new() { Color = blue };
    readonly Text txt_time = Label("", 150, Danger, TextAlign.Center, bold: true, wrap: false), txt_second = Label("", Title, SKColors.White);
    readonly SceneObject timePanel = Group("timePanel"), warningPanel = Group("warningPanel");
    bool isShuttingDown;

    /// <summary>Seconds on the clock at the start.</summary>
    public float CountDownTime = 600;

    [Sample(Chapter = "110003", After = 5)]
    static void Sample() => Windows.Open<LoseDialog01>();

    [Sample(":blue", Chapter = "110003", After = 6)]
    static void Blue() => Windows.Open<LoseDialog01>(screen => screen.CountDownTime = 1);

    [Template("Dialog/loseDialog01")]
    static SceneObject Look()
    {
        var screen = new LoseDialog01();
        screen.txt_time.Style = screen.txt_time.Style with { Font = "mono" };
        screen.timePanel.WithChildren(screen.txt_time.Fill());
        screen.warningPanel.With(new Panel { Color = Danger.WithAlpha(50), Border = Danger, Radius = Corner })
            .WithChildren(
                Icon("warning", 56, Danger).FromLeft(32),
                Label("^lose_warning", Title, Ink).Fill(left: 116, right: 32));
        screen.timePanel.Scale = screen.warningPanel.Scale = default;       // they grow when they appear
        screen.Object.Layer = ZOrder.Attack;
        return screen.Fill().WithChildren(
            screen.img_red.Fill(),
            screen.timePanel.At(0, 90, 1000, 212),
            screen.warningPanel.At(0, -110, 780, 130),
            screen.blackPanel.Fill().Hide(),
            screen.bluePanel.Fill().Hide().WithChildren(
                Label(":(", 150, SKColors.White, wrap: false).Pin(0, 0.5f).At(200, 170, 300, 212),
                screen.txt_second.Pin(0, 0.5f).At(200, -40, 1000, 120)));
    }

    protected override void Started()
    {
        Object.With(new Takeover { Music = Tracks.Tense, HidesDesk = true, DelaysCalls = true, PausesClocks = true });
        Run(ShowWarning());
        Tween.Value(txt_time, CountDownTime, 0, CountDownTime / ClockSpeed, ShowTime).With(Eases.Linear).Then(ShowBlue);
    }

    void ShowTime(float left) => txt_time.Content = $"00:{(int)left / 60:00}:{(int)left % 60:00}";

    Routine ShowWarning()
    {
        yield return 2;
        if (isShuttingDown) yield break;
        timePanel.ScaleTo(1, 0.3f);
        yield return 0.5f;
        warningPanel.ScaleTo(1, 0.3f);
    }

    public void ShowBlue()
    {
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
        for (var left = RestartSeconds; left >= 0; left--)
        {
            txt_second.SetText("^lose_second", left.ToString());
            yield return 1;
        }
        Windows.Open<TaskOver>();
        Object.Destroy();
    }
}

/// <summary>
/// The news report after the player has lost. From here the player goes
/// back to the title and keeps the case, or starts the chapter over.
/// </summary>
sealed class TaskOver : Broadcast
{
    /// <summary>True if the report ends with what the case has revealed.</summary>
    public bool showSettle = true;

    [Sample(Chapter = "110003", After = 6)]
    static void Sample() => Windows.Open<TaskOver>();

    [Sample(":over", Chapter = "110003", After = 2)]
    static void Over()
    {
        Sample();
        Samples.Wait(40);
    }

    [Template("Dialog/taskOver")]
    static SceneObject Look()
    {
        var report = new TaskOver();
        var look = report.Build();
        report.SetNews("^over_title", "^over_text", "News/c1_news_fraud");
        report.endButtons.WithChildren(Button("^chapter_again", () => report.Leave(StartOver)).Name("btn_replay").At(0, 0, 300, 56),
            MainButton("^menu_main", () => report.Leave(() => Stage.Current.Load("mainScene"))).PressedByKeys().Name("btn_backtohome").At(0, 0, 300, 56));
        return look;

        void StartOver()
        {
            var hasStarted = Chapter.StartOver();
            report.endButtons.Interactable = !hasStarted;
        }
    }

    protected override void NewsEnd()
    {
        if (showSettle) ShowFindings();
    }

    void Leave(Action where)
    {
        endButtons.Interactable = false;
        gameManager.BehindCurtain(this, where);
    }
}
