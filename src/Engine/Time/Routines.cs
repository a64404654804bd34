using System.Collections;
using System.Diagnostics;

namespace Engine;

/// <summary>
/// A sequence that reads like a screenplay. It may yield a number (seconds), null (one frame),
/// a <see cref="Tween"/>, another routine, a <see cref="Running"/> one, a condition made with <see cref="Component.Until"/>,
/// or a task: work beside the game. Where time is only played, as in tests, the game waits for it.
/// </summary>
public sealed class Running
{
    readonly Stack<IEnumerator> stack = new();
    internal readonly Component Owner;
    readonly List<Tween> tweens = [];        // that its steps have started
    double wakeAt, frozenAt;
    bool frozen;
    object? awaited;

    public bool Alive { get; private set; } = true;

    internal Running(Component owner, IEnumerator routine) { Owner = owner; stack.Push(routine); }

    public void Stop() => Alive = false;

    /// <summary>Ends it with the tweens that it has started.</summary>
    internal void Cut()
    {
        Stop();
        foreach (var tween in tweens) tween.Kill();
    }

    /// <summary>How long a game whose time is only played has waited for work beside it. Others go on meanwhile.</summary>
    public static TimeSpan TaskWaitTime { get; private set; }

    /// <summary>Only a game whose time is played waits here: a player's never stands still for it.</summary>
    /// <returns>It is done.</returns>
    public static bool WaitFor(Task work)
    {
        if (work.IsCompleted || Stage.Current.Host.IsLive) return work.IsCompleted;
        var begun = Stopwatch.GetTimestamp();
        Task.WaitAny(work);         // a fault in it is for the routine to see
        TaskWaitTime += Stopwatch.GetElapsedTime(begun);
        return true;
    }

    internal void Freeze(bool on)
    {
        if (frozen == on) return;
        frozen = on;
        if (on) frozenAt = Clock.Always; else wakeAt += Clock.Always - frozenAt;
        foreach (var tween in tweens) if (on) tween.Pause(); else tween.Resume();
    }

    /// <summary>Its scene has stood for so long.</summary>
    internal void Shift(double seconds) => (wakeAt, frozenAt) = (wakeAt + seconds, frozenAt + seconds);

    internal void AddTween(Tween tween)
    {
        tweens.RemoveAll(m => !m.Running);
        tweens.Add(tween);
    }

    internal void Step()
    {
        if (frozen || Clock.Always < wakeAt - 1e-6) return;
        switch (awaited)
        {
            case Tween { Running: true }:
            case Running { Alive: true }:
            case Func<bool> condition when !condition(): return;
            case Task work when !WaitFor(work): return;
        }
        awaited = null;
        while (Alive)
        {
            if (!stack.Peek().MoveNext())
            {
                stack.Pop();
                if (stack.Count > 0) continue;
                Alive = false;
                return;
            }
            switch (stack.Peek().Current)
            {
                case IEnumerator inner: stack.Push(inner); continue;
                case Tween { Running: false } or Running { Alive: false }: continue;
                case float seconds: wakeAt = Clock.Always + seconds; return;
                case double seconds: wakeAt = Clock.Always + seconds; return;
                case int seconds: wakeAt = Clock.Always + seconds; return;
                case var other: awaited = other; return;
            }
        }
    }
}

/// <summary>An action that happens later, once or again and again. It goes on while its owner is inactive and ends with it.</summary>
public sealed class Scheduled
{
    internal readonly Component Owner;
    internal readonly Action Action;
    readonly double interval;
    double dueAt;

    public bool Alive { get; private set; } = true;

    internal Scheduled(Component owner, Action action, double delay, double interval)
    {
        (Owner, Action, this.interval) = (owner, action, interval);
        dueAt = Clock.Always + delay;
    }

    public void Cancel() => Alive = false;
    internal void Shift(double seconds) => dueAt += seconds;

    // A repeat shorter than a frame runs several times per frame, so that its total time stays true.
    internal void Step()
    {
        while (Alive && Clock.Always >= dueAt - 1e-6)
        {
            if (interval <= 0) Alive = false;
            dueAt += interval;
            Action();
        }
    }
}
