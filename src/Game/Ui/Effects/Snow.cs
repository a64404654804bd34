using Engine;
using SkiaSharp;

namespace Game;

/// <summary>Endless snowfall. Near flakes are larger and fall faster.</summary>
public sealed class Snow : Graphic
{
    const int FlakeCount = 70;
    const float MinSpeed = 26, MaxSpeed = 90;     // units per second

    protected override void Frame() => Repaint();

    public override void Draw(SKCanvas canvas, SKRect rect, float alpha)
    {
        // Once an hour the flakes jump; with a time that only grows, they would jerk more and more.
        var time = (float)(Clock.Now % 3600);
        var random = new Random(1);       // the same flakes in every frame
        for (var i = 0; i < FlakeCount; i++)
        {
            var nearness = random.NextSingle();
            var startX = random.NextSingle() * rect.Width;
            var startY = random.NextSingle() * rect.Height;
            var swayPhase = random.NextSingle() * 6;        // differs, so that the flakes don't sway in step
            var speed = MinSpeed + (MaxSpeed - MinSpeed) * nearness;
            const float swayWidth = 14, swaySpeed = 0.6f;
            var x = startX + swayWidth * MathF.Sin(time * swaySpeed + swayPhase);
            var y = (startY + time * speed) % rect.Height;
            var radius = 1.6f + 3 * nearness * nearness;
            Brush.Color = SKColors.White.Fade((0.35f + 0.5f * nearness) * alpha);
            canvas.DrawCircle(rect.Left + x, rect.Top + y, radius, Brush);
        }
    }
}
