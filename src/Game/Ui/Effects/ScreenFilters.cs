using Engine;

namespace Game;

/// <summary>The full-screen effects of the story. One is switched on by whoever needs it and off again by the same.</summary>
static class ScreenFilters
{
    /// <summary>A signal that breaks up: strips jump aside and the colours come apart. Strength 0 leaves the picture as it is.</summary>
    public static Filter Glitch => field ??= new("glitch", """
        uniform float strength;
        float noise(float2 p) { return fract(sin(dot(p, float2(12.9898, 78.233))) * 43758.5453); }
        half4 main(float2 p) {
            float beat = floor(time * 12);
            float strip = floor(p.y / size.y * 28 + noise(float2(beat, 1)) * 5);
            float jumps = step(1 - 0.4 * strength, noise(float2(strip, beat)));
            float aside = (noise(float2(beat, strip)) - 0.5) * jumps * strength * size.x * 0.12;
            float apart = strength * size.x * (0.0015 + 0.006 * jumps);
            float2 at = float2(clamp(p.x + aside, 0.5, size.x - 0.5), p.y);
            half4 color = picture.eval(at);
            color.r = picture.eval(float2(clamp(at.x + apart, 0.5, size.x - 0.5), at.y)).r;
            color.b = picture.eval(float2(clamp(at.x - apart, 0.5, size.x - 0.5), at.y)).b;
            return color;
        }
        """, ("strength", 0.6f));

    public static void Switch(Filter filter, bool on)
    {
        var filters = Stage.Current.Filters;
        if (on && !filters.Contains(filter)) filters.Add(filter);
        filter.On = on;
    }
}
