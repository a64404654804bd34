using static Game.Intrusion;

namespace Game;

/// <summary>The steps of a break-in as icons, joined by chains of dots that light up from left to right.</summary>
public sealed class InvadePojieBox : Component
{
    const float CircleSize = 84, StepDistance = 196, BoxHeight = CircleSize + 48;
    const int DotsInChain = 7;

    readonly BreakInStep[] steps;
    readonly Panel[][] dotChains;       // one between two steps
    Coroutine? blinking;

    internal InvadePojieBox(params (string Icon, string Caption)[] contents)
    {
        steps = Array.ConvertAll(contents, content => new BreakInStep(content.Icon, content.Caption));
        dotChains = new Panel[steps.Length - 1][];
        var firstX = -(steps.Length - 1) * StepDistance / 2;        // so that the row of steps is centred
        for (var i = 0; i < steps.Length; i++)
            this.WithChildren(steps[i].At(firstX + i * StepDistance, 0, CircleSize, BoxHeight));
        for (var i = 0; i < dotChains.Length; i++)
            dotChains[i] = AddChain(stepX: firstX + i * StepDistance);
        this.At(0, 0, steps.Length * StepDistance, BoxHeight);
    }

    /// <summary>Adds the dots that lead from a step to the next one, and returns them.</summary>
    /// <param name="stepX">The middle of the step on the left.</param>
    Panel[] AddChain(float stepX)
    {
        const float gap = 16, dotDistance = (StepDistance - CircleSize - 2 * gap) / (DotsInChain - 1);
        var firstX = stepX + CircleSize / 2 + gap;
        var dots = new Panel[DotsInChain];
        for (var i = 0; i < dots.Length; i++)
        {
            dots[i] = Block(Brand.Line, radius: 3);
            this.WithChildren(dots[i].At(firstX + i * dotDistance, BreakInStep.CircleY, 6, 6));
        }
        return dots;
    }

    /// <summary>Animates the appearance of the steps and the dots between them, one after the other.</summary>
    public void Appear()
    {
        foreach (var step in steps) step.HideForOpening();
        foreach (var dot in dotChains.SelectMany(chain => chain)) dot.Object.Active = false;
        Run(ShowSteps());
    }

    Routine ShowSteps()
    {
        yield return steps[0].TurnOver();
        for (var i = 1; i < steps.Length; i++)
        {
            yield return ShowDots(dotChains[i - 1]);
            yield return steps[i].TurnOver();
        }
    }

    static Routine ShowDots(Panel[] chain)
    {
        foreach (var dot in chain)
        {
            dot.Object.Active = true;
            yield return 0.03f;
        }
    }

    /// <summary>Marks a step as done, and lets the dots to the next one blink.</summary>
    /// <param name="number">Number of the step: 1 is the first, 0 marks none and only stops the blinking.</param>
    public void CompleteStep(int number)
    {
        blinking?.Stop();
        if (number == 0) return;
        var index = number - 1;
        bool isFirst = index == 0, isLast = index == steps.Length - 1;
        steps[index].ShowDone();
        if (!isFirst) Light(dotChains[index - 1]);
        if (!isLast) blinking = Run(Blink(dotChains[index]));
    }

    static void Light(Panel[] chain)
    {
        foreach (var dot in chain) dot.Color = Brand.Accent;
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

    /// <summary>Fills the ring of a step. Without success it stops on the way, turns red and empties.</summary>
    /// <param name="number">Number of the step: 1 is the first.</param>
    public void FillStep(int number, bool success)
    {
        var ring = steps[number - 1].Ring;
        ring.Color = Brand.Accent;
        if (success)
        {
            FillRing(ring, share: 1, seconds: 2);
            return;
        }
        var failedShare = RandomSource.Shared.Next(5, 9) * 0.1f;        // from 0.5 to 0.8
        FillRing(ring, failedShare, seconds: 1).Then(() =>
        {
            ring.Color = Alarm;
            Delay(seconds: 0.2f, () => ring.Share = 0);
        });
    }

    static Tween FillRing(Ring ring, float share, float seconds) =>
        Tween.Value(ring.Object, 0, share, seconds, now => ring.Share = now).With(Eases.Linear);

    /// <summary>One step: an icon in a circle, whose ring shows the progress, and a caption.</summary>
    sealed class BreakInStep : Component
    {
        /// <summary>How far the circle is above the middle, because the caption is below it.</summary>
        internal const float CircleY = 16;

        readonly Panel circle = new()
        {
            Color = Brand.Sheet,
            Border = Brand.Line,
            BorderWidth = 2,
            Radius = CircleSize / 2,
            TakesPointer = false,
        };
        readonly Image icon;
        readonly Text caption;

        internal Ring Ring { get; } = new() { Color = Brand.Accent };

        internal BreakInStep(string icon, string caption)
        {
            this.icon = Icon(icon, 34, Brand.Soft);
            this.caption = OneLine(caption, Theme.Small, Brand.Soft, TextAlign.Center);
            circle.WithChildren(
                Ring.Fill(),
                this.icon);
            this.Name("step").WithChildren(
                circle.At(0, CircleY, CircleSize, CircleSize),
                this.caption.At(0, -46, StepDistance - 16, 30));
        }

        internal void HideForOpening()
        {
            Object.Scale = new(0, 1);
            caption.Object.Alpha = 0;
        }

        /// <summary>Turns the step like a coin: first its mirrored back is seen, then the front.</summary>
        internal Routine TurnOver()
        {
            yield return Object.ScaleTo(-1, 1, 0.1f);
            Object.ScaleTo(1, 1, 0.2f);
            caption.Object.FadeTo(1, 0.2f);
            yield return 0.2f;
        }

        internal void ShowDone()
        {
            Ring.Share = 1;
            circle.Color = Brand.Accent.Mix(Brand.Sheet, 0.75f);
            circle.Shadow = 12;
            icon.Color = Brand.Accent;
            caption.Color = Brand.Ink;
        }
    }

    // Old names.
    public void Step(int number) => CompleteStep(number);
    public void StepLoading(int number, bool success) => FillStep(number, success);
    public void InitShow() => Appear();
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
        // Almost 360 degrees: a full circle would be drawn as an oval, whose edge looks slightly different.
        var sweepAngle = 360 * MathF.Min(share, 0.9999f);
        Brush.Color = Color.Fade(alpha);
        Brush.Style = SKPaintStyle.Stroke;
        Brush.StrokeCap = SKStrokeCap.Round;
        Brush.StrokeWidth = Thickness;
        canvas.DrawArc(rect, startAngle: -90, sweepAngle, useCenter: false, Brush);
        Brush.Style = SKPaintStyle.Fill;
        Brush.StrokeCap = SKStrokeCap.Butt;
    }
}
