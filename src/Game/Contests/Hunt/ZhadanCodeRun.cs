using Engine;

namespace Game;

/// <summary>What the machine does while somebody hunts: it never ends, and nobody reads it.</summary>
sealed class ZhadanCodeRun : Component
{
    const int Most = 36;
    const float Pace = 0.2f, Size = 13;

    readonly CodeRun code = CodeRun.Make(NewZhadanDialog.Brand.Accent.WithAlpha(120), Most, Size);
    Running? run;

    public ZhadanCodeRun() => this.Holds(code.Fill());

    public void Start()
    {
        TaskOver();
        run = code.Run(code.Idle(Pace));
    }

    /// <summary>It stops; what stands there stays.</summary>
    public void TaskOver() => run?.Stop();
}
