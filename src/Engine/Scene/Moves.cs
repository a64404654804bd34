using System.Numerics;
using SkiaSharp;

namespace Engine;

/// <summary>Tweens of scene objects.</summary>
public static class Moves
{
    public static Tween MoveTo(this SceneObject o, float x, float y, float time) =>
        Tween.From(o, time, () => o.Position, (from, t) => o.Position = Vector2.Lerp(from, new Vector2(x, y), t));

    public static Tween MoveXTo(this SceneObject o, float x, float time) =>
        Tween.From(o, time, () => o.X, (from, t) => o.X = from + (x - from) * t);

    public static Tween MoveYTo(this SceneObject o, float y, float time) =>
        Tween.From(o, time, () => o.Y, (from, t) => o.Y = from + (y - from) * t);

    /// <summary>Moves to a position in units of the whole screen, whatever the transforms of its parents are.</summary>
    public static Tween MoveWorldTo(this SceneObject o, Vector2 to, float time) =>
        Tween.From(o, time, () => o.WorldPosition, (from, t) => o.WorldPosition = Vector2.Lerp(from, to, t));

    public static Tween SizeTo(this SceneObject o, float width, float height, float time) =>
        Tween.From(o, time, () => o.Size, (from, t) => o.Size = Vector2.Lerp(from, new Vector2(width, height), t));

    public static Tween ScaleTo(this SceneObject o, float x, float y, float time) =>
        Tween.From(o, time, () => o.Scale, (from, t) => o.Scale = Vector2.Lerp(from, new Vector2(x, y), t));

    public static Tween ScaleTo(this SceneObject o, float scale, float time) => o.ScaleTo(scale, scale, time);

    /// <summary>Makes the object grow and shrink once, to confirm a click or attract attention.</summary>
    public static void Pulse(this SceneObject o, float by = 1.05f) => o.ScaleTo(by, 0.12f).Then(() => o.ScaleTo(1, 0.25f));

    /// <summary>Rotates the shorter way. For half a turn, the sign of the angle decides.</summary>
    public static Tween RotateTo(this SceneObject o, float degrees, float time)
    {
        return Tween.From(o, time, () => o.Rotation, Turn);

        void Turn(float from, float progress)
        {
            var turn = (degrees - from) % 360;
            var isLongWay = Math.Abs(turn) > 180;
            if (isLongWay) turn -= 360 * Math.Sign(turn);
            o.Rotation = from + turn * progress;
        }
    }

    /// <summary>Fades the object and everything below it.</summary>
    public static Tween FadeTo(this SceneObject o, float alpha, float time) =>
        Tween.From(o, time, () => o.Alpha, (from, t) => o.Alpha = from + (alpha - from) * t);

    /// <summary>Lets the object and everything below it appear, from transparent.</summary>
    public static Tween FadeIn(this SceneObject o, float time)
    {
        o.Alpha = 0;
        return o.FadeTo(1, time);
    }

    public static Tween ColorTo(this Graphic g, SKColor to, float time) =>
        Tween.From(g.Object, time, () => g.Color, (from, t) => g.Color = from.Mix(to, t));

    /// <summary>Moves through the points at a constant speed. A closed path ends where it began.</summary>
    /// <param name="straight">False for a smooth curve.</param>
    public static Tween PathTo(
        this SceneObject o, IReadOnlyList<Vector2> points, float time, bool straight = false, bool closed = false)
    {
        return Tween.From(o, time, MakePath, MoveAlong);

        SKPathMeasure MakePath()
        {
            List<Vector2> stops = [o.Position, .. points];
            if (closed) stops.Add(o.Position);
            return new SKPathMeasure(PathThrough(stops, straight));
        }

        void MoveAlong(SKPathMeasure path, float progress)
        {
            var distance = path.Length * Math.Clamp(progress, 0, 1);
            if (path.GetPosition(distance, out var place)) o.Position = new Vector2(place.X, place.Y);
        }
    }

    static SKPath PathThrough(List<Vector2> points, bool straight)
    {
        static SKPoint Point(Vector2 p) => new(p.X, p.Y);
        using var path = new SKPathBuilder();
        path.MoveTo(Point(points[0]));
        for (var i = 1; i < points.Count; i++)
        {
            Vector2 from = points[i - 1], to = points[i];
            if (straight)
            {
                path.LineTo(Point(to));
                continue;
            }
            // A Catmull-Rom spline: at each point, the curve is parallel to the line between the neighbours.
            Vector2 beforeFrom = points[Math.Max(i - 2, 0)], afterTo = points[Math.Min(i + 1, points.Count - 1)];
            path.CubicTo(Point(from + (to - beforeFrom) / 6), Point(to - (afterTo - from) / 6), Point(to));
        }
        return path.Detach();
    }

    /// <summary>Stops all tweens of the object without completing them.</summary>
    public static void KillTweens(this SceneObject o)
    {
        foreach (var tween in Stage.Current.Tweens) if (tween.Target == o) tween.Kill();
    }
}
