using Engine;
using SkiaSharp;

namespace Game;

/// <summary>It snows, softly and for as long as it is shown: near flakes are larger and fall faster.</summary>
public sealed class Snow : Graphic
{
    const int Flakes = 70;
    const float Slowest = 26, Fastest = 90;     // units a second

    protected override void Frame() => Repaint();

    public override void Draw(SKCanvas canvas, SKRect rect, float alpha)
    {
        var (now, place) = ((float)(Clock.Now % 3600), new Random(1));
        for (var i = 0; i < Flakes; i++)
        {
            var near = place.NextSingle();
            var (x, y, sway) = (place.NextSingle() * rect.Width, place.NextSingle() * rect.Height, place.NextSingle() * 6);
            y = (y + now * (Slowest + (Fastest - Slowest) * near)) % rect.Height;
            x += 14 * MathF.Sin(now * 0.6f + sway);
            Brush.Color = SKColors.White.Fade((0.35f + 0.5f * near) * alpha);
            canvas.DrawCircle(rect.Left + x, rect.Top + y, 1.6f + 3 * near * near, Brush);
        }
    }
}
