using Engine;
using SkiaSharp;
using static Game.Intrusion;

namespace Game;

/// <summary>The screen on which a break-in runs, until a word says what came of it.</summary>
public sealed class InvadeCodeRun : Component
{
    const float Pace = 0.2f, Edge = 18;
    const int Most = 5;

    /// <summary>As high as its lines.</summary>
    public const float Tall = Most * CodeRun.Row + 32;

    readonly CodeRun code = CodeRun.Make(Brand.Soft.WithAlpha(200), Most);
    Running? run;

    internal static InvadeCodeRun Make()
    {
        var screen = new InvadeCodeRun();
        screen.Object.With(new Panel { Color = Brand.Sheet, Border = Brand.Line, Radius = 8 });
        return screen.Holds(screen.code.Fill(Edge, 14, Edge, 14));
    }

    /// <summary>Runs lines and ends them with a word, in place of a run that still goes on.</summary>
    /// <param name="codeNum">How many after the first; without a number they run until the next call.</param>
    public void Run(int codeNum = int.MaxValue, string lastLabel = "", SKColor? color = null)
    {
        run?.Stop();
        run = Run(Running());

        Routine Running()
        {
            yield return code.Idle(Pace, codeNum < int.MaxValue ? codeNum + 1 : codeNum);
            code.Add("> " + lastLabel, Pace, color: color ?? Brand.Accent);
        }
    }

    public void TaskOver() => run?.Stop();
}
