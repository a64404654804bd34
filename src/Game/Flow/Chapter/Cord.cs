using System.Numerics;
using Engine;

namespace Game;

/// <summary>The coiled cord between a telephone and its receiver: it hangs, follows, and swings until it is at rest.</summary>
/// <param name="receiver">Where it is fixed, on something that moves.</param>
/// <param name="telephone">Where it ends, in the drawing.</param>
sealed class Cord(SceneObject receiver, Vector2 telephone) : Component
{
    const int Coils = 34, Corners = 8;
    const float Sag = 330, Radius = 13, Pull = 40, Drag = 1.3f;

    readonly Polyline coil = new() { Color = new(0xFF16302F), Width = 13 }, shine = new() { Color = new(0xFF7FAA9C), Width = 5 };
    Vector2 belly, speed;
    bool hangs;

    protected override void Started() => Object.Holds(coil, shine);

    protected override void Frame()
    {
        var at = receiver.ScreenMatrix.MapPoint(receiver.Rect.MidX, receiver.Rect.MidY);
        var (from, to) = (Object.FromScreen(new(at.X, at.Y)), new Vector2(telephone.X, -telephone.Y));
        var rest = (from + to) / 2 - new Vector2(90, Math.Max(170, Sag - Vector2.Distance(from, to) / 3));
        if (!hangs) (belly, hangs) = (rest, true);
        else if (Vector2.Distance(belly, rest) < 0.5f && speed.Length() < 4) return;
        speed += ((rest - belly) * Pull - speed * Drag) * Clock.Delta;
        belly += speed * Clock.Delta;
        coil.Points = shine.Points = [.. Enumerable.Range(0, Coils * Corners + 1).Select(i => Point(from, to, i))];
    }

    Vector2 Point(Vector2 from, Vector2 to, int i)
    {
        var t = (float)i / (Coils * Corners);
        var along = Vector2.Normalize((1 - t) * (belly - from) + t * (to - belly));
        var (sin, cos) = MathF.SinCos(i * MathF.Tau / Corners);
        return (1 - t) * (1 - t) * from + 2 * t * (1 - t) * belly + t * t * to + Radius * (sin * new Vector2(-along.Y, along.X) + 0.5f * cos * along);
    }
}
