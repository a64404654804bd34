using Engine;
using static Game.Theme;

namespace Game;

/// <summary>A progress bar with its percentage, animated to each new value.</summary>
public sealed class CustomSlider : Component
{
    const float SecondsPerPercent = 0.008f;

    Meter img_fill = null!;
    Text txt_percent = null!;
    Tween? running;

    public int percent { get; private set; }

    public void SetPercent(int c)
    {
        running?.Kill();
        running = Tween.Value(Object, percent, c, Math.Abs(c - percent) * SecondsPerPercent, v => Show((int)MathF.Round(v))).With(Eases.Linear);
    }

    void Show(int value)
    {
        percent = value;
        img_fill.Level = value / 100f;
        txt_percent.Content = $"{value}%";
    }

    internal static CustomSlider Make()
    {
        var slider = new CustomSlider();
        slider.img_fill = Meter(8);
        slider.txt_percent = Label("", Body, Ink, TextAlign.Right, wrap: false);
        slider.Object.SizeDelta = new(480, 32);
        slider.img_fill.Fill(top: 12, right: 96, bottom: 12);
        return slider.WithChildren(slider.img_fill, slider.txt_percent.FromRight(0, 88, 32));
    }

    protected override void Created() => Show(0);
}

partial class Kit
{
    public static CustomSlider PercentBar() => CustomSlider.Make();
}
