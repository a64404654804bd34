/*
 * Runs by itself from creation to removal. The constructor lays the message out at zero scale and
 * alpha, Created makes it grow while the ring fills, and the end of the filling calls ShowResult,
 * which swaps the percentage for the tick and finally destroys the object.
 */
using static Game.Intrusion;
using static Game.Theme;

namespace Game;

/// <summary>A short progress message: a ring fills, a tick confirms, and the message disappears. It blocks nothing.</summary>
sealed class InvadeTishi : Component
{
    const float FillSeconds = 1, ResultSeconds = 1, FadeSeconds = 0.2f;

    readonly string result;
    readonly Text words;
    readonly Text percent = Label("0%", Body, Brand.Accent, TextAlign.Center, bold: true);
    readonly Ring ring = new() { Color = Brand.Accent, Thickness = 6, TakesPointer = false };
    readonly Image tick = Icon("check", 44, Brand.Accent);

    /// <param name="result">Shown together with the tick.</param>
    internal InvadeTishi(string task, string result)
    {
        this.result = result;
        words = Label(task, Small, Brand.Ink, TextAlign.Center);
        var emptyRing = new Ring { Color = Brand.Line, Thickness = 6, Share = 1, TakesPointer = false };
        ring.WithChildren(
            percent.Fill(),
            tick.Hide());
        Object.With(new Panel { Color = Brand.Sheet, Border = Brand.Accent, Radius = 14, Shadow = 24, TakesPointer = false });
        this.Name("tip").At(0, 0, 260, 190).WithChildren(
            emptyRing.FromTop(24, 96, 96),
            ring.FromTop(24, 96, 96),
            words.AlongBottom(bottom: 8, height: 60, sides: 16));
        Object.Scale = new(0);
        Object.Alpha = 0;
    }

    protected override void Created()
    {
        Object.ScaleTo(1, 0.3f);
        Object.FadeTo(1, 0.3f);
        // Runs alongside the 0.3 seconds of growing, so the ring is already partly filled when the
        // message reaches full size.
        Tween.Value(Object, 0, 1, FillSeconds, ShowProgress).Then(ShowResult);
    }

    void ShowProgress(float share)
    {
        ring.Share = share;
        // The cast cuts off decimals: a share of 0.999 still reads 99%, and 100% needs the full
        // share.
        percent.Content = $"{(int)(100 * share)}%";
    }

    void ShowResult()
    {
        percent.Object.Active = false;
        tick.Object.Active = true;
        words.SetText(result);
        // The fade counts as part of the result time: it starts after 0.8 seconds and ends at 1.
        Object.FadeTo(0, FadeSeconds).After(ResultSeconds - FadeSeconds).Then(Object.Destroy);
    }
}
