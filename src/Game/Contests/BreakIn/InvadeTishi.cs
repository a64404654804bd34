using Engine;
using static Game.Intrusion;
using static Game.Theme;

namespace Game;

/// <summary>A short progress message: a ring fills, a tick confirms, and the message disappears. It blocks nothing.</summary>
static class InvadeTishi
{
    const float FillSeconds = 1, ResultSeconds = 1, FadeSeconds = 0.2f;

    /// <summary>Makes the message. It starts by itself, and removes itself at the end.</summary>
    /// <param name="done">Shown together with the tick.</param>
    public static SceneObject Make(string words, string done)
    {
        var label = Label(words, Small, Brand.Ink, TextAlign.Center);
        var ring = new Ring { Color = Brand.Accent, Thickness = 6, TakesPointer = false };
        var percent = Label("0%", Body, Brand.Accent, TextAlign.Center, bold: true);
        var tick = Icon("check", 44, Brand.Accent);
        tick.Object.Active = false;
        SceneObject tip = new Panel { Color = Brand.Sheet, Border = Brand.Accent, Radius = 14, Shadow = 24, TakesPointer = false }.Name("tip").WithChildren(
            new Ring { Color = Brand.Line, Thickness = 6, Share = 1, TakesPointer = false }.FromTop(24, 96, 96),
            ring.FromTop(24, 96, 96).WithChildren(percent.Fill(), tick),
            label.AlongBottom(bottom: 8, height: 60, sides: 16)).At(0, 0, 260, 190);
        (tip.Scale, tip.Alpha) = (new(0), 0);
        tip.ScaleTo(1, 0.3f);
        tip.FadeTo(1, 0.3f);
        Tween.Value(tip, 0, 1, FillSeconds, share =>
        {
            ring.Share = share;
            percent.Content = $"{(int)(100 * share)}%";
        }).Then(() =>
        {
            (percent.Object.Active, tick.Object.Active) = (false, true);
            label.SetText(done);
            tip.FadeTo(0, FadeSeconds).After(ResultSeconds - FadeSeconds).Then(tip.Destroy);
        });
        return tip;
    }
}
