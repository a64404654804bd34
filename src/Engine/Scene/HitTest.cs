using System.Numerics;
using SkiaSharp;

namespace Engine;

/// <summary>Finds the objects at a point, front to back: the reverse of the order in which <see cref="Painter"/> draws.</summary>
sealed class HitTest(Stage stage)
{
    readonly List<SceneObject> found = [];
    readonly List<(SceneObject Object, int Layer)> layered = [];        // topmost first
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
        ListLayered(stage.Root, outerLayer: int.MinValue);
        foreach (var (o, _) in layered)
        {
            if (HasFoundEnough) return found;
            var canInvert = o.Parent!.ScreenMatrix.TryInvert(out var toParent);     // not if the scale is 0
            if (canInvert) Search(o, pointInParent: toParent.MapPoint(point));
        }
        if (!HasFoundEnough) Search(stage.Root, pointInParent: point);      // the root lies directly in the window
        return found;
    }

    /// <summary>True if only the first object is wanted, and was found.</summary>
    bool HasFoundEnough => findsOne && found.Count > 0;

    /// <summary>True if neither the object nor anything in it can be hit.</summary>
    bool IsSkipped(SceneObject o) => !o.Active || !o.Alive || !o.TakesPointer || o == ignored;

    /// <summary>Lists the objects that have a layer. One that lies inside a higher layer counts as equally high.</summary>
    void ListLayered(SceneObject o, int outerLayer)
    {
        if (IsSkipped(o)) return;
        var layer = Math.Max(outerLayer, o.Layer ?? int.MinValue);
        if (o.Layer is not null)
        {
            var index = 0;
            while (index < layered.Count && layered[index].Layer > layer) index++;
            layered.Insert(index, (o, layer));      // in front of those with the same layer, which are drawn earlier
        }
        for (var i = 0; i < o.Children.Count; i++) ListLayered(o.Children[i], layer);
    }

    /// <summary>Adds everything in an object that is at the point to <see cref="found"/>, and then the object itself.</summary>
    void Search(SceneObject o, SKPoint pointInParent)
    {
        if (IsSkipped(o)) return;
        if (!o.LocalMatrix.TryInvert(out var toObject)) return;     // its scale is 0
        var point = toObject.MapPoint(pointInParent);
        var isOutsideClip = o.ClipRadius is not null && !o.Rect.Contains(point);
        if (!isOutsideClip) SearchChildren(o, point);
        if (!HasFoundEnough && IsHit(o, point)) found.Add(o);
    }

    void SearchChildren(SceneObject o, SKPoint point)
    {
        for (var i = o.Children.Count - 1; i >= 0 && !HasFoundEnough; i--)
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
