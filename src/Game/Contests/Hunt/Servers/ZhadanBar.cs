using System.Numerics;
using Engine;
using SkiaSharp;

namespace Game;

/// <summary>A striped bar across a wire. It stops one spark once, and is then lifted.</summary>
sealed class ZhadanBar : Component
{
    public static ZhadanBar Make(Vector2 at, bool isWireVertical)
    {
        var bar = new ZhadanBar().Name("zulan");
        bar.Object.Rotation = isWireVertical ? 0 : 90;
        bar.Object.With(new Stripes()).With(new CollisionSensor());
        return bar.At(at.X, at.Y, 52, 14);
    }

    public void Lift()
    {
        gameManager.soundManager.PlaySound(Sounds.LockClicks);
        Object.RotateTo(Object.Rotation + 80, 0.25f);
        Object.FadeTo(0, 0.3f).Then(() => Object.Active = false);
    }

    sealed class Stripes : Graphic
    {
        static readonly SKColor dark = new(0xFF0A1116), bright = new(0xFFFFD48A);

        public override void Draw(SKCanvas canvas, SKRect rect, float alpha)
        {
            const int parts = 5;
            Brush.Color = dark.Fade(alpha);
            canvas.DrawRoundRect(SKRect.Inflate(rect, 4, 4), 6, 6, Brush);
            for (var i = 0; i < parts; i++)
            {
                Brush.Color = (i % 2 == 0 ? bright : Theme.Danger).Fade(alpha);
                canvas.DrawRect(rect.Left + i * rect.Width / parts, rect.Top, rect.Width / parts, rect.Height, Brush);
            }
        }
    }
}
