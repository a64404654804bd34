namespace Game;

/// <summary>Rings that spread from a point, one after the other, while the object is active.</summary>
public sealed class Bowen : Component
{
    const float SpreadSeconds = 3;

    readonly SceneObject[] rings;

    internal Bowen(float size, SKColor color, int count)
    {
        rings = [.. Enumerable.Range(0, count).Select(_ => MakeRing(size, color))];
        Object.SizeDelta = new(size, size);
        this.WithChildren(rings);
    }

    static SceneObject MakeRing(float size, SKColor color)
    {
        var ring = Block(color.WithAlpha(30), radius: size / 2);
        ring.Border = color;
        ring.BorderWidth = 2;
        ring.Object.Alpha = 0;
        return ring.At(0, 0, size, size);
    }

    protected override void Enabled() => Run(Spread());

    /// <summary>Lets one ring after the other grow and fade out, again and again.</summary>
    Routine Spread()
    {
        var interval = SpreadSeconds / rings.Length;
        while (true)
        {
            foreach (var ring in rings)
            {
                ring.Scale = new(1);
                ring.Alpha = 1;
                ring.ScaleTo(2, SpreadSeconds);
                ring.FadeTo(0, SpreadSeconds);
                yield return interval;
            }
        }
    }
}

partial class Kit
{
    /// <summary>Spreading rings that draw attention to something round.</summary>
    public static Bowen Ripples(float size, SKColor? color = null, int rings = 3) =>
        new(size, color ?? Theme.Accent, rings);
}
