namespace Game;

/// <summary>The last picture: zooms in until it fills the screen, then opens the title.</summary>
public sealed class LastCard : Component
{
    internal const float FinalZoom = 3;
    const float ZoomTime = 4;

    /// <summary>The place to zoom into.</summary>
    public required Scenery page5;

    bool isZooming;

    public void Bigger()
    {
        if (isZooming) return;
        isZooming = true;
        page5.ZoomTo(FinalZoom, ZoomTime).With(Eases.InCubic).Then(() => Run(OpenTitle()));
    }

    Routine OpenTitle()
    {
        yield return 1;
        gameManager.BehindCurtain(this, () => Stage.Current.Load("mainScene"));
    }
}
