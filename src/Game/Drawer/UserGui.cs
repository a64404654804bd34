using System.Numerics;
using Engine;
using static Game.Theme;

namespace Game;

/// <summary>Rising sparks, with four buttons for the wind and for their size and lifetime.</summary>
sealed class UserGui : Component
{
    readonly Sparks sparks = new();

    public float Wind => sparks.Wind;
    public float Size => sparks.Size;
    public float Life => sparks.Life;

    protected override void Created()
    {
        Button Tune(string name, int row, Action change) =>
            Button("^sparks_" + name, change).Name(name).FromTopLeft(10, 30 + row * 52, 120, 44);
        Object.Add(sparks.Fill(), Tune("left", 0, () => sparks.Wind -= 0.5f), Tune("right", 1, () => sparks.Wind += 0.5f), Tune("big", 2, () => ScaleSparks(1.11f)), Tune("small", 3, () => ScaleSparks(0.9f)));
    }

    void ScaleSparks(float by)
    {
        sparks.Size *= by;
        sparks.Life *= by;
    }

    sealed class Sparks : Graphic
    {
        const int Count = 60;
        public float Wind, Size = 5, Life = 2;

        protected override void Frame() => Repaint();

        public override void Draw(SkiaSharp.SKCanvas canvas, SkiaSharp.SKRect rect, float alpha)
        {
            for (var i = 0; i < Count; i++)
            {
                // Each spark starts again when its life is over, a little after the one before it.
                var age = (float)((Clock.Now / Life + i / (float)Count) % 1) * Life;
                var random = new Random(i);       // the same values for this spark in each frame
                var at = new Vector2((random.NextSingle() - 0.5f) * 60 * age + 40 * Wind * age * age, -(70 + 40 * random.NextSingle()) * age);
                Brush.Color = Lamp.Fade(alpha * (1 - age / Life));
                canvas.DrawCircle(rect.MidX + at.X, rect.Bottom - 30 + at.Y, Size * (1 - 0.5f * age / Life), Brush);
            }
        }
    }
}
