namespace Game;

/// <summary>Opens and finds the windows on the desktop.</summary>
public static class Windows
{
    /// <summary>Creates a window of this class and opens it in front of all others.</summary>
    /// <param name="prepare">Sets what the window shows, before the window opens.</param>
    public static T Open<T>(Action<T>? prepare = null) where T : Component
    {
        var window = Templates.Create<T>(Home.ToolLayer);
        prepare?.Invoke(window);
        Show(window.Object);
        return window;
    }

    /// <summary>Opens this window in front of all others.</summary>
    public static T Open<T>(T window) where T : Component
    {
        window.Name(Templates.NameOf(Templates.PathOf<T>()));
        Home.ToolLayer.Add(window);
        Show(window.Object);
        return window;
    }

    /// <summary>
    /// Opens the window with this template path, for paths from a table. Returns null if there is no such template.
    /// </summary>
    /// <param name="isTool">True for tools of the dock; false for screens of the chapter, which lie above the tools.</param>
    public static SceneObject? Open(string path, bool isTool = false)
    {
        var layer = isTool ? Home.ToolLayer : Home.WindowLayer;
        var window = Templates.Create(path, layer);
        if (window is not null) Show(window);
        return window;
    }

    /// <summary>Opens the screen with this template path, or brings it to the front if it is open.</summary>
    public static void OpenOrFocus(string path)
    {
        if (Find(path) is { } open) CustomDialog.BringToFront(open);
        else Open(path);
    }

    static void Show(SceneObject window)
    {
        window.Parent!.ToFront();
        window.Get<CustomDialog>()?.Show();
    }

    /// <summary>Returns the frontmost open window of this class.</summary>
    public static T? Find<T>() where T : Component =>
        All.Select(o => o.Get<T>()).LastOrDefault(window => window is not null);

    /// <summary>Returns the frontmost open window with this template path.</summary>
    public static SceneObject? Find(string path) => All.LastOrDefault(o => o.Name == Templates.NameOf(path));

    /// <summary>All open windows, from back to front; without those that are closing.</summary>
    public static IEnumerable<SceneObject> All => WithClosing.Where(o => o.Get<CustomDialog>() is not { IsClosing: true });

    static IEnumerable<SceneObject> WithClosing
    {
        get
        {
            if (gameManager.homeScene is not { } home) return [];
            SceneObject[] layers = [home.contestLayer, home.ToolLayer, home.WindowLayer, home.AlertLayer];
            return layers.SelectMany(layer => layer.Children).Where(o => o.Alive);
        }
    }

    /// <summary>The windows for which calls wait. Includes closing ones, since they may be followed by another.</summary>
    internal static IEnumerable<CustomDialog> DelayingCalls =>
        WithClosing.Select(o => o.Get<CustomDialog>()).OfType<CustomDialog>().Where(window => window.DelaysCalls);

    /// <summary>All objects in the window layers, in z-order: the layer that was used last is in front.</summary>
    static IEnumerable<SceneObject> BackToFront =>
        gameManager.homeScene?.WindowLayer.Parent!.Children.SelectMany(layer => layer.Children) ?? [];

    static bool IsOpen(CustomDialog? window) =>
        window is { IsClosing: false, Object.ActiveInTree: true } and not NewBrowserDialog { isminimize: true };

    /// <summary>The frontmost open window.</summary>
    internal static CustomDialog? Front => BackToFront.Select(o => o.Get<CustomDialog>()).LastOrDefault(IsOpen);

    /// <summary>
    /// Handles Escape: closes the frontmost window or the evidence box, whichever is in front. If the window has
    /// a button marked with <see cref="EscapeKey"/>, such as "Back", presses that instead.
    /// </summary>
    /// <returns>False if nothing can be closed.</returns>
    internal static bool DismissFront()
    {
        var evidenceBox = Home.Evidence;
        var front = BackToFront.LastOrDefault(CanBeClosed);
        if (front is null) return false;
        var escapeButton = FindEscapeButton(front);
        if (escapeButton is not null) escapeButton.Press();
        else if (front == evidenceBox.Object) evidenceBox.Hide();
        else return front.Get<CustomDialog>()!.Dismiss();
        return true;

        bool CanBeClosed(SceneObject o)
        {
            if (o == evidenceBox.Object) return evidenceBox.IsOpen;
            return o.Get<CustomDialog>() is { btn_close: not null } window && IsOpen(window);
        }
    }

    /// <summary>Returns the frontmost button marked with <see cref="EscapeKey"/> that can be pressed.</summary>
    internal static Button? FindEscapeButton(SceneObject window) =>
        window.GetBelow<EscapeKey>().Select(key => key.Object.Get<Button>()!).LastOrDefault(button => button.CanClick);

    /// <summary>True if an open window overlaps this part of the screen.</summary>
    public static bool AnyAt(SkiaSharp.SKRect place) =>
        All.Any(window => window.Get<CustomDialog>()?.bk.ScreenRect.IntersectsWith(place) == true);

    /// <summary>True if a window in front of the panel overlaps this part of it.</summary>
    internal static bool AnyInFrontOf(SceneObject panel, SkiaSharp.SKRect area)
    {
        var panelAndInFront = BackToFront.SkipWhile(o => o != panel);
        return panelAndInFront.Skip(1).Any(IsOpenInArea);

        bool IsOpenInArea(SceneObject o)
        {
            var window = o.Get<CustomDialog>();
            return IsOpen(window) && window!.bk.ScreenRect.IntersectsWith(area);
        }
    }
}
