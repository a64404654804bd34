namespace Game;

/// <summary>The base of every window: opens and closes with an animation, and comes to the front when clicked.</summary>
public abstract class CustomDialog : Component, IClickWithin
{
    internal const float GrowTime = 0.2f;

    /// <summary>The frame, which grows when the window opens.</summary>
    public SceneObject bk = null!;

    /// <summary>The content, which appears once the frame has its full size.</summary>
    public SceneObject content = null!;

    // Size of the open frame.
    public float width = 960, height = 640;

    /// <summary>True if a click brings the window to the front.</summary>
    public bool isneedtolastSibling = true;

    /// <summary>The window's rectangle on the screen once it is fully open, in pixels.</summary>
    internal SKRect ScreenArea
    {
        get
        {
            float left = -bk.Pivot.X * width, top = (bk.Pivot.Y - 1) * height;      // from the frame's pivot, y downwards
            return bk.ScreenMatrix.MapRect(SKRect.Create(left, top, width, height));
        }
    }

    Tween? growing;

    /// <summary>True while the closing animation runs; <see cref="Windows"/> no longer finds the window.</summary>
    public bool IsClosing { get; private set; }

    /// <summary>
    /// True while calls of the story wait for this window. When it is set to
    /// false, or the window has closed, waiting calls arrive in the next step.
    /// </summary>
    public bool DelaysCalls { get; set; }

    /// <summary>True if the window would show more when opened again: the dock then replaces it.</summary>
    public virtual bool IsOutdated => false;

    /// <summary>The window's default position, to which the dock moves it back.</summary>
    internal Vector2 DefaultPosition { get; private set; }

    public Button? btn_close
    {
        get;
        set
        {
            field = value;
            if (value is not null) value.Clicked += Close;
        }
    }

    /// <summary>Called before the frame grows, to prepare the content.</summary>
    protected virtual void BeforeShowSize() { }

    /// <summary>Called when the frame has grown, for what needs its full size or makes a sound.</summary>
    protected virtual void AfterShowSize() { }

    /// <summary>Called when the window begins to close.</summary>
    protected virtual void Closing() { }

    // --- opening -----------------------------------------------------------------------------------------------

    /// <summary>
    /// Opens the window after it was created: the empty frame grows, and then the
    /// content fades in. Meanwhile the pictures are rendered in the background.
    /// </summary>
    public void Show()
    {
        SetDefaultPosition();
        BeforeShowSize();
        gameManager.CancelDrag();
        CluePanel.CloseAll();
        Stage.Current.Input.Lock(this);       // until the frame has grown
        Object.Active = true;
        var rendering = RenderPictures();
        growing = bk.SizeTo(width, height, GrowTime).Then(ShowContent);

        void ShowContent()
        {
            Stage.Current.Input.Unlock(this);
            content.Active = true;
            content.With(new ShowWhenReady(fadeTime: 0.12f, rendering));
            AfterShowSize();
        }
    }

    /// <summary>
    /// Lowers the window if it would cut the news headline on the desktop in two, and remembers where the window opens.
    /// </summary>
    void SetDefaultPosition()
    {
        var isOnDesktop = Object.Parent is { } layer && layer == gameManager.homeScene?.ToolLayer;
        if (isOnDesktop) Object.Y -= HomeScene.LoweringOf(Object, width, height);
        DefaultPosition = Object.Position;
    }

    /// <summary>Moves the window to another default position, unless the player has moved it.</summary>
    internal void MoveAside(float x)
    {
        if (Object.Position != DefaultPosition) return;
        DefaultPosition = DefaultPosition with { X = x };
        Object.Position = DefaultPosition;
    }

    /// <summary>
    /// Starts to render the pictures in the background. To measure them
    /// in their final size, the frame gets its full size for a moment.
    /// </summary>
    Coroutine RenderPictures()
    {
        var startSize = bk.SizeDelta;
        bk.SizeDelta = new(width, height);
        var rendering = Run(Image.Prepare(content));
        bk.SizeDelta = startSize;
        return rendering;
    }

    /// <summary>Opens the window in the place of an outdated one of the same kind, without animation.</summary>
    internal void Replace(CustomDialog old)
    {
        SetDefaultPosition();
        var movedByPlayer = old.Object.Position - old.DefaultPosition;
        Object.Position = DefaultPosition + movedByPlayer;
        Object.Index = old.Object.Index;        // as far in front as the old window
        BeforeShowSize();
        bk.SizeDelta = new(width, height);
        content.Active = true;
        Delay(0, AfterShowSize);        // in the next frame, because Started has to run first
        old.Object.Destroy();
    }

    // --- closing -----------------------------------------------------------------------------------------------

    /// <summary>Closes the window with its sound, and stops all other sounds.</summary>
    public void Close()
    {
        if (IsClosing) return;
        Hide();
        gameManager.soundManager.Stop();
        gameManager.soundManager.PlaySound(Sounds.WindowCloses);
    }

    /// <summary>Handles Escape: presses the close button. Returns false if that is missing or disabled.</summary>
    internal virtual bool Dismiss()
    {
        if (btn_close is not { CanClick: true } cross) return false;
        cross.Press();
        return true;
    }

    /// <summary>True if Escape goes to this window before it opens the menu, even during a contest or a phone call.</summary>
    internal virtual bool WantsEscape => false;

    /// <summary>Closes the window without a sound.</summary>
    public void Hide()
    {
        if (IsClosing) return;
        IsClosing = true;
        Closing();
        Stage.Current.Input.Unlock(this);       // the window may still be opening, which locks the input
        growing?.Kill();
        PutContentIntoFrame();
        bk.SizeTo(0, 0, GrowTime).Then(Object.Destroy);
    }

    /// <summary>
    /// Moves the content into the frame, which clips the content while the frame
    /// shrinks. The content stays visible if it was, but takes no more input.
    /// </summary>
    void PutContentIntoFrame()
    {
        content.StaysVisible = content.Active;      // is drawn even when it is inactive
        content.Active = false;
        var size = content.Size;
        bk.Add(content.Pin(0.5f, 0.5f).At(0, 0, size.X, size.Y));
        content.ToBack();       // behind the title bar and the border
    }

    // --- in front ----------------------------------------------------------------------------------------------

    public void SetFront()
    {
        if (isneedtolastSibling) BringToFront(Object);
    }

    void IClickWithin.ClickWithin() => SetFront();

    /// <summary>
    /// Brings a window in front of all others, including the evidence box. During a break-in, the layer of alerts stays behind.
    /// </summary>
    internal static void BringToFront(SceneObject window)
    {
        if (window.Parent is { } layer && ComesToFront(layer)) layer.ToFront();
        window.ToFront();
    }

    /// <summary>
    /// True if this layer of the desktop comes to the front together with a window in it.
    /// These are the layers of tools and of other windows and, except during a break-in, that of alerts.
    /// </summary>
    static bool ComesToFront(SceneObject layer)
    {
        if (gameManager.homeScene is not { } home) return false;
        var holdsAlerts = layer == home.AlertLayer;
        if (holdsAlerts) return !home.IsBreakInOpen;
        return layer == home.ToolLayer || layer == home.WindowLayer;
    }
}
