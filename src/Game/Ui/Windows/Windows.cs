using Engine;

namespace Game;

/// <summary>The windows over the desktop: the one way to open one, and to find it again.</summary>
public static class Windows
{
    static HomeScene Home => gameManager.homeScene!;

    /// <summary>Opens a window that has its look in its own class, before all others.</summary>
    /// <param name="prepare">Tells the window what to show; runs before its <c>Started</c>.</param>
    public static T Open<T>(Action<T>? prepare = null) where T : Component
    {
        var window = Templates.Create<T>(Home.dialogtool);
        prepare?.Invoke(window);
        Show(window.Object);
        return window;
    }

    /// <summary>Opens the window of a path that stands in a table; null when nothing has that path.</summary>
    /// <param name="isTool">It belongs to the dock; else to the screens of the chapter, which lie above the tools.</param>
    public static SceneObject? Open(string path, bool isTool = false)
    {
        if (Templates.Create(path, isTool ? Home.dialogtool : Home.middle) is not { } window) return null;
        Show(window);
        return window;
    }

    /// <summary>Opens the screen of that path, or brings it to the front when it is open.</summary>
    public static void Bring(string path)
    {
        if (Find(path) is { } open) CustomDialog.BringToFront(open); else Open(path);
    }

    static void Show(SceneObject window)
    {
        window.Parent!.ToFront();
        window.Get<CustomDialog>()?.Show();
    }

    /// <summary>The frontmost open window of that kind.</summary>
    public static T? Find<T>() where T : Component => All.Select(o => o.Get<T>()).LastOrDefault(window => window is not null);

    /// <summary>The frontmost open window that was made from that path.</summary>
    public static SceneObject? Find(string path) => All.LastOrDefault(o => o.Name == Templates.NameOf(path));

    /// <summary>All open windows, from back to front; not those that are closing.</summary>
    public static IEnumerable<SceneObject> All => WithClosing.Where(o => o.Get<CustomDialog>() is not { IsClosing: true });

    static IEnumerable<SceneObject> WithClosing => gameManager.homeScene is not { } home ? [] :
        home.ground.Children.Concat(home.dialogtool.Children).Concat(home.middle.Children).Concat(home.otherdialogpanel.Children).Where(o => o.Alive);

    /// <summary>Those for which calls of the story wait; one that is closing may be about to hand over to another.</summary>
    internal static IEnumerable<CustomDialog> HoldingCalls => WithClosing.Select(o => o.Get<CustomDialog>()).OfType<CustomDialog>().Where(window => window.HoldsCalls);

    /// <summary>Whichever layer was used last lies in front.</summary>
    static IEnumerable<SceneObject> BackToFront => gameManager.homeScene?.middle.Parent!.Children.SelectMany(layer => layer.Children) ?? [];

    static bool IsOpen(CustomDialog? window) => window is { IsClosing: false, Object.ActiveInTree: true } and not NewBrowserDialog { isminimize: true };

    /// <summary>The window before all others.</summary>
    internal static CustomDialog? Front => BackToFront.Select(o => o.Get<CustomDialog>()).LastOrDefault(IsOpen);

    /// <summary>Puts away what lies in front: something over a window's page, the window, or the evidence box. False when there is nothing, or it has to stay.</summary>
    internal static bool DismissFront()
    {
        var box = Home.Evidence;
        var front = BackToFront.LastOrDefault(o => o == box.Object ? box.isshow : o.Get<CustomDialog>() is { btn_close: not null } window && IsOpen(window));
        if (front?.GetBelow<EscapeKey>().Select(key => key.Object.Get<Button>()!).LastOrDefault(button => button.CanClick) is { } button)
        {
            button.Press();
            return true;
        }
        if (front != box.Object) return front?.Get<CustomDialog>()!.Dismiss() == true;
        box.Hide();
        return true;
    }

    /// <summary>A window shares this place on the screen.</summary>
    public static bool LieAt(SkiaSharp.SKRect place) => All.Any(window => window.Get<CustomDialog>()?.bk.ScreenRect.IntersectsWith(place) == true);

    /// <summary>True if an open window covers part of the panel.</summary>
    internal static bool Cover(SceneObject panel, SkiaSharp.SKRect area) =>
        BackToFront.SkipWhile(o => o != panel).Select(o => o.Get<CustomDialog>()).Any(window => IsOpen(window) && window!.bk.ScreenRect.IntersectsWith(area));
}
