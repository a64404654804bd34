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

    /// <summary>
    /// Returns the objects at a point of the window, front to back, or only the first. The list is valid until the next search.
    /// </summary>
    /// <param name="except">This object and everything in it is ignored, such as the one that is being dragged.</param>
    public IReadOnlyList<SceneObject> Find(Vector2 pixel, SceneObject? except, bool firstOnly)
    {
        found.Clear();
        layered.Clear();
        var point = new SKPoint(pixel.X, pixel.Y);
        // Objects with a layer lie in front of all others: they are searched first, and skipped when their parents are searched.
        FindLayers(stage.Root, int.MinValue);
        foreach (var (o, _) in layered)
        {
            if (!o.Parent!.ScreenMatrix.TryInvert(out var inverse)) continue;
            Search(o, inverse.MapPoint(point), except, firstOnly, isLayersTurn: true);
            if (firstOnly && found.Count > 0) return found;
        }
        Search(stage.Root, point, except, firstOnly, isLayersTurn: false);
        return found;
    }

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

    /// <summary>
    /// Adds the object, and those in it, to <see cref="found"/> if they are at the point; or only the frontmost of them.
    /// </summary>
    /// <param name="isLayersTurn">True when an object with a layer is
    /// searched by itself. It is skipped when its parent is searched.</param>
    void Search(SceneObject o, SKPoint point, SceneObject? except, bool firstOnly, bool isLayersTurn)
    {
        if (!o.Active || !o.Alive || !o.TakesPointer || o == except) return;
        if (o.Layer is not null && !isLayersTurn) return;
        if (!o.LocalMatrix.TryInvert(out var inverse)) return;
        var local = inverse.MapPoint(point);
        var rect = o.Rect;
        if (o.ClipRadius is null || rect.Contains(local))
            for (var i = o.Children.Count - 1; i >= 0; i--)
            {
                Search(o.Children[i], local, except, firstOnly, isLayersTurn: false);
                if (firstOnly && found.Count > 0) return;
            }
        for (var i = 0; i < o.Components.Count; i++)
        {
            if (o.Components[i] is not Graphic { TakesPointer: true } graphic || !graphic.IsHit(local, rect)) continue;
            found.Add(o);
            return;
        }
    }
}
