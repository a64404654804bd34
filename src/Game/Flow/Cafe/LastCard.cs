using Engine;

namespace Game;

/// <summary>The very last picture: it comes nearer until it is all there is, and then there is the title.</summary>
public sealed class LastCard : Component
{
    internal const float Near = 3;
    const float Time = 4;

    /// <summary>What comes nearer.</summary>
    public required Scenery page5;

    bool leaves;

    public void Bigger()
    {
        if (leaves) return;
        leaves = true;
        page5.ZoomTo(Near, Time).With(Eases.InCubic).Then(() => Run(Black()));
    }

    Routine Black()
    {
        yield return 1;
        gameManager.BehindCurtain(this, () => Stage.Current.Load("mainScene"));
    }
}
