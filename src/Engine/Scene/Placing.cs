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
    extension<T>(T o) where T : IPlaceable
    {
        // --- from a corner, or from the middle of an edge -----------------------------------------------------------

        public T FromTopLeft(float left, float top) => o.Pin(0, 1).At(left, -top);
        public T FromTopRight(float right, float top) => o.Pin(1, 1).At(-right, -top);
        public T FromBottomLeft(float left, float bottom) => o.Pin(0, 0).At(left, bottom);
        public T FromBottomRight(float right, float bottom) => o.Pin(1, 0).At(-right, bottom);
        public T FromTop(float top) => o.Pin(0.5f, 1).At(0, -top);
        public T FromBottom(float bottom) => o.Pin(0.5f, 0).At(0, bottom);
        public T FromLeft(float left) => o.Pin(0, 0.5f).At(left, 0);
        public T FromRight(float right) => o.Pin(1, 0.5f).At(-right, 0);

        public T FromTopLeft(float left, float top, float width, float height) =>
            o.FromTopLeft(left, top).Sized(width, height);
        public T FromTopRight(float right, float top, float width, float height) =>
            o.FromTopRight(right, top).Sized(width, height);
        public T FromBottomLeft(float left, float bottom, float width, float height) =>
            o.FromBottomLeft(left, bottom).Sized(width, height);
        public T FromBottomRight(float right, float bottom, float width, float height) =>
            o.FromBottomRight(right, bottom).Sized(width, height);
        public T FromTop(float top, float width, float height) =>
            o.FromTop(top).Sized(width, height);
        public T FromBottom(float bottom, float width, float height) =>
            o.FromBottom(bottom).Sized(width, height);
        public T FromLeft(float left, float width, float height) =>
            o.FromLeft(left).Sized(width, height);
        public T FromRight(float right, float width, float height) =>
            o.FromRight(right).Sized(width, height);

        // --- from the middle of the parent, or from the anchors -----------------------------------------------------

        /// <summary>Places the object relative to the middle of its parent (or its anchor). Here y counts upwards.</summary>
        public T At(float x, float y, float width, float height) => o.At(x, y).Sized(width, height);

        public T At(float x, float y)
        {
            o.Object.Position = new Vector2(x, y);
            return o;
        }

        T Sized(float width, float height)
        {
            o.Object.SizeDelta = new Vector2(width, height);
            return o;
        }

        /// <summary>Puts anchors and pivot at one point: (0, 0) is the lower left corner, (1, 1) the upper right one.</summary>
        public T Pin(float x, float y)
        {
            o.Object.AnchorMin = o.Object.AnchorMax = o.Object.Pivot = new Vector2(x, y);
            return o;
        }

        /// <summary>Puts the anchors at one point of the parent; the pivot stays.</summary>
        public T Anchor(float x, float y)
        {
            o.Object.AnchorMin = o.Object.AnchorMax = new Vector2(x, y);
            return o;
        }

        // --- stretched over the parent, or along an edge ------------------------------------------------------------

        /// <summary>Fills the parent, except for a margin on all sides.</summary>
        public T Fill(float margin) => o.Fill(margin, margin, margin, margin);

        /// <summary>Fills the parent, except for these margins.</summary>
        public T Fill(float left = 0, float top = 0, float right = 0, float bottom = 0)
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
        public T AlongTop(float height, float top = 0, float left = 0, float right = 0, float sides = 0) =>
            o.AlongEdge(edgeY: 1, -top, height, left + sides, right + sides);

        /// <summary>Stretches along the bottom edge of the parent.</summary>
        /// <param name="sides">Margin on both sides.</param>
        public T AlongBottom(float height, float bottom = 0, float left = 0, float right = 0, float sides = 0) =>
            o.AlongEdge(edgeY: 0, bottom, height, left + sides, right + sides);

        T AlongEdge(int edgeY, float y, float height, float left, float right)
        {
            o.Object.Pivot = new Vector2(0.5f, edgeY);
            o.Object.AnchorMin = new Vector2(0, edgeY);
            o.Object.AnchorMax = new Vector2(1, edgeY);
            return o.At((left - right) / 2, y, -left - right, height);
        }

        /// <summary>Stretches along the left edge of the parent.</summary>
        public T AlongLeft(float width, float left = 0, float top = 0, float bottom = 0, float sides = 0) =>
            o.AlongSide(edgeX: 0, left, width, top + sides, bottom + sides);

        /// <summary>Stretches along the right edge of the parent.</summary>
        public T AlongRight(float width, float right = 0, float top = 0, float bottom = 0, float sides = 0) =>
            o.AlongSide(edgeX: 1, -right, width, top + sides, bottom + sides);

        T AlongSide(int edgeX, float x, float width, float top, float bottom)
        {
            o.Object.Pivot = new Vector2(edgeX, 0.5f);
            o.Object.AnchorMin = new Vector2(edgeX, 0);
            o.Object.AnchorMax = new Vector2(edgeX, 1);
            return o.At(x, (bottom - top) / 2, width, -top - bottom);
        }

        // --- name and children --------------------------------------------------------------------------------------

        public T Name(string name) { o.Object.Name = name; return o; }
        public T Tag(string tag) { o.Object.Tag = tag; return o; }
        public T Hide() { o.Object.Active = false; return o; }

        /// <summary>Cuts off what its children draw beyond the object's rectangle.</summary>
        public T ClipChildren(float cornerRadius = 0)
        {
            o.Object.ClipRadius = cornerRadius;
            return o;
        }

        /// <summary>Adds children to the object.</summary>
        public T WithChildren(params IEnumerable<SceneObject> content)
        {
            foreach (var child in content) o.Object.Add(child);
            return o;
        }
    }
}
