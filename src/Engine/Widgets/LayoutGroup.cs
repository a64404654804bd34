using System.Numerics;

namespace Engine;

public enum Flow { Down, Right }

/// <summary>Places its children one after the other, starting in the upper left corner, and sizes itself to them if asked.</summary>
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

    /// <summary>Sizes the object along the flow to its content.</summary>
    public bool FitsAlong { get; init; } = true;

    /// <summary>Sizes the object across the flow to its broadest child.</summary>
    public bool FitsAcross { get; init; }

    /// <summary>Makes all children as broad as the group, across the flow.</summary>
    public bool Stretches { get; init; }

    /// <summary>Number of children after which a new column (or row) begins; 0 = never.</summary>
    public int WrapAfter { get; init; }

    /// <summary>Alignment of children across the flow: 0 = left or top, 0.5 = middle.</summary>
    public float CrossAlign { get; init; }

    void Set<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        Rearrange();
    }

    public void Arrange()
    {
        if (Frozen) return;
        var down = Flow == Flow.Down;
        var size = Object.Size;
        float along = down ? Top : Left, cross = down ? Left : Top, thickest = 0, longest = along;
        var count = 0;
        if (FitsAcross)
        {
            foreach (var child in Object.Children)
                if (IsPlaced(child)) thickest = Math.Max(thickest, AcrossFlow(child.SizeDelta) * AcrossFlow(child.Scale));
            size = down ? size with { X = thickest + Left + Right } : size with { Y = thickest + Top + Bottom };
            Object.FitTo(size);
            thickest = 0;
        }
        var breadth = down ? size.X - Left - Right : size.Y - Top - Bottom;
        foreach (var child in Object.Children)
        {
            if (!IsPlaced(child)) continue;
            if (WrapAfter > 0 && count > 0 && count % WrapAfter == 0)
            {
                along = down ? Top : Left;
                cross += thickest + Spacing;
                thickest = 0;
            }
            child.AnchorMin = child.AnchorMax = new Vector2(0, 1);
            if (Stretches && down) child.GiveWidth(breadth);
            if (Stretches && !down) child.GiveHeight(breadth);
            var childSize = child.SizeDelta * child.Scale;
            var offset = WrapAfter == 0 ? (breadth - AcrossFlow(childSize)) * CrossAlign : 0;
            var corner = down ? new Vector2(cross + offset, -along) : new Vector2(along, -cross - offset);
            child.Position = new Vector2(corner.X + childSize.X * child.Pivot.X, corner.Y - childSize.Y * (1 - child.Pivot.Y));
            along += AlongFlow(childSize) + Spacing;
            longest = Math.Max(longest, along);
            thickest = Math.Max(thickest, AcrossFlow(childSize));
            count++;
        }
        if (!FitsAlong) return;
        size = Object.Size;
        var length = longest - (count > 0 ? Spacing : 0) + (down ? Bottom : Right);
        var fullBreadth = cross + thickest + (down ? Right : Bottom);
        if (WrapAfter == 0) fullBreadth = AcrossFlow(size);
        Object.FitTo(down ? new(fullBreadth, length) : new(length, fullBreadth));

        float AlongFlow(Vector2 v) => down ? v.Y : v.X;
        float AcrossFlow(Vector2 v) => down ? v.X : v.Y;
    }

    static bool IsPlaced(SceneObject child) => child.Active && child.Alive && child.Get<LayoutIgnored>() is null;
}

/// <summary>Excludes its object from layout groups.</summary>
public sealed class LayoutIgnored : Component;
