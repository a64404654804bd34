using Engine;

namespace Game;

/// <summary>The progress bar of Van's deletion, in segments.</summary>
sealed class CombatLoad : Component
{
    const int SegmentCount = 20;

    readonly Panel[] segments = [.. Enumerable.Range(0, SegmentCount).Select(_ => Kit.Block(HackerDialog.Wire, 3))];
    readonly Text percent = Kit.OneLine("0%", Theme.Body, HackerDialog.Bright, TextAlign.Right, font: "mono");
    float shownPercent;
    Tween? running;

    public CombatLoad()
    {
        for (var i = 0; i < SegmentCount; i++) this.WithChildren(segments[i].FromLeft(i * 18, 13, 26));
        this.WithChildren(percent.FromRight(0, 90, 30));
    }

    /// <summary>Raises the bar to this value, from wherever it is. It never falls, so segments that are lit stay lit.</summary>
    public void SetPercent(int per, float time)
    {
        running?.Kill();
        running = Tween.Value(Object, shownPercent, per, time, now =>
        {
            shownPercent = now;
            percent.Content = $"{(int)now}%";
            var lastLit = now > 0 ? MathF.Round(now / 100 * (SegmentCount - 1)) : -1;
            for (var i = 0; i <= lastLit; i++) segments[i].Color = HackerDialog.Bright;
        }).With(Eases.Linear);
    }
}
