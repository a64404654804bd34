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

    public bool On { get => on; set { if (Fields.TrySet(ref on, value)) Stage.Current.InvalidateScreen(); } }

    public float this[string strength] { get => values[strength]; set => values[strength] = value; }

    /// <summary>Paints the scene, and draws it onto the target through all filters that are on.</summary>
    /// <param name="coarse">Without a graphics card, computes the effect for
    /// every fourth pixel only: the frame would take too long otherwise.</param>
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
        using var scene = CreateLayer(target, info);
        paintScene(scene.Canvas);
        var picture = scene.Snapshot();
        // Each filter but the last draws onto a layer, whose picture is the next one's source.
        foreach (var filter in activeFilters[..^1])
        {
            using var layer = CreateLayer(target, info);
            filter.Apply(layer, picture, info, coarse);
            picture.Dispose();
            picture = layer.Snapshot();
        }
        activeFilters[^1].Apply(target, picture, info, coarse);
        picture.Dispose();
    }

    /// <summary>Creates a surface that lies on the graphics card if the target does.</summary>
    static SKSurface CreateLayer(SKSurface target, SKImageInfo info)
    {
        if (target.Context is not GRContext graphicsCard) return SKSurface.Create(info);
        return SKSurface.Create(graphicsCard, budgeted: true, info.WithColorType(SKColorType.Rgba8888));
    }

    /// <summary>Draws the picture onto the target through this filter.</summary>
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
        if (hasGraphicsCard) Fill(target.Canvas, shader, pixelSize: 1);
        else FillInStrips(target.Canvas, shader, info, pixelSize: coarse ? 2 : 1);
    }

    /// <summary>Fills the canvas with what the shader computes, in strips, one for each core of the processor.</summary>
    /// <param name="pixelSize">With 2, only every second pixel of every
    /// second row is computed, and the result is enlarged.</param>
    static void FillInStrips(SKCanvas canvas, SKShader shader, SKImageInfo info, int pixelSize)
    {
        var width = DivideUp(info.Width, pixelSize);
        var height = DivideUp(info.Height, pixelSize);
        using var computed = new SKBitmap(info.WithSize(width, height));
        using (var pixels = computed.PeekPixels())
        {
            var stripHeight = height / Environment.ProcessorCount + 1;
            Strips.Draw(pixels, top: 0, bottom: height, stripHeight, strip => Fill(strip, shader, pixelSize));
        }
        computed.SetImmutable();
        using var image = SKImage.FromBitmap(computed);
        var sampling = new SKSamplingOptions(pixelSize == 1 ? SKFilterMode.Nearest : SKFilterMode.Linear);
        canvas.DrawImage(image, SKRect.Create(width * pixelSize, height * pixelSize), sampling);

        static int DivideUp(int length, int part) => (length + part - 1) / part;
    }

    /// <summary>Fills the canvas with what the shader computes.</summary>
    /// <param name="pixelSize">With 2, the whole picture is scaled down to half its width and height.</param>
    static void Fill(SKCanvas canvas, SKShader shader, int pixelSize)
    {
        using var paint = new SKPaint { Shader = shader, BlendMode = SKBlendMode.Src };
        canvas.Save();
        canvas.Scale(1f / pixelSize);
        canvas.DrawPaint(paint);
        canvas.Restore();
    }
}
