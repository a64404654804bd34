using System.Numerics;
using Engine;
using SkiaSharp;

namespace Game;

/// <summary>A gate across a wire. Its two leaves meet when it is shut, and leave a gap when it is open.</summary>
sealed class ZhadanDoor : Component
{
    const float Breadth = 46, Thickness = 14;

    readonly Leaves leaves = new();

    bool isOpen;

    /// <summary>0 while the gate is shut, 1 while it is open.</summary>
    public int type => isOpen ? 1 : 0;

    public static ZhadanDoor Make(Vector2 at, bool isWireVertical, bool isOpen)
    {
        var door = new ZhadanDoor { isOpen = isOpen }.Name("door");
        door.leaves.Openness = isOpen ? 1 : 0;
        door.Object.Rotation = isWireVertical ? 0 : 90;
        door.Object.With(door.leaves).With(new CollisionSensor());
        return door.At(at.X, at.Y, Breadth, Thickness);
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

    sealed class Leaves : Graphic
    {
        static readonly SKColor iron = new(0xFFE9F4F2), dark = new(0xFF0A1116);
        float openness;

        public float Openness { get => openness; set => Set(ref openness, value); }

        public override SKRect DrawBounds(SKRect rect) => SKRect.Inflate(rect, 14, 28);

        public override void Draw(SKCanvas canvas, SKRect rect, float alpha)
        {
            // A frame around both leaves shows that they belong together.
            Brush.Style = SKPaintStyle.Stroke;
            Brush.StrokeWidth = 3;
            Brush.Color = iron.WithAlpha(120).Fade(alpha);
            canvas.DrawRoundRect(SKRect.Create(rect.MidX - 32, rect.MidY - 25, 64, 50), 10, 10, Brush);
            Brush.Style = SKPaintStyle.Fill;
            var leafLength = 7 + (Breadth / 2 - 7) * (1 - openness);
            foreach (var side in new[] { -1, 1 })
            {
                var post = rect.MidX + side * Breadth / 2;
                var leaf = SKRect.Create(side < 0 ? post : post - leafLength, rect.MidY - 6, leafLength, 12);
                Brush.Color = dark.Fade(alpha);
                canvas.DrawRoundRect(SKRect.Inflate(leaf, 3, 3), 5, 5, Brush);
                Brush.Color = iron.Fade(alpha);
                canvas.DrawRoundRect(leaf, 3, 3, Brush);
                canvas.DrawCircle(post, rect.MidY, 8, Brush);
            }
        }
    }
}
