namespace Game;

/// <summary>A gate across a wire. Its two leaves meet when it is shut, and leave a gap when it is open.</summary>
sealed class ZhadanDoor : Component
{
    public const float Breadth = 46, Thickness = 14;

    readonly Leaves leaves = new();
    bool isOpen;

    public ZhadanDoor(bool isWireVertical, bool isOpen)
    {
        this.isOpen = isOpen;
        leaves.Openness = isOpen ? 1 : 0;
        this.Name("door");
        Object.Rotation = isWireVertical ? 0 : 90;
        Object.With(leaves).With(new CollisionSensor());
    }

    /// <summary>Opens the gate, or shuts it if it is open.</summary>
    public void Switch()
    {
        isOpen = !isOpen;
        Object.KillTweens();
        Tween.Value(Object, leaves.Openness, isOpen ? 1 : 0, 0.22f, now => leaves.Openness = now).With(Eases.OutBack);
    }

    /// <summary>Lets a spark through and removes the gate. Returns false if the gate is shut.</summary>
    public bool TryPass()
    {
        if (!isOpen) return false;
        Object.KillTweens();
        Object.FadeTo(0, 0.25f).Then(() => Object.Active = false);
        return true;
    }

    public int type => isOpen ? 1 : 0;      // old name

    sealed class Leaves : Graphic
    {
        const float ShortestLeaf = 7;

        static readonly SKColor iron = new(0xFFE9F4F2), dark = new(0xFF0A1116);

        /// <summary>0 while the leaves meet, 1 while the gate is wide open.</summary>
        public float Openness { get; set => Set(ref field, value); }

        public override SKRect DrawBounds(SKRect rect) => SKRect.Inflate(rect, 14, 28);

        public override void Draw(SKCanvas canvas, SKRect rect, float alpha)
        {
            DrawFrame(canvas, rect, alpha);
            var leafLength = ShortestLeaf + (Breadth / 2 - ShortestLeaf) * (1 - Openness);
            var leftPost = rect.MidX - Breadth / 2;
            var rightPost = rect.MidX + Breadth / 2;
            DrawLeaf(canvas, leftPost, leftPost, leafLength, rect.MidY, alpha);
            DrawLeaf(canvas, rightPost, rightPost - leafLength, leafLength, rect.MidY, alpha);
        }

        /// <summary>Draws a frame around both leaves, which shows that they belong together.</summary>
        void DrawFrame(SKCanvas canvas, SKRect rect, float alpha)
        {
            Brush.Style = SKPaintStyle.Stroke;
            Brush.StrokeWidth = 3;
            Brush.Color = iron.WithAlpha(120).Fade(alpha);
            canvas.DrawRoundRect(SKRect.Create(rect.MidX - 32, rect.MidY - 25, 64, 50), 10, 10, Brush);
            Brush.Style = SKPaintStyle.Fill;
        }

        void DrawLeaf(SKCanvas canvas, float post, float left, float length, float middle, float alpha)
        {
            var leaf = SKRect.Create(left, middle - 6, length, 12);
            Brush.Color = dark.Fade(alpha);
            canvas.DrawRoundRect(SKRect.Inflate(leaf, 3, 3), 5, 5, Brush);
            Brush.Color = iron.Fade(alpha);
            canvas.DrawRoundRect(leaf, 3, 3, Brush);
            canvas.DrawCircle(post, middle, 8, Brush);
        }
    }
}
