using static Game.Theme;

namespace Game;

/// <summary>A progress bar with its percentage, animated to each new value.</summary>
public sealed class CustomSlider : Component
{
    const float SecondsPerPercent = 0.008f;

    readonly Meter bar = Meter(height: 8);
    readonly Text percentLabel = OneLine("", Body, Ink, TextAlign.Right);
    Tween? running;

    internal CustomSlider()
    {
        Object.SizeDelta = new(480, 32);
        this.WithChildren(
            bar.Fill(top: 12, right: 96, bottom: 12),
            percentLabel.FromRight(0, 88, 32));
    }

    protected override void Created() => Show(0);

    public int percent { get; private set; }

    /// <summary>Moves the bar to a new percentage, at the same speed for every distance.</summary>
    public void SetPercent(int newPercent)
    {
        var seconds = Math.Abs(newPercent - percent) * SecondsPerPercent;
        running?.Kill();
        running = Tween.Value(Object, percent, newPercent, seconds, now => Show((int)MathF.Round(now))).With(Eases.Linear);
    }

    void Show(int value)
    {
        percent = value;
        bar.Level = value / 100f;
        percentLabel.Content = $"{value}%";
    }
}

partial class Kit
{
    public static CustomSlider PercentBar() => new();
}
