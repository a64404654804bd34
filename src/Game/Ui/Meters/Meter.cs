namespace Game;

/// <summary>A bar that fills from the left.</summary>
public sealed class Meter : Panel
{
    public Meter(Palette brand, float height, SKColor? color)
    {
        Color = brand.Line;
        Radius = height / 2;
        TakesPointer = false;
        Bar = Block(color ?? brand.Accent, Radius);
        Object.SizeDelta = new(300, height);
        this.WithChildren(Bar.Fill());
        Level = 0;
    }

    public Panel Bar { get; }

    /// <summary>The filled part, from 0 to 1.</summary>
    public float Level
    {
        get => Bar.Object.AnchorMax.X;
        set => Bar.Object.AnchorMax = new(Math.Clamp(value, 0, 1), 1);
    }

    /// <summary>Animates to a new value and cancels an earlier animation.</summary>
    public Tween AnimateTo(float share, float time)
    {
        Bar.Object.KillTweens();
        return Tween.Value(Bar, Level, share, time, now => Level = now);
    }
}

partial class Kit
{
    public static Meter Meter(float height = 6, Palette? brand = null, SKColor? color = null) =>
        new(brand ?? Theme.Desk, height, color);
}
