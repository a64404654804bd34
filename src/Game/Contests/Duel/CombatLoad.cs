using static Game.HackerDialog;

namespace Game;

/// <summary>The progress bar of Van's deletion, in segments.</summary>
sealed class CombatLoad : Component
{
    const int SegmentCount = 20;

    readonly Panel[] segments = new Panel[SegmentCount];
    readonly Text label = OneLine("0%", Theme.Body, Bright, TextAlign.Right, font: "mono");
    float shownPercent;
    Tween? rise;

    public CombatLoad()
    {
        for (var i = 0; i < SegmentCount; i++)
        {
            segments[i] = Block(Wire, radius: 3);
            this.WithChildren(segments[i].FromLeft(i * 18, 13, 26));
        }
        this.WithChildren(label.FromRight(0, 90, 30));
    }

    /// <summary>Raises the bar to this value, from wherever it is.</summary>
    public void SetPercent(int percent, float seconds)
    {
        rise?.Kill();
        rise = Tween.Value(Object, shownPercent, percent, seconds, Show).With(Eases.Linear);
    }

    /// <summary>Lights the segments up to this value. The bar never falls, so segments that are lit stay lit.</summary>
    void Show(float percent)
    {
        shownPercent = percent;
        label.Content = $"{(int)percent}%";
        if (percent <= 0) return;
        var lastLit = MathF.Round(percent / 100 * (SegmentCount - 1));
        for (var i = 0; i <= lastLit; i++) segments[i].Color = Bright;
    }
}
