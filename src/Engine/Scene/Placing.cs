using System.Numerics;

namespace Engine;

/// <summary>Something that a layout can place: an object, or a component, which stands for its object.</summary>
public interface IPlaceable
{
    SceneObject Object { get; }
}

/// <summary>
/// Sets the position and size of an object, its name and its children. All methods return what they are
/// called on, so that a template can chain them. Distances from an edge or a corner count into the parent.
/// </summary>
public static class Placing
{
    // --- from a corner, or from the middle of an edge ------------------------------------------------------------

    public static T FromTopLeft<T>(this T o, float left, float top) where T : IPlaceable => o.Pin(0, 1).At(left, -top);
    public static T FromTopRight<T>(this T o, float right, float top) where T : IPlaceable => o.Pin(1, 1).At(-right, -top);
    public static T FromBottomLeft<T>(this T o, float left, float bottom) where T : IPlaceable => o.Pin(0, 0).At(left, bottom);
    public static T FromBottomRight<T>(this T o, float right, float bottom) where T : IPlaceable => o.Pin(1, 0).At(-right, bottom);
    public static T FromTop<T>(this T o, float top) where T : IPlaceable => o.Pin(0.5f, 1).At(0, -top);
    public static T FromBottom<T>(this T o, float bottom) where T : IPlaceable => o.Pin(0.5f, 0).At(0, bottom);
    public static T FromLeft<T>(this T o, float left) where T : IPlaceable => o.Pin(0, 0.5f).At(left, 0);
    public static T FromRight<T>(this T o, float right) where T : IPlaceable => o.Pin(1, 0.5f).At(-right, 0);

    public static T FromTopLeft<T>(this T o, float left, float top, float width, float height) where T : IPlaceable => o.FromTopLeft(left, top).Sized(width, height);
    public static T FromTopRight<T>(this T o, float right, float top, float width, float height) where T : IPlaceable => o.FromTopRight(right, top).Sized(width, height);
    public static T FromBottomLeft<T>(this T o, float left, float bottom, float width, float height) where T : IPlaceable => o.FromBottomLeft(left, bottom).Sized(width, height);
    public static T FromBottomRight<T>(this T o, float right, float bottom, float width, float height) where T : IPlaceable => o.FromBottomRight(right, bottom).Sized(width, height);
    public static T FromTop<T>(this T o, float top, float width, float height) where T : IPlaceable => o.FromTop(top).Sized(width, height);
    public static T FromBottom<T>(this T o, float bottom, float width, float height) where T : IPlaceable => o.FromBottom(bottom).Sized(width, height);
    public static T FromLeft<T>(this T o, float left, float width, float height) where T : IPlaceable => o.FromLeft(left).Sized(width, height);
    public static T FromRight<T>(this T o, float right, float width, float height) where T : IPlaceable => o.FromRight(right).Sized(width, height);

    // --- from the middle of the parent, or from the anchors --------------------------------------------------------

    /// <summary>Places the object relative to the middle of its parent (or its anchor). Here y counts upwards.</summary>
    public static T At<T>(this T o, float x, float y, float width, float height) where T : IPlaceable => o.At(x, y).Sized(width, height);

    public static T At<T>(this T o, float x, float y) where T : IPlaceable
    {
        o.Object.Position = new Vector2(x, y);
        return o;
    }

    static T Sized<T>(this T o, float width, float height) where T : IPlaceable
    {
        o.Object.SizeDelta = new Vector2(width, height);
        return o;
    }

    /// <summary>Puts anchors and pivot at one point: (0, 0) is the lower left corner, (1, 1) the upper right one.</summary>
    public static T Pin<T>(this T o, float x, float y) where T : IPlaceable
    {
        o.Object.AnchorMin = o.Object.AnchorMax = o.Object.Pivot = new Vector2(x, y);
        return o;
    }

    /// <summary>Puts the anchors at one point of the parent; the pivot stays.</summary>
    public static T Anchor<T>(this T o, float x, float y) where T : IPlaceable
    {
        o.Object.AnchorMin = o.Object.AnchorMax = new Vector2(x, y);
        return o;
    }

    // --- stretched over the parent, or along an edge -----------------------------------------------------------------

    /// <summary>Fills the parent, except for a margin on all sides.</summary>
    public static T Fill<T>(this T o, float margin) where T : IPlaceable => o.Fill(margin, margin, margin, margin);

    /// <summary>Fills the parent, except for these margins.</summary>
    public static T Fill<T>(this T o, float left = 0, float top = 0, float right = 0, float bottom = 0) where T : IPlaceable
    {
        var pivot = o.Object.Pivot;
        o.Object.AnchorMin = Vector2.Zero;
        o.Object.AnchorMax = Vector2.One;
        o.Object.SizeDelta = new Vector2(-left - right, -top - bottom);
        // The position is that of the pivot. In x it shifts by `left` if the pivot
        // is at the left edge, by `-right` at the right edge, and evenly in between.
        return o.At(left - (left + right) * pivot.X, bottom - (top + bottom) * pivot.Y);
    }

    /// <summary>Stretches along the top edge of the parent.</summary>
    /// <param name="sides">Margin on both sides.</param>
    public static T AlongTop<T>(this T o, float height, float top = 0, float left = 0, float right = 0, float sides = 0) where T : IPlaceable =>
        o.AlongEdge(edgeY: 1, -top, height, left + sides, right + sides);

    /// <summary>Stretches along the bottom edge of the parent.</summary>
    /// <param name="sides">Margin on both sides.</param>
    public static T AlongBottom<T>(this T o, float height, float bottom = 0, float left = 0, float right = 0, float sides = 0) where T : IPlaceable =>
        o.AlongEdge(edgeY: 0, bottom, height, left + sides, right + sides);

    static T AlongEdge<T>(this T o, int edgeY, float y, float height, float left, float right) where T : IPlaceable
    {
        o.Object.Pivot = new Vector2(0.5f, edgeY);
        o.Object.AnchorMin = new Vector2(0, edgeY);
        o.Object.AnchorMax = new Vector2(1, edgeY);
        return o.At((left - right) / 2, y, -left - right, height);
    }

    /// <summary>Stretches along the left edge of the parent.</summary>
    public static T AlongLeft<T>(this T o, float width, float left = 0, float top = 0, float bottom = 0, float sides = 0) where T : IPlaceable =>
        o.AlongSide(edgeX: 0, left, width, top + sides, bottom + sides);

    /// <summary>Stretches along the right edge of the parent.</summary>
    public static T AlongRight<T>(this T o, float width, float right = 0, float top = 0, float bottom = 0, float sides = 0) where T : IPlaceable =>
        o.AlongSide(edgeX: 1, -right, width, top + sides, bottom + sides);

    static T AlongSide<T>(this T o, int edgeX, float x, float width, float top, float bottom) where T : IPlaceable
    {
        o.Object.Pivot = new Vector2(edgeX, 0.5f);
        o.Object.AnchorMin = new Vector2(edgeX, 0);
        o.Object.AnchorMax = new Vector2(edgeX, 1);
        return o.At(x, (bottom - top) / 2, width, -top - bottom);
    }

    // --- name and children -------------------------------------------------------------------------------------------

    public static T Name<T>(this T o, string name) where T : IPlaceable { o.Object.Name = name; return o; }
    public static T Tag<T>(this T o, string tag) where T : IPlaceable { o.Object.Tag = tag; return o; }
    public static T Hide<T>(this T o) where T : IPlaceable { o.Object.Active = false; return o; }

    /// <summary>Adds children to the object.</summary>
    public static T WithChildren<T>(this T o, params IEnumerable<SceneObject> content) where T : IPlaceable
    {
        foreach (var child in content) o.Object.Add(child);
        return o;
    }
}
