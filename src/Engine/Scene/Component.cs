using System.Reflection;

namespace Engine;

/// <summary>
/// Behaviour or appearance of a scene object. Its callbacks, in this order: <see cref="Created"/> (at once, when the
/// object is added to the stage), <see cref="Enabled"/> (whenever it becomes active in the tree), <see cref="Started"/>
/// (once, before its first active frame), <see cref="Frame"/>, <see cref="Disabled"/>, <see cref="Destroyed"/>.
/// </summary>
public abstract class Component : IPlaceable
{
    SceneObject? owner;
    bool created, enabled, started, ended;
    readonly bool hasFrame;
    Dictionary<string, Func<Routine>>? animations;
    Coroutine? playing;
    static readonly Dictionary<Type, bool> frameTypes = [];

    protected Component()
    {
        // Only components that override Frame are called in every step.
        var type = GetType();
        if (frameTypes.TryGetValue(type, out hasFrame)) return;
        hasFrame = OverridesFrame(type);
        frameTypes[type] = hasFrame;
    }

    static bool OverridesFrame(Type type)
    {
        var frame = type.GetMethod(nameof(Frame), BindingFlags.Instance | BindingFlags.NonPublic, Type.EmptyTypes)!;
        return frame.DeclaringType != typeof(Component);
    }

    /// <summary>The object that has this component. A component without one creates it.</summary>
    public SceneObject Object
    {
        get
        {
            if (owner is null) new SceneObject(GetType().Name).With(this);      // sets the owner
            return owner!;
        }
    }

    /// <summary>Requests a repaint.</summary>
    protected void Repaint() { if (owner is not null) Stage.Repaint(owner); }

    /// <summary>Requests a repaint and a new layout.</summary>
    protected void Rearrange() { if (owner is not null) Stage.Rearrange(owner); }

    /// <summary>False once the component or its object is destroyed; true before it has an object.</summary>
    public bool Alive => owner is null || (owner.Alive && !ended);
    public bool IsEnabled => enabled;

    /// <summary>Time of the last change between enabled and disabled, in <see cref="Clock.AppTime"/>.</summary>
    internal double SwitchedAt { get; private set; }

    protected virtual void Created() { }
    protected virtual void Enabled() { }
    protected virtual void Started() { }
    protected virtual void Frame() { }
    protected virtual void Disabled() { }
    protected virtual void Destroyed() { }

    // --- timed work --------------------------------------------------------------------------------------------

    /// <summary>
    /// Starts a coroutine. It stops for good when the object is deactivated or destroyed; on an inactive object it doesn't start.
    /// </summary>
    public Coroutine Run(Routine routine) => Stage.Current.Run(this, routine);

    public void StopRoutines() => Stage.Current.StopRoutines(this);

    /// <summary>Calls the action once, after some seconds.</summary>
    public ScheduledCall Delay(float seconds, Action action) =>
        Stage.Current.Schedule(new ScheduledCall(this, action, delay: seconds, interval: 0));

    /// <summary>Calls the action again and again. Both times are in seconds.</summary>
    public ScheduledCall Repeat(float first, float every, Action action) =>
        Stage.Current.Schedule(new ScheduledCall(this, action, delay: first, interval: Math.Max(every, 1e-4)));

    /// <summary>Cancels all delayed and repeated calls of this component, or those of one action.</summary>
    public void StopTimers(Action? action = null) => Stage.Current.StopTimers(this, action);

    /// <summary>For a coroutine to yield: it goes on when the condition is true.</summary>
    public static Func<bool> Until(Func<bool> condition) => condition;

    // --- named animations --------------------------------------------------------------------------------------

    /// <summary>Registers a short coroutine under a name, for <see cref="Play"/>.</summary>
    public void RegisterAnimation(string name, Func<Routine> routine) => (animations ??= [])[name] = routine;

    /// <summary>Plays a registered animation and stops the one before. An unknown name is logged.</summary>
    public Coroutine? Play(string name)
    {
        var routine = animations?.GetValueOrDefault(name);
        if (routine is null)
        {
            Log.Write($"no animation \"{name}\" on {Object}");
            return null;
        }
        StopAnimation();
        playing = Run(routine());
        return playing;
    }

    /// <summary>Stops the current animation and its tweens. All values stay as they are.</summary>
    public void StopAnimation()
    {
        playing?.StopWithTweens();
        playing = null;
    }

    /// <summary>Pauses or resumes the current animation and its tweens.</summary>
    public void FreezeAnimation(bool frozen = true) => playing?.Freeze(frozen);

    // --- life cycle --------------------------------------------------------------------------------------------

    internal void Attach(SceneObject to)
    {
        if (owner is not null) throw new InvalidOperationException($"{this} already sits on {owner}");
        owner = to;
    }

    internal void EnsureCreated()
    {
        if (created) return;
        created = true;
        Created();
    }

    internal void SetEnabled(bool on)
    {
        if (enabled == on || ended) return;
        enabled = on;
        SwitchedAt = Clock.AppTime;
        if (on)
        {
            Enabled();
            if (!started) Stage.Current.StartLater(this);
            if (hasFrame) Stage.Current.AddFrame(this);
        }
        else
        {
            Stage.Current.StopRoutines(this);
            Disabled();
        }
    }

    internal void EnsureStarted()
    {
        if (started || !enabled || ended) return;
        started = true;
        Started();
    }

    internal void CallFrame()
    {
        if (!enabled || !started || ended) return;
        try { Frame(); }
        catch (Exception e) when (!Stage.Strict) { Stage.ReportError(e); }
    }

    /// <summary>True while the component is enabled or about to be: an object may start coroutines while it is created.</summary>
    internal bool CanRun => !ended && (enabled || Object.ActiveInTree);

    internal bool WantsFrame => enabled && !ended;

    internal void End()
    {
        if (ended) return;
        if (enabled) SetEnabled(false);
        ended = true;
        StopTimers();
        if (created) Stage.RunSafely(Destroyed);
    }
}

public static class Lives
{
    /// <summary>Null if the component has been destroyed, for fields that outlive a window.</summary>
    public static T? IfAlive<T>(this T? component) where T : Component => component is { Alive: true } ? component : null;
    public static SceneObject? IfAlive(this SceneObject? o) => o is { Alive: true } ? o : null;
}
