using Engine;

namespace Game;

/// <summary>Seconds that run down behind a line, with their hundredths.</summary>
sealed class CombatInvoke : Component
{
    readonly Text label = Kit.Words("", 28, Theme.Lamp, font: "mono");
    readonly int time;

    public CombatInvoke(int seconds)
    {
        time = seconds;
        label.Fit = Fit.Both;
        Object.With(new LayoutGroup { Hugs = true });
        this.Holds(label);
        label.Content = $"{seconds}:00";
    }

    public Routine Run()
    {
        yield return Tween.Value(Object, time, 0, time, left => label.Content = $"{(int)left:00}:{(int)(left * 100) % 100:00}").With(Eases.Linear);
        for (var i = 0; i < 4; i++) yield return label.Object.FadeTo(i % 2 == 0 ? 0.2f : 1, 0.1f);
    }
}
