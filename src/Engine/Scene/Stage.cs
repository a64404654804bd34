using System.Numerics;
using SkiaSharp;

namespace Engine;

/// <summary>The running game: the object tree, the scenes, the order of a step, and the picture.</summary>
public sealed class Stage
{
    /// <summary>Size of the screen for which all is laid out. Screens of other shapes show more at two of their edges.</summary>
    public const float DesignWidth = 1920, DesignHeight = 1080;

    /// <summary>Smallest size of any text in points, however small the window is.</summary>
    const float MinPoints = 11;

    /// <summary>
    /// Preferred smallest size in points, comfortable in Chinese, too; used as
    /// long as it isn't more than this many units, for which layouts have room.
    /// </summary>
    const float ComfortablePoints = 13, MaxComfortableUnits = 19.5f;

    static Stage? current;

    /// <summary>The newest stage; a headless one if there is none.</summary>
    public static Stage Current => current ??= new Stage(new HeadlessHost((int)DesignWidth, (int)DesignHeight));

    readonly List<Component> toStart = [], withFrame = [];
    readonly List<Coroutine> routines = [];
    readonly List<ScheduledCall> scheduledCalls = [];
    readonly List<SceneObject> destroyed = [];
    readonly List<InputEvent> events = [];
    string? nextScene;

    public Stage(Host host)
    {
        Host = host;
        current = this;
        Clock.IsPaused = false;     // the stage before, in tests, may have paused it
        painter = new Painter(this);
        Input = new Input(this);
        Root = new SceneObject("Root");
        Scene = new SceneObject("Scene");
        Persistent = new SceneObject("Persistent") { Layer = 1000 };
        Resize();
        Root.EnterStage();
        Root.Add(Scene, Persistent);
        Stretch(Scene);
        Stretch(Persistent);
    }

    public Host Host { get; }
    public Input Input { get; }
    public SceneObject Root { get; }

    /// <summary>Contains the current scene. Loading another scene replaces it.</summary>
    public SceneObject Scene { get; private set; }

    /// <summary>Contains what survives a change of scene. It is drawn above the scene and all its layers.</summary>
    public SceneObject Persistent { get; }

    public string SceneName { get; private set; } = "";
    public bool Quitting { get; private set; }
    public List<Filter> Filters { get; } = [];
    public SKColor Background { get; set; } = new(0x0B, 0x10, 0x18);

    /// <summary>Pixels per unit.</summary>
    public float Zoom { get; private set; } = 1;

    /// <summary>Called when the player closes the window. Return false to keep it open.</summary>
    public Func<bool>? ConfirmClose { get; set; }

    /// <summary>Called once before the game ends, however it ends.</summary>
    public event Action? Ending;

    /// <summary>Raised before the scene is left.</summary>
    public event Action? SceneUnloading;

    /// <summary>Raised when the player comes back from another program.</summary>
    public event Action? FocusReturned;
    internal void RaiseFocusReturned() => FocusReturned?.Invoke();

    public event Action? Resized;

    internal List<Tween> Tweens { get; } = [];

    // --- requests for a new picture ----------------------------------------------------------------------------

    readonly Painter painter;
    bool layoutDirty = true;

    /// <summary>Requests layout and a repaint, after an object has moved, appeared or disappeared.</summary>
    internal static void Rearrange(SceneObject o)
    {
        if (!o.OnStage) return;
        Current.layoutDirty = true;
        Current.painter.Invalidate(o);
    }

    /// <summary>Requests a repaint of an object that keeps its place.</summary>
    internal static void Repaint(SceneObject o) { if (o.OnStage) Current.painter.Invalidate(o); }

    /// <summary>Marks the whole screen as changed. For a single component use <see cref="Component.Repaint"/>.</summary>
    public void InvalidateScreen() => painter.InvalidateAll(pixelWidth, pixelHeight);

    public bool NeedsPicture => painter.IsPictureRequested || Filters.Exists(f => f.On);

    // --- one step ----------------------------------------------------------------------------------------------

    public void Quit() => Quitting = true;

    /// <summary>Ends the game: destroys the scene, and then everything that survives scenes.</summary>
    public void End()
    {
        Ending?.Invoke();
        foreach (var o in new[] { Scene, Persistent }) if (o.OnStage) o.RemoveFromStage();
    }

    /// <summary>
    /// Advances the game by one step: input, <see cref="Component.Started"/>,
    /// <see cref="Component.Frame"/>, coroutines, delayed calls, tweens, destroyed objects, in this order.
    /// </summary>
    public void Step(double seconds = Clock.Step)
    {
        Clock.Advance(seconds);
        events.Clear();
        var isClosing = !Host.Pump(events);
        if (isClosing)
        {
            var isConfirmed = ConfirmClose?.Invoke() ?? true;
            if (isConfirmed) Quit();
        }
        if (Host.Width != pixelWidth || Host.Height != pixelHeight) Resize();
        if (layoutDirty) Arrange();
        Input.Step(events);

        StartNewComponents();
        CallFrames();
        StepAll(routines, seconds);
        StepAll(scheduledCalls, seconds);
        StepAll(Tweens, seconds);
        RemoveDestroyed();
        if (nextScene is not null) SwitchScene();
        StartNewComponents();     // components must have started before they are drawn
    }

    void CallFrames()
    {
        for (var i = 0; i < withFrame.Count; i++)
        {
            if (!IsPaused(withFrame[i].Object)) withFrame[i].CallFrame();
        }
        withFrame.RemoveAll(component => !component.WantsFrame);
    }

    /// <summary>Advances coroutines, calls or tweens by one step, except those of a paused scene.</summary>
    void StepAll<T>(List<T> all, double seconds) where T : TimedWork
    {
        var count = all.Count;      // what is added by this loop waits for the next step
        for (var i = 0; i < count; i++)
        {
            if (IsPaused(all[i].Target)) all[i].Postpone(seconds);
            else if (all[i].IsRunning) StepSafely(all[i]);
        }
        all.RemoveAll(work => !work.IsRunning);
    }

    static void StepSafely(TimedWork work)
    {
        try { work.Step(); }
        catch (Exception e) when (!Strict) { ReportError(e); }
    }

    void RemoveDestroyed()
    {
        foreach (var o in destroyed.ToArray())      // objects that are destroyed by this loop wait for the next step
        {
            destroyed.Remove(o);
            o.RemoveFromStage();
        }
    }

    /// <summary>
    /// True if the object belongs to the scene, and the scene is paused or will be left at the end of this step.
    /// Null, the target of a tween without an object, counts as a part of the scene.
    /// </summary>
    internal bool IsPaused(SceneObject? o)
    {
        var isSceneHalted = Clock.IsPaused || nextScene is not null;
        return isSceneHalted && o?.IsIn(Persistent) != true;
    }

    /// <summary>True in tests: an exception in game code ends the run instead of being logged.</summary>
    public static bool Strict { get; set; }

    /// <summary>Runs game code. An exception is logged and ends this action only, not the game.</summary>
    internal static void RunSafely(Action action)
    {
        try { action(); }
        catch (Exception e) when (!Strict) { ReportError(e); }
    }

    /// <summary>Logs the exception and enables the input: the interrupted code may have wanted to do that.</summary>
    internal static void ReportError(Exception e)
    {
        Log.Write($"fault: {e}");
        Current.Input.UnlockAll();
    }

    void StartNewComponents()
    {
        for (var i = 0; i < toStart.Count; i++) RunSafely(toStart[i].EnsureStarted);
        toStart.Clear();
    }

    internal void StartLater(Component c) => toStart.Add(c);
    internal void AddFrame(Component c) { if (!withFrame.Contains(c)) withFrame.Add(c); }
    internal void DestroyLater(SceneObject o) => destroyed.Add(o);

    /// <summary>Starts a coroutine, and runs it up to its first wait. If the owner is inactive, it doesn't run at all.</summary>
    internal Coroutine Run(Component owner, Routine routine)
    {
        var coroutine = new Coroutine(owner, routine);
        if (owner.CanRun)
        {
            routines.Add(coroutine);
            coroutine.Step();
        }
        else coroutine.Stop();
        return coroutine;
    }

    internal void StopRoutines(Component owner)
    {
        foreach (var r in routines) if (r.Owner == owner) r.Stop();
    }

    internal ScheduledCall Schedule(ScheduledCall call) { scheduledCalls.Add(call); return call; }

    /// <param name="action">Only calls of this action are cancelled; null cancels all of the owner's.</param>
    internal void StopTimers(Component owner, Action? action)
    {
        foreach (var call in scheduledCalls)
        {
            var isMeant = action is null || call.Action == action;
            if (call.Owner == owner && isMeant) call.Cancel();
        }
    }

    // --- scenes ------------------------------------------------------------------------------------------------

    /// <summary>
    /// Loads a scene, made by the template "Scene/name", at the end of this step. Until then the
    /// current scene stands still: its timers may belong to a player who has just been replaced.
    /// </summary>
    public void Load(string name) => nextScene = name;

    void SwitchScene()
    {
        var name = nextScene!;
        nextScene = null;
        SceneUnloading?.Invoke();
        Scene.RemoveFromStage();
        Input.Reset();
        SceneName = name;
        Scene = new SceneObject("Scene");
        Root.Add(Scene);
        Scene.ToBack();     // behind the persistent objects
        Stretch(Scene);
        Templates.Create("Scene/" + name, Scene);
    }

    static void Stretch(SceneObject o)
    {
        o.AnchorMin = Vector2.Zero;
        o.AnchorMax = Vector2.One;
        o.SizeDelta = Vector2.Zero;
    }

    // --- screen and units --------------------------------------------------------------------------------------

    int pixelWidth, pixelHeight;

    void Resize()
    {
        pixelWidth = Math.Max(1, Host.Width);
        pixelHeight = Math.Max(1, Host.Height);
        Zoom = Math.Min(pixelWidth / DesignWidth, pixelHeight / DesignHeight);
        SetMinTextSizes(unitsPerPoint: Host.Density / Zoom);
        Root.SizeDelta = new Vector2(pixelWidth / Zoom, pixelHeight / Zoom);
        Root.Scale = new Vector2(Zoom);
        Root.Position = new Vector2(pixelWidth / 2f, -pixelHeight / 2f);        // the middle of the window; y counts upwards
        InvalidateScreen();
        Resized?.Invoke();
    }

    /// <summary>
    /// Keeps all text legible in a small window, and comfortable to read as far as the layouts have
    /// room for it. Monospaced text is only kept legible, because tables of it have less room to grow.
    /// </summary>
    static void SetMinTextSizes(float unitsPerPoint)
    {
        var legible = MinPoints * unitsPerPoint;
        var comfortable = ComfortablePoints * unitsPerPoint;
        var comfortableWithRoom = Math.Min(comfortable, MaxComfortableUnits);
        TextLayout.MinMonoSize = legible;
        TextLayout.MinSize = Math.Max(legible, comfortableWithRoom);
    }

    /// <summary>Converts pixels to units from the middle of the screen, y up.</summary>
    public Vector2 ToWorld(Vector2 pixel) => new((pixel.X - pixelWidth / 2f) / Zoom, (pixelHeight / 2f - pixel.Y) / Zoom);
    internal Vector2 ToWorld(SKPoint pixel) => ToWorld(new Vector2(pixel.X, pixel.Y));
    internal SKPoint ToScreen(Vector2 world) => new(world.X * Zoom + pixelWidth / 2f, pixelHeight / 2f - world.Y * Zoom);

    // --- layout and drawing ------------------------------------------------------------------------------------

    /// <summary>Runs the layout of all groups, innermost first.</summary>
    public void Arrange()
    {
        const int maxRounds = 6;        // inner sizes can change outer ones and the other way round
        for (var round = 0; round < maxRounds && layoutDirty; round++)
        {
            layoutDirty = false;
            Arrange(Root);
        }
    }

    /// <summary>Runs the layout of an object and of those below, innermost first.</summary>
    public static void Arrange(SceneObject o)
    {
        if (!o.Active) return;
        for (var i = 0; i < o.Children.Count; i++) Arrange(o.Children[i]);
        for (var i = 0; i < o.Components.Count; i++) if (o.Components[i] is IArranges a) a.Arrange();
    }

    /// <summary>Draws what has changed, if the window is visible.</summary>
    /// <param name="always">Draws everything, changed or not, and in full quality: for screenshots.</param>
    /// <returns>True if there is a new picture.</returns>
    public bool Draw(bool always = false)
    {
        var isNeeded = always || NeedsPicture;
        if (!isNeeded || !Host.IsSeen) return false;
        var surface = Host.Surface;
        var isFiltered = Filters.Exists(f => f.On);
        if (isFiltered && !always)
        {
            // Without a graphics card, filters are slow: then only every third picture is drawn.
            var hasGraphicsCard = surface.Context is not null;
            if (!hasGraphicsCard && Clock.Frame % 3 != 0) return false;
        }
        if (layoutDirty) Arrange();
        if (always || isFiltered) InvalidateScreen();       // a filter may change every pixel
        var parts = painter.FindPartsToPaint();
        if (parts.Count == 0) return false;
        var bounds = parts.Aggregate(SKRectI.Union);
        Filter.Draw(surface, Filters, coarse: !always, canvas => painter.Paint(canvas, Background));
        Host.Present(bounds);
        return true;
    }

    /// <summary>True if the last picture wasn't only an empty screen.</summary>
    internal bool ShowsSomething => painter.ShowsSomething;

    /// <summary>Draws the whole picture onto any canvas, without filters.</summary>
    public void Paint(SKCanvas canvas)
    {
        InvalidateScreen();
        painter.FindPartsToPaint();     // the whole screen
        painter.Paint(canvas, Background);
        InvalidateScreen();     // again, because the window doesn't have this picture yet
    }
}

/// <summary>Runs its layout when something in the tree has changed.</summary>
public interface IArranges { void Arrange(); }
