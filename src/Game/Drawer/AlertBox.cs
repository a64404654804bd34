/*
 * Shows short messages at a given place, each on a card with an icon. Both kinds remove
 * themselves: AlertBox vanishes after a delay, ErrorDialog fades first.
 */
using static Game.Theme;

namespace Game;

/// <summary>A short message at a place on the screen. It disappears by itself, and each place shows one at a time.</summary>
sealed class AlertBox : Component
{
    const float ShownSeconds = 4;

    public static void Say(SceneObject place, string words)
    {
        // While a living message is there, a new one is dropped, not queued. The name "dialog"
        // given below is what this check looks for.
        if (place.Children.Any(o => o.Alive && o.Name == "dialog")) return;
        var alert = new AlertBox();
        place.Add(alert.Name("dialog").At(0, 0, 480, 84).WithChildren(
            Card(Raised, shadow: 24).Fill(),
            Icon("info", 24, Accent).FromLeft(24),
            Label(words, Body).Fill(left: 68, right: 24)));
        alert.Delay(ShownSeconds, alert.Object.Destroy);
    }
}

/// <summary>A red error message that fades out.</summary>
sealed class ErrorDialog : Component
{
    const float ShownSeconds = 2, FadeSeconds = 1.5f;

    public static void Say(SceneObject place, string words) =>
        place.Add(new ErrorDialog().At(0, 0, 480, 84).WithChildren(
            Card(Danger.Mix(Ground, 0.55f), shadow: 24).Fill(),
            Icon("warning", 24).FromLeft(24),
            Label(words, Body).Fill(left: 68, right: 24)));

    /// <summary>
    /// Stays for 2 seconds and fades for 1.5, so it is gone after 3.5.
    /// </summary>
    protected override void Started() => Object.FadeTo(0, FadeSeconds).After(ShownSeconds).Then(Object.Destroy);

    [Template("kit-alerts"), Sample(After = 1)]
    static SceneObject Look()
    {
        // The places are 120 apart and the messages 84 high, which leaves 36 between them.
        SceneObject info = Group("info").At(0, 60), error = Group("error").At(0, -60);
        AlertBox.Say(info, "^analy_success");
        ErrorDialog.Say(error, "^analy_faile");
        return Group("alerts", info, error);
    }
}
