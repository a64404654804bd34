namespace Engine;

/// <summary>
/// Animates a value over time. Ends silently when its target is destroyed; <see cref="Kill"/>
/// doesn't run the completion. Several tweens may run on one value: the last one started wins.
/// </summary>
public sealed class Tween : TimedWork
{
    readonly SceneObject? target;
    readonly float duration;
    readonly Action<float> apply;
    double start, pausedAt;
    Ease ease = Eases.OutQuad;
    Action? readStartValue;
    Action? onCompleted;
    float delay;
    bool loops, backAndForth;
    bool finishedAtOnce;    // with a duration of 0, before After or Then was called

    public bool IsPaused { get; private set; }

    internal override SceneObject? Target => target;

    Tween(SceneObject? target, float duration, Action<float> apply)
    {
        this.target = target;
        this.duration = duration;
        this.apply = apply;
        start = Clock.AppTime;
    }

    /// <summary>Calls <paramref name="apply"/> with the eased progress, from 0 to 1. The tween ends with its target.</summary>
    public static Tween Run(SceneObject? target, float duration, Action<float> apply)
    {
        var tween = new Tween(target, duration, apply);
        Stage.Current.Tweens.Add(tween);
        Coroutine.Current?.AddTween(tween);     // a named animation is paused and stopped with its tweens
        if (duration <= 0)
        {
            apply(1);
            tween.IsRunning = false;
            tween.finishedAtOnce = true;        // a following After or Then needs to know
        }
        return tween;
    }

    /// <summary>Animates a number from one value to another.</summary>
    public static Tween Value(SceneObject? owner, float from, float to, float duration, Action<float> set) =>
        Run(owner, duration, t => set(from + (to - from) * t));

    /// <summary>Animates from the value that <paramref name="read"/> returns when the tween starts, after any delay.</summary>
    internal static Tween From<T>(SceneObject? target, float duration, Func<T> read, Action<T, float> apply)
    {
        var startValue = read();
        var tween = Run(target, duration, progress => apply(startValue, progress));
        tween.readStartValue = () => startValue = read();       // once more after a delay
        return tween;
    }

    public Tween With(Ease ease) { this.ease = ease; return this; }

    /// <summary>Delays the start.</summary>
    public Tween After(float seconds)
    {
        delay = seconds;
        if (!finishedAtOnce || seconds <= 0) return this;
        // The tween has already jumped to its end, because it has no duration: it returns to the start for the delay.
        finishedAtOnce = false;
        IsRunning = true;
        apply(0);
        return this;
    }

    public Tween Loop(bool backAndForth = false) { (loops, this.backAndForth) = (true, backAndForth); return this; }

    public Tween Then(Action action)
    {
        onCompleted += action;
        if (finishedAtOnce) action();
        return this;
    }

    public void Kill() => IsRunning = false;

    /// <summary>Pauses the tween, or its delay, until <see cref="Resume"/>.</summary>
    public void Pause()
    {
        if (IsPaused) return;
        IsPaused = true;
        pausedAt = Clock.AppTime;
    }

    public void Resume()
    {
        if (!IsPaused) return;
        IsPaused = false;
        start += Clock.AppTime - pausedAt;
    }

    /// <summary>Jumps to the end and completes.</summary>
    public void Finish()
    {
        if (!IsRunning) return;
        apply(1);
        IsRunning = false;
        onCompleted?.Invoke();
    }

    internal override void Postpone(double seconds)
    {
        start += seconds;
        pausedAt += seconds;
    }

    internal override void Step()
    {
        if (target is { Alive: false }) Kill();
        if (!IsRunning || IsPaused) return;
        var passed = (float)(Clock.AppTime - start) - delay;
        if (passed < 0) return;
        if (delay > 0) readStartValue?.Invoke();        // the value may have changed during the delay
        readStartValue = null;      // later steps keep the same start
        const float rounding = 1e-4f;       // sums of steps aren't exact
        if (loops) ApplyLoop(rounds: passed / duration);
        else if (passed >= duration - rounding) Finish();
        else apply(ease(passed / duration));
    }

    /// <summary>Shows a moment of a loop.</summary>
    /// <param name="rounds">How often the tween has run; 1.5 is the middle of the second time.</param>
    void ApplyLoop(float rounds)
    {
        var completed = (int)rounds;
        var progress = rounds - completed;
        var isWayBack = backAndForth && completed % 2 == 1;
        apply(ease(isWayBack ? 1 - progress : progress));
    }
}
