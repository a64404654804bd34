using Engine;
using static Game.Intrusion;
using static Game.Theme;

namespace Game;

/// <summary>
/// Warns in several steps that the owner of the machine has noticed something. At last the player is asked to leave.
/// </summary>
sealed class LinkWarning : Component
{
    const float SlowBlink = 1, FastBlink = 0.3f, CloseDelay = 0.3f;

    readonly Text words = OneLine("", Body, Brand.Ink, TextAlign.Center);
    DeleteWindow? alert;
    float blinkTime;
    double stepBegan;

    public LinkWarning() =>
        Object.With(new Panel { Color = Brand.Sheet, TakesPointer = false }).Hide().Name("warning").WithChildren(words.Fill(left: 16, right: 16));

    /// <summary>Shows the warnings and the question. All times are in seconds from now.</summary>
    /// <param name="askAt">When the player is asked to leave.</param>
    /// <param name="closeAt">When the window closes by itself, whether the player has answered or not; by default never.</param>
    internal Routine WarnInSteps(CustomDialog window, (float At, string Words)[] steps, float askAt, float closeAt = float.PositiveInfinity)
    {
        var start = Clock.Now;
        Func<bool> UntilSecond(float second) => Until(() => Clock.Now >= start + second);
        for (var i = 0; i < steps.Length; i++)
        {
            yield return UntilSecond(steps[i].At);
            Object.Active = true;
            words.SetText(steps[i].Words);
            blinkTime = i switch { 0 => 0, 1 => SlowBlink, _ => FastBlink };        // the first warning is calm
            stepBegan = Clock.Now;
            words.Color = i > 0 ? Alarm : Brand.Ink;
        }
        yield return UntilSecond(askAt);
        alert = Confirm("^close_link", "^btn_ok", no: null);
        alert.confirmCallback = () => CloseWindow(window);
        Home.otherdialogpanel.Add(alert);
        alert.Show();
        yield return UntilSecond(closeAt);
        CloseWindow(window);
    }

    void CloseWindow(CustomDialog window)
    {
        Object.Active = false;
        alert?.Hide();
        window.Delay(CloseDelay, window.Hide);
    }

    protected override void Frame()
    {
        if (blinkTime > 0) words.Object.Alpha = 0.75f + 0.25f * MathF.Cos((float)(Clock.Now - stepBegan) * MathF.PI / blinkTime);
    }

    /// <summary>Removes the question together with the window.</summary>
    protected override void Destroyed()
    {
        if (alert is { Alive: true }) alert.Object.Destroy();
    }
}
