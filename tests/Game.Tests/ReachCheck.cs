using System.Numerics;
using Engine;
using SkiaSharp;

namespace Game.Tests;

/// <summary>
/// Checks that controls can be pressed wherever they are visible: at a grid of points over
/// each control a press has to reach it, unless another visible object covers it there.
/// </summary>
sealed class ReachCheck
{
    const int Grid = 9;         // points on each side of a control
    const float Slack = 5;      // a dead border narrower than this isn't noticed
    const byte Seen = 90, Veil = 20;       // minimum alpha of a visible control, and of an object that covers it

    /// <summary>Name of objects that glow beyond the object they belong to.</summary>
    const string Light = "light";

    readonly Robot robot;

    /// <summary>All visible objects, with their place in the drawing order.</summary>
    readonly Dictionary<SceneObject, int> drawn = [];

    /// <summary>Controls that can't be pressed in some places, and why, one per line.</summary>
    public static IEnumerable<string> DeadSpots(Robot robot)
    {
        var check = new ReachCheck(robot);
        foreach (var control in check.drawn.Keys.Where(o => IsControl(o) && CanBePressed(o)).ToArray())
        {
            var points = check.PointsOf(control).ToArray();
            var dead = points.Select(point => (point, Why: check.WhyNot(control, point))).Where(spot => spot.Why != "").ToArray();
            // A control that reacts nowhere is off.
            if (dead.Length > 0 && dead.Length < points.Length)
                yield return $"{dead.Length} of {points.Length} points of {control} are dead, such as {dead[0].point}: {dead[0].Why}";
        }
    }

    ReachCheck(Robot robot)
    {
        this.robot = robot;
        robot.Stage.Arrange();
        var lifted = new List<SceneObject>();
        List(robot.Stage.Root, isLifted: false);
        while (lifted.MinBy(o => o.Layer) is { } next)
        {
            lifted.Remove(next);
            List(next, isLifted: true);
        }

        void List(SceneObject o, bool isLifted)
        {
            if (!o.Active || !o.Alive || o.Alpha < 0.05f || o.Scale.X == 0 || o.Scale.Y == 0 || o.Name == Light) return;
            if (o.Layer is not null && !isLifted) { lifted.Add(o); return; }
            drawn[o] = drawn.Count;
            foreach (var child in o.Children) List(child, isLifted: false);
        }
    }

    /// <summary>Scroll views and the movable parts of windows don't look like controls.</summary>
    static bool IsControl(SceneObject o) =>
        o.Components.Any(c => c is IClick or IPointerDown or IDrag or IBeginDrag && c is not (ScrollView or DragDialog or HoverShowTitle));

    static bool CanBePressed(SceneObject o) =>
        o.Get<Button>() is not { CanClick: false } && o.Ancestors().Prepend(o).All(part => part.Interactable && part.TakesPointer);

    string WhyNot(SceneObject control, Vector2 at)
    {
        var why = WhyNotAt(control, at);
        return why == "" ? "" : WhyNotAt(control, at + Slack * Vector2.Normalize(Robot.Middle(control) - at));
    }

    string WhyNotAt(SceneObject control, Vector2 at)
    {
        var hit = robot.Stage.Input.Hit(at);
        if (hit?.IsIn(control) == true) return "";
        // An object that fills the screen blocks all of it, and so does one that has to be closed first.
        if (hit is not null && drawn.GetValueOrDefault(hit, -1) > drawn[control] && (hit.ScreenRect.Width >= robot.Host.Width || hit.Get<EscapeKey>() is not null))
            return "";
        return drawn.Any(other => other.Value > drawn[control] && !other.Key.IsIn(control) && other.Key.ScreenRect.Contains(at.X, at.Y) && IsSeen(other.Key, at)) ? "" : $"the pointer meets {hit?.ToString() ?? "nothing"}";
    }

    static bool IsSeen(SceneObject o, Vector2 at)
    {
        using var pixel = new SKBitmap(1, 1);
        Draw(pixel, [o], at);
        return pixel.GetPixel(0, 0).Alpha >= Veil;
    }

    /// <summary>All visible parts of a control, without other controls on it. A field includes its frame.</summary>
    IEnumerable<SceneObject> PartsOf(SceneObject o)
    {
        if (o.Get<InputField>() is not null && o.Parent!.Get<Panel>() is not null && o.Parent.Get<AutoFocus>() is null)
            yield return o.Parent;
        yield return o;
        foreach (var child in o.Children.Where(child => drawn.ContainsKey(child) && !IsControl(child)))
            foreach (var part in PartsOf(child)) yield return part;
    }

    IEnumerable<Vector2> PointsOf(SceneObject control)
    {
        var parts = PartsOf(control).ToArray();
        var area = SKRect.Empty;
        foreach (var o in parts)
            foreach (var graphic in Graphics(o))
                WithoutShadow(graphic, () => area = area.IsEmpty ? o.ScreenMatrix.MapRect(graphic.DrawBounds(o.Rect)) : SKRect.Union(area, o.ScreenMatrix.MapRect(graphic.DrawBounds(o.Rect))));
        area.Intersect(SKRect.Create(robot.Host.Width, robot.Host.Height));
        if (area.Width < Grid || area.Height < Grid) yield break;
        var from = new Vector2((int)area.Left, (int)area.Top);
        using var picture = new SKBitmap((int)area.Width, (int)area.Height);
        Draw(picture, parts, from);
        var pixels = picture.Pixels;
        for (var i = 0; i < Grid * Grid; i++)
        {
            int x = 1 + i % Grid * (picture.Width - 3) / (Grid - 1), y = 1 + i / Grid * (picture.Height - 3) / (Grid - 1), pixel = y * picture.Width + x;
            if (new[] { pixel, pixel - 1, pixel + 1, pixel - picture.Width, pixel + picture.Width }.All(near => pixels[near].Alpha >= Seen))
                yield return from + new Vector2(x + 0.5f, y + 0.5f);
        }
    }

    static IEnumerable<Graphic> Graphics(SceneObject o) =>
        o.Components.OfType<Graphic>().Where(graphic => graphic is { Visible: true, ReadsPixels: false } and not Area);

    static void Draw(SKBitmap picture, SceneObject[] parts, Vector2 from)
    {
        using var canvas = new SKCanvas(picture);
        var place = SKMatrix.CreateTranslation(-from.X, -from.Y);
        foreach (var o in parts)
        {
            canvas.Save();
            var alpha = o.Alpha;
            for (var part = o; part.Parent is { } above; part = above)
            {
                alpha *= above.Alpha;
                if (above.ClipRadius is not { } radius || part.Layer is not null) continue;
                canvas.SetMatrix(place.PreConcat(above.ScreenMatrix));
                canvas.ClipRoundRect(new SKRoundRect(above.Rect, radius));
            }
            canvas.SetMatrix(place.PreConcat(o.ScreenMatrix));
            foreach (var graphic in Graphics(o)) WithoutShadow(graphic, () => graphic.Draw(canvas, o.Rect, alpha));
            canvas.Restore();
        }
    }

    /// <summary>Calls `look` while the graphic has no shadow.</summary>
    static void WithoutShadow(Graphic graphic, Action look)
    {
        if (graphic is not Panel { Shadow: > 0 and var shadow } panel) { look(); return; }
        panel.Shadow = 0;
        look();
        panel.Shadow = shadow;
    }
}
