using System.Numerics;
using SkiaSharp;

namespace Engine;

/// <summary>Finds the objects under a point. Searches the tree in the reverse of the order in which <see cref="Painter"/> draws it.</summary>
sealed class HitTest(Stage stage)
{
    readonly List<SceneObject> found = [];
    readonly List<(SceneObject Object, int Order)> layered = [];

    /// <summary>Returns the objects at a point of the window, front to back, or only the first. The list is valid until the next search.</summary>
    /// <param name="except">This object and everything in it is ignored, such as the one that is being dragged.</param>
    public IReadOnlyList<SceneObject> Find(Vector2 pixel, SceneObject? except, bool firstOnly)
    {
        found.Clear();
        layered.Clear();
        if (float.IsNaN(pixel.X)) return found;
        var point = new SKPoint(pixel.X, pixel.Y);
        FindLayers(stage.Root, int.MinValue);
        foreach (var (o, _) in layered)
        {
            if (!o.Parent!.ScreenMatrix.TryInvert(out var inverse)) continue;
            var isHit = Search(o, inverse.MapPoint(point), except, firstOnly, isLifted: true);
            if (isHit && firstOnly) return found;
        }
        Search(stage.Root, point, except, firstOnly, isLifted: false);
        return found;
    }

    /// <summary>Collects the objects with a layer, topmost first. They are drawn after all others, and never below a layer that contains them.</summary>
    void FindLayers(SceneObject o, int order)
    {
        if (!o.Active || !o.Alive || !o.TakesPointer) return;
        if (o.Layer is { } layer) order = Math.Max(order, layer);
        for (var i = o.Children.Count - 1; i >= 0; i--) FindLayers(o.Children[i], order);
        if (o.Layer is null) return;
        var index = 0;
        while (index < layered.Count && layered[index].Order >= order) index++;
        layered.Insert(index, (o, order));
    }

    /// <param name="isLifted">True for an object with a layer, which is searched by itself and not with its parent.</param>
    bool Search(SceneObject o, SKPoint point, SceneObject? except, bool firstOnly, bool isLifted)
    {
        if (!o.Active || !o.Alive || !o.TakesPointer || o == except || o.Layer is not null && !isLifted) return false;
        if (!o.LocalMatrix.TryInvert(out var inverse)) return false;
        var local = inverse.MapPoint(point);
        var rect = o.Rect;
        if (o.Clip is null || rect.Contains(local))
            for (var i = o.Children.Count - 1; i >= 0; i--)
            {
                var isHit = Search(o.Children[i], local, except, firstOnly, isLifted: false);
                if (isHit && firstOnly) return true;
            }
        for (var i = 0; i < o.Components.Count; i++)
        {
            if (o.Components[i] is not Graphic { TakesPointer: true } graphic || !graphic.IsHit(local, rect)) continue;
            found.Add(o);
            return true;
        }
        return false;
    }
}
