namespace Game;

/// <summary>Lets the player drag a panel by any part of it, within limits.</summary>
public sealed class UIDragDialog : Component, IBeginDrag, IDrag, IClickWithin
{
    Vector2 offset, home, beforeDrag;

    // Limits of the panel's position, in units from the centre of the screen.
    public Vector2 limitminpos, limitmaxpos;
    public bool islimit = true, iscandrag = true;

    protected override void Started()
    {
        home = Object.Position;
        beforeDrag = home;
    }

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

    /// <param name="isrealori">True to move the panel back to its first position, false to undo the last drag.</param>
    public void ResetPosition(bool isrealori) => Object.Position = isrealori ? home : beforeDrag;
}
