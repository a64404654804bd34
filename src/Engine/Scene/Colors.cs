/*
 * Blends colours and scales their opacity, rounding each result to a byte.
 */
using SkiaSharp;

namespace Engine;

public static class Colors
{
    public static SKColor Mix(this SKColor from, SKColor to, float t) => new(
        Mix(from.Red, to.Red, t), Mix(from.Green, to.Green, t), Mix(from.Blue, to.Blue, t), Mix(from.Alpha, to.Alpha, t));

    /// <summary>
    /// Beyond 0 to 1, t extrapolates and the clamp prevents wrapping: 200, 250 and 2 give 300,
    /// stored as 255.
    /// </summary>
    static byte Mix(byte a, byte b, float t) => (byte)Math.Clamp(MathF.Round(a + (b - a) * t), 0, 255);

    public static SKColor Fade(this SKColor color, float alpha) =>
        alpha >= 1 ? color : color.WithAlpha((byte)Math.Clamp(MathF.Round(color.Alpha * alpha), 0, 255));
}
