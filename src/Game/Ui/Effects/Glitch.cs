using Engine;
using SkiaSharp;

namespace Game;

/// <summary>A signal that breaks up: strips of all that lies behind it jump aside and change their colour. At strength 0 nothing happens.</summary>
public sealed class Glitch : Graphic
{
    const int Strips = 28;
    const float Beats = 12;     // a second

    static readonly SKSamplingOptions exact = new(SKFilterMode.Nearest);
    int beat;

    public float Strength { get; set; } = 0.6f;

    /// <summary>How wide the strips are thrown about, as a share of the screen.</summary>
    public float Reach { get; init; } = 0.14f;

    /// <summary>False where it is dark: coloured strips would flash.</summary>
    public bool IsTinted { get; init; } = true;

    protected override void Frame()
    {
        var now = (int)(Clock.Now * Beats);
        if (now == beat) return;
        beat = now;
        Repaint();
    }

    public override bool ReadsPixels => true;

    public override void Draw(SKCanvas canvas, SKRect rect, float alpha)
    {
        if (canvas.Surface is not { } surface) return;      // a recording has no pixels yet
        var (screen, clip) = (SKRectI.Round(canvas.TotalMatrix.MapRect(rect)), canvas.DeviceClipBounds);
        using var pixels = surface.PeekPixels();
        var jump = new Random(beat);
        canvas.Save();
        canvas.ResetMatrix();
        for (int top = screen.Top, bottom; top < screen.Bottom; top = bottom)
        {
            bottom = Math.Min(screen.Bottom, top + 1 + (int)(screen.Height * (0.3f + 1.4f * jump.NextSingle()) / Strips));
            var aside = (int)((jump.NextSingle() - 0.5f) * Strength * screen.Width * Reach);
            var tint = jump.Next(3) switch { 0 => Theme.Danger, 1 => Theme.Accent, _ => SKColors.Transparent };
            var strip = SKRectI.Intersect(new(screen.Left, top, screen.Right, bottom), clip);
            if (jump.NextSingle() > 0.45f * Strength || strip.IsEmpty) continue;
            if (pixels is not null) Throw(pixels, strip, aside);
            else
            {
                using var torn = surface.Snapshot(strip);
                canvas.DrawImage(torn, strip.Left + aside, top, exact);
            }
            if (!IsTinted) continue;
            Brush.Color = tint.Fade(0.25f * alpha);
            canvas.DrawRect(strip, Brush);
        }
        canvas.Restore();
    }

    /// <summary>In memory they are moved where they lie: to copy them first costs half a frame.</summary>
    static void Throw(SKPixmap pixels, SKRectI strip, int aside)
    {
        var length = strip.Width - Math.Abs(aside);
        for (var y = strip.Top; y < strip.Bottom && length > 0; y++)
        {
            var row = pixels.GetPixelSpan<uint>(strip.Left, y)[..strip.Width];
            row.Slice(Math.Max(0, -aside), length).CopyTo(row[Math.Max(0, aside)..]);
        }
    }
}
