using Engine;

namespace Game;

/// <summary>What it sits on fades in, or is there at once, as soon as its pictures are made: that is done beside the game, which would halt otherwise.</summary>
/// <param name="preparation">Makes some of them already.</param>
sealed class Appearing(float seconds, Running? preparation = null) : Component
{
    bool isReady;

    protected override void Created() => Object.Alpha = 0;

    /// <summary>Whoever hides it too soon finds it when it is shown again.</summary>
    protected override void Enabled()
    {
        if (!isReady) Run(FadeIn());
    }

    Routine FadeIn()
    {
        yield return null;      // all that it holds has come, too, and has its place
        yield return preparation;
        yield return Image.Prepare(Object);
        isReady = true;
        yield return Object.FadeTo(1, seconds);
    }
}
