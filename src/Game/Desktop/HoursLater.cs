using static Game.Theme;

namespace Game;

/// <summary>A black screen with the story's new time, after some hours have passed. The windows close behind it.</summary>
sealed class HoursLater : Component
{
    const float FadeTime = 0.8f, ShowTime = 1.6f;

    readonly Text hour = OneLine("", Head, Lamp, TextAlign.Center, font: "serif");

    [Sample(After = 2)]
    static void Sample() => Pass();

    /// <summary>Shows the screen for a moment. Calls wait until it is gone.</summary>
    internal static void Pass() => Templates.Create<HoursLater>(Home.WindowLayer);

    [Template("Desktop/hoursLater")]
    HoursLater()
    {
        Object.Layer = ZOrder.Call;
        Object.Alpha = 0;
        Object.With(new Takeover { DelaysCalls = true, PausesClocks = true, LocksDock = true });
        Object.With(new Panel { Color = Ground });
        this.Fill().WithChildren(hour.At(0, 0, 600, 80));
    }

    protected override void Started() => Run(Passing());

    /// <summary>Covers the desktop for a moment, and closes all windows meanwhile.</summary>
    Routine Passing()
    {
        hour.SetText(Home.TopBar.Time);
        yield return Object.FadeTo(1, FadeTime);
        foreach (var window in Windows.All.ToArray()) window.Get<CustomDialog>()?.Hide();
        yield return ShowTime;
        yield return Object.FadeTo(0, FadeTime);
        Object.Destroy();
    }
}
