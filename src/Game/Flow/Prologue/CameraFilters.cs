using Engine;

namespace Game;

/// <summary>Makes the prologue look filmed: with noise over the warning, dark edges, and a short distortion at each new scene.</summary>
sealed class CameraFilters : Component
{
    const float CurtainTime = 0.55f, SettleTime = 0.7f, StartStrength = 0.4f;

    readonly SceneObject tvArtefactFilter = new TvNoise().Fill();
    readonly EdgeGlow nightVisionFilter = new() { Color = new(0xFF020C0E) };
    readonly Glitch tvDistortedFilter = new() { IsTinted = false };

    public CameraFilters()
    {
        tvArtefactFilter.Alpha = 0.35f;
        this.Fill().WithChildren(tvArtefactFilter, nightVisionFilter.Fill(0, Scenery.BarHeight, 0, Scenery.BarHeight).Hide(), tvDistortedFilter.Fill(0, Scenery.BarHeight, 0, Scenery.BarHeight).Hide());
    }

    /// <summary>Sets the effects for a new scene, behind the closed curtain. The title has none.</summary>
    public void StartScene(bool isTitle)
    {
        tvArtefactFilter.Active = tvDistortedFilter.Object.Active = false;
        nightVisionFilter.Object.Active = !isTitle;
        StopRoutines();
        if (!isTitle) Run(ReduceGlitch());
    }

    Routine ReduceGlitch()
    {
        yield return CurtainTime;
        tvDistortedFilter.Object.Active = true;
        yield return Tween.Value(tvDistortedFilter, StartStrength, 0, SettleTime, strength => tvDistortedFilter.Strength = strength);
        tvDistortedFilter.Object.Active = false;
    }
}
