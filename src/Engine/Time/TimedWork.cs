namespace Engine;

/// <summary>What the stage advances in every step: a coroutine, a scheduled call, or a tween.</summary>
public abstract class TimedWork
{
    private protected TimedWork() { }

    /// <summary>True until the work is done or was ended; also while it is paused.</summary>
    public bool IsRunning { get; private protected set; } = true;

    /// <summary>The object that the work belongs to: both are paused together.</summary>
    internal abstract SceneObject? Target { get; }

    /// <summary>Does what is due now.</summary>
    internal abstract void Step();

    /// <summary>Lets a time pass without effect on the work, because the scene is paused.</summary>
    internal abstract void Postpone(double seconds);
}
