using Engine;
using SkiaSharp;

namespace Game;

/// <summary>Rings that spread from a point, one after the other, while the object is active.</summary>
public sealed class Bowen : Component
{
    const int SpreadSeconds = 3;

    SceneObject[] circleList = [];

    protected override void Enabled() => Run(Spread());

    Routine Spread()
    {
        while (true)
            foreach (var circle in circleList)
            {
                circle.Scale = new(1);
                circle.Alpha = 1;
                circle.ScaleTo(2, SpreadSeconds);
                circle.FadeTo(0, SpreadSeconds);
                yield return SpreadSeconds / (float)circleList.Length;
            }
    }

    internal static Bowen Make(float size, SKColor color, int rings)
    {
        var waves = new Bowen { circleList = new SceneObject[rings] };
        for (var i = 0; i < rings; i++)
        {
            SceneObject circle = new Panel { Color = color.WithAlpha(30), Border = color, BorderWidth = 2, Radius = size / 2, TakesPointer = false }.At(0, 0, size, size);
            circle.Alpha = 0;
            waves.circleList[i] = circle;
            waves.WithChildren(circle);
        }
        waves.Object.SizeDelta = new(size, size);
        return waves;
    }
}

partial class Kit
{
    /// <summary>Spreading rings that draw attention to something round.</summary>
    public static Bowen Ripples(float size, SKColor? color = null, int rings = 3) =>
        Bowen.Make(size, color ?? Theme.Accent, rings);
}
