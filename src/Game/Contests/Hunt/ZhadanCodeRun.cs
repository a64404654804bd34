using Engine;

namespace Game;

/// <summary>What the machine does while somebody hunts: it never ends, and nobody reads it.</summary>
sealed class ZhadanCodeRun : Component
{
    const int MaxVisibleLines = 36;
    const float LineSeconds = 0.2f, FontSize = 13;

    readonly CodeRun code = CodeRun.Make(NewZhadanDialog.Brand.Accent.WithAlpha(120), MaxVisibleLines, FontSize);
    Running? run;

    public ZhadanCodeRun() => this.Holds(code.Fill());

    public void Start()
    {
        TaskOver();
        run = code.Run(code.Idle(LineSeconds));
    }

    /// <summary>It stops; what stands there stays.</summary>
    public void TaskOver() => run?.Stop();
}
