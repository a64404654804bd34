using static Game.Intrusion;
using static Game.Theme;

namespace Game;

/// <summary>Warns in steps that the machine's owner has noticed something. At last the player is asked to leave.</summary>
sealed class LinkWarning : Component
{
    const float SlowBlink = 1, FastBlink = 0.3f, CloseDelay = 0.3f;

    readonly Text words = OneLine("", Body, Brand.Ink, TextAlign.Center);
    DeleteWindow? alert;
    float blinkTime;
    double stepBegan;

    public LinkWarning()
    {
        Object.With(new Panel { Color = Brand.Sheet, TakesPointer = false });
        this.Name("warning").Hide().WithChildren(words.Fill(left: 16, right: 16));
    }

    /// <summary>Shows the warnings and the question. All times are in seconds from now.</summary>
    /// <param name="askAt">When the player is asked to leave.</param>
    /// <param name="closeAt">When the window closes by itself, whether the player has answered or not; by default never.</param>
    internal Routine WarnInSteps(
        CustomDialog window, (float At, string Words)[] steps, float askAt, float closeAt = float.PositiveInfinity)
    {
        var start = Clock.Now;
        for (var i = 0; i < steps.Length; i++)
        {
            yield return UntilSecond(steps[i].At);
            ShowStep(i, steps[i].Words);
        }
        yield return UntilSecond(askAt);
        AskToLeave(window);
        yield return UntilSecond(closeAt);
        CloseWindow(window);

        Func<bool> UntilSecond(float second) => Until(() => Clock.Now >= start + second);
    }

    /// <summary>Shows a warning. The first is calm, the next blinks slowly, and all others blink fast.</summary>
    void ShowStep(int step, string warning)
    {
        Object.Active = true;
        words.SetText(warning);
        words.Color = step > 0 ? Alarm : Brand.Ink;
        blinkTime = step switch { 0 => 0, 1 => SlowBlink, _ => FastBlink };
        stepBegan = Clock.Now;
    }

    void AskToLeave(CustomDialog window)
    {
        alert = Confirm("^close_link", "^btn_ok", no: null);
        alert.confirmCallback = () => CloseWindow(window);
        Home.AlertLayer.Add(alert);
        alert.Show();
    }

    void CloseWindow(CustomDialog window)
    {
        Object.Active = false;
        alert?.Hide();
        window.Delay(CloseDelay, window.Hide);
    }

    protected override void Frame()
    {
        if (blinkTime == 0) return;
        var phase = (float)(Clock.Now - stepBegan) * MathF.PI / blinkTime;
        words.Object.Alpha = 0.75f + 0.25f * MathF.Cos(phase);
    }

    /// <summary>Removes the question together with the window.</summary>
    protected override void Destroyed()
    {
        if (alert is { Alive: true }) alert.Object.Destroy();
    }
}
