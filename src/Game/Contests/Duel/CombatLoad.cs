using Engine;

namespace Game;

/// <summary>The progress bar of Van's deletion, in segments.</summary>
sealed class CombatLoad : Component
{
    const int Segments = 20;

    readonly Panel[] loadList = [.. Enumerable.Range(0, Segments).Select(_ => Kit.Block(HackerDialog.Wire, 3))];
    readonly Text percent = Kit.OneLine("0%", Theme.Body, HackerDialog.Bright, TextAlign.Right, font: "mono");
    float shownPercent;
    Tween? running;

    public CombatLoad()
    {
        for (var i = 0; i < Segments; i++) this.WithChildren(loadList[i].Pin(0, 0.5f).At(i * 18, 0, 13, 26));
        this.WithChildren(percent.Pin(1, 0.5f).At(0, 0, 90, 30));
    }

    /// <summary>Moves the bar to this value, from wherever it is.</summary>
    public void SetPercent(int per, float time)
    {
        running?.Kill();
        running = Tween.Value(Object, shownPercent, per, time, now =>
        {
            shownPercent = now;
            percent.Content = $"{(int)now}%";
            var lastLit = now > 0 ? MathF.Round(now / 100 * (Segments - 1)) : -1;
            for (var i = 0; i <= lastLit; i++) loadList[i].Color = HackerDialog.Bright;
        }).With(Eases.Linear);
    }
}
