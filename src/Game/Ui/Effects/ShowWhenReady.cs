namespace Game;

/// <summary>
/// Keeps its object transparent until its pictures have been drawn in
/// the background, and then fades it in. The game would halt otherwise.
/// </summary>
/// <param name="earlierPreparation">A preparation that has already begun, to wait for as well.</param>
sealed class ShowWhenReady(float fadeTime = 0, Coroutine? earlierPreparation = null) : Component
{
    bool isReady;

    protected override void Created() => Object.Alpha = 0;

    /// <summary>Starts again if the object was hidden before its pictures were ready.</summary>
    protected override void Enabled()
    {
        if (!isReady) Run(FadeIn());
    }

    /// <summary>Waits until all pictures are rendered, and then fades the object in.</summary>
    Routine FadeIn()
    {
        yield return null;      // all children exist and have their places after this frame
        yield return earlierPreparation;
        yield return Image.Prepare(Object);
        isReady = true;
        yield return Object.FadeTo(1, fadeTime);
    }
}
