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
    /// Moves the window, but not under the bar at the top of the screen: the whole
    /// handle stays below the bar. World positions count up from the middle of the screen.
    /// </summary>
    void MoveTo(Vector2 position)
    {
        Window.WorldPosition = position;
        var handleTop = Object.WorldPosition.Y + (1 - Object.Pivot.Y) * Object.Height;
        var barBottom = Stage.Current.Root.Height / 2 - HomeScene.BarHeight;
        var overlap = handleTop - barBottom;
        if (overlap > 0) Window.WorldPosition -= new Vector2(0, overlap);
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
    /// Returns the nearest position at which the player can still grab the handle: on the screen,
    /// and not over the dock at its left edge. Positions count from the middle of the screen.
    /// </summary>
    static Vector2 ClampToScreen(Vector2 position)
    {
        const float margin = 12;
        var upperRight = Stage.Current.Root.Size / 2 - new Vector2(margin);
        var lowerLeft = -upperRight;
        lowerLeft.X += HomeScene.DockWidth;
        return Vector2.Clamp(position, lowerLeft, upperRight);
    }
}
