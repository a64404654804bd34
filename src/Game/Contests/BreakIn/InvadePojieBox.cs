using Engine;
using SkiaSharp;
using static Game.Intrusion;

namespace Game;

/// <summary>The steps of a break-in as icons, joined by chains of dots that light up from left to right.</summary>
public sealed class InvadePojieBox : Component
{
    const float StepSize = 84, StepDistance = 196;
    const int Dots = 7;

    /// <summary>The parts of one step. Its ring shows the progress.</summary>
    sealed record StepView(SceneObject Whole, Panel Face, Ring Ring, Image Icon, Text Caption);

    StepView[] stepViews = [];
    Panel[][] dotChains = [];
    Coroutine? blinking;

    /// <param name="steps">Icon and caption of each step.</param>
    internal static InvadePojieBox Make(params (string Icon, string Caption)[] steps)
    {
        var box = new InvadePojieBox { stepViews = [.. steps.Select(step => MakeStep(step.Icon, step.Caption))] };
        box.dotChains = [.. steps.Skip(1).Select(_ => MakeChain())];
        var firstStepX = -(steps.Length - 1) * StepDistance / 2;
        for (var i = 0; i < steps.Length; i++) box.WithChildren(box.stepViews[i].Whole.At(firstStepX + i * StepDistance, 0));
        const float dotDistance = (StepDistance - StepSize - 32) / (Dots - 1);
        for (var i = 0; i < box.dotChains.Length; i++)
        {
            var firstDotX = firstStepX + i * StepDistance + StepSize / 2 + 16;
            for (var k = 0; k < Dots; k++) box.WithChildren(box.dotChains[i][k].At(firstDotX + k * dotDistance, 16, 6, 6));
        }
        return box.At(0, 0, steps.Length * StepDistance, StepSize + 48);

        static Panel[] MakeChain() =>
            [.. Enumerable.Range(0, Dots).Select(_ => new Panel { Radius = 3, Color = Brand.Line, TakesPointer = false })];
    }

    static StepView MakeStep(string icon, string caption)
    {
        var face = new Panel { Radius = StepSize / 2, Color = Brand.Sheet, Border = Brand.Line, BorderWidth = 2, TakesPointer = false };
        var ring = new Ring { Color = Brand.Accent };
        var sign = Icon(icon, 34, Brand.Soft);
        var words = OneLine(caption, Theme.Small, Brand.Soft, TextAlign.Center);
        var whole = Group("step",
            face.At(0, 16, StepSize, StepSize).WithChildren(ring.Fill(), sign.At(0, 0, 34, 34)),
            words.At(0, -46, StepDistance - 16, 30)).At(0, 0, StepSize, StepSize + 48);
        return new(whole, face, ring, sign, words);
    }

    /// <summary>Animates the appearance of the steps and the dots between them, one after the other.</summary>
    public void InitShow()
    {
        foreach (var one in stepViews) (one.Whole.Scale, one.Caption.Object.Alpha) = (new(0, 1), 0);
        foreach (var dot in dotChains.SelectMany(chain => chain)) dot.Object.Active = false;
        Run(Showing());

        Routine Showing()
        {
            for (var i = 0; i < stepViews.Length; i++)
            {
                if (i > 0)
                    foreach (var dot in dotChains[i - 1])
                    {
                        dot.Object.Active = true;
                        yield return 0.03f;
                    }
                // Turns like a coin: first its mirrored back, then the front.
                yield return stepViews[i].Whole.ScaleTo(-1, 1, 0.1f);
                stepViews[i].Whole.ScaleTo(1, 1, 0.2f);
                stepViews[i].Caption.Object.FadeTo(1, 0.2f);
                yield return 0.2f;
            }
        }
    }

    /// <summary>Marks a step as done, and lets the dots to the next one blink.</summary>
    /// <param name="number">Number of the step: 1 is the first, 0 marks none and only stops the blinking.</param>
    public void Step(int number)
    {
        blinking?.Stop();
        if (number == 0) return;
        var index = number - 1;
        CompleteStep(index);
        if (index < dotChains.Length) blinking = Run(Blink(dotChains[index]));
    }

    void CompleteStep(int index)
    {
        var (_, face, ring, icon, caption) = stepViews[index];
        ring.Share = 1;
        face.Color = Brand.Accent.Mix(Brand.Sheet, 0.75f);
        face.Shadow = 12;
        icon.Color = Brand.Accent;
        caption.Color = Brand.Ink;
        Panel[] chainBefore = index > 0 ? dotChains[index - 1] : [];
        foreach (var dot in chainBefore) dot.Color = Brand.Accent;
    }

    /// <summary>Fills the ring of a step. Without success it stops on the way, turns red and empties.</summary>
    /// <param name="number">Number of the step: 1 is the first.</param>
    public void StepLoading(int number, bool success)
    {
        var ring = stepViews[number - 1].Ring;
        ring.Color = Brand.Accent;
        if (success)
        {
            FillTo(1, seconds: 2);
            return;
        }
        var failedShare = RandomSource.Shared.Next(5, 9) * 0.1f;
        FillTo(failedShare, seconds: 1).Then(() =>
        {
            ring.Color = Alarm;
            Delay(0.2f, () => ring.Share = 0);
        });

        Tween FillTo(float end, float seconds) =>
            Tween.Value(ring.Object, 0, end, seconds, share => ring.Share = share).With(Eases.Linear);
    }

    static Routine Blink(Panel[] chain)
    {
        while (true)
        {
            foreach (var dot in chain)
            {
                dot.Color = Brand.Accent;
                yield return 0.2f;
            }
            foreach (var dot in chain) dot.Color = Brand.Line;
            yield return 0.2f;
        }
    }
}

/// <summary>An arc that closes clockwise from the top.</summary>
sealed class Ring : Graphic
{
    float share;

    public float Share { get => share; set => Set(ref share, value); }
    public float Thickness { get; init; } = 4;

    public override void Draw(SKCanvas canvas, SKRect rect, float alpha)
    {
        if (share <= 0) return;
        rect.Inflate(-Thickness / 2, -Thickness / 2);
        (Brush.Style, Brush.StrokeCap) = (SKPaintStyle.Stroke, SKStrokeCap.Round);
        (Brush.StrokeWidth, Brush.Color) = (Thickness, Color.Fade(alpha));
        // 360 degrees would be drawn as an oval, whose edge looks slightly different.
        var sweepAngle = 360 * MathF.Min(share, 0.9999f);
        canvas.DrawArc(rect, -90, sweepAngle, false, Brush);
        (Brush.Style, Brush.StrokeCap) = (SKPaintStyle.Fill, SKStrokeCap.Butt);
    }
}
