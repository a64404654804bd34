using System.Numerics;
using SkiaSharp;

namespace Engine;

/// <summary>
/// The running game: the tree of objects, the order in which a step does its work, scenes, and the picture.
/// </summary>
public sealed class Stage
{
    /// <summary>The screen for which everything is laid out. Other shapes see more above and below, or left and right.</summary>
    public const float DesignWidth = 1920, DesignHeight = 1080;

    /// <summary>Texts are at least so many points large, however small the window.</summary>
    const float LegibleText = 11;

    /// <summary>They are so many, easy to read also in Chinese, while that makes none larger than so many units: layouts have room for that.</summary>
    const float EasyText = 13, RoomForText = 19.5f;

    static Stage? current;

    /// <summary>The stage made last; without one, a headless one.</summary>
    public static Stage Current => current ??= new Stage(new HeadlessHost((int)DesignWidth, (int)DesignHeight));

    readonly List<Component> starting = [], framing = [];
    readonly List<Running> routines = [];
    readonly List<Scheduled> calls = [];
    readonly List<SceneObject> buried = [];
    readonly List<InputEvent> events = [];
    string? nextScene;

    public Stage(Host host)
    {
        Host = host;
        current = this;
        Clock.Stands = false;
        painter = new Painter(this);
        Input = new Input(this);
        Root = new SceneObject("Root");
        Scene = new SceneObject("Scene");
        Lasting = new SceneObject("Lasting") { Layer = 1000 };
        Resize();
        Root.Enter();
        Root.Add(Scene, Lasting);
        Stretch(Scene);
        Stretch(Lasting);
    }

    public Host Host { get; }
    public Input Input { get; }
    public SceneObject Root { get; }

    /// <summary>Holds the current scene; emptied when another is loaded.</summary>
    public SceneObject Scene { get; private set; }

    /// <summary>Holds what survives every scene, drawn above it and all its layers.</summary>
    public SceneObject Lasting { get; }

    public string SceneName { get; private set; } = "";
    public bool Quitting { get; private set; }
    public List<Filter> Filters { get; } = [];
    public SKColor Background { get; set; } = new(0x0B, 0x10, 0x18);

    /// <summary>Pixels per unit.</summary>
    public float Zoom { get; private set; } = 1;

    /// <summary>The player closes the window; false keeps it open, to ask something first.</summary>
    public Func<bool>? Closing { get; set; }

    /// <summary>Called once before the game ends, however it ends.</summary>
    public event Action? Ending;

    /// <summary>Called when a scene is about to be left.</summary>
    public event Action? Leaving;

    /// <summary>Called when the player comes back from another program.</summary>
    public event Action? Returning;
    internal void Return() => Returning?.Invoke();

    public event Action? Resized;

    internal TweenList Tweens { get; } = new();

    // --- picture wanted? ---------------------------------------------------------------------------------------

    readonly Painter painter;
    bool layoutDirty = true;

    /// <summary>Tells that something has moved, come or gone; setters call it.</summary>
    internal static void Changed(SceneObject o)
    {
        if (!o.OnStage) return;
        Current.layoutDirty = true;
        Current.painter.Changed(o);
    }

    /// <summary>Tells that the object looks different where it is.</summary>
    internal static void Repaint(SceneObject o) { if (o.OnStage) Current.painter.Changed(o); }

    /// <summary>Tells that the whole picture is no longer true; for what only changes itself there is <see cref="Component.Repaint"/>.</summary>
    public void RepaintScreen() => painter.ChangedAll(pixelWidth, pixelHeight);

    public bool NeedsPicture => painter.IsAsked || Filters.Exists(f => f.On);

    // --- one step ----------------------------------------------------------------------------------------------

    public void Quit() => Quitting = true;

    /// <summary>Ends the game in order: the scene is destroyed, then everything that lasts.</summary>
    public void End()
    {
        Ending?.Invoke();
        foreach (var o in new[] { Scene, Lasting }) if (o.OnStage) o.Leave();
    }

    /// <summary>One step of the game: input, first frames, frames, routines, calls, tweens, burials, in this order.</summary>
    public void Step(double seconds = Clock.Step)
    {
        Clock.Advance(seconds);
        events.Clear();
        if (!Host.Pump(events) && Closing?.Invoke() != false) Quit();
        if (Host.Width != pixelWidth || Host.Height != pixelHeight) Resize();
        if (layoutDirty) Arrange();
        Input.Step(events);

        StartWaiting();
        for (var i = 0; i < framing.Count; i++) if (!Stands(framing[i].Object)) framing[i].CallFrame();
        framing.RemoveAll(c => !c.WantsFrame);

        // New ones made by a running one wait for the next step, as a new object's first frame does.
        for (int i = 0, n = routines.Count; i < n; i++)
            if (Stands(routines[i].Owner.Object)) routines[i].Shift(seconds); else if (routines[i].Alive) StepSafely(routines[i]);
        routines.RemoveAll(r => !r.Alive);
        for (int i = 0, n = calls.Count; i < n; i++)
            if (Stands(calls[i].Owner.Object)) calls[i].Shift(seconds); else if (calls[i].Alive) Guard(calls[i].Step);
        calls.RemoveAll(c => !c.Alive);
        Tweens.Step(seconds);

        foreach (var o in buried.ToArray()) { buried.Remove(o); o.Leave(); }
        if (nextScene is not null) SwitchScene();
        StartWaiting();     // nothing is drawn before its first moment
    }

    /// <summary>It is part of a scene that stands.</summary>
    internal bool Stands(SceneObject? o)
    {
        if (!Clock.Stands) return false;
        while (o is not null && o != Lasting) o = o.Parent;
        return o is null;
    }

    /// <summary>The routine that is doing its step.</summary>
    internal Running? Stepping { get; private set; }

    void StepSafely(Running r)
    {
        var outer = Stepping;
        Stepping = r;
        try { r.Step(); }
        catch (Exception e) when (!Strict)
        {
            r.Stop();
            Fault(e);
        }
        finally { Stepping = outer; }
    }

    /// <summary>True in tests: a fault in game code ends the run instead of being logged.</summary>
    public static bool Strict { get; set; }

    /// <summary>Runs game code so that one fault in it is logged and costs one action, not the game.</summary>
    internal static void Guard(Action action)
    {
        try { action(); }
        catch (Exception e) when (!Strict) { Fault(e); }
    }

    /// <summary>Whatever broke off may have been going to switch the input on again.</summary>
    internal static void Fault(Exception e)
    {
        Log.Write($"fault: {e}");
        Current.Input.On = true;
    }

    void StartWaiting()
    {
        for (var i = 0; i < starting.Count; i++) { var c = starting[i]; Guard(c.EnsureStarted); }
        starting.Clear();
    }

    internal void StartLater(Component c) => starting.Add(c);
    internal void AddFrame(Component c) { if (!framing.Contains(c)) framing.Add(c); }
    internal void Bury(SceneObject o) => buried.Add(o);

    internal Running Run(Component owner, Routine routine)
    {
        var running = new Running(owner, routine);
        if (!owner.CanRun) { running.Stop(); return running; }
        routines.Add(running);
        StepSafely(running);        // up to its first wait, at once
        return running;
    }

    internal void StopRoutines(Component owner)
    {
        foreach (var r in routines) if (r.Owner == owner) r.Stop();
    }

    internal Scheduled Schedule(Scheduled call) { calls.Add(call); return call; }

    internal void StopTimers(Component owner, Action? action)
    {
        foreach (var c in calls) if (c.Owner == owner && (action is null || c.Action == action)) c.Cancel();
    }

    // --- scenes ------------------------------------------------------------------------------------------------

    /// <summary>Loads a scene (the template "Scene/name") at the end of this step.</summary>
    public void Load(string name) => nextScene = name;

    void SwitchScene()
    {
        var name = nextScene!;
        nextScene = null;
        Leaving?.Invoke();
        Scene.Leave();
        Input.SceneLeft();
        SceneName = name;
        Scene = new SceneObject("Scene");
        Root.Add(Scene);
        Scene.ToBack();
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
        (pixelWidth, pixelHeight) = (Math.Max(1, Host.Width), Math.Max(1, Host.Height));
        Zoom = Math.Min(pixelWidth / DesignWidth, pixelHeight / DesignHeight);
        var point = Host.Density / Zoom;
        TextLayout.SmallestTyped = LegibleText * point;
        TextLayout.Smallest = Math.Max(TextLayout.SmallestTyped, Math.Min(EasyText * point, RoomForText));
        Root.SizeDelta = new Vector2(pixelWidth / Zoom, pixelHeight / Zoom);
        Root.Scale = new Vector2(Zoom);
        Root.Position = new Vector2(pixelWidth / 2f, -pixelHeight / 2f);
        RepaintScreen();
        Resized?.Invoke();
    }

    /// <summary>From pixels to units, seen from the middle of the screen, y up.</summary>
    public Vector2 ToWorld(Vector2 pixel) => new((pixel.X - pixelWidth / 2f) / Zoom, (pixelHeight / 2f - pixel.Y) / Zoom);
    internal Vector2 ToWorld(SKPoint pixel) => ToWorld(new Vector2(pixel.X, pixel.Y));
    internal SKPoint ToScreen(Vector2 world) => new(world.X * Zoom + pixelWidth / 2f, pixelHeight / 2f - world.Y * Zoom);

    // --- layout and drawing ------------------------------------------------------------------------------------

    /// <summary>Lets every layout group and fitter place its children, innermost first.</summary>
    public void Arrange()
    {
        for (var round = 0; round < 6 && layoutDirty; round++)      // inner sizes change outer ones, and the other way round
        {
            layoutDirty = false;
            Arrange(Root);
        }
    }

    public static void Arrange(SceneObject o)
    {
        if (!o.Active) return;
        for (var i = 0; i < o.Children.Count; i++) Arrange(o.Children[i]);
        for (var i = 0; i < o.Components.Count; i++) if (o.Components[i] is IArranges a) a.Arrange();
    }

    /// <summary>Draws what has changed, if there is anybody to see it. True when there is a new picture.</summary>
    public bool Draw(bool always = false)
    {
        if (!always && !NeedsPicture || !Host.IsSeen) return false;
        var surface = Host.Surface;
        var isFiltered = Filters.Exists(f => f.On);
        if (isFiltered && !always && surface.Context is null && Clock.Frame % 3 != 0) return false;     // it costs too much without a graphics card
        if (layoutDirty) Arrange();
        if (always || isFiltered) RepaintScreen();
        var parts = painter.Look();
        if (parts.Count == 0) return false;
        var bounds = parts.Aggregate(SKRectI.Union);
        Filter.Draw(surface, Filters, coarse: !always, canvas => painter.Paint(canvas, Background));
        Host.Present(bounds);
        return true;
    }

    /// <summary>The last picture was more than an empty screen.</summary>
    internal bool ShowsSomething => painter.ShowsSomething;

    /// <summary>Draws the whole picture onto any canvas, without filters.</summary>
    public void Paint(SKCanvas canvas)
    {
        RepaintScreen();
        painter.Look();
        painter.Paint(canvas, Background);
        RepaintScreen();
    }
}

/// <summary>Places children or sizes itself when something in the tree has changed.</summary>
public interface IArranges { void Arrange(); }
