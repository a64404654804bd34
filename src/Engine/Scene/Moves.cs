using System.Numerics;
using SkiaSharp;

namespace Engine;

/// <summary>Tweens of scene objects and placing them.</summary>
public static class Moves
{
    public static Tween MoveTo(this SceneObject o, float x, float y, float time)
    {
        var from = o.Position;
        return Tween.Run(o, time, t => o.Position = Vector2.Lerp(from, new Vector2(x, y), t));
    }

    public static Tween MoveXTo(this SceneObject o, float x, float time)
    {
        var from = o.X;
        return Tween.Run(o, time, t => o.X = from + (x - from) * t);
    }

    public static Tween MoveYTo(this SceneObject o, float y, float time)
    {
        var from = o.Y;
        return Tween.Run(o, time, t => o.Y = from + (y - from) * t);
    }

    /// <summary>Moves in units of the whole screen, whatever the parents do.</summary>
    public static Tween MoveWorldTo(this SceneObject o, Vector2 to, float time)
    {
        var from = o.WorldPosition;
        return Tween.Run(o, time, t => o.WorldPosition = Vector2.Lerp(from, to, t));
    }

    public static Tween SizeTo(this SceneObject o, float width, float height, float time)
    {
        var from = o.Size;
        return Tween.Run(o, time, t => o.Size = Vector2.Lerp(from, new Vector2(width, height), t));
    }

    public static Tween ScaleTo(this SceneObject o, float x, float y, float time)
    {
        var from = o.Scale;
        return Tween.Run(o, time, t => o.Scale = Vector2.Lerp(from, new Vector2(x, y), t));
    }

    public static Tween ScaleTo(this SceneObject o, float scale, float time) => o.ScaleTo(scale, scale, time);

    /// <summary>Turns the shorter way.</summary>
    public static Tween RotateTo(this SceneObject o, float degrees, float time)
    {
        var from = o.Rotation;
        var way = ((degrees - from) % 360 + 540) % 360 - 180;
        return Tween.Run(o, time, t => o.Rotation = from + way * t);
    }

    /// <summary>Fades the object with all below it.</summary>
    public static Tween FadeTo(this SceneObject o, float alpha, float time)
    {
        var from = o.Alpha;
        return Tween.Run(o, time, t => o.Alpha = from + (alpha - from) * t);
    }

    public static Tween ColorTo(this Graphic g, SKColor to, float time)
    {
        var from = g.Color;
        return Tween.Run(g.Object, time, t => g.Color = from.Mix(to, t));
    }

    /// <summary>Walks through the points on a smooth curve.</summary>
    public static Tween PathTo(this SceneObject o, IReadOnlyList<Vector2> points, float time)
    {
        var all = new List<Vector2> { o.Position };
        all.AddRange(points);
        return Tween.Run(o, time, t =>
        {
            var at = Math.Clamp(t, 0, 1) * (all.Count - 1);
            var i = Math.Min((int)at, all.Count - 2);
            o.Position = CatmullRom(all[Math.Max(i - 1, 0)], all[i], all[i + 1], all[Math.Min(i + 2, all.Count - 1)], at - i);
        });
    }

    static Vector2 CatmullRom(Vector2 a, Vector2 b, Vector2 c, Vector2 d, float t) =>
        0.5f * (2 * b + (c - a) * t + (2 * a - 5 * b + 4 * c - d) * t * t + (3 * b - a - 3 * c + d) * t * t * t);

    /// <summary>Ends all tweens of the object without completing them.</summary>
    public static void KillTweens(this SceneObject o) => Stage.Current.Tweens.Kill(o);

    public static SKColor Mix(this SKColor from, SKColor to, float t) => new(
        Mix(from.Red, to.Red, t), Mix(from.Green, to.Green, t), Mix(from.Blue, to.Blue, t), Mix(from.Alpha, to.Alpha, t));

    static byte Mix(byte a, byte b, float t) => (byte)Math.Clamp(MathF.Round(a + (b - a) * t), 0, 255);

    public static SKColor Fade(this SKColor color, float alpha) =>
        alpha >= 1 ? color : color.WithAlpha((byte)Math.Clamp(MathF.Round(color.Alpha * alpha), 0, 255));

    // --- placing -----------------------------------------------------------------------------------------------

    /// <summary>Places around the middle of the parent (or of its anchor).</summary>
    public static T At<T>(this T component, float x, float y, float width, float height) where T : Component
    {
        component.Object.At(x, y, width, height);
        return component;
    }

    public static SceneObject At(this SceneObject o, float x, float y, float width, float height)
    {
        o.Position = new Vector2(x, y);
        o.SizeDelta = new Vector2(width, height);
        return o;
    }

    public static SceneObject At(this SceneObject o, float x, float y)
    {
        o.Position = new Vector2(x, y);
        return o;
    }

    public static T At<T>(this T component, float x, float y) where T : Component
    {
        component.Object.Position = new Vector2(x, y);
        return component;
    }

    /// <summary>Anchors and pivot in one point: (0, 0) is the lower left corner, (1, 1) the upper right one.</summary>
    public static T Pin<T>(this T component, float x, float y) where T : Component
    {
        component.Object.Pin(x, y);
        return component;
    }

    public static SceneObject Pin(this SceneObject o, float x, float y)
    {
        o.AnchorMin = o.AnchorMax = o.Pivot = new Vector2(x, y);
        return o;
    }

    /// <summary>Fills the parent, with these margins.</summary>
    public static T Fill<T>(this T component, float left = 0, float top = 0, float right = 0, float bottom = 0) where T : Component
    {
        component.Object.Fill(left, top, right, bottom);
        return component;
    }

    public static SceneObject Fill(this SceneObject o, float left = 0, float top = 0, float right = 0, float bottom = 0)
    {
        o.AnchorMin = Vector2.Zero;
        o.AnchorMax = Vector2.One;
        o.SizeDelta = new Vector2(-left - right, -top - bottom);
        o.Position = new Vector2(left - (left + right) * o.Pivot.X, bottom - (top + bottom) * o.Pivot.Y);
        return o;
    }

    /// <summary>Stretches along the top edge of the parent.</summary>
    public static T Top<T>(this T component, float height, float left = 0, float top = 0, float right = 0) where T : Component
    {
        var o = component.Object;
        o.Pivot = new Vector2(0.5f, 1);
        o.AnchorMin = new Vector2(0, 1);
        o.AnchorMax = Vector2.One;
        o.SizeDelta = new Vector2(-left - right, height);
        o.Position = new Vector2((left - right) / 2, -top);
        return component;
    }

    /// <summary>Stretches along the bottom edge of the parent.</summary>
    public static T Bottom<T>(this T component, float height, float left = 0, float bottom = 0, float right = 0) where T : Component
    {
        var o = component.Object;
        o.Pivot = new Vector2(0.5f, 0);
        o.AnchorMin = Vector2.Zero;
        o.AnchorMax = new Vector2(1, 0);
        o.SizeDelta = new Vector2(-left - right, height);
        o.Position = new Vector2((left - right) / 2, bottom);
        return component;
    }

    public static T Name<T>(this T component, string name) where T : Component { component.Object.Name = name; return component; }
    public static T Tag<T>(this T component, string tag) where T : Component { component.Object.Tag = tag; return component; }
    public static T Hide<T>(this T component) where T : Component { component.Object.Active = false; return component; }

    /// <summary>Puts objects below this one.</summary>
    public static T Holds<T>(this T component, params IEnumerable<SceneObject> content) where T : Component
    {
        foreach (var o in content) component.Object.Add(o);
        return component;
    }

    public static SceneObject Holds(this SceneObject o, params IEnumerable<SceneObject> content)
    {
        foreach (var c in content) o.Add(c);
        return o;
    }
}
