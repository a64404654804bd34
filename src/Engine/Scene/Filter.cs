using SkiaSharp;

namespace Engine;

/// <summary>A full-screen effect: a small shader on the finished picture, with strengths that tweens can drive.</summary>
public sealed class Filter
{
    static readonly SKPaint paint = new();
    readonly SKRuntimeEffect effect;
    readonly Dictionary<string, float> values = [];
    bool on;

    /// <summary>
    /// The code has a child "picture", "size" (pixels) and "time" (seconds) at hand and defines half4 main(float2 p);
    /// it declares its own strengths as "uniform float name;".
    /// </summary>
    public Filter(string name, string code, params ReadOnlySpan<(string Name, float Value)> strengths)
    {
        Name = name;
        effect = SKRuntimeEffect.CreateShader("uniform shader picture; uniform float2 size; uniform float time;\n" + code, out var errors)
            ?? throw new ArgumentException($"filter {name}: {errors}");
        foreach (var (key, value) in strengths) values[key] = value;
    }

    public string Name { get; }
    public bool On { get => on; set { if (on == value) return; on = value; Stage.Current.RepaintScreen(); } }
    public float this[string strength] { get => values[strength]; set => values[strength] = value; }

    internal static void Draw(SKSurface target, List<Filter> filters, Action<SKCanvas> paintScene)
    {
        if (!filters.Exists(f => f.On)) { paintScene(target.Canvas); return; }
        var size = target.Canvas.DeviceClipBounds.Size;
        var info = new SKImageInfo(Math.Max(1, size.Width), Math.Max(1, size.Height), SKImageInfo.PlatformColorType, SKAlphaType.Premul);
        using var layer = Layer(target, info);
        paintScene(layer.Canvas);
        var picture = layer.Snapshot();
        var last = filters.FindLastIndex(f => f.On);
        for (var i = 0; i <= last; i++)
        {
            if (!filters[i].On) continue;
            if (i == last) { filters[i].Apply(target.Canvas, picture, info); break; }
            using var next = Layer(target, info);
            filters[i].Apply(next.Canvas, picture, info);
            picture.Dispose();
            picture = next.Snapshot();
        }
        picture.Dispose();
    }

    static SKSurface Layer(SKSurface target, SKImageInfo info) =>
        target.Context is GRContext context ? SKSurface.Create(context, true, info.WithColorType(SKColorType.Rgba8888)) : SKSurface.Create(info);

    void Apply(SKCanvas canvas, SKImage picture, SKImageInfo info)
    {
        using var source = picture.ToShader();
        var uniforms = new SKRuntimeEffectUniforms(effect)
        {
            ["size"] = new[] { (float)info.Width, info.Height },
            ["time"] = (float)(Clock.Now % 1000),
        };
        foreach (var (key, value) in values) uniforms[key] = value;
        using var shader = effect.ToShader(uniforms, new SKRuntimeEffectChildren(effect) { ["picture"] = source });
        paint.Shader = shader;
        canvas.Save();
        canvas.ResetMatrix();
        canvas.DrawRect(0, 0, info.Width, info.Height, paint);
        canvas.Restore();
        paint.Shader = null;
    }
}
