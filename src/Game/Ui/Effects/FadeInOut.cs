using Engine;
using SkiaSharp;

namespace Game;

/// <summary>Slowly fades the whole screen to black, or back.</summary>
public sealed class FadeInOut : Component
{
    public float fadeSpeed = 0.7f;
    public bool isBlack;

    protected override void Created()
    {
        Object.Fill().With(Block(SKColors.Black));
        Object.Alpha = 0;
    }

    protected override void Frame()
    {
        // The closer the end, the slower the fade; the way back takes longer.
        if (isBlack && Object.Alpha <= 0.999f) Object.Alpha += (1 - Object.Alpha) * Clock.Delta * fadeSpeed;
        else if (!isBlack && Object.Alpha > 0.001f) Object.Alpha -= Object.Alpha * Clock.Delta * fadeSpeed * 0.4f;
    }
}
