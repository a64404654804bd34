using System.Numerics;
using Engine;

namespace Game;

/// <summary>A handle, such as a title bar, by which the player drags a window.</summary>
public sealed class DragDialog : Component, IBeginDrag, IDrag
{
    Vector2 offset;

    /// <summary>The window to move.</summary>
    public required SceneObject m_rt;
    SceneObject Window => m_rt;

    public bool iscandrag = true;

    public void BeginDrag(PointerEvent e)
    {
        CustomDialog.BringToFront(Window);
        offset = Window.WorldPosition - e.World;
    }

    public void Drag(PointerEvent e)
    {
        if (iscandrag) MoveTo(ClampToScreen(e.World) + offset);
    }

    /// <summary>
    /// Moves the window, but keeps the whole handle below the top bar, so that the close button stays reachable.
    /// </summary>
    void MoveTo(Vector2 position)
    {
        Window.WorldPosition = position;
        var handleTop = Object.WorldPosition.Y + (1 - Object.Pivot.Y) * Object.Height;
        var lowerEdgeOfBar = Stage.Current.Root.Height / 2 - HomeScene.Bar;       // from the middle of the screen
        var excess = handleTop - lowerEdgeOfBar;
        if (excess > 0) Window.WorldPosition -= new Vector2(0, excess);
    }

    protected override void Enabled() => Stage.Current.Resized += KeepOnScreen;
    protected override void Disabled() => Stage.Current.Resized -= KeepOnScreen;

    /// <summary>Moves the handle back onto the screen after the screen became smaller.</summary>
    void KeepOnScreen()
    {
        var handle = Object.WorldPosition;
        var wayBack = ClampToScreen(handle) - handle;
        MoveTo(Window.WorldPosition + wayBack);
    }

    /// <summary>
    /// The pointer may leave the game's window or be over the dock. The handle
    /// stays outside of both, or it could never be grabbed again.
    /// </summary>
    static Vector2 ClampToScreen(Vector2 pointer)
    {
        const float margin = 12;
        // Positions count from the middle of the screen, so the opposite corner is the negative one.
        var upperRight = Stage.Current.Root.Size / 2 - new Vector2(margin);
        var lowerLeft = new Vector2(HomeScene.Dock, 0) - upperRight;        // right of the dock, which is at the left edge
        return Vector2.Clamp(pointer, lowerLeft, upperRight);
    }
}
