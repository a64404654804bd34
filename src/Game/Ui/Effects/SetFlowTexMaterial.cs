namespace Game;

/// <summary>A band of light that passes regularly over the picture or panel on its object.</summary>
public sealed class SetFlowTexMaterial : Graphic
{
    const float PassSeconds = 0.9f;

    readonly SKPaint lightPaint = new() { BlendMode = SKBlendMode.SrcIn };
    readonly SKPaint layerPaint = new() { BlendMode = SKBlendMode.Plus };
    float progress = 1;     // of the light over the object, from 0 to 1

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

    /// <summary>
    /// Draws the light in the shape of the picture or panel on this object: draws the shape
    /// into a new layer, replaces its pixels by the light, and adds the layer to the screen.
    /// </summary>
    public override void Draw(SKCanvas canvas, SKRect rect, float alpha)
    {
        var isPassing = progress is > 0 and < 1;
        if (!isPassing) return;
        canvas.SaveLayer(rect, layerPaint);
        foreach (var shape in Object.Components.OfType<Graphic>().Where(graphic => graphic != this))
            shape.Draw(canvas, rect, alpha: 1);
        using var band = MakeBand(rect, alpha);
        lightPaint.Shader = band;
        canvas.DrawRect(rect, lightPaint);
        lightPaint.Shader = null;
        canvas.Restore();
    }

    /// <summary>
    /// Makes the band of light: bright in the middle and transparent at both sides. It
    /// moves with the progress, from beyond the left edge to beyond the right one.
    /// </summary>
    SKShader MakeBand(SKRect rect, float alpha)
    {
        var width = rect.Height * 0.8f + 40;
        var left = rect.Left - width + (rect.Width + width) * progress;
        var brightest = Color.WithAlpha((byte)(255 * power * alpha));
        SKColor[] colors = [Color.WithAlpha(0), brightest, Color.WithAlpha(0)];
        var start = new SKPoint(left, rect.Top);
        var end = new SKPoint(left + width, rect.Top + width * 0.35f);      // further down, which inclines the band
        return SKShader.CreateLinearGradient(start, end, colors, SKShaderTileMode.Clamp);
    }
}
