using static Game.Theme;

namespace Game;

/// <summary>Rising sparks, with four buttons for the wind and for their size and lifetime.</summary>
sealed class UserGui : Component
{
    readonly Sparks sparks = new();

    public float Wind => sparks.Wind;
    public float Size => sparks.Size;
    public float Life => sparks.Life;

    public UserGui()
    {
        this.WithChildren(
            sparks.Fill(),
            MakeButton("left", row: 0, () => sparks.Wind -= 0.5f),
            MakeButton("right", row: 1, () => sparks.Wind += 0.5f),
            MakeButton("big", row: 2, () => ScaleSparks(1.11f)),
            MakeButton("small", row: 3, () => ScaleSparks(0.9f)));

        static Button MakeButton(string name, int row, Action change) =>
            Button("^sparks_" + name, change).Name(name).FromTopLeft(10, 30 + row * 52, 120, 44);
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
                var sideways = (random.NextSingle() - 0.5f) * 60 * age + 40 * Wind * age * age;
                var upwards = (70 + 40 * random.NextSingle()) * age;
                var radius = Size * (1 - 0.5f * age / Life);
                Brush.Color = Lamp.Fade(alpha * (1 - age / Life));
                canvas.DrawCircle(rect.MidX + sideways, rect.Bottom - 30 - upwards, radius, Brush);
            }
        }
    }
}
