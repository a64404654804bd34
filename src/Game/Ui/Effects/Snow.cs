namespace Game;

/// <summary>Endless snowfall. Near flakes are larger and fall faster.</summary>
public sealed class Snow : Graphic
{
    const int FlakeCount = 70;
    const float MinSpeed = 26, MaxSpeed = 90;     // units per second
    const float SwayWidth = 14, SwaySpeed = 0.6f;

    protected override void Frame() => Repaint();

    /// <summary>Draws the flakes where they are now. The same random numbers in every frame make the same flakes.</summary>
    public override void Draw(SKCanvas canvas, SKRect rect, float alpha)
    {
        var time = (float)(Clock.Now % 3600);       // a larger float would be too inexact for smooth movements
        var random = new Random(1);
        for (var i = 0; i < FlakeCount; i++)
        {
            var nearness = random.NextSingle();
            var startX = random.NextSingle() * rect.Width;
            var startY = random.NextSingle() * rect.Height;
            var swayPhase = random.NextSingle() * 6;        // so that the flakes don't sway in step
            var speed = MinSpeed + (MaxSpeed - MinSpeed) * nearness;
            var x = startX + SwayWidth * MathF.Sin(time * SwaySpeed + swayPhase);
            var y = (startY + time * speed) % rect.Height;      // begins at the top again
            var radius = 1.6f + 3 * nearness * nearness;
            var opacity = 0.35f + 0.5f * nearness;
            Brush.Color = SKColors.White.Fade(opacity * alpha);
            canvas.DrawCircle(rect.Left + x, rect.Top + y, radius, Brush);
        }
    }
}
