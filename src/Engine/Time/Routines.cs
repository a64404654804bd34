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
    readonly List<Tween> moves = [];        // that its steps have started
    double wakeAt, frozenAt;
    bool frozen;
    object? waitFor;

    public bool Alive { get; private set; } = true;

    internal Running(Component owner, IEnumerator routine) { Owner = owner; stack.Push(routine); }

    public void Stop() => Alive = false;

    /// <summary>Ends it with the tweens that it has started.</summary>
    internal void Cut()
    {
        Stop();
        foreach (var move in moves) move.Kill();
    }

    /// <summary>How long a game whose time is only played has waited for work beside it. Others go on meanwhile.</summary>
    public static TimeSpan Waited { get; private set; }

    /// <summary>Only a game whose time is played waits here: a player's never stands still for it.</summary>
    /// <returns>It is done.</returns>
    public static bool WaitFor(Task work)
    {
        if (work.IsCompleted || Stage.Current.Host.IsLive) return work.IsCompleted;
        var begun = Stopwatch.GetTimestamp();
        Task.WaitAny(work);         // a fault in it is for the routine to see
        Waited += Stopwatch.GetElapsedTime(begun);
        return true;
    }

    internal void Freeze(bool on)
    {
        if (frozen == on) return;
        frozen = on;
        if (on) frozenAt = Clock.Always; else wakeAt += Clock.Always - frozenAt;
        foreach (var move in moves) if (on) move.Pause(); else move.Resume();
    }

    /// <summary>Its scene has stood for so long.</summary>
    internal void Shift(double seconds) => (wakeAt, frozenAt) = (wakeAt + seconds, frozenAt + seconds);

    internal void Started(Tween move)
    {
        moves.RemoveAll(m => !m.Running);
        moves.Add(move);
    }

    internal void Step()
    {
        if (frozen || Clock.Always < wakeAt - 1e-6) return;
        switch (waitFor)
        {
            case Tween { Running: true }:
            case Running { Alive: true }:
            case Func<bool> condition when !condition(): return;
            case Task work when !WaitFor(work): return;
        }
        waitFor = null;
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
                case var other: waitFor = other; return;
            }
        }
    }
}

/// <summary>An action that happens later, once or again and again. It goes on while its owner is inactive and ends with it.</summary>
public sealed class Scheduled
{
    internal readonly Component Owner;
    internal readonly Action Action;
    readonly double every;
    double next;

    public bool Alive { get; private set; } = true;

    internal Scheduled(Component owner, Action action, double first, double every)
    {
        (Owner, Action, this.every) = (owner, action, every);
        next = Clock.Always + first;
    }

    public void Cancel() => Alive = false;
    internal void Shift(double seconds) => next += seconds;

    // A repeat shorter than a frame runs several times per frame, so that its total time stays true.
    internal void Step()
    {
        while (Alive && Clock.Always >= next - 1e-6)
        {
            if (every <= 0) Alive = false;
            next += every;
            Action();
        }
    }
}
