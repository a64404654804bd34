/*
 * Curves that turn the linear progress of an animation into the progress shown. Tween.Step passes
 * time divided by duration; each curve leads from 0 to 1, so Tween.Finish can apply 1 without a
 * jump.
 */
namespace Engine;

public delegate float Ease(float t);

public static class Eases
{
    public static readonly Ease Linear = t => t;
    public static readonly Ease OutQuad = t => t * (2 - t);
    public static readonly Ease InOutQuad = t => t < 0.5f ? 2 * t * t : 1 - 2 * (1 - t) * (1 - t);
    public static readonly Ease InCubic = t => t * t * t;
    public static readonly Ease OutQuart = t => 1 - (1 - t) * (1 - t) * (1 - t) * (1 - t);
    /// <summary>
    /// Only for t from 0 to 2: beyond, the root is NaN.
    /// </summary>
    public static readonly Ease OutCirc = t => MathF.Sqrt(1 - (t - 1) * (t - 1));
    public static readonly Ease InOutCirc = t => t < 0.5f
        ? (1 - MathF.Sqrt(1 - 4 * t * t)) / 2
        : (MathF.Sqrt(1 - (2 - 2 * t) * (2 - 2 * t)) + 1) / 2;
    /// <summary>
    /// Overshoots to about 1.1 near t = 0.58, so setters must bear values above 1.
    /// </summary>
    public static readonly Ease OutBack = t => 1 + 2.7f * MathF.Pow(t - 1, 3) + 1.7f * (t - 1) * (t - 1);
    public static readonly Ease InBounce = t => 1 - Bounce(1 - t);

    /// <summary>The way of a ball that falls from 0 to 1, and bounces back three times, each time less.</summary>
    static float Bounce(float t)
    {
        // Neighbouring arcs meet at 1: at t = 1 / 2.75 the second gives 0.25 + 0.75.
        return t switch
        {
            < 1 / 2.75f => Arc(t, 0),
            < 2 / 2.75f => Arc(t - 1.5f / 2.75f, 0.75f),
            < 2.5f / 2.75f => Arc(t - 2.25f / 2.75f, 0.9375f),
            _ => Arc(t - 2.625f / 2.75f, 0.984375f),
        };

        static float Arc(float fromMiddle, float height) => 7.5625f * fromMiddle * fromMiddle + height;
    }
}
