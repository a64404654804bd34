using Engine;

namespace Game;

/// <summary>A countdown behind a line of the terminal. It looks like a clock, not like an alarm, because it isn't meant to hurry the player.</summary>
sealed class CombatInvoke : Component
{
    readonly Text label = Kit.OneLine("", 28, Theme.Lamp, font: "mono");
    readonly int time;

    public CombatInvoke(int seconds)
    {
        time = seconds;
        label.Fit = Fit.Both;
        Object.With(new LayoutGroup { FitsAcross = true });
        this.WithChildren(label);
        Show(seconds);
    }

    public Routine Run()
    {
        yield return Tween.Value(Object, time, 0, time, left => Show((int)MathF.Ceiling(left))).With(Eases.Linear);
        for (var i = 0; i < 4; i++) yield return label.Object.FadeTo(i % 2 == 0 ? 0.2f : 1, 0.1f);
    }

    void Show(int left) => label.Content = $"0:{left:00}";
}
