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

    /// <summary>Moves in units of the whole screen, whatever the parents do.</summary>
    public static Tween MoveWorldTo(this SceneObject o, Vector2 to, float time) =>
        Tween.From(o, time, () => o.WorldPosition, (from, t) => o.WorldPosition = Vector2.Lerp(from, to, t));

    public static Tween SizeTo(this SceneObject o, float width, float height, float time) =>
        Tween.From(o, time, () => o.Size, (from, t) => o.Size = Vector2.Lerp(from, new Vector2(width, height), t));

    public static Tween ScaleTo(this SceneObject o, float x, float y, float time) =>
        Tween.From(o, time, () => o.Scale, (from, t) => o.Scale = Vector2.Lerp(from, new Vector2(x, y), t));

    public static Tween ScaleTo(this SceneObject o, float scale, float time) => o.ScaleTo(scale, scale, time);

    /// <summary>It has felt a click, or something waits for it.</summary>
    public static void Nod(this SceneObject o, float by = 1.05f) => o.ScaleTo(by, 0.12f).Then(() => o.ScaleTo(1, 0.25f));

    /// <summary>Turns the shorter way; half a turn goes the way its sign says.</summary>
    public static Tween RotateTo(this SceneObject o, float degrees, float time) => Tween.From(o, time, () => o.Rotation, (from, t) =>
    {
        var way = (degrees - from) % 360;
        if (Math.Abs(way) > 180) way -= 360 * Math.Sign(way);
        o.Rotation = from + way * t;
    });

    /// <summary>Fades the object with all below it.</summary>
    public static Tween FadeTo(this SceneObject o, float alpha, float time) =>
        Tween.From(o, time, () => o.Alpha, (from, t) => o.Alpha = from + (alpha - from) * t);

    public static Tween ColorTo(this Graphic g, SKColor to, float time) =>
        Tween.From(g.Object, time, () => g.Color, (from, t) => g.Color = from.Mix(to, t));

    /// <summary>Walks at an even pace through the points, on a smooth curve or from corner to corner; a closed path ends where it began.</summary>
    public static Tween PathTo(this SceneObject o, IReadOnlyList<Vector2> points, float time, bool straight = false, bool closed = false) =>
        Tween.From(o, time, () => new SKPathMeasure(Way([o.Position, .. points, .. closed ? [o.Position] : Array.Empty<Vector2>()], straight)), (way, t) =>
        {
            if (way.GetPosition(way.Length * Math.Clamp(t, 0, 1), out var at)) o.Position = new Vector2(at.X, at.Y);
        });

    static SKPath Way(List<Vector2> points, bool straight)
    {
        static SKPoint Point(Vector2 p) => new(p.X, p.Y);
        using var way = new SKPathBuilder();
        way.MoveTo(Point(points[0]));
        for (var i = 1; i < points.Count; i++)
        {
            Vector2 from = points[i - 1], to = points[i];
            if (straight) way.LineTo(Point(to));
            else way.CubicTo(Point(from + (to - points[Math.Max(i - 2, 0)]) / 6), Point(to - (points[Math.Min(i + 1, points.Count - 1)] - from) / 6), Point(to));
        }
        return way.Detach();
    }

    /// <summary>Ends all tweens of the object without completing them.</summary>
    public static void KillTweens(this SceneObject o) => Stage.Current.Tweens.Kill(o);
}
