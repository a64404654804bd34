namespace Game;

/// <summary>A countdown behind a line of the terminal. It looks like a clock, not an alarm: there is no hurry.</summary>
sealed class CombatInvoke : Component
{
    readonly Text label = OneLine("", 28, Theme.Lamp, font: "mono");
    readonly int totalSeconds;

    public CombatInvoke(int seconds)
    {
        totalSeconds = seconds;
        label.Fit = Fit.Both;
        Object.With(new LayoutGroup { FitsAcross = true });
        this.WithChildren(label);
        Show(seconds);
    }

    /// <summary>Counts down to zero, then flickers.</summary>
    public Routine Run()
    {
        yield return Tween.Value(Object, totalSeconds, 0, totalSeconds, Show).With(Eases.Linear);
        for (var i = 0; i < 2; i++)
        {
            yield return label.Object.FadeTo(0.2f, 0.1f);
            yield return label.Object.FadeTo(1, 0.1f);
        }
    }

    void Show(float secondsLeft) => label.Content = $"0:{MathF.Ceiling(secondsLeft):00}";
}
