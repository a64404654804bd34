/*
 * Builds the bar that a spark hits on its wire: the sensor reports the touch, and
 * ZhadanGroup.OnSparkTouched then calls Lift and makes the spark wait for a click.
 */
namespace Game;

/// <summary>A striped bar across a wire. It stops one spark once, and is then lifted.</summary>
sealed class ZhadanBar : Component
{
    public const float Breadth = 52, Thickness = 14;

    public ZhadanBar(bool isWireVertical)
    {
        this.Name("zulan");
        // Unrotated, the bar is wider than high, so it already crosses a vertical wire; a
        // horizontal one needs the quarter turn.
        Object.Rotation = isWireVertical ? 0 : 90;
        Object.With(new Stripes()).With(new CollisionSensor());
    }

    public void Lift()
    {
        gameManager.soundManager.PlaySound(Sounds.LockClicks);
        Object.RotateTo(Object.Rotation + 80, 0.25f);
        // The fade outlasts the 0.25 s turn, so the bar is deactivated only after both.
        Object.FadeTo(0, 0.3f).Then(() => Object.Active = false);
    }

    sealed class Stripes : Graphic
    {
        const int Count = 5;

        static readonly SKColor dark = new(0xFF0A1116), bright = new(0xFFFFD48A);

        public override void Draw(SKCanvas canvas, SKRect rect, float alpha)
        {
            Brush.Color = dark.Fade(alpha);
            canvas.DrawRoundRect(SKRect.Inflate(rect, 4, 4), 6, 6, Brush);
            for (var i = 0; i < Count; i++)
            {
                // Even indexes are bright, so with five stripes both ends are.
                var color = i % 2 == 0 ? bright : Theme.Danger;
                Brush.Color = color.Fade(alpha);
                canvas.DrawRect(rect.Left + i * rect.Width / Count, rect.Top, rect.Width / Count, rect.Height, Brush);
            }
        }
    }
}
