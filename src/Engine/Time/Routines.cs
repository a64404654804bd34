using System.Collections;
using System.Diagnostics;

namespace Engine;

/// <summary>
/// A running coroutine. It may yield a number (seconds to wait), null (one frame), a <see cref="Tween"/>,
/// another routine, a <see cref="Coroutine"/> one, a condition made with <see cref="Component.Until"/>,
/// or a background task. In simulated time, as in tests, the game stops until the task is done.
/// </summary>
public sealed class Coroutine : TimedWork
{
    readonly Stack<IEnumerator> stack = new();
    internal readonly Component Owner;
    readonly List<Tween> tweens = [];        // started by its steps
    double wakeAt, frozenAt;
    bool frozen;
    object? awaited;

    internal Coroutine(Component owner, IEnumerator routine) { Owner = owner; stack.Push(routine); }

    /// <summary>The coroutine that is being stepped.</summary>
    internal static Coroutine? Current { get; private set; }

    internal override SceneObject Target => Owner.Object;

    public void Stop() => IsRunning = false;

    /// <summary>Stops the coroutine and kills the tweens that it has started.</summary>
    internal void StopWithTweens()
    {
        Stop();
        foreach (var tween in tweens) tween.Kill();
    }

    /// <summary>How long tasks have blocked the game in simulated time. In real time they run in the background.</summary>
    public static TimeSpan TaskWaitTime { get; private set; }

    /// <summary>Returns true if the task is done. In simulated time it blocks until then, in real time never.</summary>
    public static bool TryAwait(Task work)
    {
        if (work.IsCompleted) return true;
        if (Stage.Current.Host.RunsInRealTime) return false;
        var begun = Stopwatch.GetTimestamp();
        Task.WaitAny(work);         // unlike Wait, it doesn't throw the task's error: reading the result does
        TaskWaitTime += Stopwatch.GetElapsedTime(begun);
        return true;
    }

    /// <summary>Pauses or resumes the coroutine and the tweens that it has started.</summary>
    internal void Freeze(bool on)
    {
        if (frozen == on) return;
        frozen = on;
        if (on)
        {
            frozenAt = Clock.AppTime;
            foreach (var tween in tweens) tween.Pause();
        }
        else
        {
            wakeAt += Clock.AppTime - frozenAt;
            foreach (var tween in tweens) tween.Resume();
        }
    }

    internal override void Postpone(double seconds)
    {
        wakeAt += seconds;
        frozenAt += seconds;
    }

    internal void AddTween(Tween tween)
    {
        tweens.RemoveAll(m => !m.IsRunning);
        tweens.Add(tween);
    }

    /// <summary>True if the tween, coroutine, condition or task that was yielded last isn't over yet.</summary>
    bool MustWait() => awaited switch
    {
        Tween tween => tween.IsRunning,
        Coroutine other => other.IsRunning,
        Func<bool> condition => !condition(),
        Task work => !TryAwait(work),
        _ => false,
    };

    /// <summary>Continues the coroutine if it doesn't have to wait. An exception in it is logged, and stops it.</summary>
    internal override void Step()
    {
        if (frozen || Clock.AppTime < wakeAt - 1e-6) return;        // sums of steps aren't exact
        var outer = Current;        // the one that has just started this coroutine, if any
        Current = this;
        try
        {
            if (!MustWait()) Continue();
        }
        catch (Exception e) when (!Stage.Strict)
        {
            Stop();
            Stage.ReportError(e);
        }
        finally { Current = outer; }
    }

    /// <summary>
    /// Runs until the coroutine has to wait again. A routine that was yielded by
    /// another one lies above it on the stack, and runs to its end first.
    /// </summary>
    void Continue()
    {
        awaited = null;
        var waits = false;
        while (IsRunning && !waits)
        {
            var routine = stack.Peek();
            if (routine.MoveNext()) waits = StartWaiting(routine.Current);
            else
            {
                stack.Pop();
                if (stack.Count == 0) IsRunning = false;        // otherwise the routine below goes on
            }
        }
    }

    /// <summary>Waits for what a routine has yielded. Returns false if the coroutine can go on at once.</summary>
    bool StartWaiting(object? yielded)
    {
        switch (yielded)
        {
            case IEnumerator inner: stack.Push(inner); return false;        // it runs next
            case Tween { IsRunning: false } or Coroutine { IsRunning: false }: return false;
            case float or double or int: wakeAt = Clock.AppTime + Convert.ToDouble(yielded); return true;       // seconds
            default: awaited = yielded; return true;        // until MustWait finds it over: null in the next step
        }
    }
}

/// <summary>A delayed or repeated call. It happens even if its owner is inactive, but not after the owner is destroyed.</summary>
public sealed class ScheduledCall : TimedWork
{
    internal readonly Component Owner;
    internal readonly Action Action;
    readonly double interval;
    double dueAt;

    internal ScheduledCall(Component owner, Action action, double delay, double interval)
    {
        Owner = owner;
        Action = action;
        this.interval = interval;
        dueAt = Clock.AppTime + delay;
    }

    /// <summary>True until the last call has begun.</summary>
    public bool IsPending => IsRunning;

    internal override SceneObject Target => Owner.Object;
    public void Cancel() => IsRunning = false;
    internal override void Postpone(double seconds) => dueAt += seconds;

    /// <summary>Calls the action if it is due, also several times if the interval is shorter than a step.</summary>
    internal override void Step()
    {
        while (IsRunning && Clock.AppTime >= dueAt - 1e-6)
        {
            var isRepeated = interval > 0;
            if (!isRepeated) IsRunning = false;
            dueAt += interval;
            Action();
        }
    }
}
