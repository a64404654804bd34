using Engine;
using SkiaSharp;

namespace Game;

/// <summary>The open sides of a pipe, in clockwise order, so that a quarter turn rotates the four bits by one.</summary>
[Flags]
enum Sides { None = 0, Up = 1, Right = 2, Bottom = 4, Left = 8 }

static class SideTurns
{
    /// <summary>Turns the sides clockwise by quarter turns: rotates the four bits to the left.</summary>
    public static Sides Turn(this Sides sides, int quarters)
    {
        var bits = (int)sides;
        var rotated = (bits << quarters) | (bits >> (4 - quarters));
        return (Sides)(rotated & 0b1111);
    }
}

/// <summary>A piece of pipe. A click turns it clockwise by a quarter.</summary>
sealed class WaterpipeItem : Component
{
    static readonly SKColor dryColor = new(0xFF101D24), wetColor = new(0xFF17404E);

    readonly Panel ground = new() { Color = dryColor, Border = new(0xFF213A42), Radius = 10, TakesPointer = false };
    readonly Pipe pipe = new() { TakesPointer = false };
    WaterpipeManager puzzle = null!;

    /// <summary>The open sides in the solved puzzle.</summary>
    public Sides UnturnedOpenings { get; private init; }

    /// <summary>Quarter turns clockwise, from 0 to 3.</summary>
    public int r { get; private set; }
    public Sides Openings => UnturnedOpenings.Turn(r);

    /// <summary>True while water runs through the pipe.</summary>
    public bool isgreen { get; private set; }

    public static WaterpipeItem Make(WaterpipeManager puzzle, char symbol, int turns, bool isstart)
    {
        // The index of a symbol is its open sides as bits.
        var item = new WaterpipeItem { puzzle = puzzle, UnturnedOpenings = (Sides)Data.Waterpipe.Symbols.IndexOf(symbol), r = turns };
        item.pipe.Sides = item.UnturnedOpenings;
        item.pipe.IsTap = isstart;
        item.pipe.Object.Rotation = -90 * turns;
        item.Object.OnClick(item.RotateItem);
        return item.WithChildren(item.ground.Fill(margin: 3), item.pipe.Fill());
    }

    void RotateItem()
    {
        if (!puzzle.iscanclick) return;
        r = (r + 1) % 4;
        // Always a quarter turn, also from -270 to 0 degrees: it rotates the shorter way.
        pipe.Object.RotateTo(-90 * r, 0.1f);
        gameManager.soundManager.PlaySound("board/wheel");
        puzzle.Check();
    }

    /// <summary>Lets water into the pipe, or out of it.</summary>
    /// <param name="distance">Number of pipes between this one and the tap; the water arrives a little later for each.</param>
    public void SetGreen(bool isgreen, int distance)
    {
        if (this.isgreen == isgreen) return;
        this.isgreen = isgreen;
        Object.KillTweens();
        var delay = isgreen ? distance * 0.04f : 0;
        ground.ColorTo(isgreen ? wetColor : dryColor, 0.15f).After(delay);
        Tween.Value(Object, pipe.Water, isgreen ? 1 : 0, isgreen ? 0.2f : 0.1f, now => pipe.Water = now).After(delay);
    }

    /// <summary>Draws the pipe: hollow while it is dry, filled and with bubbles when water runs through it.</summary>
    sealed class Pipe : Graphic
    {
        const float WallWidth = 40, BoreWidth = 26;
        static readonly SKColor wallColor = new(0xFF8FA9AE), hollowColor = new(0xFF070D11), waterColor = new(0xFF5BD1E6), bubbleColor = new(0xFFEFFCFF);
        static readonly SKPoint[] bubbles = [new(-5, 20), new(5, 34), new(-3, 48)];

        public Sides Sides { get; set; }
        public bool IsTap { get; set; }
        public float Water { get; set => Set(ref field, value); }

        public override void Draw(SKCanvas canvas, SKRect rect, float alpha)
        {
            var reach = rect.Width / 2 + 0.4f;
            canvas.Save();
            canvas.Translate(rect.MidX, rect.MidY);
            Arms(WallWidth, reach, wallColor, alpha);
            // Each layer is a little longer than the one below, which would otherwise show as a seam between two pipes.
            Arms(BoreWidth, reach + 0.6f, hollowColor, alpha);
            if (Water > 0) Arms(BoreWidth * (0.4f + 0.6f * Water), reach + 1.2f, waterColor, alpha * Water);
            if (Water > 0) Bubble(alpha * Water);
            if (IsTap) Wheel(alpha);
            canvas.Restore();

            void Arms(float width, float length, SKColor color, float strength)
            {
                Brush.Color = color.Fade(strength);
                var isEnd = System.Numerics.BitOperations.PopCount((uint)Sides) == 1;
                canvas.DrawCircle(0, 0, isEnd || IsTap ? width / 2 + 12 : width / 2, Brush);
                for (var i = 0; i < 4; i++)
                    if (Sides.HasFlag(Sides.Up.Turn(i)))
                    {
                        canvas.Save();
                        canvas.RotateDegrees(90 * i);
                        canvas.DrawRect(-width / 2, -length, width, length, Brush);
                        canvas.Restore();
                    }
            }

            void Bubble(float strength)
            {
                Brush.Color = bubbleColor.Fade(strength);
                for (var i = 0; i < 4; i++)
                    if (Sides.HasFlag(Sides.Up.Turn(i)))
                    {
                        canvas.Save();
                        canvas.RotateDegrees(90 * i);
                        foreach (var bubble in bubbles) canvas.DrawCircle(bubble.X, -bubble.Y, 3.2f, Brush);
                        canvas.Restore();
                    }
            }

            // Marks the pipe at which the water enters.
            void Wheel(float strength)
            {
                Brush.Color = Theme.Lamp.Fade(strength);
                canvas.DrawCircle(0, 0, 17, Brush);
                Brush.Color = hollowColor.Fade(strength);
                canvas.DrawCircle(0, 0, 11, Brush);
                Brush.Color = Theme.Lamp.Fade(strength);
                canvas.DrawRect(-14, -2.5f, 28, 5, Brush);
                canvas.DrawRect(-2.5f, -14, 5, 28, Brush);
            }
        }
    }
}
