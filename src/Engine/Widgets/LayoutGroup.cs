using System.Numerics;

namespace Engine;

public enum Flow { Down, Right }

/// <summary>Places its children one after the other, from the upper left corner, and sizes itself to them if asked.</summary>
public sealed class LayoutGroup : Component, IArranges
{
    public Flow Flow { get; init; }
    public float Spacing { get; set => Set(ref field, value); }
    public float Left { get; set => Set(ref field, value); }
    public float Top { get; set => Set(ref field, value); }
    public float Right { get; set => Set(ref field, value); }
    public float Bottom { get; set => Set(ref field, value); }

    /// <summary>True leaves children where they are, so that they can be moved.</summary>
    public bool Frozen { get; set => Set(ref field, value); }

    /// <summary>Sizes the object along the flow to its content; with <see cref="WrapAfter"/>, in both directions.</summary>
    public bool FitsAlong { get; init; } = true;

    /// <summary>Sizes the object across the flow to its broadest child.</summary>
    public bool FitsAcross { get; init; }

    /// <summary>Makes all children as broad as the group, across the flow.</summary>
    public bool Stretches { get; init; }

    /// <summary>Number of children after which a new column (or row) begins; 0 = never.</summary>
    public int WrapAfter { get; init; }

    /// <summary>Alignment of children across the flow: 0 = left or top, 0.5 = middle.</summary>
    public float CrossAlign { get; init; }

    void Set<T>(ref T field, T value) { if (Fields.TrySet(ref field, value)) Rearrange(); }

    // "Along" is the direction of the flow, "across" the other one.
    bool IsDown => Flow == Flow.Down;
    float Along(Vector2 v) => IsDown ? v.Y : v.X;
    float Across(Vector2 v) => IsDown ? v.X : v.Y;
    Vector2 ToVector(float along, float across) => IsDown ? new(across, along) : new(along, across);

    /// <summary>
    /// Places the children, and sizes the group to them if asked. Its length is
    /// along the flow, down or to the right; its breadth is in the other direction.
    /// </summary>
    public void Arrange()
    {
        if (Frozen) return;
        var (nearMargin, farMargin) = IsDown ? (Left, Right) : (Top, Bottom);       // on both sides of the flow
        var breadth = Across(Object.Size);
        if (FitsAcross)
        {
            breadth = BroadestChild() + nearMargin + farMargin;
            Object.FitTo(ToVector(Along(Object.Size), breadth));
        }
        var (endAlong, endAcross) = PlaceChildren(breadth - nearMargin - farMargin);
        if (!FitsAlong) return;
        var length = endAlong + (IsDown ? Bottom : Right);
        var isWrapped = WrapAfter > 0;      // the breadth then depends on the number of lines; otherwise it stays
        breadth = isWrapped ? endAcross + farMargin : Across(Object.Size);
        Object.FitTo(ToVector(length, breadth));
    }

    /// <summary>
    /// Places the children one after the other. Returns where the longest
    /// line ends along the flow, and where the last line ends across it.
    /// </summary>
    /// <param name="breadth">Room across the flow.</param>
    (float Along, float Across) PlaceChildren(float breadth)
    {
        var (startAlong, startAcross) = IsDown ? (Top, Left) : (Left, Top);
        var along = startAlong;         // where the next child begins
        var across = startAcross;
        var longestEnd = along;         // where the longest line ends; at first with the gap behind its last child
        var lineBreadth = 0f;           // of the broadest child in this line
        var count = 0;
        foreach (var child in Object.Children)
        {
            if (!IsPlaced(child)) continue;
            var isLineFull = WrapAfter > 0 && count > 0 && count % WrapAfter == 0;
            if (isLineFull)
            {
                along = startAlong;
                across += lineBreadth + Spacing;
                lineBreadth = 0;
            }
            var childSize = PlaceChild(child, along, across, breadth);
            along += Along(childSize) + Spacing;
            longestEnd = Math.Max(longestEnd, along);
            lineBreadth = Math.Max(lineBreadth, Across(childSize));
            count++;
        }
        if (count > 0) longestEnd -= Spacing;       // no gap follows the last child
        return (longestEnd, across + lineBreadth);
    }

    /// <summary>Places a child at this distance along and across the flow, stretches it if asked, and returns its size.</summary>
    Vector2 PlaceChild(SceneObject child, float along, float across, float breadth)
    {
        if (Stretches && IsDown) child.GiveWidth(breadth);
        if (Stretches && !IsDown) child.GiveHeight(breadth);
        var size = child.SizeDelta * child.Scale;
        if (WrapAfter == 0) across += (breadth - Across(size)) * CrossAlign;
        var corner = ToVector(along, across);       // the upper left one, y down
        var pivotX = corner.X + size.X * child.Pivot.X;
        var pivotY = corner.Y + size.Y * (1 - child.Pivot.Y);       // pivots count from the bottom
        child.AnchorMin = child.AnchorMax = new Vector2(0, 1);
        child.Position = new Vector2(pivotX, -pivotY);
        return size;
    }

    /// <summary>The size of the largest child in the direction across the flow.</summary>
    float BroadestChild()
    {
        var broadest = 0f;
        foreach (var child in Object.Children)
            if (IsPlaced(child)) broadest = Math.Max(broadest, Across(child.SizeDelta) * Across(child.Scale));
        return broadest;
    }

    static bool IsPlaced(SceneObject child) => child.Active && child.Alive && child.Get<LayoutIgnored>() is null;
}

/// <summary>Excludes its object from layout groups.</summary>
public sealed class LayoutIgnored : Component;
