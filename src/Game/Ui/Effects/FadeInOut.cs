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

    /// <summary>
    /// Brings the screen a little nearer to black, or back. Each step is a share of
    /// what is left, so the fade gets slower towards its end. The way back takes longer.
    /// </summary>
    protected override void Frame()
    {
        const float almostBlack = 0.999f, almostClear = 0.001f, returnSpeed = 0.4f;
        var isFadingOut = isBlack && Object.Alpha <= almostBlack;
        var isReturning = !isBlack && Object.Alpha > almostClear;
        if (isFadingOut) Object.Alpha += (1 - Object.Alpha) * Clock.Delta * fadeSpeed;
        else if (isReturning) Object.Alpha -= Object.Alpha * Clock.Delta * fadeSpeed * returnSpeed;
    }
}
