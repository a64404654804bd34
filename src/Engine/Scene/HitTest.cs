using System.Numerics;
using SkiaSharp;

namespace Engine;

/// <summary>Finds what lies under a point: the tree of objects, searched in the opposite order of its drawing by <see cref="Painter"/>.</summary>
sealed class HitTest(Stage stage)
{
    readonly List<SceneObject> found = [];
    readonly List<(SceneObject Object, int Order)> lifted = [];

    /// <summary>The objects at a point of the window, front to back, or only the first. The list holds until the next search.</summary>
    /// <param name="except">It and all that is in it are passed over, such as what is being dragged.</param>
    public IReadOnlyList<SceneObject> Find(Vector2 pixel, SceneObject? except, bool firstOnly)
    {
        found.Clear();
        lifted.Clear();
        if (float.IsNaN(pixel.X)) return found;
        var point = new SKPoint(pixel.X, pixel.Y);
        FindLayers(stage.Root, int.MinValue);
        foreach (var (o, _) in lifted)
            if (o.Parent!.ScreenMatrix.TryInvert(out var inverse) && Search(o, inverse.MapPoint(point), except, firstOnly, true) && firstOnly) return found;
        Search(stage.Root, point, except, firstOnly, false);
        return found;
    }

    /// <summary>Layers are drawn last, so they are hit first: the highest before the others, and none below the layer that holds it.</summary>
    void FindLayers(SceneObject o, int order)
    {
        if (!o.Active || !o.Alive || !o.TakesPointer) return;
        if (o.Layer is { } layer) order = Math.Max(order, layer);
        for (var i = o.Children.Count - 1; i >= 0; i--) FindLayers(o.Children[i], order);
        if (o.Layer is null) return;
        var place = 0;
        while (place < lifted.Count && lifted[place].Order >= order) place++;
        lifted.Insert(place, (o, order));
    }

    bool Search(SceneObject o, SKPoint point, SceneObject? except, bool firstOnly, bool isLifted)
    {
        if (!o.Active || !o.Alive || !o.TakesPointer || o == except || o.Layer is not null && !isLifted) return false;
        if (!o.LocalMatrix.TryInvert(out var inverse)) return false;
        var local = inverse.MapPoint(point);
        var rect = o.Rect;
        if (o.Clip is null || rect.Contains(local))
            for (var i = o.Children.Count - 1; i >= 0; i--)
                if (Search(o.Children[i], local, except, firstOnly, false) && firstOnly) return true;
        for (var i = 0; i < o.Components.Count; i++)
        {
            if (o.Components[i] is not Graphic { TakesPointer: true } graphic || !graphic.Meets(local, rect)) continue;
            found.Add(o);
            return true;
        }
        return false;
    }
}
