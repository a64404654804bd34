using SkiaSharp;

namespace Engine;

/// <summary>A full-screen effect: a shader that runs on the finished picture. Tweens can drive its strengths.</summary>
public sealed class Filter
{
    readonly SKRuntimeEffect effect;
    readonly Dictionary<string, float> values = [];
    bool on;

    /// <summary>
    /// The shader code defines half4 main(float2 p). It can use a child "picture", "size" in
    /// pixels and "time" in seconds, and declares its own strengths as "uniform float name;".
    /// </summary>
    public Filter(string name, string code, params ReadOnlySpan<(string Name, float Value)> strengths)
    {
        Name = name;
        const string inputs = "uniform shader picture; uniform float2 size; uniform float time;\n";
        effect = SKRuntimeEffect.CreateShader(inputs + code, out var errors)
            ?? throw new ArgumentException($"filter {name}: {errors}");
        foreach (var (key, value) in strengths) values[key] = value;
    }

    public string Name { get; }

    public bool On
    {
        get => on;
        set
        {
            if (on == value) return;
            on = value;
            Stage.Current.RepaintScreen();
        }
    }

    public float this[string strength] { get => values[strength]; set => values[strength] = value; }

    /// <summary>Paints the scene, and draws it onto the target through all filters that are on.</summary>
    /// <param name="coarse">Without a graphics card, computes the effect for
    /// every fourth point only: the frame would take too long otherwise.</param>
    internal static void Draw(SKSurface target, List<Filter> filters, bool coarse, Action<SKCanvas> paintScene)
    {
        var activeFilters = filters.FindAll(filter => filter.On);
        if (activeFilters.Count == 0)
        {
            paintScene(target.Canvas);
            return;
        }
        var size = target.Canvas.DeviceClipBounds.Size;
        var width = Math.Max(1, size.Width);
        var height = Math.Max(1, size.Height);
        var info = new SKImageInfo(width, height, SKImageInfo.PlatformColorType, SKAlphaType.Premul);
        using var layer = CreateLayer(target, info);
        paintScene(layer.Canvas);
        var picture = layer.Snapshot();
        // Each filter but the last makes the picture for the next one.
        foreach (var filter in activeFilters[..^1])
        {
            using var filtered = CreateLayer(target, info);
            filter.Apply(filtered, picture, info, coarse);
            picture.Dispose();
            picture = filtered.Snapshot();
        }
        activeFilters[^1].Apply(target, picture, info, coarse);
        picture.Dispose();
    }

    static SKSurface CreateLayer(SKSurface target, SKImageInfo info)
    {
        if (target.Context is not GRContext graphicsCard) return SKSurface.Create(info);
        return SKSurface.Create(graphicsCard, budgeted: true, info.WithColorType(SKColorType.Rgba8888));
    }

    void Apply(SKSurface target, SKImage picture, SKImageInfo info, bool coarse)
    {
        var smooth = new SKSamplingOptions(SKFilterMode.Linear);
        using var source = picture.ToShader(SKShaderTileMode.Clamp, SKShaderTileMode.Clamp, smooth);
        var uniforms = new SKRuntimeEffectUniforms(effect)
        {
            ["size"] = new[] { (float)info.Width, info.Height },
            ["time"] = (float)(Clock.Now % 1000),
        };
        foreach (var (key, value) in values) uniforms[key] = value;
        using var shader = effect.ToShader(uniforms, new SKRuntimeEffectChildren(effect) { ["picture"] = source });
        var hasGraphicsCard = target.Context is not null;
        if (hasGraphicsCard) Draw(target.Canvas, shader, pixelSize: 1, top: 0);
        else DrawInStrips(target.Canvas, shader, info, pixelSize: coarse ? 2 : 1);
    }

    /// <summary>Renders the picture in strips, one for each core of the processor.</summary>
    /// <param name="pixelSize">With 2, only every second pixel of every
    /// second row is computed, and the result is enlarged.</param>
    static void DrawInStrips(SKCanvas canvas, SKShader shader, SKImageInfo info, int pixelSize)
    {
        var width = (info.Width + pixelSize - 1) / pixelSize;
        var height = (info.Height + pixelSize - 1) / pixelSize;
        using var drawn = new SKBitmap(info.WithSize(width, height));
        var stripHeight = height / Environment.ProcessorCount + 1;
        var stripCount = (height + stripHeight - 1) / stripHeight;
        Parallel.For(0, stripCount, i =>
        {
            var top = i * stripHeight;
            var stripInfo = info.WithSize(width, Math.Min(stripHeight, height - top));
            using var strip = SKSurface.Create(stripInfo, drawn.GetAddress(0, top), drawn.RowBytes);
            Draw(strip.Canvas, shader, pixelSize, top);
        });
        drawn.SetImmutable();
        using var image = SKImage.FromBitmap(drawn);
        var sampling = new SKSamplingOptions(pixelSize == 1 ? SKFilterMode.Nearest : SKFilterMode.Linear);
        canvas.DrawImage(image, SKRect.Create(width * pixelSize, height * pixelSize), sampling);
    }

    /// <summary>Fills the canvas with a strip of the picture.</summary>
    /// <param name="pixelSize">With 2, the strip is drawn at half the resolution.</param>
    /// <param name="top">Where the strip begins, in drawn pixels.</param>
    static void Draw(SKCanvas canvas, SKShader shader, int pixelSize, int top)
    {
        using var paint = new SKPaint { Shader = shader, BlendMode = SKBlendMode.Src };
        canvas.Save();
        canvas.ResetMatrix();
        canvas.Translate(0, -top);
        canvas.Scale(1f / pixelSize);
        canvas.DrawPaint(paint);
        canvas.Restore();
    }
}
