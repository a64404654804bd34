using Engine;
using static Game.Intrusion;
using static Game.Theme;

namespace Game;

/// <summary>Something takes a moment: a ring closes, a tick says that it is done, and it goes by itself. Nobody has to wait for it.</summary>
static class InvadeTishi
{
    const float Time = 1;

    /// <param name="done">Said with the tick.</param>
    public static SceneObject Make(string words, string done)
    {
        var label = Label(words, Small, Brand.Ink, TextAlign.Center);
        var zhuan = new Ring { Color = Brand.Accent, Breadth = 6, TakesPointer = false };
        var percent = Label("0%", Body, Brand.Accent, TextAlign.Center, bold: true);
        var sceImg = Icon("check", 44, Brand.Accent);
        sceImg.Object.Active = false;
        SceneObject bk = new Panel { Color = Brand.Sheet, Border = Brand.Accent, Radius = 14, Shadow = 24, TakesPointer = false }.Name("tip").Holds(
            new Ring { Color = Brand.Line, Breadth = 6, Share = 1, TakesPointer = false }.Pin(0.5f, 1).At(0, -24, 96, 96),
            zhuan.Pin(0.5f, 1).At(0, -24, 96, 96).Holds(percent.Fill(), sceImg), label.Bottom(60, 16, 8, 16)).At(0, 0, 260, 190);
        (bk.Scale, bk.Alpha) = (new(0), 0);
        bk.ScaleTo(1, 0.3f);
        bk.FadeTo(1, 0.3f);
        Tween.Value(bk, 0, 1, Time, share =>
        {
            zhuan.Share = share;
            percent.Content = $"{(int)(100 * share)}%";
        }).Then(() =>
        {
            (percent.Object.Active, sceImg.Object.Active) = (false, true);
            label.Say(done);
            bk.FadeTo(0, 0.2f).After(Time - 0.2f).Then(bk.Destroy);
        });
        return bk;
    }
}
