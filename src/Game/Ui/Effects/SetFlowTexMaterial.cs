using Engine;
using SkiaSharp;

namespace Game;

/// <summary>A band of light that passes regularly over the picture or panel on its object.</summary>
public sealed class SetFlowTexMaterial : Graphic
{
    const float PassSeconds = 0.9f;

    readonly SKPaint lightPaint = new() { BlendMode = SKBlendMode.SrcIn };
    readonly SKPaint layerPaint = new() { BlendMode = SKBlendMode.Plus };
    float progress = 1;

    /// <summary>The light's opacity, from 0 to 1.</summary>
    public float power = 0.55f;

    /// <summary>Seconds from the start of one pass to the next.</summary>
    public float interval = 5;

    public SetFlowTexMaterial() => Color = new(0xFFFFF3D6);

    protected override void Enabled() => Run(Shine());

    Routine Shine()
    {
        while (true)
        {
            yield return Tween.Run(Object, PassSeconds, MoveLight).With(Eases.InOutQuad);
            yield return interval - PassSeconds;
        }
    }

    void MoveLight(float share)
    {
        progress = share;
        Repaint();
    }

    public override void Draw(SKCanvas canvas, SKRect rect, float alpha)
    {
        if (progress is <= 0 or >= 1) return;
        var bandWidth = rect.Height * 0.8f + 40;
        var bandLeft = rect.Left - bandWidth + (rect.Width + bandWidth) * progress;
        // The object is drawn into a layer, where the light then replaces its pixels: it is only the mask of the light.
        canvas.SaveLayer(rect, layerPaint);
        foreach (var graphic in Object.Components.OfType<Graphic>().Where(graphic => graphic != this))
            graphic.Draw(canvas, rect, 1);
        var brightest = Color.WithAlpha((byte)(255 * power * alpha));
        SKColor[] colors = [Color.WithAlpha(0), brightest, Color.WithAlpha(0)];
        var bandStart = new SKPoint(bandLeft, rect.Top);
        var bandEnd = new SKPoint(bandLeft + bandWidth, rect.Top + bandWidth * 0.35f);
        using var band = SKShader.CreateLinearGradient(bandStart, bandEnd, colors, SKShaderTileMode.Clamp);
        lightPaint.Shader = band;
        canvas.DrawRect(rect, lightPaint);
        lightPaint.Shader = null;
        canvas.Restore();
    }
}
