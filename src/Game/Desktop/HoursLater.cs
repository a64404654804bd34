using Engine;
using static Game.Theme;

namespace Game;

/// <summary>A black screen with the story's new time, after some hours have passed. The windows close behind it.</summary>
sealed class HoursLater : Component
{
    const float FadeTime = 0.8f, ShowTime = 1.6f;

    readonly Text hour = Label("", Head, Lamp, TextAlign.Center, wrap: false);

    [Sample(After = 2)]
    static void Sample() => Pass();

    /// <summary>Shows the screen for a moment. Calls wait until it is gone.</summary>
    internal static void Pass() => Templates.Create<HoursLater>(Home.middle);

    [Template("Desktop/hoursLater")]
    static SceneObject Look()
    {
        var later = new HoursLater();
        later.Object.Layer = ZOrder.Call;
        later.Object.Alpha = 0;
        return later.Object.Fill().With(new Takeover { DelaysCalls = true, PausesClocks = true, LocksDock = true })
            .With(new Panel { Color = Ground }).WithChildren(later.hour.Serif().At(0, 0, 600, 80));
    }

    protected override void Started() => Run(Passing());

    Routine Passing()
    {
        hour.SetText(Home.hB3Top.crtTime.Content);
        yield return Object.FadeTo(1, FadeTime);
        foreach (var window in Windows.All.Select(o => o.Get<CustomDialog>()).OfType<CustomDialog>().ToArray()) window.Hide();
        yield return ShowTime;
        yield return Object.FadeTo(0, FadeTime);
        Object.Destroy();
    }
}
