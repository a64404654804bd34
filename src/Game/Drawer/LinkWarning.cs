using Engine;
using static Game.Intrusion;
using static Game.Theme;

namespace Game;

/// <summary>The owner of a machine notices, word by word. At last the player is asked to leave.</summary>
sealed class LinkWarning : Component
{
    const float SlowBlink = 1, FastBlink = 0.3f, Going = 0.3f;

    readonly Text words = Words("", Body, Brand.Ink, TextAlign.Center);
    DeleteWindow? alert;
    float blink;
    double since;

    public LinkWarning() => Object.With(new Panel { Color = Brand.Sheet, TakesPointer = false }).Hide().Name("warning").Holds(words.Fill(16, 0, 16));

    /// <summary>Seconds from now on.</summary>
    /// <param name="closes">When the line is cut, whatever the player says; never without it.</param>
    internal Routine Count(CustomDialog window, (float At, string Words)[] steps, float asks, float closes = float.PositiveInfinity)
    {
        var start = Clock.Now;
        Func<bool> At(float time) => Until(() => Clock.Now >= start + time);
        for (var i = 0; i < steps.Length; i++)
        {
            yield return At(steps[i].At);
            Object.Active = true;
            words.Say(steps[i].Words);
            (blink, since) = (i switch { 0 => 0, 1 => SlowBlink, _ => FastBlink }, Clock.Now);
            words.Color = i > 0 ? Alarm : Brand.Ink;
        }
        yield return At(asks);
        alert = Confirm("^close_link", "^btn_ok", no: null);
        alert.confirmCallback = () => Close(window);
        gameManager.homeScene!.otherdialogpanel.Add(alert);
        alert.Show();
        yield return At(closes);
        Close(window);
    }

    void Close(CustomDialog window)
    {
        Object.Active = false;
        alert?.Hide();
        window.Delay(Going, window.Hide);
    }

    protected override void Frame()
    {
        if (blink > 0) words.Object.Alpha = 0.75f + 0.25f * MathF.Cos((float)(Clock.Now - since) * MathF.PI / blink);
    }

    /// <summary>The question goes with the window: the player has left.</summary>
    protected override void Destroyed()
    {
        if (alert is { Alive: true }) alert.Object.Destroy();
    }
}
