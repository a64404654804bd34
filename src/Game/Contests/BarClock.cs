using Engine;
using SkiaSharp;
using static Game.Theme;

namespace Game;

/// <summary>
/// Shows the time of a running clock in the top bar while windows cover
/// the clock. A click on the display brings the clock to the front.
/// </summary>
sealed class BarClock : Component
{
    const float RefreshSeconds = 0.25f;

    readonly Panel face = new() { Radius = 18 };
    Palette brand = null!;
    Text txt_time = null!;
    Func<string?> timeLeft = null!;
    Func<bool> isLow = null!;
    bool wasNeeded;

    public static void Add(CountDown clock, string icon, string name) =>
        Add(clock.Object, clock.Brand, icon, name, () => clock.IsRunning ? clock.TimeText : null, () => clock.IsLow);

    /// <summary>Adds the display in the bar; it is removed together with the clock.</summary>
    /// <param name="icon">Icon of the contest, shown before its <paramref name="name"/>.</param>
    /// <param name="timeLeft">The time to show; null while the clock doesn't run.</param>
    public static void Add(SceneObject clock, Palette brand, string icon, string name, Func<string?> timeLeft, Func<bool> isLow)
    {
        var bar = new BarClock { brand = brand, txt_time = OneLineLabel("", Body, brand.Accent, "mono"), timeLeft = timeLeft, isLow = isLow };
        var button = new Button { Face = bar.face, Colors = [brand.Sheet, brand.Raised, brand.Ground] };
        button.Clicked += bar.BringClockToFront;
        bar.face.Object.With(button).With(new MenuSounds()).With(new LayoutGroup { Flow = Flow.Right, FitsAcross = true, Spacing = 12, Left = 16, Right = 16, Top = 5, Bottom = 5, CrossAlign = 0.5f });
        bar.face.Object.Layer = ZOrder.Clock;        // stays visible above enlarged pictures, which cover the rest of the bar
        Home.hB3Top.WithChildren(bar.face.Name("barclock").WithChildren(
            Icon(icon, 20, brand.Accent),
            OneLineLabel(name, Small, brand.Ink),
            bar.txt_time).Pin(0.5f, 0.5f).Hide());
        clock.With(bar);
    }

    static Text OneLineLabel(string words, float size, SKColor color, string font = "sans")
    {
        var part = Label(words, size, color, bold: true, wrap: false);
        (part.Fit, part.Style) = (Fit.Both, part.Style with { Font = font });
        return part;
    }

    protected override void Started() => Repeat(RefreshSeconds, RefreshSeconds, Refresh);
    protected override void Disabled() => face.Object.Active = false;
    protected override void Destroyed() => face.Object.Destroy();

    /// <summary>Updates the display, and shows it while the contest's clock runs behind a window.</summary>
    void Refresh()
    {
        var time = timeLeft();
        var isRunning = time is not null;
        // The display stays as it is, even if a call covers the clock.
        if (isRunning && Home.ClocksArePaused) return;
        if (isRunning) txt_time.Content = time!;
        (txt_time.Color, face.Border) = isLow() ? (Danger.Mix(SKColors.White, 0.3f), Danger) : (brand.Accent, brand.Accent.WithAlpha(110));
        ShowOrHideSoon(isNeeded: isRunning && IsClockCovered);
    }

    /// <summary>
    /// Shows or hides the display, but only at the second call with the same
    /// value: a note that is dragged across the clock covers it just for a moment.
    /// </summary>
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

    bool IsClockCovered
    {
        get
        {
            var rect = SKRect.Inflate(Object.ScreenRect, -4, -4);
            bool IsSeen(float x, float y) => Stage.Current.Input.Hit(new(x, y))?.IsIn(Container) == true;
            return !(IsSeen(rect.Left, rect.Top) && IsSeen(rect.Right, rect.Top) && IsSeen(rect.Left, rect.Bottom) && IsSeen(rect.Right, rect.Bottom));
        }
    }

    /// <summary>
    /// Closes enlarged pictures, then brings the clock's window to the front. A panel
    /// on the desktop stays above the windows until the player presses outside it.
    /// </summary>
    void BringClockToFront()
    {
        Home.CloseEnlarged();
        var dock = Home.computerButtonBox;
        if (Window is { } window) dock.BringToFront(window.Object); else Run(Rise());

        Routine Rise()
        {
            Container.Layer = ZOrder.Goals;     // above the windows
            yield return Until(() => Stage.Current.Input.WentDown && !Container.HasPointer());
            Container.Layer = null;
        }
    }
}
