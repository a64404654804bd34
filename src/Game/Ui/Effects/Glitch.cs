namespace Game;

/// <summary>
/// A broken video signal: shifts horizontal strips of everything
/// behind it sideways and tints them. At strength 0 it has no effect.
/// </summary>
public sealed class Glitch : Graphic
{
    const int StripCount = 28;
    const float ChangesPerSecond = 12;

    /// <param name="Shift">Pixels to the right; negative to the left.</param>
    readonly record struct Strip(SKRectI Place, int Shift, SKColor Tint);

    static readonly SKSamplingOptions exact = new(SKFilterMode.Nearest);
    int step;

    public float Strength { get; set; } = 0.6f;

    /// <summary>How far strips are shifted at most, as a share of the screen's width.</summary>
    public float MaxOffset { get; init; } = 0.14f;

    /// <summary>True if strips are tinted. Off on dark screens, where coloured strips would flash.</summary>
    public bool IsTinted { get; init; } = true;

    protected override void Frame()
    {
        var newStep = (int)(Clock.Now * ChangesPerSecond);
        if (newStep == step) return;
        step = newStep;
        Repaint();
    }

    public override bool ReadsPixels => true;

    /// <summary>Shifts some strips of what is already drawn behind this object to the side, and tints them.</summary>
    public override void Draw(SKCanvas canvas, SKRect rect, float alpha)
    {
        // Without a surface, drawing commands are only recorded for later: there are no pixels that could be shifted.
        if (canvas.Surface is not { } surface) return;
        var screen = SKRectI.Round(canvas.TotalMatrix.MapRect(rect));
        var clip = canvas.DeviceClipBounds;
        using var pixels = surface.PeekPixels();        // null if they are on the graphics card, not in memory
        canvas.Save();
        canvas.ResetMatrix();       // strips are measured in pixels
        foreach (var strip in DisturbedStrips(screen))
        {
            var visible = SKRectI.Intersect(strip.Place, clip);
            if (visible.IsEmpty) continue;
            if (pixels is not null) ShiftInMemory(pixels, visible, strip.Shift);
            else ShiftOnGraphicsCard(canvas, surface, visible, strip.Shift);
            if (!IsTinted) continue;
            Brush.Color = strip.Tint.Fade(0.25f * alpha);
            canvas.DrawRect(visible, Brush);
        }
        canvas.Restore();
    }

    /// <summary>
    /// Divides the screen into strips of random heights, from top to bottom, and returns those that are disturbed in this step.
    /// </summary>
    IEnumerable<Strip> DisturbedStrips(SKRectI screen)
    {
        var random = new Random(step);
        var top = screen.Top;
        while (top < screen.Bottom)
        {
            var relativeHeight = 0.3f + 1.4f * random.NextSingle();     // 1 on average
            var height = 1 + (int)(screen.Height * relativeHeight / StripCount);
            var relativeShift = random.NextSingle() - 0.5f;     // negative to the left
            var shift = (int)(relativeShift * Strength * screen.Width * MaxOffset);
            var tint = random.Next(3) switch { 0 => Theme.Danger, 1 => Theme.Accent, _ => SKColors.Transparent };
            var isDisturbed = random.NextSingle() <= 0.45f * Strength;
            var bottom = Math.Min(screen.Bottom, top + height);
            if (isDisturbed) yield return new(new(screen.Left, top, screen.Right, bottom), shift, tint);
            top = bottom;
        }
    }

    static void ShiftOnGraphicsCard(SKCanvas canvas, SKSurface surface, SKRectI strip, int shift)
    {
        using var copy = surface.Snapshot(strip);
        canvas.DrawImage(copy, strip.Left + shift, strip.Top, exact);
    }

    /// <summary>Shifts the pixels of a strip without a copy, which would cost half a frame.</summary>
    /// <param name="shift">Pixels to the right; negative to the left.</param>
    static void ShiftInMemory(SKPixmap pixels, SKRectI strip, int shift)
    {
        if (Math.Abs(shift) >= strip.Width) return;
        for (var y = strip.Top; y < strip.Bottom; y++)
        {
            var row = pixels.GetPixelSpan<uint>(strip.Left, y)[..strip.Width];
            if (shift > 0) row[..^shift].CopyTo(row[shift..]);
            else row[-shift..].CopyTo(row);
        }
    }
}
