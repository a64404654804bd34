using System.Numerics;

namespace Engine;

/// <summary>Sets the position and size of an object, its name and its children. All methods return the object, so that a template can chain them.</summary>
public static class Placing
{
    /// <summary>Places the object relative to the middle of its parent (or its anchor).</summary>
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

    /// <summary>Puts anchors and pivot at one point: (0, 0) is the lower left corner, (1, 1) the upper right one.</summary>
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

    /// <summary>Puts the anchors at one point of the parent; the pivot stays.</summary>
    public static T Anchor<T>(this T component, float x, float y) where T : Component
    {
        component.Object.Anchor(x, y);
        return component;
    }

    public static SceneObject Anchor(this SceneObject o, float x, float y)
    {
        o.AnchorMin = o.AnchorMax = new Vector2(x, y);
        return o;
    }

    /// <summary>Fills the parent, except for these margins.</summary>
    public static T Fill<T>(this T component, float left = 0, float top = 0, float right = 0, float bottom = 0) where T : Component
    {
        component.Object.Fill(left, top, right, bottom);
        return component;
    }

    /// <summary>Fills the parent, except for these margins.</summary>
    public static SceneObject Fill(this SceneObject o, float left = 0, float top = 0, float right = 0, float bottom = 0)
    {
        o.AnchorMin = Vector2.Zero;
        o.AnchorMax = Vector2.One;
        o.SizeDelta = new Vector2(-left - right, -top - bottom);
        // The position is that of the pivot. In x it shifts by `left` if the pivot is at the left edge, by `-right` at the right edge, and evenly in between.
        o.Position = new Vector2(left - (left + right) * o.Pivot.X, bottom - (top + bottom) * o.Pivot.Y);
        return o;
    }

    /// <summary>Stretches along the top edge of the parent.</summary>
    public static T Top<T>(this T component, float height, float left = 0, float top = 0, float right = 0) where T : Component
    {
        component.Object.Top(height, left, top, right);
        return component;
    }

    public static SceneObject Top(this SceneObject o, float height, float left = 0, float top = 0, float right = 0) => AlongEdge(o, edgeY: 1, height, left, -top, right);

    /// <summary>Stretches along the bottom edge of the parent.</summary>
    public static T Bottom<T>(this T component, float height, float left = 0, float bottom = 0, float right = 0) where T : Component
    {
        component.Object.Bottom(height, left, bottom, right);
        return component;
    }

    public static SceneObject Bottom(this SceneObject o, float height, float left = 0, float bottom = 0, float right = 0) => AlongEdge(o, edgeY: 0, height, left, bottom, right);

    /// <param name="edgeY">1 for the top edge of the parent, 0 for the bottom edge.</param>
    static SceneObject AlongEdge(SceneObject o, int edgeY, float height, float left, float y, float right)
    {
        o.Pivot = new Vector2(0.5f, edgeY);
        o.AnchorMin = new Vector2(0, edgeY);
        o.AnchorMax = new Vector2(1, edgeY);
        o.SizeDelta = new Vector2(-left - right, height);
        o.Position = new Vector2((left - right) / 2, y);
        return o;
    }

    /// <summary>Stretches along the left edge of the parent.</summary>
    public static T Left<T>(this T component, float width, float left = 0, float top = 0, float bottom = 0) where T : Component => AlongSide(component, edgeX: 0, width, left, top, bottom);

    /// <summary>Stretches along the right edge of the parent.</summary>
    public static T Right<T>(this T component, float width, float right = 0, float top = 0, float bottom = 0) where T : Component => AlongSide(component, edgeX: 1, width, -right, top, bottom);

    /// <param name="edgeX">0 for the left edge of the parent, 1 for the right edge.</param>
    static T AlongSide<T>(T component, int edgeX, float width, float x, float top, float bottom) where T : Component
    {
        var o = component.Object;
        o.Pivot = new Vector2(edgeX, 0.5f);
        o.AnchorMin = new Vector2(edgeX, 0);
        o.AnchorMax = new Vector2(edgeX, 1);
        o.SizeDelta = new Vector2(width, -top - bottom);
        o.Position = new Vector2(x, (bottom - top) / 2);
        return component;
    }

    public static T Name<T>(this T component, string name) where T : Component { component.Object.Name = name; return component; }
    public static SceneObject Name(this SceneObject o, string name) { o.Name = name; return o; }
    public static T Tag<T>(this T component, string tag) where T : Component { component.Object.Tag = tag; return component; }
    public static T Hide<T>(this T component) where T : Component { component.Object.Active = false; return component; }
    public static SceneObject Hide(this SceneObject o) { o.Active = false; return o; }

    /// <summary>Adds children to the object.</summary>
    public static T WithChildren<T>(this T component, params IEnumerable<SceneObject> content) where T : Component
    {
        foreach (var o in content) component.Object.Add(o);
        return component;
    }

    public static SceneObject WithChildren(this SceneObject o, params IEnumerable<SceneObject> content)
    {
        foreach (var c in content) o.Add(c);
        return o;
    }
}
