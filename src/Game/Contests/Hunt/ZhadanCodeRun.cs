namespace Game;

/// <summary>The code that scrolls on the screen of the hunt while a clock runs. It is only decoration.</summary>
sealed class ZhadanCodeRun : Component
{
    const int MaxVisibleLines = 36;
    const float LineSeconds = 0.2f, FontSize = 13;

    readonly CodeRun code = new(NewZhadanDialog.Brand.Accent.WithAlpha(120), MaxVisibleLines, FontSize);
    Coroutine? run;

    public ZhadanCodeRun() => this.WithChildren(code.Fill());

    public void Start()
    {
        run?.Stop();
        run = code.Run(code.TypeListing(LineSeconds));
    }

    /// <summary>Stops the code; the lines stay visible.</summary>
    public void Stop() => run?.Stop();

    public void TaskOver() => Stop();      // old name
}
