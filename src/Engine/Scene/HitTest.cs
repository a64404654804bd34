using System.Numerics;
using SkiaSharp;

namespace Engine;

/// <summary>
/// Finds the objects under a point. Searches the tree in the reverse of the order in which <see cref="Painter"/> draws it.
/// </summary>
sealed class HitTest(Stage stage)
{
    readonly List<SceneObject> found = [];
    readonly List<(SceneObject Object, int Order)> layered = [];
    SceneObject? ignored;
    bool findsOne;      // false to find all objects at the point

    /// <summary>
    /// Returns the objects at a point of the window, front to back, or only the first. The list is valid until the next search.
    /// </summary>
    /// <param name="except">This object and everything in it is ignored, such as the one that is being dragged.</param>
    public IReadOnlyList<SceneObject> Find(Vector2 pixel, SceneObject? except, bool firstOnly)
    {
        found.Clear();
        layered.Clear();
        ignored = except;
        findsOne = firstOnly;
        var point = new SKPoint(pixel.X, pixel.Y);
        // Objects with a layer lie in front of all others, so they are searched first.
        FindLayers(stage.Root, int.MinValue);
        foreach (var (o, _) in layered)
        {
            if (IsDone) return found;
            if (o.Parent!.ScreenMatrix.TryInvert(out var inverse)) Search(o, inverse.MapPoint(point));
        }
        if (!IsDone) Search(stage.Root, point);
        return found;
    }

    bool IsDone => findsOne && found.Count > 0;

    /// <summary>
    /// Collects the objects with a layer, topmost first. They are drawn
    /// after all others, and never below a layer that contains them.
    /// </summary>
    void FindLayers(SceneObject o, int order)
    {
        if (!o.Active || !o.Alive || !o.TakesPointer) return;
        if (o.Layer is { } layer)
        {
            order = Math.Max(order, layer);
            var index = 0;
            while (index < layered.Count && layered[index].Order > order) index++;
            layered.Insert(index, (o, order));      // in front of those with the same order, which are drawn earlier
        }
        for (var i = 0; i < o.Children.Count; i++) FindLayers(o.Children[i], order);
    }

    /// <summary>Adds everything in an object that is at the point to <see cref="found"/>, and then the object itself.</summary>
    /// <param name="point">Relative to the object's parent.</param>
    void Search(SceneObject o, SKPoint point)
    {
        if (!o.Active || !o.Alive || !o.TakesPointer || o == ignored) return;
        if (!o.LocalMatrix.TryInvert(out var inverse)) return;
        var local = inverse.MapPoint(point);
        var canReachChildren = o.ClipRadius is null || o.Rect.Contains(local);
        if (canReachChildren) SearchChildren(o, local);
        if (!IsDone && IsHit(o, local)) found.Add(o);
    }

    void SearchChildren(SceneObject o, SKPoint point)
    {
        for (var i = o.Children.Count - 1; i >= 0 && !IsDone; i--)
        {
            var hasOwnLayer = o.Children[i].Layer is not null;      // then Find searches it by itself
            if (!hasOwnLayer) Search(o.Children[i], point);
        }
    }

    static bool IsHit(SceneObject o, SKPoint point)
    {
        var rect = o.Rect;
        for (var i = 0; i < o.Components.Count; i++)
        {
            if (o.Components[i] is Graphic { TakesPointer: true } graphic && graphic.IsHit(point, rect)) return true;
        }
        return false;
    }
}
