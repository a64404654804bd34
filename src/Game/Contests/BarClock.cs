using static Game.Theme;

namespace Game;

/// <summary>Shows a clock's time in the top bar while windows cover the clock. A click brings the clock to the front.</summary>
sealed class BarClock : Component
{
    const float RefreshSeconds = 0.25f;

    static readonly SKColor lowColor = Danger.Mix(SKColors.White, 0.3f);

    readonly Palette brand;
    readonly Func<string?> timeLeft;
    readonly Func<bool> isLow;
    readonly Panel face = new() { Radius = 18 };
    readonly Text timeText;
    bool wasNeeded;

    public static void Add(CountDown clock, string icon, string name) => Add(
        clock.Object, clock.Brand, icon, name,
        timeLeft: () => clock.IsRunning ? clock.TimeText : null,
        isLow: () => clock.IsLow);

    /// <summary>Adds the display in the bar; it is removed together with the clock.</summary>
    /// <param name="icon">Icon of the contest, shown before its <paramref name="name"/>.</param>
    /// <param name="timeLeft">The time to show; null while the clock doesn't run.</param>
    public static void Add(SceneObject clock, Palette brand, string icon, string name, Func<string?> timeLeft, Func<bool> isLow)
    {
        var display = new BarClock(brand, timeLeft, isLow);
        display.BuildFace(icon, name);
        Home.TopBar.WithChildren(display.face.Pin(0.5f, 0.5f).Hide());
        clock.With(display);
    }

    BarClock(Palette brand, Func<string?> timeLeft, Func<bool> isLow)
    {
        this.brand = brand;
        this.timeLeft = timeLeft;
        this.isLow = isLow;
        timeText = MakeText("", Body, brand.Accent, font: "mono");
    }

    /// <summary>Makes the display a button that is as wide as its content.</summary>
    void BuildFace(string icon, string name)
    {
        SKColor idle = brand.Sheet, hovered = brand.Raised, pressed = brand.Ground;
        var button = new Button { Face = face, Colors = [idle, hovered, pressed] };
        button.Clicked += BringClockToFront;
        var layout = new LayoutGroup
        {
            Flow = Flow.Right, FitsAcross = true, CrossAlign = 0.5f, Spacing = 12,
            Left = 16, Right = 16, Top = 5, Bottom = 5,
        };
        face.Object.With(button).With(new MenuSounds()).With(layout);
        face.Object.Layer = ZOrder.Clock;        // stays visible above enlarged pictures, which cover the rest of the bar
        face.Name("barclock").WithChildren(
            Icon(icon, 20, brand.Accent),
            MakeText(name, Small, brand.Ink),
            timeText);
    }

    static Text MakeText(string words, float size, SKColor color, string font = "sans")
    {
        var text = OneLine(words, size, color, bold: true, font: font);
        text.Fit = Fit.Both;
        return text;
    }

    protected override void Started() => Repeat(RefreshSeconds, RefreshSeconds, Refresh);
    protected override void Disabled() => face.Object.Active = false;
    protected override void Destroyed() => face.Object.Destroy();

    /// <summary>Updates the display, and shows it while the contest's clock runs behind a window.</summary>
    void Refresh()
    {
        var time = timeLeft();
        var isRunning = time is not null;
        var isPaused = isRunning && Home.ClocksArePaused;
        if (isPaused) return;       // by a call, which may cover the clock without a need for the display
        if (isRunning) timeText.Content = time!;
        var isTimeShort = isLow();
        timeText.Color = isTimeShort ? lowColor : brand.Accent;
        face.Border = isTimeShort ? Danger : brand.Accent.WithAlpha(110);
        ShowOrHideSoon(isNeeded: isRunning && IsClockCovered);
    }

    /// <summary>Shows or hides the display after two calls with the same value: dragged notes cover the clock briefly.</summary>
    void ShowOrHideSoon(bool isNeeded)
    {
        var isLasting = isNeeded == wasNeeded;
        wasNeeded = isNeeded;
        if (!isLasting || face.Object.Active == isNeeded) return;
        face.Object.Active = isNeeded;
        face.Object.Pulse();
    }

    CustomDialog? Window => Object.GetAbove<CustomDialog>();

    /// <summary>The window that contains the clock, or its panel on the desktop.</summary>
    SceneObject Container => Window?.Object ?? Object.Parent!;

    /// <summary>True if something lies over a corner of the clock.</summary>
    bool IsClockCovered
    {
        get
        {
            var rect = SKRect.Inflate(Object.ScreenRect, -4, -4);
            SKPoint[] corners =
                [new(rect.Left, rect.Top), new(rect.Right, rect.Top), new(rect.Left, rect.Bottom), new(rect.Right, rect.Bottom)];
            return !corners.All(IsSeen);

            bool IsSeen(SKPoint corner) => Stage.Current.Input.Hit(corner)?.IsIn(Container) == true;
        }
    }

    /// <summary>Closes enlarged pictures, then brings the clock's window or its panel on the desktop to the front.</summary>
    void BringClockToFront()
    {
        Home.CloseEnlarged();
        if (Window is { } window) Home.Dock.BringToFront(window.Object);
        else Run(RaisePanel());
    }

    /// <summary>Keeps the clock's panel above the windows until the player presses somewhere else.</summary>
    Routine RaisePanel()
    {
        Container.Layer = ZOrder.Goals;
        yield return Until(() => Stage.Current.Input.WentDown && !Container.HasPointer());
        Container.Layer = null;
    }
}
