using System.Numerics;
using Engine;

namespace Game;

/// <summary>A panel that the player moves by any part of it, within limits.</summary>
public sealed class UIDragDialog : Component, IBeginDrag, IDrag, IClickWithin
{
    Vector2 offset, home, beforeDrag;

    /// <summary>Bounds of its place, in units from the middle of the screen.</summary>
    public Vector2 limitminpos, limitmaxpos;
    public bool islimit = true, iscandrag = true;

    protected override void Started() => home = beforeDrag = Object.Position;

    public void BeginDrag(PointerEvent e)
    {
        Object.ToFront();
        beforeDrag = Object.Position;
        offset = Object.WorldPosition - e.World;
    }

    public void Drag(PointerEvent e)
    {
        if (!iscandrag) return;
        var to = e.World + offset;
        Object.WorldPosition = islimit ? Vector2.Clamp(to, limitminpos, limitmaxpos) : to;
    }

    void IClickWithin.ClickWithin() => Object.ToFront();

    /// <summary>Back to where it was first, or before the last drag.</summary>
    public void ResetPosition(bool isrealori) => Object.Position = isrealori ? home : beforeDrag;
}
