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

    readonly WaterpipeManager puzzle;
    readonly Panel ground = new() { Color = dryColor, Border = new(0xFF213A42), Radius = 10, TakesPointer = false };
    readonly Pipe pipe;

    /// <summary>The open sides in the solved puzzle.</summary>
    public Sides UnturnedOpenings { get; }

    /// <summary>Quarter turns clockwise, from 0 to 3.</summary>
    public int Turns { get; private set; }

    public Sides Openings => UnturnedOpenings.Turn(Turns);

    public bool HasWater { get; private set; }

    /// <param name="symbol">One of <see cref="Waterpipe.Symbols"/>, which shows the pipe as it is in the solved puzzle.</param>
    /// <param name="isTap">True for the pipe where the water enters.</param>
    public WaterpipeItem(WaterpipeManager puzzle, char symbol, int turns, bool isTap)
    {
        this.puzzle = puzzle;
        UnturnedOpenings = (Sides)Waterpipe.Symbols.IndexOf(symbol);        // the index is the open sides as bits
        Turns = turns;
        pipe = new Pipe(UnturnedOpenings, isTap) { TakesPointer = false };
        pipe.Object.Rotation = -90 * turns;
        Object.OnClick(RotateItem);
        this.WithChildren(ground.Fill(margin: 3), pipe.Fill());
    }

    void RotateItem()
    {
        if (!puzzle.CanTurn) return;
        Turns = (Turns + 1) % 4;
        // Always a quarter turn, also from -270 to 0 degrees: it rotates the shorter way.
        pipe.Object.RotateTo(-90 * Turns, 0.1f);
        gameManager.soundManager.PlaySound("board/wheel");
        puzzle.Check();
    }

    /// <summary>Lets water into the pipe, or out of it.</summary>
    /// <param name="distance">Number of pipes between this one and the tap; the water arrives a little later for each.</param>
    public void SetWater(bool hasWater, int distance)
    {
        if (HasWater == hasWater) return;
        HasWater = hasWater;
        Object.KillTweens();
        if (hasWater) Fill(delay: distance * 0.04f);
        else Drain();
    }

    void Fill(float delay)
    {
        ground.ColorTo(wetColor, 0.15f).After(delay);
        Tween.Value(Object, pipe.Water, 1, 0.2f, now => pipe.Water = now).After(delay);
    }

    void Drain()
    {
        ground.ColorTo(dryColor, 0.15f);
        Tween.Value(Object, pipe.Water, 0, 0.1f, now => pipe.Water = now);
    }

    /// <summary>Draws the pipe: hollow while it is dry, filled and with bubbles when water runs through it.</summary>
    sealed class Pipe(Sides openings, bool isTap) : Graphic
    {
        const float WallWidth = 40, BoreWidth = 26;

        static readonly SKColor wallColor = new(0xFF8FA9AE), hollowColor = new(0xFF070D11);
        static readonly SKColor waterColor = new(0xFF5BD1E6), bubbleColor = new(0xFFEFFCFF);
        static readonly SKPoint[] bubbles = [new(-5, 20), new(5, 34), new(-3, 48)];

        bool IsEnd => BitOperations.PopCount((uint)openings) == 1;

        /// <summary>0 while the pipe is dry, 1 when it is full.</summary>
        public float Water { get; set => Set(ref field, value); }

        public override void Draw(SKCanvas canvas, SKRect rect, float alpha)
        {
            var reach = rect.Width / 2 + 0.4f;
            canvas.Save();
            canvas.Translate(rect.MidX, rect.MidY);
            DrawArms(canvas, WallWidth, reach, wallColor.Fade(alpha));
            // Each layer is a little longer than the one below, which would otherwise show as a seam between two pipes.
            DrawArms(canvas, BoreWidth, reach + 0.6f, hollowColor.Fade(alpha));
            if (Water > 0)
            {
                var waterWidth = BoreWidth * (0.4f + 0.6f * Water);
                DrawArms(canvas, waterWidth, reach + 1.2f, waterColor.Fade(alpha * Water));
                DrawBubbles(canvas, alpha * Water);
            }
            if (isTap) DrawWheel(canvas, alpha);
            canvas.Restore();
        }

        void DrawArms(SKCanvas canvas, float width, float length, SKColor color)
        {
            Brush.Color = color;
            var hasKnob = IsEnd || isTap;
            var middleRadius = hasKnob ? width / 2 + 12 : width / 2;
            canvas.DrawCircle(0, 0, middleRadius, Brush);
            DrawOnArms(canvas, () => canvas.DrawRect(-width / 2, -length, width, length, Brush));
        }

        void DrawBubbles(SKCanvas canvas, float alpha)
        {
            Brush.Color = bubbleColor.Fade(alpha);
            DrawOnArms(canvas, () =>
            {
                foreach (var bubble in bubbles) canvas.DrawCircle(bubble.X, -bubble.Y, 3.2f, Brush);
            });
        }

        /// <summary>Draws something on each arm of the pipe, as if the arm pointed upwards.</summary>
        void DrawOnArms(SKCanvas canvas, Action draw)
        {
            for (var turns = 0; turns < 4; turns++)
            {
                if (!openings.HasFlag(Sides.Up.Turn(turns))) continue;
                canvas.Save();
                canvas.RotateDegrees(90 * turns);
                draw();
                canvas.Restore();
            }
        }

        /// <summary>Draws a wheel, which marks the pipe at which the water enters.</summary>
        void DrawWheel(SKCanvas canvas, float alpha)
        {
            Brush.Color = Theme.Lamp.Fade(alpha);
            canvas.DrawCircle(0, 0, 17, Brush);
            Brush.Color = hollowColor.Fade(alpha);
            canvas.DrawCircle(0, 0, 11, Brush);
            Brush.Color = Theme.Lamp.Fade(alpha);
            canvas.DrawRect(-14, -2.5f, 28, 5, Brush);
            canvas.DrawRect(-2.5f, -14, 5, 28, Brush);
        }
    }

    // Old names.
    public int r => Turns;
    public bool isgreen => HasWater;
    public void SetGreen(bool isgreen, int distance) => SetWater(isgreen, distance);
}
