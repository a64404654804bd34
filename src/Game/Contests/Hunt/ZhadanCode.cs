/*
 * Plays one fixed animation without any input: the window grows, code lines and a progress bar run
 * side by side, then it sets IsOver, shrinks and destroys itself.
 */
using static Game.NewZhadanDialog;

namespace Game;

/// <summary>The window that sends the pulse to a lamp and its van: code runs until the progress bar is full.</summary>
sealed class ZhadanCode : Component
{
    const int LineCount = 45, MaxVisibleLines = 18;
    const float LineSeconds = 0.1f, GrowSeconds = 0.3f;
    const float Breadth = 740, Height = 524, HeaderHeight = 72, Radius = 14;

    readonly CodeRun code = new(Brand.Ink.WithAlpha(220), MaxVisibleLines, 16);
    readonly Meter progress = Meter(6, Brand);

    public bool IsOver { get; private set; }

    [Sample(Chapter = "110005")]
    static void Sample()
    {
        NewZhadanDialog.StartSample(300);
        Windows.Open<ZhadanCode>();
    }

    [Template("zhadan/zhadancodebox")]
    ZhadanCode()
    {
        // Cuts the progress bar, which spans the whole bottom edge, to the rounded corners.
        Object.ClipChildren(cornerRadius: Radius);
        Object.With(new Panel { Color = Brand.Ground, Border = Brand.Accent, Radius = Radius, Shadow = 40 });
        this.At(0, 0, Breadth, Height).WithChildren(
            Icon("lamp", 28, Brand.Accent).FromTopLeft(28, 22),
            OneLine("^hunt_pulse", Theme.Body, Brand.Ink).AlongTop(height: HeaderHeight, left: 70, right: 28),
            code.Fill(left: 28, top: HeaderHeight, right: 28, bottom: 30),
            progress.AlongBottom(height: 6));
    }

    protected override void Started() => Run(RunCode());

    Routine RunCode()
    {
        Object.Scale = default;
        // Not awaited, so the bar fills during the next two steps: 0.3 s of growing plus 45 lines
        // at 0.1 s make 4.8 s.
        progress.AnimateTo(1, GrowSeconds + LineCount * LineSeconds).With(Eases.Linear);
        yield return Object.ScaleTo(1, GrowSeconds);
        yield return code.TypeListing(LineSeconds, LineCount);
        // Set before the window shrinks, so code that polls it can go on about 0.3 s before the
        // object is destroyed.
        IsOver = true;
        yield return Object.ScaleTo(0, GrowSeconds);
        Object.Destroy();
    }
}
